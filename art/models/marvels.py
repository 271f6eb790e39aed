"""Landmarks and decorations of the islands that the kit's walls and roofs cannot form. Their fronts face the
player."""
import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import (CREAM, GOLD, KIT, SWEETS, WHITE, WOOD, arch, door, flat_ring, gold, knob, post, round_window,
                 seen_from_front, slabs, sprinkle, toy)

FONT = os.path.join(KIT, "../../fonts/Fredoka-SemiBold.ttf")


def put(thing, at, turn=(0, 0, 0), scale=1):
    return toy.place(thing, at, turn, scale)


def bar(size, at, colour, gloss=0.3, soft=0.03):
    return toy.paint(put(toy.soft_box(size, soft, 1), at), colour, gloss)


def rocket():
    body = toy.paint(toy.lathe([(0.34, 0.35), (0.58, 0.8), (0.66, 1.35), (0.58, 1.95), (0.46, 2.3)], 24, 180),
                     lambda p: toy.mix("E8E6F4", WHITE, p.y - 0.5), 0.7)
    nose = toy.tint(toy.lathe([(0.475, 2.28), (0.40, 2.52), (0.22, 2.88), (0, 3.1)], 24, 180), 0.8, 0.1, 0.12)
    rim = gold(toy.lathe([(0.46, 2.24), (0.50, 2.28), (0.46, 2.33)], 24, 180))
    jet = toy.paint(toy.lathe([(0.4, 0.14), (0.3, 0.36)], 20, 60), "6B6F95", 0.7)
    fins = []
    for i in range(3):
        fin = toy.plate([(0.38, 1.05), (0.98, 0.42), (1.04, 0.0), (0.86, 0.02), (0.36, 0.42)], 0.16, 0.05, 2)
        fins.append(toy.place(fin, turn=(0, 30 + 120 * i, 0)))
    port = toy.join(
        gold(toy.lathe([(0.26, 0), (0.27, 0.07), (0.2, 0.1)], 18, 60)),
        toy.paint(toy.shape([(x, 0.07, z) for x, z in flat_ring(0.21, 18)], [range(18)]), "3FB4F7", 0.95))
    return toy.join(body, nose, rim, jet, toy.tint(toy.join(*fins), 0.7, 0.2, 0.1),
                    put(port, (0, 1.62, 0.6), (90, 0, 0)))


def hull(length, wide, high):
    """A boat's body along x: round below, a point at each end."""
    rows, points, faces = 12, [], []
    for i in range(rows + 1):
        t = 2 * i / rows - 1
        half = wide * math.sqrt(max(0.0, 1 - abs(t)**2.6)) + 0.01
        lift = high * 0.38 * t * t
        for share, y in ((-1.0, high), (-0.98, high * 0.6), (-0.7, high * 0.18), (0, 0), (0.7, high * 0.18),
                         (0.98, high * 0.6), (1.0, high)):
            points.append((t * length, y + lift * (1 if y else 0.6), share * half))
    for i in range(rows):
        for k in range(6):
            a, b = i * 7 + k, (i + 1) * 7 + k
            faces.append((a, b, b + 1, a + 1))
    deck = [(i * 7, i * 7 + 6) for i in range(rows + 1)]
    skin = toy.shape(points, faces, 60)
    planks = [(points[a][0], points[a][1] - high * 0.22, points[a][2] * 0.97) for pair in deck for a in pair]
    floor = toy.shape(planks, [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(rows)])
    return skin, floor


def sail(wide, high, at, bulge=0.25):
    """A cloth that the wind fills, seen from both sides."""
    rows, points = 5, []
    for j in range(rows + 1):
        for i in range(rows + 1):
            u, v = i / rows * 2 - 1, j / rows
            taper = 1 - 0.14 * v
            points.append(
                (u * wide / 2 * taper, v * high, bulge * (1 - u * u) * math.sin(math.pi * (0.15 + 0.8 * v))))
    faces = [
        (j * 6 + i, j * 6 + i + 1, (j + 1) * 6 + i + 1, (j + 1) * 6 + i) for j in range(5) for i in range(5)
    ]
    back = [tuple(36 + c for c in reversed(f)) for f in faces]
    return put(toy.shape(points + [(x, y, z - 0.02) for x, y, z in points], faces + back, 180), at)


def canvas(corners):
    """A flat cloth, seen from both sides."""
    count = len(corners)
    back = [(x, y, z - 0.02) for x, y, z in corners]
    return toy.shape(corners + back, [range(count), range(2 * count - 1, count - 1, -1)])


def boat():
    skin, floor = hull(0.75, 0.3, 0.3)
    mast = bar((0.05, 1.35, 0.05), (0, 0.85, 0), "FFF3E0")
    cloth = toy.paint(canvas([(0.07, 0.45, 0), (0.72, 0.5, 0.05), (0.07, 1.5, 0)]), WHITE, 0.3)
    jib = toy.paint(canvas([(-0.07, 1.3, 0), (-0.58, 0.5, 0.05), (-0.07, 0.45, 0)]), "FFE27A", 0.3)
    return toy.join(toy.tint(skin, 0.6, 0.2, 0.1), toy.paint(floor, "F0C68A", 0.2), mast, cloth, jib)


