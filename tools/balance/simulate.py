#!/usr/bin/env python3
"""Plays the whole campaign on the tables and tells what it feels like.

    tools/balance/simulate.py            fifteen runs of each player, and whether any circle pays diamonds
    tools/balance/simulate.py --quick    three runs

Fails when a player does not get through, a mission asks more than weapons and gear can do or warns of gear too
late, something beside the story pays more than the story, or a circle pays.
"""
import sys
from collections import Counter

import circles
from campaign import ASKED, FINISHED, GEAR, GUNS, MISSIONS, PARTS, STORY, coins, is_enough, stats
from player import (CANDY_OF_A_DAY, COINS_FOR_CANDY, MASKS, MISSION, PHOTO, YARD, Habits, Player, pay_for_pictures,
                    pay_in_yard)

EVENING = ((1140, 20),)
PLAYERS = [
    Habits("20 min, no films", EVENING, duels=1),
    Habits("1 hour, 5 films", ((750, 25), (1200, 35)), films=5, duels=2, pass_points=110, runs=1),
    Habits("35 min, diamonds", ((480, 12), (1170, 23)), films=2, plans_diamonds=True, duels=1, pass_points=90),
    Habits("never at the range", EVENING, visits_range=False),
    Habits("films for coins", EVENING, visits_range=False, earns_by_films=True),
    Habits("misses a lot", EVENING, misses=.35),
]


