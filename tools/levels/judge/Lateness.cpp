#include "levels/judge/Lateness.h"

namespace levels {

namespace {

using Order = std::vector<Shot>;

/// The same so much later, and with so many seconds from one target to the next.
Order BegunAt(const Level& level, Order order, double from, double between) {
    const auto isTarget = [&](const Shot& shot) {
        const Person* person = level.Find(shot.at);
        return person && person->IsTarget();
    };
    const double later = from - order.front().from;
    for (Shot& shot : order)
        if (shot.from > 0)
            shot.from += later;
    order.front().from = from;
    for (std::size_t i = 1; i < order.size(); ++i)
        if (isTarget(order[i - 1]) && isTarget(order[i]))
            order[i].wait = std::max(order[i].wait, between);
    return order;
}

/// The tip may begin with another one than the judge has found, if he gives a chance at once.
std::vector<Order> OrdersLike(const Order& winning, const Watch& watch) {
    constexpr std::size_t most = 3;
    constexpr double soon = 3; // seconds
    std::vector<Order> orders{winning};
    for (const TimeLine& line : watch.lines) {
        const std::vector<TimeLine::Chance> chances = line.Chances();
        if (orders.size() < most && line.name != winning.front().at && line.after.empty() &&
            !chances.empty() && chances.front().from < soon)
            orders.push_back(Joined({{line.name, chances.front().from}}, winning));
    }
    return orders;
}

/// Who is late for what ends soon sees it end.
bool GoesOn(const Case& played, double late) {
    constexpr double soon = 15; // seconds
    Trial trial(played, true);
    trial.AwaitLoss(late + soon);
    return !Trial::IsOver();
}

} // namespace

Lateness::Lateness(const Case& played, const Watch& watch, const Order& winning) {
    constexpr double slowly = 5, round = 45; // seconds; after these the moment for it has come again
    constexpr std::array latenesses{25, 70};
    struct Plan {
        Order order;
        double between, seconds; ///< from one target to the next; until it is won
    };
    std::vector<Plan> plans;
    const auto add = [&](const Order& order, double between) {
        if (order.size() == 1) // that has won already
            return plans.push_back({order, between, 0});
        Trial trial(played, true);
        if (trial.Wins(BegunAt(played.level, order, order.front().from, between)))
            plans.push_back({order, between, trial.Now() - order.front().from});
    };
    for (const Order& order : OrdersLike(winning, watch))
        if (plans.size() < std::size(latenesses))
            add(order, slowly);
    if (plans.empty()) // one has to be quick: whoever falls drives the others away
        add(winning, 0);
    const auto winsLater = [&](const Plan& plan, double late) {
        for (double from = late; from <= late + round; from += slowly)
            if (Trial(played, true).Wins(BegunAt(played.level, plan.order, from, plan.between)))
                return true;
        return false;
    };
    // Where the time is short one is told so.
    const bool goesOn = !played.level.Setting("limit #") &&
                        std::ranges::any_of(played.level.people, [](const Person& person) {
                            return person.GoesRound() || person.IsCalledOn();
                        });
    std::size_t next = 0;
    for (const double late : latenesses) {
        if (plans.empty() || (late > 25 && !goesOn))
            return;
        const Plan& plan = plans[next++ % plans.size()];
        if (watch.seconds < late + plan.seconds)
            return;
        if (!winsLater(plan, late) && GoesOn(played, late)) {
            lostAfter = late;
            return;
        }
    }
}

} // namespace levels
