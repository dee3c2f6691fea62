#include "data/packing/CampaignCheck.h"

#include "core/MissionId.h"
#include "core/ScopeView.h"
#include "core/settings/ConstsHelper.h"
#include "data/packing/TextTable.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Progress.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/tables/Tables.h"

#include <numeric>

namespace {

std::vector<float> NumbersOf(std::string_view cell, char separator = '/') {
    std::vector<float> numbers;
    for (const std::string& part : GameUtil::ToListString(cell, separator))
        numbers.push_back(GameUtil::ToFloat(part));
    return numbers;
}

float SumOf(std::string_view cell) {
    const auto numbers = NumbersOf(cell);
    return std::accumulate(numbers.begin(), numbers.end(), 0.0f);
}

/// "9.5x"
std::string Times(float zoom) {
    std::array<char, 48> text{};
    std::snprintf(text.data(), text.size(), "%.1fx", static_cast<double>(zoom));
    return text.data();
}

class Campaign {
public:
    explicit Campaign(const std::filesystem::path& texts) : texts_(texts) {
        NeededRows();
        Missions();
        Shop();
        Prices();
        Upgrades();
        Scopes();
        Finished();
        Gear();
        Ladders();
    }

    std::vector<std::string> faults;

private:
    const TableRows& Table(const RowType& type) {
        const std::string name(type.table);
        auto& table = tables_[name];
        if (!table)
            table = std::make_unique<TableRows>(type, TextTable::Read(texts_, name).ToPlain());
        return *table;
    }
    template <class Row> std::span<const Row> All() {
        const TableRows& table = Table(rowType<Row>);
        return {static_cast<const Row*>(table.All()), table.Count()};
    }
    template <class Row> const Row* Find(std::string_view id) {
        return static_cast<const Row*>(Table(rowType<Row>).First(id));
    }
    /// "Weapon.tsv: 104: has no parts".
    template <class Row> void Refuse(const Row& row, const std::string& problem) {
        for (const TextTable& table : TextTable::ReadFiles(texts_, std::string(TableName<Row>())))
            if (std::ranges::any_of(table.rows, [&](const auto& cells) { return cells.front() == row.id; }))
                faults.push_back(table.file + ": " + row.id + ": " + problem);
    }
    template <class Row> void Need(std::initializer_list<const char*> ids) {
        for (const char* id : ids)
            if (!Find<Row>(id))
                faults.push_back(std::string(TableName<Row>()) + ".tsv: " + id + ": the game needs this row");
    }

    void NeededRows() {
        Need<WeaponEntity>({"101", "103", "109", "117", "124", "202", "205", "206", "208", "301"});
        Need<EquipmentEntity>({"1", "3", "6", "12", "13", "101", "201", "301"});
        Need<ShopEntity>({"15", "16"});
        Need<SevenDayEntity>({"1", "2", "3", "4", "5", "6", "7"});
        for (const std::string_view item : NamesOf(ItemType()))
            if (item != "None")
                Need<ItemEntity>({std::string(item).c_str()});
        for (int chapter = 1; chapter <= ConstsHelper::MaxChapterCount; ++chapter)
            for (int level = 1; level <= ConstsHelper::MaxLevelCount; ++level)
                Need<MissionEntity>({MissionId::OfStory(chapter, level).c_str()});
    }

    /// Each headshot adds 30 of what the mission pays.
    void Missions() {
        for (const MissionEntity& mission : All<MissionEntity>()) {
            const auto mode = MissionId(mission.id).type;
            if (mode != MissionType::Main && mode != MissionType::Special && mode != MissionType::Photo)
                Refuse(mission, "begins with none of Main, Special and Photo, and nobody would meet it");
            if (!mission.rewards.starts_with("Coin,"))
                Refuse(mission, "pays something dearer than coins, again and again");
        }
        for (const ExMissionEntity& extra : All<ExMissionEntity>())
            if (!(extra.missionType == "Main" ? Find<MissionEntity>(extra.missionId) != nullptr
                                              : Find<RacingEntity>(extra.missionId) != nullptr))
                Refuse(extra, "leads to no mission");
    }

    void Shop() {
        for (int chapter = 1; chapter <= ConstsHelper::MaxChapterCount; ++chapter)
            for (const char* kind : {"Item", "Weapon"})
                if (std::ranges::none_of(All<ShopEntity>(), [&](const ShopEntity& entry) {
                        return entry.correspondingChapters == chapter && entry.dayDiscountType == kind;
                    }))
                    faults.push_back("Shop.tsv: chapter " + std::to_string(chapter) + " has no " + kind +
                                     " of the day");
        if (std::ranges::count(All<ShopEntity>(), "Ads", &ShopEntity::dayDiscountType) < 2)
            faults.push_back("Shop.tsv: the page of the day needs two entries for a film");
        for (const SugarShopEntity& entry : All<SugarShopEntity>())
            if (entry.PriceAdd && static_cast<int>(NumbersOf(entry.getPrice, '|').size()) < entry.getTime)
                Refuse(entry, "has fewer prices than purchases");
    }