def median(values):
    values = sorted(values)
    return values[len(values) // 2]


def longest_without_news(player, minutes=None):
    """Levels won in a row without anything new or better; of the first minutes only, when given."""
    levels = [level for level, at, _ in player.news if level > 2 and (minutes is None or at <= minutes)]
    marks = sorted({3, *levels} | ({player.next} if minutes is None else set()))
    return max((b - a for a, b in zip(marks, marks[1:])), default=0)


def wishes(player):
    """Coins that are left to be spent in the end."""
    total = 0
    for gun in GUNS.values():
        if gun.is_sold:
            total += 0 if gun.id in player.guns else gun.coins
            total += sum(sum(gun.parts[part]["coinCost"][level:])
                         for part, level in zip(PARTS, player.guns.get(gun.id, (0,) * 5)))
    return total


LINES = {
    "days to the end": lambda runs: "%d (%d-%d)" % (median(p.day - 1 for p in runs), min(p.day for p in runs) - 1,
                                                   max(p.day for p in runs) - 1),
    **{"day of chapter %d" % chapter: lambda runs, c=chapter: median(p.day_of_chapter.get(c, 999) for p in runs)
       for chapter in range(2, 11)},
    "minutes of chapter 2, 5, 8": lambda runs: " / ".join(
        "%d" % median(p.minutes_of_chapter.get(c, 999) for p in runs) for c in (2, 5, 8)),
    "wins / losses": lambda runs: "%d / %d" % (median(p.wins for p in runs), median(p.losses for p in runs)),
    "coins earned, thousand": lambda runs: median(p.earned // 1000 for p in runs),
    "coins spent, thousand": lambda runs: median(p.spent // 1000 for p in runs),
    "diamonds left": lambda runs: median(p.items["Diamond"] for p in runs),
    "tokens left": lambda runs: median(p.items["Token"] for p in runs),
    "levels without news, most": lambda runs: "%d (worst %d)" % (median(map(longest_without_news, runs)),
                                                                 max(map(longest_without_news, runs))),
    "the same in the first hour": lambda runs: max(longest_without_news(p, 60) for p in runs),
    "levels met too weak": lambda runs: median(len(p.too_weak) for p in runs),
    "  for want of coins": lambda runs: median(Counter(p.too_weak.values())["coins"] for p in runs),
    "  for want of gear": lambda runs: median(Counter(p.too_weak.values())["tokens"] for p in runs),
    "tokens put into gear": lambda runs: median(p.tokens_in_gear for p in runs),
    "longest hold, minutes": lambda runs: "%d (worst %d)" % (median(p.longest_hold for p in runs),
                                                             max(p.longest_hold for p in runs)),
    "weapons owned": lambda runs: median(len(p.guns) for p in runs),
    "wishes left, million coins": lambda runs: "%.1f" % median(wishes(p) / 1e6 for p in runs),
}


def is_reachable(mission):
    """With the best that a player of its chapter can carry and wear."""
    chapter = int(mission["level"].split("_")[1])
    need, kind = tuple(float(mission[demand]) for demand in ASKED), mission["recomWeapon"]
    health = 100 + sum(max(float(row["up_hp"].split("/")[-1]) for piece, row in GEAR.items()
                           if int(piece) // 100 == slot and row["Festival"] == "0") for slot in range(4))
    return health >= float(mission["equipHealth"]) and any(
        gun.is_sold and gun.chapter <= chapter and kind in ("", gun.kind)
        and is_enough(gun.id, stats(gun.id, FINISHED), need) for gun in GUNS.values())


def beyond_reach():
    """Missions of the map, extra ones too, that ask more than anything of their chapter can become."""
    borrowed = {row["id"] for row in STORY[:3]}  # the first rifle is lent
    return [ident for ident, mission in MISSIONS.items()
            if mission["level"].startswith("Main") and ident not in borrowed
            and mission["recomWeapon"] != "Camera" and not is_reachable(mission)]


def gear_road():
    """Answers whether the map warns who never changes his clothes well before they can cost him a level."""
    bare, worst_loss, few = Player(PLAYERS[0], 0).health(), 2 / 3, 3  # the judge calls a level fair up to there
    asked = [(row["id"], float(row["equipHealth"])) for row in STORY if float(row["equipHealth"])]
    warned = [ident for ident, need in asked if need > bare]
    lost = [ident for ident, need in asked if need * worst_loss >= bare]
    print("\nfirst clothes give %d health: the map warns from %s on, and they can cost the level from %s on"
          % (bare, warned[0], lost[0]))
    return warned.index(lost[0]) >= few


def side_road():
    """Answers whether the story stays the quickest way to coins, beside photo jobs and the candy yard.

    Films do not count here: the one after a round in the yard, twice a day, pays what a level with its own film does.
    """
    money, candy = pay_in_yard()
    yard = (money + candy * COINS_FOR_CANDY) / YARD
    print("\nthe masks give %s; the yard at most %d candy a day, worth %d coins"
          % (", ".join(MASKS), CANDY_OF_A_DAY, CANDY_OF_A_DAY * COINS_FOR_CANDY))
    print("coins a minute:         story  photo jobs  yard")
    is_quickest = True
    for chapter in range(2, 11):
        reward = coins(STORY[30 * (chapter - 1) + 1])
        story, photos = .8 * 1.5 * reward / MISSION, pay_for_pictures(reward) / PHOTO  # four of five levels are won
        print("  chapter %-2d           %6d      %6d  %4d" % (chapter, story, photos, yard))
        is_quickest &= story > max(photos, yard)
    return is_quickest


def report(seeds):
    """Answers whether everybody got through."""
    runs = [[Player(habits, seed).play() for seed in range(seeds)] for habits in PLAYERS]
    print("%-28s" % "" + "".join("%20s" % habits.name for habits in PLAYERS))
    for label, line in LINES.items():
        print("%-28s" % label + "".join("%20s" % line(each) for each in runs))
    print("\nwho takes what, levels a campaign:")
    for shape in runs[0][0].guns_by_shape:
        guns = sum((player.guns_by_shape[shape] for player in runs[0]), Counter())
        print("  %-7s %s" % (shape, ", ".join("%s %d" % (name, round(count / seeds))
                                              for name, count in guns.most_common() if count >= seeds / 2)))
    return all(player.next == 300 for each in runs for player in each)


def main():
    finished = report(3 if "--quick" in sys.argv else 15)
    beyond = beyond_reach()
    print("\nmissions beyond every weapon of their chapter, or all gear:", ", ".join(beyond) or "none")
    is_warned, is_quickest = gear_road(), side_road()
    return 0 if circles.report() and finished and is_warned and is_quickest and not beyond else 1


if __name__ == "__main__":
    sys.exit(main())
