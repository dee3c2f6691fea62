// The two keys that every menu answers in the same way.
#include "WindowsTest.h"
#include "core/PanelName.h"
#include "core/Types.h"

namespace {

using enum PanelName;

class KeysTest : public WindowsTest {
protected:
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
    for (const PanelName window : AllOf(PanelSide::OutGame)) {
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
