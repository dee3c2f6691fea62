/*
 * Runs the window of a photo mission: finder, zoom slider, film roll and the hints for a new
 * player. The slider's movement goes out as sight news, and the callback for that news sets the
 * weapon's sight. Clip news redraws the film. Each frame asks again whether a wanted subject is in
 * the finder, since that can change without any input, and turns the marker and the guide to
 * match.
 */
#include "screens/fight/photo/CameraFightPanel.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/side/PhotoMgr.h"
#include "screens/fight/hud/FightKeys.h"

FIELDS(CameraFightPanel, btn_camerashot, btn_pause, slider_gun, slider_grip, com_cameramask, text_filmroll,
       text_wrongtip, text_name, text_zoom, com_photoshow, com_targetguide, list_photohint, list_filmroll,
       state, photoshow, rightman, festival, tipguide, shot_1, successShow, wrongShot, wrongShotText,
       jumpscare1, jumpscare2, jumpscare3, jumpempty)
FIELDS(CameraFightPanel::Frame, state)
FIELDS(CameraFightPanel::Hint, tick, complete, flash)
FIELDS(CameraFightPanel::Show, image_photo, text_maxscore0, text_caption, festival)
FIELDS(CameraFightPanel::Guide, loop)

namespace {

// The slider must be above this value: at 20 exactly the guide does not yet speak of zoom or
// shutter.
constexpr float Raised = 20; ///< zoom from which on the guide speaks of the picture

const MainController* Story() { return MainController::Instance.Get(); }

std::string OneDecimal(float number) {
    // Rounding comes before splitting, so a carry is right: 1.96 makes 20 tenths and reads "2.0".
    // It is meant for numbers from 0 up.
    const long tenths = std::lround(number * 10);
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10);
}

} // namespace

void CameraFightPanel::OnInit() {
    Instance = this;
    keys_ = &Object().Add<FightKeys>();
    keys_->Bind("fire", btn_camerashot);
    keys_->BindZoom(slider_gun);
    keys_->ShowKey("pause", *btn_pause);
    Listen(EngineNotifications::WeaponSightChanged, &CameraFightPanel::WeaponSightChangedCallback);
    Listen(EngineNotifications::FightingPanelState, &CameraFightPanel::FightingPanelStateChange);
    Listen(WeaponController::ClipChanged, &CameraFightPanel::ShowFilm);
    Listen(MainController::TimeRunsShort, &CameraFightPanel::TimeRunsShort);
}

void CameraFightPanel::OnAddEvent() {
    // The finder is laid out in points of the panel, so it has to be worked out again whenever the
    // screen's size changes.
    ui::screenResized.Add({this, &CameraFightPanel::FitFinder});
    slider_gun->moved.Set({this, &CameraFightPanel::SliderGunChangedCallback});
    btn_camerashot->clicked.Set({this, &CameraFightPanel::Shoot});
    OnClick(btn_pause, &MissionCtrl::Pause);
}

void CameraFightPanel::DoShowAnimation() {
    state->Turn(0);
    photoshow->Turn(0);
    // The slider goes back to 0 before the zoom text and the guide are brought up to date below,
    // as both read it.
    slider_gun->SetValue(0);
    SetTaking(false);
    if (WeaponController* camera = MissionCtrl::Weapon())
        camera->FillClip();
    festival->Turn(1);
    com_photoshow.festival->Turn(1);
    CreatePhotoList();
    FitFinder();
    UpdateZoomText();
    LeadOn();
    if (const std::optional<int> tab = ModeRules::Current().choiceTab)
        FairyUIManager::Instance()->PassIndex = *tab;
    if (const LevelEntity* level = GameController::Instance()->CurLevelEntity())
        for (const Ref<ui::Text>& title : {text_name, com_photoshow.text_caption})
            title->SetTextId(level->id + "_title");
}

/// Where a subject counts, on a screen of any shape.
void CameraFightPanel::FitFinder() {
    const glm::vec2 size = mainUI->Size(), low = PlayerController::PhotoFrameLow * size,
                    high = PlayerController::PhotoFrameHigh * size;
    // The frame's heights count from the bottom and positions from the top. An upper edge at 0.8
    // of a panel 720 high is at 576 from below, so the mask starts at 144.
    com_cameramask->SetPosition({low.x, size.y - high.y});
    com_cameramask->SetSize(high - low);
}

void CameraFightPanel::OnFrame() {
    if (!MissionCtrl::Current())
        return;
    if (const WeaponController* weapon = MissionCtrl::Weapon()) // which cannot be lowered before it is done
        slider_grip->SetTouchable(!weapon->IsFire());
    LeadOn();
    rightman->Turn(CameraCanShoot());
}

void CameraFightPanel::TimeRunsShort() {
    text_wrongtip->SetTextId("warning_03");
    wrongShotText->Play();
}

// --- Film

void CameraFightPanel::ShowFilm() {
    constexpr float frame = 28; // points, with the gap
    const WeaponController* camera = MissionCtrl::Weapon();
    if (!camera)
        return;
    const int left = camera->CurBulletNum(), most = camera->CurClipSize();
    text_filmroll->SetText("x" + std::to_string(left));
    // The strip keeps the length of a full clip, 224 points for 8 frames, while Fill puts in only
    // the frames that are left.
    list_filmroll->SetSize({frame * static_cast<float>(most), list_filmroll->Size().y});
    // The last two frames come first in the test, so they win over the half. Of 10 frames, 10 to 6
    // left show page 0, 5 to 3 show page 1, and 2 or fewer show page 2.
    const int page = left <= 2 ? 2 : left <= most / 2 ? 1 : 0;
    list_filmroll.Fill(left, [page](const Frame& each, int) { each.state->Turn(page); });
}

