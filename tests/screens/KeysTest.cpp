// The keys that every window answers in the same way.
#include "WindowsTest.h"
#include "core/PanelName.h"
#include "core/Types.h"
#include "engine/ui/Above.h"
#include "gameplay/missions/MissionCtrl.h"
#include "main/Game.h"

#include <deque>

namespace {

using enum PanelName;

class KeysTest : public WindowsTest {
protected:
    /// Without what a start takes.
    static std::map<std::string_view, int> Purse() {
        std::map<std::string_view, int> purse;
        for (const std::string_view name : NamesOf(ItemType{}))
            if (const auto item = MemberOf<ItemType>(name);
                item && item != ItemType::Power && item != ItemType::Ticket)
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

/// Walks with the arrow keys through what stands open.
class FrameTest : public WindowsTest, public testing::WithParamInterface<GComNodeType> {
protected:
    using Names = std::set<std::string>;
    /// From button to button, by the number of the arrow.
    using Ways = std::map<std::string, std::array<std::optional<std::string>, 4>>;

    /// With its way from the root, and the numbers of cells in place of their names.
    static std::string NameOfButton(const ui::Object& button) {
        std::string name;
        for (const ui::Object* each = &button; each->Parent(); each = each->Parent()) {
            const auto* list = dynamic_cast<const ui::List*>(each->Parent());
            name = (list ? "[" + std::to_string(list->IndexOfCell(*each)) + "]" : "." + each->name) + name;
        }
        return name;
    }
    template <class T> static void Find(const ui::Group& group, std::vector<T*>& found) {
        for (const auto& child : group.Children())
            if (auto* inner = dynamic_cast<ui::Group*>(child.get()); inner && inner->IsVisible()) {
                if (auto* fits = dynamic_cast<T*>(inner))
                    found.push_back(fits);
                Find(*inner, found);
            }
    }
    template <class T> std::vector<T*> All() const {
        std::vector<T*> found;
        Find(GetGame().root, found);
        return found;
    }

    /// At some point of it.
    bool CanPress(const ui::Button& button) const {
        constexpr int points = 5;
        const ui::Rect place = button.InRoot();
        for (int i = 0; i < points * points && button.IsEnabled(); ++i) {
            const glm::vec2 share = (glm::vec2(i % points, i / points) + 0.5f) / float(points);
            const ui::Object* hit = &GetGame().root.At(place.at + place.size * share);
            while (hit && !dynamic_cast<const ui::Button*>(hit))
                hit = hit->Parent();
            if (hit == &button)
                return true;
        }
        return false;
    }
    /// What a mouse can press, with its wheel in each list.
    Names Pressable() const {
        Names names;
        const auto look = [&] {
            for (const ui::Button* button : All<ui::Button>())
                if (CanPress(*button))
                    names.insert(NameOfButton(*button));
        };
        look();
        for (const Ref<ui::Scroll> list : All<ui::Scroll>())
            if (list && list->Most() > 0) {
                constexpr float step = 100;
                const float before = list->Offset();
                for (float offset = 0; offset < list->Most() + step; offset += step) {
                    list->ScrollTo(offset);
                    look();
                }
                list->ScrollTo(before);
            }
        return names;
    }

    /// Of the mouse. Null for nothing.
    ui::Button* UnderPointer() const {
        const ui::Root& root = GetGame().root;
        const glm::vec2 pixel = GetGame().input.Pointer();
        return ui::Above<ui::Button>(
            &root.At(root.FromScreen({pixel.x, static_cast<float>(root.Pixels().y) - pixel.y})));
    }

    /// That presses it wherever the arrows are needed for something else.
    static bool WearsKey(const ui::Button& button) {
        const ui::Object* cap = button.Find("key");
        return cap && cap->IsVisible() && !cap->GetText().empty();
    }

    std::string Framed() const {
        const ui::Button* framed = GetGame().root.Framed();
        return framed ? NameOfButton(*framed) : "";
    }
    /// Every button that wears the frame on a walk that tries all four arrows at each.
    Names Walk() {
        static constexpr std::array<const char*, 4> arrows{"Right", "Up", "Down",
                                                           "Left"}; // back along the map's road last
        constexpr int most = 4000, patience = 12; ///< presses: in all, and of one arrow without a frame
        Ways known;
        Names reached;
        std::array<int, 4> idle{};
        std::string here = Framed();
        for (int presses = 0; presses < most; ++presses) {
            const std::size_t way = NextWay(known, here);
            if (way == arrows.size())
                break;
            Press(arrows[way]);
            const std::string there = Framed();
            if (here.empty() && there.empty() && ++idle[way] < patience)
                continue; // the window has a use for it
            known[here][way] = there;
            reached.insert(here = there);
        }
        return reached;
    }
    /// Towards the nearest button with an arrow that was not tried. 4: there is none.
    static std::size_t NextWay(Ways& known, const std::string& from) {
        std::deque<std::pair<std::string, std::size_t>> queue{{from, 4}};
        Names seen{from};
        while (!queue.empty()) {
            const auto [at, first] = queue.front();
            queue.pop_front();
            for (std::size_t way = 0; way < 4; ++way) {
                const auto& next = known[at][way];
                const std::size_t begin = first == 4 ? way : first;
                if (!next)
                    return begin;
                if (seen.insert(*next).second)
                    queue.emplace_back(*next, begin);
            }
        }
        return 4;
    }
};

TEST_P(FrameTest, TheArrowsReachWhatAMouseCanPress) {
    const PanelSide side = PanelTable::PlaceOf(GetParam()).side;
    for (const PanelName window : AllOf(side)) {
        if (PanelTable::LayerOf(window) != GetParam())
            continue;
        if (side == PanelSide::InGame) {
            Begin();
            StartMission("Main_01_02");
            const bool deals = window == ActivityRandomWindow;
            if (deals) // between two fights
                MissionCtrl::Current()->SetCurMissionState(MissionState::None);
            Show(window, Opening::PayloadOf(window, ""));
            Run(deals ? 3 : 0.6);
            if (GetGame().input.HoldsMouse() || window == RacingFightPanel) { // fight or drive goes on
                for (const ui::Button* button : All<ui::Button>())
                    EXPECT_TRUE(!CanPress(*button) || WearsKey(*button)) << NameOfButton(*button);
                continue;
            }
            const ui::Button* pointed = UnderPointer();
            EXPECT_FALSE(pointed) << NameOf(window) << ": who goes on firing presses "
                                  << NameOfButton(*pointed);
        } else {
            Open(window);
        }
        if (GetGame().input.Caret()) { // until then the keys write
            GetGame().input.Type({input::Typing::Kind::Key, "Escape"});
            RunFrames(2);
        }
        const Names pressable = Pressable();
        const Names reached = Walk();
        for (const std::string& name : pressable)
            EXPECT_TRUE(reached.contains(name)) << NameOf(window) << ": " << name;
    }
}

INSTANTIATE_TEST_SUITE_P(Layers, FrameTest,
                         testing::Values(GComNodeType::FrontInGame, GComNodeType::FrontInGameTip,
                                         GComNodeType::Front2, GComNodeType::Front3, GComNodeType::FrontTips),
                         [](const auto& layer) { return std::string(PanelTable::NameOf(layer.param)); });

} // namespace
