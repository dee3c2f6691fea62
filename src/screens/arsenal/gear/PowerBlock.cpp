/*
 * Draws the player's power, health and attack, either at once or as a count from the numbers on
 * screen. The texts themselves hold the starting values, so no former numbers are stored
 * elsewhere. LinesOf pairs each text with its arrow and its present value for both ways.
 */
#include "screens/arsenal/gear/PowerBlock.h"

#include "core/GameUtil.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/progress/MissionsManager.h"

FIELDS(PowerBlock, text_ce, text_hp, text_attack, text_gain, numberup, hparrow, atarrow, state)

namespace {

// Holds references into the block, so a line must not outlive it.
struct PowerLine {
    ui::Text& text;
    ui::Transition& rise;
    int value;
};

std::array<PowerLine, 3> LinesOf(const PowerBlock& block) {
    const EquipmentManager& gear = *EquipmentManager::Instance();
    return {{{*block.text_ce, *block.numberup, gear.GetAllFightPower()},
             {*block.text_hp, *block.hparrow, gear.GetHPShow()},
             {*block.text_attack, *block.atarrow, gear.GetAttackShow()}}};
}

int ShownIn(const ui::Text& text) { return GameUtil::ToInt(text.GetText()); }

} // namespace

void CountTo(ui::Text& text, int number, float seconds, float delay) {
    // Two runs on one text would overwrite each other's numbers, so the former one ends first.
    ui::Tween::StopAll(text);
    ui::Tween::Run(static_cast<float>(ShownIn(text)), static_cast<float>(number), seconds)
        .For(text)
        .After(delay)
        .OnStep([text = Ref(&text)](ui::Tween& run) { text->SetText(static_cast<int>(run.Value())); });
}

void PowerBlock::Refreshzhanli() const {
    const bool isKnown = MissionsManager::Instance()->CheckMissionPass("Main_01_06");
    for (const PowerLine& line : LinesOf(*this)) {
        // A count still under way would write over the text set below.
        ui::Tween::StopAll(line.text);
        if (isKnown)
            line.text.SetText(line.value);
        else
            line.text.SetTextId("equippower_locked");
    }
}

void PowerBlock::RefreshZhanliTurn() const {
    const bool counts = MissionsManager::Instance()->CheckMissionPass("Main_01_14");
    state->Turn(counts ? "counting" : "plain");
    if (!counts)
        return Refreshzhanli();
    const auto lines = LinesOf(*this);
    // Must be read before the loop changes the texts. From 1200 to 1350 the gain is 150; without a
    // gain the old text stays.
    if (const int gain = lines.front().value - ShownIn(*text_ce); gain > 0)
        text_gain->SetText(gain);
    for (const PowerLine& line : lines) {
        // A value that falls counts down without its arrow.
        if (line.value > ShownIn(line.text))
            line.rise.Play();
        CountTo(line.text, line.value, 1);
    }
}