def ship():
    """A pirate ship whose sails are drawn in the instance colour."""
    skin, floor = hull(2.0, 0.72, 0.85)
    toy.paint(skin, lambda p: toy.mix("84462A", "C8794A", p.y), 0.35)
    edge = toy.paint(put(toy.copy(skin), (0, 0, 0)), GOLD, 0.8)
    toy.cut(edge, lambda centre, normal: centre.y > 0.62 + 0.3 * (centre.x / 2)**2)
    toy.place(edge, (0, 0.04, 0), scale=(1.01, 1.0, 1.03))
    cabin = toy.paint(put(toy.soft_box((0.85, 0.62, 0.95), 0.08, 1), (-1.3, 1.15, 0)), "D98A52", 0.35)
    lid = bar((1.0, 0.12, 1.1), (-1.3, 1.5, 0), "FFE2A8", 0.4)
    parts = [skin, edge, toy.paint(floor, "EBBF86", 0.2), cabin, lid]
    for x in (-1.5, -1.1):
        parts.append(round_window(1.18, 0.475, 0.8))
        put(parts[-1], (x, 0, 0))
    for x in (-0.45, 0.1, 0.65):
        parts.append(put(round_window(0.48, 0.66, 0.8), (x, 0, 0)))
    sails = []
    for x, high, wide in ((-0.35, 3.3, 1.25), (0.75, 2.8, 1.05)):
        parts.append(toy.paint(toy.lathe([(0.07, 0.5), (0.05, high)], 8, 180), "A8673F", 0.3))
        put(parts[-1], (x, 0, 0))
        parts.append(put(gold(toy.ball(0.09, 2)), (x, high, 0)))
        for y, size in ((1.25, 1.0), (2.2, 0.74)):
            sails.append(sail(wide * size, 0.78 * size, (x, y, 0.08)))
            parts.append(bar((wide * size * 0.95, 0.06, 0.06), (x, y + 0.78 * size, 0.06), "A8673F"))
    cloth = toy.paint(
        put(toy.plate([(0, 0), (0.62, 0.02), (0.56, 0.2), (0.62, 0.4), (0, 0.42)], 0.03, 0.005, 1),
            (-0.33, 2.92, 0)), "33304F", 0.3)
    skull = toy.paint(put(toy.ball(0.11, 2), (-0.05, 3.14, 0.02), scale=(1, 1, 0.35)), WHITE, 0.3)
    put(skull, (0, 0, 0))
    bow = toy.paint(toy.tube([(1.8, 1.05, 0), (2.45, 1.45, 0)], [0.08, 0.05], 7), "A8673F", 0.3)
    return toy.join(*parts, toy.tint(toy.join(*sails), 0.3, 0.05, 0.1), cloth, bow)


def wheel():
    """A Ferris wheel whose part `wheel` turns."""
    legs = []
    for z in (-0.42, 0.42):
        for x in (-0.95, 0.95):
            legs.append(toy.tube([(x, 0, z * 1.3), (0, 2.1, z)], 0.085, 7))
    stand = toy.paint(toy.join(*legs), WHITE, 0.5)
    foot = toy.tint(toy.cut(put(toy.soft_box((2.5, 0.3, 1.5), 0.1, 1), (0, 0.1, 0)), lambda c, n: n.y > -0.5),
                    0.45)
    ring = []
    for z in (-0.24, 0.24):
        for r in (1.62, 1.22):
            line = [(r * math.sin(a), r * math.cos(a), z) for a in (math.tau * i / 28 for i in range(28))]
            ring.append(toy.tint(toy.tube(line, 0.06 if r > 1.5 else 0.035, 5, closed=True), 0.6, 0.1, 0.1))
        for i in range(8):
            a = math.tau * i / 8
            ring.append(
                toy.paint(toy.tube([(0, 0, z), (1.62 * math.sin(a), 1.62 * math.cos(a), z)], 0.035, 5), WHITE,
                          0.5))
    colours = ("FF4A55", "FFCB1F", "47C93A", "27A4FF", "A45BFA", "FF8B22", "FF7DB8", "35D0C0")
    for i, colour in enumerate(colours):
        a = math.tau * i / 8
        skin = [
            (0.29 * math.cos(t), 0.29 * math.sin(t)) for t in (math.radians(-90 + 22.5 * k) for k in range(9))
        ]
        cabin = toy.paint(toy.lathe(skin, 12, 180), colour, 0.7)
        toy.paint(cabin, "D6F4FF", 0.95, where=lambda centre, normal: 0 < centre.y < 0.12)
        ring.append(put(cabin, (1.62 * math.sin(a), 1.62 * math.cos(a), 0)))
    hub = gold(toy.lathe([(0.22, -0.5), (0.26, -0.42), (0.26, 0.42), (0.2, 0.5), (0, 0.52)], 14, 50))
    turning = toy.join(*ring, put(hub, (0, 0, 0), (90, 0, 0)))
    turning.location = (0, 2.1, 0)
    return {"body": toy.join(stand, foot), "wheel": turning}


