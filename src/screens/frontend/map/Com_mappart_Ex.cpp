/*
 * Draws one link of the extra missions and raises `chosen` when an open one is pressed. Show keeps
 * the link and whether it is open, and both the press and ShowUnlocking read them, so it has to
 * run before either.
 */
#include "screens/frontend/map/Com_mappart_Ex.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/side/ExMissionMgr.h"

FIELDS(Com_mappart_Ex, btn_level, ring, prize, pay, text_name, car, kind, state, unlock, pulse)

void Com_mappart_Ex::OnBuilt() {
    btn_level->clicked.Set([this] {
        if (isOpen_)
            return chosen.Raise(*link_);
        AudioManager::Instance()->PlaySound(UISound::ClickWarning);
        FairyUIManager::Instance()->ShowTipWindow("map_locked");
    });
}

void Com_mappart_Ex::Show(const ExMissionEntity& link, bool isOpen, bool isChosen) {
    const bool isPassed = ExMissionMgr::CheckLevelPass(link);
    link_ = &link;
    isOpen_ = isOpen;
    // A link without a race counts as a shooting mission.
    kind->Turn(ExMissionMgr::RaceOf(link) ? "race" : "shot");
    state->Turn(isPassed ? "passed" : isOpen ? "open" : "locked");
    ring->SetVisible(isChosen);
    text_name->SetTextId(ExMissionMgr::GetEXmissionTitle(link));
    pay->SetIcon(ExMissionMgr::GetEntityIcon(link));
    pay->SetText(Settlement::WithBonus(ExMissionMgr::RewardNow(link)));
    // Only an open link that is not passed pulses, and one that already does is not started over.
    if (!isOpen || isPassed)
        pulse->Stop();
    else if (!pulse->IsPlaying())
        pulse->PlayAgain(-1);
}

void Com_mappart_Ex::ShowCar(bool isAhead) {
    prize->SetVisible(isAhead);
    car->SetIcon(RacingCarMgr::GetCarIcon(RacingCarMgr::Instance()->TaskCarid));
}

bool Com_mappart_Ex::ShowUnlocking() {
    ExMissionMgr& links = *ExMissionMgr::Instance();
    // Nothing plays for a link that is locked, passed or already shown. Otherwise it is noted as
    // shown first, so the next call returns false.
    if (!isOpen_ || ExMissionMgr::CheckLevelPass(*link_) || links.CheckLevlAniShow(*link_))
        return false;
    links.SetLevelAniPass(*link_);
    unlock->Play();
    return true;
}
