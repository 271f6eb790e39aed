"""The parts of an island itself: ground, edges, undersides, water and paths. The ground is y = 0, and the front
faces the player."""
import math
import os
import sys

from mathutils import Vector, noise

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from kit import CREAM, KIT, WHITE, gold, toy

RIM = 4.95  # where the ground ends


def ground():
    """A round floor with soft patches."""
    sides, points = 40, [(0, 0, 0)]
    rings = [RIM * r for r in (0.18, 0.36, 0.54, 0.7, 0.84, 0.94, 1.0)]
    for ring in rings:
        points += [
            (ring * math.sin(a), 0, ring * math.cos(a)) for a in (math.tau * i / sides for i in range(sides))
        ]
    faces = [(0, 1 + i, 1 + (i + 1) % sides) for i in range(sides)]
    for r in range(len(rings) - 1):
        for i in range(sides):
            a, b = 1 + r * sides + i, 1 + r * sides + (i + 1) % sides
            faces.append((a, a + sides, b + sides, b))

    def patch(p):
        edge = max(0.0, math.hypot(p.x, p.z) / RIM - 0.8) * 1.6
        return noise.noise(Vector((p.x * 0.5, 5.2, p.z * 0.5))) - edge

    return toy.paint(
        toy.shape(points, faces, 180), lambda p: "FFFFFF"
        if patch(p) > 0 else "4A2068", 0.05, lambda p: 1 - min(0.35,
                                                               patch(p) * 0.6)
        if patch(p) > 0 else 1 + max(-0.16,
                                     patch(p) * 0.3))


def edge_round():
    return toy.tint(
        toy.lathe([(r * RIM, y) for r, y in ((0.86, -0.66), (0.99, -0.60), (1.045, -0.36), (1.055, -0.08),
                                             (1.03, 0.07), (0.995, 0.0))], 48, 80), 0.45, 0.22, 0.12)


def edge_icing():
    """An edge of thick icing that runs down in drops."""

    def coat(a):
        drop = 0.52 + 0.3 * abs(math.sin(a * 8))**0.7 + 0.1 * math.sin(a * 3)
        return [(r * RIM, y)
                for r, y in ((0.94, -drop + 0.04), (1.02, -drop - 0.04), (1.055, -drop + 0.14), (1.06, -0.16),
                             (1.05, 0.05), (1.02, 0.14), (0.97, 0.09), (0.95, 0.0))]

    return toy.tint(toy.turned(coat, 96, 180), 0.6, 0.1, 0.15)


def edge_ice():
    """An edge with icicles."""

    def teeth(a):
        spike = round(a / math.tau * 80)
        long = (0.5, 1.15, 0.55, 0.85)[spike % 4] if spike % 2 else 0.42
        return [(r * RIM, y) for r, y in ((1.0 if spike % 2 else 0.96, -long), (1.05, -0.3), (1.06, -0.06),
                                          (1.03, 0.07), (0.99, 0.0))]

    return toy.tint(toy.turned(teeth, 80, 50), 0.85, 0.25, 0.35)


def edge_stones():
    """An edge of cut stones, side by side."""
    parts, count = [], 34
    for i in range(count):
        wide = math.tau * RIM * 1.02 / count
        block = toy.cut(toy.soft_box((wide * 0.98, 0.52, 0.5), 0.09, 1),
                        lambda centre, normal: normal.z > -0.5)
        toy.place(block, (0, -0.16 + 0.03 * (i % 3), RIM * 1.015))
        parts.append(toy.tint(toy.place(block, turn=(0, 360 * i / count, 0)), 0.3, 0.3,
                              0.12 + 0.08 * (i % 2)))
    under = toy.tint(toy.lathe([(r * RIM, y) for r, y in ((0.86, -0.7), (1.0, -0.5), (1.01, -0.3))], 40, 80),
                     0.2, 0.3, 0)
    return toy.join(*parts, under)


def foot_bowl():
    """An underside of earth in two steps with a pale seam, down to a point."""

    def skin(profile, gloss=0.2):
        return toy.lathe([(r * RIM, y) for r, y in profile], 40, 80)

    earth = toy.tint(
        toy.join(skin([(0.74, -2.1), (0.87, -1.5), (0.93, -0.5)]),
                 skin([(0, -4.9), (0.05, -4.8), (0.32, -3.8), (0.58, -2.62)])), 0.2, 0.3, 0.14)
    seam = skin([(0.56, -2.72), (0.71, -2.6), (0.78, -2.34), (0.73, -2.05)])
    return toy.join(earth, toy.tint(seam, 0.35, 0, 0.72))


