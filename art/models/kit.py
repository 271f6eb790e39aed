"""The parts from which the islands' buildings are made: walls, roofs, doors, windows, decorations and plants.

A wall is 1 high and 1.2 wide at its top, and a roof begins at y = 0 of its own model, so that every roof fits on
every wall. Tinted parts are drawn in the instance colour; white, gold and sweets keep their paint.
"""
import math
import os
import random
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

KIT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models/kit")
WHITE, CREAM, GOLD, WOOD = "FFFFFF", "FFF3E0", "FFC02A", "B4683A"
SWEETS = ("FF4A55", "FFCB1F", "47C93A", "27A4FF", "FFFFFF", "A45BFA")


def gold(thing):
    return toy.paint(thing, GOLD, gloss=0.9)


def knob(y, size=0.1):
    """The golden ball on top of a roof."""
    return gold(toy.ball(size, 2, (0, y + size * 0.7, 0)))


def seen_from_front(thing):
    return toy.cut(thing, lambda centre, normal: normal.z > -0.5)


def marble(radius, at=(0, 0, 0)):
    """A ball that stays round up close with few triangles."""
    skin = [(radius * math.cos(a), radius * math.sin(a)) for a in (math.radians(-90 + 22.5 * i) for i in range(9))]
    return toy.place(toy.lathe([(0, -radius), *skin[1:-1], (0, radius)], 14, 180), at)


def post(size, low, high, x=0, z=0):
    """A thin square post, without its ends."""
    return toy.place(toy.lathe([(size, low), (size, high)], 4, 30), (x, 0, z))


def flat_ring(radius, sides):
    return [(radius * math.sin(a), radius * math.cos(a)) for a in (math.tau * i / sides for i in range(sides))
           ]


# ---------------------------------------------------------------------------------------------- walls


def floor_above(radius, sides=24, y=0.97):
    """Closes the top of a wall until its roof is built. Four sides make a square."""
    turn = math.pi / 4 if sides == 4 else 0
    rim = [(radius * math.sin(math.tau * i / sides + turn), y, radius * math.cos(math.tau * i / sides + turn))
           for i in range(sides)]
    return toy.paint(toy.shape(rim, [range(sides)]), "F3DFC4", 0.15)


def drum():
    body = toy.lathe([(0.68, 0), (0.67, 0.05), (0.62, 0.09), (0.585, 0.9), (0.62, 0.94), (0.62, 1)], 24, 50)
    return toy.join(toy.tint(body, 0.35, 0.12, 0.1), floor_above(0.61))


def stripes():
    """A wall of alternating white and tinted rings, for lighthouses and candy."""
    radii = [(0.66 - 0.014 * i, i / 6) for i in range(7)]
    body = toy.tint(toy.lathe(radii, 24, 50), 0.5, 0.05, 0.05)
    toy.paint(body, WHITE, 0.5, own=0, where=lambda centre, normal: int(centre.y * 6) % 2 == 1)
    return toy.join(body, floor_above(0.575))


def tent_wall():
    """A wall with vertical stripes, for tents and stalls."""
    body = toy.tint(toy.lathe([(0.64, 0), (0.62, 1)], 24, 50), 0.3, 0.08, 0.05)

    def is_white(centre, normal):
        return int(math.degrees(math.atan2(centre.x, centre.z)) % 360 / 15) % 4 < 2

    return toy.join(toy.paint(body, WHITE, 0.3, own=0, where=is_white), floor_above(0.62))


def box():
    body = toy.cut(toy.soft_box((1.24, 1.06, 1.16), 0.07, 1, sharp=60),
                   lambda centre, normal: abs(normal.y) < 0.9)
    foot = toy.cut(toy.soft_box((1.32, 0.1, 1.24), 0.03, 1), lambda centre, normal: normal.y > -0.5)
    return toy.join(toy.tint(toy.place(body, (0, 0.5, 0)), 0.3, 0.12, 0.1),
                    toy.paint(toy.place(foot, (0, 0.04, 0)), "E8D3BC", gloss=0.25), floor_above(0.8, 4))


def logs():
    """A log wall, with the ends of the logs at the corners."""
    parts = []
    for i in range(5):
        y = 0.1 + 0.2 * i
        beam = toy.soft_box((1.24, 0.25, 1.12), 0.11, 1)
        parts.append(
            toy.tint(toy.place(toy.cut(beam, lambda c, n: abs(n.y) < 0.9), (0, y, 0)), 0.25, 0.3, 0.14))
        for x in (-0.56, 0.56):
            end = toy.lathe([(0.1, 0), (0.1, 0.1), (0, 0.1)], 8, 50)
            toy.paint(end, "FFDFA8", gloss=0.2)
            parts.append(toy.place(end, (x, y, 0.54), (90, 0, 0)))
    return toy.join(*parts, floor_above(0.76, 4))


