/*
 * Finds the window a part lies in by climbing its parents, and tells windows of the fight from the
 * others.
 */
#include "app/ui/WindowOf.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelNameCount.h"
#include "engine/ui/Ui.h"

std::optional<PanelName> WindowOf(const ui::Object& part) {
    const FairyUIManager& windows = *FairyUIManager::Instance();
    // Begins with the part itself, so a window yields its own name, and the innermost window wins.
    for (const ui::Object* each = &part; each; each = each->Parent())
        for (int number = 0; number < PanelNameCount; ++number)
            if (windows.GetPanelObj(static_cast<PanelName>(number)) == each)
                return static_cast<PanelName>(number);
    return std::nullopt;
}

bool IsOfFight(PanelName window) {
    const std::optional<GComNodeType> layer = PanelTable::LayerOf(window);
    // A window without a layer counts as one of the fight.
    return !layer || PanelTable::PlaceOf(*layer).side == PanelSide::InGame ||
           PanelTable::PackageOf(window) == UIPackageName::Fight;
}
