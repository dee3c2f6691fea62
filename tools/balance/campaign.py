"""The campaign as the tables tell it: what levels ask, and what weapons can become.

Levels are counted from 0 to 299. The levels of a weapon's parts stand in the order of PARTS.
"""
import csv
import json
import re
from functools import lru_cache
from pathlib import Path

HERE = Path(__file__).parent
CONTENT = HERE.parent.parent / "content"
TABLES = CONTENT / "tables"
COMPILED = HERE.parent.parent / "build/release/generated/tables"  # says how near people stand, once it is built

PARTS = ("ammo", "body", "clip", "muzzle", "scope")
NEW = (0,) * len(PARTS)
FINISHED = (5,) * len(PARTS)
STATS = ("damage", "range", "zoomLevels", "clipSize")
ASKED = ("damage", "range", "maxZoom", "clipSize")
STEPS = STATS + ("coinCost", "diamondCost", "tokenCost", "waitTime", "accCost")
RAISED_BY = (("ammo", "body", "muzzle"), ("body", "muzzle"), ("scope",), ("clip",))


def read(folder, name):
    """A table is a file, a folder of files, or both."""
    rows = []
    for path in [*folder.glob(name + ".tsv"), *sorted(folder.glob(name + "/*.tsv"))]:
        with open(path, encoding="utf-8") as file:
            rows += csv.DictReader(file, delimiter="\t", quoting=csv.QUOTE_NONE)
    return rows


def read_manager(path):
    """Its authored values in the form of a table's cells: all are texts, and a list of records is rows."""
    def as_text(value):
        if isinstance(value, dict):
            return {name: as_text(each) for name, each in value.items()}
        return [as_text(each) for each in value] if isinstance(value, list) else str(value)
    components = json.loads(path.read_text(encoding="utf-8"))["components"]
    return as_text(next(each for each in components if each["type"] == path.stem))


def coins(mission):
    return int(mission["rewards"].split(",")[1])


def draw(rows, weight, rng):
    """One row, drawn by weight."""
    rest = rng.randrange(sum(int(row[weight]) for row in rows))
    for row in rows:
        rest -= int(row[weight])
        if rest < 0:
            return row


class Gun:
    def __init__(self, row):
        self.id, self.name, self.kind = row["id"], row["name"], row["weaponType"]
        self.chapter = int(row["level"])
        self.base = tuple(float(row[stat]) for stat in STATS)
        self.coins, self.diamonds = (int(price) for price in row["price"].split("/"))
        self.is_sold = row["use"] == "True" and row["festival"] == "0" and self.kind != "Camera"
        self.exempt = set(row["excludeProperty"].split("|"))
        self.parts = {part: dict.fromkeys(STEPS, (0.0,) * 5) for part in PARTS}  # one may lack a scope

    def add_part(self, row):
        for column in STEPS:
            if row[column]:
                self.parts[row["category"]][column] = tuple(float(x) for x in row[column].split("/"))


MANAGERS = {path.stem: read_manager(path) for path in sorted(CONTENT.glob("templates/managers/*.json"))}
VALUES = dict(field for manager in MANAGERS.values() for field in manager.items())
VALUES.update(MANAGERS["HostService"]["parameters"])
ITEMS = {row["id"]: int(row["initCount"]) for row in read(TABLES, "Item")}
MISSIONS = {row["id"]: row for row in read(TABLES, "Mission")}
STORY = [MISSIONS["Main_%02d_%02d" % (chapter, level)] for chapter in range(1, 11) for level in range(1, 31)]
LEVELS = {row["id"]: row for row in read(COMPILED if COMPILED.exists() else TABLES, "Level")}
GEAR = {row["id"]: row for row in read(TABLES, "Equipment")}
GUNS = {row["id"]: Gun(row) for row in read(TABLES, "Weapon")}
for upgrade in read(TABLES, "WeaponUpgrade"):
    if upgrade["category"] in PARTS:
        GUNS[upgrade["gunID"]].add_part(upgrade)


@lru_cache(None)
def stats(gun, parts):
    """Of a gun with such levels of its parts."""
    return tuple(base + sum(sum(GUNS[gun].parts[part][stat][:level]) for part, level in zip(PARTS, parts))
                 for stat, base in zip(STATS, GUNS[gun].base))


def hits(level):
    """That fell whoever has to fall, with the damage asked; none where no bullet can or may."""
    text = (CONTENT / "levels" / level.split("_")[1] / (level + ".level")).read_text(encoding="utf-8")
    targets = re.findall(r"^target .*", text, re.MULTILINE)
    bosses = [re.search(r"\bboss (\d+)", target) for target in targets
              if "by accident" not in target and not re.search(r"\bproof\b", target)]
    return min((int(boss[1]) if boss else 1 for boss in bosses), default=0 if targets else 1)


@lru_cache(None)
def asked(level):
    """Of damage, range and zoom. Nobody needs more rounds, and a boss may take half as many hits again."""
    damage, reach, zoom = (float(STORY[level][demand]) for demand in ASKED[:3])
    zoom = min(zoom, float(LEVELS[STORY[level]["level"]]["zoom"] or 0) or zoom)
    count = hits(STORY[level]["level"])
    return damage * count / max(1, count * 3 // 2), reach, zoom


def ways(need):
    """What does for such demands: with too little range a hit loses a fifth, and may still fell."""
    damage, reach, *others = need
    return (damage, reach, *others), (damage / .8, 0, *others)


def reaches(gun, have, need):
    return all(h >= n or str(i + 1) in GUNS[gun].exempt for i, (h, n) in enumerate(zip(have, need)))


def is_enough(gun, have, need):
    return any(reaches(gun, have, way) for way in ways(need))


@lru_cache(None)
def plan(gun, parts, need):
    """What brings a gun to the demands for the least: (coins, tokens, parts in their order). None when nothing does."""
    plans = [found for way in ways(need) if (found := plan_way(gun, parts, way))]
    return min(plans, default=None)


def plan_way(gun, parts, need):
    parts, steps, price, tokens = list(parts), [], 0, 0
    while not reaches(gun, stats(gun, tuple(parts)), need):
        have = stats(gun, tuple(parts))
        lacking = next(i for i in range(len(need)) if have[i] < need[i] and str(i + 1) not in GUNS[gun].exempt)
        best = None
        for part in RAISED_BY[lacking]:
            level, costs = parts[PARTS.index(part)], GUNS[gun].parts[part]
            if level < 5:
                worth = (costs[STATS[lacking]][level] + .01) / (costs["coinCost"][level] + costs["tokenCost"][level] + 1)
                best = max(best or (worth, part), (worth, part), key=lambda choice: choice[0])
        if best is None:
            return None
        part = best[1]
        price += GUNS[gun].parts[part]["coinCost"][parts[PARTS.index(part)]]
        tokens += GUNS[gun].parts[part]["tokenCost"][parts[PARTS.index(part)]]
        parts[PARTS.index(part)] += 1
        steps.append(part)
    return price, tokens, tuple(steps)


def fits(gun, level):
    wanted = STORY[level]["recomWeapon"]
    return not wanted or wanted == GUNS[gun].kind


def is_photo(level):
    return STORY[level]["recomWeapon"] == "Camera"


def shape(level):
    """What kind of weapon a level is made for."""
    row = STORY[level]
    if row["recomWeapon"] in ("Rpg", "Sling", "Camera"):
        return row["recomWeapon"]
    if LEVELS[row["level"]]["trialWeapon"]:
        return "loan"
    return {"700": "long", "450": "crowd", "620": "heavy"}.get(row["stability"], "square")
