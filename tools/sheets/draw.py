#!/usr/bin/env python3
"""Draws the ten sheets of the map into content/art/map/. Run it after a change here, and commit what it writes.

The levels cover the sheet from y = 260 to 530, so each place shows what it is known by above them, in the middle.
"""
import math
from pathlib import Path

from relief import HEIGHT, WIDTH, Sheet
from things import *

GRASS, MEADOW, PAVING, ROAD = '9DBB62', 'B7C473', 'E6D2B6', 'A6A3AE'


def wave(x, height=14, length=130):
    return height * math.sin(x / length) + height / 2 * math.sin(x / length * 2.7)


def land(sheet, colour_at, sea=SEA):
    sheet.plane([(0, 0), (WIDTH, 0), (WIDTH, HEIGHT), (0, HEIGHT)], sea)
    sheet.facets(lambda x, y: colour_at(x, y) or sea)


def band(sheet, top, bottom, colour, left=-10, right=WIDTH + 10):
    sheet.plane([(left, top), (right, top), (right, bottom), (left, bottom)], colour)


def off_road(x, y):
    """Between the rows of levels, or beside them."""
    return not (95 < x < 1185) or y < 250 or y > 545 or 336 < y < 362 or 438 < y < 464


def square(sheet):
    land(sheet, lambda x, y: y > 120 + wave(x) and (PAVING if abs(x - 640) < 600 + wave(y, 20, 50) and y > 160 else GRASS))
    for radius, colour in ((330, 'D9C2A0'), (300, PAVING), (170, 'D9C2A0'), (150, 'EBDAC0')):
        sheet.oval(640, 392, radius, colour, sides=16, slant=0.42)
    tower = sheet.at(640, 250, 36)
    tower.shade(40, 40, 150)
    tower.box(42, 40, 104, STONE)
    tower.front(0, 20, 0, 14, 22, '6B452E')
    windows(tower, 22, 20, 3, z=38)
    tower.box(50, 46, 40, PAPER, z=90)
    tower.disc(0, 23, 110, 16, IRON, 12)
    tower.disc(0, 23, 110, 13, 'FFF6E4', 12)
    tower.rod((0, 110), (0, 121), 2.5, IRON, 23)
    tower.rod((0, 110), (7, 106), 2.5, IRON, 23)
    tower.box(58, 54, 40, TEAL, z=130, taper=(0, 0))
    fountain(sheet.at(640, 352, 34))
    for y, shift in ((176, 0), (208, 24), (246, 8)):
        for x in range(shift, WIDTH + 30, 50):
            if abs(x - 640) > (50 if y > 200 else 0) and sheet.random.random() < 0.86:
                town_house(sheet.at(x, y + round(wave(x, 5)), 22))
    sheet.scatter(26, town_house, lambda x, y: y > 280 and (abs(x - 640) > 585 or y > 600), 24)
    sheet.scatter(12, stall, lambda x, y: 300 < y < 470 and off_road(x, y), 30)
    sheet.scatter(36, tree, lambda x, y: y > 260 and off_road(x, y))
    sheet.scatter(5, boat, lambda x, y: 50 < y < 105, 40)


def crane(thing, colour):
    thing.shade(40, 16, 70)
    for start, end in (((-20, 0), (-8, 62)), ((20, 0), (8, 62)), ((-17, 14), (12, 42)), ((17, 14), (-12, 42))):
        thing.rod(start, end, 4.5, colour)
    thing.rod((-30, 78), (78, 118), 6, colour)
    thing.rod((-8, 112), (78, 118), 1.5, IRON)
    thing.rod((-8, 112), (-4, 78), 4, colour)
    thing.rod((74, 116), (74, 76), 1.5, IRON)
    thing.box(30, 20, 22, colour, z=62)
    thing.front(5, 10, 70, 13, 9, GLASS)
    thing.box(26, 13, 13, BRICK, x=74, z=62)


def containers(thing):
    thing.shade(38, 16, 20)
    for level in range(thing.pick([1, 1, 2])):
        thing.box(38, 16, 13, thing.pick([BRICK, TEAL, ROYAL, BRASS]), x=level * 4, z=level * 13)


