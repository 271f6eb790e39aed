"""Draws a contact sheet of all finished model files, with their triangles.

    blender -b -P art/models/sheet.py -- /tmp/sheet.png [width]
"""
import glob
import json
import math
import os
import struct
import sys

import bpy
import numpy as np
from mathutils import Vector

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content")


def load(name):
    """The parts of a model file as (mesh, place)."""
    data = open(f"{CONTENT}/models/{name}.glb", "rb").read()
    length = struct.unpack_from("<I", data, 12)[0]
    info, binary = json.loads(data[20:20 + length]), data[28 + length:]

    def read(index):
        accessor = info["accessors"][index]
        kind = {5126: "f4", 5121: "u1", 5123: "u2"}[accessor["componentType"]]
        width = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4}[accessor["type"]]
        start = info["bufferViews"][accessor["bufferView"]]["byteOffset"]
        return np.frombuffer(binary, kind, accessor["count"] * width, start).reshape(-1, width)

    parts = []
    for node in info["nodes"]:
        primitive = info["meshes"][node["mesh"]]["primitives"][0]
        channels = {key: read(index) for key, index in primitive["attributes"].items()}
        faces = read(primitive["indices"]).reshape(-1, 3)
        mesh = bpy.data.meshes.new(name)
        mesh.from_pydata(channels["POSITION"].tolist(), [], faces.tolist())
        corners = faces.reshape(-1)
        colours = mesh.color_attributes.new("colour", "FLOAT_COLOR", "CORNER")
        colours.data.foreach_set("color", (channels["COLOR_0"][corners] / 255).astype("f4").reshape(-1))
        mesh.uv_layers.new(name="marks").data.foreach_set("uv", channels["TEXCOORD_0"][corners].reshape(-1))
        mesh.use_auto_smooth = True
        mesh.polygons.foreach_set("use_smooth", [True] * len(faces))
        mesh.normals_split_custom_set([tuple(n) for n in channels["NORMAL"][corners]])
        parts.append((mesh, Vector(node.get("translation", (0, 0, 0)))))
    return parts


def show(name, column, row):
    """One model on its field of the sheet, large ones smaller, with its name and triangles."""
    parts = load(name)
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


def main(file, width="1000"):
    toy.clear()
    names = sorted(os.path.basename(f)[:-4] for f in glob.glob(f"{CONTENT}/models/*.glb"))
    names.remove("ground")  # as wide as the whole scene
    columns = math.ceil(math.sqrt(len(names) * 0.8))
    rows = math.ceil(len(names) / columns)
    for i, name in enumerate(names):
        show(name, i % columns, i // columns)
    table = toy.shape([(-9, 0, 90), (90, 0, 90), (90, 0, -9), (-9, 0, -9)], [(0, 1, 2, 3)])
    toy.paint(toy.place(table, (0, -0.35, 0)), "C9DDB8", gloss=0)
    toy.studio((columns - 1, 0, rows * 1.3 - 1.1), columns * 2.1, pitch=50, lens=12)
    toy.render(file, int(width), 32, int(int(width) * (rows * 2 + 1.2) / (columns * 2.1)))


main(*sys.argv[sys.argv.index("--") + 1:])
