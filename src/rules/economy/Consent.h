#pragma once

#include "engine/base/Ref.h"

#include <optional>
#include <string>

namespace ui {
class Object;
}

/// What is paid for.
struct Goods {
    std::string name{};      ///< in the player's language, for a question
    bool isDearer = false;   ///< it has taken no diamonds before
    bool isOfAFight = false; ///< to get up, or to come back at once: `ui::Presses` guards that from who fires
    std::string of{};        ///< the id of what it is a part of
};

/// Whether a press means to pay diamonds. Who brings his hand to a price has seen it. But a hand may press on
/// where something else was, or something cheaper, and a button that took none before may take some now: then
/// a question comes first. More of the same needs no other one where it is his very next press; nor do the
/// next levels of what he has said yes to, as long as he buys on. Who has pressed in vain since then only
/// wanted to see what he got. A yes is for what the question has said, and for no higher price.
class Consent {
public:
    /// Of the press that is being answered; what rules take by themselves always has it. False: he is asked,
    /// and his yes presses there once more.
    bool IsGiven(const Goods& goods, int diamonds);
    void Refuse(const Goods& goods, int diamonds); ///< his purse is short; so he has been told the price

private:
    struct Deal {
        std::string goods, of; ///< see `Goods`
        int diamonds = 0;
        Ref<ui::Object> button;
        int rest = 0, presses = 0, inVain = 0; ///< of the hand: see `ui::Presses::Rest`
        double when = 0;                       ///< real time of the world
        bool isAgreed = false;                 ///< he has said yes to a question about it, or to one before
        bool IsFor(const Deal& other) const { return goods == other.goods && of == other.of; }
    };
    static std::optional<Deal> DealOf(const Goods& goods, int diamonds); ///< nothing where nobody presses
    void Ask(const Deal& deal);

    std::optional<Deal> agreed_; ///< while his yes is carried out
    Deal last_;
};
