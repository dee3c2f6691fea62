"""What a player owns, and how it is won and spent."""
import random
from collections import Counter

from campaign import GEAR, GUNS, ITEMS, NEW, PARTS, STORY, VALUES, coins, draw

BOXES = {"AirdropBox": VALUES["NormalList"]["ItemList"], "LuxuryBox": VALUES["SpecialList"]["ItemList"]}
FIRST_BOXES = {"AirdropBox": VALUES["NormalPresupposeList"]["ItemList"],
               "LuxuryBox": VALUES["SpecialPresupposeList"]["ItemList"]}
PAID_FOR_OWNED = {"0": ("Token", 100), "1": ("Token", 600), "2": ("Token", 2000), "3": ("Diamond", 500)}
SECONDS_OF_ENERGY = 600


class Purse:
    def __init__(self, seed):
        self.rng = random.Random(seed)
        self.items = Counter(ITEMS)
        self.guns = {"103": NEW}
        self.gear = dict.fromkeys(("1", "101", "201", "301"), 0)
        self.opened = Counter()
        self.earned = self.spent = 0  # coins
        self.next = 0  # level
        self.now = self.last_energy = self.played = self.left = 0.0  # minutes; left of this sitting
        self.news = []  # (level, minutes played, what became new or better)

    @property
    def chapter(self):
        return min(10, self.next // 30 + 1)

    def reward(self, level):
        return coins(STORY[min(level, 299)])

    def note(self, what):
        self.news.append((self.next, self.played, what))

    def spend_time(self, minutes):
        self.now += minutes
        self.left -= minutes
        self.played += minutes

    def gain(self, item, count):
        if item in BOXES:
            for _ in range(count):
                self.open(item)
            return
        self.items[item] += count
        if item == "Coin":
            self.earned += count

    def pay(self, item, count):
        if self.items[item] < count:
            return False
        self.items[item] -= count
        if item == "Coin":
            self.spent += count
        return True

    def grant(self, code):
        for piece in code.split(","):
            kind, ident, count = piece.split("_")
            if kind == "Item":
                self.gain(ident, int(count))
            elif kind == "Equipment":
                self.wear(ident)
            elif kind == "Weapon" and ident not in self.guns:
                self.own(ident, "gift")
            elif kind == "Weapon" and GUNS[ident].coins >= 10:
                self.gain("Coin", GUNS[ident].coins // 10 * 6)
            elif kind == "Weapon":
                self.gain("Diamond", GUNS[ident].diamonds // 10 * 6)

    def own(self, gun, how):
        self.guns[gun] = NEW
        self.note("%s %s" % (how, GUNS[gun].name))

    def wear(self, piece):
        if piece in self.gear:
            self.gain(*PAID_FOR_OWNED[GEAR[piece]["quality"]])
        else:
            self.gear[piece] = 0
            self.note("gear " + piece)

    def open(self, box):
        self.opened[box] += 1
        if self.opened[box] <= len(FIRST_BOXES[box]):
            self.wear(FIRST_BOXES[box][self.opened[box] - 1]["id"])
        else:
            self.win(draw(BOXES[box], "probilty", self.rng))

    def win(self, prize):
        if prize["item"] == "None":
            self.wear(prize["id"])
        elif prize["uncertain"] == "True" and self.next >= 30:
            hundreds = int(self.reward(self.chapter * 30 - 30) * float(prize["uncertainTimes"]) / 100)
            self.gain(prize["item"], hundreds * 100)
        else:
            self.gain(prize["item"], int(prize["count"]))

    def refresh_energy(self):
        come = int((self.now - self.last_energy) // (SECONDS_OF_ENERGY / 60))
        most = int(VALUES["maxPowerVip"])
        if self.items["Power"] < most:
            self.items["Power"] = min(most, self.items["Power"] + come)
        self.last_energy += come * (SECONDS_OF_ENERGY / 60)

    def raise_part(self, gun, part):
        levels = list(self.guns[gun])
        levels[PARTS.index(part)] += 1
        self.guns[gun] = tuple(levels)
        self.note("%s %s" % (GUNS[gun].name, part))
