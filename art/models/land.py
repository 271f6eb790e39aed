"""The meadow round the board, with its plants and buildings. Each of them stands on y = 0."""
import math
import os
import sys

from mathutils import Vector, noise

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
LEAF, STEM, CREAM, GOLD = 0.12, "A9603F", "FFF1DE", "FFC02A"


def crown(balls, dark, light):
    """A treetop of several balls (x, y, z, radius, detail), lighter at the top."""
    parts = []
    low = min(y - r for _, y, _, r, _ in balls)
    high = max(y + r for _, y, _, r, _ in balls)

    def seen(centre, normal):
        hidden = any((centre - Vector(b[:3])).length < b[3] * 0.8 for b in balls)
        return not hidden and normal.y > -0.8

    for x, y, z, radius, detail in balls:

        def leaf(p):
            own, whole = (p.y - y) / radius / 2 + 0.5, (p.y - low) / (high - low)
            return toy.mix(dark, light, own * 0.55 + whole * 0.5)

        parts.append(toy.paint(toy.cut(toy.ball(radius, detail, (x, y, z)), seen), leaf, gloss=LEAF))
    return toy.join(*parts)


def trunk(height, width, sides=7):
    wood = toy.lathe([(width * 1.35, 0), (width, height * 0.3), (width * 0.9, height)], sides, 180)
    return toy.paint(wood, lambda p: toy.mix("8E4A33", STEM, p.y / height), gloss=LEAF)


def tree_round():
    head = crown([(0, 1.55, 0, 0.80, 3), (-0.62, 1.22, 0.30, 0.44, 2), (0.66, 1.16, 0.22, 0.46, 2),
                  (0.14, 2.03, 0.14, 0.47, 2)], "3FA845", "70D85E")
    return toy.join(head, trunk(0.95, 0.15))


def tree_blossom():
    head = crown([(0, 1.35, 0, 0.74, 3), (-0.50, 0.98, 0.36, 0.36, 2), (0.50, 0.95, 0.28, 0.34, 2),
                  (0.12, 1.80, 0.10, 0.42, 2)], "EE7FB0", "FFB9D6")
    return toy.join(head, trunk(0.8, 0.13))


def tree_fir():
    """A fir tree of three soft cones."""
    parts = []
    for low, high, width in ((0.24, 1.12, 0.68), (0.84, 1.68, 0.55), (1.42, 2.32, 0.41)):
        tall = high - low
        skirt = [(width * 0.86, low), (width, low + 0.07), (width * 0.93, low + 0.2),
                 (width * 0.5, low + tall * 0.64), (0, high)]
        if low > 1:
            skirt[-1:] = [(0.07, high - 0.06), (0, high)]
        thing = toy.lathe(skirt, 14, 180)
        toy.paint(thing, lambda p: toy.mix("2A9962", "55CB92", (p.y - low) / tall * 0.7 + p.y * 0.14), LEAF)
        parts.append(thing)
    return toy.join(*parts, trunk(0.32, 0.14, 6))


def bush():
    parts = []
    balls = [(0, 0, 0.36, "6CD65B"), (-0.34, 0.06, 0.24, "7BE068"), (0.33, 0.09, 0.26, "7BE068")]
    for x, z, size, light in balls:
        ball = toy.cut(toy.ball(size, 2, (x, size * 0.55, z)), lambda centre, normal: centre.y > 0)
        parts.append(toy.paint(ball, lambda p: toy.mix("36A043", light, p.y / size * 0.7), gloss=LEAF))
    return toy.join(*parts)


