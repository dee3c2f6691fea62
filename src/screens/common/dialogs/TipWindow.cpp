/*
 * Shows one text with the transition show, or a list of texts in turn, depending on whether
 * Keylist is empty. The manager's Active flag is up from OnInit until End or OnDestroyed, and
 * SaveTroubleTeller waits for it to fall.
 */
#include "screens/common/dialogs/TipWindow.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"

FIELDS(TipWindow, Text_Title, back, show)

void TipWindow::OnInit() { FairyUIManager::Instance()->Active = true; }

// Also lowers the flag when the window goes without reaching End. The manager may be gone by then,
// hence the test.
void TipWindow::OnDestroyed() {
    if (FairyUIManager* manager = FairyUIManager::Instance())
        manager->Active = false;
}

void TipWindow::DoShowAnimation() {
    const auto* item = Payload<TipWindowItem>();
    if (!item)
        return End();
    const bool isList = !item->Keylist.empty();
    Text_Title->SetVisible(!isList);
    back->SetVisible(!isList);
    if (isList) {
        Start(ShowAll(item->Keylist));
        return;
    }
    Text_Title->SetText(item->key.empty() ? Texts::Say(item->languageID)
                                          : Texts::Say(item->languageID, {item->key}));
    // If the transition still runs, only the text changes, and the play under way leads to End.
    if (!show->IsPlaying())
        show->Play({this, &TipWindow::End});
}

// Takes the texts by value, because the coroutine goes on after its caller has returned. The list
// must not be empty, as back() is read. Three texts start at about 0, 0.8 and 1.6 seconds, and the
// last one brings End.
Routine TipWindow::ShowAll(std::vector<std::string> texts) {
    for (std::size_t i = 0; i + 1 < texts.size(); ++i) {
        ShowTip(texts[i]);
        co_await RealSeconds(0.8);
    }
    ShowTipAction(texts.back(), WhileAlive([this] { End(); }));
}

void TipWindow::End() {
    FairyUIManager::Instance()->Active = false;
    HideCurPanel();
}
