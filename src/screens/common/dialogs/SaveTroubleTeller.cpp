/*
 * Looks once a frame whether the player has to hear about the save, and shows the words as a
 * toast. Troubles come first, in the order of their list; a lasting failure to write is repeated
 * after that.
 */
#include "screens/common/dialogs/SaveTroubleTeller.h"

#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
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
    FairyUIManager& windows = *FairyUIManager::Instance();
    // This test has to come before NextWords, which moves told_ on: words fetched while a toast
    // stands would be lost.
    if (GetWorld().clock.realNow < titleStands || windows.Active || LoadingSceneManager::IsLoading())
        return;
    if (const char* words = NextWords())
        windows.ShowTipWindow(words);
}

/// Null when there is nothing to tell.
const char* SaveTroubleTeller::NextWords() {
    const Preferences& save = Preferences::Current();
    // The exchange stores the new state and yields the old one, so an arrival counts for one call
    // only.
    const bool wasOnTerrace =
        std::exchange(isOnTerrace_, FairyUIManager::Instance()->PanelIsShow(PanelName::HomePanel));
    // With two troubles, told_ goes from 0 to 2, and each is told once.
    if (told_ < save.Troubles().size())
        return TextIdOf(save.Troubles()[told_++]);
    return isOnTerrace_ && !wasOnTerrace && save.CannotSave() ? TextIdOf(preferences::Trouble::CannotSave)
                                                              : nullptr;
}