def cup():
    """A wall like the pleated paper of a cupcake."""

    def pleat(a):
        out = 0.03 * (1 if round(a / math.tau * 48) % 2 else -1)
        return [(0.50 + out, 0), (0.56 + out, 0.5), (0.63 + out, 1)]

    body = toy.tint(toy.turned(pleat, 48, 20), 0.35, 0.1, 0.05)

    def is_white(centre, normal):
        return int(math.degrees(math.atan2(centre.x, centre.z)) % 360 / 7.5) % 4 < 2

    return toy.join(toy.paint(body, CREAM, 0.35, own=0, where=is_white), floor_above(0.61))


def waffle():
    """A wall like an ice cream cone."""
    rows, sides = 8, 24
    body = toy.lathe([(0.24 + 0.36 * (i / rows)**0.8, i / rows) for i in range(rows + 1)], sides, 50)
    toy.tint(body, 0.3, 0.15, 0.05)

    def is_dark(centre, normal):
        turn = math.atan2(centre.x, centre.z) / math.tau * sides
        return (math.floor(turn) + math.floor(centre.y * rows)) % 2 == 0

    return toy.join(toy.paint(body, "8A3F10", 0.3, own=0.72, where=is_dark), floor_above(0.585))


def stalk():
    """A wall like the thick stem of a mushroom."""
    body = toy.lathe([(0.63, 0), (0.655, 0.1), (0.63, 0.35), (0.54, 0.75), (0.5, 1)], 20, 180)
    return toy.join(toy.tint(body, 0.25, 0.16, 0.1), floor_above(0.5, 20))


def glass_wall():
    """A glass wall with white frames."""
    body = toy.paint(toy.lathe([(0.62, 0), (0.62, 0.2), (0.62, 0.94)], 16, 20), "8FDDF5", 0.95)
    toy.tint(body, 0.4, 0.1, 0.1, where=lambda centre, normal: centre.y < 0.2)
    parts = [body]
    for i in range(8):
        parts.append(toy.place(post(0.045, 0, 1, 0, 0.61), turn=(0, 45 * i, 0)))
    for y in (0.2, 0.62, 0.96):
        parts.append(toy.place(toy.lathe([(0.62, -0.03), (0.655, 0), (0.62, 0.03)], 16, 20), (0, y, 0)))
    for part in parts[1:]:
        toy.paint(part, WHITE, 0.5)
    return toy.join(*parts, floor_above(0.61, 16, 0.9))


# ---------------------------------------------------------------------------------------------- roofs


def hat():
    cone = toy.lathe([(0.5, 0), (0.80, -0.03), (0.83, 0.04), (0.48, 0.62), (0.2, 1.15), (0.05, 1.42),
                      (0, 1.43)], 24, 80)
    return toy.join(toy.tint(cone, 0.5, 0.22, 0.16), knob(1.38, 0.09))


def dome():
    arc = [(0.70 * math.cos(a), 0.06 + 0.74 * math.sin(a)) for a in (math.pi / 2 * i / 7 for i in range(8))]
    ball = toy.tint(toy.lathe(arc[:-1] + [(0, 0.8)], 24, 180), 0.65, 0.2, 0.14)
    rim = toy.lathe([(0.6, -0.02), (0.72, -0.04), (0.75, 0.02), (0.72, 0.08), (0.66, 0.08)], 24, 80)
    return toy.join(ball, toy.paint(rim, CREAM, 0.5), knob(0.8, 0.09))


def onion():
    skin = [(0.52, 0), (0.70, 0.1), (0.80, 0.32), (0.76, 0.56), (0.56, 0.82), (0.3, 1.04), (0.13, 1.26),
            (0.05, 1.48), (0, 1.5)]
    rim = toy.lathe([(0.55, -0.04), (0.66, -0.03), (0.68, 0.04), (0.56, 0.08)], 24, 80)
    return toy.join(toy.tint(toy.lathe(skin, 24, 180), 0.7, 0.25, 0.14), toy.paint(rim, CREAM, 0.5),
                    knob(1.46, 0.08))


def slabs(wide, deep, top, thick=0.13):
    """The two halves of a saddle roof; `wide` is half its width, with the eaves."""
    length, angle = math.hypot(wide, top), math.degrees(math.atan2(top, wide))
    halves = []
    for side in (0, 180):
        half = toy.place(toy.soft_box((length + thick * 0.6, thick, deep), thick * 0.4, 1),
                         (length / 2, 0, 0))
        halves.append(toy.place(toy.place(half, (0, top, 0), (0, 0, -angle)), turn=(0, side, 0)))
    return toy.join(*halves)


