"""The worlds of the races: a track that comes towards the player, a podium's step, a sign, and what marks the player;
a balloon with a bar for two hands, and what hangs and stands high above a meadow.

The track runs along z up to 0.9, its middle lane on x = 0; the floor is y = 0. The meadow ends in front at 1.3, as on an
island. Steps and signs wear the colour of each copy.
"""
import math
import os
import sys

from mathutils import Vector, noise

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
LANE, LANES = 1.2, 5
BACK, FRONT = -13.7, 0.9
BAND = (-2.35, -1.45)  # start and end of the finish line along z
HALF = LANE * LANES / 2
EDGE = 1.3  # the meadow's front edge along z


def flat(corners, colour, gloss, height=0.0):
    """A flat piece from (x, z) to (x, z)."""
    (x0, z0), (x1, z1) = corners
    face = toy.shape([(x0, height, z1), (x1, height, z1), (x1, height, z0), (x0, height, z0)], [(0, 1, 2, 3)])
    return toy.paint(face, colour, gloss=gloss)


def tiles():
    """The track's tiles without their sides, which are never visible. A dark ground shows between them."""
    parts = [flat(((-HALF, BACK), (HALF, FRONT)), "E9A65C", 0.2, -0.02)]
    rows = 12
    deep = (FRONT - BACK) / rows
    gap = 0.03
    for row in range(rows):
        for lane in range(LANES):
            x, z = -HALF + lane * LANE, BACK + row * deep
            colour = "FFEFC4" if (row + lane) % 2 else "FBDFA6"
            parts.append(flat(((x + gap, z + gap), (x + LANE - gap, z + deep - gap)), colour, 0.3))
    return parts


def finish():
    """A finish line with two rows of squares."""
    parts, count = [], 14
    wide, deep = 2 * HALF / count, (BAND[1] - BAND[0]) / 2
    for row in range(2):
        for i in range(count):
            x, z = -HALF + i * wide, BAND[0] + row * deep
            colour = "2F4FC4" if (row + i) % 2 else "FFFFFF"
            parts.append(flat(((x, z), (x + wide, z + deep)), colour, 0.4, 0.012))
    return parts


def rim(side):
    """A round wooden rail with a knob at its far end."""
    x = side * (HALF + 0.2)
    rail = toy.tube([(x, 0.2, BACK), (x, 0.2, FRONT)], 0.27, 10)
    knob = toy.ball(0.36, 2, (x, 0.3, BACK))
    return toy.paint(toy.join(rail, knob), lambda p: toy.mix("C96F22", "F9A44E", p.y / 0.5), gloss=0.55)


def track():
    return toy.join(*tiles(), *finish(), rim(-1), rim(1))


def step():
    """One of the podium's three steps. Its upper side is y = 0, and it reaches down below the screen."""
    column = toy.place(toy.soft_box((2.0, 12, 1.7), 0.12, 1), (0, -6.3, 0))
    plate = toy.place(toy.soft_box((2.14, 0.46, 1.84), 0.13, 2), (0, -0.23, 0))
    toy.paint(column, lambda p: toy.mix("5A2A3A", "FFFFFF", (p.y + 5) / 4), gloss=0.45,
              own=lambda p: 0.86 + 0.1 * min(1, max(0, (p.y + 5) / 4)))
    toy.paint(plate, "FFFFFF", gloss=0.6, own=0.84)
    return toy.join(column, plate)


def sign():
    """A board on a post. The game draws a number over it."""
    board = toy.place(toy.soft_box((1.02, 0.62, 0.14), 0.09, 2), (0, 0.98, 0.05))
    toy.paint(board, "FFFFFF", gloss=0.6, own=0.95)
    post = toy.place(toy.soft_box((0.16, 0.95, 0.14), 0.05, 1), (0, 0.4, -0.06))
    return toy.join(board, toy.paint(post, "A9683A", gloss=0.3))


def ring():
    points = [(x, 0.06, z) for x, z in toy.arc((0, 0), 0.82, 0, 350, 35)]
    return toy.paint(toy.tube(points, 0.055, 6, closed=True), "FFC02A", gloss=0.9)


def caret():
    """A marker shaped like a drop that points down at the player's block."""
    outline = toy.rounded([(-0.42, 0.36), (0.42, 0.36), (0, -0.36)], 0.16, 4)
    return toy.paint(toy.plate(outline, 0.26, 0.09, 3), "FFC02A", gloss=0.9)