def house():
    """A cream cottage under a thick red roof. Its door, window and gable face the player."""
    wide, deep, wall, top = 0.84, 0.80, 0.95, 1.72
    soft = 0.07
    outline = [(wide - soft, deep), (wide, deep - soft), (wide, -deep + soft), (wide - soft, -deep),
               (-wide + soft, -deep), (-wide, -deep + soft), (-wide, deep - soft), (-wide + soft, deep)]
    slope = (top - wall) / wide
    points = [(x, 0, z) for x, z in outline] + [(x, top - abs(x) * slope, z) for x, z in outline]
    points += [(0, top, deep), (0, top, -deep)]
    faces = [(i, (i + 1) % 8, 8 + (i + 1) % 8, 8 + i) for i in range(7) if i != 3]
    faces += [(0, 8, 16, 15, 7), (3, 4, 12, 17, 11)]
    walls = toy.paint(toy.shape(points, faces, 50), lambda p: toy.mix("F0D9BE", CREAM, p.y / 0.6), gloss=0.2)

    length = math.hypot(wide + 0.2, (wide + 0.2) * slope)
    angle = math.degrees(math.atan(slope))
    roof = []
    for side in (1, -1):
        slab = toy.place(toy.soft_box((length + 0.05, 0.15, 2 * deep + 0.36), 0.05, 1),
                         (length / 2 - 0.02, 0, 0))
        toy.place(slab, (0, top + 0.05, 0), turn=(0, 0, -angle))
        roof.append(toy.place(slab, turn=(0, 0 if side == 1 else 180, 0)))
    toy.paint(toy.join(*roof), lambda p: toy.mix("F2504A", "FF6D5C", (p.y - wall) / 0.9), gloss=0.45)
    ridge = toy.tube([(0, top + 0.10, -deep - 0.16), (0, top + 0.10, deep + 0.16)], 0.06, 6)
    toy.paint(ridge, "FF8A76", gloss=0.45)

    chimney = toy.paint(toy.place(toy.soft_box((0.22, 0.62, 0.22), 0.03, 1), (0.45, 1.72, -0.30)),
                        "E58A5E",
                        gloss=0.2)
    cap = toy.paint(toy.place(toy.soft_box((0.32, 0.12, 0.32), 0.03, 1), (0.45, 2.06, -0.30)),
                    "FFF6E8",
                    gloss=0.3)
    return toy.join(walls, roof[0], ridge, chimney, cap, door(-0.34, deep), window(0.36, 0.52, deep),
                    porthole(0, 1.16, deep))


def door(x, z):

    def arch(half, height):
        return [(half, 0), *toy.arc((0, height - half), half, 0, 180, 6), (-half, 0)]

    frame = toy.paint(front(toy.plate(arch(0.24, 0.70), 0.10, 0.025, 1)), "FFFFFF", gloss=0.3)
    leaf = toy.paint(toy.place(front(toy.plate(arch(0.17, 0.62), 0.04, 0.01, 1)), (0, 0, 0.05)),
                     "3F8EF2",
                     gloss=0.5)
    knob = toy.paint(toy.ball(0.032, 1, (0.10, 0.29, 0.085)), GOLD, gloss=0.9)
    return toy.place(toy.join(frame, leaf, knob), (x, 0.0, z))


def window(x, y, z):
    frame = toy.paint(toy.soft_box((0.46, 0.40, 0.10), 0.03, 1), "FFFFFF", gloss=0.3)
    panes = []
    for px in (-0.095, 0.095):
        for py in (-0.08, 0.08):
            w, h = 0.08, 0.065
            pane = toy.shape([(px - w, py - h, 0.052), (px + w, py - h, 0.052), (px + w, py + h, 0.052),
                              (px - w, py + h, 0.052)], [(0, 1, 2, 3)])
            panes.append(toy.paint(pane, lambda p: toy.mix("52B8F5", "8FDCFF", p.y * 4 + 0.5), gloss=0.9))
    return toy.place(toy.join(front(frame), *panes), (x, y, z))


def porthole(x, y, z):
    ring = toy.lathe([(0.18, 0), (0.18, 0.05), (0.15, 0.075), (0.115, 0.06)], 14, 60)
    glass = toy.shape([(0.12 * math.sin(a), 0.055, 0.12 * math.cos(a))
                       for a in (math.tau * i / 14 for i in range(14))], [range(14)])
    thing = toy.join(toy.paint(ring, "FFF6E8", gloss=0.3), toy.paint(glass, "6CCBFF", gloss=0.9))
    return toy.place(thing, (x, y, z), turn=(90, 0, 0))


