"""The floating island of the main menu and its buildings. Their fronts face the player."""
import math
import os
import sys

from mathutils import Vector, noise

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from land import CREAM, GOLD, LEAF, MODELS, toy, tree_fir, tree_round

RED, BLUE = "FF5D73", "4F8CFF"
ISLAND = 4.95  # the radius of its meadow


def plaster(height):
    """Cream walls, a little darker towards the ground."""
    return lambda p: toy.mix("F2DCC2", CREAM, p.y / height)


def roof_paint(colour, low, high):
    return lambda p: toy.mix(toy.mix(colour, "501040", 0.14), toy.mix(colour, "FFFFFF", 0.12), (p.y - low) /
                             (high - low))


def tower(radius, height, roof, colour, sides=16):
    """A round tower with a cornice under its pointed roof."""
    body = toy.lathe([(radius * 1.10, 0), (radius * 1.02, 0.16), (radius * 0.96, height - 0.2),
                      (radius * 1.14, height)], sides, 50)
    edge = radius * 1.42
    hat = toy.lathe([(radius * 0.9, height - 0.01), (edge, height - 0.02), (edge * 1.02, height + 0.05),
                     (edge * 0.60, height + roof * 0.45), (0.05, height + roof - 0.03), (0, height + roof)],
                    sides, 80)
    return toy.join(toy.paint(body, plaster(height), gloss=0.25),
                    toy.paint(hat, roof_paint(colour, height, height + roof), gloss=0.5))


def arch(half, height):
    return [(half, 0), *toy.arc((0, height - half), half, 0, 180, 6), (-half, 0)]


def window(at, size=1.0, turn=0):
    """An arched window with a white frame; `at` is the middle of its sill."""
    frame = toy.plate(arch(0.155, 0.42), 0.10, 0.02, 1)
    toy.paint(toy.cut(frame, lambda centre, normal: normal.z > -0.5), "FFFFFF", gloss=0.3)
    panes = []
    for x in (-0.061, 0.061):
        for low, high in ((0.05, 0.185), (0.21, 0.335)):
            rim = [(x - 0.049, low), (x + 0.049, low), (x + 0.049, high), (x - 0.049, high)]
            panes.append(toy.shape([(px, y, 0.053) for px, y in rim], [range(4)]))
    glass = toy.paint(toy.join(*panes), lambda p: toy.mix("46B4F5", "92DEFF", p.y / 0.4), gloss=0.9)
    return toy.place(toy.join(frame, glass), at, (0, turn, 0), size)


def gate(at, size=1.0):
    frame = toy.plate(arch(0.46, 1.12), 0.16, 0.04, 1)
    toy.paint(toy.cut(frame, lambda centre, normal: normal.z > -0.5), "E9CFAE", gloss=0.3)
    leaf = toy.plate(arch(0.36, 1.0), 0.06, 0.012, 1)
    toy.paint(toy.place(toy.cut(leaf, lambda centre, normal: normal.z > -0.5), (0, 0, 0.07)),
              lambda p: toy.mix("9A5428", "BC6C38", p.y),
              gloss=0.3)
    return toy.place(toy.join(frame, leaf, toy.paint(toy.ball(0.045, 2, (0.2, 0.42, 0.12)), GOLD, gloss=0.9)),
                     at,
                     scale=size)


def flag(at, height, colour, size=1.0):
    pole = toy.paint(toy.lathe([(0.022, 0), (0.02, height)], 6, 180), "FFF3E0", gloss=0.4)
    knob = toy.paint(toy.ball(0.055, 2, (0, height, 0)), GOLD, gloss=0.9)
    cloth = [(0, 0.17), (0.16, 0.13), (0.44, 0.0), (0.16, -0.13), (0, -0.17)]
    front = [(0.02 + x * size, height - 0.22 * size + y * size, 0.03 * math.sin(x * 9)) for x, y in cloth]
    sheet = toy.shape(front + front, [range(4, -1, -1), range(5, 10)])
    return toy.place(toy.join(pole, knob, toy.paint(sheet, colour, gloss=0.3)), at)


