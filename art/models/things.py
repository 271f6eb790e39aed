"""Things on the board besides the blocks: barrel, key, lock and ice."""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
GOLD = "FFC02A"


def barrel():
    sides = 16
    profile = [(0.36, 0), (0.40, 0.13), (0.43, 0.25), (0.41, 0.255), (0.42, 0.58), (0.43, 0.585),
               (0.405, 0.71), (0.388, 0.715), (0.365, 0.84), (0.322, 0.84), (0.318, 0.775)]
    side = toy.lathe(profile, sides, 28)

    def stave(turn):
        wide = 360 / sides
        return lambda centre, normal: math.degrees(math.atan2(centre.x, centre.z)) % 360 // wide % 2 == turn

    toy.paint(side, "D98A45", gloss=0.35, where=stave(0))
    toy.paint(side, "C67633", gloss=0.35, where=stave(1))
    for low, high in ((0.13, 0.257), (0.584, 0.717)):
        toy.paint(side, "6E7FA8", gloss=0.7, where=lambda c, n: low < c.y < high)
    toy.paint(side, "E79B55", where=lambda c, n: c.y > 0.835)

    bottom = toy.shape([(0.32 * math.sin(a), 0.775, 0.32 * math.cos(a)) for a in turns(sides)],
                       [range(sides)])
    lid = toy.paint(bottom, "A35D2B", gloss=0.2)
    edges = [-0.318, -0.19, -0.065, 0.065, 0.19, 0.318]
    for i, (left, right) in enumerate(zip(edges, edges[1:])):
        left, right = left + 0.006, right - 0.006
        rim = [(x, math.sqrt(max(0, 0.099 - x * x))) for x in (left, (left + right) / 2, right)]
        points = [(x, 0.788, z) for x, z in rim] + [(x, 0.788, -z) for x, z in reversed(rim)]
        board = toy.shape(points, [range(6)])
        lid = toy.join(lid, toy.paint(board, ("F2AC68", "EBA05A")[i % 2], gloss=0.3))
    toy.place(lid, turn=(0, 24, 0))
    return toy.join(side, lid)


def turns(count):
    return [2 * math.pi * i / count for i in range(count)]


def key():
    """An upright key that faces the player, with its pivot in the middle."""
    ring = toy.tube([(x, y, 0) for x, y in toy.arc((0, 0.30), 0.17, 0, 360, 14)[:-1]], 0.066, 6, closed=True)
    shaft = toy.tube([(0, 0.13, 0), (0, -0.43, 0)], 0.062, 6)
    teeth = [
        toy.place(toy.soft_box((length, 0.09, 0.09), 0.025, 1), (length / 2, y, 0))
        for length, y in ((0.19, -0.25), (0.22, -0.41))
    ]
    teeth = [toy.cut(tooth, lambda centre, normal: normal.x > -0.5) for tooth in teeth]
    gold = toy.paint(toy.join(ring, shaft, *teeth), GOLD, gloss=0.9)
    gem = toy.lathe([(0.115, 0), (0.085, 0.06), (0, 0.09)], 8, 180)
    toy.paint(toy.place(gem, (0, 0.30, -0.01), turn=(90, 0, 0)), "FFFFFF", gloss=0.9, own=1)
    return toy.place(toy.join(gold, gem), scale=1.08)


def lock():
    """An upright lock that faces the player, with its pivot in the middle of its body."""
    body = toy.paint(toy.soft_box((0.70, 0.54, 0.30), 0.09, 2), "FFFFFF", gloss=0.7, own=1)
    toy.cut(body, lambda centre, normal: normal.z > -0.98)
    sign = toy.plate(toy.rounded([(-0.235, 0.17), (-0.235, -0.17), (0.235, -0.17), (0.235, 0.17)], 0.06, 2),
                     0.05, 0.014, 1)
    toy.cut(sign, lambda centre, normal: normal.z > -0.5)
    toy.paint(toy.place(sign, (0, -0.01, 0.155)), GOLD, gloss=0.9)
    hole = toy.shape(
        [(x, y, 0) for x, y in toy.arc((0, 0.035), 0.055, -55, 235, 8) + [(-0.045, -0.105), (0.045, -0.105)]],
        [range(11)])
    toy.paint(toy.place(hole, (0, -0.01, 0.184)), "4A2440", gloss=0.3)
    return toy.place(toy.join(body, sign, hole), scale=1.12)


def shackle():
    bow = [(0.19, 0.02), (0.19, 0.2), *toy.arc((0, 0.42), 0.19, 0, 180, 8), (-0.19, 0.2), (-0.19, 0.02)]
    thing = toy.paint(toy.tube([(x, y, 0) for x, y in bow], 0.062, 7), "CCD3E8", gloss=0.9)
    return toy.place(thing, scale=1.12)


def ice():
    """The clear ice round a block, which the game draws as glass."""
    thing = toy.soft_box((0.98, 0.97, 0.98), 0.11, 1)
    return toy.paint(toy.place(thing, (0, 0.487, 0)), "B4E6FF", gloss=0.9)


def ice_edges():
    """The outline of the ice as the player sees it, because its sides are nearly invisible."""
    far, top, low, soft = 0.465, 0.95, 0.04, 0.09
    half = [(-far, top, far - soft), (-far, top, -far + soft), (-far + soft, top, -far)]
    front = [(-far + soft, low, far), (-far, low + soft, far), (-far, top - soft, far)]
    left = front + half
    outline = left + [(-x, y, z) for x, y, z in reversed(left)]
    return toy.paint(toy.tube(outline, 0.034, 4, closed=True), "A9E4FF", gloss=0.9)


def frost():
    """Snow on the ice's upper edges, and splinters at its foot."""
    parts = []
    caps = [(-0.30, -0.36, 0.30, 0.17, 8), (-0.07, -0.40, 0.22, 0.13, -10), (0.36, -0.37, 0.20, 0.17, 0),
            (-0.40, -0.13, 0.17, 0.22, 0), (0.42, -0.20, 0.11, 0.15, 0)]
    for x, z, width, depth, turn in caps:
        dome = toy.lathe([(0.5, -0.06), (0.45, 0.03), (0.25, 0.085), (0, 0.10)], 9, 180)
        toy.place(dome, (x, 0.955, z), turn=(0, turn, 0), scale=(width, 0.75, depth))
        parts.append(toy.paint(dome, "F4FCFF", gloss=0.3))
    splinters = [(-0.40, 0.47, 0.30, 16, 30), (-0.28, 0.50, 0.20, -20, 10), (0.42, 0.46, 0.32, -14, -20),
                 (0.29, 0.50, 0.23, 20, 0), (0.17, 0.51, 0.14, 8, 40)]
    for x, z, size, lean, turn in splinters:
        splinter = toy.lathe([(0.22, 0), (0.27, 0.45), (0, 1)], 5, 20)
        toy.place(splinter, (x, -0.02, z), turn=(14, turn, lean), scale=size)
        parts.append(toy.paint(splinter, lambda p: toy.mix("8FD8FF", "E2F7FF", p.y / 0.28), gloss=0.8))
    return toy.join(*parts)


toy.clear()
for name, make in (("barrel", barrel), ("key", key), ("lock", lock), ("lock-shackle", shackle),
                   ("ice", ice), ("ice-edges", ice_edges), ("ice-frost", frost)):
    toy.save(f"{MODELS}/{name}.glb", make())
