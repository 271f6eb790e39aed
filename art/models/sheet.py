"""Draws a contact sheet of all finished model files in a folder of content/models, with their numbers of triangles.

    blender -b -P art/models/sheet.py -- /tmp/sheet.png [width] [kit]
"""
import glob
import math
import os
import sys

import bpy
import numpy as np
from mathutils import Vector

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content")


def show(folder, name, column, row):
    """Draws a model in its field of the sheet, scaled down if it is large, with its name and number of triangles."""
    parts = toy.load(f"{CONTENT}/models/{folder}/{name}.glb")
    points = np.array([vertex.co + place for mesh, place in parts for vertex in mesh.vertices])
    low, high = points.min(0), points.max(0)
    longest = max(high - low)
    scale = min(1.0, 1.6 / longest) if longest > 1 else 0.9 / max(0.55, longest)
    middle = Vector((low + high) / 2) * scale
    for mesh, place in parts:
        thing = bpy.data.objects.new(name, mesh)
        thing.location = Vector((column * 2 - middle.x, 0, row * 2.6 - middle.z)) + place * scale
        thing.scale = (scale, scale, scale)
        thing.color = (*toy.rgb("27A4FF" if "block" in name else "FF6FB5"), 1)
        bpy.context.scene.collection.objects.link(thing)
    triangles = sum(len(mesh.polygons) for mesh, _ in parts)
    label = toy.lettering(f"{name} {triangles}", "<builtin>", 0.2, 0.011, 0.001, 1)
    toy.paint(toy.place(label, (column * 2, 0.02, row * 2.6 + 1.25), turn=(-50, 0, 0)), "20304A", gloss=0)


def main(file, width="1000", folder="."):
    toy.clear()
    names = sorted(os.path.basename(f)[:-4] for f in glob.glob(f"{CONTENT}/models/{folder}/*.glb"))
    names = [name for name in names if name != "ground"]  # left out, because it is as wide as the whole scene
    columns = math.ceil(math.sqrt(len(names) * 0.8))
    rows = math.ceil(len(names) / columns)
    for i, name in enumerate(names):
        show(folder, name, i % columns, i // columns)
    table = toy.shape([(-9, 0, 90), (90, 0, 90), (90, 0, -9), (-9, 0, -9)], [(0, 1, 2, 3)])
    toy.paint(toy.place(table, (0, -0.35, 0)), "C9DDB8", gloss=0)
    toy.studio((columns - 1, 0, rows * 1.3 - 1.1), columns * 2.1, pitch=50, lens=12)
    toy.render(file, int(width), 32, int(int(width) * (rows * 2 + 1.2) / (columns * 2.1)))


main(*sys.argv[sys.argv.index("--") + 1:])
