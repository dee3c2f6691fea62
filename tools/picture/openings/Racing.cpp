/*
 * Selects car 104 in the shared manager and returns an empty payload.
 */
#include "Opening.h"

#include "core/PanelName.h"
#include "rules/racing/RacingCarMgr.h"

namespace {

const Opening carForDiamonds(PanelName::RacingGaragePanel, "diamonds", [] {
    RacingCarMgr::Instance()->curCarID = "104";
    return std::any();
});

} // namespace
