#include "host/desk/Rivals.h"

#include "engine/base/Random.h"

#include <cmath>
#include <numeric>

namespace desk {

FIELDS(Board, type, sport, firstScore, lastScore, keepsScore)
FIELDS(NameWords, first, second)

namespace {

/// Makes up one player. Draws the same numbers whatever his score, so that he stays who he is.
struct Inventor {
    Random& random;
    const Supplies& supplies;
    float skill; ///< from 0 to 1

    /// From a list that begins with the weakest: about what suits him.
    template <class T> T Suiting(const std::vector<T>& list) const {
        const float share = std::clamp(skill * skill + random.Range(-0.15f, 0.15f), 0.f, 0.999f);
        return list.empty() ? T() : list[static_cast<std::size_t>(share * static_cast<float>(list.size()))];
    }

    std::string Country() const {
        const auto& all = supplies.countries;
        return all.empty() ? "0" : all[random.Next() % all.size()];
    }

    /// What he has done in a sport: the board's own score, or a pastime.
    int Feat(bool isOfBoard, int score, float most) const {
        const int pastime = static_cast<int>(most * skill * random.Range(0.f, 1.f));
        return isOfBoard ? score : pastime;
    }

    /// Entered and won.
    std::string Matches(int points) const {
        const int won = points / 22 + (points > 0);
        const float lost = static_cast<float>(won) * (1.1f - skill) * random.Range(0.5f, 1.f);
        return std::to_string(won + static_cast<int>(lost)) + '_' + std::to_string(won);
    }

    /// The better he is, the more of its upgrades he has.
    int PowerOf(const Supplies::Gear& thing) const {
        return static_cast<int>(
            std::lerp(static_cast<float>(thing.power), static_cast<float>(thing.best), skill));
    }

    /// What he wears, with stars between the pieces, then the power of all that he has, and his weapon.
    std::pair<std::string, std::string> Outfit() const {
        std::string ids;
        int power = 0;
        for (const auto& pieces : supplies.gear) {
            const Supplies::Gear piece = Suiting(pieces);
            ids += (ids.empty() ? "" : "*") + piece.id;
            power += PowerOf(piece);
        }
        const Supplies::Gear weapon = Suiting(supplies.weapons);
        return {ids + '_' + std::to_string(power + PowerOf(weapon)), weapon.id};
    }

    /// Country, outfit, the agent's score and round, weapon, wins in a row, duels, team matches, weekly
    /// card, the longest drive, car.
    std::string Profile(const std::string& country, Sport sport, int score) const {
        const int agent = Feat(sport == Sport::Agent, score, 4000);
        const int duels = Feat(sport == Sport::Duel, score, 400),
                  teams = Feat(sport == Sport::Team, score, 400);
        const int drive = Feat(sport == Sport::Racing, score, 3000);
        const int streak = std::min(random.Range(0, 6), (duels + teams) / 22);
        const auto [outfit, weapon] = Outfit();
        std::string profile = country;
        for (const std::string& field :
             {outfit, std::to_string(agent), std::to_string(static_cast<int>(std::sqrt(agent / 25))), weapon,
              std::to_string(streak), Matches(duels), Matches(teams), std::to_string(random.Range(0, 2)),
              std::to_string(drive * 6 / 5), Suiting(supplies.cars)})
            profile += '_' + field;
        return profile;
    }
};

/// The numbers of all names, mixed for a season. Each board takes its own part of them, since a name and its
/// account are one person, with one club and one coat.
std::vector<std::size_t> MixedNames(const NameWords& words, int season) {
    Random random(static_cast<std::uint64_t>(season));
    std::vector<std::size_t> numbers(words.first.size() * words.second.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    for (std::size_t left = numbers.size(); left > 1; --left)
        std::swap(numbers[left - 1], numbers[random.Next() % left]);
    return numbers;
}

/// Some begin early and some late, so that places change hands.
int ScoreAt(const Board& board, float skill, double progress, Random& random) {
    const double last = board.lastScore, first = board.firstScore;
    const double atTheEnd =
        last * std::pow(first / last, skill) * static_cast<double>(random.Range(0.97f, 1.03f));
    return static_cast<int>(std::ceil(atTheEnd * (0.1 + 0.9 * std::pow(progress, random.Range(0.6f, 1.3f)))));
}

} // namespace

std::vector<BoardRow> InventRivals(const Board& board, int season, double progress, const NameWords& words,
                                   const Supplies& supplies) {
    Random random(static_cast<std::uint64_t>(season) * 16 + static_cast<std::uint64_t>(board.sport));
    const std::vector<std::size_t> names = MixedNames(words, season);
    const std::size_t first = static_cast<std::size_t>(board.sport) * RivalsOfBoard;
    std::vector<BoardRow> rivals;
    for (std::size_t i = 0; i < std::min<std::size_t>(RivalsOfBoard, names.size()); ++i) {
        const std::size_t number = names[(first + i) % names.size()];
        const Inventor inventor{random, supplies, 1 - static_cast<float>(i) / (RivalsOfBoard - 1)};
        const std::string country = inventor.Country();
        const int score = ScoreAt(board, inventor.skill, progress, random);
        const std::string name =
            words.first[number % words.first.size()] + words.second[number / words.first.size()];
        // An account has nine digits, so none is the player's.
        rivals.push_back({std::to_string(10'000'000 + number), name + '*' + country,
                          static_cast<double>(score), 0, inventor.Profile(country, board.sport, score)});
    }
    std::ranges::stable_sort(rivals, std::greater(), &BoardRow::score);
    return rivals;
}

} // namespace desk
