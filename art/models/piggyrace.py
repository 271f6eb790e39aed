"""The world of the piggy race: a winding road over a long island, its platforms, the podiums at its end, and the pot.

A piece of land is 20 long and runs from z = 0 to -20, as the player sees it from its start. The road swings three times
in it, so that each piece goes on where the one before ends. Steps, columns, crowns and signs wear the colour of each copy.
"""
import math
import os
import random
import sys

from mathutils import Vector, noise

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models/piggy-race")
FONT = os.path.join(MODELS, "../../fonts/MPlusRounded1c-ExtraBold.ttf")
LENGTH, SWINGS, SWAY = 20.0, 3, 1.15
ROAD = 0.88  # half the road's width
CREAM, GOLD, PINK, ROSE = "FFF6DF", "FFC02A", "FFA0C6", "FF6FA8"
HEAD = 4.9  # radius of the island's round ends


def gold(thing):
    return toy.paint(thing, GOLD, gloss=0.9)


def sway(z):
    return SWAY * math.cos(2 * math.pi * SWINGS * z / LENGTH)


def half_width(z, side):
    """Returns how far the shore on this side is from the island's middle. The distance varies along z, but is the
    same at the ends of all pieces."""
    return 3.75 + 0.42 * math.sin(2 * math.pi * (2 if side > 0 else 3) * z / LENGTH)


def grass(p):
    """The colour of the grass, which is the same at both ends of a piece."""
    angle = 2 * math.pi * p.z / LENGTH
    patch = noise.noise(Vector((p.x * 0.4, 1.9 * math.cos(angle), 1.9 * math.sin(angle))))
    return toy.mix("86D060", "B8EC80", 0.5 + 0.9 * patch)


def shore(points, closed=False):
    """A round cream edge with earth below it."""
    edge = toy.tube([(x, -0.02, z) for x, z in points], 0.21, 8, closed)
    toy.paint(edge, CREAM, gloss=0.4)
    return toy.cut(edge, lambda centre, normal: normal.y > -0.75)


def land():
    rows, columns = 20, 10
    points, faces = [], []
    for row in range(rows + 1):
        z = -LENGTH * row / rows
        left, right = -half_width(z, -1), half_width(z, 1)
        points += [(left + (right - left) * i / columns, 0, z) for i in range(columns + 1)]
    for row in range(rows):
        for i in range(columns):
            a = row * (columns + 1) + i
            faces.append((a, a + 1, a + columns + 2, a + columns + 1))
    parts = [toy.paint(toy.shape(points, faces, 180), grass, gloss=0)]
    for side in (-1, 1):
        line = [(side * half_width(-LENGTH * i / 40, side), -LENGTH * i / 40) for i in range(41)]
        parts.append(shore(line))
        parts.append(earth(line, side))
    return toy.join(*parts)


def earth(line, side):
    points, faces = [], []
    for x, z in line:
        points += [(x, -0.1, z), (x * 0.97, -0.75, z), (x * 0.8, -1.7, z)]
    for i in range(len(line) - 1):
        for row in range(2):
            a = 3 * i + row
            face = (a, a + 1, a + 4, a + 3)
            faces.append(face if side < 0 else face[::-1])
    wall = toy.shape(points, faces, 180)
    return toy.paint(wall, lambda p: toy.mix("7A3D2A", "C27A4A", (p.y + 1.7) / 1.5), gloss=0.1)


def head():
    """The round end of the island. It is open at its far side, where the land begins, and lies a little higher."""
    ring = [(HEAD * math.sin(a), HEAD * math.cos(a)) for a in (math.tau * i / 40 for i in range(40))]
    rings = [(0.0, 1)] + [(HEAD * share, 40) for share in (0.35, 0.7, 1)]
    points, faces = [(0, 0.05, 0)], []
    for radius, count in rings[1:]:
        points += [(radius * math.sin(math.tau * i / 40), 0.05, radius * math.cos(math.tau * i / 40)) for i in range(count)]
    for i in range(40):
        j = (i + 1) % 40
        faces.append((0, 1 + i, 1 + j))
        for r in range(2):
            a = 1 + r * 40
            faces.append((a + i, a + 40 + i, a + 40 + j, a + j))
    meadow = toy.paint(toy.shape(points, faces, 180),
                       lambda p: toy.mix("86D060", "B8EC80", 0.5 + 0.9 * noise.noise(Vector((p.x * 0.4, 3, p.z * 0.4)))), 0)
    wall = toy.lathe([(HEAD * 0.72, -1.9), (HEAD * 0.95, -0.75), (HEAD, -0.05)], 40, 180)
    toy.paint(wall, lambda p: toy.mix("7A3D2A", "C27A4A", (p.y + 1.7) / 1.5), gloss=0.1)
    gap = 52  # degrees to each side
    bow = [(HEAD * math.sin(a), HEAD * math.cos(a)) for a in (math.radians(gap - 180 + (360 - 2 * gap) * i / 32) for i in range(33))]
    return toy.join(meadow, toy.place(shore(bow), (0, 0.05, 0)), wall)


