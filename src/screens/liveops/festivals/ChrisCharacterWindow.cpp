/*
 * Runs the fair window: a turning pair of figures, the time left, the number of boxes and buttons
 * to other screens. Showing it sets startDownLoad_ and calls ShowDownload, which OnFrame repeats
 * until FetchFigure has nothing more to report; then ShowPair builds the figures once. All of them
 * hang below modeFather_, which OnFrame turns and OnDisabled destroys. The buttons leave by
 * destroying the panel, some after the closing animation.
 */
#include "screens/liveops/festivals/ChrisCharacterWindow.h"

#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "engine/world/World.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "screens/arsenal/showing/FetchFigure.h"
#include "screens/frontend/map/ChoosePanel.h"

FIELDS(ChrisCharacterWindow, Gloader_bg, btn_close, btn_sugarshop, btn_lottery, btn_event, btn_redownload,
       remain, text_endtime, Ggraph_mode_axis, bar, download, show, chose, redownload)

namespace {

constexpr std::string_view PostWeapon = "208", SnowmanSuit = "12", PostSuit = "13";
// In metres from the pivot, round which they stand back to back.
constexpr glm::vec3 SnowmanPlace{0.34f, 0, -0.62f}, PostPlace{-0.21f, 0, 0.70f};
// The two yaws differ by half a turn, so the figures face opposite ways. FirstYaw turns the whole
// pair at the start.
constexpr float SnowmanYaw = 180, PostYaw = 0, FirstYaw = -75;
// Twelve percent more than a single figure gets, as two of them share the holder.
constexpr float Room = EqimentPlayerCtrl::Room * 1.12f;

const FestivalManager& Fair() { return *FestivalManager::Instance(); }

} // namespace

void ChrisCharacterWindow::OnAddEvent() {
    Gloader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath("CharacterWindowBG"));
    OnClick(
        btn_close, [this] { HideAfter(chose, &ChrisCharacterWindow::DestoryCurPanel); }, UISound::Cancel);
    OnClick(btn_event, [this] {
        DestoryCurPanel();
        ChoosePanel::OpenFor(MissionType::Tower);
    });
    // The box panel is opened from the callback of the closing animation, and this one is
    // destroyed after it.
    OnClick(btn_lottery, [this] {
        HideAfter(chose, [this] {
            ShowPanel(PanelName::CommonBoxPanel);
            DestoryCurPanel();
        });
    });
    OnClick(btn_sugarshop, [this] {
        FairyUIManager::Instance()->GoTo(PanelName::SugarShopPanel, TiaoZhuanType::HomeToSugar);
        DestoryCurPanel();
    });
    OnClick(btn_redownload, [this] {
        if (!redownload->IsPlaying())
            redownload->Play();
        // Only raises the flag: the next OnFrame calls ShowDownload, which asks again. If all is
        // there by then, the pair is built anew.
        startDownLoad_ = true;
    });
}

void ChrisCharacterWindow::DoShowAnimation() {
    show->Play();
    const int boxes = BoxManager::Instance()->NowBoxNum();
    // The badge is hidden at zero.
    remain->SetVisible(boxes != 0);
    remain->SetText(boxes);
    ShowTimeLeft();
    startDownLoad_ = true;
    ShowDownload();
}

/// Nothing is left once it is over.
void ChrisCharacterWindow::ShowTimeLeft() {
    // Whole hours, with a past end held at 0. 200000 seconds give 55 hours, shown as 2 days and 7
    // hours.
    const int hours = static_cast<int>(std::max(Fair().GetChristmasEndTime(), 0.0) / 3600);
    text_endtime->SetText(
        Texts::Say("halloween_gifttime", {std::to_string(hours / 24), std::to_string(hours % 24)}));
}

void ChrisCharacterWindow::OnFrame() {
    // Turns the root about the upright axis, which carries both figures round the pivot. Until the
    // pair is built there is no root to turn.
    if (modeFather_)
        modeFather_->place.Turn({0, Fair().RotateValue, 0}, Space::World);
    if (startDownLoad_)
        ShowDownload();
}

void ChrisCharacterWindow::ShowDownload() {
    // An empty result means that nothing is left to fetch. The flag then drops, which keeps
    // OnFrame from building the pair again on every frame.
    const auto progress = FetchFigure(PostWeapon);
    startDownLoad_ = progress.has_value();
    download->Turn(startDownLoad_ ? 1 : 0);
    if (!progress)
        return ShowPair();
    bar->SetValue(static_cast<float>(progress->FProgress()));
    bar->SetText(GameUtil::FormatBytes(progress->availableSize, progress->totalSize));
}

// --- The pair

void ChrisCharacterWindow::ShowPair() {
    // Used here as clean-up: after a second download request an older pair may still stand, and it
    // must go before modeFather_ is set again.
    OnDisabled();
    if (!TestNeed::Instance()->loadModel)
        return;
    modeFather_ = &GetWorld().Create("ModeFather");
    modeFather_->place.SetLocalAngles({0, FirstYaw, 0});

    SceneObject& snowman = PutFigure(SnowmanSuit, SnowmanPlace, SnowmanYaw);
    SceneObject& post = PutFigure(PostSuit, PostPlace, PostYaw);
    // Scale goes on the figures and not on their stands, so their distance from the pivot stays as
    // set above.
    snowman.place.SetLocalScale(Fair().snowmanScale);
    post.place.SetLocalScale(Fair().fatherChristmasScale);
    auto &snowmanCtrl = *snowman.Get<EqimentPlayerCtrl>(), &postCtrl = *post.Get<EqimentPlayerCtrl>();
    snowmanCtrl.Init(SeriesType::Snowman);
    postCtrl.Init(SeriesType::SantaClaus);
    // Only this one carries a weapon, the same whose bundle ShowDownload waits for.
    postCtrl.EquipWeapon(PostWeapon);
    for (EqimentPlayerCtrl* figure : {&snowmanCtrl, &postCtrl})
        figure->ChangeState(EqimentPlayerCtrl::State::IDLE2);
    snowmanCtrl.InitRot(Fair().SnowmanEulerAngles);
    postCtrl.InitRot(Fair().fatherChristmasAngles);

    // The layer is read from a figure, so this has to follow the making of the pair.
    modeFather_->SetLayerBelow(snowman.Layer());
    Ggraph_mode_axis->height = Room;
    Ggraph_mode_axis->Hold(*modeFather_);
}

// Each figure gets a stand of its own that holds place and yaw. The figure keeps its local values
// when it is hung there, so scaling or turning it later does not disturb where it stands.
// modeFather_ must exist before the call.
SceneObject& ChrisCharacterWindow::PutFigure(std::string_view suit, glm::vec3 place, float yaw) {
    SceneObject& stand = GetWorld().Create(std::string(suit), modeFather_.Get());
    stand.place.SetLocalPosition(place);
    stand.place.SetLocalAngles({0, yaw, 0});
    SceneObject& figure = GearLooks::CreateSuitPlay(EquipmentManager::Instance()->GetSuitList(suit));
    figure.SetParent(&stand, Keep::Local);
    return figure;
}

void ChrisCharacterWindow::OnDisabled() {
    // Only the root is kept and destroyed; stands and figures were hung below it. Clearing the
    // pointer first makes a second call harmless and stops the turning in OnFrame.
    if (modeFather_)
        std::exchange(modeFather_, nullptr)->Destroy();
}
