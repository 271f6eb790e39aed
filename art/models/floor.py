"""Floors: the board's tiles and the path from a gate to the tray. The upper side is y = 0.

`floor-own` is drawn in an instance colour, as under a key and its lock.
"""
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
LAND = -0.3


def tile(colour, edge, width=1, depth=1, gap=0.024, soft=0.028):
    """A flat tile whose edge sinks softly into a dark joint. It fills its whole cell."""
    points = []
    for inwards, height in ((gap + soft, 0), (gap, -0.012), (0, -0.03)):
        x, z = width / 2 - inwards, depth / 2 - inwards
        points += [(-x, height, z), (x, height, z), (x, height, -z), (-x, height, -z)]
    faces = [(0, 1, 2, 3)]
    for ring in (4, 8):
        faces += [(ring + i, ring + (i + 1) % 4, ring - 4 + (i + 1) % 4, ring - 4 + i) for i in range(4)]
    thing = toy.paint(toy.shape(points, faces, 180), colour, gloss=0.25)
    return toy.paint(thing, lambda p: edge if p.y < -0.02 else colour, where=lambda c, n: c.y < -0.015)


def path():
    """A pale plank between two round rails, running along z. Two of them, 1.1 long, reach from a gate to the tray."""
    half = 0.55
    top = toy.shape([(-0.44, 0, half), (0.44, 0, half), (0.44, 0, -half), (-0.44, 0, -half)], [(0, 1, 2, 3)])
    toy.paint(top, "FFE0A8", gloss=0.25)
    rail = [(-0.03, -0.02), (-0.018, 0.022), (0.018, 0.03), (0.05, 0.0), (0.055, LAND - 0.02)]
    rails = [toy.sweep([(way * 0.46, way * -half), (way * 0.46, way * half)], rail, 80) for way in (1, -1)]
    return toy.join(*(toy.paint(line, "D99A5B", gloss=0.4) for line in rails), top)


def arrow():
    """An arrow that lies on the path and points to the tray."""
    outline = [(-0.2, 0.13), (0, 0.0), (0.2, 0.13), (0.2, 0.01), (0, -0.13), (-0.2, 0.01)]
    flat = toy.plate(toy.rounded(outline, 0.03, 2), 0.04, 0.008, 1)
    toy.cut(flat, lambda centre, normal: normal.z > -0.5)
    return toy.paint(toy.place(flat, (0, 0.005, 0), turn=(-90, 0, 0)), "F0954A", gloss=0.4)


def main():
    toy.clear()
    toy.save(f"{MODELS}/floor-light.glb", tile("FBDDAC", "B06A38"))
    toy.save(f"{MODELS}/floor-dark.glb", tile("F2CA8E", "B06A38"))
    toy.save(f"{MODELS}/floor-own.glb",
             toy.paint(tile("FFFFFF", "B06A38"), "FFFFFF", own=1, where=lambda c, n: c.y > -0.015))
    toy.save(f"{MODELS}/path.glb", path())
    toy.save(f"{MODELS}/path-arrow.glb", arrow())


if __name__ == "__main__":
    main()