    void Prices() {
        for (const WeaponEntity& weapon : All<WeaponEntity>()) {
            const auto price = NumbersOf(weapon.price);
            const bool isOffered =
                weapon.use && weapon.festival == 0 && weapon.id != "101" && weapon.id != "301";
            if (isOffered && price[1] == 0)
                Refuse(weapon, "costs no diamonds, and the offer of the day sells it for them");
            if (weapon.id == "101" && price[0] > 600)
                Refuse(weapon, "is dearer than the 600 coins that are given for it");
        }
        for (const RacingCarEntity& car : All<RacingCarEntity>()) {
            const bool isSold = car.id != "101" && car.id != "102"; // the player's first, and a gift
            const std::vector<std::string> price = GameUtil::ToListString(car.price, '_');
            if (isSold && (price.size() != 3 || (price[1] != "Coin" && price[1] != "Diamond") ||
                           GameUtil::ToInt(price[2]) == 0))
                Refuse(car, "is sold for neither coins nor diamonds");
        }
        // "Get a better one" opens the list of weapons there.
        for (int chapter = 1; chapter <= ConstsHelper::MaxChapterCount; ++chapter) {
            const WeaponEntity* first = nullptr;
            for (const WeaponEntity& weapon : All<WeaponEntity>())
                if (weapon.level == chapter && weapon.id.starts_with('1') &&
                    (!first || weapon.sort < first->sort))
                    first = &weapon;
            if (!first || first->price.starts_with("0/"))
                faults.push_back("Weapon.tsv: chapter " + std::to_string(chapter) +
                                 " does not begin with a rifle for coins");
        }
    }

    void Upgrades() {
        for (const WeaponUpgradeEntity& part : All<WeaponUpgradeEntity>()) {
            if (part.category == "muffler")
                continue;
            const auto isEmpty = [](std::initializer_list<std::string_view> cells, std::size_t step) {
                return std::ranges::all_of(cells, [&](std::string_view cell) {
                    const auto numbers = NumbersOf(cell);
                    return step >= numbers.size() || numbers[step] == 0;
                });
            };
            for (std::size_t step = 0; step < 5; ++step) {
                const std::string name = "step " + std::to_string(step + 1);
                if (isEmpty({part.damage, part.range, part.stability, part.zoomLevels, part.clipSize,
                             part.reloadTime},
                            step))
                    Refuse(part, name + " changes nothing");
                if (isEmpty({part.coinCost, part.diamondCost, part.tokenCost}, step))
                    Refuse(part, name + " has no price, and reads as finished");
            }
        }
    }

    /// Whoever reads "8x" sees everything eight times larger.
    void Scopes() {
        constexpr float roundedAway = 0.05f;
        for (const WeaponUpgradeEntity& part : All<WeaponUpgradeEntity>()) {
            const WeaponEntity* weapon = Find<WeaponEntity>(part.gunID);
            if (part.category != "scope" || !weapon)
                continue;
            float figure = weapon->zoomLevels;
            std::vector<float> steps = NumbersOf(part.zoomLevels);
            steps.insert(steps.begin(), 0);
            for (int level = 0; level < static_cast<int>(steps.size()); ++level) {
                figure += steps[static_cast<std::size_t>(level)];
                const float shown = ScopeView::Of(figure, level).Zoom();
                if (std::abs(shown - figure) >= roundedAway)
                    Refuse(part, "level " + std::to_string(level) + " says " + Times(figure) + " and shows " +
                                     Times(shown));
            }
        }
    }

    /// Damage, range, zoom, clip and speed of a weapon with all its parts at the top.
    using Stats = std::array<float, 5>;
    Stats Best(const WeaponEntity& weapon) {
        Stats best{weapon.damage, weapon.range, weapon.zoomLevels, weapon.clipSize, -weapon.reloadTime};
        for (const WeaponUpgradeEntity& part : All<WeaponUpgradeEntity>())
            if (part.gunID == weapon.id) {
                const Stats more{SumOf(part.damage), SumOf(part.range), SumOf(part.zoomLevels),
                                 SumOf(part.clipSize), -SumOf(part.reloadTime)};
                std::ranges::transform(best, more, best.begin(), std::plus());
            }
        return best;
    }

    using Finals = std::vector<std::pair<const WeaponEntity*, Stats>>;

    static bool Reaches(const Stats& one, const Stats& other) {
        return std::ranges::equal(one, other, [](float a, float b) { return a > b - 0.001f; });
    }
    /// In how many stats no weapon is better.
    static int CountFirstPlaces(const Stats& best, const Finals& weapons) {
        int places = 0;
        for (std::size_t stat = 0; stat < best.size(); ++stat)
            places += std::ranges::none_of(
                weapons, [&](const auto& other) { return other.second.at(stat) > best.at(stat) + 0.001f; });
        return places;
    }