def pave(line):
    """A pink road with light cross stripes and a cream rim, along a middle line of (x, z) whose ends point
    straight ahead."""
    rows = []
    for i, (x, z) in enumerate(line):
        inside = 0 < i < len(line) - 1
        before, after = (line[i - 1], line[i + 1]) if inside else ((0, 0), (0, -1))
        way = Vector((after[0] - before[0], after[1] - before[1])).normalized()
        rows.append((x, z, Vector((-way.y, way.x))))
    parts = []
    for tone, colour in enumerate((PINK, "FFB6D4")):
        points, faces = [], []
        for i in range(len(rows) - 1):
            if i // 3 % 2 != tone:
                continue
            start = len(points)
            points += [(x + out.x * side * ROAD, 0.08, z + out.y * side * ROAD) for x, z, out in rows[i:i + 2] for side in (-1, 1)]
            faces.append((start, start + 1, start + 3, start + 2))
        parts.append(toy.paint(toy.shape(points, faces, 180), colour, gloss=0.35))
    for side in (-1, 1):
        rim = toy.tube([(x + side * out.x * (ROAD + 0.05), 0.08, z + side * out.y * (ROAD + 0.05)) for x, z, out in rows], 0.1, 6)
        parts.append(toy.paint(toy.cut(rim, lambda c, n: n.y > -0.3), "FFFBEF", gloss=0.45))
    return toy.join(*parts)


def road():
    return pave([(sway(-LENGTH * i / 60), -LENGTH * i / 60) for i in range(61)])


def road_end():
    """The road from the end of the last piece to the foot of the stairs, 2.4 further."""
    return pave([(SWAY * (0.5 + 0.5 * math.cos(math.pi * i / 12)), -2.4 * i / 12) for i in range(13)])


def platform():
    """A platform with a width of 1, which the game scales."""
    ring = toy.lathe([(0.47, 0), (0.5, 0.05), (0.49, 0.12), (0.46, 0.15), (0.40, 0.15), (0.385, 0.11)], 32, 50)
    middle = toy.lathe([(0.39, 0.11), (0.39, 0.125), (0, 0.125)], 28, 50)
    return {"platformOuter": gold(ring), "platformInner": toy.paint(middle, "FFFDF4", gloss=0.4)}


def banner():
    """A sign in front of a platform that leans back. The number is drawn on it."""
    board = toy.soft_box((0.92, 0.62, 0.16), 0.1, 2)
    return toy.paint(board, ROSE, gloss=0.6)


def column(height):
    """A column whose upper side is y = 0."""
    body = toy.lathe([(0.80, -height), (0.76, -height + 0.1), (0.72, -0.3)], 28, 60)
    toy.tint(body, 0.55, 0.12, 0.1)
    ring = toy.paint(toy.lathe([(0.74, -0.34), (0.84, -0.3), (0.86, -0.18), (0.82, -0.12)], 28, 60), "F2558F", 0.6)
    top = toy.paint(toy.lathe([(0.84, -0.14), (0.84, -0.05), (0.79, 0), (0, 0)], 28, 60), "FFFFFF", 0.45)
    return toy.join(body, ring, top)


def stairs():
    """Three steps up to the podiums; the first begins at z = 1.5. Each is 0.42 high."""
    parts = []
    for i in range(3):
        high, deep, wide = 0.42 * (i + 1), 1.5 - 0.5 * i, 2.0 - 0.08 * i
        step = toy.place(toy.soft_box((wide, high, deep), 0.06, 1), (0, high / 2, deep / 2))
        toy.paint(step, lambda p: toy.mix("F3DDBE", "FFFBF0", p.y / 1.2 + 0.3), gloss=0.4)
        carpet = toy.place(toy.soft_box((0.95, 0.05, 0.46), 0.02, 1), (0, high + 0.01, deep - 0.25))
        parts += [step, toy.paint(carpet, "FF5C9A", gloss=0.2)]
    return toy.join(*parts)


def coin(radius=0.3, sides=20):
    """An upright coin that faces the player."""
    disc = toy.lathe([(0, -0.11), (0.9, -0.11), (1, -0.06), (1, 0.06), (0.93, 0.13), (0.8, 0.13), (0.75, 0.05), (0, 0.05)], sides, 50)
    gold(disc)
    toy.paint(disc, "FF9D14", 0.8, where=lambda c, n: math.hypot(c.x, c.z) < 0.74 and n.y > 0.5)
    toy.place(disc, turn=(90, 0, 0))
    star = toy.paint(toy.place(toy.plate(toy.star(0.55, roundness=1), 0.16, 0.03, 1), (0, 0, 0.06)), "FFE48C", 0.9)
    return toy.place(toy.join(disc, star), scale=radius)