def castle():
    """A keep with a red roof between four towers with blue ones."""
    parts = []

    def stand(thing, x, z):
        parts.append(toy.place(thing, (x, 0, z)))

    for side in (-1, 1):
        stand(tower(0.43, 3.05, 1.35, BLUE, 14), side * 0.98, -0.95)
        stand(tower(0.47, 2.05, 1.45, BLUE), side * 1.42, 0.55)
        parts.append(window((side * 1.42, 1.28, 1.02), 0.95))
        parts.append(flag((side * 1.42, 3.47, 0.55), 0.55, RED, 0.8))
    stand(tower(0.70, 3.35, 2.0, RED, 20), 0, -0.25)
    parts.append(window((0, 2.42, 0.43), 1.35))
    parts.append(flag((0, 5.32, -0.25), 0.95, "FFCB1F", 1.15))

    wall = toy.cut(toy.soft_box((2.7, 1.9, 1.9), 0.07, 1), lambda centre, normal: normal.y > -0.5)
    parts.append(toy.paint(toy.place(wall, (0, 0.78, -0.22)), plaster(1.7), gloss=0.25))
    for x in (-0.80, -0.40, 0, 0.40, 0.80):
        tooth = toy.cut(toy.soft_box((0.24, 0.30, 0.24), 0.04, 1), lambda centre, normal: normal.y > -0.5)
        parts.append(toy.paint(toy.place(tooth, (x, 1.83, 0.60)), CREAM, gloss=0.25))
    parts += [gate((0, 0, 0.73), 0.95), window((-0.74, 0.86, 0.73), 0.95), window((0.74, 0.86, 0.73), 0.95)]
    return toy.join(*parts)


def lone_tower():
    """The next building. The game draws it as glass until it is built."""
    return toy.join(tower(0.62, 2.25, 1.75, BLUE, 18), window((0, 1.30, 0.58), 1.1), gate((0, 0, 0.58), 0.62))


def mill():
    """A mill whose part `sails` turns."""
    body = toy.lathe([(0.80, 0), (0.74, 0.12), (0.50, 1.95), (0.56, 2.05)], 18, 50)
    toy.paint(body, plaster(1.4), gloss=0.25)
    hat = toy.lathe([(0.5, 2.02), (0.74, 2.02), (0.76, 2.09), (0.46, 2.58), (0.06, 3.03), (0, 3.05)], 18, 80)
    toy.paint(hat, roof_paint("FF8A3A", 2.0, 3.0), gloss=0.45)
    axle = toy.paint(toy.place(toy.lathe([(0.09, 0), (0.09, 0.35)], 8, 80), (0, 2.12, 0.42), turn=(90, 0, 0)),
                     "8A5A3C",
                     gloss=0.3)
    house = toy.join(body, hat, axle, gate((0, 0, 0.71), 0.62), window((0, 1.02, 0.60), 0.85))

    arms = []
    for i in range(4):
        bar = toy.paint(toy.place(toy.soft_box((0.07, 1.36, 0.06), 0.015, 1), (0, 0.70, 0)),
                        "9A6440",
                        gloss=0.3)
        cloth = toy.soft_box((0.27, 0.92, 0.03), 0.012, 1)
        toy.paint(toy.place(cloth, (0.165, 0.90, 0)), "FFFFFF" if i % 2 else "FF6B78", gloss=0.25)
        arms.append(toy.place(toy.join(bar, cloth), turn=(0, 0, 90 * i)))
    hub = toy.lathe([(0.13, -0.06), (0.13, 0.04), (0.08, 0.09), (0, 0.10)], 10, 60)
    sails = toy.join(*arms, toy.paint(toy.place(hub, turn=(90, 0, 0)), GOLD, gloss=0.9))
    sails.location = (0, 2.12, 0.80)
    return {"body": house, "sails": sails}


