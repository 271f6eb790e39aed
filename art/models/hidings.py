"""Containers that hide blocks (box, pinata and pipe; barrel and ice are in `things`), and the pieces into which
they break."""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
GOLD = "FFC02A"
CARD, CARD_DARK, TAPE = "B98A66", "8A5C3E", "FF5A4E"
PINK, SUN, SEA, CREAM = "FF5FA2", "FFD040", "35C9E6", "FFF1D6"


def box():
    """A box without its lid, which is made of two separate flaps."""
    wall = toy.lathe([(0.405, 0), (0.425, 0.03), (0.425, 0.61), (0.415, 0.63), (0.385, 0.63), (0.375, 0.60),
                      (0.375, 0.1), (0, 0.1)], 24, 40)

    def square(p):
        """Changes a circle into a square with round corners."""
        turn = math.atan2(p.x, p.z)
        wide = (abs(math.sin(turn)) ** 9 + abs(math.cos(turn)) ** 9) ** (-1 / 9)
        return (p.x * wide, p.y, p.z * wide)

    toy.bend(wall, square)
    toy.paint(wall, lambda p: toy.mix(CARD_DARK, CARD, 0.2 + p.y * 1.4), gloss=0.25)
    toy.paint(wall, "5E3D28", gloss=0, where=lambda c, n: c.y < 0.6 and max(abs(c.x), abs(c.z)) < 0.385)
    band = toy.paint(toy.place(toy.soft_box((0.15, 0.2, 0.02), 0.01, 1), (0, 0.53, 0.425)), TAPE, gloss=0.5)
    return toy.join(wall, band)


def flap():
    """A flap of the box, upright on its hinge. Its free edge holds half of the tape."""
    board = toy.place(toy.soft_box((0.86, 0.425, 0.035), 0.015, 1), (0, 0.2125, 0))
    toy.paint(board, "C69A75", gloss=0.3)
    tape = toy.place(toy.soft_box((0.87, 0.078, 0.05), 0.012, 1), (0, 0.388, 0))
    return toy.join(board, toy.paint(tape, TAPE, gloss=0.5))


def seal():
    """The seal over the tape on the closed flaps. It is attached to one of them."""
    disc = toy.paint(toy.lathe([(0.215, 0), (0.225, 0.02), (0.20, 0.045), (0, 0.045)], 20, 60), CREAM, gloss=0.6)
    hook = [(x, y, 0) for x, y in toy.arc((0, 0.055), 0.075, 165, -60, 7)] + [(0, -0.035, 0), (0, -0.06, 0)]
    sign = toy.join(toy.tube(hook, 0.03, 6), toy.ball(0.036, 1, (0, -0.125, 0)))
    toy.paint(toy.place(sign, (0, 0.05, 0), turn=(-90, 0, 0)), TAPE, gloss=0.6)
    return toy.join(disc, sign)


def fringe(rings, sides=18):
    """Rings of cut paper, each a little wider than the one above."""
    parts = []
    for (low, wide, narrow, high), colour in rings:
        ring = toy.lathe([(wide * 0.93, low), (wide, low + 0.015), (narrow, high)], sides, 60)
        parts.append(toy.paint(ring, colour, gloss=0.35))
    return toy.join(*parts)


def pinata():
    return fringe([((0.00, 0.37, 0.36, 0.16), PINK), ((0.12, 0.43, 0.38, 0.29), CREAM),
                   ((0.25, 0.45, 0.39, 0.42), SEA), ((0.38, 0.45, 0.36, 0.56), SUN)])