def foot_cake():
    """An underside of cake layers with cream between them, on a plate."""
    parts = []
    for low, high, wide in ((-1.32, -0.5, 0.95), (-2.1, -1.5, 0.88)):
        cake = toy.lathe([(wide * 0.97 * RIM, low), (wide * RIM, (low + high) / 2), (wide * RIM, high)], 48,
                         80)
        parts.append(toy.tint(cake, 0.15, 0.2, 0.06))
    for y, wide in ((-1.42, 0.955), (-2.2, 0.885)):
        cream = toy.lathe([(wide * 0.9 * RIM, y - 0.13), (wide * RIM, y - 0.1),
                           (wide * 1.015 * RIM, y + 0.02), (wide * 0.98 * RIM, y + 0.13)], 48, 80)
        parts.append(toy.paint(cream, CREAM, 0.5))
    plate = toy.lathe([(0.2 * RIM, -2.55), (0.78 * RIM, -2.5), (0.98 * RIM, -2.32), (0.97 * RIM, -2.26),
                       (0.8 * RIM, -2.3)], 48, 80)
    return toy.join(*parts, toy.paint(plate, "F4F1FF", 0.7))


def foot_crag():
    """An underside of rough rock with several points."""
    parts = []
    for x, z, wide, deep, turn in ((0, 0, 3.1, 5.4, 8), (-2.5, 1.0, 2.0, 3.8, 40), (2.5, 0.9, 2.05, 4.1, 0),
                                   (-1.1, 2.3, 1.9, 3.4, 70), (1.3, 2.4, 1.8, 3.0, 30), (0, -2.4, 2.2, 3.6, 10),
                                   (-3.4, -0.6, 1.3, 2.7, 20), (3.4, -0.6, 1.3, 2.9, 60)):
        rock = toy.lathe([(0, -deep), (wide * 0.5, -deep * 0.5), (wide, -0.35)], 7, 10)
        parts.append(toy.place(toy.place(rock, turn=(0, turn, 0)), (x, 0, z)))
    under = toy.lathe([(0.5 * RIM, -0.95), (0.97 * RIM, -0.5)], 40, 80)
    return toy.tint(toy.join(*parts, under), 0.25, 0.35, 0.22)


def spot(outline, y, steps=3):
    """A flat shape on the ground, built from rings of its outline that get smaller towards the middle."""
    count, points = len(outline), [(0, y, 0)]
    for k in range(1, steps + 1):
        points += [(x * k / steps, y, z * k / steps) for x, z in outline]
    faces = [(0, 1 + i, 1 + (i + 1) % count) for i in range(count)]
    for k in range(steps - 1):
        for i in range(count):
            a, b = 1 + k * count + i, 1 + k * count + (i + 1) % count
            faces.append((a, a + count, b + count, b))
    return toy.shape(points, faces)


def lagoon():
    """Clear water with sandy shores that flows over the island's front edge."""

    def shore(out):
        line = []
        for i in range(36):
            a = math.tau * i / 36
            x, z = (2.15 + out) * math.sin(a), (1.15 + out) * math.cos(a)
            line.append((x * (1 + 0.07 * math.sin(3 * a)), z))
        return line

    sand = toy.paint(spot(shore(0.26), 0.015, 1), "FFEFC2", 0.1)
    water = toy.paint(spot(shore(0), 0.035), lambda p: toy.mix("1FA5F0", "7BE6FA", (p.x / 2.15)**2 +
                                                               (p.z / 1.15)**2), 0.9)
    brook = toy.shape([(-0.8, 0.03, 0.9), (0.8, 0.03, 0.9), (0.72, 0.03, 2.2), (-0.72, 0.03, 2.2)],
                      [(0, 3, 2, 1)])
    toy.paint(brook, "5CCDF8", 0.9)
    lines = []
    for x, z, long in ((-0.9, 0.2, 0.7), (0.7, -0.45, 0.6), (1.1, 0.3, 0.4)):
        rim = [(x - long / 2, 0.045, z), (x, 0.045, z + 0.03), (x + long / 2, 0.045, z), (x, 0.045, z - 0.03)]
        lines.append(toy.paint(toy.shape(rim, [range(4)]), "F2FCFF", 0.5))
    return toy.place(toy.join(sand, water, brook, *lines), (0, 0, 2.95))


def waterfall():
    """A waterfall from the front edge, with foam at its foot."""
    path = [(4.75, 0.045), (5.2, 0.05), (5.42, -0.12), (5.5, -0.5), (5.52, -0.95), (5.53, -1.5)]
    parts = []
    for i in range(9):
        x, wide = (i - 4) * 0.165, 0.083
        long = (0, 0.12, 0.3, 0.08, 0.2, 0.02, 0.26, 0.1, 0)[i]
        points = [
            (px, y * (1 - long * 0.4) if y < -1.2 else y, z) for z, y in path for px in (x - wide, x + wide)
        ]
        strip = toy.shape(points, [(2 * k, 2 * k + 2, 2 * k + 3, 2 * k + 1) for k in range(5)], 180)
        parts.append(toy.paint(strip, ("4CC6F7", "B5EEFF", "35B3F0")[i % 3], 0.85))
    for x, y, z, size in ((0, -1.6, 5.5, 0.42), (-0.5, -1.65, 5.45, 0.34), (0.52, -1.62, 5.45, 0.36),
                          (-0.9, -1.75, 5.35, 0.2), (0.92, -1.72, 5.35, 0.22)):
        parts.append(
            toy.paint(toy.ball(size, 2, (x, y, z)), lambda p: toy.mix("D8EEFF", WHITE, p.y + 2.1), 0.1))
    return toy.join(*parts)