def island():
    """A round meadow with sandy paths on a bowl of cream and earth. Its grass is y = 0."""

    def grass(p):
        patch = noise.noise(Vector((p.x * 0.55, 5.2, p.z * 0.55)))
        edge = max(0.0, math.hypot(p.x, p.z) / ISLAND - 0.82) * 3
        return toy.mix(toy.mix("90D468", "7CC858", -patch * 2 + edge), "ADE27C", patch * 2)

    sides, points = 48, [(0, 0, 0)]
    rings = [ISLAND * r for r in (0.12, 0.26, 0.4, 0.54, 0.68, 0.81, 0.92, 1.0)]
    for ring in rings:
        points += [(ring * math.sin(a), 0, ring * math.cos(a))
                   for a in (math.tau * i / sides for i in range(sides))]
    faces = [(0, 1 + i, 1 + (i + 1) % sides) for i in range(sides)]
    for r in range(len(rings) - 1):
        for i in range(sides):
            a, b = 1 + r * sides + i, 1 + r * sides + (i + 1) % sides
            faces.append((a, a + sides, b + sides, b))
    meadow = toy.paint(toy.shape(points, faces, 180), grass, gloss=0)

    def bowl(profile, colour, gloss):
        return toy.paint(toy.lathe([(r * ISLAND, y) for r, y in profile], sides, 80), colour, gloss=gloss)

    def earth(p):
        return toy.mix("A35B32", "D98F54", (p.y + 4) / 3)

    return toy.join(
        meadow,
        bowl([(0.88, -0.92), (0.98, -0.74), (1.035, -0.40), (1.045, -0.10), (1.025, 0.03), (0.995, 0.0)],
             lambda p: toy.mix("E7C997", "FFF0CC", (p.y + 0.9) / 0.6), 0.3),
        bowl([(0.69, -2.05), (0.80, -1.55), (0.90, -0.85)], earth, 0.2),
        bowl([(0.52, -2.62), (0.66, -2.50), (0.725, -2.25), (0.70, -2.02)],
             lambda p: toy.mix("E0BE8C", "FBE6BC", (p.y + 2.6) / 0.5), 0.3),
        bowl([(0, -4.55), (0.05, -4.50), (0.30, -3.45), (0.54, -2.55)], earth, 0.2))


def podium():
    """A little round meadow for one figure, with flowers at its edge. Its grass is y = 0."""
    sides, radius = 36, 1.25

    def ring(profile, colour, gloss):
        return toy.paint(toy.lathe([(r * radius, y) for r, y in profile], sides, 80), colour, gloss=gloss)

    grass = ring([(1.0, 0), (0.8, 0.012), (0.45, 0.02), (0, 0.02)],
                 lambda p: toy.mix("ADE27C", "86CE60", math.hypot(p.x, p.z) / radius), 0)
    rim = ring([(0.80, -0.36), (0.98, -0.28), (1.05, -0.14), (1.05, -0.04), (1.02, 0.03), (0.985, 0.0)],
               lambda p: toy.mix("E7C997", "FFF0CC", (p.y + 0.36) / 0.3), 0.3)
    earth = ring([(0, -0.95), (0.10, -0.93), (0.50, -0.62), (0.84, -0.32)],
                 lambda p: toy.mix("A35B32", "D98F54", (p.y + 0.95) / 0.7), 0.2)
    return toy.join(grass, rim, earth)


