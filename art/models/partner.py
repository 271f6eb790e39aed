"""Building materials round the houses of the partner event while these are being built: bricks, planks, scaffolds.

A house stands on y = 0 and is 1.3 wide, like the towers of the kit. Rings are drawn in an instance colour.
"""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models/partner")
WOOD, ROPE = "E59A4E", "FFE2AE"
AROUND = 0.86  # how far the scaffold's posts stand from the middle


def wood(thing):
    return toy.paint(thing, lambda p: toy.mix("C9752F", "F2AE63", p.y / 2.2 + 0.3), gloss=0.35)


def ring():
    """A soft ring on the ground round the house."""
    points = [(x, 0.05, z) for x, z in toy.arc((0, 0), 0.9, 0, 348, 29)]
    return toy.tint(toy.tube(points, 0.11, 8, closed=True), 0.6, 0.15, 0.15)


def brick(at, turn=0, colour="FF7747"):
    thing = toy.cut(toy.soft_box((0.3, 0.15, 0.17), 0.025, 1), lambda centre, normal: normal.y > -0.5)
    return toy.paint(toy.place(thing, at, (0, turn, 0)), colour, gloss=0.3)


def bricks():
    """A heap in the middle of the ring, planks beside it, and a bucket of paint."""
    parts, colours = [], ("FF7747", "F2623A", "FF8A58")
    for row, count in enumerate((4, 3, 2)):
        for i in range(count):
            x = (i - (count - 1) / 2) * 0.33 - 0.14
            for z in (-0.1, 0.1) if row < 1 else (0,):
                parts.append(brick((x, 0.08 + row * 0.155, z + 0.05), (i * 7 + row * 11) % 9 - 4, colours[(i + row) % 3]))
    for i in range(3):
        plank = toy.soft_box((0.85, 0.05, 0.13), 0.015, 1)
        parts.append(wood(toy.place(plank, (0.38, 0.04 + i * 0.055, 0.5 - i * 0.03), (0, 14 + i * 5, 0))))
    bucket = toy.paint(toy.lathe([(0, 0), (0.1, 0), (0.14, 0.22), (0.12, 0.22), (0, 0.2)], 14, 50), "3C7BEA", gloss=0.7)
    toy.paint(bucket, "FFFFFF", 0.6, where=lambda centre, normal: normal.y > 0.7)
    parts.append(toy.place(bucket, (0.52, 0, 0.12)))
    return toy.join(*parts)


def scaffold(height, floors):
    """Posts in a circle, with a floor of planks and a rail on top. The side towards the player stays open."""
    parts = []
    for i in range(7):
        angle = math.radians(38 + i * 47.3)
        x, z = AROUND * math.sin(angle), AROUND * math.cos(angle)
        parts.append(toy.tube([(x, 0, z), (x, height + 0.24, z)], 0.035, 6))
    for i in range(1, floors + 1):
        y = height * i / floors
        line = [(AROUND * math.sin(a), y, AROUND * math.cos(a)) for a in (math.tau * k / 22 for k in range(22))]
        parts.append(toy.tube(line, 0.03, 5, closed=True))
    rail = [(AROUND * math.sin(a), height + 0.22, AROUND * math.cos(a)) for a in (math.tau * k / 22 for k in range(22))]
    parts.append(toy.tube(rail, 0.026, 5, closed=True))
    deck = toy.lathe([(0.64, height - 0.03), (AROUND + 0.03, height - 0.03), (AROUND + 0.03, height + 0.02),
                      (0.64, height + 0.02)], 22, 50)
    return toy.join(wood(toy.join(*parts)), wood(deck), brick((0.5, height + 0.1, 0.55), 40),
                    brick((0.36, height + 0.1, 0.66), 24, "F2623A"))


MAKE = {
    "ring": ring,
    "bricks": bricks,
    "scaffold-low": lambda: scaffold(0.62, 1),
    "scaffold-high": lambda: scaffold(1.45, 2),
}

if __name__ == "__main__":
    toy.clear()
    os.makedirs(MODELS, exist_ok=True)
    for name, make in MAKE.items():
        toy.save(f"{MODELS}/{name}.glb", make())
