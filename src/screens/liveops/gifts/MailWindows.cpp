/*
 * Lists the letters that MailMgr delivers. The list starts empty, with text_nomail showing, and
 * ShowMails fills it when the answer comes.
 */
#include "screens/liveops/gifts/MailWindows.h"

#include "rules/liveops/gifts/MailMgr.h"
#include "screens/liveops/gifts/MailListItem.h"

FIELDS(MailWindows, text_nomail, btn_close, list_mail, close)

void MailWindows::OnAddEvent() {
    list_mail->SetRenderer({this, &MailWindows::ItemRenderer1});
    ShowMails({});
    OnClick(
        btn_close, [this] { HideAfter(close, [this] { DestoryCurPanel(); }); }, UISound::Cancel);
}

void MailWindows::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    MailMgr::Instance()->GetMail(WhileAlive([this](const std::vector<Mail>& mails) { ShowMails(mails); }));
}

void MailWindows::ShowMails(const std::vector<Mail>& mails) {
    // Stored before SetCount, because ItemRenderer1 reads its letter from mailList_ by index.
    mailList_ = mails;
    list_mail->SetCount(static_cast<int>(mails.size()));
    text_nomail->SetVisible(mails.empty());
}

void MailWindows::ItemRenderer1(int index, ui::Group& row) {
    // The cast throws unless the row was built as a MailListItem.
    dynamic_cast<MailListItem&>(row).Init(mailList_.at(static_cast<std::size_t>(index)));
}
