#pragma once

#include "app/Cards.h"

/// What stands on a card, in the player's language. Empty where it has nothing to say, and without a card.
namespace CardTexts {

// In the choice before a mission, which knows the first five types of fight cards.
std::string GetDesc(const CardEntity* card);
std::string GetCardValue(const CardEntity* card);

// In a run of the agent mode.
std::string AgentCardDesc(const CardEntity* card);
std::string GetCardValueDesc(const CardEntity* card);
std::string BagwindowCardDesc(const FightAddition& card);
/// By `cardType` from 1 to 7: "+5%", "-5%", "+5", "-5", "5", "+5s", "-5s".
std::string BagCardValueGet(const FightAddition& card);
std::string GetUrl(int quality);     ///< of its ground in the bag
std::string GetCardUrl(int quality); ///< of its frame in the choice

std::string Number(float value); ///< with seven significant digits at most

} // namespace CardTexts