def engine():
    """A toy locomotive that faces right."""
    boiler = toy.tint(
        put(toy.lathe([(0.34, -0.55), (0.36, -0.5), (0.36, 0.5), (0.32, 0.57), (0, 0.6)], 18, 50),
            (0.25, 0.62, 0), (0, 0, -90)), 0.7, 0.15, 0.15)
    cabin = toy.tint(put(toy.soft_box((0.6, 0.8, 0.8), 0.08, 1), (-0.52, 0.82, 0)), 0.6)
    lid = bar((0.78, 0.12, 0.98), (-0.52, 1.26, 0), "FFE2A8", 0.5, 0.05)
    base = bar((1.75, 0.16, 0.72), (0, 0.28, 0), "4A4F86", 0.5)
    stack = gold(toy.lathe([(0.1, 0.9), (0.1, 1.2), (0.19, 1.42), (0.16, 1.42)], 12, 50))
    parts = [boiler, cabin, lid, base, put(stack, (0.56, 0, 0)), put(gold(toy.ball(0.12, 2)), (0.1, 1.0, 0))]
    for x in (-0.15, 0.42):
        parts.append(
            gold(
                put(toy.lathe([(0.365, -0.03), (0.385, 0), (0.365, 0.03)], 18, 180), (x, 0.62, 0),
                    (0, 0, -90))))
    for side in (-1, 1):
        pane = toy.paint(put(toy.soft_box((0.32, 0.3, 0.04), 0.02, 1), (-0.52, 0.94, side * 0.4)), "8FDDF5",
                         0.9)
        parts.append(pane)
        for x, size in ((-0.55, 0.25), (0.02, 0.2), (0.48, 0.2)):
            disc = toy.lathe([(size, -0.04), (size, 0.04), (size * 0.7, 0.06), (0, 0.06)], 14, 50)
            toy.paint(disc, "E8445A", 0.6)
            toy.paint(disc,
                      GOLD,
                      0.8,
                      where=lambda centre, normal: math.hypot(centre.x, centre.z) < size * 0.6)
            parts.append(put(disc, (x, size, side * 0.38), (90 * side, 0, 0)))
    return toy.join(*parts)


def wagon():
    load = toy.join(*[
        toy.paint(toy.ball(0.22, 2, (x, 0.78, z)), colour, 0.6)
        for x, z, colour in ((-0.35, 0.1, "FF4A55"), (0.02, -0.08, "FFCB1F"), (0.36, 0.1, "27A4FF"))
    ])
    tub = toy.tint(put(toy.soft_box((1.2, 0.5, 0.76), 0.07, 1), (0, 0.56, 0)), 0.6)
    parts = [load, tub, bar((1.3, 0.12, 0.66), (0, 0.26, 0), "4A4F86", 0.5)]
    for x in (-0.38, 0.38):
        for side in (-1, 1):
            disc = toy.paint(toy.lathe([(0.2, -0.04), (0.2, 0.04), (0, 0.06)], 12, 50), "E8445A", 0.6)
            parts.append(put(disc, (x, 0.2, side * 0.38), (90 * side, 0, 0)))
    return toy.join(*parts)


def horn():
    """A music box with a large golden-rimmed horn."""
    case = toy.paint(
        toy.cut(put(toy.soft_box((1.35, 0.62, 1.15), 0.08, 1), (0, 0.33, 0)), lambda c, n: n.y > -0.5),
        lambda p: toy.mix("A4542E", "D98648", p.y * 1.4), 0.5)
    lid = bar((1.5, 0.13, 1.3), (0, 0.68, 0), "FFE2A8", 0.5, 0.05)
    disc = toy.paint(put(toy.lathe([(0.5, 0), (0.5, 0.06), (0.18, 0.065)], 24, 50), (0.05, 0.75, 0.02)),
                     "3A2F5B", 0.8)
    label = gold(put(toy.lathe([(0.19, 0), (0.18, 0.08), (0, 0.085)], 14, 50), (0.05, 0.75, 0.02)))
    line = [(-0.45, 0.7, -0.35), (-0.55, 1.1, -0.45), (-0.5, 1.5, -0.42), (-0.25, 1.8, -0.2),
            (0.0, 1.98, 0.05)]
    neck = gold(toy.tube(line, [0.07, 0.07, 0.08, 0.11, 0.16], 9))

    def petal(a):
        wave = 0.1 * abs(math.sin(a * 4))
        return [(0.14, 0), (0.24, 0.3), (0.5, 0.62), (0.95 - wave, 0.78 + wave), (1.0 - wave, 0.86 + wave),
                (0.9 - wave, 0.84 + wave), (0.45, 0.72), (0.2, 0.4), (0.0, 0.1)]

    flower = toy.turned(petal, 32, 180)
    toy.tint(flower, 0.75, 0.3, 0.3)
    gold_rim = [(i, petal(math.tau * i / 32)[4]) for i in range(32)]
    rim = gold(
        toy.tube(
            [(r * math.sin(math.tau * i / 32), y, r * math.cos(math.tau * i / 32)) for i, (r, y) in gold_rim],
            0.045,
            5,
            closed=True))
    bell = put(toy.join(flower, rim), (-0.02, 1.92, 0.0), (62, 24, 0), 1.05)
    return toy.join(case, lid, disc, label, neck, bell)


def volcano():
    """A volcano with a workshop in its foot."""

    def slope(a):
        rough = 0.08 * math.sin(a * 3) + 0.05 * math.sin(a * 7 + 1)
        return [(1.75 + rough * 2, 0), (1.35 + rough, 0.55), (0.95 + rough, 1.25), (0.66 + rough / 2, 2.0),
                (0.62, 2.15), (0.5, 2.16), (0.42, 1.98)]

    rock = toy.tint(toy.turned(slope, 28, 24), 0.2, 0.3, 0.16)
    lake = toy.paint(put(toy.lathe([(0.52, 0), (0.4, 0.16), (0, 0.22)], 20, 180), (0, 2.06, 0)), "FFD23A",
                     0.8)
    parts = [rock, lake]
    for turn, length, wide in ((20, 7, 0.2), (75, 5, 0.14), (-48, 6, 0.17), (-100, 5, 0.14), (170, 5, 0.16)):
        profile = ((0.4, 2.08), (0.6, 2.2), (0.7, 2.1), (0.74, 1.9), (0.92, 1.42), (1.06, 1.12), (1.32, 0.7),
                   (1.5, 0.45))
        line = [(0.03 * math.sin(i * 2), y, r + 0.02) for i, (r, y) in enumerate(profile[:length + 1])]
        stream = toy.tube(
            line, [wide * (0.7 + 0.5 * (i == length) + 0.1 * math.sin(i * 3)) for i in range(length + 1)], 7)
        toy.paint(stream, lambda p: toy.mix("FF5A26", "FFC22E", (p.y - 0.5) / 1.6), 0.8)
        parts.append(toy.place(stream, turn=(0, turn, 0)))
    return toy.join(*parts, put(door(), (-0.35, 0, 0.75), (0, -14, 0), 1.45))