def front(thing):
    """Removes the faces at the back, which lean on a wall."""
    return toy.cut(thing, lambda centre, normal: normal.z > -0.5)


def fence():
    parts = []
    for i in range(5):
        post = toy.lathe([(0.09, 0), (0.085, 0.46), (0.055, 0.52), (0, 0.53)], 6, 80)
        parts.append(toy.place(post, ((i - 2) * 0.52, 0, 0)))
    for y in (0.17, 0.34):
        rail = [(-0.025, -0.02), (-0.025, 0.03), (0.025, 0.03), (0.025, -0.02)]
        parts.append(toy.place(toy.sweep([(1.20, 0), (-1.20, 0)], rail, 180), (0, y, 0)))
    return toy.paint(toy.join(*parts), lambda p: toy.mix("EAD7C4", "FFF8EE", p.y / 0.3), gloss=0.3)


def pond():
    sides = 26
    bank = toy.lathe([(1.10, -0.02), (1.09, 0.05), (1.01, 0.085), (0.94, 0.02)], sides, 180)
    toy.paint(bank, "F6EBC0", gloss=0.2)
    ring = [(math.sin(math.tau * i / sides), math.cos(math.tau * i / sides)) for i in range(sides)]
    points = [(0, 0.03, 0)] + [(0.62 * x, 0.03, 0.62 * z) for x, z in ring[::2]] + [(0.97 * x, 0.03, 0.97 * z)
                                                                                    for x, z in ring]
    half = sides // 2
    faces = [(0, 1 + i, 1 + (i + 1) % half) for i in range(half)]
    for i in range(half):
        a, b, c = 1 + half + 2 * i, 2 + half + 2 * i, 1 + half + (2 * i + 2) % sides
        faces += [(1 + i, a, b), (1 + i, b, 1 + (i + 1) % half), (1 + (i + 1) % half, b, c)]
    water = toy.shape(points, faces)
    toy.paint(water, lambda p: toy.mix("66D3FF", "38B4F5", Vector((p.x, p.z)).length**2), gloss=0.8)
    parts = [toy.place(toy.join(bank, water), scale=(1.15, 1, 0.86))]
    for x, z, length in ((0.12, -0.36, 0.62), (-0.42, 0.28, 0.36), (0.55, -0.02, 0.32)):
        line = [(x - length / 2, 0.036, z), (x, 0.036, z + 0.022), (x + length / 2, 0.036, z),
                (x, 0.036, z - 0.022)]
        parts.append(toy.paint(toy.shape(line, [range(4)]), "F2FCFF", gloss=0.5))
    for x, z, size in ((-0.26, -0.06, 0.17), (0.50, 0.30, 0.165)):
        leaf = [(0, 0.05, 0)] + [(math.sin(a) * 1.1, 0.045, math.cos(a) * 0.9)
                                 for a in (math.radians(30 + 300 * i / 9) for i in range(10))]
        pad = toy.shape(leaf, [(0, i, i + 1) for i in range(1, 10)])
        toy.paint(toy.place(pad, (x, 0.0, z), scale=(size, 1, size)), "4FC25B", gloss=0.3)
        bloom = toy.lathe([(0.05, 0), (0.075, 0.04), (0.045, 0.085), (0, 0.09)], 6, 180)
        parts += [pad, toy.paint(toy.place(bloom, (x + 0.03, 0.045, z - 0.02)), "FF9CCB", gloss=0.4)]
    return toy.join(*parts)


def mushroom():
    stem = toy.paint(toy.lathe([(0.10, 0), (0.075, 0.16)], 6, 180), "FFF0DC", gloss=0.2)
    cap = toy.lathe([(0.08, 0.13), (0.225, 0.14), (0.235, 0.21), (0.16, 0.33), (0, 0.385)], 10, 75)
    toy.paint(cap, lambda p: toy.mix("E2344C", "FF5A68", (p.y - 0.12) / 0.2), gloss=0.6)
    dots = []
    for turn, lean, size in ((20, 16, 0.045), (80, 42, 0.036), (150, 36, 0.042), (215, 45, 0.036),
                             (290, 38, 0.044), (345, 56, 0.034)):
        dot = toy.shape([(size * math.sin(a), 0, size * math.cos(a))
                         for a in (math.tau * i / 6 for i in range(6))], [range(6)])
        a = math.radians(lean)
        toy.place(dot, turn=(lean * 0.85, 0, 0))
        toy.place(dot, (0, 0.195 + 0.192 * math.cos(a), 0.232 * math.sin(a)))
        dots.append(toy.paint(toy.place(dot, turn=(0, turn, 0)), "FFFFFF", gloss=0.4))
    return toy.join(cap, stem, *dots)


