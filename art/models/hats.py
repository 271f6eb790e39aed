"""All hats that a block can wear. Each stands on the middle of the head's top, and leaves the face free.

    blender -b --python-exit-code 1 -P art/models/hats.py [-- NAME ...]
"""
import math
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, ".."))
import toy

MODELS = os.path.join(HERE, "../../content/models/hats")
MOST_TRIANGLES = 250  # for each hat, because a race shows many at once
WIDEST = 1.16
RED, ORANGE, SUN, GREEN, LEAF, SEA, BLUE, NIGHT = (
    "FF3F50", "FF8B22", "FFCB1F", "47C93A", "2FA34A", "25C7C0", "2F8FFF", "39408A")
PURPLE, PINK, ROSE, WHITE, CREAM, STRAW, BROWN, COCOA = (
    "9A54F5", "FF7DC0", "FFB6DA", "FFFFFF", "FFF3DC", "F7CD6B", "B56A35", "6E3F26")
GOLD, STEEL, COAL, GREY = "FFC02A", "C9D3EA", "3B3550", "9AA3BC"


# ---- basic shapes


def turned(*rows, sides=14, gloss=0.6, at=(0, 0, 0), turn=(0, 0, 0), scale=1, sharp=50):
    """A lathed shape from rows of (radius, height, colour of the ring up to the next row). With several colours, a
    ring alternates between them."""
    thing = toy.lathe([row[:2] for row in rows], sides, sharp)
    colours = thing.data.color_attributes["colour"].data
    for index, polygon in enumerate(thing.data.polygons):
        ring = rows[index // sides][2]
        colour = ring if isinstance(ring, str) else ring[index % sides * len(ring) // sides if len(ring) > 2 else index % 2]
        for corner in polygon.loop_indices:
            colours[corner].color = (*toy.rgb(colour), gloss)
    return toy.place(thing, at, turn, scale)


def bead(colour, radius, at, detail=1, gloss=0.7, scale=1):
    return toy.paint(toy.place(toy.ball(radius, detail), at, scale=scale), colour, gloss)


def rope(colour, path, radius, sides=6, gloss=0.6, closed=False, flat=1):
    return toy.paint(toy.tube(path, radius, sides, closed, flat), colour, gloss)


def ring(radius, height, steps=10, deep=1):
    return [(radius * math.sin(a), height, radius * deep * math.cos(a))
            for a in (2 * math.pi * i / steps for i in range(steps))]


def ring_flat(radius, steps):
    return [(radius * math.cos(a), radius * math.sin(a)) for a in (2 * math.pi * i / steps for i in range(steps))]


def slab(colour, outline, depth, at=(0, 0, 0), turn=(0, 0, 0), gloss=0.5, scale=1):
    """A flat shape that faces the player. Its outline runs counterclockwise."""
    count = len(outline)
    points = [(x, y, z) for z in (depth / 2, -depth / 2) for x, y in outline]
    faces = [tuple(range(count)), tuple(range(2 * count - 1, count - 1, -1))]
    faces += [(i, i + count, (i + 1) % count + count, (i + 1) % count) for i in range(count)]
    return toy.paint(toy.place(toy.shape(points, faces, 40), at, turn, scale), colour, gloss)


def star(radius, inner=0.5):
    """The outline of a plain star."""
    return [(radius * (inner if i % 2 else 1) * math.sin(math.pi * -i / 5), radius * (inner if i % 2 else 1) * math.cos(math.pi * i / 5))
            for i in range(10)]


def around(count, radius, height, make, start=0):
    """Copies in a circle round the head: `make(place, angle in degrees)`."""
    things = []
    for i in range(count):
        angle = start + 360 * i / count
        a = math.radians(angle)
        things.append(make((radius * math.sin(a), height, radius * math.cos(a)), angle))
    return things


def petals(colours, count, radius, size, height=0, at=(0, 0, 0), turn=(0, 0, 0), deep=0.5):
    """A flower that faces upwards."""
    made = [toy.place(bead(colours[i % len(colours)], 1, (0, 0, 0), scale=(size, size * deep, size)),
                      (radius * math.sin(a), height, radius * math.cos(a)))
            for i, a in enumerate(2 * math.pi * i / count for i in range(count))]
    return toy.place(toy.join(*made), at, turn)


def ears(make):
    """A pair, one on each side: `make(side)`."""
    return [make(-1), make(1)]


# ---- festive hats


def party():
    return [turned((0.37, -0.04, PURPLE), (0.29, 0.16, SUN), (0.22, 0.34, PURPLE), (0.15, 0.52, SUN), (0.08, 0.70, PURPLE),
                   (0, 0.84, PURPLE)),
            bead(PINK, 0.14, (0, 0.84, 0), 2)]


def crown():
    tips, wall = 7, []
    for i in range(tips * 2 + 1):
        a = math.pi * i / tips
        high = 0.44 if i % 2 == 0 else 0.22
        wall.append((a, high))
    points = []
    for radius in (0.37, 0.32):
        for a, high in wall[:-1]:
            points += [(radius * math.sin(a), -0.05, radius * math.cos(a)),
                       ((radius + 0.06) * math.sin(a), high, (radius + 0.06) * math.cos(a))]
    count, faces = tips * 2, []
    for i in range(count):
        a, b, inner = 2 * i, 2 * ((i + 1) % count), 2 * count
        faces += [(a, b, b + 1, a + 1), (a + inner, a + 1 + inner, b + 1 + inner, b + inner),
                  (a + 1, b + 1, b + 1 + inner, a + 1 + inner)]
    gold = toy.paint(toy.shape(points, faces, 40), GOLD, 0.9)
    jewels = around(tips, 0.385, 0.07, lambda at, _: bead((RED, BLUE, GREEN)[int(at[0] * 50) % 3], 0.065, at, gloss=0.9))
    return [gold, *jewels]


def halo():
    return [rope(GOLD, ring(0.36, 0.34, 16), 0.06, 6, 0.9, closed=True)]


def birthday_cake():
    cake = turned((0.42, -0.04, PINK), (0.42, 0.16, WHITE), (0.38, 0.22, WHITE), (0.27, 0.22, SUN), (0.27, 0.38, WHITE),
                  (0.23, 0.43, WHITE), (0, 0.43, WHITE), sides=12)
    candle = turned((0.045, 0.42, SEA), (0.045, 0.62, SEA), (0, 0.62, SEA), sides=6)
    return [cake, candle, bead(ORANGE, 0.06, (0, 0.70, 0), scale=(1, 1.7, 1))]


def gift():
    box = [(-0.30, 0), (0.30, 0), (0.30, 0.42), (-0.30, 0.42)]
    lid = [(-0.35, 0.34), (0.35, 0.34), (0.35, 0.50), (-0.35, 0.50)]
    band = [(-0.07, -0.005), (0.07, -0.005), (0.07, 0.515), (-0.07, 0.515)]
    bow = [rope(SUN, [(0, 0.52, 0), (side * 0.12, 0.68, 0), (side * 0.28, 0.66, 0), (side * 0.22, 0.54, 0)],
                [0.04, 0.07, 0.07, 0.05], 5) for side in (-1, 1)]
    return [slab(RED, box, 0.60), slab("E22A40", lid, 0.70), slab(SUN, band, 0.715), slab(SUN, band, 0.715, turn=(0, 90, 0)), *bow]


def balloons():
    made = [rope(WHITE, [(0, -0.02, 0), (side * 0.16, 0.34, 0)], 0.018, 3) for side in (-1, 1)]
    return made + [bead(RED, 0.19, (-0.22, 0.44, 0), 2, 0.9, (1, 1.15, 1)), bead(SUN, 0.19, (0.20, 0.50, -0.04), 2, 0.9, (1, 1.15, 1)),
                   bead(BLUE, 0.15, (0.02, 0.32, 0.18), 1, 0.9)]


# ---- professions


def top_hat():
    return [turned((0.28, -0.03, COAL), (0.54, -0.02, COAL), (0.54, 0.03, COAL), (0.31, 0.05, RED), (0.31, 0.19, COAL), (0.36, 0.60, COAL),
                   (0.32, 0.64, COAL), (0, 0.64, COAL), gloss=0.8)]


def chef():
    return [turned((0.32, -0.04, WHITE), (0.32, 0.20, WHITE), (0.46, 0.33, WHITE), (0.48, 0.50, WHITE), (0.34, 0.62, WHITE), (0, 0.64, WHITE),
                   sides=16, gloss=0.3, sharp=70),
            turned((0.335, -0.03, SEA), (0.335, 0.05, SEA), sides=16)]


def cowboy():
    def curl(p):
        p.y += 0.9 * max(0, abs(p.x) - 0.22) ** 1.5 if math.hypot(p.x, p.z) > 0.36 else 0
        p.y -= 0.14 * math.exp(-(p.x / 0.12) ** 2) if p.y > 0.3 else 0
        return p
    hat = turned((0.28, -0.03, BROWN), (0.60, 0.0, BROWN), (0.60, 0.04, BROWN), (0.32, 0.05, RED), (0.31, 0.14, BROWN), (0.27, 0.40, BROWN),
                 (0.17, 0.45, BROWN), (0, 0.45, BROWN), gloss=0.4, sides=16)
    return [toy.bend(hat, curl)]


def sombrero():
    return [turned((0.24, -0.03, STRAW), (0.60, 0.0, (RED, GREEN)), (0.70, 0.11, STRAW), (0.69, 0.13, STRAW), (0.56, 0.05, STRAW),
                   (0.28, 0.05, RED), (0.27, 0.14, STRAW), (0.13, 0.46, STRAW), (0, 0.50, STRAW), gloss=0.4)]


def straw_hat():
    hat = turned((0.24, -0.04, STRAW), (0.58, -0.04, STRAW), (0.58, 0.0, STRAW), (0.33, 0.03, RED), (0.32, 0.13, STRAW), (0.28, 0.27, STRAW), (0, 0.33, STRAW), gloss=0.3)
    return [hat, slab(WHITE, star(0.13, 0.6), 0.04, (0.17, 0.12, 0.31), (-15, 28, 0)), bead(SUN, 0.045, (0.18, 0.12, 0.34))]


def builder():
    helmet = turned((0.46, -0.06, SUN), (0.47, -0.01, SUN), (0.41, 0.02, SUN), (0.38, 0.20, SUN), (0.26, 0.35, SUN), (0, 0.42, SUN), gloss=0.9, sharp=60)
    peak = slab(SUN, [(-0.26, 0), (0.26, 0), (0.20, 0.20), (-0.20, 0.20)], 0.04, (0, -0.03, 0.36), (80, 0, 0), 0.9)
    ridge = slab(ORANGE, toy.arc((0, 0), 0.44, 15, 165, 6) + [(-0.3, 0.1), (0.3, 0.1)], 0.11, turn=(0, 90, 0), gloss=0.9)
    return [helmet, peak, ridge]


def miner():
    helmet = turned((0.46, -0.06, ORANGE), (0.47, -0.01, ORANGE), (0.40, 0.02, ORANGE), (0.37, 0.20, ORANGE), (0.25, 0.34, ORANGE), (0, 0.40, ORANGE),
                    gloss=0.9, sharp=60)
    lamp = turned((0, -0.04, STEEL), (0.12, -0.04, STEEL), (0.15, 0.08, STEEL), (0.12, 0.08, "FFF6B0"), (0, 0.11, "FFF6B0"), sides=10,
                  at=(0, 0.17, 0.36), turn=(80, 0, 0), gloss=0.9)
    return [helmet, lamp]


def firefighter():
    helmet = turned((0.28, -0.05, RED), (0.53, -0.06, RED), (0.53, -0.02, RED), (0.38, 0.02, RED), (0.36, 0.20, RED), (0.24, 0.35, RED), (0, 0.41, RED),
                    gloss=0.9, sharp=60)
    shield = slab(GOLD, [(0, -0.02), (0.13, 0.08), (0.14, 0.26), (0, 0.34), (-0.14, 0.26), (-0.13, 0.08)], 0.05, (0, 0.04, 0.37), (-12, 0, 0), 0.9)
    return [helmet, shield]


def captain():
    cap = turned((0.36, -0.05, NIGHT), (0.36, 0.10, WHITE), (0.50, 0.23, WHITE), (0.47, 0.32, WHITE), (0, 0.36, WHITE), gloss=0.5, sharp=60)
    peak = slab(COAL, toy.arc((0, 0), 0.36, 200, 340, 6), 0.03, (0, -0.02, 0.26), (-78, 0, 0), 0.9, (1, 1, 1))
    anchor = [bead(GOLD, 0.075, (0, 0.14, 0.41), 1, 0.9)]
    return [cap, peak, *anchor]


def pirate():
    wing = [(-0.58, 0.04), (-0.30, -0.04), (0.30, -0.04), (0.58, 0.04), (0.44, 0.30), (0.18, 0.50), (-0.18, 0.50), (-0.44, 0.30)]
    hat = slab(COAL, wing, 0.05, (0, 0, 0.26), (-14, 0, 0), 0.4)
    back = slab(COAL, wing, 0.05, (0, 0, -0.26), (14, 0, 0), 0.4)
    dome = turned((0.36, -0.05, COAL), (0.32, 0.20, COAL), (0, 0.36, COAL), sides=10, gloss=0.4)
    trim = rope(GOLD, [(-0.57, 0.07, 0.28), (-0.44, 0.31, 0.22), (-0.18, 0.50, 0.17), (0.18, 0.50, 0.17), (0.44, 0.31, 0.22), (0.57, 0.07, 0.28)], 0.035, 4)
    sign = slab(WHITE, star(0.14), 0.04, (0, 0.21, 0.27), (-14, 0, 0))
    return [hat, back, dome, trim, sign]


def graduate():
    board = slab(NIGHT, [(-0.46, -0.46), (0.46, -0.46), (0.46, 0.46), (-0.46, 0.46)], 0.06, (0, 0.27, 0), (90, 45, 0), 0.5)
    cap = turned((0.37, -0.06, NIGHT), (0.33, 0.25, NIGHT), sides=12)
    tassel = rope(GOLD, [(0, 0.31, 0), (0.36, 0.32, 0.24), (0.40, 0.26, 0.27), (0.40, 0.04, 0.27)], [0.025, 0.025, 0.03, 0.065], 6, 0.7)
    return [board, cap, bead(GOLD, 0.05, (0, 0.32, 0)), tassel]


def planet():
    world = bead(ORANGE, 0.30, (0, 0.30, 0), 2, 0.8)
    toy.paint(world, SUN, where=lambda c, n: abs(c.y - 0.36) < 0.07)
    halo_ = slab(ROSE, ring_flat(0.58, 14), 0.07, (0, 0.30, 0), (68, 0, -16), 0.8)
    return [world, halo_]


def jester():
    arms = []
    for colour, path in ((RED, [(-0.12, 0.10, 0), (-0.30, 0.38, 0), (-0.50, 0.38, 0), (-0.60, 0.16, 0)]),
                         (SUN, [(0.12, 0.10, 0), (0.30, 0.38, 0), (0.50, 0.38, 0), (0.60, 0.16, 0)]),
                         (BLUE, [(0, 0.12, 0), (0, 0.48, 0.02), (0, 0.60, 0.16), (0, 0.46, 0.32)])):
        arms += [rope(colour, path, [0.22, 0.17, 0.10, 0.04], 5, 0.5), bead(GOLD, 0.08, path[-1], gloss=0.9)]
    return [turned((0.38, -0.06, PURPLE), (0.34, 0.12, PURPLE), sides=9), *arms]


def knight():
    helmet = turned((0.44, -0.10, STEEL), (0.43, 0.08, STEEL), (0.36, 0.24, STEEL), (0.20, 0.36, STEEL), (0, 0.40, STEEL), gloss=0.95, sharp=70, sides=12)
    plume = rope(RED, [(0, 0.36, 0.06), (0, 0.60, 0.04), (0, 0.68, -0.18), (0, 0.50, -0.40)], [0.06, 0.13, 0.14, 0.06], 6, 0.4)
    return [helmet, rope(GOLD, ring(0.45, -0.06, 10), 0.04, 4, 0.9, closed=True), plume]


def viking():
    helmet = turned((0.43, -0.08, GOLD), (0.43, 0.04, STEEL), (0.36, 0.22, STEEL), (0.20, 0.34, STEEL), (0, 0.38, STEEL), gloss=0.9, sharp=60, sides=12)
    horns = ears(lambda side: rope(CREAM, [(side * 0.36, 0.10, 0), (side * 0.56, 0.14, 0), (side * 0.64, 0.32, 0), (side * 0.58, 0.50, 0)],
                                   [0.12, 0.10, 0.07, 0.02], 7, 0.7))
    return [helmet, *horns]


def ufo():
    saucer = turned((0.24, 0.06, STEEL), (0.58, 0.20, PURPLE), (0.58, 0.24, STEEL), (0.28, 0.34, STEEL), sides=12, gloss=0.95)
    lamps = around(6, 0.56, 0.22, lambda at, _: bead(SUN, 0.055, at, gloss=0.9))
    return [saucer, turned((0.29, 0.33, SEA), (0.24, 0.48, SEA), (0.12, 0.56, SEA), (0, 0.58, SEA), sides=8, gloss=0.95, sharp=80), *lamps[:5]]


# ---- warm and dry


def beanie():
    return [turned((0.42, -0.07, WHITE), (0.43, 0.07, RED), (0.40, 0.18, WHITE), (0.33, 0.29, RED), (0.20, 0.38, RED), (0, 0.42, RED), gloss=0.15, sharp=70, sides=12),
            bead(WHITE, 0.15, (0, 0.48, 0), 2, 0.1)]


def winter_cap():
    cap = rope(RED, [(0, 0.14, 0), (0, 0.24, 0), (0.10, 0.46, 0), (0.30, 0.52, 0), (0.46, 0.36, 0)], [0.37, 0.33, 0.22, 0.13, 0.06], 9, 0.3)
    return [rope(WHITE, ring(0.38, 0.0, 10), 0.09, 5, 0.1, closed=True), cap, bead(WHITE, 0.12, (0.48, 0.30, 0), 1, 0.1)]


def baseball_cap():
    cap = turned((0.42, -0.07, BLUE), (0.41, 0.10, BLUE), (0.32, 0.26, BLUE), (0.16, 0.34, BLUE), (0, 0.36, BLUE), gloss=0.4, sharp=70, sides=12)
    toy.paint(cap, WHITE, where=lambda c, n: c.z > 0.12 and abs(c.x) < 0.26)
    peak = slab(RED, [(-0.30, 0), *toy.arc((0, -0.12), 0.30, 180, 360, 6), (0.30, 0)], 0.04, (0, -0.02, 0.36), (-80, 0, 0), 0.5)
    return [cap, peak, bead(RED, 0.055, (0, 0.37, 0))]


def propeller_cap():
    cap = turned((0.42, -0.07, (RED, SUN, GREEN, BLUE, RED, SUN)), (0.41, 0.10, (RED, SUN, GREEN, BLUE, RED, SUN)),
                 (0.30, 0.26, (RED, SUN, GREEN, BLUE, RED, SUN)), (0, 0.34, RED), gloss=0.5, sharp=70, sides=12)
    blade = [(-0.44, -0.04), (-0.34, -0.10), (0, -0.03), (0.34, -0.10), (0.44, -0.04), (0.44, 0.04), (0.34, 0.10), (0, 0.03), (-0.34, 0.10), (-0.44, 0.04)]
    return [cap, rope(STEEL, [(0, 0.32, 0), (0, 0.46, 0)], 0.03, 5), slab(SUN, blade, 0.035, (0, 0.48, 0), (76, 25, 0), 0.8), bead(RED, 0.06, (0, 0.50, 0))]


def umbrella():
    return [turned((0.62, 0.20, (RED, WHITE)), (0.48, 0.36, (RED, WHITE)), (0.26, 0.46, (RED, WHITE)), (0, 0.50, (RED, WHITE)), sides=12, sharp=20),
            turned((0, 0.40, ROSE), (0.60, 0.20, ROSE), sides=12),
            rope(STEEL, [(0, -0.04, 0), (0, 0.58, 0)], 0.03, 5), turned((0.38, -0.05, BLUE), (0.38, 0.04, BLUE), sides=12)]


def rain_hat():
    hat = turned((0.30, -0.02, SUN), (0.56, -0.10, SUN), (0.57, -0.06, SUN), (0.38, 0.05, BLUE), (0.37, 0.13, SUN), (0.34, 0.25, SUN), (0.20, 0.36, SUN), (0, 0.39, SUN),
                 gloss=0.95, sharp=70, sides=12)
    return [hat, bead(SEA, 0.08, (0, 0.44, 0), 1, 0.9)]


def headphones():
    band = [(0.46 * math.cos(a), 0.02 + 0.30 * math.sin(a), 0) for a in (math.pi * i / 8 for i in range(9))]
    cups = ears(lambda side: turned((0, 0, PINK), (0.16, 0, PINK), (0.17, 0.10, WHITE), (0.11, 0.15, PINK), (0, 0.15, PINK), sides=10,
                                    at=(side * 0.43, -0.03, 0), turn=(0, 0, -side * 90), gloss=0.8))
    return [rope(WHITE, band, 0.06, 5, 0.8), *cups]


# ---- animals


def bunny():
    def ear(side):
        outer = toy.place(bead(WHITE, 1, (0, 0, 0), 2, 0.3, (0.14, 0.36, 0.09)), (side * 0.18, 0.30, 0), (0, 0, -side * 14))
        inner = toy.place(bead(PINK, 1, (0, 0, 0), 1, 0.3, (0.09, 0.27, 0.06)), (side * 0.18, 0.29, 0.05), (0, 0, -side * 14))
        return toy.join(outer, inner)
    return [*ears(ear), rope(PINK, [(-0.40, -0.04, 0), (0, 0.05, 0), (0.40, -0.04, 0)], 0.04, 4)]


def cat():
    def ear(side):
        outer = [(-0.17, 0), (0.17, 0), (0.05 * side, 0.36)]
        inner = [(-0.09, 0.03), (0.10, 0.03), (0.04 * side, 0.25)]
        return toy.join(slab(COAL, outer, 0.12, (side * 0.26, -0.02, 0), (0, 0, -side * 12)),
                        slab(PINK, inner, 0.05, (side * 0.26, -0.02, 0.05), (0, 0, -side * 12)))
    return [*ears(ear), rope(COAL, [(-0.42, -0.05, 0), (0, 0.05, 0), (0.42, -0.05, 0)], 0.04, 5)]


def bear():
    def ear(side):
        return toy.join(bead(BROWN, 0.18, (side * 0.32, 0.10, 0), 2, 0.2, (1, 1, 0.7)), bead("F2B98A", 0.11, (side * 0.32, 0.10, 0.09), 1, 0.2, (1, 1, 0.5)))
    return [*ears(ear), rope(BROWN, [(-0.40, -0.04, 0), (0, 0.04, 0), (0.40, -0.04, 0)], 0.04, 5)]


def frog():
    def eye(side):
        lid = toy.cut(bead(GREEN, 0.17, (side * 0.24, 0.24, 0.08), 2, 0.8), lambda centre, _: centre.y > 0.14)
        return toy.join(lid, bead(WHITE, 0.12, (side * 0.24, 0.27, 0.17), 1, 0.9), bead(COAL, 0.06, (side * 0.24, 0.27, 0.27), 1, 0.9, (1, 1, 0.5)))
    return [turned((0.43, -0.07, GREEN), (0.40, 0.07, GREEN), (0, 0.18, GREEN), sides=10, gloss=0.7, sharp=70), *ears(eye)]


def reindeer():
    def antler(side):
        return toy.join(rope(BROWN, [(side * 0.14, 0, 0), (side * 0.24, 0.28, 0), (side * 0.46, 0.42, 0), (side * 0.48, 0.62, 0)], [0.06, 0.06, 0.05, 0.03], 6, 0.4),
                        rope(BROWN, [(side * 0.24, 0.26, 0), (side * 0.22, 0.54, 0)], [0.05, 0.03], 5, 0.4))
    return [*ears(antler), bead(RED, 0.10, (0, 0.06, 0.12), 1, 0.9)]


def unicorn():
    horn = turned((0.15, -0.02, GOLD), (0.12, 0.14, CREAM), (0.09, 0.30, GOLD), (0.06, 0.46, CREAM), (0.03, 0.62, GOLD), (0, 0.72, GOLD), sides=8, gloss=0.9,
                  at=(0, 0, 0.10), turn=(10, 0, 0))
    mane = [bead(colour, 0.14, at) for colour, at in ((PINK, (0, 0.10, -0.10)), (PURPLE, (0.10, 0.07, -0.26)), (SEA, (-0.10, 0.06, -0.28)), (SUN, (-0.18, 0.04, -0.06)), (PINK, (0.18, 0.04, -0.06)))]
    return [horn, *mane]


def duck():
    body = bead(SUN, 0.30, (0, 0.15, -0.04), 2, 0.9, (0.95, 0.72, 1.1))
    head = bead(SUN, 0.20, (0, 0.46, 0.10), 2, 0.9)
    eyes = ears(lambda side: bead(COAL, 0.035, (side * 0.13, 0.51, 0.22), 1, 0.9))
    return [body, head, bead(ORANGE, 0.10, (0, 0.42, 0.32), 1, 0.8, (1.1, 0.45, 1)), *eyes]


def shark():
    fin = slab("6F8FC9", [(-0.34, 0), (0.34, 0), (0.30, 0.14), (0.36, 0.56), (0.16, 0.46), (-0.12, 0.24)], 0.14, (0, -0.04, 0), (0, 62, 0), 0.7)
    water = turned((0.44, -0.06, WHITE), (0.42, 0.04, SEA), (0.20, 0.08, SEA), (0, 0.08, SEA), sides=14, gloss=0.9)
    return [fin, water]


def bee():
    def feeler(side):
        return toy.join(rope(COAL, [(side * 0.12, 0, 0), (side * 0.18, 0.28, 0), (side * 0.32, 0.42, 0)], 0.03, 3),
                        bead(SUN, 0.13, (side * 0.36, 0.46, 0), 2, 0.8))
    return [*ears(feeler), rope(COAL, [(-0.40, -0.04, 0), (0, 0.05, 0), (0.40, -0.04, 0)], 0.045, 4)]


# ---- from the garden


def sprout():
    leaf = [(0, 0), (0.16, -0.05), (0.34, 0.02), (0.42, 0.16), (0.24, 0.22), (0.08, 0.14)]
    leaves = [slab(GREEN, leaf, 0.05, (0, 0.28, 0), (0, 10, 0), 0.5), slab(LEAF, [(-x, y) for x, y in reversed(leaf)], 0.05, (0, 0.28, 0), (0, -10, 0), 0.5)]
    return [rope(LEAF, [(0, -0.03, 0), (0.02, 0.14, 0), (0, 0.32, 0)], 0.045, 6), *leaves, turned((0.24, -0.05, COCOA), (0.18, 0.05, COCOA), (0, 0.07, COCOA), sides=10, gloss=0.1)]


def blossom(colour, middle, size, at, turn):
    """A flower with five petals that faces upwards."""
    flower = turned((size, 0, colour), (size * 0.4, size * 0.25, middle), (0, size * 0.3, middle), sides=10, gloss=0.3)

    def petals_of(p):
        step = round(math.degrees(math.atan2(p.x, p.z)) / 36)
        far = 0.6 if step % 2 and math.hypot(p.x, p.z) > size * 0.9 else 1
        p.x, p.z = p.x * far, p.z * far
        return p
    return toy.place(toy.bend(flower, petals_of), at, turn)


def flower_wreath():
    colours = (PINK, WHITE, PURPLE, RED, WHITE, ORANGE)
    flowers = around(6, 0.37, 0.05, lambda at, angle: blossom(colours[round(angle / 60)], SUN, 0.20, (at[0], 0.08, at[2]), (28, angle, 0)))
    return [rope(LEAF, ring(0.36, 0.0, 8), 0.08, 4, closed=True), *flowers]


def sunflower():
    flower = petals((SUN, "FFB114"), 9, 0.30, 0.15, deep=0.35)
    return [toy.place(toy.join(flower, bead(COCOA, 0.21, (0, 0.03, 0), 1, 0.2, (1, 0.5, 1))), (0, 0.28, 0.08), (62, 0, 0))]


def mushroom():
    cap = turned((0.30, 0.02, CREAM), (0.54, 0.02, RED), (0.52, 0.14, RED), (0.38, 0.32, RED), (0.18, 0.42, RED), (0, 0.44, RED), sides=12, gloss=0.7, sharp=70)
    dots = [bead(WHITE, 0.085, at, 1, 0.4, (1, 0.6, 1)) for at in ((0, 0.26, 0.43), (-0.34, 0.22, 0.28), (0.33, 0.24, 0.28), (0.12, 0.42, 0.10))]
    return [cap, turned((0.26, -0.06, CREAM), (0.24, 0.04, CREAM), sides=10), *dots]


def strawberry():
    fruit = turned((0, 0.62, RED), (0.12, 0.56, RED), (0.34, 0.30, RED), (0.42, 0.08, RED), (0.30, -0.06, RED), sides=10, gloss=0.8, sharp=80, scale=(1, 1, 1))
    toy.bend(fruit, lambda p: p)
    fruit.data.flip_normals()
    seeds = [bead(SUN, 0.035, at) for at in ((0, 0.30, 0.34), (-0.20, 0.16, 0.35), (0.20, 0.16, 0.35))]
    return [fruit, *seeds, slab(LEAF, toy.star(0.26, 0.4, 6, 1), 0.04, (0, 0.62, 0), (90, 0, 0))]


def pumpkin():
    fruit = turned((0.20, -0.06, ORANGE), (0.44, 0.06, ORANGE), (0.46, 0.22, ORANGE), (0.32, 0.38, ORANGE), (0, 0.34, ORANGE), sides=16, gloss=0.7, sharp=25)
    def ribs(p):
        far = 1 - 0.10 * (round(math.degrees(math.atan2(p.x, p.z)) / 22.5) % 2)
        p.x, p.z = p.x * far, p.z * far
        return p
    return [toy.bend(fruit, ribs), rope(LEAF, [(0, 0.32, 0), (0.02, 0.46, 0), (0.12, 0.52, 0)], [0.07, 0.05, 0.05], 6), slab(GREEN, [(0, 0), (0.14, -0.06), (0.26, 0.02), (0.14, 0.10)], 0.04, (0, 0.40, 0.05), (60, 0, 0))]


def cactus():
    pot = turned((0.22, -0.05, "D9693A"), (0.29, 0.14, "E87A48"), (0.31, 0.20, "E87A48"), (0.20, 0.18, COCOA), (0, 0.18, COCOA), sides=10, gloss=0.4)
    plant = rope(GREEN, [(0, 0.16, 0), (0, 0.40, 0), (0, 0.62, 0)], [0.15, 0.16, 0.11], 8, 0.4)
    arm = rope(GREEN, [(0.10, 0.36, 0), (0.30, 0.38, 0), (0.31, 0.54, 0)], 0.07, 5, 0.4)
    return [pot, plant, arm, petals((PINK,), 5, 0.06, 0.06, at=(0, 0.74, 0))][:3] + [bead(PINK, 0.10, (0, 0.74, 0))]


def pineapple():
    light, dark = "FFC62E", "F0901A"
    fruit = turned((0.22, -0.05, (light, dark)), (0.33, 0.08, (dark, light)), (0.35, 0.22, (light, dark)), (0.30, 0.36, (dark, light)), (0.12, 0.46, dark), sides=12, gloss=0.6,
                   sharp=20)
    leaf = [(-0.08, 0), (0.08, 0), (0.06, 0.20), (0, 0.38)]
    return [fruit, *around(6, 0.06, 0.42, lambda at, angle: slab(LEAF if angle % 120 else GREEN, leaf, 0.03, at, (28, angle, 0)))]


# ---- food


def donut():
    dough = rope("E8A45C", ring(0.28, 0.13, 12), 0.18, 7, 0.3, closed=True)
    toy.paint(dough, PINK, 0.9, where=lambda centre, normal: normal.y > -0.05)
    sprinkles = [toy.place(slab(colour, [(-0.05, -0.02), (0.05, -0.02), (0.05, 0.02), (-0.05, 0.02)], 0.04), at, (0, spin, 0))
                 for colour, at, spin in ((WHITE, (0.10, 0.29, 0.30), 30), (SUN, (-0.12, 0.30, 0.27), 100), (SEA, (-0.28, 0.30, 0.05), 20), (WHITE, (0.28, 0.30, 0.02), 70),
                                          (SEA, (0.20, 0.20, 0.38), 120), (SUN, (-0.26, 0.21, 0.34), 0))]
    return [dough, *sprinkles]


def cupcake():
    cup = turned((0.28, -0.06, (SEA, WHITE)), (0.38, 0.18, (SEA, WHITE)), sides=14, sharp=10)
    cream = turned((0.42, 0.16, ROSE), (0.42, 0.26, PINK), (0.30, 0.36, ROSE), (0.28, 0.42, PINK), (0.12, 0.56, ROSE), (0, 0.60, ROSE), sides=12, gloss=0.6, sharp=70)
    return [cup, cream, bead(RED, 0.09, (0, 0.64, 0), 1, 0.9)]


def ice_cream():
    cone = turned((0.30, 0.10, STRAW), (0.20, 0.34, "E8A64E"), (0.11, 0.56, STRAW), (0, 0.76, STRAW), sides=10, gloss=0.3, turn=(0, 0, -8))
    scoop = turned((0.34, -0.08, ROSE), (0.46, -0.03, PINK), (0.43, 0.10, PINK), (0.30, 0.20, PINK), sides=12, gloss=0.6, sharp=80)
    return [cone, scoop]


def fried_egg():
    wavy = [((0.44 + 0.05 * math.sin(3 * a + 0.6)) * math.cos(a), (0.40 + 0.05 * math.sin(3 * a + 0.6)) * math.sin(a))
            for a in (2 * math.pi * i / 14 for i in range(14))]
    return [slab(WHITE, wavy, 0.07, (0, 0.03, 0.03), (-82, 0, 0), 0.8), bead(SUN, 0.20, (0.02, 0.08, 0.05), 2, 0.95, (1, 0.75, 1))]


def burger():
    return [turned((0.36, -0.05, "E39A45"), (0.42, 0.02, "E39A45"), (0.42, 0.08, GREEN), (0.50, 0.10, GREEN), (0.48, 0.13, COCOA), (0.43, 0.15, COCOA), (0.43, 0.23, SUN),
                   (0.46, 0.26, "F0AE58"), (0.42, 0.38, "F0AE58"), (0.26, 0.48, "F0AE58"), (0, 0.52, "F0AE58"), sides=11, gloss=0.5, sharp=60)]


def melon():
    slice_ = toy.arc((0, 0), 0.50, 180, 360, 10)
    pulp = toy.arc((0, 0), 0.42, 180, 360, 10)
    seeds = [bead(COAL, 0.032, (x, y, 0.10), scale=(1, 1.5, 0.6)) for x, y in ((-0.2, 0.42), (0.2, 0.42), (0, 0.30))]
    return [slab(LEAF, slice_, 0.17, (0, 0.50, 0)), slab(RED, pulp, 0.19, (0, 0.505, 0)), *seeds]


# ---- fairy tales


def wizard():
    hat = rope(PURPLE, [(0, 0.14, 0), (0, 0.30, 0), (0.04, 0.52, 0), (0.16, 0.76, -0.02)], [0.29, 0.23, 0.14, 0.03], 9, 0.4)
    brim = turned((0.24, -0.03, PURPLE), (0.58, -0.03, PURPLE), (0.58, 0.01, PURPLE), (0.30, 0.05, GOLD), (0.28, 0.13, GOLD), sides=12, gloss=0.4)
    return [brim, hat, slab(SUN, star(0.12), 0.04, (0, 0.26, 0.25), (-14, 0, 0), 0.9)]


def witch():
    hat = rope(COAL, [(0, 0.14, 0), (0, 0.30, 0), (-0.06, 0.54, 0), (-0.26, 0.64, 0)], [0.29, 0.22, 0.12, 0.03], 9, 0.3)
    brim = turned((0.24, -0.03, COAL), (0.60, -0.05, COAL), (0.60, -0.01, COAL), (0.30, 0.04, ORANGE), (0.29, 0.14, ORANGE), sides=14, gloss=0.3)
    buckle = slab(SUN, [(-0.08, -0.06), (0.08, -0.06), (0.08, 0.06), (-0.08, 0.06)], 0.03, (0, 0.09, 0.31), gloss=0.9)
    return [brim, hat, buckle]


def turban():
    cloth = [rope(colour, ring(radius, height, 10), 0.13, 4, 0.4, closed=True) for colour, radius, height in ((SEA, 0.32, 0.04), (WHITE, 0.24, 0.20))]
    return [*cloth, bead(RED, 0.11, (0, 0.14, 0.40), 1, 0.95), rope(PINK, [(0, 0.20, 0.36), (0, 0.46, 0.32), (0.08, 0.68, 0.18)], [0.04, 0.12, 0.03], 5, 0.4)]


def star_feelers():
    def feeler(side):
        return toy.join(rope(PURPLE, [(side * 0.14, 0, 0), (side * 0.22, 0.32, 0)], 0.03, 4),
                        slab(SUN, star(0.22), 0.10, (side * 0.26, 0.46, 0), (0, 0, -side * 14), 0.9))
    return [*ears(feeler), rope(PURPLE, [(-0.40, -0.04, 0), (0, 0.05, 0), (0.40, -0.04, 0)], 0.045, 5)]


def rainbow():
    def bow_at(colour, radius):
        return rope(colour, [(radius * math.cos(a), 0.06 + radius * math.sin(a), 0) for a in (math.pi * i / 6 for i in range(7))], 0.062, 4, 0.7)
    return [bow_at(RED, 0.46), bow_at(SUN, 0.355), bow_at(BLUE, 0.25),
            *ears(lambda side: bead(WHITE, 0.17, (side * 0.35, 0.05, 0), 1, 0.2, (1.2, 0.8, 1)))]


def bow():
    loop = toy.rounded([(0, -0.05), (0.46, -0.20), (0.46, 0.28), (0, 0.08)], 0.14, 2)
    parts = [slab(PINK, loop, 0.20, (0, 0.17, 0), (0, -12, 0), 0.8), slab(PINK, [(-x, y) for x, y in reversed(loop)], 0.20, (0, 0.17, 0), (0, 12, 0), 0.8)]
    return [*parts, bead("F03F9E", 0.13, (0, 0.19, 0.05), 2, 0.8)]


def paper_boat():
    hull = slab(WHITE, [(-0.30, 0), (0.30, 0), (0.56, 0.24), (-0.56, 0.24)], 0.30, (0, -0.05, 0), gloss=0.2)
    sail = slab("DDEBFF", [(-0.26, 0), (0.26, 0), (0, 0.42)], 0.16, (0, 0.14, 0), gloss=0.2)
    return [hull, sail, slab(RED, [(0, 0), (0.20, 0.07), (0, 0.14)], 0.03, (0, 0.54, 0))]


def traffic_cone():
    return [turned((0.44, -0.05, ORANGE), (0.44, 0.02, ORANGE), (0.30, 0.03, ORANGE), (0.24, 0.20, WHITE), (0.17, 0.38, ORANGE), (0.12, 0.54, WHITE), (0.09, 0.62, ORANGE),
                   (0.06, 0.72, ORANGE), (0, 0.72, ORANGE), sides=12, gloss=0.6)]


def acorn():
    cap = turned((0.46, -0.04, BROWN), (0.47, 0.06, COCOA), (0.42, 0.16, BROWN), (0.32, 0.25, COCOA), (0.18, 0.32, BROWN), (0, 0.34, BROWN), sides=12, gloss=0.3, sharp=60)
    return [cap, rope(COCOA, [(0, 0.32, 0), (0.02, 0.44, 0), (0.10, 0.52, 0)], [0.05, 0.05, 0.06], 6)]


def castle():
    """A hat for players who have built a castle."""
    def tower(at, radius, height, roof):
        return turned((radius, -0.04, CREAM), (radius * 0.92, height, roof), (radius * 1.35, height - 0.01, roof),
                      (0, height + radius * 2.3, roof), sides=8, gloss=0.6, at=at)
    return [tower((0, 0.02, 0), 0.19, 0.38, RED), tower((-0.31, 0, 0.02), 0.135, 0.22, BLUE),
            tower((0.31, 0, 0.02), 0.135, 0.22, BLUE), bead(GOLD, 0.06, (0, 0.86, 0), gloss=0.95),
            slab(BROWN, [(-0.06, 0), (0.06, 0), (0.06, 0.12), (0, 0.18), (-0.06, 0.12)], 0.03, (0, -0.02, 0.19))]


HATS = {make.__name__.replace("_", "-"): make for make in (
    party, crown, top_hat, wizard, cowboy, pirate, chef, beanie,
    baseball_cap, propeller_cap, bunny, cat, bear, frog, unicorn, duck,
    viking, knight, jester, graduate, captain, firefighter, builder, miner,
    sombrero, straw_hat, rain_hat, umbrella, headphones, winter_cap, reindeer, witch,
    pumpkin, shark, bee, sprout, flower_wreath, sunflower, mushroom, strawberry,
    cactus, pineapple, acorn, donut, cupcake, ice_cream, fried_egg, burger,
    melon, birthday_cake, gift, balloons, halo, turban, star_feelers, ufo,
    planet, rainbow, bow, paper_boat, traffic_cone, castle)}


def make(name):
    """Builds a hat. A wide one is scaled down, so that blocks side by side do not touch."""
    thing = toy.join(*HATS[name]())
    widest = 2 * max(abs(vertex.co.x) for vertex in thing.data.vertices)
    return toy.place(thing, scale=min(1, WIDEST / widest))


def main():
    names = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
    os.makedirs(MODELS, exist_ok=True)
    for name in names or HATS:
        toy.clear()
        thing = make(name)
        count = toy.triangles(thing)
        if count > MOST_TRIANGLES:
            print(f"TOO MANY {name}: {count}")
        toy.save(f"{MODELS}/{name}.glb", {"hat": thing})


if __name__ == "__main__":
    main()
