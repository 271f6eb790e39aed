"""Open buses for one to six blocks, and the road that they drive on. They drive to the right.

A bus is centred on its length. Its seats stand SEAT apart around (TAIL - NOSE) / 2; content/buses/bus.xml says the
same in world units, 1.7 to a cell.
"""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
SEAT, NOSE, TAIL = 0.96, 0.86, 0.16
HALF = 0.62  # half of the bus's width
FLOOR = 0.20


def length(seats):
    return seats * SEAT + NOSE + TAIL


def seats_from(seats):
    return -length(seats) / 2 + TAIL + SEAT / 2


def tub(seats):
    """The bus's floor and sides, open at the top."""
    left, right, radius = -length(seats) / 2 + 0.08, length(seats) / 2 - NOSE + 0.06, 0.24
    front, back = HALF - 0.08, -HALF + 0.08
    corners = [((right - radius, front - radius), 90, 0), ((right - radius, back + radius), 0, -90),
               ((left + radius, back + radius), -90, -180), ((left + radius, front - radius), -180, -270)]
    path = []
    for centre, start, end in corners:
        steps = 4
        for i in range(steps + 1):
            angle = start + (end - start) * i / steps
            x = centre[0] + radius * math.cos(math.radians(angle))
            z = centre[1] + radius * math.sin(math.radians(angle))
            path.append((x, z, angle - 90))
    path.append(path[0])
    profile = [(-0.07, FLOOR), (-0.07, 0.50), (-0.04, 0.555), (0, 0.575), (0.05, 0.555), (0.08, 0.50), (0.10, 0.30),
               (0.07, 0.13), (0, 0.11)]
    sides = toy.sweep(path, profile, 60)
    toy.paint(sides, "FFFFFF", gloss=0.75, own=1)
    toy.paint(sides, "FFF3DC", gloss=0.6, own=0, where=lambda c, n: c.y > 0.552)
    floor = toy.shape([(x, FLOOR, z) for x, z, _ in path[:-1]], [range(len(path) - 1)])
    return sides, toy.paint(floor, "8A6A55", gloss=0.15)


def nose(seats):
    middle = length(seats) / 2 - NOSE / 2
    cabin = toy.soft_box((NOSE - 0.04, 0.62, 2 * HALF), 0.20, 2)
    toy.paint(cabin, "FFFFFF", gloss=0.75, own=1)
    hood = toy.place(cabin, (middle, 0.42, 0))
    window = toy.soft_box((0.30, 0.42, 2 * HALF - 0.16), 0.13, 2)
    toy.paint(toy.place(window, (middle - 0.17, 0.80, 0), turn=(0, 0, 14)), "BDEBFF", gloss=0.9)
    frame = toy.soft_box((0.14, 0.47, 2 * HALF - 0.08), 0.06, 1)
    toy.paint(toy.place(frame, (middle - 0.30, 0.80, 0), turn=(0, 0, 14)), "FFF3DC", gloss=0.6)
    parts = [hood, window, frame]
    for side in (-1, 1):
        lamp = toy.place(toy.ball(0.105, 2), (length(seats) / 2 - 0.05, 0.44, side * 0.37), scale=(1, 1, 1))
        parts.append(toy.paint(lamp, "FFE27A", gloss=0.9))
    bumper = toy.tube([(length(seats) / 2 + 0.01, 0.20, z) for z in (-0.5, 0, 0.5)], 0.075, 7)
    parts.append(toy.paint(bumper, "CCD3E8", gloss=0.8))
    return parts


def wheels(seats):
    ends = [-length(seats) / 2 + 0.42, length(seats) / 2 - 0.45]
    if seats > 3:
        ends.insert(1, ends[0] + 0.52)
    parts = []
    for x in ends:
        for side in (1, -1):
            wheel = toy.lathe([(0.19, -0.06), (0.21, -0.03), (0.21, 0.04), (0.17, 0.07), (0.10, 0.07), (0.09, 0.09),
                               (0, 0.10)], 14, 50)
            toy.paint(wheel, "3B3552", gloss=0.4)
            toy.paint(wheel, "FFF3DC", gloss=0.7, where=lambda c, n: math.hypot(c.x, c.z) < 0.11)
            parts.append(toy.place(wheel, (x, 0.19, side * (HALF - 0.01)), turn=(side * 90, 0, 0)))
    return parts


def bus(seats):
    backs = []
    for i in range(1, seats):
        back = toy.soft_box((0.09, 0.30, 0.84), 0.04, 1)
        toy.place(back, (seats_from(seats) + (i - 0.5) * SEAT, FLOOR + 0.14, 0))
        backs.append(toy.paint(back, "FFF3DC", gloss=0.3))
    return toy.join(*tub(seats), *nose(seats), *wheels(seats), *backs)


def road(half=12):
    """A road on the meadow that is wider than the screen."""
    def strip(near, far, height, colour, left=-half, right=half):
        flat = toy.shape([(left, height, near), (right, height, near), (right, height, far), (left, height, far)],
                         [(0, 1, 2, 3)])
        return toy.paint(flat, colour, gloss=0.08)

    dashes = [strip(0.035, -0.035, 0.048, "FFF3DC", x - 0.28, x + 0.28) for x in range(-half + 1, half)]
    return toy.join(strip(0.98, -0.98, 0.036, "F3D9AE"), strip(0.86, -0.86, 0.042, "8E93B5"), *dashes)


if __name__ == "__main__":
    toy.clear()
    for count in range(1, 7):
        toy.save(f"{MODELS}/bus-{count}.glb", bus(count))
    toy.save(f"{MODELS}/road.glb", road())