def flower():
    """Five petals in the instance colour round a golden middle."""
    parts = []
    for i in range(5):
        half = [(0.045, 0.075, 0.05), (0.072, 0.09, 0.10), (0.052, 0.08, 0.15)]
        rim = half + [(0, 0.07, 0.168)] + [(-x, y, z) for x, y, z in reversed(half)]
        parts.append(toy.place(toy.shape(rim, [range(len(rim) - 1, -1, -1)]), turn=(0, 72 * i, 0)))
    petals = toy.paint(toy.join(*parts), "FFFFFF", gloss=0.2, own=1)
    heart = toy.lathe([(0.062, 0.07), (0.045, 0.115), (0, 0.125)], 6, 180)
    return toy.join(petals, toy.paint(heart, "FFC02A", gloss=0.4))


def stone():
    parts = []
    for x, z, size in ((0, 0, 0.25), (0.25, 0.06, 0.14)):
        ball = toy.cut(toy.ball(size, 2, (x, size * 0.4, z)), lambda centre, normal: centre.y > 0)
        parts.append(toy.paint(ball, lambda p: toy.mix("98A0BC", "CED5E8", p.y / size * 0.75), gloss=0.25))
    return toy.place(toy.join(*parts), scale=(1.05, 0.9, 0.85))


STAGE = 29.5 / 1.7  # distance from one stage of a level to the next


def ground():
    """A wide meadow with soft patches of colour: flat along the stages, with gentle waves far in front and behind.
    Its pattern repeats from stage to stage, so that the overlap of two stages' grounds is invisible. It is drawn
    in the zone's colour."""
    columns = [STAGE * i / 14 for i in range(-28, 29)]
    rows = [math.copysign(22 * abs(t) + 22 * abs(t)**5, t) for t in (2 * i / 44 - 1 for i in range(45))]

    def repeated(x, value):
        share = x / STAGE % 1
        return value(share * STAGE) * (1 - share) + value((share - 1) * STAGE) * share

    points = []
    for z in rows:
        for x in columns:
            away = min(max(0.0, abs(z) - 15), 6)
            wave = repeated(x, lambda x: noise.noise(Vector((x, 0, z)) * 0.15))
            points.append((x, away * 0.16 * (1 + wave), z))
    width = len(columns)
    faces = [(r * width + c, (r + 1) * width + c, (r + 1) * width + c + 1, r * width + c + 1)
             for r in range(len(rows) - 1) for c in range(width - 1)]

    def patch(x, z):
        return noise.noise(Vector((x * 0.33, 3.1, z * 0.33))) + 0.4 * noise.noise(Vector((x, 7.7, z)) * 0.8)

    def strength(p):
        return max(-1, min(1, repeated(p.x, lambda x: patch(x, p.z)) * 2.6))

    def own(p):
        return 1 - 0.3 * strength(p) if strength(p) > 0 else 1 + 0.07 * strength(p)

    meadow = toy.shape(points, faces, 180)
    return toy.paint(meadow, lambda p: "FFFFD8" if strength(p) > 0 else "30306A", 0, own)


MAKE = {
    "tree-round": tree_round,
    "tree-fir": tree_fir,
    "tree-blossom": tree_blossom,
    "bush": bush,
    "house": house,
    "fence": fence,
    "pond": pond,
    "mushroom": mushroom,
    "flower": flower,
    "stone": stone,
    "ground": ground
}

if __name__ == "__main__":
    toy.clear()
    for name, make in MAKE.items():
        toy.save(f"{MODELS}/{name}.glb", make())
