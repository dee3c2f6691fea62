// From the shutter until the picture is put away.
#include "app/ModeRules.h"
#include "core/EventsManager.h"
#include "core/ModeNews.h"
#include "core/TimeMgr.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/side/PhotoMgr.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/fight/photo/CameraFightPanel.h"

// The press only asks the weapon to fire. TestCamera comes as the callback of DoShoot, and without
// a weapon the press does nothing.
void CameraFightPanel::Shoot() {
    if (WeaponController* weapon = MissionCtrl::Weapon())
        weapon->DoShoot(WhileAlive([this] { TestCamera(); }));
}

// Touch and keys are locked and released together, so that a key cannot begin what the buttons
// refuse. Each lock from TestCamera is released in ShowWrongShot or Finish.
void CameraFightPanel::SetTaking(bool taking) {
    inCameraPlay_ = taking;
    for (const Ref<ui::Object>& control :
         {Ref<ui::Object>(btn_camerashot), Ref<ui::Object>(btn_pause), Ref<ui::Object>(slider_gun)})
        control->SetTouchable(!taking);
    keys_->Suspend(taking);
}

/// Whatever has closed it, a victory or a loss among others.
void CameraFightPanel::OnDisabled() {
    // Time is reset only if a picture was under way; at other times closing leaves the time scale
    // alone.
    if (std::exchange(inCameraPlay_, false))
        TimeMgr::SetTimeScale(1);
}

void CameraFightPanel::TestCamera() {
    PlayerController* player = MissionCtrl::Player();
    if (!player)
        return;
    // Locks before the shot is asked for, so that the answer, however soon it comes, finds the
    // lock set and can release it.
    SetTaking(true);
    player->TakeShot(
        WhileAlive([this](const auto& photo, const PhotoElement* element, int score, PhotoError error) {
            if (!photo)
                return ShowWrongShot(error);
            // A photo has to come with its element, which is not checked here. It is copied
            // because Finish needs it after the animations.
            taken_ = *element;
            ShowPicture(photo, score);
        }));
}

/// About the one at whom the player aims. Who is wanted more than once is told of what is missing.
const char* CameraFightPanel::TextOfMiss(PhotoError error) {
    if (error == PhotoError::Zoom)
        return "camera_warning2";
    const MainController* story = MainController::Instance.Get();
    const PlayerController* player = MissionCtrl::Player();
    // Pairs compare by distance first, then by the flag, where false (still wanted) sorts before
    // true. Taken at 2 and wanted at 5 gives (2, true), so camera_warning4; both at 3 gives (3,
    // false), so camera_warning3.
    std::optional<std::pair<float, bool>> nearest; // and whether he has been taken
    if (story && player)
        for (const PhotoElement& element : story->photoPassElement.photoElementList)
            if (const std::optional<float> distance = player->PartInPhotoFrame(element))
                nearest = std::min(nearest.value_or(std::pair(*distance, true)),
                                   std::pair(*distance, !IsWanted(element)));
    return !nearest ? "camera_warning1" : nearest->second ? "camera_warning4" : "camera_warning3";
}

void CameraFightPanel::ShowWrongShot(PhotoError error) {
    shot_1->Play([this, text = TextOfMiss(error)] { // what was in the frame before the flash
        text_wrongtip->SetTextId(text);
        wrongShotText->Play();
        // The controls come back at the end of this animation; nothing waits for the one of the
        // text.
        wrongShot->Play([this] {
            SetTaking(false);
            CheckFilm();
        });
    });
}

/// The player has stopped the time for it.
void CameraFightPanel::ShowPicture(const std::shared_ptr<picture::Target>& photo, int score) {
    PhotoMgr::Instance()->RegisterTouristComplete();
    com_photoshow.image_photo->SetPhoto(photo);
    com_photoshow.text_maxscore0->SetText(score);
    // The score counts before the animations, while the success itself is raised in Finish, after
    // them.
    MissionCtrl::Player()->RegisterPhotoScore(score);
    shot_1->Play({this, &CameraFightPanel::Develop});
}

void CameraFightPanel::Develop() {
    photoshow->Turn(1);
    if (!ModeRules::Current().isCampaign)
        Startle(FestivalManager::Instance()->GetHalloPlayAni());
    successShow->Play([this] {
        photoshow->Turn(0);
        TickOff();
    });
}

void CameraFightPanel::Startle(int fright) {
    // The order is the meaning of the number. Anything outside 0 to 3 makes at() throw instead of
    // playing a wrong one.
    const std::array frights{jumpscare1, jumpscare2, jumpscare3, jumpempty};
    frights.at(static_cast<std::size_t>(fright))->Play();
}

void CameraFightPanel::TickOff() {
    // The number of successes is also the index of the next hint: with 1 of 3 taken, cell 1, the
    // second, is ticked. With all taken or no such cell, nothing is counted and the picture just
    // ends.
    const auto hint = nowSuccessNum_ < nowPhotoTargetNum_ ? list_photohint.At(nowSuccessNum_) : std::nullopt;
    if (!hint)
        return Finish();
    ++nowSuccessNum_;
    hint->complete->Play([this] {
        CheckTourist2Start();
        Finish();
    });
}

/// The last one of a level closes this window.
void CameraFightPanel::Finish() {
    TimeMgr::SetTimeScale(1);
    SceneObject* subject = taken_.obj.Get();
    EngineNotifications::RaisePhotoOver(subject, taken_.id, true);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::PhotoSuccess, nullptr, subject,
                                          {std::to_string(taken_.id)});
    // If the mission is no longer sniping after these events, the controls stay locked and
    // OnDisabled clears the flag.
    if (!MissionCtrl::IsSniping())
        return;
    SetTaking(false);
    CheckFilm();
}
