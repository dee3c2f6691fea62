#pragma once

#include "engine/ui/Ui.h"
#include "rules/liveops/gifts/Mail.h"

/// A letter in the list: UI/Com_mailpart. Its texts come from outside, so none of them reads markup.
class MailListItem : public ui::Group {
public:
    void Init(const Mail& mail);
    const FieldList& Fields() const override;

private:
    static std::string CheckTime(const std::string& time); ///< how long ago; empty for what is no date
    static std::string ShowTitle(std::span<const std::string> rewards);
    static std::string GetTypeTitle(const std::string& rewardId); ///< empty for what has no name
    static std::string GetItemId(const std::string& rewardId);
    void Claim();

    Ref<ui::Button> btn_confirm;
    Ref<ui::Text> text_title, text_reward, text_desc, text_time;
    Ref<ui::Controller> ifreward, ifclaim;
    Mail mail_;
};
