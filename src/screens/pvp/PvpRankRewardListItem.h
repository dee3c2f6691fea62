/*
 * Declares the row that shows a rank with one of its two rewards, the type being chosen at each
 * Init.
 */
#pragma once

#include "engine/ui/Ui.h"

struct PvpRankEntity;

enum class PvpRankRewardType { UpdradeReward, SeasonReward };

/// A rank and what it pays: UI/list_award.
class PvpRankRewardListItem : public ui::Group {
public:
    void Init(const PvpRankEntity& rank, PvpRankRewardType type);
    const FieldList& Fields() const override;

private:
    Ref<ui::Loader> icon, Gloader_award;
    Ref<ui::Text> title, text_award;
};
