// The last picture of each level: as the judge wins it, behind the result that opens.
#include "core/PanelName.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraDeath.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "levels/judge/Play.h"
#include "levels/reading/Stock.h"
#include "life/Fallen.h"
#include "life/Runs.h"

#include <cstdio>

namespace {

using picture::Camera;
using picture::Pixels;

// A sheet thus takes 30 pictures and measures 1920 by 900 pixels.
constexpr glm::ivec2 Small{320, 180}, Sheet{6, 5};   ///< pixels of a last picture; pictures on a sheet
constexpr float LeastSize = 0.015f, MostSize = 0.2f; ///< shares of the picture that he fills
constexpr float LeastLength = 0.5f;

// Holds all its text and pixels in itself, without pointers, because films lie in memory from
// Shared and are filled by the runs of SideBySide. A note or fault whose first character is 0 is
// read as none.
struct Film {
    bool hasPicture;
    char note[160];  ///< why there is no picture, or no film; else how much of him is seen
    char fault[400]; ///< what is wrong with it
    std::array<std::uint8_t, std::size_t{Small.x} * Small.y * 3> picture;
};

template <std::size_t size> void Write(char (&place)[size], const std::string& text) {
    // copy() answers how many characters it took, at most size - 1, so the closing 0 always fits.
    // Of 200 characters for a note, 159 are kept and the 0 goes to index 159.
    place[text.copy(place, size - 1)] = 0;
}

/// All that draw into the window now, without the interface.
std::vector<const Camera*> Cameras() {
    std::vector<const Camera*> cameras;
    for (const Camera* camera : World::Current().FindAll<Camera>())
        if (camera->IsActive() && !camera->target)
            cameras.push_back(camera);
    return cameras;
}

Pixels Draw(std::vector<const Camera*> cameras) {
    picture::Target target(Small);
    target.Draw(std::move(cameras));
    return target.Read();
}

/// Whatever changes with his colour is he.
std::vector<bool> PixelsOf(const NpcController& person, const std::vector<const Camera*>& cameras) {
    // Paints his body in one colour and draws the whole picture again. Nothing may move between
    // two such drawings, or it would be taken for him as well; hence the callers stay within
    // WhileDrawing.
    const auto drawAs = [&](glm::vec4 colour) {
        for (picture::ModelRenderer* part : person.Object().GetAll<picture::ModelRenderer>())
            if (part->FollowedBones()) // not what he carries
                part->SetColour("_FresnerColor", colour);
        return Draw(cameras);
    };
    // Magenta and green differ in all three channels. Where something hides him, both drawings
    // show that thing, and the pixel does not change.
    const Pixels one = drawAs({1, 0, 1, 1}), other = drawAs({0, 1, 0, 1});
    // This call is for the colour alone, which goes back to zero; its picture is dropped.
    drawAs({0, 0, 0, 0});
    std::vector<bool> his;
    for (std::size_t i = 0; i < one.rgb.size(); i += 3) {
        int change = 0;
        for (std::size_t part = i; part < i + 3; ++part)
            change += std::abs(one.rgb[part] - other.rgb[part]);
        // The change is summed over red, green and blue, 765 at most. Differences of 20, 40 and 30
        // make 90 and are not yet enough; 91 would be.
        his.push_back(change > 90);
    }
    return his;
}

/// Of him alone, whatever stands before him.
std::vector<bool> AllPixelsOf(const NpcController& person, Camera& film) {
    constexpr int noOther = 31; // a layer of his own
    const int layer = person.Object().Layer();
    // The camera sees nothing but layer 31 for now, so walls and other people are not drawn and
    // cannot hide him. The old mask is kept to be put back below, as the film goes on with this
    // same camera.
    const std::uint32_t mask = std::exchange(film.mask, 1u << noOther);
    person.Object().SetLayerBelow(noOther);
    std::vector<bool> all = PixelsOf(person, {&film});
    person.Object().SetLayerBelow(layer);
    film.mask = mask;
    return all;
}

struct Part {
    const char* name;
    std::vector<glm::vec3> middles; ///< of the balls in which it lies
    float radius;                   ///< metres
    float least;                    ///< share of it that nothing hides
};

// Half the picture's height divided by the tangent of half the angle of view gives the pixels of a
// metre at distance 1; the depth from ToScreen divides them further. At 60 degrees and a depth of
// 10 that is 90 / 0.577 / 10, about 15.6 pixels.
float PixelsOfMetre(glm::vec3 there, const Camera& film) {
    return static_cast<float>(Small.y) / 2 / std::tan(glm::radians(film.fieldOfView) / 2) /
           film.ToScreen(there).z;
}

/// That nothing hides; 1 where nothing of it would be seen anyway.
float ShareOf(const Part& part, const std::vector<bool>& seen, const std::vector<bool>& all,
              const Camera& film) {
    // `own` counts the pixels of him that lie within one of the part's balls, `shown` those of
    // them that are also seen in the full picture. With 200 and 150 the share is 0.75.
    int shown = 0, own = 0;
    for (int y = 0; y < Small.y; ++y)
        for (int x = 0; x < Small.x; ++x) {
            const auto i = static_cast<std::size_t>(y * Small.x + x);
            if (!all[i] || !std::ranges::any_of(part.middles, [&](glm::vec3 middle) {
                    const glm::vec3 at = film.ToScreen(middle);
                    // ToScreen counts y from the bottom, the rows of the picture from the top, so
                    // row 0 is compared with height 179.
                    return std::hypot(at.x - static_cast<float>(x),
                                      at.y - static_cast<float>(Small.y - 1 - y)) <
                           part.radius * PixelsOfMetre(middle, film);
                }))
                continue;
            ++own;
            shown += seen[i];
        }
    // Without a pixel of its own the part cannot be judged here, and 1 keeps it from being a
    // fault. Limbs outside the picture are counted in SightOf.
    return own > 0 ? static_cast<float>(shown) / static_cast<float>(own) : 1;
}

/// How long he is in the picture, as a share of how long he would be if he lay across it.
float LengthOf(const Subject& him, const Camera& film) {
    // The greatest distance between two of his points, with the measure handed in. Pixels and
    // metres are searched separately, so the two pairs need not be the same.
    const auto longest = [&](auto between) {
        float most = 0;
        for (const glm::vec3 one : him.Points())
            for (const glm::vec3 other : him.Points())
                most = std::max(most, between(one, other));
        return most;
    };
    const float pixels = longest([&](glm::vec3 one, glm::vec3 other) {
        return glm::distance(glm::vec2(film.ToScreen(one)), glm::vec2(film.ToScreen(other)));
    });
    const float metres = longest([](glm::vec3 one, glm::vec3 other) { return glm::distance(one, other); });
    // Somebody 1.8 metres long, at 15.6 pixels a metre, would be about 28 pixels long if he lay
    // across the view. If his farthest points are only 14 pixels apart, he is seen rather from his
    // feet or head, and the answer is 0.5.
    return pixels / metres / PixelsOfMetre(him.Middle(), film);
}

struct Sight {
    std::string shows; ///< of who fell, in numbers: to be compared with those of another day
    std::string lacks; ///< in words; empty: nothing
};

// Judges the picture by four measures: what share of his parts is unhidden, how much of the
// picture he fills, how long he looks and whether limbs leave the picture. The first three go into
// `shows` in any case, and into `lacks` when they miss their limits. It draws several times, so it
// has to be called while drawing.
Sight SightOf(const NpcController& victim, Camera& film) {
    // `seen` comes from all cameras of the window, with everything that stands before him; `all`
    // from the film's camera with him alone. Their difference is what is hidden.
    const std::vector<bool> seen = PixelsOf(victim, Cameras()), all = AllPixelsOf(victim, film);
    const Subject him(victim.GetAnimator()->Object());
    const glm::vec3 head = ScriptedPlayer::HeadOf(victim), chest = ScriptedPlayer::ChestOf(victim);
    std::vector<glm::vec3> limbs;
    for (const Subject::Spot& spot : him.Spots())
        limbs.push_back(spot.place);
    const bool floats = him.AboveWater().FarthestFrom(him) > 0; // and half of him is below
    const bool isAboard = victim.CurVehicle() != nullptr;       // and its doors hide his lap and legs
    // Being aboard goes before floating. With 60% of him unhidden he passes in a vehicle or in
    // water, but not on land, where 75% are asked for.
    const Part parts[]{{"him", limbs, 0.15f,
                        isAboard ? 0.3f
                        : floats ? 0.5f
                                 : 0.75f},
                       {"his head", {head}, 0.18f, 0.6f},
                       {"his trunk", {chest, him.Points().front()}, 0.2f, isAboard ? 0.4f : 0.7f}};
    Sight sight;
    const auto add = [](std::string& list, const std::string& more) {
        list += (list.empty() ? "" : ", ") + more;
    };
    const auto percent = [](float share) { return std::to_string(std::lround(share * 100)) + "% of "; };
    for (const Part& part : parts) {
        const float share = ShareOf(part, seen, all, film);
        add(sight.shows, percent(share) + part.name);
        if (share < part.least)
            add(sight.lacks, percent(share) + part.name + " are seen");
    }
    // Hidden pixels count too, as this is about the distance of the camera and not about what
    // stands between. Of the 57600 pixels he has to fill from 864 to 11520.
    const float size = static_cast<float>(std::ranges::count(all, true)) / static_cast<float>(all.size());
    add(sight.shows, percent(size) + "the picture");
    if (size < LeastSize || size > MostSize)
        add(sight.lacks, "he fills " + percent(size) + "the picture");
    const float length = LengthOf(him, film);
    add(sight.shows, percent(length) + "his length");
    if (length < LeastLength)
        add(sight.lacks, percent(length) + "his length are seen");
    // A point that clamping changes lies outside the picture. The depth is clamped as well, so a
    // point behind the camera, with a depth below 0, counts as cut off even if its x and y would
    // fit.
    const glm::vec3 corner(film.PixelSize(), 1e6f);
    const auto cut = std::ranges::count_if(him.Points(), [&](glm::vec3 point) {
        const glm::vec3 pixel = film.ToScreen(point);
        return glm::clamp(pixel, glm::vec3(0), corner) != pixel;
    });
    if (cut > 0)
        add(sight.lacks, std::to_string(cut) + " of his limbs are cut off");
    return sight;
}

/// That film which shows how the last one fell; null: the player's own view goes on.
Camera* FilmOf(const MissionCtrl& mission) {
    if (mission.cameraKill && mission.cameraKill->IsShowing())
        return mission.cameraKill->GetCamera();
    if (mission.cameraDeath && mission.cameraDeath->IsShowing())
        return mission.cameraDeath->GetCamera();
    return nullptr;
}

const NpcController* LastFallen(const MissionCtrl& mission) {
    // Goes through the list from its end and passes over references that are empty by now and
    // people who were no targets. Null means that no target is among the dead.
    for (const Ref<NpcController>& npc : mission.DieNpcList | std::views::reverse)
        if (npc && mission.CheckKillTarget(*npc))
            return npc.Get();
    return nullptr;
}

/// When the result opens.
void Watch(levels::Trial& trial, Film& film) {
    constexpr double look = 0.1; // seconds
    const MissionCtrl& mission = *MissionCtrl::Current();
    trial.Wait("the result", [&] { return trial.Sees(PanelName::SuccessWindow); });
    const Ref<const NpcController> victim = LastFallen(mission);
    const std::string name = victim ? victim->Name() : "";
    std::optional<Fallen> fallen;
    if (victim)
        fallen.emplace(*victim);
    // Fallen has had its first look just above. Time must pass before Fault is asked, and it is
    // read from the world's clock instead of being taken for exactly `look`.
    const double began = trial.GetWorld().clock.now;
    trial.Run(look);
    Camera* camera = FilmOf(mission); // without one nobody sees how he lies
    std::string fault =
        fallen && camera ? fallen->Fault(static_cast<float>(trial.GetWorld().clock.now - began)) : "";
    if (!camera)
        Write(film.note, !victim ? "his own view: nobody had to fall"
                                 : "his own view: " + name + " fell without a film");
    trial.WhileDrawing(Small, [&] {
        // The picture is taken before SightOf paints him and moves him to another layer. It is
        // also kept when there is no victim or no film, where the rest has nothing to judge.
        std::ranges::copy(Draw(Cameras()).rgb, film.picture.begin());
        if (!victim || !camera)
            return;
        const auto [shows, lacks] = SightOf(*victim, *camera);
        Write(film.note, name + ": " + shows);
        // What Fallen found and what the picture lacks can both be true; they are joined by a
        // semicolon.
        if (!lacks.empty())
            fault +=
                (fault.empty() ? "" : "; ") + lacks +
                (mission.cameraDeath && camera == mission.cameraDeath->GetCamera() ? " (felled by a thing)"
                                                                                   : "");
    });
    if (!fault.empty())
        Write(film.fault, name + " " + fault);
    // Set last: if anything above throws, the film gets no place on a sheet.
    film.hasPicture = true;
}

/// Wins it as the judge does.
void Show(const std::string& id, levels::Stock& stock, std::uint64_t seed, Film& film) {
    // The sixth and seventh characters of the id name the folder: "abcde07x" is read from
    // levels/07/abcde07x.level. An id of fewer than five characters makes substr throw, which ends
    // up in the note.
    const std::string file = "levels/" + id.substr(5, 2) + "/" + id + ".level";
    const levels::Level level = stock.Read(file, stock.content.Read(file));
    if (level.hasCamera)
        return Write(film.note, "no picture: it is won with the camera");
    const LogWatch log;
    const levels::Case played{level, stock.SiteOf(*level.place), stock.vocabulary, TemplateOf(level, stock),
                              id};
    levels::Watch watch(played);
    watch.LookFurther(played);
    double health = 1;
    bool isMuffled = false;
    // The first search is for shots that are not muffled, and only if it finds none a second one
    // follows. The assignment within that call stays in force, as the trial below has to be played
    // the way its shots were found.
    std::vector<levels::Shot> order = FindOrder(played, watch, isMuffled, health);
    if (order.empty())
        order = FindOrder(played, watch, isMuffled = true, health);
    if (order.empty())
        return Write(film.note, "no picture: no shots were found that win it");
    levels::Trial trial(played, isMuffled, seed);
    trial.Wins(order);
    Watch(trial, film);
}

/// A fault has a red frame.
void CopyTo(Pixels& sheet, int number, const Film& film) {
    constexpr int frame = 3;
    constexpr std::array<std::uint8_t, 3> red{255, 0, 0};
    // Pictures go from left to right, then down: number 8 is in column 2 of row 1, so its corner
    // is at 640, 180.
    const glm::ivec2 corner = Small * glm::ivec2(number % Sheet.x, number / Sheet.x);
    for (int y = 0; y < Small.y; ++y)
        for (int x = 0; x < Small.x; ++x) {
            // The distance to the nearest edge decides, so the three outermost pixels on each side
            // turn red. They cover the picture there, and its size stays the same.
            const bool isFrame = std::min({x, y, Small.x - 1 - x, Small.y - 1 - y}) < frame;
            std::copy_n(film.fault[0] && isFrame ? red.begin() : film.picture.begin() + (y * Small.x + x) * 3,
                        3, sheet.rgb.begin() + ((corner.y + y) * sheet.size.x + corner.x + x) * 3);
        }
}

void SaveSheets(const std::string& folder, const std::vector<std::string>& levels,
                std::span<const Film> films) {
    constexpr glm::ivec2 size = Small * Sheet;
    Pixels sheet;
    int number = 0, sheets = 0;
    std::filesystem::create_directories(folder);
    const auto save = [&] {
        const std::vector<std::uint8_t> png = sheet.Png();
        WriteFile(folder + "/last-" + std::to_string(++sheets) + ".png",
                  {reinterpret_cast<const char*>(png.data()), png.size()});
    };
    for (std::size_t i = 0; i < films.size(); ++i) {
        if (!films[i].hasPicture)
            continue;
        // Only levels with a picture take a place, so the sheets have no gaps. `number` has
        // already been raised when the place is looked at.
        const int place = number++ % (Sheet.x * Sheet.y);
        if (place == 0) {
            // The sheet before is full now. At the 31st picture the place is 0 again and `number`
            // is 31, so the first sheet is written; at the very first picture `number` is 1 and
            // there is none to write.
            if (number > 1)
                save();
            // A new sheet is all zeros, so places that stay empty are black.
            sheet = {size, std::vector<std::uint8_t>(static_cast<std::size_t>(size.x * size.y * 3))};
            std::printf("\nlast-%d.png:", sheets + 1);
        }
        std::printf("%s%s", place % Sheet.x == 0 ? "\n  " : " ", levels[i].c_str());
        CopyTo(sheet, place, films[i]);
    }
    // The last sheet is written here, full or not, because the loop saves one only when the next
    // begins.
    if (number > 0)
        save();
    std::puts("");
}

} // namespace