def pediment(wide, deep, top):
    """The wall below a saddle roof."""
    z = deep / 2
    points = [(-wide, 0, z), (wide, 0, z), (0, top, z), (-wide, 0, -z), (wide, 0, -z), (0, top, -z)]
    return toy.paint(toy.shape(points, [(0, 1, 2), (5, 4, 3)]), CREAM, 0.25)


def round_window(y, z, size=1.0):
    ring = toy.lathe([(0.16, 0), (0.16, 0.04), (0.11, 0.05)], 12, 60)
    glass = toy.shape([(x, 0.035, z) for x, z in flat_ring(0.115, 12)], [range(12)])
    thing = toy.join(toy.paint(ring, WHITE, 0.4), toy.paint(glass, "5CC4FA", 0.9))
    return toy.place(thing, (0, y, z), (90, 0, 0), size)


def gable():
    roof = toy.tint(slabs(0.84, 1.5, 0.72), 0.45, 0.16, 0.14)
    chimney = toy.join(
        toy.paint(toy.place(toy.soft_box((0.2, 0.5, 0.2), 0.03, 1), (0.42, 0.62, -0.3)), "D98462", 0.25),
        toy.paint(toy.place(toy.soft_box((0.27, 0.1, 0.27), 0.03, 1), (0.42, 0.86, -0.3)), CREAM, 0.3))
    return toy.join(roof, pediment(0.66, 1.14, 0.62), chimney, round_window(0.28, 0.57, 0.8))


def snow_gable():
    """A steep roof under thick snow that hangs over its edges."""
    roof = toy.tint(slabs(0.86, 1.46, 0.95), 0.35, 0.16, 0.1)
    snow = toy.place(slabs(0.74, 1.54, 0.84, 0.2), (0, 0.2, 0))
    toy.paint(snow, lambda p: toy.mix("CFE6FA", WHITE, p.y), 0.35)
    return toy.join(roof, snow, pediment(0.66, 1.14, 0.8), round_window(0.36, 0.57, 0.9))


def sprinkle():
    """A sprinkle on icing."""
    crumb = toy.tube([(-0.045, 0, 0), (0.045, 0, 0)], 0.028, 5)
    return toy.cut(crumb, lambda centre, normal: normal.y > -0.6)


def icing():
    """A roof of thick icing that runs down the wall, with sprinkles."""

    def coat(a):
        drip = 0.10 + 0.13 * max(0, math.sin(a * 7)) + 0.05 * math.sin(a * 3 + 1)
        return [(0.60, -drip), (0.69, -drip - 0.02), (0.72, -drip + 0.1), (0.71, 0.1), (0.6, 0.28),
                (0.34, 0.42), (0, 0.46)]

    parts, dice = [toy.tint(toy.turned(coat, 42, 180), 0.7, 0.2, 0.14)], random.Random(4)
    for i in range(18):
        a, r = i * 2.4, 0.12 + 0.5 * dice.random()
        y = 0.47 - 0.75 * r * r if r < 0.55 else 0.49 - 0.85 * r * r
        crumb = sprinkle()
        toy.place(crumb, turn=(0, dice.random() * 180, 0))
        toy.place(crumb, (r * math.sin(a), y, r * math.cos(a)))
        parts.append(toy.paint(crumb, SWEETS[i % 6], 0.5))
    return toy.join(*parts)


def spiral(turns, wide, height, thick, steps, power=1.0):
    """A rope that winds up to a point."""
    path, radii = [], []
    for i in range(steps + 1):
        t = i / steps
        a, r = turns * math.tau * t, wide * (1 - t)**power
        path.append((r * math.sin(a), thick * 0.7 + height * t, r * math.cos(a)))
        radii.append(thick * (1 - 0.72 * t))
    return toy.tube(path, radii, 8)


def swirl():
    """A roof of whipped cream with a cherry."""
    rope = toy.tint(spiral(3.4, 0.50, 0.98, 0.33, 56), 0.6, 0.16, 0.16)
    heart = toy.tint(toy.lathe([(0.6, 0.04), (0.45, 0.5), (0.2, 0.9)], 12, 180), 0.5, 0.2, 0)
    return toy.join(rope, heart, toy.paint(marble(0.19, (0, 1.36, 0)), "F52F45", 0.9))


