"""A toy landscape seen from the south and from above, as flat SVG faces.

x runs to the right and y down the sheet, in points; z is up. Warm light comes from the upper left.
"""
import math
import random

WIDTH, HEIGHT = 1280, 720
SLANT = 0.62  # a step to the south is drawn this long
SKEW = 0.22  # and leans to the left, so that bodies show a side
LIGHT = (-0.62, 0.30, 0.72)


def rgb(colour):
    return [int(colour[i:i + 2], 16) for i in (0, 2, 4)]


def mix(colour, other, share):
    return ''.join('%02X' % round(a + (b - a) * share) for a, b in zip(rgb(colour), rgb(other)))


def lit(colour, light):
    return mix(colour, 'FFEFC9', (light - 0.7) * 0.9) if light > 0.7 else mix(colour, '16244A', (0.7 - light) * 0.36)


def normal_of(corners):
    total = [0.0, 0.0, 0.0]
    for a, b in zip(corners, corners[1:] + corners[:1]):
        for i in range(3):
            total[i] += (a[i - 2] - b[i - 2]) * (a[i - 1] + b[i - 1])
    length = math.hypot(*total) or 1
    return [part / length for part in total]


class Sheet:
    def __init__(self, seed, dusk=0.0):
        self.random = random.Random(seed)
        self.dusk = dusk  # how much of all colour has gone to the night
        self.flat, self.things, self.taken = [], [], []

    def path(self, points, colour, alpha=1, glows=False):
        colour = colour if glows else mix(colour, '141C48', self.dusk)
        opacity = '' if alpha == 1 else ' fill-opacity="%g"' % alpha
        corners = ' '.join(('%.1f,%.1f' % point).replace('.0', '') for point in points)
        return '<path fill="#%s"%s d="M%sZ"/>' % (colour, opacity, corners)

    def plane(self, points, colour, alpha=1, glows=False):
        self.flat.append(self.path(points, colour, alpha, glows))

    def facets(self, colour_at, step=58):
        """The ground, in triangles that overlap a little: no seam shows between them."""
        spread = self.random.uniform
        grid = [[(round(x + spread(-17, 17)), round(y + spread(-11, 11))) for x in range(-40, WIDTH + 100, step)]
                for y in range(-30, HEIGHT + 70, round(step * SLANT))]
        for upper, lower in zip(grid, grid[1:]):
            for a, b, c, d in zip(upper, upper[1:], lower[1:], lower):
                for triangle in ((a, b, c), (a, c, d)):
                    x, y = (sum(values) / 3 for values in zip(*triangle))
                    if colour := colour_at(x, y):
                        grown = [(round(px + (px - x) * 0.08), round(py + (py - y) * 0.08)) for px, py in triangle]
                        self.plane(grown, lit(colour, spread(0.6, 0.8)))

    def ribbon(self, points, width, colour):
        for (ax, ay), (bx, by) in zip(points, points[1:]):
            length = math.hypot(bx - ax, by - ay)
            ux, uy = (bx - ax) / length, (by - ay) / length
            nx, ny = -uy * width / 2, ux * width / 2
            self.plane([(ax + nx - ux, ay + ny - uy), (bx + nx + ux, by + ny + uy), (bx - nx + ux, by - ny + uy),
                        (ax - nx - ux, ay - ny - uy)], colour)

    def oval(self, x, y, radius, colour, alpha=1, sides=12, glows=False, slant=SLANT):
        self.plane([(x + radius * math.cos(i * math.tau / sides), y + slant * radius * math.sin(i * math.tau / sides))
                    for i in range(sides)], colour, alpha, glows)

    def at(self, x, y, room=0, scale=1.0):
        """Something that stands here, and keeps `room` points around it free of what is scattered."""
        if room:
            self.taken.append((x, y, room))
        self.things.append(Thing(self, x, y, scale))
        return self.things[-1]

    def scatter(self, count, make, where=lambda x, y: True, room=16):
        for _ in range(count * 30):
            x, y = self.random.randrange(WIDTH), self.random.randrange(HEIGHT + 20)
            if where(x, y) and all(math.hypot(x - a, (y - b) / SLANT) > room + r for a, b, r in self.taken):
                make(self.at(x, y, room, self.random.uniform(0.8, 1.15)))
                if (count := count - 1) == 0:
                    return

    def svg(self):
        things = sorted(self.things, key=lambda thing: thing.y)
        lines = self.flat + [line for thing in things for line in thing.shadows]
        lines += [line for thing in things for line in thing.faces]
        head = '<svg xmlns="http://www.w3.org/2000/svg" width="%d" height="%d" viewBox="0 0 %d %d">'
        return '\n'.join([head % (WIDTH, HEIGHT, WIDTH, HEIGHT)] + lines + ['</svg>\n'])


