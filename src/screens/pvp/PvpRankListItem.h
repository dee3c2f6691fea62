#pragma once

#include "engine/ui/Ui.h"

struct Player;

/// A player on the board of a match: UI/lable_rankItem.
class PvpRankListItem : public ui::Group {
public:
    void Init(const Player& player, int index); ///< an index below 0 leaves the place its plain ground
    const FieldList& Fields() const override;

private:
    static std::string GetNumbgUrl(int index);

    Ref<ui::Loader> Gloader_numbg, Gloader_icon, Gloader_country;
    Ref<ui::Text> text_num, text_name, text_score;
};
