#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"
#include "rules/liveops/gifts/Mail.h"

/// The player's letters, which lie with the host. While the menus are shown it raises MailsAlert now and
/// then. What was confirmed is saved and never read back: a letter stays away because the host has deleted
/// it.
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
    /// Asks the host to delete it. `confirmed` runs once for a mail, however many answers come; `refused` for
    /// every other answer while the mail is not confirmed.
    void SetMailConfirm(const std::string& id, std::function<void()> confirmed = {},
                        std::function<void()> refused = {});
    /// The same, and grants and shows its rewards, whoever is still there to hear `done`.
    void Claim(const Mail& mail, std::function<void(bool paid)> done);

    void GetMailEditor() { GetMail(); }
    void SetMailEditor() { SetMailConfirm(mailId); }

    MailDatas Save() const override { return data_; }
    void Load(const MailDatas* /*stored*/) override {}
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    std::optional<Mails> Mail_Callback(const std::string& reply);

    MailDatas data_;
    float alertTimer_ = 0;
    std::string logged_; ///< the last line about the list
};
