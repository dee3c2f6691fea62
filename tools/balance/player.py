"""Plays the campaign day by day."""
from collections import Counter, defaultdict
from dataclasses import dataclass

from campaign import FINISHED, GUNS, HERE, MISSIONS, PARTS, STORY, TABLES, VALUES, coins, draw, is_photo, read, shape
from workshop import Workshop

SPIN, LAMP = VALUES["normalSpinsList"], VALUES["HorseLempList"]
PASS, SIGN_IN, RANKS = read(TABLES, "Permit"), read(TABLES, "SevenDay"), read(TABLES, "PvpRank")
# What a usual player needs for a mode, as `bench/life pay` measures it.
MODES = {row["mode"]: {name: float(row[name]) for name in ("won", "minutes")} for row in read(HERE, "modes")}
# Minutes.
MISSION, PHOTO, YARD, RUN, FILM, WHEEL, LOGIN, CHOICE = 1.9, 1.8, 2.0, 6.0, .6, .3, .8, .8
MASKS = [day["rewardCode"] for day in VALUES["HallweenGiftList"]]
SAVED = 60  # presents of a hundred, in a usual round in the yard
CANDY_OF_A_DAY = 300
CANDY_FILMS, CANDY_OF_A_FILM = 2, 80  # a day, each after a round
# What the candy shop gives coins for, however often.
COINS_FOR_CANDY = max(int(row["rewardCode"].split("_")[2]) / int(row["getPrice"])
                      for row in read(TABLES, "SugarShop") if row["rewardCode"].startswith("Item_Coin"))
HARDER = {"long": .04, "crowd": .06, "heavy": .03, "Rpg": .06, "Sling": .06}


