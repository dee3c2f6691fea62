/*
 * Gives the terminal its orders for the cards of agent runs and for two windows. The listing
 * orders share one loop, ListCards, which walks agentFightList and asks a small formatter for the
 * line of each card. A new listing therefore needs just a formatter and a table entry.
 */
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "main/developer/DeveloperAction.h"
#include "rules/progress/offers/CardMgr.h"
#include "rules/progress/offers/CardTexts.h"

namespace {

using RunCard = const FightAddition&;

// The formatter is a template argument and not a parameter, so ListCards<CardName> is a function
// without arguments and fits the run pointer of DeveloperAction.
template <std::string (*lineOf)(RunCard)> void ListCards() {
    std::string lines;
    for (const auto& card : CardMgr::Instance()->agentFightList)
        lines += lineOf(*card) + "\n";
    // All cards go out in one log call, one card a line, in the order of agentFightList.
    Log::ErrorByDesign(lines);
}

std::string CardName(RunCard card) {
    return std::string(NameOf(card.type)) + "__" + CardTexts::Number(card.value);
}
std::string CardKind(RunCard card) { return std::to_string(static_cast<int>(card.type)); }
std::string CardGrade(RunCard card) { return std::to_string(static_cast<int>(card.quality)); }
std::string CardIcon(RunCard card) { return card.url; }
std::string CardValue(RunCard card) { return CardTexts::Number(card.value); }
std::string CardOdds(RunCard card) { return std::to_string(card.odds); }
std::string CardDisposable(RunCard card) { return card.disposable ? "True" : "False"; }
// Every pair is written with a leading bar, and the first bar is cut off at the end: ids 3 and 7
// with additions a and b give "|3,a|7,b" and then "3,a|7,b".
std::string CardRelations(RunCard card) {
    std::string all;
    for (const auto& [id, oddsAdd] : card.relatesSet)
        all += "|" + std::to_string(id) + "," + std::to_string(oddsAdd);
    // A card without relations gives "null". The test also guards substr(1), which throws on an
    // empty string.
    return all.empty() ? "null" : all.substr(1);
}

} // namespace

DeveloperActions CardActions() {
    return {
        {"ShowEvalutionPanel", "asks whether one likes the game",
         [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::EvaluationWindow); }},
        {"TestShowRanAttWin", "deals cards in a special mission or on the range; they turn by showType",
         [] {
             // showType is read when the order runs, so a value typed on the same line already
             // counts.
             FairyUIManager::Instance()->ShowPanelNew(PanelName::RandomAttWindow,
                                                      RandomAttWindowItem{TestNeed::Instance()->showType});
         }},
        {"GetName_Editor", "lists the cards of agent runs", ListCards<CardName>},
        {"GetType_Editor", "lists their types", ListCards<CardKind>},
        {"GetQuality_Editor", "lists their qualities", ListCards<CardGrade>},
        {"GetUrl_Editor", "lists their pictures", ListCards<CardIcon>},
        {"GetValue_Editor", "lists their values", ListCards<CardValue>},
        {"GetOdds_Editor", "lists their weights", ListCards<CardOdds>},
        {"GetDisposable_Editor", "lists which of them are used up", ListCards<CardDisposable>},
        {"GetRelateSet_Editor", "lists their relations", ListCards<CardRelations>},
    };
}