def conch():
    """A roof like a tall spiral shell."""
    rope = toy.tint(spiral(5, 0.52, 1.5, 0.26, 70, 1.1), 0.65, 0.1, 0.3)
    heart = toy.tint(toy.lathe([(0.62, 0), (0.42, 0.6), (0.1, 1.45)], 12, 180), 0.5, 0.2, 0)
    return toy.join(rope, heart, knob(1.62, 0.07))


def cap():
    """A roof like a mushroom's cap, with white dots."""
    skin = toy.lathe([(0.45, 0.06), (0.98, -0.1), (1.08, -0.04), (1.08, 0.1), (0.92, 0.46), (0.6, 0.74),
                      (0.25, 0.87), (0, 0.89)], 24, 75)
    toy.tint(skin, 0.65, 0.2, 0.1)
    toy.paint(skin, "FFE9D0", 0.2, own=0, where=lambda centre, normal: normal.y < -0.3)
    parts = [skin]
    spots = [(0, 0.02, 0.15)] + [(60 * i + 10, 0.52, 0.13) for i in range(6)
                                ] + [(40 * i + 30, 0.92, 0.12) for i in range(9)]
    for turn, r, size in spots:
        y = 0.89 - 0.45 * r * r - 0.12 * r**8
        dot = toy.cut(toy.ball(size, 2), lambda centre, normal: centre.y > -0.01)
        toy.place(toy.place(dot, scale=(1, 0.4, 1)), turn=(math.degrees(math.atan(0.95 * r + r**7)), 0, 0))
        parts.append(toy.paint(toy.place(toy.place(dot, (0, y, r)), turn=(0, turn, 0)), WHITE, 0.5))
    return toy.join(*parts)


def scoop():
    """A scoop of ice cream. Several can be stacked, each 0.72 higher."""

    def skin(a):
        wave = 0.05 * math.sin(a * 8) + 0.03 * math.sin(a * 5)
        return [(0.5, 0.02), (0.68, -0.03 + wave), (0.74, 0.07 + wave), (0.66, 0.18), (0.64, 0.42),
                (0.5, 0.68), (0.26, 0.84), (0, 0.88)]

    return toy.tint(toy.turned(skin, 32, 180), 0.5, 0.14, 0.2)


def tent():
    """A circus roof in stripes, with scallops all round."""

    def cloth(a):
        edge = -0.2 + 0.1 * abs(math.sin(a * 6))
        return [(0.80, edge), (0.82, 0.02), (0.44, 0.42), (0.2, 0.85), (0.05, 1.3), (0, 1.32)]

    skin = toy.tint(toy.turned(cloth, 48, 70), 0.35, 0.12, 0.05)

    def is_white(centre, normal):
        return int(math.degrees(math.atan2(centre.x, centre.z)) % 360 / 7.5) % 8 < 4

    toy.paint(skin, WHITE, 0.35, own=0, where=is_white)
    return toy.join(skin, knob(1.28, 0.08))


def pagoda():
    """A square roof whose corners turn up. Several can be stacked."""
    sides, rows, points, faces = 32, [], [], []
    for out, y, lift in ((0.62, -0.02, 0), (1.0, 0.0, 0.2), (1.02, 0.07, 0.2), (0.72, 0.2, 0.04),
                         (0.5, 0.38, 0), (0.42, 0.5, 0)):
        rows.append(len(points))
        for i in range(sides):
            a = math.tau * i / sides
            corner = abs(math.sin(2 * a))**3
            square = 1 / max(abs(math.sin(a)), abs(math.cos(a)))
            r = out * (1 + (square - 1) * 0.82)
            points.append((r * math.sin(a), y + lift * corner, r * math.cos(a)))
    for low, high in zip(rows, rows[1:]):
        faces += [(low + i, low + (i + 1) % sides, high + (i + 1) % sides, high + i) for i in range(sides)]
    faces.append(tuple(range(rows[-1], rows[-1] + sides)))
    skin = toy.tint(toy.shape(points, faces, 60), 0.5, 0.22, 0.1)
    edge = toy.tube([(r[0], r[1] + 0.02, r[2]) for r in points[rows[1]:rows[1] + sides]],
                    0.04,
                    4,
                    closed=True)
    return toy.join(skin, gold(edge))