def tree():
    """A tree as large as a house, with a house in it."""
    trunk = toy.lathe([(0.95, 0), (0.62, 0.22), (0.48, 0.8), (0.5, 1.5), (0.66, 2.0)], 14, 180)
    wood = [trunk]
    for turn, out in ((20, 1.15), (110, 1.05), (200, 1.2), (300, 1.1)):
        root = toy.tube([(0, 0.35, 0.3), (0, 0.14, 0.75), (0, 0.02, out)], [0.2, 0.15, 0.06], 6)
        wood.append(toy.place(root, turn=(0, turn, 0)))
    toy.paint(toy.join(*wood), lambda p: toy.mix("8A4E32", "C88452", p.y / 2), 0.2)
    crown = []
    balls = ((0, 2.75, -0.1, 1.05), (-0.95, 2.35, 0.0, 0.72), (0.98, 2.4, 0.0, 0.74), (0.1, 3.5, -0.05, 0.75),
             (-0.55, 3.1, 0.35, 0.6), (0.6, 3.1, 0.3, 0.62))
    for x, y, z, size in balls:

        def free(centre, normal):
            return not any(math.dist(centre, b[:3]) < b[3] * 0.9 for b in balls if b[:3] != (x, y, z))

        crown.append(toy.cut(toy.ball(size, 3, (x, y, z)), free))
    leaves = toy.tint(toy.join(*crown), 0.18, 0.32, 0.2)
    deck = toy.paint(
        put(toy.lathe([(0.6, -0.08), (0.98, -0.06), (0.98, 0.05), (0.4, 0.05)], 16, 50), (0, 1.25, 0.15)),
        "E3A764", 0.25)
    posts = [
        toy.paint(post(0.035, 1.28, 1.6, 0.92 * x, 0.15 + 0.92 * z), "FFE2A8")
        for x, z in flat_ring(1, 12)
        if z > -0.2
    ]
    rail = toy.paint(put(toy.lathe([(0.9, 0), (0.95, 0.02), (0.9, 0.05)], 16, 180), (0, 1.58, 0.15)),
                     "FFE2A8", 0.3)
    gate = put(door(), (0, 0, -0.08), scale=1.05)
    upper = put(door(), (0, 1.28, -0.02), scale=0.85)
    apples = [
        toy.paint(toy.ball(0.12, 2, at), "FF4A55", 0.8)
        for at in ((-1.15, 2.5, 0.68), (0.35, 2.55, 0.98), (1.2, 2.75, 0.62), (-0.3, 3.45, 0.85), (0.5, 3.85,
                                                                                                   0.55))
    ]
    return toy.join(wood[0], leaves, deck, *posts, rail, gate, upper, *apples)


def book():
    """A closed book that lies flat, its spine towards the player."""
    high, wide, deep = 0.3, 1.5, 1.1
    pages = bar((wide - 0.1, high - 0.08, deep - 0.1), (0.02, high / 2, -0.04), "FFF6DC", 0.15, 0.02)
    lids = [put(toy.soft_box((wide, 0.05, deep), 0.02, 1), (0, y, 0)) for y in (0.025, high - 0.025)]
    back = toy.cut(put(toy.soft_box((wide, high, 0.12), 0.055, 2), (0, high / 2, deep / 2)),
                   lambda c, n: n.z > -0.5)
    cover = toy.tint(toy.join(*lids, back), 0.5, 0.15, 0.12)
    bands = [
        bar((0.06, high + 0.02, 0.13), (x, high / 2, deep / 2 + 0.005), GOLD, 0.9, 0.02) for x in (-0.5, 0.5)
    ]
    return toy.join(pages, cover, *bands)


def book_roof():
    """An open book as a roof."""
    cover = toy.tint(slabs(0.92, 1.5, 0.66, 0.1), 0.5, 0.15, 0.12)
    pages = toy.paint(put(slabs(0.84, 1.4, 0.6, 0.16), (0, -0.06, 0)), "FFF6DC", 0.15)
    back = gold(put(toy.soft_box((0.14, 0.08, 1.52), 0.03, 1), (0, 0.75, 0)))
    gap = toy.paint(toy.shape([(-0.66, 0, 0.55), (0.66, 0, 0.55), (0, 0.5, 0.55)], [(0, 1, 2)]), CREAM, 0.2)
    return toy.join(cover, pages, back, gap, round_window(0.2, 0.55, 0.8))


