#include "app/ui/Rest.h"

#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/world/World.h"

namespace {

void Rest(ui::Group& window, float realSeconds) {
    auto& guard = window.Add<ui::Group>("Rest");
    guard.SetOpaque(true);
    guard.Fill();
    ui::Root::Current().arrowsFrom = World::Current().clock.realNow + realSeconds;
    World::Current().delays.AfterRealSeconds(realSeconds, [guard = Ref<ui::Group>(&guard)] {
        if (guard)
            guard->Free();
    });
}

} // namespace

void RestAfterTrade(ui::Group& window) { Rest(window, 0.3f); }
void RestAfterOpening(ui::Group& window) { Rest(window, 0.5f); }
