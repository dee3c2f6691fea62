#include "app/ui/Rest.h"

#include "engine/ui/Ui.h"
#include "engine/world/World.h"

namespace {

void Rest(ui::Group& window, float realSeconds) {
    auto& guard = window.Add<ui::Group>("Rest");
    guard.SetOpaque(true);
    guard.Fill();
    World::Current().delays.AfterRealSeconds(realSeconds, [guard = Ref<ui::Group>(&guard)] {
        if (guard)
            guard->Free();
    });
}

} // namespace

void RestAfterTrade(ui::Group& window) { Rest(window, 0.3f); }
void RestAfterOpening(ui::Group& screen) { Rest(screen, 0.5f); }
