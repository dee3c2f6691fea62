#pragma once

#include "engine/ui/Ui.h"

/// How somebody fell, or what a shot was worth.
struct KillBanner : ui::View {
    static constexpr auto File = "Fight/KillTipItem";
    Ref<ui::Loader> icon;
    Ref<ui::Text> text_desc;
    Ref<ui::Transition> show, kill; ///< loud, and quiet
    const FieldList& Fields() const;
};

/// Points to whoever has hit the player.
struct HurtArrow : ui::View {
    static constexpr auto File = "Fight/HurtTipItem";
    Ref<ui::Transition> show;
    const FieldList& Fields() const;
};

/// What all bars above heads have.
struct HeadBar : ui::View {
    /// In the order of BloodTipType.
    static constexpr std::array Files{"Fight/bar_hp_npc", "Fight/bar_hp_boss", "Fight/bar_hp_partner",
                                      "Fight/EnemyHurtItem"};
    ui::Child<ui::Object> sign{"n2"};
    Ref<ui::Transition> tomid, tolow;
    const FieldList& Fields() const;
};

/// And that of a partner besides.
struct PartnerBar : ui::View {
    static constexpr auto File = "Fight/bar_hp_partner";
    Ref<ui::Text> text_number;
    const FieldList& Fields() const;
};
