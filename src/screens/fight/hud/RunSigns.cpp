/*
 * Fills the part of the fight's window that belongs to a run: the row of card icons, the level
 * number with its bar, and the plate. OnCreated ties the fields to the main UI and subscribes to
 * buff news, so the card row follows changes by itself. Bar and plate are set from Begin alone,
 * which returns early in modes that are no run.
 */
#include "screens/fight/hud/RunSigns.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/ui/Texts.h"
#include "core/FightNews.h"
#include "gameplay/agent/AgentCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "screens/fight/hud/FightingPanel.h"

FIELDS(RunSigns, list_buff, bg_black, position, positionIcon, bar_turn, plate, trans_plate)
FIELDS(RunSigns::Mark, n93)

void RunSigns::OnCreated() {
    ui::Bind(*Object().Get<FightingPanel>()->mainUI, *this);
    Listen(EngineNotifications::BuffShowRefresh, &RunSigns::RefreshBuff);
}

void RunSigns::Begin() {
    if (!ModeRules::Current().isRun)
        return;
    RefreshBuff();
    UpdateBar();
    ShowPlate();
}

void RunSigns::RefreshBuff() {
    const auto cards = CardMgr::GetBuffEntity(AgentMgr::Instance()->AgentCardList);
    constexpr std::size_t most = 7; // the others are in the bag
    constexpr float step = 42;
    bg_black->SetVisible(!cards.empty());
    // The strip widens by 42 a card up to seven: 3 cards give 126, 10 cards give 294. Fill still
    // receives all of them.
    list_buff->SetSize({step * static_cast<float>(std::min(cards.size(), most)), list_buff->Size().y});
    list_buff.Fill(cards, [](const Mark& mark, const Card& card, int) { mark.n93->SetIcon(card->url); });
}

void RunSigns::UpdateBar() {
    const AgentMgr& agent = *AgentMgr::Instance();
    const bool isEndless = agent.IsEndless();
    // Outside the endless mode, ids count in tens from 0: id 20 shows 1, id 29 shows 10, and a
    // missing level shows 1.
    const int number =
        isEndless ? agent.GetMode_Loop() + 1 : (agent.CurLevel() ? agent.CurLevel()->id : 0) % 10 + 1;
    positionIcon->SetIcon(isEndless ? "ui://dbglzfg7ctfw1si4p47" : "ui://dbglzfg7ctfw1si4p46");
    position->SetText(Texts::Say("event_levelnum", {std::to_string(number)}));
    bar_turn->SetFull(AgentLevel::PerTurn);
    bar_turn->SetValue(static_cast<float>(agent.GetAgentCurMission().level));
}

/// Who comes at the end of a turn, or what is asked for here.
void RunSigns::ShowPlate() {
    const bool hasBoss = AgentMgr::Instance()->GetAgentCurMission().level == AgentLevel::PerTurn;
    // The boss goes before any other plate. Without an AgentCtrl the text stays empty, which stops
    // the transition below.
    const std::string text = hasBoss ? "agent_boss" : AgentCtrl::Instance ? AgentCtrl::Instance->plate : "";
    if (text.empty())
        return trans_plate->Stop();
    plate->SetTextId(text);
    trans_plate->Play();
    if (hasBoss)
        AudioManager::Instance()->PlaySound(UISound::Boss);
}