def lantern():
    """The lamp room of a lighthouse under a round roof."""
    deck = toy.lathe([(0.5, -0.05), (0.78, 0), (0.78, 0.09), (0.4, 0.09)], 20, 50)
    rail = toy.lathe([(0.74, 0.24), (0.77, 0.26), (0.74, 0.28), (0.71, 0.26)], 20, 180)
    posts = [post(0.03, 0.07, 0.26, 0.74 * x, 0.74 * z) for x, z in flat_ring(1, 10)]
    lamp = toy.paint(toy.lathe([(0.4, 0.09), (0.4, 0.55)], 12, 20), "FFE27A", 0.95)
    bars = [post(0.035, 0.07, 0.57, 0.41 * x, 0.41 * z) for x, z in flat_ring(1, 6)]
    top = toy.lathe([(0.36, 0.52), (0.56, 0.52), (0.57, 0.59), (0.46, 0.82), (0.24, 0.98), (0, 1.03)], 20, 80)
    white = toy.paint(toy.join(deck, rail, *posts, *bars), WHITE, 0.5)
    return toy.join(toy.tint(top, 0.65, 0.2, 0.1), white, lamp, knob(1.0, 0.08))


def scope():
    """The dome of an observatory, open for its telescope."""
    arc = [(0.72 * math.cos(a), 0.08 + 0.74 * math.sin(a)) for a in (math.pi / 2 * i / 8 for i in range(9))]
    ball = toy.tint(toy.lathe(arc[:-1] + [(0, 0.82)], 32, 180), 0.6, 0.2, 0.16)
    slit = toy.lathe([(0.735 * math.cos(a), 0.08 + 0.755 * math.sin(a))
                      for a in (math.radians(8 + 12 * i) for i in range(8))],
                     30,
                     180,
                     arc=30)
    toy.paint(toy.place(slit, turn=(0, 10, 0)), "2B2F66", 0.6)
    rim = toy.paint(toy.lathe([(0.6, -0.03), (0.76, -0.04), (0.78, 0.04), (0.74, 0.1)], 24, 80), CREAM, 0.5)
    pipe = toy.lathe([(0.13, 0), (0.13, 0.62), (0.17, 0.64), (0.17, 0.78), (0.13, 0.78)], 14, 50)
    lens = toy.shape([(x, 0.76, z) for x, z in flat_ring(0.14, 14)], [range(14)])
    glass = toy.join(toy.paint(pipe, "FFF3E0", 0.7), toy.paint(lens, "7FE0FF", 0.95))
    toy.paint(glass, GOLD, 0.9, where=lambda centre, normal: centre.y > 0.63 and normal.y < 0.9)
    toy.place(glass, (0.26, 0.42, 0.36), (42, 22, 0))
    return toy.join(ball, slit, rim, glass)


def glass_roof():
    """The dome of a greenhouse."""
    arc = [(0.68 * math.cos(a), 0.02 + 0.78 * math.sin(a)) for a in (math.pi / 2 * i / 5 for i in range(6))]
    ball = toy.paint(toy.lathe(arc[:-1] + [(0, 0.8)], 16, 20), lambda p: toy.mix("7FD4F2", "CFF5FF", p.y),
                     0.95)
    ribs = []
    for i in range(8):
        line = [(0, y, r + 0.01) for r, y in arc[:-1]] + [(0, 0.81, 0.02)]
        ribs.append(toy.place(toy.tube(line, 0.035, 5), turn=(0, 45 * i, 0)))
    for r, y in (arc[0], arc[2]):
        ribs.append(toy.lathe([(r, y - 0.03), (r + 0.04, y), (r, y + 0.04)], 16, 80))
    return toy.join(ball, toy.tint(toy.join(*ribs), 0.5, 0.05, 0.05), knob(0.8, 0.08))


# ------------------------------------------------------------------------------- what hangs on a wall


def arch(half, height):
    return [(half, 0), *toy.arc((0, height - half), half, 0, 180, 6), (-half, 0)]


def door():
    """A door that stands out 0.6 from the building's middle, where the walls end."""
    frame = toy.paint(seen_from_front(toy.plate(arch(0.25, 0.66), 0.16, 0.03, 1)), WHITE, 0.4)
    leaf = toy.tint(toy.place(seen_from_front(toy.plate(arch(0.18, 0.58), 0.05, 0.01, 1)), (0, 0, 0.07)), 0.5)
    step = toy.paint(toy.place(toy.soft_box((0.6, 0.07, 0.22), 0.03, 1), (0, 0.03, 0.12)), "E8D3BC", 0.25)
    return toy.place(toy.join(frame, leaf, step, gold(toy.ball(0.035, 1, (0.1, 0.28, 0.11)))), (0, 0, 0.6))


def window():
    frame = toy.paint(seen_from_front(toy.plate(arch(0.17, 0.42), 0.14, 0.03, 1)), WHITE, 0.4)
    panes = []
    for x in (-0.064, 0.064):
        for low, high in ((0.05, 0.18), (0.21, 0.33)):
            rim = [(x - 0.05, low), (x + 0.05, low), (x + 0.05, high), (x - 0.05, high)]
            panes.append(toy.shape([(px, y, 0.073) for px, y in rim], [range(4)]))
    glass = toy.paint(toy.join(*panes), lambda p: toy.mix("3FA9F2", "9AE2FF", p.y / 0.4), 0.95)
    return toy.place(toy.join(frame, glass), (0, 0, 0.56))


