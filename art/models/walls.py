"""The rim round the board. One piece stands on each grid point where cells inside and outside the board meet.

A piece is centred on its point and reaches 0.5 in each direction. The board's floor is y = 0, the meadow
y = -0.3.
Unturned, with -z away from the player:
    wall-straight   the two cells at -z are inside
    wall-outer      only the cell at -x -z is inside
    wall-inner      only the cell at +x +z is outside
    wall-end-left   as straight, but it comes from the left and ends in a post: the cell at +x -z has the gate
    wall-end-right  the same from the right: the cell at -x -z has the gate
Others are quarter turns of these. Where two cells inside touch only by a corner, put two wall-inner there.
Beside a gate in a corner, a wall-end turned by a quarter does it; between two gates stands a gate-post.
"""
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
MIDDLE = 0.2  # the rim's middle line, outside the cells
LAND = -0.3

LEDGE = 0.10
RIM = [(-0.2, -0.05), (-0.2, 0.40), (-0.135, 0.595), (0, 0.66), (0.135, 0.595), (0.2, 0.42),
       (0.2, LEDGE - 0.02)]
BASE = [(0.19, LEDGE + 0.01), (0.255, LEDGE), (0.288, LEDGE - 0.05), (0.295, LAND - 0.02)]


def rim(path, base_path=None):
    """The bright round rim on its darker base. The board is on the right of the path."""
    bright = wood(toy.sweep(path, RIM, 80), shade, 0.5)
    base = toy.sweep(base_path or path, BASE, 80)
    return toy.join(bright, wood(base, lambda p: toy.mix("12000C", "2A0E18", (p.y - LAND) / 0.4), 0.35, 0.68))


def wood(thing, colour, gloss, own=0.92):
    """Paints a part of a wall. Most of its colour comes from the zone; `colour` makes it lighter or darker."""
    return toy.paint(thing, colour, gloss=gloss, own=own)


def shade(point):
    return toy.mix("FFFFFF", "F6D8C0", (point.y + 0.05) / 0.6)


def curve(centre, radius, start, end, steps):
    """Part of a circle with the heading at each point."""
    ahead = 90 if end > start else -90
    points = toy.arc(centre, radius, start, end, steps)
    return [(x, z, start + (end - start) * i / steps + ahead) for i, (x, z) in enumerate(points)]


def joint(turn):
    """Fills the gap where the rim curves away from a corner of the board and its base can be seen from above."""
    edge = [(x, -0.03, z) for x, z in turn]
    floor = toy.shape([(0, -0.03, 0), *edge], [(0, i + 1, i) for i in range(1, len(edge))])
    return wood(floor, "200810", 0.2, 0.66)


def post():
    cup = toy.lathe([(0.215, LEDGE - 0.04), (0.20, 0.50), (0.27, 0.56), (0.30, 0.66), (0.265, 0.745),
                     (0.17, 0.755)], 16, 80)
    wood(cup, lambda p: toy.mix("701020", "C03818", (p.y - 0.1) / 0.5), 0.5, 0.84)
    ball = toy.lathe([(r, y + 0.80) for r, y in toy.arc((0, 0), 0.195, -20, 90, 4)], 12, 180)
    return toy.join(cup, toy.paint(ball, "FFC02A", gloss=0.9))


def inner_walls():
    """Walls on the board itself, each on the middle of its cell. Their arms reach into the rim beside them.

    Unturned, the end's arm points to the player, the corner's arms to the player and to the left, and the t has
    none away from the player.
    """
    arm = 0.5 + MIDDLE

    def band(path):
        profile = [*RIM[:-1], (RIM[-1][0], RIM[0][1])]
        return wood(toy.sweep(path, profile, 80), shade, 0.5)

    def cap(x=0, z=0):
        """The round end of a band."""
        dome = toy.lathe([point for point in reversed(RIM) if point[0] >= 0], 16, 80)
        return toy.place(wood(dome, shade, 0.5), (x, 0, z))

    radius = 0.28
    turn = curve((-radius, radius), radius, -90, 0, 5)
    bend = band([(-arm, 0, 0), *turn, (0, arm, 90)])
    yield "inner-wall-straight", band([(arm, 0), (-arm, 0)])
    yield "inner-wall-corner", bend
    yield "inner-wall-t", toy.join(band([(arm, 0), (-arm, 0)]), band([(0, arm), (0, 0)]))
    yield "inner-wall-cross", toy.join(band([(arm, 0), (-arm, 0)]), band([(0, arm), (0, -arm)]))
    yield "inner-wall-end", toy.join(band([(0, arm), (0, -0.1)]), cap(0, -0.1))
    yield "inner-wall-diagonal", band([(0, 0), (-0.5, -0.5)])
    yield "inner-wall-nub", planter()


def planter():
    """A single wall: a tub of stones. Leaves would look like a green block from above."""
    tub = toy.lathe([(0.33, -0.02), (0.39, 0.30), (0.43, 0.33), (0.43, 0.42), (0.37, 0.45), (0.34, 0.36)], 18, 50)
    wood(tub, lambda p: toy.mix("701020", "F6D8C0", p.y / 0.4), 0.5, 0.88)
    stones = toy.blob([(-0.15, 0.42, 0.10, 0.25), (0.17, 0.40, 0.08, 0.24), (0.0, 0.42, -0.17, 0.25),
                       (0.03, 0.58, -0.02, 0.17)], 3)
    return toy.join(tub, toy.paint(stones, lambda p: toy.mix("7E8794", "D3D9E0", (p.y - 0.35) / 0.45), gloss=0.1))


def main():
    toy.clear()
    toy.save(f"{MODELS}/wall-straight.glb", rim([(0.5, MIDDLE), (-0.5, MIDDLE)]))

    radius = 0.46
    turn = curve((MIDDLE - radius, MIDDLE - radius), radius, 0, 90, 7)
    toy.save(f"{MODELS}/wall-outer.glb", rim([(MIDDLE, -0.5, 90), *turn, (-0.5, MIDDLE, 180)]))

    radius = 0.297
    turn = curve((MIDDLE + radius, MIDDLE + radius), radius, 270, 180, 5)
    inner = rim([(0.5, MIDDLE, 180), *turn, (MIDDLE, 0.5, 90)])
    middle = MIDDLE + radius
    edge = [(0.5, 0), *toy.arc((middle, middle), middle, 270, 180, 5), (0, 0.5)]
    toy.save(f"{MODELS}/wall-inner.glb", toy.join(inner, joint(edge)))

    for name, side in (("left", -1), ("right", 1)):
        arm, base = ([(x, MIDDLE) for x in sorted((side * near, side * 0.5), reverse=True)]
                     for near in (0.16, 0.01))
        end = toy.place(post(), (side * 0.18, 0, MIDDLE + 0.06))
        toy.save(f"{MODELS}/wall-end-{name}.glb", toy.join(rim(arm, base), end))
    toy.save(f"{MODELS}/gate-post.glb", post())
    for name, piece in inner_walls():
        toy.save(f"{MODELS}/{name}.glb", piece)


if __name__ == "__main__":
    main()
