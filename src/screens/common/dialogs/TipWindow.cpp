#include "screens/common/dialogs/TipWindow.h"

#include "app/ui/FairyUIManager.h"

FIELDS(TipWindow, Text_Title, back, show)

void TipWindow::OnInit() {
    FairyUIManager::Instance()->Active = true;
    mainUI->SetTouchable(false);
}

void TipWindow::OnDestroyed() {
    FairyUIBase::OnDestroyed();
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
    std::string text = TranslateText(item->languageID);
    if (const std::size_t place = text.find("{0}"); place != std::string::npos && !item->key.empty())
        text.replace(place, 3, item->key);
    Text_Title->SetText(text);
    if (!show->IsPlaying())
        show->Play({this, &TipWindow::End});
}

Routine TipWindow::ShowAll(std::vector<std::string> texts) {
    for (std::size_t i = 0; i + 1 < texts.size(); ++i) {
        ShowTip(texts[i]);
        co_await Seconds(0.8);
    }
    ShowTipAction(texts.back(), [self = Ref<TipWindow>(this)] {
        if (self)
            self->End();
    });
}

void TipWindow::End() {
    FairyUIManager::Instance()->Active = false;
    HideCurPanel();
}