def awning():
    """A striped awning over a shop's door."""
    parts = []
    for i in range(8):
        x = (i - 3.5) * 0.15
        line = [(0.02, 0.3, 0), (0.3, 0.16, 0), (0.46, 0.02, 0), (0.47, -0.1, 0)]
        points = [(px, y, z) for z, y, _ in line for px in (x - 0.075, x, x + 0.075)]
        points[-2] = (x, -0.14, 0.47)
        faces = [(k * 3 + j, (k + 1) * 3 + j, (k + 1) * 3 + j + 1, k * 3 + j + 1)
                 for k in range(3)
                 for j in range(2)]
        strip = toy.shape(points, faces)
        parts.append(toy.tint(strip, 0.35, 0.05, 0.05) if i % 2 else toy.paint(strip, WHITE, 0.35))
    return toy.place(toy.join(*parts), (0, 0, 0.56))


def clock():
    rim = gold(toy.lathe([(0.36, 0), (0.38, 0.06), (0.33, 0.11), (0.29, 0.08)], 20, 60))
    face = toy.paint(toy.shape([(x, 0.075, z) for x, z in flat_ring(0.3, 20)], [range(20)]), "FFFBF0", 0.5)
    marks = []
    for turn, length, wide, far in ((0, 0.2, 0.045, 0.08), (120, 0.15, 0.05, 0.05),
                                    *((30 * i, 0.05, 0.03, 0.235) for i in range(12))):
        hand = toy.shape([(-wide / 2, 0.085, far - 0.03), (-wide / 2, 0.085, far + length - 0.03),
                          (wide / 2, 0.085, far + length - 0.03), (wide / 2, 0.085, far - 0.03)], [range(4)])
        marks.append(toy.place(hand, turn=(0, turn + 180, 0)))
    hands = toy.paint(toy.join(*marks), "3A2F6B", 0.3)
    return toy.place(toy.join(rim, face, hands), (0, 0, 0.57), (90, 0, 0))


def flag():
    """A flag whose pole begins at y = 0."""
    pole = toy.paint(toy.lathe([(0.025, -0.1), (0.022, 0.7)], 6, 180), CREAM, 0.5)
    cloth = [(0, 0.17), (0.18, 0.13), (0.46, 0.0), (0.18, -0.13), (0, -0.17)]
    front = [(0.02 + x, 0.5 + y, 0.04 * math.sin(x * 9)) for x, y in cloth]
    sheet = toy.tint(toy.shape(front + front, [range(4, -1, -1), range(5, 10)]), 0.35, 0.1, 0.05)
    return toy.join(sheet, pole, gold(toy.ball(0.05, 2, (0, 0.72, 0))))


def star():
    return toy.tint(toy.place(toy.plate(toy.star(0.34, roundness=2), 0.18, 0.03, 2), (0, 0.3, 0)), 0.85, 0.15,
                    0.15)


def ball():
    return toy.tint(marble(0.2, (0, 0.17, 0)), 0.9, 0.15, 0.1)


# ---------------------------------------------------------------------------------------------- plants


def fir():
    """A fir under snow."""
    parts = []
    for low, high, width in ((0.22, 1.0, 0.6), (0.74, 1.5, 0.48), (1.24, 2.05, 0.36)):
        tall = high - low
        skirt = toy.lathe([(width * 0.8, low), (width, low + 0.08), (width * 0.9, low + 0.2), (0, high)], 12,
                          180)
        parts.append(toy.tint(skirt, 0.2, 0.2, 0.1))
        snow = toy.lathe([(width * 0.82, low + 0.25), (width * 0.72, low + 0.37), (0.04, high + 0.04),
                          (0, high + 0.05)], 12, 180)
        parts.append(toy.paint(snow, lambda p: toy.mix("D6EBFA", WHITE, (p.y - low) / tall), 0.3))
    trunk = toy.paint(toy.lathe([(0.14, 0), (0.1, 0.3)], 6, 180), "8E4A33", 0.1)
    return toy.join(*parts, trunk)