def hive():
    """A beehive of straw rings, with honey running from its top."""
    straw, radii = [], (0.82, 0.98, 1.04, 1.0, 0.9, 0.72, 0.45)
    for i, r in enumerate(radii):
        y = 0.17 + 0.29 * i
        ring = toy.lathe([(r * 0.9, -0.17), (r + 0.05, -0.1), (r + 0.09, 0), (r + 0.05, 0.1),
                          (r * 0.86, 0.17)], 24, 180)
        straw.append(toy.tint(put(ring, (0, y, 0)), 0.35, 0.24, 0.16))
    top = toy.tint(put(toy.lathe([(0.42, 0), (0.3, 0.12), (0, 0.18)], 16, 180), (0, 2.05, 0)), 0.35, 0.2, 0.1)

    def coat(a):
        drip = 0.12 + 0.34 * max(0, math.sin(a * 5))**0.8
        return [(0.60 + drip * 0.62, -drip), (0.66 + drip * 0.62, -drip - 0.02), (0.68 + drip * 0.42, 0.0),
                (0.5, 0.22), (0.26, 0.36), (0, 0.4)]

    honey = toy.paint(put(toy.turned(coat, 40, 180), (0, 1.9, 0)),
                      lambda p: toy.mix("F79A14", "FFC63A", (p.y - 1.3)), 0.95)
    hole = toy.paint(put(toy.lathe([(0.2, 0), (0.19, 0.03), (0, 0.03)], 16, 50), (0, 1.22, 1.02), (84, 0, 0)),
                     "5A2E14", 0.2)
    rim = toy.paint(
        put(toy.lathe([(0.19, 0), (0.25, 0.04), (0.19, 0.09)], 16, 80), (0, 1.22, 0.98), (84, 0, 0)),
        "FFE2A8", 0.4)
    gate = put(door(), (0, 0, 0.36), scale=1.05)
    return toy.join(*straw, top, honey, hole, rim, gate)


def bee():
    """A bee that hovers over flowers."""
    body = toy.paint(put(toy.ball(0.2, 3), (0, 0, 0), scale=(1.25, 1, 1)), "FFCB1F", 0.6)
    toy.paint(body, "3A2A4A", 0.5, where=lambda c, n: 0.0 < c.x + 0.16 < 0.08 or 0.0 < c.x < 0.07)
    wings = [
        toy.paint(put(toy.ball(0.14, 2), (-0.02, 0.24, z), (0, 0, 20), (0.8, 1.2, 0.25)), "F0FBFF", 0.9)
        for z in (0.07, -0.07)
    ]
    eyes = [toy.paint(toy.ball(0.04, 1, (0.2, 0.05, z)), "2A1838", 0.9) for z in (0.1, -0.1)]
    return toy.join(body, *wings, *eyes)


def shell():
    """A great scallop that stands upright."""
    rays, rows, points = 26, 6, []
    for i in range(rays + 1):
        a = math.radians(-112 + 224 * i / rays)
        for k in range(rows + 1):
            t = k / rows
            r = 0.12 + 1.25 * t * (1 - 0.045 * a**4 / 2) * (1 + 0.03 * (i % 2))
            dome = 0.42 * math.sin(math.pi * (0.1 + 0.72 * t)) * math.cos(a * 0.7)
            ridge = (0.09 if i % 2 else -0.02) * t
            points.append((r * math.sin(a), 0.1 + r * math.cos(a), dome + ridge))
    faces = [(i * 7 + k, (i + 1) * 7 + k, (i + 1) * 7 + k + 1, i * 7 + k + 1)
             for i in range(rays)
             for k in range(rows)]
    count = len(points)
    back = [tuple(count + c for c in reversed(f)) for f in faces]
    flat = [(x, y, z * 0.2 - 0.12) for x, y, z in points]
    skin = toy.tint(toy.shape(points + flat, faces + back, 180), 0.7, 0.25, 0.42)

    def is_pale(centre, normal):
        return centre.z > -0.05 and int(math.degrees(math.atan2(centre.x, centre.y - 0.1)) / 17.23 + 20) % 2 == 0

    toy.paint(skin, WHITE, 0.7, own=0.66, where=is_pale)
    edge = toy.tube([points[i * 7 + 6] for i in range(rays + 1)], 0.055, 5)
    return toy.join(skin, toy.paint(edge, "FFF1DE", 0.6))


def sails():
    """A pinwheel for the front of a mill, 0.6 from the mill's middle. Its part `sails` turns."""
    arms = []
    for i in range(6):
        leaf = toy.plate([(0.06, 0.12), (0.34, 0.5), (0.38, 0.95), (0.2, 1.22), (0.0, 1.26), (-0.06, 0.9),
                          (-0.05, 0.2)], 0.07, 0.02, 1)
        toy.place(leaf, turn=(0, 14, 0))
        toy.tint(leaf, 0.5, 0.05, 0.1) if i % 2 else toy.paint(leaf, WHITE, 0.5)
        arms.append(toy.place(leaf, turn=(0, 0, 60 * i)))
    hub = gold(
        put(toy.lathe([(0.17, -0.05), (0.17, 0.06), (0.1, 0.13), (0, 0.14)], 12, 60), (0, 0, 0), (90, 0, 0)))
    turning = toy.join(*arms, hub)
    turning.location = (0, 0, 0.86)
    axle = toy.paint(put(toy.lathe([(0.08, 0), (0.08, 0.4)], 8, 80), (0, 0, 0.45), (90, 0, 0)), "8A5A3C", 0.3)
    return {"body": axle, "sails": turning}