void CameraFightPanel::CheckFilm() const {
    const WeaponController* weapon = MissionCtrl::Weapon();
    // The news goes out at each call that finds the clip empty; nothing here remembers that it was
    // sent before.
    if (weapon && weapon->CurBulletNum() <= 0)
        EngineNotifications::RaisePlayerBulletExhaust();
}

void CameraFightPanel::CreatePhotoList() {
    nowSuccessNum_ = 0;
    // Without a story controller no pictures are wanted, so the list of hints is empty.
    nowPhotoTargetNum_ = Story() ? Story()->photoPassElement.targetPhotoNum : 0;
    list_photohint.Fill(nowPhotoTargetNum_, [](const Hint& hint, int) { hint.tick->SetAlpha(0); });
}

// --- Zoom

int CameraFightPanel::GetSightDis() const { return static_cast<int>(slider_gun->Value()); }

void CameraFightPanel::SliderGunChangedCallback(float value) {
    UpdateZoomText();
    LeadOn();
    const PlayerController* player = MissionCtrl::Player();
    // Text and guide follow the slider even after the player's death, but the sight no longer
    // does.
    if (player && !player->IsAlive())
        return;
    // The news carries a share of the slider's range: 25 of 100 goes out as 0.25.
    EngineNotifications::RaiseWeaponSightChanged(value / slider_gun->Full());
    // The slider reports many small moves during one drag; the sound starts again only when the
    // last one has ended.
    if (!AudioManager::Instance()->CheckClipPlaying(UISound::Slider))
        AudioManager::Instance()->PlaySound(UISound::Slider);
}

/// Green where a picture counts.
void CameraFightPanel::UpdateZoomText() {
    constexpr ui::Colour white{255, 255, 255}, green{134, 200, 102};
    PlayerController* player = MissionCtrl::Player();
    // The player gets the new zoom before CheckZoomValid is asked for the colour, and as a whole
    // number, since GetSightDis cuts off the fraction.
    if (player)
        player->sightDis = static_cast<float>(GetSightDis());
    // The slider's value is taken as a percentage of PHOTO_ZOOM_MAX, so 50 reads as half of it.
    std::string text =
        "x" + OneDecimal(static_cast<float>(GetSightDis() * ConstsHelper::PHOTO_ZOOM_MAX) * 0.01f);
    if (TestNeed::Instance()->showPhotoSliderValue)
        text += "(" + std::to_string(GetSightDis()) + ")";
    text_zoom->SetText(text);
    text_zoom->SetColour(player && player->CheckZoomValid() ? green : white);
}

void CameraFightPanel::WeaponSightChangedCallback(float value) {
    if (WeaponController* weapon = MissionCtrl::Weapon())
        weapon->SetSight(value);
}

void CameraFightPanel::FightingPanelStateChange(int index) { state->Turn(index); }

// --- What a new player is told

bool CameraFightPanel::IsWanted(const PhotoElement& element) {
    return Story() && Story()->IsPhotoWanted(element);
}

bool CameraFightPanel::CameraCanShoot() const {
    const PlayerController* player = MissionCtrl::Player();
    // One and the same subject must be both wanted and inside the frame. An empty list gives
    // false.
    return player && player->CheckZoomValid() &&
           std::ranges::any_of(player->photoElementList, [&](const PhotoElement& element) {
               return IsWanted(element) && player->IsInPhotoFrame(element);
           });
}

/// Until he has taken his first picture: to the camera, to the zoom, to the shutter.
void CameraFightPanel::LeadOn() {
    // The values are the page numbers of tipguide, so their order must match its pages.
    enum Step { Nothing, Camera, Zoom, Shutter };
    const float zoom = slider_gun->Value();
    const bool knows = TestNeed::Instance()->noGuid || PhotoMgr::Instance()->HasPhotographed();
    // Between 0 and Raised the Camera page stays if it is up, so that it does not vanish at the
    // first touch of the slider. At zoom 10 a Zoom or Shutter page gives way to Nothing. Whoever
    // knows already gets Nothing at any zoom.
    if (!knows && zoom == 0)
        tipguide->Turn(Camera);
    else if (!knows && zoom > Raised)
        tipguide->Turn(CameraCanShoot() ? Shutter : Zoom);
    else if (knows || tipguide->Page() != Camera)
        tipguide->Turn(Nothing);
}

/// In the first level that wants several pictures, after the first of them.
void CameraFightPanel::CheckTourist2Start() {
    if (TestNeed::Instance()->noGuid || PhotoMgr::Instance()->KnowsSeveralPictures() ||
        nowPhotoTargetNum_ <= 1)
        return;
    // It is registered before anything is shown, so a further call finds it known and returns
    // above.
    PhotoMgr::Instance()->RegisterTouristComplete2();
    for (int i = 0; i < nowPhotoTargetNum_; ++i)
        if (const auto hint = list_photohint.At(i))
            hint->flash->Play();
    com_targetguide.self->SetVisible(true);
    // The callback holds the guide's view by copy and hides it when the transition is over.
    com_targetguide.loop->Play([self = com_targetguide.self] { self->SetVisible(false); });
}
