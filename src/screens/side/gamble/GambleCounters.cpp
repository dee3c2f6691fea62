/*
 * Keeps the counters of a gamble run and flies icons to them. The figures on show live in shown_,
 * apart from the totals in the rules: Begin copies the totals, and FlyPrize moves a figure on when
 * its prize takes off. A refresh before that therefore does not give the prize away. Fly launches
 * a swarm through FlyOne, and the first icon to land starts the count.
 */
#include "screens/side/gamble/GambleCounters.h"

#include "app/audio/AudioManager.h"
#include "core/ModeNews.h"
#include "engine/world/World.h"
#include "rules/economy/ItemManager.h"
#include "screens/side/gamble/GambleFightPanel.h"
#include "screens/side/gamble/GambleScene.h"

#include <cmath>

FIELDS(GambleCounters, gGraph_point, point_double, won, list_reward, text_guncount, text_continue,
       group_weapon)
FIELDS(GambleCounters::Counter, icon, text_count)

namespace {

constexpr float IconSize = 50, SecondsBetween = 0.05f, CountSeconds = 1;

void CountTo(ui::Text& text, int from, int to) {
    // An older count on the same text would go on writing its own figures.
    ui::Tween::StopAll(text);
    // Steps are rounded to whole numbers, so 11.5 shows as 12; the end sets the exact goal.
    ui::Tween::Run(static_cast<float>(from), static_cast<float>(to), CountSeconds)
        .For(text)
        .OnStep({&text, [&text](ui::Tween& way) { text.SetText(std::lround(way.Value())); }})
        .OnEnd({&text, [&text, to] { text.SetText(to); }});
}

} // namespace

void GambleCounters::OnCreated() {
    // Needs the fight panel on the same object, with its window already built, since the fields
    // are bound to that window.
    ui::Bind(*Object().Get<GambleFightPanel>()->mainUI, *this);
    Listen(EngineNotifications::GambleAction, &GambleCounters::GambleAction);
    Listen(EngineNotifications::GambleRewardFlyAction, &GambleCounters::FlyPrize);
    Listen(EngineNotifications::GambleReplayAniShow, &GambleCounters::FlyRefund);
}

void GambleCounters::Begin() {
    // Types of the last run must go, and the new figures must be in before Refresh reads them.
    shown_.clear();
    for (const ItemType type : Types())
        shown_[type] = GambleRules().GetRewardTypeNum(type);
    Refresh();
    text_continue->SetText(GambleRules().RefundDiamonds());
}

void GambleCounters::GambleAction(bool) { Refresh(); }

void GambleCounters::Refresh() {
    won->SetVisible(!GambleRules().Run().rewardCodeList.empty());
    text_guncount->SetText(GambleRules().GetWeaponNum());
    group_weapon->SetVisible(GambleRules().GetWeaponNum() > 0);
    list_reward.Fill(Types(), {this, &GambleCounters::ShowCounter});
}

/// All three stand in a fixed order; fewer in that in which they were won.
std::vector<ItemType> GambleCounters::Types() const {
    using enum ItemType;
    std::vector<ItemType> types;
    // Each code in the list must name an ItemType, as both results are used unchecked.
    for (const std::string& code : GambleRules().GetRewardItemList())
        types.push_back(*MemberOf<ItemType>(ItemManager::AnalysisCode(code)->id));
    // Diamond and Coin stay in that order; once Token joins them, the row becomes Coin, Token,
    // Diamond.
    return types.size() < 3 ? types : std::vector{Coin, Token, Diamond};
}

void GambleCounters::ShowCounter(const Counter& cell, ItemType type) {
    // A count that still runs would write over the figure set below; shown_ already holds its
    // goal.
    ui::Tween::StopAll(*cell.text_count);
    cell.icon->SetIcon(ItemManager::GetItemAniURL(NameOf(type)));
    // A type that is not in the map yet is added with 0, so its counter starts from nothing.
    cell.text_count->SetText(shown_[type]);
}

