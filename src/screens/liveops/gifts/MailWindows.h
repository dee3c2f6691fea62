#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/liveops/gifts/Mail.h"

/// The player's letters. Built anew at each opening, and empty until the host answers.
class MailWindows : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    void ShowMails(const std::vector<Mail>& mails);
    void ItemRenderer1(int index, ui::Group& row);

    Ref<ui::Object> text_nomail;
    Ref<ui::Button> btn_close;
    Ref<ui::List> list_mail;
    Ref<ui::Transition> close;
    std::vector<Mail> mailList_;
};