    /// Every weapon has something that it is for, and none is for everything.
    void Finished() {
        constexpr Stats EndsOfBars{1996, 2738, 16, 11, 0};
        Finals weapons;
        for (const WeaponEntity& weapon : All<WeaponEntity>())
            if (weapon.weaponType != "Camera") {
                if (!std::ranges::count(All<WeaponUpgradeEntity>(), weapon.id, &WeaponUpgradeEntity::gunID))
                    Refuse(weapon, "has no parts in WeaponUpgrade");
                else
                    weapons.emplace_back(&weapon, Best(weapon));
            }
        for (const auto& [weapon, best] : weapons) {
            if (!Reaches(EndsOfBars, best))
                Refuse(*weapon, "leaves the bars that show its stats");
            if (CountFirstPlaces(best, weapons) > 2)
                Refuse(*weapon, "is the best at almost everything");
            for (const auto& [other, stats] : weapons)
                if (other != weapon && other->id != "103" && other->weaponType == weapon->weaponType &&
                    other->level <= weapon->level && weapon->use && Reaches(stats, best))
                    Refuse(*weapon, "has no use beside " + other->name);
        }
    }

    void Gear() {
        for (const EquipmentEntity& piece : All<EquipmentEntity>()) {
            const std::size_t steps = NumbersOf(piece.cost_token).size();
            if (NumbersOf(piece.cost_Diamond).size() != steps)
                Refuse(piece, "has two lengths of prices");
            for (const std::string& values :
                 {piece.up_hp_percent, piece.up_hp, piece.up_attack, piece.up_defense_percent,
                  piece.up_defense, piece.up_CriDamage}) {
                const auto numbers = NumbersOf(values);
                const auto zeros = static_cast<std::size_t>(std::ranges::count(numbers, 0.0f));
                if (numbers.size() != steps + 1 || (zeros != 0 && zeros != numbers.size()))
                    Refuse(piece, "has levels without a value: " + values);
            }
        }
    }

    void Ladders() {
        int place = 0;
        for (const PermitEntity& step : All<PermitEntity>()) {
            if (step.id != std::to_string(place) || step.point != 100 * place)
                Refuse(step, "stands at the wrong place of the pass");
            ++place;
        }
        Ranks();
        RunCards();
        for (const PvpAIEntity& player : All<PvpAIEntity>())
            for (const std::string& weapon : GameUtil::ToListString(player.weapons))
                if (!Find<WeaponEntity>(weapon))
                    Refuse(player, "carries what there is not: " + weapon);
    }

    /// The duels' ladder: rungs of 100 points, the last one open upwards.
    void Ranks() {
        const auto& ranks = All<PvpRankEntity>();
        int place = 0;
        for (const PvpRankEntity& rank : ranks) {
            const auto score = NumbersOf(rank.score, '-');
            const float least = 100.0f * static_cast<float>(place);
            const bool isLast = place + 1 == static_cast<int>(ranks.size());
            if (rank.id != std::to_string(place++) || rank.level != place || score[0] != least ||
                (isLast ? score[1] < 100'000 : score[1] != least + 100))
                Refuse(rank, "leaves a gap in the ladder");
            if (NumbersOf(rank.resultSolo, '|').size() != 4 ||
                NumbersOf(rank.soloRankReward, '|').size() != 4)
                Refuse(rank, "needs four results of a duel, and four rewards");
            for (const std::string& teams :
                 {std::string(rank.resultMulti), std::string(rank.multiRankReward)})
                for (const std::string& side : GameUtil::ToListString(teams))
                    if (NumbersOf(side, '|').size() != 4)
                        Refuse(rank, "needs four places of a team: " + teams);
            for (const std::string& levels : {std::string(rank.aiSolo), std::string(rank.aiMulti)})
                for (const std::string& entry : GameUtil::ToListString(levels, '|'))
                    if (!HasPlayersOf(GameUtil::ToInt(GameUtil::ToListString(entry).front())))
                        Refuse(rank, "names opponents without a row for each mode and side: " + entry);
        }
    }

    /// A hand is always whole, and no card takes all of what it lowers.
    void RunCards() {
        constexpr std::array lowering{2, 10}; // FightAddition::Type: EnemyDamageDown, EnemyHpDown
        std::array<int, 3> free{};
        for (const AgentCardEntity& card : All<AgentCardEntity>()) {
            if (card.relateSet.empty())
                ++free.at(static_cast<std::size_t>(card.quality));
            if (std::ranges::count(lowering, card.type) > 0 && card.value >= 100)
                Refuse(card, "takes more than there is");
        }
        for (const AgentCardEntity& card : All<AgentCardEntity>())
            if (free.at(static_cast<std::size_t>(card.quality)) < 3)
                return Refuse(card, "is of a quality with fewer than three cards that need no other one");
    }

    bool HasPlayersOf(int level) {
        constexpr std::ptrdiff_t modesAndSides = 4;
        return std::ranges::count(All<PvpAIEntity>(), level, &PvpAIEntity::level) == modesAndSides;
    }

    std::filesystem::path texts_;
    std::map<std::string, std::unique_ptr<TableRows>> tables_;
};

} // namespace

std::vector<std::string> FaultsOfCampaign(const std::filesystem::path& texts) {
    return Campaign(texts).faults;
}