def meadow():
    """Soft patches of grass, a pale stone edge, and earth below it."""
    wide, far, cell = 14, -46, 1.6
    columns = int(2 * wide / cell) + 1
    depths = [EDGE]
    while depths[-1] > far:
        depths.append(depths[-1] - max(cell, -depths[-1] * 0.12))
    points = [(-wide + i * 2 * wide / (columns - 1), -0.06, z) for z in depths for i in range(columns)]
    faces = [(r * columns + c, r * columns + c + 1, (r + 1) * columns + c + 1, (r + 1) * columns + c)
             for r in range(len(depths) - 1) for c in range(columns - 1)]

    def grass(p):
        patch = noise.noise(Vector((p.x * 0.32, 3.1, p.z * 0.32)))
        return toy.mix("86D060", "B4EA78", 0.5 + patch)

    land = toy.paint(toy.shape(points, faces, 180), grass, gloss=0)
    stone = toy.paint(toy.tube([(-wide, -0.2, EDGE), (wide, -0.2, EDGE)], 0.34, 10), "FFF0CF", gloss=0.35)
    earth = toy.place(toy.soft_box((2 * wide, 1.5, 0.6), 0.1, 1), (0, -1.1, EDGE - 0.25))
    toy.paint(earth, lambda p: toy.mix("6E3322", "A85A38", (p.y + 1.9) / 1.5), gloss=0.15)
    return toy.join(land, stone, earth)


def balloon():
    """A balloon whose knot is just above the bar that its rider holds. It is drawn in the instance colour."""
    low, middle, high, wide = 1.56, 2.72, 3.56, 0.9
    profile = [(0.05, low - 0.1), (0.12, low - 0.08), (0.05, low)]
    for i in range(1, 8):
        # Stretched to a point at the bottom.
        t = i / 8
        profile.append((wide * math.sin(t * math.pi / 2) ** 0.9, low + (middle - low) * (1 - (1 - t) ** 1.25)))
    for i in range(8):
        a = math.radians(90 * i / 7)
        profile.append((wide * math.cos(a) if i < 7 else 0, middle + (high - middle) * math.sin(a)))
    return toy.tint(toy.lathe(profile, 26, 180), 0.85, 0.22, 0.2)


def bar():
    """A wooden bar with golden ends, on two ropes."""
    y, half = 1.0, 0.66
    wood = toy.paint(toy.tube([(-half, y, 0.06), (half, y, 0.06)], 0.06, 8), "EC8A3F", gloss=0.5)
    ends = [toy.paint(toy.ball(0.1, 2, (side * half, y, 0.06)), "FFC02A", gloss=0.9) for side in (-1, 1)]
    ropes = [toy.paint(toy.tube([(side * 0.5, y, 0.06), (0, 1.56, 0)], 0.018, 5), "FFF9EC", gloss=0.1)
             for side in (-1, 1)]
    return toy.join(wood, *ends, *ropes)


def bunting():
    """A line with little flags between two islands."""
    half, sag = 5.4, 0.55

    def line(x):
        return -sag * (1 - (x / half) ** 2)

    rope = toy.tube([(x * half / 9, line(x * half / 9), 0) for x in range(-9, 10)], 0.035, 6)
    parts = [toy.paint(rope, "FFFFFF", gloss=0.2)]
    colours = ("FF4A55", "FFCB1F", "47C93A", "27A4FF", "A45BFA", "FF8B22")
    count = 17
    for i in range(count):
        x = (i - (count - 1) / 2) * 2 * half / count
        flag = toy.place(toy.plate([(-0.25, 0), (0.25, 0), (0, -0.56)], 0.05, 0.012, 1), (x, line(x) - 0.02, 0.02))
        parts.append(toy.paint(flag, colours[i % len(colours)], gloss=0.35))
    return toy.join(*parts)


def goal():
    """A golden star for the winning number."""
    return toy.paint(toy.plate(toy.star(1.05, 0.62), 0.42, 0.16, 4), lambda p: toy.mix("F79A12", "FFE04A", (p.y + 0.9) / 1.5),
                     gloss=0.9)


def drum():
    """The winner's place; one stands on y = 0."""
    lower = toy.lathe([(1.2, -0.78), (1.28, -0.72), (1.28, -0.46), (1.22, -0.4), (0.9, -0.4)], 32, 50)
    upper = toy.lathe([(0.94, -0.42), (0.94, -0.1), (0.99, -0.07), (0.99, 0), (0.9, 0.03), (0, 0.03)], 32, 50)
    return toy.join(toy.paint(lower, "9A5BF0", gloss=0.6), toy.paint(upper, "FFB81E", gloss=0.8))


if __name__ == "__main__":
    toy.clear()
    for name, make in (("track", track), ("step", step), ("sign", sign), ("ring", ring), ("caret", caret), ("meadow", meadow),
                       ("balloon", balloon), ("bar", bar), ("bunting", bunting), ("goal", goal), ("drum", drum)):
        toy.save(f"{MODELS}/race-{name}.glb", make())
