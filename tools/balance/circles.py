"""Does any circle of draws pay back more diamonds than it takes?"""
import random

from campaign import GEAR, GUNS, VALUES, draw

RNG = random.Random(7)
BOXES = {"AirdropBox": 0.0, "LuxuryBox": 0.0}  # diamonds in one, on average


def for_owned(piece):
    return 500 if GEAR[piece]["quality"] == "3" else 0


def worth(prize):
    """In diamonds, for somebody who owns everything already."""
    if prize["item"] == "None":
        return for_owned(prize["id"])
    if prize["item"] in BOXES:
        return int(prize["count"]) * BOXES[prize["item"]]
    return int(prize["count"]) if prize["item"] == "Diamond" else 0


def open_boxes(count=100_000):
    rows = VALUES["NormalList"]["ItemList"]
    BOXES["AirdropBox"] = sum(worth(draw(rows, "probilty", RNG)) for _ in range(count)) / count
    rows = VALUES["SpecialList"]["ItemList"]
    fine = [row for row in rows if row["quality"] in "23"]
    since = total = 0
    for _ in range(count):
        since += 1
        prize = draw(fine if since % 10 == 0 else rows, "probilty", RNG)
        since = 0 if prize["quality"] in "23" else since
        total += worth(prize)
    BOXES["LuxuryBox"] = total / count


def jackpot(days=10_000):
    lamp, three, six = (VALUES[name] for name in ("HorseLempList", "threeRewardlist", "sixRewardlist"))
    total = 0
    for _ in range(days):
        total += sum(worth(draw(lamp, "probilty", RNG)) for _ in range(9)) + 2 * BOXES["LuxuryBox"]
        total += sum(worth(prize) for milestone in (three, six) for prize in RNG.sample(milestone, 2))
    return total / days


def wheel():
    """The best list of prizes: each comes once in eight spins."""
    lists = {}
    for number, row in ((n, row) for n, each in enumerate(VALUES["SpeciaSpinList"]) for row in each["list"]):
        gun = GUNS.get(row["rewardId"]) if row["Type"] == "2" else None
        if gun:
            value = 0 if gun.coins >= 10 else gun.diamonds // 10 * 6
        elif row["Type"] == "1":
            value = for_owned(row["rewardId"])
        else:
            value = worth({"item": row["rewardType"], "count": row["Count"]})
        lists[number] = lists.get(number, 0) + value
    return max(lists.values())


def gamble(stop, tries, count=1000):
    """Diamonds that a run leaves on average, when one cashes in after `stop` rounds and pays for `tries` bombs."""
    resets = [(int(row["resetCost"]), int(row["FailProb"])) for row in VALUES["gambleResetList"]]
    weights = [int(VALUES[name]) for name in ("CashProb", "Tokenporb", "DiamondProb", "SpecialGunProb")]
    net = 0
    for _ in range(count):
        purse, level, streak, bombs, is_safe = 0, 1, 0, 0, False
        net -= int(VALUES["CostGemJoinPrice"])
        while level <= stop:
            cost, fail = resets[min(bombs, len(resets) - 1)]
            luck = (streak + 1) ** 3
            if is_safe or level == 1 or level % 5 == 0 or RNG.random() > luck / (luck + fail):
                is_safe = False
                gun = weights[3] if level % 5 == 0 and level != 100 else 0
                if 0 <= RNG.randrange(sum(weights[:3]) + gun) - weights[0] - weights[1] < weights[2]:
                    purse += (5 * level + 30) * (float(VALUES["SuperRewardMultiple"]) if level % 25 == 0 else 1)
                streak, level = streak + 1, level + 1
            elif bombs < tries:
                net -= cost
                bombs, streak, is_safe = bombs + 1, 0, True
            else:
                purse = 0
                break
        net += purse
    return net / count


def report():
    """Answers whether none pays."""
    open_boxes()
    offers = [("supply box", int(VALUES["NormalDiamondCost"]), BOXES["AirdropBox"]),
              ("fine box", int(VALUES["SpecialDiamondCost"]), BOXES["LuxuryBox"]),
              ("ten fine boxes", int(VALUES["SpecialDiamondTenCost"]), 10 * BOXES["LuxuryBox"]),
              ("jackpot, a whole day", 8 * int(VALUES["JackpotCostNum"]), jackpot()),
              ("paid wheel, eight spins", 8 * int(VALUES["spinCostADnum"]), wheel())]
    print("\ndiamonds in and out, when everything is owned:")
    for name, price, back in offers:
        print("  %-25s takes %5d, gives %6.1f" % (name, price, back))
    best, stop, tries = max((gamble(stop, tries), stop, tries)
                            for stop in (1, 3, 5, 10, 20, 30, 50, 100) for tries in (0, 1, 2, 4, 8, 30))
    print("  %-25s leaves %+.0f at best (to round %d, %d bombs paid)" % ("gamble", best, stop, tries))
    return best < 0 and all(back < price for _, price, back in offers)
