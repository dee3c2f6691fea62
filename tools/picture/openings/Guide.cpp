/*
 * Pairs two tip windows with lambdas that look up a game tip by its id when called and wrap the
 * result as the payload.
 */
#include "Opening.h"

#include "app/ui/payloads/Messages.h"
#include "core/PanelName.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"

namespace {

GameTipWindowItem TipOf(const char* id) {
    return {.entity = ConfigManager::Instance()->GetGameTipEntity(id)};
}

const Opening tip(PanelName::GameTipWindow, "", [] { return TipOf("tip029"); });
const Opening offeringTip(PanelName::GameTipPlusWindow, "", [] { return TipOf("tip013"); });

} // namespace
