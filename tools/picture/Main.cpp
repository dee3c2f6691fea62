// Draws a window, a mission, a scene, a template or a model into a PNG, with or without a display.
#include "Steps.h"

#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "engine/picture/Renderer.h"
#include "engine/ui/Check.h"
#include "main/Game.h"

#include <chrono>
#include <cstdio>
#include <thread>

namespace {

/// What does not fit, with the words and numbers of this very player.
void TellFaults() {
    for (const auto& [panel, type] : WindowClasses())
        if (ScriptedPlayer::Sees(panel))
            for (const std::string& fault :
                 ui::WordsOutOfPlace(*ScriptedPlayer::Windows().GetPanelObj(panel)))
                std::printf("  %s: %s\n", std::string(NameOf(panel)).c_str(), fault.c_str());
}

/// In the time that a player has, since other threads paint meanwhile.
void DrawAhead(ScriptedPlayer& player, const Order& order) {
    ui::Atlas& atlas = player.GetGame().kit.atlas;
    atlas.WorkAhead();
    const int before = atlas.Generation();
    player.WhileDrawing(order.size, [&] {
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<float>(order.ahead);
        while (std::chrono::steady_clock::now() < end) {
            const auto next = std::chrono::steady_clock::now() + std::chrono::milliseconds(16);
            player.RunFrames();
            std::this_thread::sleep_until(next);
        }
    });
    if (const int times = atlas.Generation() - before; times > 0)
        std::printf("  the atlas has begun anew %d times\n", times);
}

} // namespace

int main(int count, char** words) try {
    const LogWatch log;
    const Order order = Order::Read({words + 1, words + count});
    for (const std::string& language : order.languages) {
        const std::string file = order.FileOf(language);
        Sitting sitting(order, language);
        sitting.player.WhileDrawing(order.size, [] {}); // or photos taken on the way stay black
        sitting.Play();
        if (order.ahead > 0)
            DrawAhead(sitting.player, order);
        sitting.player.SavePicture(file, order.size);
        const picture::Renderer& renderer = *picture::Renderer::Current();
        std::printf("%s: %d draw calls, %zu triangles\n", file.c_str(), renderer.DrawCalls(),
                    renderer.Triangles());
        TellFaults();
    }
    return log.Errors().empty() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
