#pragma once

#include "engine/ui/Ui.h"
#include "rules/arsenal/WeaponData.h"

/// Common/WeaponTier: the chapter that allows a weapon.
struct WeaponTier : ui::View {
    Ref<ui::Text> text_tier;
    const FieldList& Fields() const;

    void Show(const WeaponEntity& row) const;
};

/// Common/WeaponItem: the card of a weapon in a list.
struct WeaponItem : ui::View {
    Ref<ui::Picture> face, img_vip, img_lock;
    Ref<ui::Loader> icon;
    Ref<ui::Text> title, text_get;
    Ref<ui::Group> img_unlock, lab_off, badge; ///< badge: a part lies ready
    WeaponTier tier;
    Ref<ui::Controller> weapontype;
    const FieldList& Fields() const;

    /// While `GameManager::weaponTrailWindowShow` is set it shows no more than which weapon it is.
    void Init(const WeaponData& weapon) const;
};
