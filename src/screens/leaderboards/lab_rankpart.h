#pragma once

#include "engine/ui/Ui.h"
#include "rules/pvp/Player.h"

/// Somebody on a leaderboard: UI/lab_rankpart. A tap opens his card.
class lab_rankpart : public ui::Group {
public:
    using Person = std::shared_ptr<const Player>;

    void Init(RankMode mode, const Person& player);
    /// The row below the list: with the power of this moment, and without a place when there is none.
    void InitSelf(RankMode mode, const Person& player);
    static std::string GetRankUrl(int place); ///< the medal of the first three; empty for others
    const FieldList& Fields() const override;

private:
    struct Award : ui::View {
        Ref<ui::Loader> gloader_awardbg, gloader_awardicon;
        Ref<ui::Text> text_awardnumber;
        const FieldList& Fields() const;
    };

    void ShowPlace(int place);
    void ShowFeats(const Player& player, RankMode mode);
    void SetRankReward(int place, RankMode mode);

    Ref<ui::Loader> gloader_rankbgn, gloader_rankbgs, gloader_flag, gloader_divisionicon,
        gloader_rankpointicion;
    Ref<ui::Text> text_ranknum, text_name, text_powernum, text_rankpoint, text_level, text_miles,
        text_carname;
    ui::Cells<Award> list_reward;
    Ref<ui::Controller> state, own;
};