def heap(seed, count, wide, deep):
    """Coins on the ground, with more on top in the middle."""
    dice, parts = random.Random(seed), []
    for i in range(count):
        a, r = dice.uniform(0, math.tau), math.sqrt(dice.random())
        flat = toy.lathe([(0.22, 0), (0.225, 0.05), (0.19, 0.075), (0, 0.07)], 10, 50)
        turn = (dice.uniform(-24, 24), 0, dice.uniform(-24, 24))
        toy.place(flat, (wide * r * math.sin(a), 0.02 + 0.24 * (1 - r) * dice.random(), deep * r * math.cos(a)), turn)
        parts.append(toy.paint(flat, toy.mix("F9AE1A", "FFD75A", dice.random()), gloss=0.9))
    return toy.join(*parts)


def crown():
    """A crown in the colour of the rank's metal, as wide as a block's head."""
    tips, parts = 6, []
    for inwards in (0, 0.03):
        points, faces, count = [], [], tips * 2
        for i in range(count):
            a, high = math.tau * i / count, 0.36 if i % 2 == 0 else 0.17
            for radius, y in ((0.27 - inwards, 0), (0.32 - inwards, high)):
                points.append((radius * math.sin(a), y, radius * math.cos(a)))
        for i in range(count):
            j = (i + 1) % count
            face = (2 * i, 2 * j, 2 * j + 1, 2 * i + 1)
            faces.append(face[::-1] if inwards else face)
        parts.append(toy.tint(toy.shape(points, faces, 20), 0.9, 0.1, 0.2))
    rim = [(0.275 * x, 0.03, 0.275 * z) for x, z in toy.arc((0, 0), 1, 0, 337, 15)]
    parts.append(toy.tint(toy.tube(rim, 0.045, 5, True), 0.9, 0.1, 0.15))
    for i in range(tips):
        a = math.tau * i / tips
        parts.append(toy.paint(toy.ball(0.05, 1, (0.33 * math.sin(a), 0.39, 0.33 * math.cos(a))), "FF4F94", 0.7))
    return toy.join(*parts)


def eye(at, size):
    dark = toy.paint(toy.place(toy.ball(1, 3), at, scale=(size * 0.82, size, size * 0.5)), "2A1838", 0.9)
    shine = toy.ball(size * 0.3, 2, (at[0] - size * 0.25, at[1] + size * 0.36, at[2] + size * 0.36))
    return toy.join(dark, toy.paint(shine, "FFFFFF", 0.5))


def ear(side):
    outer = toy.paint(toy.lathe([(0.30, -0.1), (0.29, 0.05), (0.2, 0.26), (0.07, 0.44), (0, 0.48)], 14, 180), ROSE, 0.7)
    return toy.place(outer, (side * 0.60, 0.76, 0.15), (-8, 0, -side * 28), (1, 1.15, 0.55))


def features():
    """All parts of a piggy except its round body, whose radius is 1."""
    parts = []
    for side in (1, -1):
        parts += [ear(side), eye((side * 0.37, 0.2, 0.9), 0.15)]
        parts += [toy.paint(toy.place(toy.ball(1, 1), (side * 0.66, -0.06, 0.73), (0, side * 40, 0), (0.13, 0.09, 0.04)), "FF5F93", 0.3)]
        for z in (0.42, -0.42):
            foot = toy.lathe([(0, -0.24), (0.21, -0.24), (0.26, -0.16), (0.22, 0.2)], 12, 180)
            parts.append(toy.paint(toy.place(foot, (side * 0.50, -0.80, z)), "FF76A6", 0.7))
        parts.append(toy.paint(toy.place(toy.ball(1, 2), (side * 0.115, -0.08, 1.215), scale=(0.055, 0.08, 0.04)), "B83464", 0.4))
    snout = toy.lathe([(0.34, -0.3), (0.35, 0.02), (0.32, 0.1), (0.24, 0.15), (0, 0.15)], 22, 180)
    parts.append(toy.paint(toy.place(snout, (0, -0.08, 1.06), (90, 0, 0), (1, 1, 0.8)), "FF76A6", 0.8))
    parts.append(toy.paint(toy.place(toy.soft_box((0.74, 0.1, 0.22), 0.05, 1), (0, 0.95, 0)), "C93F73", 0.3))
    return toy.join(*parts)


def ball(radius, sides=28):
    skin = [(radius * math.cos(a), radius * math.sin(a)) for a in (math.radians(-90 + 15 * i) for i in range(13))]
    return toy.lathe([(0, -radius), *skin[1:-1], (0, radius)], sides, 180)


