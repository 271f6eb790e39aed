"""Obstacles on the board: pins and bombs."""
import math
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
import walls
from walls import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
GOLD, STEEL, RED = "FFC02A", "CCD3E8", "FF5D73"
SHAFT = 0.34  # height of the pin's shaft


def along(thing, z):
    """Lays a lathed shape on its side, with its top away from the player."""
    return toy.place(thing, (0, SHAFT, z), turn=(-90, 0, 0))


def pin():
    """A pin whose head is on its own cell and whose tip is two cells further away from the player."""
    shaft = along(toy.lathe([(0, -0.06), (0.09, -0.05), (0.115, -0.02), (0.115, 1.72)], 12, 60), 0)
    toy.paint(shaft, STEEL, gloss=0.9)
    tip = along(toy.lathe([(0.115, 0), (0.21, 0.03), (0.24, 0.10), (0.225, 0.34), (0.15, 0.50), (0, 0.56)], 14, 60),
                -1.70)
    toy.paint(tip, GOLD, gloss=0.9)
    stop = along(toy.lathe([(0, -0.10), (0.20, -0.09), (0.25, -0.03), (0.25, 0.05), (0.20, 0.11), (0, 0.12)], 14, 60),
                 -0.30)
    toy.paint(stop, GOLD, gloss=0.9)
    # A ring to pull, tilted towards the camera.
    ring = toy.tube([(x, y, 0) for x, y in toy.arc((0, 0), 0.235, 0, 360, 18)[:-1]], 0.085, 8, closed=True)
    toy.paint(toy.place(ring, (0, SHAFT + 0.04, 0.10), turn=(-68, 0, 0)), RED, gloss=0.8)
    return toy.join(shaft, tip, stop, ring)


def collar():
    """Two plates on the wall through which the pin runs."""
    plates = []
    for z in (-0.76, -1.24):
        plate = along(toy.lathe([(0, -0.04), (0.24, -0.04), (0.27, -0.01), (0.27, 0.03), (0.24, 0.05), (0, 0.05)],
                                16, 60), z)
        plates.append(toy.paint(plate, "8E9CC4", gloss=0.8))
    return toy.join(*plates)


def post():
    """A post through which the pin runs where there is no wall beside it."""
    thing = toy.lathe([(0.33, -0.02), (0.30, 0.44), (0.35, 0.50), (0.36, 0.60), (0.31, 0.68), (0.18, 0.71), (0, 0.715)],
                      18, 60)
    return walls.wood(thing, lambda p: toy.mix("701020", "FFFFFF", p.y / 0.7), 0.5, 0.88)


def bomb():
    """A ball of fireworks on wheels, with a plate for the number that the game draws."""
    ball = toy.paint(toy.ball(0.39, 3, (0, 0.55, 0)), lambda p: toy.mix("3A2F6B", "6A58B0", (p.y - 0.2) / 0.7),
                     gloss=0.85)
    belt = toy.lathe([(0.385, -0.06), (0.415, -0.04), (0.415, 0.04), (0.385, 0.06)], 20, 60)
    toy.paint(toy.place(belt, (0, 0.40, 0), scale=(0.95, 1, 0.95)), RED, gloss=0.7)
    plate = toy.lathe([(0.255, 0), (0.255, 0.03), (0.235, 0.05), (0, 0.055)], 18, 50)
    toy.paint(toy.place(plate, (0, 0.73, 0.29), turn=(52, 0, 0)), "FFF3DC", gloss=0.4)
    cap = toy.lathe([(0.135, -0.05), (0.145, 0.05), (0.13, 0.09), (0, 0.10)], 12, 50)
    toy.paint(toy.place(cap, (0, 0.885, -0.17), turn=(-28, 0, 0)), GOLD, gloss=0.9)
    fuse = toy.tube([(0, 0.95, -0.21), (0.02, 1.05, -0.25), (0.09, 1.12, -0.26), (0.18, 1.13, -0.24)], 0.035, 6)
    toy.paint(fuse, "FFF3DC", gloss=0.2)
    parts = [ball, belt, plate, cap, fuse]
    for side in (-1, 1):
        wheel = toy.lathe([(0, -0.06), (0.16, -0.06), (0.19, -0.03), (0.19, 0.03), (0.16, 0.06), (0.06, 0.06),
                           (0.05, 0.085), (0, 0.09)], 14, 50)
        toy.paint(wheel, "E9803A", gloss=0.5)
        toy.paint(wheel, GOLD, gloss=0.9, where=lambda c, n: math.hypot(c.x, c.z) < 0.07)
        parts.append(toy.place(wheel, (side * 0.33, 0.19, 0.02), turn=(0, 0, -side * 90)))
    return toy.join(*parts)


if __name__ == "__main__":
    toy.clear()
    for name, make in (("pin", pin), ("pin-collar", collar), ("pin-post", post), ("bomb", bomb)):
        toy.save(f"{MODELS}/{name}.glb", make())
