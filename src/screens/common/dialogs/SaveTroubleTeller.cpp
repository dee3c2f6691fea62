#include "screens/common/dialogs/SaveTroubleTeller.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "engine/files/Preferences.h"

namespace {

const char* TextIdOf(preferences::Trouble trouble) {
    switch (trouble) {
    case preferences::Trouble::Repaired: return "save_repaired";
    case preferences::Trouble::Lost: return "save_lost";
    case preferences::Trouble::CannotSave: return "save_failed";
    }
    return "";
}

} // namespace

void SaveTroubleTeller::OnFrame() {
    constexpr double titleStands = 1.5; // seconds after the start
    const auto& troubles = Preferences::Current().Troubles();
    if (told_ == troubles.size() || GetWorld().clock.realNow < titleStands)
        return;
    if (FairyUIManager& windows = *FairyUIManager::Instance();
        !windows.Active && !LoadingSceneManager::IsLoading())
        windows.ShowTipWindow(TextIdOf(troubles[told_++]));
}