def harbour(sheet):
    land(sheet, lambda x, y: None)
    for left, right, top, bottom in ((-10, 120, 250, 730), (-10, 1185, 250, 312), (90, 1185, 366, 414), (-10, 1290, 468, 730)):
        band(sheet, bottom, bottom + 13, '3C84AB', left, right + 5)
        band(sheet, bottom, bottom + 8, '8E8690', left, right)
        band(sheet, top, bottom, 'D5CBBE', left, right)
    band(sheet, 240, 480, 'D5CBBE', -10, 120)
    band(sheet, 400, 480, 'D5CBBE', 1100, 1185)
    band(sheet, 536, 566, ROAD)
    for x, colour in ((300, BRASS), (560, BRASS), (800, BRICK), (1010, BRASS)):
        crane(sheet.at(x, 262, 30, 1.15), colour)
    ship(sheet.at(700, 196, 90, 1.25))
    ship(sheet.at(150, 222, 80, 0.8), ROYAL)
    sheet.scatter(22, containers, lambda x, y: 254 < y < 266 or y > 590 or x < 80 and y > 270, 24)
    sheet.scatter(13, lambda thing: boat(thing, False), lambda x, y: x > 170 and (340 < y < 354 or 442 < y < 456) and x < 1060, 44)
    sheet.scatter(12, boat, lambda x, y: 60 < y < 235 or x > 1215 and y < 450, 40)
    sheet.scatter(5, car, lambda x, y: 544 < y < 556, 50)


def line(sheet):
    gorge = lambda x, y: abs(x - 700 - wave(y, 26, 70) + max(0, y - 250) * 0.25)
    land(sheet, lambda x, y: gorge(x, y) > 38 and (SAND if gorge(x, y) < 70 else 'D9BC74' if y > 300 + wave(x, 40) else MEADOW))
    for x, y, scale in ((60, 225, 1.3), (260, 130, 1), (480, 110, 0.8), (900, 120, 0.9), (1100, 130, 1), (1250, 228, 1.2)):
        mountain(sheet.at(x, y, 110 * scale, scale), 'B7A385', 'A9B57A')
    bridge = sheet.at(640, 250, 0)
    for x in range(-520, 540, 52):
        bridge.box(13, 16, 52, 'C9A58A', x=x)
        bridge.face([(x - 26, 8, 54), (x - 26, 8, 46), (x - 14, 8, 42), (x - 6, 8, 30), (x + 6, 8, 30), (x + 14, 8, 42),
                     (x + 26, 8, 46), (x + 26, 8, 54)], 'B08E78')
    bridge.box(1100, 22, 6, STONE, z=52)
    bridge.box(1100, 9, 1, IRON, z=58)
    for x in range(-250, 60, 84):
        bridge.box(78, 16, 24, TEAL if x % 168 == 86 else BRICK, x=x, z=64)
        bridge.box(80, 19, 5, PAPER, x=x, z=88, taper=(0.96, 0.4))
        for i in range(5):
            bridge.front(x - 28 + i * 14, 8, 74, 9, 9, LAMP)
    bridge.box(28, 18, 36, IRON, x=62, z=64)
    bridge.front(62, 9, 84, 14, 10, LAMP)
    bridge.box(52, 16, 22, IRON, x=102, z=64)
    bridge.box(88, 19, 4, BRICK, x=90, z=63)
    bridge.lathe([(4, 0), (7, 18)], IRON, x=116, z=86)
    for x in [x + side for x in range(-250, 60, 84) for side in (-24, 24)] + [62, 84, 106]:
        bridge.disc(x, 10, 62, 6, '131C27', 8)
    for i in range(5):
        bridge.disc(112 - i * 27, 0, 114 + 13 * i ** 0.6, 8 + i * 2.5, 'FFF6E4', 7)
    for x in range(0, WIDTH, 14):
        sheet.ribbon([(x, 536), (x - 3, 552)], 5, WOOD)
    for y in (540, 548):
        band(sheet, y, y + 2, IRON)
    dry = lambda x, y: gorge(x, y) > 85 and off_road(x, y) and not 525 < y < 580 and not 170 < y < 262
    sheet.scatter(9, house, dry, 26)
    sheet.scatter(70, tree, dry)