def ring():
    """A doughnut with icing and sprinkles. Several can be stacked, each 0.5 higher."""
    dough = toy.paint(toy.lathe([(0.4, 0.08), (0.62, 0.0), (0.9, 0.06), (1.0, 0.26)], 28, 180), "D98E4A", 0.3)

    def coat(a):
        drop = 0.08 * math.sin(a * 7) + 0.05 * math.sin(a * 4)
        return [(1.0, 0.2 + drop), (1.05, 0.24 + drop), (1.0, 0.42), (0.78, 0.56), (0.56, 0.54), (0.42, 0.42),
                (0.4, 0.2), (0.4, 0.08)]

    parts = [dough, toy.tint(toy.turned(coat, 42, 180), 0.75, 0.2, 0.12)]
    for i in range(15):
        a, r = i * 2.4, (0.72, 0.86, 0.97)[i % 3]
        y = (0.56, 0.5, 0.4)[i % 3]
        crumb = sprinkle()
        toy.place(crumb, turn=(0, i * 77, 0))
        toy.place(crumb, (0, 0, 0), ((0, 25, 50)[i % 3], 0, 0))
        parts.append(
            toy.paint(toy.place(toy.place(crumb, (0, y, r)), turn=(0, math.degrees(a), 0)), SWEETS[i % 6],
                      0.5))
    return toy.join(*parts)


def hoop():
    """A plain toy ring, 0.42 high."""
    return toy.tint(
        toy.lathe([(0.5, 0.02), (0.9, 0.0), (1.0, 0.08), (1.03, 0.21), (1.0, 0.34), (0.9, 0.42), (0.5, 0.4), (0.5, 0.02)],
                  28, 180), 0.75, 0.2, 0.15)


def cube():
    """A wooden toy brick with letters, 1 high."""
    parts = [toy.tint(put(toy.soft_box((1, 1, 1), 0.1, 1), (0, 0.5, 0)), 0.5, 0.12, 0.1)]
    for letter, turn in (("A", 0), ("B", 90), ("C", -90)):
        field = toy.shape([(-0.34, -0.34, 0.505), (0.34, -0.34, 0.505), (0.34, 0.34, 0.505),
                           (-0.34, 0.34, 0.505)], [range(4)])
        sign = seen_from_front(toy.lettering(letter, FONT, 0.66, 0.06, 0, 1, 3))
        side = toy.join(toy.paint(field, CREAM, 0.4), toy.tint(put(sign, (0, 0, 0.51)), 0.5, 0.1, 0))
        parts.append(put(side, (0, 0.5, 0), (0, turn, 0)))
    return toy.join(*parts)


