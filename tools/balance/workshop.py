"""How a player gets stronger: buys weapons, raises their parts, dresses."""
from campaign import GEAR, GUNS, NEW, PARTS, asked, fits, is_enough, is_photo, plan, shape, stats
from purse import Purse

TOKEN = 60  # coins that a token feels like
STEP, PURCHASE = .12, .4  # minutes in the menus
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

    def choose(self, level, may_reload=True):
        """What a sensible player takes to a level, cheap now and useful for a while: (gun, steps, price)."""
        ahead = [i for i in range(level, min(300, level + 45)) if shape(i) == shape(level)][-1]
        best = None
        for ident, gun in GUNS.items():
            if gun.chapter > level // 30 + 1 or not fits(ident, level) or not self.can_have(gun):
                continue
            now = plan(ident, self.with_timers(ident), asked(level), may_reload and ident in self.guns)
            if now is None:
                continue
            later = plan(ident, self.with_timers(ident), asked(ahead))
            price = 0 if ident in self.guns else gun.coins or gun.diamonds * 100
            score = price + now[0] + now[1] * TOKEN
            score += .35 * (later[0] + later[1] * TOKEN) if later else .35 * gun.coins * 8 + 3000
            if best is None or score < best[0]:
                best = score, ident, now[2], price
        return best and best[1:]

    def has_for(self, level, levels_of):
        """Guns that lack nothing there; and those that are enough, with a reload."""
        fitting = [gun for gun in self.guns if GUNS[gun].chapter <= level // 30 + 1 and fits(gun, level)
                   and is_enough(gun, stats(gun, levels_of(gun)), asked(level), may_reload=True)]
        return [gun for gun in fitting if is_enough(gun, stats(gun, levels_of(gun)), asked(level))], fitting

    def prepare(self, level):
        """Brings a gun up to a level: (gun, "") or (None, what is lacking)."""
        if level < 3:
            return "117", ""
        if is_photo(level):
            return "301", ""
        whole, fitting = self.has_for(level, self.guns.get)
        if ready := whole or fitting:
            return min(ready, key=lambda gun: stats(gun, self.guns[gun])[0]), ""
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
        return (gun, "") if is_enough(gun, stats(gun, self.guns[gun]), asked(level), True) else (None, "timer")

    def invest(self, ahead):
        """Spends what is left on the levels to come, so that timers run overnight."""
        if self.next < 3:
            return
        saved = 0
        for level in range(self.next, min(300, self.next + ahead)):
            whole, fitting = self.has_for(level, self.with_timers)
            best = None if is_photo(level) or whole else self.choose(level, may_reload=not fitting)
            if best is None:
                continue
            gun, steps, price = best
            if fitting and price > TREAT * self.items["Coin"]:  # nobody needs it for the sake of a reload
                continue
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
