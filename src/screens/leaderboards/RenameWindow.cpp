/*
 * Takes a new nickname from the player and hands it to the host's account. The OK button and the
 * end of typing both lead to Rename, which checks the connection and the text, puts up BuyBgWindow
 * and waits for the answer. Only a success sets the name in GameManager, tells the listeners and
 * hides the window.
 */
#include "screens/leaderboards/RenameWindow.h"

#include "app/GameManager.h"
#include "core/DebugUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "host/USDKUtils.h"

FIELDS(RenameWindow, btn_ok, btn_close, input_name, hide)

void RenameWindow::OnAddEvent() {
    OnClick(btn_ok, &RenameWindow::Rename);
    OnClick(btn_close, &RenameWindow::HideCurPanel, UISound::Cancel);
    input_name->finished.Set({this, &RenameWindow::Rename});
}

void RenameWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    input_name->SetText(GameManager::Instance()->NickName());
    input_name->Begin();
    input_name->ChooseAll();
}

/// A star would part the name from the country on the boards.
void RenameWindow::Rename() {
    const std::string name = input_name->GetText();
    if (!USDKUtils::UCommon::IsHaveInternet())
        return ShowTip(TranslateText("noInternet_key"));
    if (name.empty() || name.find('*') != std::string::npos)
        return ShowTip(TranslateText("InvalidName"));
    ShowPanel(PanelName::BuyBgWindow);
    // The answer comes later, so the lambda keeps its own copy of the name and tests the window
    // before hiding it.
    USDKUtils::UUser::UpdateNickName(name, "", [name, window = Ref(this)](bool isDone, const std::string&) {
        HidePanel(PanelName::BuyBgWindow);
        if (!isDone)
            return DebugUtil::LogTrace("Fail");
        GameManager::Instance()->SetNickName(name);
        EngineNotifications::RaiseChangeNameOrCountry();
        if (window)
            window->HideCurPanel();
    });
}