def chest():
    """An open chest full of treasure."""
    tub = toy.tint(
        toy.cut(put(toy.soft_box((1.5, 0.8, 0.95), 0.07, 1), (0, 0.4, 0)), lambda c, n: n.y > -0.5), 0.45,
        0.2, 0.1)
    lid = toy.lathe([(0.5, -0.75), (0.5, 0.75), (0.41, 0.75), (0.41, -0.75), (0.5, -0.75)], 10, 30, arc=180)
    cover = toy.tint(put(lid, (0, 0, 0), (0, 0, 90)), 0.45, 0.15, 0.1)
    put(cover, (0, 0.0, 0.5))  # its pivot is the back edge
    put(cover, (0, 0.78, -0.46), (-98, 0, 0))
    bands = [bar((0.13, 0.84, 1.0), (x, 0.41, 0), GOLD, 0.9) for x in (-0.5, 0.5)]
    lock = gold(put(toy.plate(toy.star(0.17), 0.08, 0.02, 1), (0, 0.5, 0.51)))
    heap = []
    for i in range(15):
        a, r = i * 2.4, 0.11 * math.sqrt(i)
        heap.append(
            toy.paint(
                toy.cut(toy.ball(0.17, 2, (r * 1.5 * math.sin(a), 0.9 - r * 0.25, r * 0.85 * math.cos(a))),
                        lambda c, n: n.y > -0.2), GOLD if i % 4 else SWEETS[i // 4 % 4], 0.9))
    return toy.join(tub, cover, *bands, lock, *heap)


def gear():
    """A toothed wheel that stands upright, 1.2 wide."""

    def tooth(a):
        out = 0.6 if round(a / math.tau * 40) % 4 < 2 else 0.47
        return [(0.24, -0.1), (out, -0.1), (out, 0.1), (0.24, 0.1), (0.24, -0.1)]

    return toy.tint(put(toy.turned(tooth, 40, 40), (0, 0.6, 0), (90, 0, 0)), 0.85, 0.15, 0.15)


def note():
    """Two joined musical notes."""
    heads = [put(toy.ball(0.2, 3), (x, 0.2, 0), (0, 0, 25), (1.2, 0.9, 0.7)) for x in (-0.36, 0.4)]
    stems = [put(toy.soft_box((0.09, 1.0, 0.1), 0.03, 1), (x, 0.72, 0)) for x in (-0.16, 0.6)]
    beam = put(toy.soft_box((0.9, 0.22, 0.14), 0.04, 1), (0.22, 1.2, 0), (0, 0, 8))
    return toy.tint(toy.join(*heads, *stems, beam), 0.8, 0.15, 0.15)


def balloons():
    """A bunch of balloons on strings."""
    parts = []
    for x, y, z, colour in ((-0.34, 1.5, 0, "FF4A55"), (0.32, 1.55, 0.05, "FFCB1F"),
                            (0, 1.9, -0.05, "27A4FF"), (0.02, 1.32, 0.26, "47C93A"), (-0.05, 1.62, -0.3,
                                                                                      "A45BFA")):
        parts.append(toy.paint(put(toy.ball(0.27, 3), (x, y, z), scale=(1, 1.18, 1)), colour, 0.8))
        parts.append(toy.paint(toy.tube([(0, 0, 0), (x * 0.8, y - 0.3, z * 0.8)], 0.012, 4), WHITE, 0.3))
    return toy.join(*parts)


def snowman():
    parts = [
        toy.paint(toy.ball(size, 3, (0, y, 0)), lambda p: toy.mix("CFE3F7", WHITE, p.y * 1.2), 0.3)
        for size, y in ((0.36, 0.3), (0.27, 0.78))
    ]
    nose = toy.paint(put(toy.lathe([(0.05, 0), (0, 0.24)], 7, 60), (0, 0.78, 0.25), (90, 0, 0)), "FF8B22",
                     0.4)
    eyes = [toy.paint(toy.ball(0.035, 1, (x, 0.87, 0.235)), "2A1838", 0.8) for x in (-0.09, 0.09)]
    scarf = toy.tint(
        toy.join(toy.lathe([(0.2, 0.53), (0.29, 0.56), (0.29, 0.64), (0.22, 0.66)], 14, 180),
                 put(toy.soft_box((0.11, 0.3, 0.06), 0.02, 1), (0.13, 0.45, 0.33), (-12, 0, 0))), 0.3)
    hat = toy.tint(
        toy.join(toy.lathe([(0.25, 1.0), (0.25, 1.05), (0.16, 1.05), (0.15, 1.28), (0, 1.28)], 14, 50)), 0.4)
    return toy.join(*parts, nose, *eyes, scarf, hat)


def lampion():
    """A round paper lantern on its post."""
    post = toy.paint(toy.tube([(0, 0, 0), (0, 1.3, 0), (0.08, 1.48, 0), (0.3, 1.5, 0)], 0.045, 6), "8A4A36",
                     0.3)
    paper = toy.tint(
        put(toy.lathe([(0.1, -0.2), (0.2, -0.14), (0.26, 0), (0.2, 0.14), (0.1, 0.2)], 14, 180),
            (0.3, 1.16, 0)), 0.6, 0.1, 0.3)
    caps = [
        gold(put(toy.lathe([(0.11, -0.03), (0.11, 0.03), (0, 0.03)], 10, 50), (0.3, y, 0)))
        for y in (0.96, 1.37)
    ]
    return toy.join(post, paper, *caps)


def parasol():
    """A sunshade, with a towel beside it."""

    def cloth(a):
        edge = -0.03 * abs(math.sin(a * 4))
        return [(0.72, edge), (0.7, 0.06), (0.4, 0.28), (0, 0.38)]

    top = toy.tint(toy.turned(cloth, 32, 60), 0.35, 0.1, 0.05)
    toy.paint(top,
              WHITE,
              0.35,
              own=0,
              where=lambda c, n: int(math.degrees(math.atan2(c.x, c.z)) % 360 / 45) % 2 == 0)
    pole = toy.paint(toy.lathe([(0.03, 0), (0.03, 1.3)], 6, 180), WHITE, 0.4)
    towel = toy.tint(
        toy.cut(put(toy.soft_box((0.4, 0.05, 0.85), 0.02, 1), (0.5, 0.02, 0.2), (0, 20, 0)),
                lambda c, n: n.y > -0.5), 0.1, 0, 0.3)
    return toy.join(put(top, (0, 1.05, 0)), pole, towel)


def sheaf():
    """A sheaf of ripe corn."""
    parts = []
    for i in range(13):
        a, lean = i * 2.4, 3 + 5.2 * math.sqrt(i)
        ear = toy.lathe([(0.02, 0), (0.02, 0.62), (0.075, 0.7), (0.06, 0.95), (0, 1.02)], 5, 180)
        parts.append(toy.place(toy.place(ear, turn=(lean, 0, 0)), turn=(0, math.degrees(a), 0)))
    corn = toy.paint(toy.join(*parts), lambda p: toy.mix("D99A2E", "FFD968", p.y), 0.25)
    return toy.join(corn,
                    toy.tint(toy.lathe([(0.1, 0.25), (0.17, 0.3), (0.17, 0.38), (0.12, 0.42)], 10, 180), 0.4))


def barrel():
    """A barrel that lies on its side."""
    body = toy.paint(toy.lathe([(0.3, 0), (0.38, 0.35), (0.3, 0.7), (0, 0.7)], 14, 60),
                     lambda p: toy.mix("A8602F", "D98E52", p.y), 0.3)
    hoops = [
        toy.lathe([(r, y - 0.04), (r + 0.03, y), (r, y + 0.04)], 14, 180)
        for r, y in ((0.35, 0.16), (0.35, 0.54))
    ]
    return toy.join(body, toy.paint(toy.join(*hoops), "6E7FA8", 0.7))


def scope_stand():
    """A telescope on a tripod."""
    pipe = toy.tint(toy.lathe([(0.09, -0.4), (0.1, 0.1), (0.14, 0.12), (0.15, 0.5)], 12, 50), 0.7)
    ends = gold(
        toy.join(toy.lathe([(0.15, 0.46), (0.18, 0.5), (0.15, 0.56)], 12, 60),
                 toy.lathe([(0.1, 0.08), (0.15, 0.1), (0.15, 0.16)], 12, 60)))
    legs = [toy.tube([(0, 0.72, 0), (0.32 * x, 0, 0.32 * z)], 0.03, 5) for x, z in flat_ring(1, 3)]
    return toy.join(put(toy.join(pipe, ends), (0, 0.85, 0), (0, 0, -50)),
                    toy.paint(toy.join(*legs), WOOD, 0.3))


def digit(figure):
    """A number that is a building of its own, 2 high."""
    if figure == 1:  # in this font, two outlines of the 1 overlap, and Blender would cut a hole there
        outline = toy.rounded([(0, 0), (0.56, 0), (0.56, 2), (0.1, 2), (-0.46, 1.56), (-0.2, 1.16), (0, 1.32)], 0.24, 3)
        body = toy.plate(outline, 0.8, 0.09)
    else:
        body = toy.lettering(str(figure), FONT, 2.9, 0.8, 0.05, 1, 6 if figure == 8 else 3)
    body = toy.tint(put(body, (0, 0, 0)), 0.6, 0.16, 0.14)
    heights = [vertex.co.y for vertex in body.data.vertices]
    low, high = min(heights), max(heights)
    toy.place(body, (0, -low * 2 / (high - low), 0), scale=(2 / (high - low),) * 2 + (1,))
    return body


def podium():
    """A podium for the numbers. `walls` and `floor` have colours of their own."""
    parts = {}
    walls = [toy.lathe([(r, low), (r, high)], 40, 50) for r, low, high in ((2.75, 0, 0.3), (2.35, 0.3, 0.62))]
    parts["podium-walls"] = toy.tint(toy.join(*[put(w, (0, 0, 0), scale=(1, 1, 0.5)) for w in walls]), 0.4)
    floors = [
        toy.lathe([(r, y - 0.05), (r + 0.05, y - 0.02), (r + 0.03, y + 0.03), (inner, y + 0.03)], 40, 50)
        for r, inner, y in ((2.75, 2.2, 0.3), (2.35, 0, 0.62))
    ]
    parts["podium-floor"] = toy.tint(toy.join(*[put(f, (0, 0, 0), scale=(1, 1, 0.5)) for f in floors]), 0.5,
                                     0, 0.1)
    return parts


def arena():
    """Three rows of seats round a sandy floor, open to the player."""
    gap, sides = 96, 40
    profile = [(3.62, 0), (3.5, 0.1), (3.46, 1.45), (3.62, 1.5), (3.62, 1.72), (3.12, 1.72), (3.12, 1.25), (2.72, 1.22),
               (2.72, 0.85), (2.32, 0.82), (2.32, 0.45), (1.95, 0.42), (1.95, 0.0)]
    ring = toy.place(toy.lathe(profile, sides, 30, 360 - gap), turn=(0, gap / 2, 0))
    toy.paint(ring, lambda p: toy.mix("F3DCE4", "FFF6F2", p.y), 0.35)
    toy.paint(ring, lambda p: toy.mix("7A4FD0", "A678F0", p.y / 1.3), 0.4,
              where=lambda c, n: math.hypot(c.x, c.z) < 3.13 and c.y < 1.4)
    toy.paint(ring, GOLD, 0.85, where=lambda c, n: c.y > 1.46)
    parts = [ring]
    for side in (-1, 1):
        a = math.radians(side * gap / 2)
        corners = [(r * math.sin(a), y, r * math.cos(a)) for r, y in profile]
        end = toy.shape(corners, [range(len(corners)) if side < 0 else range(len(corners) - 1, -1, -1)])
        parts.append(toy.paint(end, "F3DCE4", 0.35))
    floor = toy.lathe([(1.96, 0.02), (1.7, 0.03)], sides, 80)
    sand = toy.shape([(x, 0.03, z) for x, z in flat_ring(1.7, sides)], [range(sides)])
    parts += [toy.paint(floor, GOLD, 0.7), toy.paint(sand, "FFE3A6", 0.1)]
    for turn in (62, 100, 260, 298):
        cloth = toy.plate([(-0.34, 0), (0.34, 0), (0.34, -0.85), (0, -1.08), (-0.34, -0.85)], 0.05, 0.01, 1)
        toy.paint(cloth, "F2485A" if turn in (62, 298) else "3F7BF2", 0.35)
        mark = gold(put(toy.plate(toy.star(0.17), 0.05, 0.01, 1), (0, -0.42, 0.03)))
        parts.append(put(put(toy.join(cloth, mark), (0, 1.35, 3.54)), (0, 0, 0), (0, turn, 0)))
    return toy.join(*parts)


def pillar():
    """A slim column with a golden star on top."""
    column = toy.lathe([(0.34, 0), (0.32, 0.14), (0.24, 0.2), (0.21, 2.5), (0.3, 2.6), (0.32, 2.74), (0, 2.74)], 16, 50)
    toy.paint(column, lambda p: toy.mix("EBD8EA", WHITE, p.y / 2), 0.45)
    return toy.join(column, gold(put(toy.plate(toy.star(0.46, roundness=2), 0.24, 0.05, 2), (0, 3.16, 0))))


MAKE = {
    "rocket": rocket,
    "boat": boat,
    "ship": ship,
    "wheel": wheel,
    "engine": engine,
    "wagon": wagon,
    "horn": horn,
    "volcano": volcano,
    "tree": tree,
    "book": book,
    "roof-book": book_roof,
    "hive": hive,
    "bee": bee,
    "shell": shell,
    "sails": sails,
    "ring": ring,
    "hoop": hoop,
    "cube": cube,
    "chest": chest,
    "gear": gear,
    "note": note,
    "balloons": balloons,
    "snowman": snowman,
    "lampion": lampion,
    "parasol": parasol,
    "sheaf": sheaf,
    "barrel": barrel,
    "telescope": scope_stand,
    "arena": arena,
    "pillar": pillar,
}

if __name__ == "__main__":
    toy.clear()
    for name, make in MAKE.items():
        toy.save(f"{KIT}/{name}.glb", make())
    toy.save(f"{KIT}/question.glb", digit("?"))
    for figure in range(10):
        toy.save(f"{KIT}/digit-{figure}.glb", digit(figure))
    for name, part in podium().items():
        toy.save(f"{KIT}/{name}.glb", part)
