#include "app/ui/Rest.h"

#include "engine/ui/Ui.h"

void RestAfterTrade(ui::Group& window) {
    constexpr float seconds = 0.3f;
    auto& guard = window.Add<ui::Group>("Rest");
    guard.SetOpaque(true);
    guard.Fill();
    ui::Tween::Wait(seconds).For(guard).OnEnd({&guard, &ui::Object::Free});
}