def vineyards(sheet):
    land(sheet, lambda x, y: y > 40 + wave(x) and ('A9B57A' if y < 200 + wave(x, 22) else 'D8B986'))
    for row, y in enumerate(range(268, 730, 17)):
        for plot in range(7):
            left = plot * 196 - 30 - row * 4
            vines = [(x, y + wave(x + plot * 70, 8, 80)) for x in range(left, left + 180, 29)]
            sheet.ribbon([(x, y + 4) for x, y in vines], 6, 'A8946E')
            sheet.ribbon(vines, 8, ['6F9A3E', '8FAE48', '8C5E80'][(plot + row // 6) % 3])
    for x, y, scale in ((130, 180, 1.2), (380, 140, 1), (930, 150, 1.1), (1170, 190, 1.2)):
        sheet.at(x, y, 60).lathe([(170 * scale, 0), (110 * scale, 32), (40, 52)], '93AD5C', sides=9, turn=x)
    villa = sheet.at(640, 222, 100, 1.3)
    villa.shade(130, 40, 50)
    villa.box(30, 30, 78, 'F0DFC4', x=-52)
    windows(villa, 22, 15, 5, x=-52)
    villa.box(38, 38, 16, TILE, x=-52, z=78, taper=(0, 0))
    villa.box(104, 40, 42, 'EDBE70', x=15)
    windows(villa, 100, 20, 3, x=15, z=4, step=14)
    villa.box(112, 48, 16, TILE, x=15, z=42, taper=(0.7, 0))
    for x, y in ((800, 240), (862, 250), (470, 246)):
        tent = sheet.at(x, y, 30)
        tent.shade(40, 30, 24)
        tent.lathe([(24, 0), (24, 15)], PAPER)
        tent.lathe([(28, 15), (8, 28), (0, 42)], 'FFFBF0')
        tent.face([(0, 0, 42), (0, 0, 52), (13, 0, 47)], ROSE)
    for x in range(20, WIDTH, 34):
        if not 430 < x < 900:
            cypress(sheet.at(x, 246 + round(wave(x, 6)), 10))
    sheet.scatter(7, house, lambda x, y: 190 < y < 230, 30)


def snow_side(sheet):
    land(sheet, lambda x, y: 'E9F0F8' if y > 90 else '9CC4DE', 'E9F0F8')
    sheet.oval(700, 400, 330, 'C3DDEE', sides=11, slant=0.3)
    sheet.oval(706, 402, 290, 'A2D0E8', sides=9, slant=0.28)
    sheet.ribbon([(520, 380), (610, 352), (680, 420), (790, 440), (880, 400)], 2, SNOW)
    for x, y, scale in ((60, 190, 1.2), (270, 170, 1.1), (470, 195, 0.9), (660, 180, 1.25), (880, 185, 1), (1080, 170, 1.1), (1260, 200, 1.2)):
        mountain(sheet.at(x, y, 85, scale))
    lift = sheet.at(400, 258)
    lift.rod((0, 52), (520, 150), 2, IRON)
    for x in (0, 260, 520):
        lift.rod((x, x * 0.09), (x, 56 + x * 0.188), 5, IRON)
        lift.rod((x - 13, 53 + x * 0.188), (x + 13, 58 + x * 0.188), 4, IRON)
    for x in (80, 190, 340, 450):
        lift.rod((x, 52 + x * 0.188), (x, 38 + x * 0.188), 2, IRON)
        lift.box(26, 16, 21, BRICK, x=x, z=17 + x * 0.188)
        lift.front(x, 8, 27 + x * 0.188, 20, 8, 'C9ECF8')
    shore = lambda x, y: y > 225 and off_road(x, y) and math.hypot(x - 700, (y - 400) / 0.3) > 350
    sheet.scatter(14, lambda thing: house(thing, 1, 36, WOOD, SNOW), shore, 28)
    sheet.scatter(120, lambda thing: fir(thing, thing.pick([SNOW, '4C8A62'])), shore, 11)


def casino(sheet):
    sheet.dusk = 0.56
    land(sheet, lambda x, y: y > 150 + wave(x) and GRASS)
    sheet.oval(470, 60, 26, 'FFF4CF', glows=True, slant=1)
    for top, inset in ((232, 200), (346, 110), (448, 50)):
        band(sheet, top, top + 104, 'EBD3C8', inset, WIDTH - inset)
        band(sheet, top + 92, top + 104, '8E7C8C', inset, WIDTH - inset)
        for x in range(inset, WIDTH - inset + 1, 20):
            sheet.oval(x, top + 92 + 3 * (x // 20 % 2), 2.6, [LAMP, ROSE, '5CC8BE'][x // 20 % 3], sides=4, glows=True, slant=1)
    band(sheet, 240, 720, 'E0485A', 612, 668)
    for x in (390, 890):
        sheet.oval(x, 452, 86, '4FC8D0', sides=8, glows=True, slant=0.2)
    hall = sheet.at(640, 240, 190)
    hall.box(340, 44, 52, PAPER)
    windows(hall, 330, 22, 3, step=15, z=7)
    hall.front(0, 22, 48, 340, 4, ROSE, True)
    for x in (-150, 150):
        hall.lathe([(22, 0), (22, 12), (14, 28), (0, 38)], BRASS, x=x, z=52)
    hall.box(110, 56, 76, PAPER)
    hall.front(0, 28, 0, 44, 34, LAMP, True)
    hall.front(0, 28, 44, 96, 5, '5CC8BE', True)
    hall.disc(0, 28, 112, 52, LAMP, 16, True)
    for i in range(16):
        rim = [(46 * math.cos(k * math.tau / 16), 28, 112 + 46 * math.sin(k * math.tau / 16)) for k in (i, i + 1)]
        hall.face([(0, 28, 112)] + rim, 'E0485A' if i % 2 else '1D2938', True)
    hall.disc(0, 28, 112, 22, 'F3BD3B', 8, True)
    for side in (-1, 1):
        sheet.plane([(640 + side * 150, 170), (640 + side * 260, -10), (640 + side * 380, -10)], LAMP, 0.16, True)
    sheet.scatter(18, lamp, lambda x, y: y > 230 and off_road(x, y), 40)
    sheet.scatter(46, palm, lambda x, y: y > 190 and off_road(x, y), 18)
    ship(sheet.at(230, 150, 0, 0.7), PAPER)


def false_front(thing):
    thing.shade(44, 4, 50)
    thing.rod((18, 40), (42, 0), 2.5, WOOD, -8)
    colour = thing.pick(PLASTERS + [WOOD, BRICK])
    thing.box(46, 3, 44, colour)
    thing.box(24, 3, 10, colour, z=44)
    windows(thing, 40, 2, 1, z=28, step=13)
    thing.front(0, 2, 0, 12, 18, '6B452E')


def floodlight(thing):
    thing.face([(4, 0, 30), (70, 0, 62), (78, 0, 26)], 'FFF4CF', True, 0.4)
    for foot in (-8, 0, 8):
        thing.rod((foot, 0), (0, 26), 2, IRON)
    thing.rod((-7, 28), (7, 32), 11, IRON)


def film_lot(sheet):
    land(sheet, lambda x, y: 'C9A273' if y < 130 + wave(x) else 'E3C08C' if x < 760 + wave(y, 40, 60) else 'B9B4B8')
    for x, y in ((150, 190), (900, 186), (1080, 200)):
        stage = sheet.at(x, y, 90)
        stage.shade(140, 70, 56)
        stage.box(140, 70, 46, SAND)
        stage.box(146, 74, 18, 'A3BED2', z=46, taper=(0.4, 1))
        stage.front(0, 35, 0, 56, 34, IRON)
    sky = sheet.at(480, 200, 90)
    sky.box(170, 4, 84, '86CBE6')
    sky.disc(40, 3, 56, 14, BRASS)
    sky.face([(-85, 3, 0), (-40, 3, 50), (-6, 3, 18), (24, 3, 36), (85, 3, 0)], 'C4683A')
    camera = sheet.at(690, 246, 60, 1.25)
    camera.shade(50, 20, 80)
    for foot in (-26, 0, 26):
        camera.rod((foot, 0), (0, 52), 4, WOOD)
    for x in (-17, 19):
        camera.disc(x, 0, 105, 20, IRON, 12)
        for i in range(5):
            camera.disc(x + 11 * math.cos(i * math.tau / 5), 0, 105 + 11 * math.sin(i * math.tau / 5), 4.2, SAND, 6)
    camera.box(58, 20, 32, '4C586C', z=50)
    camera.face([(30, 0, 60), (54, 0, 51), (54, 0, 83), (30, 0, 73)], IRON)
    camera.disc(-14, 10, 66, 5, BRICK)
    for x in range(40, 620, 58):
        false_front(sheet.at(x, 256, 24))
    sheet.scatter(12, floodlight, lambda x, y: y > 240 and off_road(x, y), 44)
    sheet.scatter(9, car, lambda x, y: x > 800 and y > 230 and off_road(x, y), 26)
    sheet.scatter(10, false_front, lambda x, y: y > 600 or y > 300 and abs(x - 640) > 590, 30)
    sheet.scatter(20, palm, lambda x, y: y > 100 and off_road(x, y), 22)


def pylon(thing):
    for side in (-1, 1):
        thing.rod((side * 11, 0), (0, 66), 2.5, IRON)
        thing.rod((side * 10, 4), (-side * 6, 28), 1.5, IRON)
    for z, reach in ((42, 20), (54, 14)):
        thing.rod((-reach, z), (reach, z), 2.5, IRON)


def dam(sheet):
    river = lambda x, y: abs(x - 640 - wave(y - 260, 36, 60)) - (330 if y < 150 else 44)
    land(sheet, lambda x, y: river(x, y) > 0 and ('A9A6A4' if y < 250 or river(x, y) < 40 else '7FA070'), '3FA3B5')
    for x, y, scale in ((30, 190, 1.3), (270, 215, 1.15), (1010, 215, 1.15), (1250, 190, 1.3)):
        mountain(sheet.at(x, y, 100, scale), '8E949E', 'B4B4B4')
    wall = sheet.at(640, 212, 0)
    bend = lambda x: -30 + x * x / 1900
    for x in range(-320, 320, 40):
        (a, b), foot = (x, x + 40), 0.84
        colour = ['D5D0CA', 'C8C3C0'][x // 40 % 2]
        wall.face([(a, bend(a), 66), (b, bend(b), 66), (b * foot + 14, 66 + bend(b) / 4, 0), (a * foot + 14, 66 + bend(a) / 4, 0)], colour)
        wall.face([(a, bend(a), 66), (b, bend(b), 66), (b, bend(b) - 18, 66), (a, bend(a) - 18, 66)], PAPER)
    for x in (-60, 0, 60):
        wall.face([(x - 13, -28, 58), (x + 13, -28, 58), (x + 30, 66, 0), (x - 4, 66, 0)], 'A9E0F0')
        wall.face([(x - 4, -28, 58), (x + 3, -28, 58), (x + 18, 66, 0), (x + 8, 66, 0)], SNOW)
        for i in range(3):
            wall.disc(x - 4 + i * 17, 70, 2, 12, SNOW, 7)
    for x in (-150, -90, 90, 150):
        wall.box(22, 20, 30, STONE, x=x, y=bend(x) - 8, z=66)
        wall.box(28, 26, 10, TEAL, x=x, y=bend(x) - 8, z=96, taper=(0, 0))
    sheet.taken += [(x, 220, 70) for x in range(340, 960, 80)]
    bank = lambda x, y: y > 240 and river(x, y) > 50 and off_road(x, y)
    sheet.scatter(9, pylon, bank, 50)
    sheet.scatter(110, fir, bank, 12)


def ministry(thing):
    thing.shade(92, 36, 50)
    thing.box(92, 36, 46, thing.pick([PAPER, SAND, STONE]))
    windows(thing, 88, 18, 3, step=13)
    thing.box(96, 40, 12, '66778E', z=46, taper=(0.85, 0.4))


def capital(sheet):
    land(sheet, lambda x, y: 'D8D2CC')
    for top in (272, 374, 476):
        band(sheet, top - 6, top + 42, ROAD)
        for left in range(-50, WIDTH, 240):
            band(sheet, top + 52, top + 88, '8DB560', left, left + 180)
    band(sheet, 240, 720, ROAD, 604, 676)
    palace = sheet.at(640, 238, 170)
    palace.shade(300, 50, 60)
    palace.box(300, 46, 48, PAPER)
    windows(palace, 290, 23, 3, step=14)
    palace.box(304, 50, 8, '66778E', z=48, taper=(0.96, 0.6))
    palace.lathe([(42, 0), (42, 30)], PAPER, z=52, sides=12)
    palace.lathe([(45, 0), (40, 20), (26, 38), (7, 47)], '5FB0A0', z=82, sides=12)
    palace.lathe([(6, 0), (6, 10), (0, 26)], BRASS, z=129)
    colonnade(palace, 92, 48, y=30)
    for y in (90, 160, 240):
        for x in range(50 - y % 3 * 25, WIDTH + 40, 112):
            if y < 200 or abs(x - 640) > 200:
                ministry(sheet.at(x, y, 44))
    for x, y, colour in ((440, 262, BRICK), (830, 258, BRASS), (250, 262, ROYAL), (1010, 262, ROSE)):
        balloon = sheet.at(x, y)
        balloon.rod((0, 0), (4, 70), 1, IRON)
        balloon.lathe([(3, 0), (17, 14), (19, 26), (12, 38), (3, 42)], colour, x=4, z=66)
    for y in (338, 350, 362, 440, 452, 464):
        for x in range(616, 670, 12):
            guard = sheet.at(x, y, 10)
            guard.front(0, 0, 0, 6, 9, BRICK)
            guard.front(0, 0, 9, 5, 5, IRON)
    for y in (354, 456, 558):
        for left in range(-50, WIDTH, 240):
            for x in (20, 90, 160):
                tree(sheet.at(left + x, y, 0, 0.85))


def lighthouse(sheet):
    sheet.dusk = 0.16
    inland = lambda x, y: min(y - 205 - abs(x - 660) ** 1.5 / 330 + wave(x, 8), 1235 - x + wave(y, 16, 40))
    land(sheet, lambda x, y: inland(x, y) > -24 and ('A9D6E4' if inland(x, y) < 0 else 'A69C97' if inland(x, y) < 40 else
                                                     '9AA86A' if y < 430 + wave(x, 40) else 'A48CA0'), '3C7FAE')
    for i, colour in enumerate(('F7C890', 'F2AE88', 'C9949C')):
        band(sheet, 60 - i * 22, 84 - i * 22, colour)
    band(sheet, 0, 18, '8C82A8')
    sheet.plane([(440 + 40 * math.cos(i * math.pi / 6), 84 - 40 * math.sin(i * math.pi / 6)) for i in range(7)], 'FFE3A0', glows=True)
    for i in range(5):
        sheet.oval(440, 96 + i * 15, 52 - i * 8, 'FFD29A', 0.7, 4, True, 0.08)
    tower = sheet.at(680, 250, 50)
    tower.shade(36, 36, 150)
    tower.lathe([(52, 0), (38, 14)], 'A69C97', sides=7)
    for i in range(5):
        tower.lathe([(25 - i * 2, 0), (23 - i * 2, 22)], BRICK if i % 2 else PAPER, z=12 + i * 22, sides=10)
    tower.lathe([(16, 0), (23, 6)], IRON, z=122, sides=10)
    for side in (-1, 1):
        tower.face([(0, 0, 138), (side * 620, 0, 180 - side * 30), (side * 620, 0, 90 - side * 30)], 'FFF4CF', True, 0.3)
    tower.front(0, 0, 126, 24, 22, LAMP, True)
    tower.lathe([(17, 0), (0, 18)], BRICK, z=150, sides=10)
    house(sheet.at(596, 254, 30, 1.2), 1, 46, PAPER, BRICK)
    boat(sheet.at(250, 210, 30))
    sheet.scatter(16, rock, lambda x, y: y > 150 and -90 < inland(x, y) < -20, 18)
    sheet.scatter(44, rock, lambda x, y: inland(x, y) > 10 and off_road(x, y), 20)


if __name__ == '__main__':
    folder = Path(__file__).parents[2] / 'content/art/map'
    places = square, harbour, line, vineyards, snow_side, casino, film_lot, dam, capital, lighthouse
    for number, place in enumerate(places, 1):
        drawn = Sheet(number)
        place(drawn)
        (folder / ('sheet_%d.svg' % number)).write_text(drawn.svg())