def pay_for_pictures(reward):
    """Coins for a photo job, by those of the last level; each job pays once a day."""
    return int(reward // 2 * 1.5) + 80


def pay_in_yard():
    """Coins and candy of a round."""
    return 2 * SAVED, SAVED // 10 * 7 + 30


@dataclass
class Habits:
    name: str
    sittings: tuple  # (minute of the day, minutes)
    films: int = 0  # watched a day
    plans_diamonds: bool = False
    visits_range: bool = True
    duels: int = 0  # a sitting
    pass_points: int = 70
    runs: int = 0
    misses: float = 0.0
    earns_by_films: bool = False  # and neither by rounds nor by missions


class Player(Workshop):
    def __init__(self, habits, seed):
        super().__init__(seed, habits.plans_diamonds)
        self.habits = habits
        self.day, self.tries, self.wins, self.losses = 1, 0, 0, 0
        self.pass_points = self.pass_row = self.signed_in = 0
        self.side_missions = set()
        self.masks = 0  # gifts taken
        # For the report.
        self.day_of_chapter, self.minutes_of_chapter = {1: 1}, {}
        self.levels_by_kind, self.guns_by_shape = Counter(), defaultdict(Counter)
        self.too_weak = {}  # level: what was lacking at first
        self.held_since, self.longest_hold, self.idle = None, 0, 0

    def play(self, most_days=400):
        while self.next < 300 and self.day <= most_days:
            is_morning = True
            for start, minutes in self.habits.sittings:
                self.now, self.left = (self.day - 1) * 1440 + start, minutes
                self.refresh_energy()
                if is_morning:
                    self.begin_day()
                is_morning = False
                self.sit()
            self.day += 1
        return self

    # --- A day

    def begin_day(self):
        self.films, self.photos, self.duels_left, self.runs_left = self.habits.films, 3, 8, self.habits.runs
        self.candy_left, self.candy_films = CANDY_OF_A_DAY, CANDY_FILMS
        self.has_free_part = True
        self.spend_time(LOGIN)
        self.gain("Diamond", 5)
        if self.signed_in < 7 and self.next >= 3:
            self.grant(SIGN_IN[self.signed_in]["code"])
            self.signed_in += 1
        if self.next >= 9:
            self.win(draw(LAMP, "probilty", self.rng))
            self.take_pass()
        if self.habits.visits_range and self.next >= 5:
            self.shoot_at_range(int(VALUES["targetFreeTime"]) + (2 if self.films else 1))
        if self.next > 30 and self.masks < len(MASKS):
            self.take_pictures()
            self.grant(MASKS[self.masks])
            self.masks += 1

    def take_pass(self):
        self.pass_points += self.habits.pass_points
        while self.pass_row < len(PASS) and self.pass_points >= 100 * self.pass_row:
            row = PASS[self.pass_row]
            if row["normalReward"]:
                self.grant(row["normalReward"])
            if self.pass_row:
                self.grant(row["specialReward"])
            self.pass_row += 1
        if self.day % 30 == 0:
            self.pass_points = self.pass_row = 0

    def sit(self):
        self.collect()
        if self.films:
            self.raise_parts_for_films()
        if self.runs_left and self.next >= 14 and self.left > 20:
            self.runs_left -= 1
            self.run_region()
        for _ in range(self.habits.duels if self.next >= 32 else 0):
            self.duel()
        while self.left > 1.5 and self.next < 300:
            self.refresh_energy()
            self.collect()
            gun = self.get_ready()
            if not gun:
                if not self.earn_elsewhere():
                    break
            elif self.next < 3 or self.find_energy():
                self.fight(gun)
                self.invest(4)
                self.treat(gun)
            elif not (self.photos and self.next > 30 and self.earn_elsewhere()):
                break
        self.idle += max(0, self.left)
        self.invest(18)

    def get_ready(self):
        """A gun for the next level, or None."""
        gun, lacks = self.prepare(self.next)
        if gun and not self.dress(float(STORY[self.next]["equipHealth"])):
            gun, lacks = None, "tokens"
        if gun:
            if self.held_since is not None:
                self.longest_hold = max(self.longest_hold, self.played - self.held_since)
            self.held_since = None
            return gun
        self.too_weak.setdefault(self.next, lacks)
        if self.held_since is None:
            self.held_since = self.played
        return None

    def find_energy(self):
        if self.pay("Power", 1):
            return True
        if self.habits.plans_diamonds and self.items["Diamond"] >= 200 and self.left > 12:
            self.pay("Diamond", 60)
            self.gain("Power", 10)
        elif self.films:
            self.films -= 1
            self.gain("Power", 1)
            self.spend_time(FILM)
        return self.pay("Power", 1)

    # --- Missions

    def fight(self, gun):
        level, row = self.next, STORY[self.next]
        chance = .90 - .012 * self.chapter - HARDER.get(shape(level), 0) + (.05 if level < 6 else 0)
        chance -= {10: .06, 20: .08, 30: .14}.get(level % 30 + 1, 0)
        self.spend_time(MISSION)
        if self.rng.random() > min(.96, chance - self.habits.misses + .07 * self.tries):
            self.losses += 1
            self.tries += 1
            return
        self.wins, self.tries = self.wins + 1, 0
        heads, props = self.rng.choice((0, 1, 1, 2, 3)), self.rng.choice((0, 0, 0, 1))
        pay = coins(row) + coins(row) // 2 + 30 * heads + 10 * props
        self.gain("Coin", pay)
        if self.films > 1 and level > 2:
            self.films -= 1
            self.gain("Coin", pay)
        self.levels_by_kind[GUNS[gun].kind] += 1
        self.guns_by_shape[shape(level)][GUNS[gun].name] += 1
        self.next += 1
        self.take_gifts(row, gun)

    def take_gifts(self, won, gun):
        if self.next == 3:  # the tour of the weapon room
            self.gain("Coin", 600)
            self.pay("Coin", GUNS["101"].coins)
            self.own("101", "bought")
        if self.next == 30:
            self.guns["101"] = FINISHED
            self.timers = {key: ready for key, ready in self.timers.items() if key[0] != "101"}
            self.note(GUNS["101"].name + " finished")
        if won["getItem"]:
            self.grant(won["getItem"])
        if won["fullPower"]:
            self.items["Power"] = max(self.items["Power"], int(VALUES["maxPowerVip"]))
        if self.next < 300 and self.next % 30 and STORY[self.next]["getSpin"]:
            self.spin()
        if self.next % 30 == 0:
            self.day_of_chapter[self.next // 30 + 1] = self.day
            self.minutes_of_chapter[self.next // 30] = self.played - sum(self.minutes_of_chapter.values())
        if self.next > 5 and self.has_free_part and gun in self.guns and gun[0] == "1":
            parts = [part for part, level in zip(PARTS, self.guns[gun]) if level < 5 and (gun, part) not in self.timers]
            if parts:
                self.has_free_part = False
                self.raise_part(gun, "clip" if "clip" in parts else self.rng.choice(parts))

    def spin(self):
        prize = draw(SPIN, "weight", self.rng)
        count = int(prize["Count"])
        if prize["incremental"] == "True" and self.next >= 30:
            count += int(float(prize["everChapter"]) * (self.chapter - 1) * count)
        self.gain(prize["rewardType"], count)
        self.spend_time(WHEEL)

    def raise_parts_for_films(self):
        """The dearest steps that the next levels need."""
        for _ in range(min(3, self.films)):
            steps = []
            for level in range(self.next, min(300, self.next + 20)):
                best = None if is_photo(level) else self.choose(level)
                if best and best[0] in self.guns:
                    gun = best[0]
                    steps += [(GUNS[gun].parts[part]["coinCost"][self.guns[gun][PARTS.index(part)]], gun, part)
                              for part in best[1] if self.guns[gun][PARTS.index(part)] < 5]
            if not steps:
                return
            _, gun, part = max(steps)
            self.timers.pop((gun, part), None)
            self.raise_part(gun, part)
            self.films -= 1
            self.spend_time(FILM)

    # --- What else pays

    def earn_elsewhere(self):
        if self.too_weak.get(self.next) == "tokens" and self.duels_left and self.left > 2:
            self.duel()
            return True
        if self.habits.earns_by_films:
            self.spend_time(FILM)
            self.gain("Coin", int(VALUES["coinRewardNum"]))
            return True
        for level, opens in ((51, 9), (52, 21)):
            ident = "Main_%02d_%02d" % (self.chapter, level)
            if ident not in self.side_missions and self.next % 30 >= opens and self.pay("Power", 1):
                self.side_missions.add(ident)
                self.spend_time(MISSION)
                self.gain("Coin", int(coins(MISSIONS[ident]) * 1.5) + 40)
                return True
        if self.photos and self.next > 30:
            self.take_pictures()
            return True
        if self.candy_left and self.next > 30:
            self.guard_presents()
            return True
        if self.pay("Power", 1):
            self.spend_time(MISSION)
            if self.rng.random() < .9:
                self.gain("Coin", int(coins(MISSIONS["Special_%02d_01" % self.chapter]) * 1.5) + 40)
            return True
        return False

    def take_pictures(self):
        self.photos -= 1
        self.spend_time(PHOTO)
        self.gain("Coin", pay_for_pictures(self.reward(self.next - 1)))

    def guard_presents(self):
        """The candy goes for coins at once."""
        self.spend_time(YARD)
        money, candy = pay_in_yard()
        candy = min(candy, self.candy_left)
        self.candy_left -= candy
        if self.films and self.candy_films:
            self.films -= 1
            self.candy_films -= 1
            self.spend_time(FILM)
            money, candy = money + 2 * self.reward(self.next - 1), candy + CANDY_OF_A_FILM
        self.gain("Coin", int(money + candy * COINS_FOR_CANDY))

    def shoot_at_range(self, rounds):
        while rounds and self.left > 2:
            self.spend_time(MODES["range"]["minutes"] + CHOICE)
            if self.rng.random() < MODES["range"]["won"]:
                rounds -= 1
                if rounds == 0 and self.films:
                    self.films -= 1
                self.gain("Coin", int((self.chapter * 3000 + 2000) * 1.5))

    def duel(self):
        self.duels_left -= 1
        self.spend_time(MODES["duel"]["minutes"] + CHOICE)
        rank = RANKS[min(30, self.day // 3)]
        wins = self.rng.random() < MODES["duel"]["won"]
        tokens = int(rank["soloBasicReward"]) + int(rank["soloRankReward"].split("|")[0 if wins else 2])
        self.gain("Token", int((tokens + (20 if wins else 10)) * 1.4))

    def run_region(self):
        """Its drops follow the reward of the last level."""
        self.spend_time(RUN)
        region = 1 + (self.chapter > 2) + (self.chapter > 4) + (self.chapter > 7)
        drop = max(64, self.reward(self.next - 1) * region // 10)
        stages = self.rng.choice((5, 8, 10, 10))
        self.gain("Coin", int(stages * drop * .44))
        self.gain("Token", int(stages * drop * .58))
        self.gain("Diamond", stages // 2)
        if stages == 10:
            self.grant("Item_Diamond_12,Item_Token_300,Item_Coin_500")
