#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"
#include "rules/liveops/gifts/Mail.h"

/// The player's letters, which lie with the host. While the menus are shown it raises MailsAlert now and
/// then. A letter is confirmed once, and stays it even if the host does not delete it.
class MailMgr : public TSingleton<MailMgr>, public ISaveAble<MailDatas> {
public:
    using Mails = std::vector<Mail>;

    float mailAlertInterval = 10; ///< seconds
    std::string mailId;           ///< what a developer confirms by hand
    Mails mailsEditor;            ///< the last list, for a developer to look at

    // Each request gets its own answer, later; none when the host sends no list.
    void GetMail(std::function<void(const Mails&)> answer = {});
    void CheckMailsAlert(std::function<void(bool hasNews)> answer);
    static bool CheckMailsAlert(const Mails& mails);

    bool CheckMailConfirm(std::string_view id) const;
    /// And has the host delete it.
    void SetMailConfirm(const std::string& id);
    /// The same for one that is not confirmed, and grants and shows its rewards, all in one flush.
    void Claim(const Mail& mail);

    void GetMailEditor() { GetMail(); }
    void SetMailEditor() { SetMailConfirm(mailId); }

    MailDatas Save() const override { return data_; }
    void Load(const MailDatas* stored) override { data_ = stored ? *stored : MailDatas(); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    std::optional<Mails> Mail_Callback(const std::string& reply);

    MailDatas data_;
    float alertTimer_ = 0;
    std::string logged_; ///< the last line about the list
};