def ways():
    """A round square in front of the landmark, and paths from it to the other buildings and to the edge."""
    lines = [[(0, 1.2), (0.1, 2.4), (-0.15, 3.6), (0, 4.9)], [(0, 0.9), (-1.1, 0.9), (-1.7, 0.6),
                                                              (-2.5, 0.35)],
             [(0, 0.9), (1.1, 0.9), (1.7, 0.6), (2.5, 0.35)],
             [(0, 1.3), (-1.0, 2.0), (-1.5, 2.9), (-2.65, 2.75)],
             [(0, 1.3), (1.0, 2.0), (1.5, 2.9), (2.65, 2.75)]]
    square = [(1.25 * math.sin(a) * (1 + 0.03 * math.sin(5 * a)), 0.75 + 0.85 * math.cos(a))
              for a in (math.tau * i / 28 for i in range(28))]
    parts = [
        toy.shape([(0, 0.034, 0.75)] + [(x, 0.034, z) for x, z in square],
                  [(0, 1 + i, 1 + (i + 1) % 28) for i in range(28)])
    ]
    for i, line in enumerate(lines):
        a, b, c, d = (Vector(p) for p in line)
        spots = [
            a * (1 - t)**3 + b * (3 * (1 - t)**2 * t) + c * (3 * (1 - t) * t * t) + d * t**3
            for t in (k / 12 for k in range(13))
        ]
        points = []
        for k, p in enumerate(spots):
            way = (spots[min(k + 1, 12)] - spots[max(k - 1, 0)]).normalized()
            wide = (0.42 if i == 0 else 0.26) * (1 + 0.08 * math.sin(k * 1.7 + i))
            height = 0.012 + 0.004 * i
            points += [(p.x + way.y * wide, height, p.y - way.x * wide),
                       (p.x - way.y * wide, height, p.y + way.x * wide)]
        parts.append(toy.shape(points, [(2 * k, 2 * k + 1, 2 * k + 3, 2 * k + 2) for k in range(12)], 180))
    return toy.tint(toy.join(*parts), 0.1, 0, 0)


def rails():
    """A toy train's track round the island."""
    parts = []
    for r in (3.72, 4.0):
        parts.append(
            toy.lathe([(r - 0.03, 0.03), (r - 0.03, 0.1), (r + 0.03, 0.1), (r + 0.03, 0.03)][::-1], 40, 50))
    steel = toy.paint(toy.join(*parts), "B9C4DC", 0.8)
    beams = []
    for i in range(44):
        beam = toy.cut(toy.soft_box((0.16, 0.07, 0.56), 0.02, 1), lambda centre, normal: normal.y > 0.5)
        beams.append(toy.place(toy.place(beam, (0, 0.01, 3.86)), turn=(0, 360 * i / 44, 0)))
    return toy.join(steel, toy.paint(toy.join(*beams), "A8673F", 0.2))


def plot():
    """An empty building site: trodden ground behind a rope."""
    earth = toy.paint(
        spot([(0.95 * math.sin(a), 0.7 * math.cos(a)) for a in (math.tau * i / 24 for i in range(24))], 0.02),
        lambda p: toy.mix("E3B67A", "F0CC94", math.hypot(p.x, p.z)), 0.1)
    posts, ropes = [], []
    for x, z in ((-0.7, 0.5), (0.7, 0.5), (-0.7, -0.5), (0.7, -0.5)):
        post = toy.paint(toy.lathe([(0.06, 0), (0.055, 0.5), (0, 0.52)], 8, 60), WHITE, 0.5)
        posts += [toy.place(toy.join(post, gold(toy.ball(0.075, 2, (0, 0.55, 0)))), (x, 0, z))]
    for a, b in (((-0.7, 0.5), (0.7, 0.5)), ((-0.7, -0.5), (-0.7, 0.5)), ((0.7, 0.5), (0.7, -0.5))):
        line = [(a[0] + (b[0] - a[0]) * t, 0.42 - 0.5 * t * (1 - t), a[1] + (b[1] - a[1]) * t)
                for t in (i / 6 for i in range(7))]
        ropes.append(toy.tube(line, 0.03, 5))
    return toy.join(earth, *posts, toy.paint(toy.join(*ropes), "F0566A", 0.4))


MAKE = {
    "ground": ground,
    "edge-round": edge_round,
    "edge-icing": edge_icing,
    "edge-ice": edge_ice,
    "edge-stones": edge_stones,
    "foot-bowl": foot_bowl,
    "foot-cake": foot_cake,
    "foot-crag": foot_crag,
    "lagoon": lagoon,
    "waterfall": waterfall,
    "ways": ways,
    "rails": rails,
    "plot": plot,
}

if __name__ == "__main__":
    toy.clear()
    for name, make in MAKE.items():
        toy.save(f"{KIT}/{name}.glb", make())
