// The last picture of each level: as the judge wins it, behind the result that opens.
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "engine/picture/things/Drawable.h"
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

constexpr glm::ivec2 Small{320, 180}, Sheet{6, 5}; ///< pixels of a last picture; pictures on a sheet
constexpr float LeastSeen = 0.7f;                  ///< share of him that nothing hides
constexpr float LeastSize = 0.005f;                ///< share of the picture

struct Film {
    bool hasPicture;
    char note[160];  ///< why there is no picture, or no film
    char fault[240]; ///< what is wrong with it
    std::array<std::uint8_t, std::size_t{Small.x} * Small.y * 3> picture;
};

template <std::size_t size> void Write(char (&place)[size], const std::string& text) {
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
int CountPixelsOf(const NpcController& person, const std::vector<const Camera*>& cameras) {
    const auto drawAs = [&](glm::vec4 colour) {
        for (picture::Drawable* part : person.Object().GetAll<picture::Drawable>())
            part->SetColour("_FresnerColor", colour);
        return Draw(cameras);
    };
    const Pixels one = drawAs({1, 0, 1, 1}), other = drawAs({0, 1, 0, 1});
    drawAs({0, 0, 0, 0});
    int count = 0;
    for (std::size_t i = 0; i < one.rgb.size(); i += 3) {
        int change = 0;
        for (std::size_t part = i; part < i + 3; ++part)
            change += std::abs(one.rgb[part] - other.rgb[part]);
        count += change > 90;
    }
    return count;
}

/// What the picture lacks of who fell, in words; empty: nothing.
std::string LackOf(const NpcController& victim, Camera& film) {
    constexpr int noOther = 31; // a layer of his own
    const int seen = CountPixelsOf(victim, Cameras());
    const int layer = victim.Object().Layer();
    const std::uint32_t mask = std::exchange(film.mask, 1u << noOther);
    victim.Object().SetLayerBelow(noOther);
    const int all = CountPixelsOf(victim, {&film});
    victim.Object().SetLayerBelow(layer);
    film.mask = mask;
    int cut = 0;
    for (const glm::vec3 point : {ScriptedPlayer::HeadOf(victim), ScriptedPlayer::ChestOf(victim)}) {
        const glm::vec3 pixel = film.ToScreen(point), size(film.PixelSize(), 1e6f);
        cut += glm::clamp(pixel, glm::vec3(0), size) != pixel;
    }
    const float share = static_cast<float>(seen) / static_cast<float>(std::max(all, 1)),
                size = static_cast<float>(all) / static_cast<float>(Small.x * Small.y);
    if (share >= LeastSeen && size >= LeastSize && cut == 0)
        return "";
    char lack[120];
    std::snprintf(lack, sizeof lack, "%.0f%% of him are seen, he fills %.1f%% of the picture%s",
                  static_cast<double>(share * 100), static_cast<double>(size * 100),
                  cut > 0 ? ", and he is cut off" : "");
    return lack;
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
    const double began = trial.GetWorld().clock.now;
    trial.Run(look);
    Camera* camera = FilmOf(mission); // without one nobody sees how he lies
    std::string fault =
        fallen && camera ? fallen->Fault(static_cast<float>(trial.GetWorld().clock.now - began)) : "";
    if (!camera)
        Write(film.note, !victim ? "his own view: nobody had to fall"
                                 : "his own view: " + name + " fell without a film");
    trial.WhileDrawing(Small, [&] {
        std::ranges::copy(Draw(Cameras()).rgb, film.picture.begin());
        if (const std::string lack = victim && camera ? LackOf(*victim, *camera) : ""; !lack.empty())
            fault +=
                (fault.empty() ? "" : "; ") + lack +
                (mission.cameraDeath && camera == mission.cameraDeath->GetCamera() ? " (felled by a thing)"
                                                                                   : "");
    });
    if (!fault.empty())
        Write(film.fault, name + " " + fault);
    film.hasPicture = true;
}

/// Wins it as the judge does.
void Show(const std::string& id, levels::Stock& stock, std::uint64_t seed, Film& film) {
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
    const glm::ivec2 corner = Small * glm::ivec2(number % Sheet.x, number / Sheet.x);
    for (int y = 0; y < Small.y; ++y)
        for (int x = 0; x < Small.x; ++x) {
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
    const auto save = [&] {
        const std::vector<std::uint8_t> png = sheet.Png();
        WriteFile(folder + "/last-" + std::to_string(++sheets) + ".png",
                  {reinterpret_cast<const char*>(png.data()), png.size()});
    };
    for (std::size_t i = 0; i < films.size(); ++i) {
        if (!films[i].hasPicture)
            continue;
        const int place = number++ % (Sheet.x * Sheet.y);
        if (place == 0) {
            if (number > 1)
                save();
            sheet = {size, std::vector<std::uint8_t>(static_cast<std::size_t>(size.x * size.y * 3))};
            std::printf("\nlast-%d.png:", sheets + 1);
        }
        std::printf("%s%s", place % Sheet.x == 0 ? "\n  " : " ", levels[i].c_str());
        CopyTo(sheet, place, films[i]);
    }
    if (number > 0)
        save();
    std::puts("");
}

} // namespace

int WatchLastPictures(const Order& order) {
    const std::vector<std::string> names = LevelsOf(order);
    const std::span films(Shared<Film>(names.size()), names.size());
    levels::Faults unread;
    levels::Stock stock(CONTENT, unread);
    SideBySide(static_cast<int>(names.size()), [&](int i) {
        const auto number = static_cast<std::size_t>(i);
        try {
            Show(names[number], stock, order.seed, films[number]);
        } catch (const std::exception& error) {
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
