// The two keys that every menu answers in the same way.
#include "Opening.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "core/Types.h"
#include "core/settings/TestNeed.h"
#include "support/GameTest.h"

namespace {

using enum PanelName;

class KeysTest : public GameTest {
protected:
    KeysTest() { Begin(); }

    static bool IsMenu(PanelName window) {
        const auto layer = PanelTable::LayerOf(window);
        return layer && PanelTable::PlaceOf(*layer).side == PanelSide::OutGame;
    }
    /// Somebody who could pay for everything, and needs no hand that points.
    void Begin() {
        ScriptedPlayer::Begin(
            {.save = "passed up to 4-3, 500000 coins, 9000 diamonds, 9000 of Token, 9000 of Candy"});
        TestNeed::Instance()->noGuid = true;
    }
    /// Alone on the screen.
    void Open(PanelName window) {
        if (LoadingSceneManager::IsLoading())
            Begin();
        for (const auto& [other, type] : WindowClasses())
            if (Sees(other))
                Windows().HidePanelNew(other, {}, true);
        Show(window, Opening::PayloadOf(window, ""));
        Run(0.6); // no touch counts in the first half second
    }
    static std::map<std::string_view, int> Purse() {
        std::map<std::string_view, int> purse;
        for (const std::string_view name : NamesOf(ItemType{}))
            if (const auto item = MemberOf<ItemType>(name); item && item != ItemType::Power)
                purse[name] = Count(*item);
        return purse;
    }
};

TEST_F(KeysTest, EnterSpendsNothingAndEscapeLeadsBack) {
    constexpr int presses = 8; // first tips stand before some, and a box has to burst
    const std::set<PanelName> withoutWayBack{StartPanel, HomePanel, CommonBgPanel, ZhuangtaiWindow,
                                             GuidPanel,  TipWindow, BuyBgWindow};
    const std::set<PanelName> askAgain{GambleLoseWindow};
    for (const auto& [window, type] : WindowClasses()) {
        if (!IsMenu(window))
            continue;
        Open(window);
        const auto before = Purse();
        Press("Return");
        Run(0.5);
        for (const auto& [item, count] : Purse())
            EXPECT_GE(count, before.at(item)) << item << " in " << NameOf(window);
        if (withoutWayBack.contains(window) || askAgain.contains(window))
            continue;
        Open(window);
        for (int i = 0; i < presses && Sees(window); ++i) {
            Press("Escape");
            Run(1);
        }
        EXPECT_FALSE(Sees(window)) << NameOf(window);
    }
}

} // namespace
