"""How a player gets stronger: buys weapons, raises their parts, dresses."""
from campaign import GEAR, GUNS, NEW, PARTS, STORY, asked, fits, is_enough, is_photo, plan, stats
from purse import Purse

TOKEN = 60  # coins that a token feels like
STEP, PURCHASE = .12, .4  # minutes in the menus
ABOUT_EQUAL, AHEAD = 1.25, 10  # the game's own measures for its advice
TREAT = .22  # of the coins, for what looks cheap, needed or not


class Workshop(Purse):
    def __init__(self, seed, plans_diamonds):
        super().__init__(seed)
        self.plans_diamonds = plans_diamonds
        self.timers = {}  # (gun, part): minute at which it is ready
        self.tokens_in_gear = 0

    def collect(self):
        for key in [key for key, ready in self.timers.items() if ready <= self.now]:
            del self.timers[key]
            self.raise_part(*key)

    def with_timers(self, gun):
        """Levels of its parts when all waits are over."""
        return tuple(level + ((gun, part) in self.timers) for part, level in zip(PARTS, self.guns.get(gun, NEW)))

    def wait_of(self, gun, part):
        return int(int(GUNS[gun].parts[part]["waitTime"][self.guns[gun][PARTS.index(part)]]) * .75)

    def end_wait(self, gun, part):
        """For a few diamonds, when the player has an eye for them."""
        full = GUNS[gun].parts[part]["accCost"][self.guns[gun][PARTS.index(part)]]
        share = (self.timers[gun, part] - self.now) / max(1, self.wait_of(gun, part))
        price = min(full, int(share * full) + 1)
        if not self.plans_diamonds or price > 30 or not self.pay("Diamond", int(price)):
            return False
        del self.timers[gun, part]
        self.raise_part(gun, part)
        return True

    def buy_step(self, gun, part, hurry=False):
        """"done", "timer" while it waits, "poor" when it cannot be paid."""
        if (gun, part) in self.timers:
            return "done" if hurry and self.end_wait(gun, part) else "timer"
        costs, level = GUNS[gun].parts[part], self.guns[gun][PARTS.index(part)]
        if level >= 5:
            return "poor"
        price, tokens, diamonds = (costs[column][level] for column in ("coinCost", "tokenCost", "diamondCost"))
        if hurry and self.plans_diamonds and price and diamonds <= 20 and self.items["Coin"] < price \
                and self.pay("Diamond", int(diamonds)):
            self.raise_part(gun, part)
            return "done"
        if not self.pay("Coin" if price else "Token", int(price or tokens)):
            return "poor"
        self.spend_time(STEP)
        wait = self.wait_of(gun, part)
        if wait > 0:
            self.timers[gun, part] = self.now + wait
            return "timer"
        self.raise_part(gun, part)
        return "done"

    def buy_gun(self, gun, price):
        """Diamonds first for whoever plans them: coins are needed for the parts."""
        diamonds = GUNS[gun].diamonds
        if not GUNS[gun].coins or self.plans_diamonds and diamonds and price / diamonds >= 90 \
                and self.items["Diamond"] >= diamonds + 40:
            return self.pay("Diamond", diamonds)
        return self.pay("Coin", price)

    def can_have(self, gun):
        return gun.id in self.guns or gun.is_sold and (
            gun.coins or self.plans_diamonds and gun.diamonds <= self.items["Diamond"])

    def choose(self, level):
        """What the game advises: the cheapest way, and of about equal ones that to the gun which serves in most of
        the levels to come. (gun, steps, price)"""
        ways = []
        for ident, gun in GUNS.items():
            if gun.chapter > level // 30 + 1 or not fits(ident, level) or not self.can_have(gun):
                continue
            parts = self.with_timers(ident)
            found = plan(ident, parts, asked(level))
            if found is None:
                continue
            price = 0 if ident in self.guns else gun.coins or gun.diamonds * 100
            better = stats(ident, tuple(have + found[2].count(part) for part, have in zip(PARTS, parts)))
            served = sum(fits(ident, ahead) and is_enough(ident, better, asked(ahead))
                         for ahead in range(level, min(300, level + AHEAD)))
            ways.append((price + found[0] + found[1] * TOKEN, -served, ident, found[2], price))
        if not ways:
            return None
        least = min(ways)[0]
        return min((way for way in ways if way[0] <= ABOUT_EQUAL * least), key=lambda way: (way[1], way[0]))[2:]

    def ready_for(self, level, levels_of):
        """Guns that are enough there, those without a reload first."""
        ready = [gun for gun in self.guns if GUNS[gun].chapter <= level // 30 + 1 and fits(gun, level)
                 and is_enough(gun, stats(gun, levels_of(gun)), asked(level))]
        rounds = float(STORY[level]["clipSize"])
        return sorted(ready, key=lambda gun: (stats(gun, levels_of(gun))[3] < rounds, stats(gun, levels_of(gun))[0]))

    def prepare(self, level):
        """Brings a gun up to a level: (gun, "") or (None, what is lacking)."""
        if level < 3:
            return "117", ""
        if is_photo(level):
            return "301", ""
        if ready := self.ready_for(level, self.guns.get):
            return ready[0], ""
        best = self.choose(level)
        if best is None:
            return None, "nothing"
        gun, steps, price = best
        if gun not in self.guns:
            if not self.buy_gun(gun, price):
                return None, "coins"
            self.spend_time(PURCHASE)
            self.own(gun, "bought")
        waits = False
        for part in steps:
            result = self.buy_step(gun, part, hurry=True)
            if result == "poor":
                return None, "timer" if waits else "coins"
            waits |= result == "timer"
        for part in PARTS:
            if (gun, part) in self.timers:
                self.buy_step(gun, part, hurry=True)
        return (gun, "") if is_enough(gun, stats(gun, self.guns[gun]), asked(level)) else (None, "timer")

    def invest(self, ahead):
        """Spends what is left on the levels to come, so that timers run overnight."""
        if self.next < 3:
            return
        saved = 0
        for level in range(self.next, min(300, self.next + ahead)):
            best = None if is_photo(level) or self.ready_for(level, self.with_timers) else self.choose(level)
            if best is None:
                continue
            gun, steps, price = best
            if gun not in self.guns:
                if GUNS[gun].chapter > self.chapter or self.items["Coin"] < price + saved \
                        or not self.buy_gun(gun, price):
                    saved += price
                    continue
                self.own(gun, "bought")
            for part in steps:
                at = self.guns[gun][PARTS.index(part)]
                if at < 5 and GUNS[gun].parts[part]["coinCost"][at] + saved > self.items["Coin"] \
                        or self.buy_step(gun, part) != "done":
                    break

    def treat(self, gun):
        """People raise what they hold when it looks cheap, needed or not."""
        if gun not in self.guns or gun == "101" and self.next > 24:
            return
        prices = [(GUNS[gun].parts[part]["coinCost"][level], part) for part, level in zip(PARTS, self.guns[gun])
                  if level < 5 and (gun, part) not in self.timers and GUNS[gun].parts[part]["coinCost"][level]]
        if prices and min(prices)[0] <= TREAT * self.items["Coin"]:
            self.buy_step(gun, min(prices)[1])

    def worn(self):
        """The healthiest piece of each kind."""
        return [max((piece for piece in self.gear if int(piece) // 100 == kind), key=self.health_of)
                for kind in range(4)]

    def health_of(self, piece, more=0):
        return float(GEAR[piece]["up_hp"].split("/")[self.gear[piece] + more])

    def health(self):
        return 100 + sum(int(self.health_of(piece)) for piece in self.worn())

    def dress(self, need):
        """Raises worn pieces until the health is there."""
        while self.health() < need:
            best = None
            for piece in self.worn():
                tokens = GEAR[piece]["cost_token"].split("/")
                if self.gear[piece] >= len(tokens):
                    continue
                gain = self.health_of(piece, 1) - self.health_of(piece)
                price = int(tokens[self.gear[piece]])
                if gain > 0 and (best is None or price / gain < best[0]):
                    best = price / gain, piece, price, int(GEAR[piece]["cost_Diamond"].split("/")[self.gear[piece]])
            if best is None or self.items["Token"] < best[2] or self.items["Diamond"] < best[3]:
                return False
            self.pay("Token", best[2])
            self.tokens_in_gear += best[2]
            self.pay("Diamond", best[3])
            self.gear[best[1]] += 1
            self.note("gear level " + best[1])
        return True
