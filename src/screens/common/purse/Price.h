#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

/// Writes what something costs on a Common/Price, or on a button that shows nothing else. It stands in the
/// colour of a lack for as long as the player has less. Paying is `ItemManager::Cost`, which also says what
/// is lacking.
void ShowPrice(ui::Group& place, ItemType currency, int amount);

/// Common/Diamonds: how many the player has, for windows that take some where no status bar shows. It needs
/// no code.
class Diamonds : public ui::Group {
public:
    void OnBuilt() override;

private:
    void Count(ItemType changed, int count);
};
