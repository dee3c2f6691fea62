#pragma once

#include "engine/ui/Ui.h"

struct PlayerRecord;
class PvpMatchCtrl;

/// Somebody's line in a team list: Common/PvpEndPlayerInfo.
class PvpEndPlayerInfo : public ui::Group {
public:
    /// With `isTab` the fight still runs, and no score has changed.
    void Init(const PvpMatchCtrl& match, const PlayerRecord& record, int index, bool isTab);
    const FieldList& Fields() const override;

private:
    Ref<ui::Text> title, text_name, text_kill, text_score, text_change;
    Ref<ui::Loader> Gloader_country, Gloader_weapon;
    Ref<ui::Object> gloader_first;
    Ref<ui::Controller> who, result;
};

/// One team of a match: Common/PvpLableItem.
class PvpLableItem : public ui::Group {
public:
    void Init(int side, bool isTab); ///< 0 the player's own, 1 the other
    const FieldList& Fields() const override;

private:
    Ref<ui::List> list_info;
    Ref<ui::Controller> team;
};

/// Fills a list of two `PvpLableItem`s.
void ShowBothTeams(ui::List& list, bool isTab);