def palm():
    path = [(0.28 * (i / 5)**1.6, 1.6 * i / 5, 0) for i in range(6)]
    trunk = toy.paint(toy.tube(path, [0.15, 0.12, 0.11, 0.1, 0.09, 0.09], 7),
                      lambda p: toy.mix("9C6236", "D9A05E", p.y), 0.2)
    parts = [trunk]
    for i in range(7):
        points = []
        for k in range(5):
            t = k / 4
            y, out, wide = 0.3 * math.sin(t * 3.3) - 0.42 * t * t, 0.95 * t, 0.2 * math.sin(0.4 + 2.6 * t)
            points += [(-wide, y - 0.07, out), (0, y, out), (wide, y - 0.07, out)]
        faces = [(k * 3 + j, (k + 1) * 3 + j, (k + 1) * 3 + j + 1, k * 3 + j + 1)
                 for k in range(4)
                 for j in range(2)]
        leaf = toy.shape(points + points, faces + [tuple(15 + c for c in reversed(f)) for f in faces], 180)
        toy.paint(leaf, lambda p: toy.mix("7BE068", "2E9E4C", math.hypot(p.x, p.z)), 0.3)
        parts.append(toy.place(toy.place(leaf, turn=(0, 51.4 * i + 8, 0)), (0.28, 1.62, 0)))
    for x, z in ((0.36, 0.1), (0.2, 0.12), (0.3, -0.1)):
        parts.append(toy.paint(toy.ball(0.09, 2, (x, 1.52, z)), "8A5230", 0.4))
    return toy.join(*parts)


def cactus():

    def ribbed(path, radius):
        return toy.tube(path, radius, 9)

    body = toy.join(ribbed([(0, 0, 0), (0, 0.5, 0), (0, 0.95, 0)], [0.16, 0.17, 0.15]),
                    ribbed([(0.1, 0.4, 0), (0.34, 0.42, 0), (0.36, 0.72, 0)], [0.08, 0.09, 0.08]),
                    ribbed([(-0.1, 0.3, 0), (-0.3, 0.32, 0), (-0.32, 0.52, 0)], [0.08, 0.08, 0.07]))
    toy.paint(body, lambda p: toy.mix("2F9A52", "6FD873", p.y), 0.3)
    return toy.join(body, toy.tint(toy.lathe([(0.05, 1.0), (0.1, 1.08), (0, 1.1)], 7, 180), 0.4))


def crystal():
    """Clear crystals that grow out of the ground."""
    parts = []
    for x, z, size, tall, lean, turn in ((0, 0, 0.19, 0.95, 4, 0), (0.22, 0.05, 0.13, 0.6, 20, 80),
                                         (-0.2, 0.06, 0.14, 0.66, 17, 280), (0.03, 0.2, 0.1, 0.36, 24, 10)):
        spike = toy.lathe([(size * 0.75, -0.1), (size, tall * 0.6), (0, tall)], 6, 15)
        parts.append(toy.place(toy.place(spike, turn=(lean, 0, 0)), (x, 0, z), (0, turn, 0)))
    return toy.tint(toy.join(*parts), 0.9, 0.25, 0.4)


def lolly():
    """A big round lollipop with a white swirl."""
    stick = toy.paint(toy.lathe([(0.04, 0), (0.04, 1.1)], 7, 180), WHITE, 0.5)
    body = toy.lathe([(0.3, -0.1), (0.4, -0.07), (0.43, 0), (0.4, 0.07), (0.3, 0.1), (0, 0.11)], 20, 180)
    toy.tint(body, 0.8, 0, 0)
    swirl = []
    for side in (0, math.pi):
        line = [(0.37 * t * math.sin(5.6 * t + side), 0.1, 0.37 * t * math.cos(5.6 * t + side))
                for t in (i / 10 for i in range(1, 11))]
        swirl.append(toy.tube(line, [0.035 + 0.02 * i / 10 for i in range(10)], 4))
    disc = toy.join(body, toy.paint(toy.join(*swirl), WHITE, 0.7))
    return toy.join(toy.place(disc, (0, 1.35, 0), (90, 0, 0)), stick)


def cane():
    """A candy cane in red and white."""
    path = [(0, 0.9 * i / 8, 0) for i in range(9)] + [(0.17 - 0.17 * math.cos(a), 0.9 + 0.17 * math.sin(a), 0)
                                                      for a in (math.radians(26 * i) for i in range(1, 8))]
    bar = toy.paint(toy.tube(path, 0.065, 8), WHITE, 0.7)

    def is_red(centre, normal):
        way = centre.y if centre.x < 0.08 else 2.2 - centre.y
        return int((way + 0.1 * math.atan2(normal.x, normal.z) / math.pi) * 9 + 20) % 2 == 0

    return toy.paint(bar, "F52F45", where=is_red)