def balloon():
    """A striped balloon with a basket for one block. The basket's floor is y = 0."""
    sides = 20
    profile = [(0.20, 0.98), (0.36, 1.16), (0.70, 1.66), (0.86, 2.16), (0.84, 2.56), (0.64, 2.98),
               (0.34, 3.22), (0, 3.29)]
    silk = toy.lathe(profile, sides, 180)
    toy.paint(silk, "FFFFFF", gloss=0.45)

    def is_red(centre, normal):
        return int(math.degrees(math.atan2(centre.x, centre.z)) % 360 / 18) % 4 < 2

    toy.paint(silk, "FF5468", where=is_red)
    basket = toy.lathe([(0.24, -0.08), (0.29, 0.27), (0.32, 0.30), (0.31, 0.35), (0.27, 0.35), (0.22, 0.0),
                        (0, 0.0)], 12, 60)
    toy.paint(basket, lambda p: toy.mix("B5652C", "E29A55", (p.y + 0.1) / 0.4), gloss=0.25)
    ropes = [
        toy.tube([(0.28 * x, 0.33, 0.28 * z), (0.25 * x, 1.03, 0.25 * z)], 0.013, 4)
        for x, z in ((0.7, 0.7), (-0.7, 0.7), (0.7, -0.7), (-0.7, -0.7))
    ]
    return toy.join(silk, basket, toy.paint(toy.join(*ropes), "FFF3E0", gloss=0.2))


def cloud(balls, deepest=-1):
    """A cloud without its hidden faces. Those whose normal has a z below `deepest` are removed, too: they face
    away from the player."""
    parts = []
    for x, y, z, size, detail in balls:
        ball = toy.ball(size, detail, (x, y, z))

        def seen(centre, normal):
            return normal.z >= deepest and not any((centre - Vector(b[:3])).length < b[3] * 0.85 for b in balls if b[:3] != (x, y, z))

        toy.cut(ball, seen)
        parts.append(toy.paint(ball, lambda p: toy.mix("E6F0FF", "FFFFFF", (p.y + 0.35) / 0.5), gloss=0))
    return toy.place(toy.join(*parts), scale=(1, 0.8, 0.8))


def isle():
    """A small distant island with two trees."""
    top = toy.paint(toy.lathe([(1.0, -0.12), (1.03, -0.03), (0.96, 0.03), (0, 0.05)], 18, 180),
                    "8FD070",
                    gloss=0)
    rock = toy.lathe([(0, -0.95), (0.12, -0.92), (0.55, -0.55), (0.94, -0.11)], 18, 180)
    toy.paint(rock, lambda p: toy.mix("9C6A5C", "C99274", (p.y + 0.9) / 0.8), gloss=0.1)
    return toy.join(top, rock, toy.place(tree_fir(), (-0.42, 0.03, 0), scale=0.45),
                    toy.place(tree_round(), (0.36, 0.03, 0.1), scale=0.42))


def main():
    toy.clear()
    clouds = {
        "cloud": [(0, 0, 0, 0.62, 3), (-0.66, -0.12, 0.1, 0.44, 3), (0.68, -0.10, 0.05, 0.48, 3),
                  (1.15, -0.22, 0, 0.30, 2), (-1.12, -0.24, 0, 0.28, 2)],
        "cloud-heap": [(0, 0, 0, 0.80, 3), (-0.85, -0.22, 0.2, 0.62, 3), (0.86, -0.20, 0.1, 0.66, 3),
                       (0.35, 0.55, -0.2, 0.55, 3), (-1.55, -0.42, 0.1, 0.42, 3), (1.58, -0.40, 0, 0.44, 3),
                       (0.1, -0.45, 0.6, 0.5, 3)]
    }
    for name, make in (("castle", castle), ("tower", lone_tower), ("mill", mill), ("island", island),
                       ("balloon", balloon), ("isle", isle), ("podium", podium)):
        toy.save(f"{MODELS}/{name}.glb", make())
    for name, balls in clouds.items():
        toy.save(f"{MODELS}/{name}.glb", cloud(balls))
        toy.save(f"{MODELS}/{name}-far.glb", cloud(balls, deepest=-0.25))  # for the sky, where the camera sees only the front


if __name__ == "__main__":
    main()
