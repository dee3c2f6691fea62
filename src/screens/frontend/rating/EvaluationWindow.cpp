/*
 * Asks for a rating and records that it has asked. Showing the window can save a mark, a yes saves
 * them all and may open the store, and both answers end in Close, which lets the closing
 * transition play before the window is destroyed.
 */
#include "screens/frontend/rating/EvaluationWindow.h"

#include "app/GameController.h"
#include "core/DebugUtil.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "host/UPlayerUtils.h"
#include "host/VXRSDK.h"
#include "rules/economy/shop/ShopManager.h"

FIELDS(EvaluationWindow, btn_sure, btn_no, text_suggest, close)

namespace {

/// Marks that the question was asked, each with the mission after whose first win that counts.
constexpr std::pair<std::string_view, std::string_view> Marks[]{
    {ConstsHelper::TIP_SCOREWINDOW_KEY, "Main_01_12"},
    {ConstsHelper::TIP_SCOREWINDOW_KEY_EXTRA, "Main_01_22"}};

} // namespace

void EvaluationWindow::OnAddEvent() {
    OnDecision(btn_sure, &EvaluationWindow::Like);
    OnDecision(btn_no, &EvaluationWindow::Close, UISound::Cancel);
    text_suggest->SetText(TranslateText("window_evalupretext"));
}

void EvaluationWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    for (const auto& [key, mission] : Marks)
        if (VariousTimesManager::Instance()->GetMissionSuccessTimes(mission) == 1)
            UPlayerUtils::Save(key, 1);
}

void EvaluationWindow::Like() {
    if (GameController::Instance()->curVersion == VersionType::GP)
        VXRSDK::jumpToGP();
    else
        DebugUtil::Log("----------- evaluation-----------");
    ShopManager::Instance()->SaveGPTime();
    // After a yes both marks are saved, whatever the number of wins.
    for (const auto& mark : Marks)
        UPlayerUtils::Save(mark.first, 1);
    Close();
}

void EvaluationWindow::Close() {
    HideAfter(close, [this] { DestoryCurPanel(); });
}
