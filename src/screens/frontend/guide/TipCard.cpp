/*
 * Looks a tip up by its id and puts its picture, title and text on a card. FindTip can answer
 * null, so a caller checks before it passes the row to Show.
 */
#include "screens/frontend/guide/TipCard.h"

#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Log.h"

FIELDS(TipCard, title, picture_tip, text_info, btn_ok)

const GameTipEntity* FindTip(std::string_view id) {
    const GameTipEntity* tip = ConfigManager::Instance()->GetGameTipEntity(id);
    if (!tip)
        Log::Error("there is no tip '" + std::string(id) + "'");
    return tip;
}

void TipCard::Show(const GameTipEntity& tip) const {
    picture_tip->SetIcon(tip.icon);
    title->SetTextId(tip.title);
    text_info->SetTextId(tip.info);
}
