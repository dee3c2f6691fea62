#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

/// A way to play on the lobby, with the player's standing in it: UI/btn_danren and UI/btn_duoren. Asks for
/// its board until it has answered once.
class PvpModeListItem : public ui::Button {
public:
    void Init(PvpMode mode);
    void RequestRank(PvpMode mode);
    void FollowScore(); ///< which a new season changes
    const FieldList& Fields() const override;

private:
    enum Page { Rank, Linking, Unlink };
    void ShowStanding();
    void ShowPvpRankInfo() const;

    Ref<ui::Loader> picture;
    ui::Child<ui::Text> text_rank{"standing.text_rank"}, text_name{"standing.text_name"};
    ui::Child<ui::Loader> Gloader_Rank{"standing.Gloader_Rank"};
    ui::Child<ui::Button> btn_info{"standing.btn_info"}, btn_unlink{"standing.btn_unlink"};
    ui::Child<ui::Controller> state{"standing.state"};
    PvpMode myIndex_ = PvpMode::None;
    bool requestComplete_ = false;
    int shownScore_ = 0;
};
