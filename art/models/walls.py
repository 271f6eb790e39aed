"""The rim round the board. One piece stands on each grid point where cells inside and outside the board meet.

A piece is centred on its point and reaches 0.5 in each direction. The board's floor is y = 0, the meadow y = -0.3.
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

RIM = [(-0.2, -0.05), (-0.2, 0.40), (-0.135, 0.595), (0, 0.66), (0.135, 0.595), (0.2, 0.40), (0.205, 0.02)]
BASE = [(0.19, 0.05), (0.245, 0.035), (0.27, -0.02), (0.27, LAND - 0.02)]


def rim(path):
    """The bright round rim on its darker base. The board is on the right of the path."""
    bright = toy.paint(toy.sweep(path, RIM, 80), shade, gloss=0.5)
    return toy.join(bright, toy.paint(toy.sweep(path, BASE, 80), "B9652C", gloss=0.4))


def shade(point):
    return toy.mix("E07F38", "F2994B", (point.y + 0.05) / 0.45)


def curve(centre, radius, start, end, steps):
    """Part of a circle with the heading at each point."""
    ahead = 90 if end > start else -90
    points = toy.arc(centre, radius, start, end, steps)
    return [(x, z, start + (end - start) * i / steps + ahead) for i, (x, z) in enumerate(points)]


def post():
    cup = toy.lathe([(0.185, LAND), (0.18, 0.50), (0.245, 0.56), (0.265, 0.65), (0.235, 0.73), (0.15, 0.745)], 12, 80)
    toy.paint(cup, lambda p: toy.mix("CF6A2E", "E9803A", (p.y + 0.1) / 0.7), gloss=0.5)
    ball = toy.lathe([(r, y + 0.78) for r, y in toy.arc((0, 0), 0.165, -25, 90, 4)], 10, 180)
    return toy.join(cup, toy.paint(ball, "FFC02A", gloss=0.9))


def main():
    toy.clear()
    toy.save(f"{MODELS}/wall-straight.glb", rim([(0.5, MIDDLE), (-0.5, MIDDLE)]))

    radius = 0.46
    turn = curve((MIDDLE - radius, MIDDLE - radius), radius, 0, 90, 5)
    toy.save(f"{MODELS}/wall-outer.glb", rim([(MIDDLE, -0.5, 90), *turn, (-0.5, MIDDLE, 180)]))

    radius = 0.28
    turn = curve((MIDDLE + radius, MIDDLE + radius), radius, 270, 180, 4)
    toy.save(f"{MODELS}/wall-inner.glb", rim([(0.5, MIDDLE, 180), *turn, (MIDDLE, 0.5, 90)]))

    for name, ends in (("left", (-0.16, -0.5)), ("right", (0.5, 0.16))):
        end = toy.place(post(), (-0.17 if name == "left" else 0.17, 0, MIDDLE))
        toy.save(f"{MODELS}/wall-end-{name}.glb", toy.join(rim([(x, MIDDLE) for x in ends]), end))
    toy.save(f"{MODELS}/gate-post.glb", post())


if __name__ == "__main__":
    main()