def coral():
    """Branches with round tips."""
    parts = []
    for turn, lean, tall, size in ((0, 6, 0.85, 0.11), (70, 30, 0.62, 0.09), (150, 34, 0.5, 0.09),
                                   (215, 28, 0.68, 0.09), (290, 36, 0.55, 0.09)):
        branch = toy.tube([(0, 0, 0), (0, tall * 0.5, 0.05), (0, tall, 0)], [size, size * 0.9, size * 1.1], 7)
        parts.append(toy.place(toy.place(branch, turn=(lean, 0, 0)), turn=(0, turn, 0)))
    return toy.tint(toy.join(*parts), 0.5, 0.3, 0.35)


def toadstool():
    stem = toy.paint(toy.lathe([(0.12, 0), (0.08, 0.2)], 8, 180), "FFF0DC", 0.2)
    skin = toy.lathe([(0.08, 0.17), (0.27, 0.16), (0.28, 0.24), (0.18, 0.4), (0, 0.45)], 12, 75)
    dots = []
    for turn, lean, size in ((20, 16, 0.05), (110, 42, 0.045), (200, 40, 0.05), (290, 42, 0.045), (345, 58,
                                                                                                   0.045)):
        a = math.radians(lean)
        dot = toy.cut(toy.ball(size, 1), lambda centre, normal: centre.y > -0.01)
        toy.place(toy.place(dot, scale=(1, 0.5, 1)), (0, 0.23 + 0.21 * math.cos(a), 0.27 * math.sin(a)),
                  (lean, 0, 0))
        dots.append(toy.paint(toy.place(dot, turn=(0, turn, 0)), WHITE, 0.5))
    return toy.join(toy.tint(skin, 0.6, 0.15, 0.1), stem, *dots)


def gourd():
    """A pumpkin: a decoration when small, a house when large."""

    def rib(a):
        out = 0.86 + 0.14 * abs(math.sin(a * 5))
        return [(0.34 * out, 0.0), (0.62 * out, 0.1), (0.74 * out, 0.38), (0.7 * out, 0.68),
                (0.46 * out, 0.9), (0.16, 0.92), (0, 0.88)]

    stem = toy.tube([(0, 0.82, 0), (0.02, 1.06, 0.02), (0.14, 1.2, 0.02)], [0.1, 0.07, 0.08], 7)
    leaf = toy.cut(toy.place(toy.ball(0.22, 2), scale=(1, 0.25, 0.7)), lambda centre, normal: normal.y > -0.5)
    green = toy.paint(toy.join(stem, toy.place(leaf, (-0.2, 0.96, 0.08), (0, 30, 12))), "4FAE45", 0.3)
    return toy.join(toy.tint(toy.turned(rib, 40, 180), 0.5, 0.25, 0.12), green)


def lamp():
    """A street lamp."""
    post = toy.lathe([(0.12, 0), (0.1, 0.08), (0.045, 0.14), (0.04, 1.1), (0.1, 1.14), (0.12, 1.18)], 8, 60)
    light = toy.paint(toy.lathe([(0.1, 1.18), (0.15, 1.4)], 8, 20), "FFE890", 0.9)
    lid = toy.lathe([(0.12, 1.39), (0.2, 1.4), (0.09, 1.52), (0, 1.56)], 8, 60)
    return toy.join(toy.tint(toy.join(post, lid), 0.5, 0.1, 0.1), light)


MAKE = {
    "wall-drum": drum,
    "wall-stripes": stripes,
    "wall-tent": tent_wall,
    "wall-box": box,
    "wall-logs": logs,
    "wall-cup": cup,
    "wall-waffle": waffle,
    "wall-stalk": stalk,
    "wall-glass": glass_wall,
    "roof-hat": hat,
    "roof-dome": dome,
    "roof-onion": onion,
    "roof-gable": gable,
    "roof-snow": snow_gable,
    "roof-icing": icing,
    "roof-swirl": swirl,
    "roof-conch": conch,
    "roof-cap": cap,
    "roof-scoop": scoop,
    "roof-tent": tent,
    "roof-pagoda": pagoda,
    "roof-lantern": lantern,
    "roof-scope": scope,
    "roof-glass": glass_roof,
    "door": door,
    "window": window,
    "awning": awning,
    "clock": clock,
    "flag": flag,
    "star": star,
    "ball": ball,
    "fir": fir,
    "palm": palm,
    "cactus": cactus,
    "crystal": crystal,
    "lolly": lolly,
    "cane": cane,
    "coral": coral,
    "toadstool": toadstool,
    "gourd": gourd,
    "lamp": lamp,
}

if __name__ == "__main__":
    toy.clear()
    os.makedirs(KIT, exist_ok=True)
    for name, make in MAKE.items():
        toy.save(f"{KIT}/{name}.glb", make())
