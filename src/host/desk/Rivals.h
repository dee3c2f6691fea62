#pragma once

#include "engine/base/Fields.h"
#include "host/desk/Supplies.h"

namespace desk {

/// What a board counts.
enum class Sport { Duel, Team, Agent, Racing };
constexpr auto NamesOf(Sport) { return std::to_array<std::string_view>({"Duel", "Team", "Agent", "Racing"}); }

struct Board {
    std::string type; ///< as the game asks for it: "PVP_Solo"
    Sport sport = Sport::Duel;
    float firstScore = 1000, lastScore = 10; ///< about what the best and the hundredth reach in a season
    bool keepsScore = false;                 ///< the player's row outlasts the season

    const FieldList& Fields() const;
};

/// A name is a word of each list.
struct NameWords {
    std::vector<std::string> first, second;

    const FieldList& Fields() const;
};

struct BoardRow {
    std::string uid, nickname;
    double score = 0, extra = 0;
    std::string profile;
};

inline constexpr int RivalsOfBoard = 100;

/// The invented players of a board, the best first. Nothing of them is stored: they are the same whenever
/// the same season is asked for, and their scores, all above 0, grow with its `progress` from 0 to 1.
std::vector<BoardRow> InventRivals(const Board& board, int season, double progress, const NameWords& words,
                                   const Supplies& supplies);

} // namespace desk