def statue():
    body = toy.paint(ball(1), lambda p: toy.mix("FF86B4", "FFB4D2", p.y / 2 + 0.5), 0.75)
    return toy.join(body, features(), toy.place(coin(0.42, 28), (0, 1.3, 0)))


def machine():
    """A machine that takes blocks from above and puts out coins on its right."""
    body = toy.place(toy.soft_box((1.2, 1.0, 0.9), 0.16, 2), (0, 0.62, 0))
    toy.paint(body, lambda p: toy.mix("3E86F5", "82C6FF", p.y), 0.7)
    foot = gold(toy.place(toy.soft_box((1.36, 0.2, 1.06), 0.08, 1), (0, 0.1, 0)))
    funnel = toy.lathe([(0.26, 1.08), (0.34, 1.14), (0.62, 1.5), (0.66, 1.55), (0.58, 1.52), (0.3, 1.16)], 22, 60)
    badge = toy.paint(toy.place(toy.lathe([(0.29, 0), (0.27, 0.05), (0, 0.05)], 20, 50), (0, 0.66, 0.44), (90, 0, 0)), "FFF8E6", 0.5)
    star = toy.place(toy.plate(toy.star(0.19, roundness=1), 0.08, 0.02, 1), (0, 0.66, 0.5))
    spout = toy.tube([(0.5, 0.58, 0), (0.85, 0.62, 0), (1.06, 0.74, 0)], [0.19, 0.19, 0.2], 12)
    return toy.join(body, foot, gold(funnel), badge, toy.paint(star, "FFA51C", 0.9), gold(spout))


PIPE = [(-5.0, -0.04, 0), (-1.2, 0.12, 0), (0.2, 0.18, 0), (0.75, 0.05, 0), (1.05, -0.3, 0), (1.12, -0.62, 0)]


def pipe():
    """A wide glass pipe whose opening is above the machine."""
    glass = toy.tube(PIPE, 0.46, 16)
    return toy.paint(toy.cut(glass, lambda c, n: abs(n.x) < 0.9 or c.x > 0.3), "E6F2FF", 0.9)


def pipe_rings():
    rings = []
    for x, y in ((-2.9, 0.04), (-1.5, 0.11), (-0.1, 0.17)):
        line = [(x, y + 0.47 * b, 0.47 * a) for a, b in toy.arc((0, 0), 1, 0, 345, 23)]
        rings.append(toy.tube(line, 0.06, 6, True))
    return gold(toy.join(*rings))


def figure(text):
    """A flat white digit, 1 high, for numbers in the 3D world."""
    if text == "1":  # in this font, two outlines of the 1 overlap, and Blender would cut a hole there
        outline = toy.rounded([(0, 0), (0.3, 0), (0.3, 1), (0.06, 1), (-0.22, 0.8), (-0.12, 0.6), (0, 0.68)], 0.1, 2)
        thing = toy.plate(outline, 0.05, 0.01, 1)
    elif text == ".":
        thing = toy.plate(toy.arc((0, 0), 0.12, 0, 330, 11), 0.05, 0.01, 1)
    else:
        thing = toy.lettering(text, FONT, 1.4, 0.04, 0, 1, 2)
    heights = [vertex.co.y for vertex in thing.data.vertices]
    low, high = min(heights), max(heights)
    if text != ".":
        toy.place(thing, scale=(1 / (high - low),) * 2 + (1,))
        low /= high - low
    toy.place(thing, (0, -low - 0.5, 0))
    return toy.paint(toy.cut(thing, lambda centre, normal: normal.z > -0.5), "FFFFFF", gloss=0.3, own=1)


MAKE = {
    "land": land, "head": head, "road": road, "road-end": road_end, "platform": platform, "banner": banner,
    "column-high": lambda: column(2.4), "column-low": lambda: column(1.6), "column-small": lambda: column(0.8),
    "stairs": stairs, "coin": coin, "coins": lambda: heap(3, 34, 0.95, 0.5), "crown": crown, "statue": statue,
    "glass": lambda: toy.paint(ball(1), "FFD3E6", 0.9), "features": features,
    "gold": lambda: toy.paint(ball(0.95), "FFB52A", 0.6), "surface": lambda: heap(8, 30, 0.8, 0.75),
    "machine": machine, "pipe": pipe, "pipe-rings": pipe_rings, "percent": lambda: figure("%"), "point": lambda: figure("."),
    **{str(i): lambda i=i: figure(str(i)) for i in range(10)},
}

if __name__ == "__main__":
    names = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else MAKE
    for name, make in MAKE.items():
        if name not in names:
            continue
        toy.clear()
        toy.save(f"{MODELS}/{name}.glb", make())
