#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

struct PvpRankEntity;

/// A rung of the ladder: UI/Lab_PvpScore. Its reward, its rank, and how far the player has come on it.
class LabPvpScoreItem : public ui::Group {
public:
    /// As it stands with that score.
    void Init(int rung, PvpMode mode, int score);
    struct Way {
        int from, to;
    };
    /// The player's marker comes here and goes from one score to the other, while what the match changes
    /// counts on. Returns what ends with it.
    ui::Tween& Count(Way score, Way change, float seconds);
    void ShowClaimed(PvpMode mode);                        ///< whether its reward has been paid
    static std::string GetTitleStr(std::string_view code); ///< of a reward; empty for most

    const FieldList& Fields() const override;

private:
    void Mark(float score, int change = 0);

    Ref<ui::Loader> gloader_bg, gloader_icon, icon;
    Ref<ui::Text> text_num, text_reward, title, text_num1, text_score, lable_add;
    Ref<ui::Object> gloader_get, lable_get, com_my;
    Ref<ui::ProgressBar> score_bar;
    Ref<ui::Controller> result;
    int least_ = 0, end_ = 0; ///< scores; the last rung has no end, and no bar
};
