"""What stands on several sheets."""
PAPER, SAND, STONE, IRON, GLASS = 'F3EADB', 'E2D3B8', 'CFC5BC', '2E3F52', '33476A'
TILE, BRICK, TEAL, BRASS, WOOD, ROYAL = 'D9663F', 'D64B3C', '188C84', 'F3BD3B', 'A8683A', '3F63BC'
LAMP, ROSE, SNOW, SEA = 'FED98C', 'F0708C', 'F6F9FD', '4FA6CF'
PLASTERS = ['F0DFC4', 'DE9C86', 'EDBE70', 'A3BED2', 'A9B893', 'F3EADB']


def windows(thing, width, front, rows, x=0, z=5, step=11):
    count = max(1, int(width // step))
    for row in range(rows):
        for i in range(count):
            glows = thing.sheet.dusk > 0.2 and thing.pick([True, True, False])
            thing.front(x + (i - (count - 1) / 2) * step, front, z + row * 13, 4.5, 7, LAMP if glows else GLASS, glows)


def house(thing, floors=1, width=26, wall=None, roof=TILE):
    height = 5 + 13 * floors
    thing.shade(width, 24, height + 6)
    thing.box(width, 24, height, wall or thing.pick(PLASTERS))
    windows(thing, width, 12, floors)
    thing.box(width + 5, 29, 11, roof, z=height, taper=thing.pick([(1, 0), (0.45, 0), (0, 1)]))


def town_house(thing):
    house(thing, thing.pick([2, 2, 3]), thing.pick([36, 46]))


def tree(thing, colour=None):
    thing.shade(12, 12, 18)
    thing.front(0, 0, 0, 3, 8, '6E4A34')
    thing.lathe([(5, 6), (11, 13), (9, 21), (3, 26)], colour or thing.pick(['7FA83C', '6A9A3C']), sides=5)


def fir(thing, top='4C8A62'):
    thing.shade(9, 9, 24)
    thing.lathe([(11, 2), (4, 17)], '3F7A5A', sides=5)
    thing.lathe([(8, 14), (0, 33)], top, sides=5)


def cypress(thing):
    thing.shade(6, 6, 30)
    thing.lathe([(3, 0), (6, 10), (0, 40)], '3F7050', sides=5)


def palm(thing):
    thing.shade(5, 5, 26)
    thing.rod((0, 0), (3, 34), 3, WOOD)
    for x, z, colour in ((-17, 27, '4C8A62'), (22, 26, '3F7A5A'), (-12, 42, '7FA83C'), (18, 42, '5F8A38'), (2, 47, '7FA83C')):
        thing.face([(3, 0, 31), (x, 0, z), ((x + 3) / 2, 0, z / 2 + 22)], colour)


def rock(thing, colour='A69C97'):
    thing.lathe([(13, 0), (9, 9), (3, 13)], colour, sides=5, turn=thing.x)


def mountain(thing, colour='9AA6B5', cap=SNOW):
    thing.lathe([(130, 0), (54, 78)], colour, sides=7, turn=thing.x)
    thing.lathe([(54, 78), (0, 140)], cap, sides=7, turn=thing.x)


def boat(thing, sail=True):
    thing.box(30, 8, 7, thing.pick([BRICK, TEAL, PAPER, ROYAL]), taper=(1.35, 1.4))
    thing.box(34, 7, 0.1, 'C2AC90', z=7)
    if sail:
        thing.face([(-1, 0, 10), (-1, 0, 44), (-20, 0, 10)], 'FFF6E4')
        thing.face([(2, 0, 10), (2, 0, 38), (17, 0, 10)], SAND)
    else:
        thing.box(11, 7, 9, PAPER, x=-5, z=7)


def ship(thing, paint=TEAL):
    thing.box(140, 26, 18, paint, taper=(1.2, 1.2))
    thing.box(160, 27, 1, SAND, z=18)
    for width, z in ((112, 19), (76, 33)):
        thing.box(width, 22, 14, PAPER, x=-8, z=z)
        windows(thing, width, 11, 1, x=-8, z=z + 4)
    thing.lathe([(8, 0), (7, 18)], BRICK, x=-16, z=47)
    thing.lathe([(7, 0), (7, 5)], IRON, x=-16, z=65)


def stall(thing):
    thing.shade(24, 16, 14)
    thing.box(20, 12, 8, WOOD)
    colour = thing.pick([BRICK, TEAL, BRASS])
    for i in range(5):
        thing.box(5.5, 20, 6, PAPER if i % 2 else colour, x=i * 5.5 - 11, z=14, taper=(1, 0))


def car(thing, colour=None):
    thing.shade(26, 12, 8)
    thing.box(28, 12, 6, colour or thing.pick([BRICK, TEAL, PAPER, BRASS]), z=2)
    thing.box(16, 11, 6, '5C9CC4', x=-1, z=8, taper=(0.7, 0.9))
    for x in (-8, 8):
        thing.disc(x, 6, 2, 3.2, IRON, 6)


def fountain(thing):
    thing.lathe([(26, 0), (26, 5)], STONE, sides=10)
    thing.lathe([(22, 5), (22, 5.1)], '86CBE6', sides=10)
    thing.lathe([(3, 5), (3, 16), (11, 20)], STONE)
    thing.lathe([(2, 20), (6, 31), (0, 36)], 'C9ECF8', sides=5)


def colonnade(thing, width, height, x=0, y=0, wall=PAPER):
    """A front of columns under a gable."""
    thing.box(width, 16, height, 'A69C97', x=x, y=y)
    for i in range(6):
        thing.box(5, 4, height, wall, x=x + (i - 2.5) * (width - 6) / 5, y=y + 9)
    thing.box(width + 8, 26, 4, wall, x=x, y=y, z=height)
    thing.box(width + 8, 26, 15, wall, x=x, y=y, z=height + 4, taper=(0, 1))


def lamp(thing):
    thing.sheet.oval(thing.x, thing.y, 30, LAMP, 0.12, glows=True)
    thing.front(0, 0, 0, 2, 24, IRON)
    thing.disc(0, 0, 26, 4, LAMP, 6, True)