class Thing:
    """Bodies around one foot. They are painted in the order in which they are named."""

    def __init__(self, sheet, x, y, scale):
        self.sheet, self.x, self.y, self.scale = sheet, x, y, scale
        self.faces, self.shadows = [], []
        self.pick = sheet.random.choice

    def seen(self, x, y, z):
        return self.x + (x - y * SKEW) * self.scale, self.y + (y * SLANT - z) * self.scale

    def face(self, corners, colour, glows=False, alpha=1):
        self.faces.append(self.sheet.path([self.seen(*corner) for corner in corners], colour, alpha, glows))

    def front(self, x, y, z, width, height, colour, glows=False):
        """Looks to the south."""
        left, right = x - width / 2, x + width / 2
        self.face([(left, y, z), (right, y, z), (right, y, z + height), (left, y, z + height)], colour, glows)

    def disc(self, x, y, z, radius, colour, sides=10, glows=False):
        self.face([(x + radius * math.cos(i * math.tau / sides), y, z + radius * math.sin(i * math.tau / sides))
                   for i in range(sides)], colour, glows)

    def rod(self, start, end, width, colour, y=0):
        (ax, az), (bx, bz) = start, end
        length = math.hypot(bx - ax, bz - az)
        nx, nz = (az - bz) / length * width / 2, (bx - ax) / length * width / 2
        self.face([(ax + nx, y, az + nz), (bx + nx, y, bz + nz), (bx - nx, y, bz - nz), (ax - nx, y, az - nz)], colour)

    def loft(self, lower, upper, colour):
        """The skin between two rings, and a lid."""
        count = len(lower)
        sides = [[lower[i], lower[(i + 1) % count], upper[(i + 1) % count], upper[i]] for i in range(count)]
        for corners in sides + [upper]:
            normal = normal_of(corners)
            if normal[0] * SKEW + normal[1] + normal[2] * SLANT > 0.01:
                self.face(list(dict.fromkeys(corners)), lit(colour, sum(a * b for a, b in zip(normal, LIGHT))))

    def box(self, width, depth, height, colour, x=0, y=0, z=0, taper=(1, 1)):
        ring = lambda w, d, up: [(x + a * w / 2, y + b * d / 2, up) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        self.loft(ring(width, depth, z), ring(width * taper[0], depth * taper[1], z + height), colour)

    def lathe(self, profile, colour, x=0, y=0, z=0, sides=8, turn=0.3):
        ring = lambda r, up: [(x + r * math.cos(turn + i * math.tau / sides), y + r * math.sin(turn + i * math.tau / sides),
                               z + up) for i in range(sides)]
        for lower, upper in zip(profile, profile[1:]):
            self.loft(ring(*lower), ring(*upper), colour)

    def shade(self, width, depth, height):
        w, d, far = width / 2, depth / 2, height * 0.55
        corners = [(-w, -d), (w, -d), (w + far, -d + far * 0.2), (w + far, d + far * 0.2), (w, d + 2), (-w, d + 2)]
        self.shadows.append(self.sheet.path([self.seen(x, y, 0) for x, y in corners], '16244A', 0.2))