def pinata_lid():
    """The pinata's lid, with a star on top."""
    dome = toy.lathe([(0.40, 0.0), (0.42, 0.03), (0.36, 0.12), (0.24, 0.20), (0.10, 0.24), (0, 0.245)], 18, 60)
    slices = lambda c, n: int(math.degrees(math.atan2(c.x, c.z)) % 360 // 40) % 3
    toy.paint(dome, PINK, gloss=0.5)
    toy.paint(dome, CREAM, where=lambda c, n: slices(c, n) == 1)
    toy.paint(dome, SEA, where=lambda c, n: slices(c, n) == 2)
    star = toy.plate(toy.star(0.24), 0.07, 0.025, 1)
    return toy.join(dome, toy.paint(toy.place(star, (0, 0.33, 0.04), turn=(-50, 0, 0)), GOLD, gloss=0.9))


def pipe():
    """A pipe whose opening faces the player."""
    steel, dark = "7F8FE0", "5363B8"
    bend = toy.tube([(0, 0.0, -0.14), (0, 0.20, -0.14), (0, 0.35, -0.08), (0, 0.39, 0.04), (0, 0.39, 0.27)],
                    [0.34, 0.34, 0.345, 0.35, 0.35], 14)
    toy.cut(bend, lambda centre, normal: centre.z < 0.275)
    toy.paint(bend, lambda p: toy.mix(dark, steel, 0.25 + p.y * 1.2), gloss=0.7)
    mouth = toy.lathe([(0.35, -0.02), (0.43, 0), (0.44, 0.03), (0.44, 0.13), (0.42, 0.16), (0.35, 0.16), (0.31, 0.13),
                       (0.31, 0.02), (0, 0.02)], 16, 45)
    toy.paint(mouth, GOLD, gloss=0.9)
    toy.paint(mouth, "2A2C5E", gloss=0, where=lambda c, n: math.hypot(c.x, c.z) < 0.315 and c.y < 0.12)
    toy.place(mouth, (0, 0.41, 0.30), turn=(90, 0, 0))
    foot = toy.lathe([(0.42, 0), (0.42, 0.05), (0.38, 0.09), (0.30, 0.09)], 14, 45)
    toy.paint(toy.place(foot, (0, 0, -0.12)), dark, gloss=0.6)
    sign = toy.plate(toy.rounded([(-0.16, 0.09), (0, -0.05), (0.16, 0.09), (0.16, -0.03), (0, -0.17), (-0.16, -0.03)], 0.02, 1),
                     0.04, 0.012, 1)
    toy.paint(toy.place(sign, (0, 0.745, 0.10), turn=(-90, 0, 0)), GOLD, gloss=0.9)
    return toy.join(bend, mouth, foot, sign)


def stave():
    board = toy.soft_box((0.15, 0.62, 0.05), 0.02, 1)
    return toy.paint(board, lambda p: toy.mix("C67633", "E79B55", p.y + 0.5), gloss=0.35)


def hoop():
    ring = toy.lathe([(0.39, -0.05), (0.43, -0.05), (0.43, 0.05), (0.39, 0.05), (0.39, -0.05)], 14, 40)
    return toy.paint(ring, "6E7FA8", gloss=0.7)


def shard():
    piece = toy.lathe([(0, -0.16), (0.15, -0.05), (0.12, 0.08), (0, 0.2)], 5, 20)
    return toy.paint(piece, lambda p: toy.mix("7FD3FF", "EAF9FF", p.y * 2.5 + 0.5), gloss=0.9)


def cracks(lines):
    """White lines on the upper and the front side of the ice. Each is a list of (x, position along both sides)."""
    parts = []
    for path in lines:
        points = []
        for x, way in path:  # 0 is the upper back edge, 1 the upper front edge, 2 the foot
            points.append((x, 0.978, way - 0.5) if way <= 1 else (x, 1.978 - way, 0.5))
        parts.append(toy.tube(points, [0.010] + [0.016] * (len(points) - 2) + [0.005], 4))
    return toy.paint(toy.join(*parts), "FFFFFF", gloss=0.2)


# The cracks stay near the edges, because the block's face and colour must be visible in the middle.


def first_cracks():
    return cracks([[(0.49, 0.50), (0.37, 0.64), (0.41, 0.82), (0.31, 0.99), (0.38, 1.20), (0.35, 1.40)],
                   [(0.41, 0.82), (0.49, 0.94)], [(0.38, 1.20), (0.49, 1.30)],
                   [(0.22, 0.01), (0.15, 0.16), (0.27, 0.30), (0.37, 0.64)]])


def last_cracks():
    return cracks([[(-0.49, 0.36), (-0.36, 0.50), (-0.41, 0.72), (-0.30, 0.99), (-0.37, 1.22), (-0.49, 1.36)],
                   [(-0.41, 0.72), (-0.49, 0.86)], [(-0.22, 0.01), (-0.28, 0.20), (-0.14, 0.26), (-0.02, 0.16), (0.15, 0.16)],
                   [(-0.28, 0.20), (-0.36, 0.50)], [(-0.37, 1.22), (-0.33, 1.48), (-0.40, 1.72)],
                   [(0.35, 1.40), (0.41, 1.60), (0.30, 1.80)]])


toy.clear()
for name, make in (("box", box), ("box-flap", flap), ("box-seal", seal), ("pinata", pinata), ("pinata-lid", pinata_lid), ("pipe", pipe),
                   ("barrel-stave", stave), ("barrel-hoop", hoop), ("ice-shard", shard),
                   ("ice-cracks-few", first_cracks), ("ice-cracks-many", last_cracks)):
    toy.save(f"{MODELS}/{name}.glb", make())