void GambleCounters::FlyPrize(const std::string& code) {
    const auto prize = ItemManager::AnalysisCode(code);
    const auto type = prize ? MemberOf<ItemType>(prize->id) : std::nullopt;
    const std::vector<ItemType> types = Types();
    const auto place = type ? std::ranges::find(types, *type) : types.end();
    // For a type without a counter the index is one past the last; the check below then ends the
    // call.
    const auto cell = list_reward.At(static_cast<int>(place - types.begin()));
    if (place == types.end() || !cell)
        return;
    // With 100 on show and a total of 150, the count runs from 100 to 150. A prize that takes off
    // meanwhile starts from 150.
    const int from = std::exchange(shown_[*type], GambleRules().GetRewardTypeNum(*type));
    Fly(*type, *cell->icon, GambleRules().waitTime, GambleRules().issuper,
        [text = cell->text_count, from, to = shown_[*type]] {
            // The cell may be gone by the time the icon lands.
            if (text)
                CountTo(*text, from, to);
        });
}

void GambleCounters::FlyRefund() {
    Fly(ItemType::Diamond, *point_double, 0, true, [text = Ref<ui::Text>(text_continue)] {
        // The goal is read at the landing, and the start is whatever the label says then, since
        // shown_ holds no refund.
        const int to = GambleRules().RefundDiamonds();
        CountTo(*text, std::atoi(text->GetText().c_str()), to);
    });
}

void GambleCounters::Fly(ItemType type, const ui::Object& to, float wait, bool isSuper,
                         const Landed& landed) {
    const GambleManager& values = GambleRules();
    // The count must come out above 0: without an icon nothing lands, and the counter would not
    // move.
    const int count = GetWorld().random.Range(static_cast<int>(std::floor(values.initNum.x)),
                                              static_cast<int>(std::floor(values.initNum.y)));
    After(values.musicPlayTime, [isSuper] {
        AudioManager::Instance()->PlaySound(isSuper ? UISound::GambleSuperReward
                                                    : UISound::GambleNormalReward);
    });
    // The middle of the target, in the coordinates of the window that the icons are added to.
    const glm::vec2 end = to.To(*Object().Get<GambleFightPanel>()->mainUI, to.Size() / 2.f);
    for (int index = 0; index < count; ++index)
        FlyOne(type, end, wait + SecondsBetween * static_cast<float>(index), index == 0 ? landed : Landed());
}

void GambleCounters::FlyOne(ItemType type, glm::vec2 to, float wait, const Landed& landed) {
    const GambleManager& values = GambleRules();
    ui::Group& window = *Object().Get<GambleFightPanel>()->mainUI;
    // The x value serves both axes: 20 scatters the start by up to 20 each way, across and down.
    const float scatter = values.InitPosOffest.x;
    const auto off = [&] { return GetWorld().random.Range(-scatter, scatter); };
    auto& icon = window.Add<ui::Loader>();
    icon.SetSize(glm::vec2(IconSize));
    icon.SetPivot({0.5f, 0.5f}, true);
    icon.SetIcon(ItemManager::GetItemAniURL(NameOf(type)));
    // The icons cross the window's buttons and must not catch their clicks.
    icon.SetTouchable(false);
    icon.SetAlpha(0);
    icon.SetPosition(gGraph_point->To(window) + glm::vec2(off(), off()));
    // Fades in, flies, calls, and frees itself. The flight time is copied now, as the values may
    // be out of reach of the later steps.
    icon.FadeTo(1, values.alphaTime).After(wait).OnEnd({&icon, [&icon, to, landed, seconds = values.flyTime] {
                                                            icon.MoveTo(to, seconds)
                                                                .OnEnd({&icon, [&icon, landed] {
                                                                            if (landed)
                                                                                landed();
                                                                            // Comes last, because this handler belongs to the
                                                                            // icon that it frees.
                                                                            icon.Free();
                                                                        }});
                                                        }});
}