int WatchLastPictures(const Order& order) {
    const std::vector<std::string> names = LevelsOf(order);
    // Each run writes only to the film of its own number, so the runs need no lock among
    // themselves, and names and films go by the same index.
    const std::span films(Shared<Film>(names.size()), names.size());
    levels::Faults unread;
    levels::Stock stock(CONTENT, unread);
    SideBySide(static_cast<int>(names.size()), [&](int i) {
        const auto number = static_cast<std::size_t>(i);
        try {
            Show(names[number], stock, order.seed, films[number]);
        } catch (const std::exception& error) {
            // A level that throws gets a note and not a fault, so it does not raise the number
            // that is returned.
            Write(films[number].note, std::string("no picture: ") + error.what());
        }
        return 0;
    });
    int pictures = 0, faults = 0;
    for (std::size_t i = 0; i < names.size(); ++i) {
        const Film& film = films[i];
        pictures += film.hasPicture;
        faults += film.fault[0] != 0;
        if (film.note[0])
            std::printf("%s: %s\n", names[i].c_str(), film.note);
        if (film.fault[0])
            std::printf("%s: FAULT: %s\n", names[i].c_str(), film.fault);
    }
    std::printf("%d last pictures of %zu levels, %d with a fault\n", pictures, names.size(), faults);
    if (!order.pictures.empty())
        SaveSheets(order.pictures, names, films);
    return faults;
}
