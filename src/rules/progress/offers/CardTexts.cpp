/*
 * Turns a card into the texts and picture addresses that windows show for it. The functions that
 * take a CardEntity find its kind by dynamic_cast, which yields null for a missing card too, so
 * that case ends in an empty text. Descriptions are looked up through Texts::Say, while values
 * pass through Written, which picks sign and unit by an index, and Number, which writes the
 * digits. Nothing is kept between calls.
 */
#include "rules/progress/offers/CardTexts.h"

#include "app/ui/Texts.h"
#include "rules/arsenal/WeaponManager.h"

#include <charconv>
#include <cmath>

namespace {

/// What stands around a number; nothing at all without a `before`.
struct ValueForm {
    const char *before = nullptr, *after = "";
};

// An index without a form gives an empty text. A negative one does too, since it turns into a huge
// size_t. A value of 5 with {"+", "%"} gives "+5%".
template <class Index> std::string Written(float value, Index index, std::initializer_list<ValueForm> forms) {
    const auto at = static_cast<std::size_t>(index);
    const ValueForm form = at < forms.size() ? forms.begin()[at] : ValueForm();
    return form.before ? form.before + CardTexts::Number(value) + form.after : "";
}

std::string RewardValue(const CardEntity* card) {
    const auto* reward = dynamic_cast<const SettlementAddition*>(card);
    return reward ? Written(reward->value, reward->type, {{"+", "%"}, {"+"}, {"+"}}) : "";
}

// The key is put together from family and type, so type 2 of "card_1_" asks for "card_1_2_desc".
// Types above lastType are stopped before the lookup.
template <class Addition> std::string Described(const Addition& card, const char* family, int lastType) {
    const int type = static_cast<int>(card.type);
    return type > lastType
               ? ""
               : Texts::Say(family + std::to_string(type) + "_desc", {CardTexts::Number(card.value)});
}

std::string ByQuality(int quality, const std::array<const char*, 3>& addresses) {
    return quality >= 0 && quality < 3 ? addresses[static_cast<std::size_t>(quality)] : "";
}

} // namespace

std::string CardTexts::GetDesc(const CardEntity* card) {
    if (const auto* trial = dynamic_cast<const WeaponTrial*>(card))
        return Texts::Say("card_0_0_desc", {WeaponManager::GetWeaponName(std::to_string(trial->id))});
    if (const auto* fight = dynamic_cast<const FightAddition*>(card))
        return Described(*fight, "card_1_", 4);
    const auto* reward = dynamic_cast<const SettlementAddition*>(card);
    return reward ? Described(*reward, "card_2_", 3) : "";
}

// Fight cards have a value here for types 0 to 2 only, although GetDesc describes them up to 4.
std::string CardTexts::GetCardValue(const CardEntity* card) {
    const auto* fight = dynamic_cast<const FightAddition*>(card);
    return fight ? Written(fight->value, fight->type, {{"+", "%"}, {"+", "%"}, {"-", "%"}})
                 : RewardValue(card);
}

std::string CardTexts::AgentCardDesc(const CardEntity* card) {
    if (dynamic_cast<const WeaponTrial*>(card))
        return Texts::Say("card_0_0_desc");
    const auto* fight = dynamic_cast<const FightAddition*>(card);
    return fight ? BagwindowCardDesc(*fight) : "";
}

std::string CardTexts::GetCardValueDesc(const CardEntity* card) {
    const auto* fight = dynamic_cast<const FightAddition*>(card);
    return fight ? BagCardValueGet(*fight) : RewardValue(card);
}

std::string CardTexts::BagwindowCardDesc(const FightAddition& card) { return Texts::Say(card.cardDesc); }

/// What makes every hit one to the head is worth what that is to its holder, now.
std::string CardTexts::BagCardValueGet(const FightAddition& card) {
    // The card's own value is ignored here. A buff of 12.6 shows as "+13%", and a negative one as
    // "+0%".
    if (card.type == FightAddition::Type::AlwaysCritical)
        return "+" + Number(std::round(std::max(0.f, WeaponManager::GetHeadDamageBuff()))) + "%";
    // The form is chosen by cardType, not by type. {} has no `before` and gives no text, as for
    // cardType 0, whereas {""} gives the bare number.
    return Written(card.value, card.cardType,
                   {{}, {"+", "%"}, {"-", "%"}, {"+"}, {"-"}, {""}, {"+", "s"}, {"-", "s"}});
}

std::string CardTexts::GetUrl(int quality) {
    return ByQuality(quality,
                     {"ui://ixnu9pqkr6s21si4opj", "ui://ixnu9pqkr6s21si4opi", "ui://ixnu9pqkr6s21si4oph"});
}

std::string CardTexts::GetCardUrl(int quality) {
    return ByQuality(quality,
                     {"ui://itrw55czklku1si4oof", "ui://itrw55czklku1si4ooe", "ui://itrw55czklku1si4ood"});
}

// The general format drops trailing zeros, so 5.0 becomes "5", and seven digits keep 0.1 from
// showing the rounding error of a float. The longest result, with sign and exponent, fits into 24
// characters.
std::string CardTexts::Number(float value) {
    std::array<char, 24> text{};
    return {text.data(), std::to_chars(text.begin(), text.end(), value, std::chars_format::general, 7).ptr};
}
