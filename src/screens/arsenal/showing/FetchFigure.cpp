/*
 * Checks the shared equipment first and the weapon second, and stops at the first bundle that is
 * neither ready nor granted by Request, so one call reports one download at most.
 */
#include "screens/arsenal/showing/FetchFigure.h"

std::optional<BundleDownloadState> FetchFigure(std::string_view weapon) {
    BundlesManager& bundles = *BundlesManager::Instance();
    for (const auto& [content, id] :
         {std::pair{BundledContent::AllEquip, std::string_view()}, std::pair{BundledContent::Weapon, weapon}})
        if (!bundles.IsReady(content, id) && !bundles.Request(content, id))
            return bundles.GetDownloadState(content, id);
    return std::nullopt;
}
