#include "core/MissionId.h"
#include "core/settings/TestNeed.h"
#include "engine/files/Files.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "engine/picture/things/Drawable.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/cameras/CameraSky.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "life/Runs.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

namespace {

using picture::Pixels;

constexpr glm::ivec2 Small{320, 180}, Sheet{6, 5}; ///< pixels of a last picture; pictures on a sheet
constexpr float LeastSeen = 0.7f;                  ///< share of him that nothing hides
constexpr float LeastSize = 0.005f;                ///< share of the picture

struct Film {
    enum class End : std::uint8_t { Unseen, NoFilm, Shown } end;
    float seen, size;
    int cut; ///< of his points that lie outside the picture
    std::array<std::uint8_t, std::size_t{Small.x} * Small.y * 3> picture;

    bool IsFault() const { return end == End::Shown && (seen < LeastSeen || size < LeastSize || cut > 0); }
};

/// How the kill camera would look now, without the interface.
Pixels Draw() {
    const MissionCtrl& mission = *MissionCtrl::Current();
    picture::Target target(Small);
    target.Draw({mission.PlayerCtrl()->skyCamera.Get(), mission.cameraKill->GetCamera()});
    return target.Read();
}

/// Whatever changes with his colour is he.
int CountPixelsOf(const NpcController& person) {
    const auto drawAs = [&](glm::vec4 colour) {
        for (picture::Drawable* part : person.Object().GetAll<picture::Drawable>())
            part->SetColour("_FresnerColor", colour);
        return Draw();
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

void Judge(const NpcController& victim, Film& film) {
    constexpr int noOther = 31; // a layer of his own
    picture::Camera& camera = *MissionCtrl::Current()->cameraKill->GetCamera();
    std::ranges::copy(Draw().rgb, film.picture.begin());
    const int seen = CountPixelsOf(victim);
    const int layer = victim.Object().Layer();
    const std::uint32_t mask = std::exchange(camera.mask, 1u << noOther);
    victim.Object().SetLayerBelow(noOther);
    const int all = CountPixelsOf(victim);
    victim.Object().SetLayerBelow(layer);
    camera.mask = mask;
    film.seen = static_cast<float>(seen) / static_cast<float>(std::max(all, 1));
    film.size = static_cast<float>(all) / static_cast<float>(Small.x * Small.y);
    for (const glm::vec3 point : {ScriptedPlayer::HeadOf(victim), ScriptedPlayer::ChestOf(victim)}) {
        const glm::vec3 pixel = camera.ToScreen(point), size(camera.PixelSize(), 1e6f);
        film.cut += glm::clamp(pixel, glm::vec3(0), size) != pixel;
    }
}

/// All targets but one fall unseen, so that he is the last.
NpcController* LastTarget() {
    const MissionCtrl& mission = *MissionCtrl::Current();
    NpcController* last = nullptr;
    for (const Ref<NpcController>& npc : std::vector(mission.AllNpcList)) {
        if (!npc || !npc->IsAlive() || !mission.CheckKillTarget(*npc))
            continue;
        if (last)
            npc->OnHit(1e6f, npc->GetPlace().Position(), nullptr, 0, {}, HitPos::Body, HitType::Bullet);
        else
            last = npc.Get();
    }
    return last;
}

void Show(const std::string& level, std::uint64_t seed, Film& film) {
    ScriptedPlayer player({.save = "meets " + level, .seed = seed});
    TestNeed::Instance()->noGuid = true;
    player.StartMission(level);
    player.Run(4);
    const Ref<NpcController> victim = LastTarget();
    if (!victim)
        return;
    player.Shoot(victim->Name());
    film.end = Film::End::NoFilm;
    const Ref<CameraKill> camera = MissionCtrl::Current()->cameraKill;
    if (!camera || !player.GetWorld().RunUntil([&] { return camera->IsFocusing(); }, 5))
        return;
    constexpr float justBefore = 0.1f;
    player.Run(MissionCtrl::Current()->settlementIntervalPass - justBefore); // then the result opens
    player.WhileDrawing(Small, [&] { Judge(*victim, film); });
    film.end = Film::End::Shown;
}

/// A fault has a red frame.
void CopyTo(Pixels& sheet, int number, const Film& film) {
    constexpr int frame = 3;
    constexpr std::array<std::uint8_t, 3> red{255, 0, 0};
    const glm::ivec2 corner = Small * glm::ivec2(number % Sheet.x, number / Sheet.x);
    for (int y = 0; y < Small.y; ++y)
        for (int x = 0; x < Small.x; ++x) {
            const bool isFrame = std::min({x, y, Small.x - 1 - x, Small.y - 1 - y}) < frame;
            std::copy_n(film.IsFault() && isFrame ? red.begin()
                                                  : film.picture.begin() + (y * Small.x + x) * 3,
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
        if (films[i].end != Film::End::Shown)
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

/// All, one in seven, or those that `only` names: "3-5,7-17".
std::vector<std::string> LevelsToWatch(const Order& order) {
    std::vector<std::string> levels;
    int number = 0;
    for (int chapter = order.chapter; chapter <= 10; ++chapter)
        for (int level = 1; level <= 30; ++level, ++number)
            if (order.only.empty() ? !order.isShort || number % 7 == 0
                                   : ("," + order.only + ",")
                                             .find("," + std::to_string(chapter) + "-" +
                                                   std::to_string(level) + ",") != std::string::npos)
                levels.push_back(MissionId::OfStory(chapter, level));
    return levels;
}

} // namespace

int WatchLastPictures(const Order& order) {
    const std::vector<std::string> levels = LevelsToWatch(order);
    const std::span films(Shared<Film>(levels.size()), levels.size());
    SideBySide(static_cast<int>(levels.size()), [&](int i) {
        const auto number = static_cast<std::size_t>(i);
        try {
            Show(levels[number], order.seed, films[number]);
        } catch (const std::exception& error) {
            std::printf("%s: %s\n", levels[number].c_str(), error.what());
        }
        return 0;
    });
    std::array<int, 3> ends{};
    int faults = 0;
    for (std::size_t i = 0; i < levels.size(); ++i) {
        const Film& film = films[i];
        ++ends[static_cast<std::size_t>(film.end)];
        faults += film.IsFault();
        if (film.IsFault())
            std::printf(
                "%s: %.0f%% of him are seen, he fills %.1f%% of the picture, and %d of him is cut off\n",
                levels[i].c_str(), film.seen * 100, film.size * 100, film.cut);
    }
    std::printf("%d last pictures, %d without him; %d levels end without a film, and in %d nobody was shot\n",
                ends[2], faults, ends[1], ends[0]);
    if (!order.pictures.empty())
        SaveSheets(order.pictures, levels, films);
    return faults;
}
