"""Shows the finished model files as the game will put them together.

    blender -b -P art/models/preview.py -- level /tmp/level.png [size]
    blender -b -P art/models/preview.py -- sheet /tmp/sheet.png [size]
"""
import glob
import json
import math
import os
import random
import struct
import sys

import bpy
import numpy as np
from mathutils import Vector

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content")
LAND = -0.3
COLOURS = {
    "r": "FF4A55",
    "o": "FF8B22",
    "y": "FFCB1F",
    "g": "47C93A",
    "b": "27A4FF",
    "p": "A45BFA",
    "k": "FF7DB8"
}
MESHES, COUNT = {}, {}


def load(name):
    """The parts of a model file as (name, mesh, place)."""
    if name in MESHES:
        return MESHES[name]
    data = open(f"{CONTENT}/models/{name}.glb", "rb").read()
    length = struct.unpack_from("<I", data, 12)[0]
    info, binary = json.loads(data[20:20 + length]), data[28 + length:]

    def read(index):
        accessor = info["accessors"][index]
        kind = {5126: "f4", 5121: "u1", 5123: "u2"}[accessor["componentType"]]
        width = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4}[accessor["type"]]
        start = info["bufferViews"][accessor["bufferView"]]["byteOffset"]
        return np.frombuffer(binary, kind, accessor["count"] * width, start).reshape(-1, width)

    parts, COUNT[name] = [], 0
    for node in info["nodes"]:
        primitive = info["meshes"][node["mesh"]]["primitives"][0]
        channels = {key: read(index) for key, index in primitive["attributes"].items()}
        faces = read(primitive["indices"]).reshape(-1, 3)
        COUNT[name] += len(faces)
        mesh = bpy.data.meshes.new(name)
        mesh.from_pydata(channels["POSITION"].tolist(), [], faces.tolist())
        corners = faces.reshape(-1)
        colours = mesh.color_attributes.new("colour", "FLOAT_COLOR", "CORNER")
        colours.data.foreach_set("color", (channels["COLOR_0"][corners] / 255).astype("f4").reshape(-1))
        mesh.uv_layers.new(name="marks").data.foreach_set("uv", channels["TEXCOORD_0"][corners].reshape(-1))
        mesh.use_auto_smooth = True
        mesh.polygons.foreach_set("use_smooth", [True] * len(faces))
        mesh.normals_split_custom_set([tuple(n) for n in channels["NORMAL"][corners]])
        parts.append((node["name"], mesh, node.get("translation", (0, 0, 0))))
    MESHES[name] = parts
    return parts


def put(name, at=(0, 0, 0), turn=0, own="FFFFFF", scale=1, look=None, hidden=(), glass=False):
    for part, mesh, place in load(name):
        if part in hidden:
            continue
        thing = bpy.data.objects.new(name, mesh)
        angle = math.radians(turn)
        x, y, z = (c * scale for c in place)
        thing.location = (at[0] + x * math.cos(angle) + z * math.sin(angle), at[1] + y,
                          at[2] + z * math.cos(angle) - x * math.sin(angle))
        thing.rotation_euler, thing.scale = (0, angle, 0), (scale, ) * 3
        thing.color = (*toy.rgb(own), 1)
        bpy.context.scene.collection.objects.link(thing)
        COUNT["all"] = COUNT.get("all", 0) + len(mesh.polygons)
        if not mesh.materials:
            mesh.materials.append(toy.material())
        thing.material_slots[0].link = "OBJECT"
        wanted = toy.material(0.72) if glass else face(*look) if look and part == "body" else toy.material()
        thing.material_slots[0].material = wanted


def face(tile, pitch):
    """The toy material with one face, laid on from `pitch` degrees above the front."""
    name = f"face {tile} {pitch}"
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    made = toy.material().copy()
    made.name = name
    nodes, link = made.node_tree.nodes, made.node_tree.links.new
    angle, middle = math.radians(pitch), Vector((0, 0.45, 0))
    up = Vector((0, math.cos(angle), -math.sin(angle)))
    place, flat = nodes.new("ShaderNodeTexCoord"), nodes.new("ShaderNodeCombineXYZ")
    for axis, way in (("X", Vector((1, 0, 0))), ("Y", up)):
        dot, add, whole = (nodes.new(kind)
                           for kind in ("ShaderNodeVectorMath", "ShaderNodeMath", "ShaderNodeMath"))
        dot.operation, add.operation, whole.operation = "DOT_PRODUCT", "MULTIPLY_ADD", "MULTIPLY_ADD"
        link(place.outputs["Object"], dot.inputs[0])
        dot.inputs[1].default_value = way
        link(dot.outputs["Value"], add.inputs[0])
        add.inputs[1].default_value, add.inputs[2].default_value = 1 / 0.9, 0.5 - middle.dot(way) / 0.9
        add.use_clamp = True
        link(add.outputs[0], whole.inputs[0])
        whole.inputs[1].default_value = 0.25
        whole.inputs[2].default_value = (tile % 4 if axis == "X" else 3 - tile // 4) / 4
        link(whole.outputs[0], flat.inputs[axis])
    picture = nodes.new("ShaderNodeTexImage")
    picture.image = bpy.data.images.load(f"{CONTENT}/pictures/faces.png", check_existing=True)
    picture.image.alpha_mode = "CHANNEL_PACKED"
    link(flat.outputs[0], picture.inputs["Vector"])
    over, surface = nodes.new("ShaderNodeMixRGB"), nodes["Principled BSDF"]
    link(picture.outputs["Alpha"], over.inputs["Fac"])
    link(surface.inputs["Base Color"].links[0].from_socket, over.inputs["Color1"])
    link(picture.outputs["Color"], over.inputs["Color2"])
    link(over.outputs[0], surface.inputs["Base Color"])
    return made


BOARD = """
..rygb..
.bgpryo.
pyBropb.
grbyprKy
boyIpbpg
yprFgoyr
LGFFBypo
rBFFFGop
.YFFFFB.
""".split()
GATES = (2, 5)


def board():
    width, depth = len(BOARD[0]), len(BOARD)
    cells = {(x, z): c for z, row in enumerate(BOARD) for x, c in enumerate(row) if c != "."}
    left, back = -width / 2, -depth / 2
    rng = random.Random(3)
    for (x, z), kind in cells.items():
        at = (left + x + 0.5, 0, back + z + 0.5)
        put("floor-own" if kind in "KL" else "floor-light" if (x + z) % 2 else "floor-dark", at, own="FFA9D2")
        special = {"B": "barrel"} if z in (2, 6) and kind == "B" else {"K": "key", "L": "lock", "I": "ice"}
        model = special.get(kind)
        if model and os.path.exists(f"{CONTENT}/models/{model}.glb"):
            if model == "ice":
                put("block",
                    at,
                    own=shade("FF4A55", 0.8),
                    look=(12, 52),
                    hidden=("leftHand", "rightHand"),
                    scale=0.9)
                put("ice", at, glass=True)
                put("ice-frost", at)
            else:
                put(model, at, own="FF6FB5")
        elif kind.lower() in COLOURS and not model:
            awake = kind.isupper()
            look = rng.choice((0, 1, 0)) if awake else rng.choice((8, 12, 13))
            put("block",
                at,
                own=COLOURS[kind.lower()] if awake else shade(COLOURS[kind], 0.85),
                look=(look, 52),
                hidden=("leftHand", "rightHand"))
    corners(cells, width, depth, left, back)
    for gate in GATES:
        for step in range(2):
            put("path", (left + gate + 0.5, 0, back + depth + (step + 0.5) * 1.1))
        put("path-arrow", (left + gate + 0.5, 0, back + depth + 0.9))
        put("path-arrow", (left + gate + 0.5, 0, back + depth + 1.45))
    tray(back + depth + 3)


def corners(cells, width, depth, left, back):
    """One piece of rim for each grid point, turned until the cells inside fit."""
    for z in range(depth + 1):
        for x in range(width + 1):
            # Seen from above, a quarter turn to the left carries the cell at -x -z to -x +z.
            around = [(x - 1, z - 1) in cells, (x - 1, z) in cells, (x, z) in cells, (x, z - 1) in cells]
            at, inside = (left + x, 0, back + z), sum(around)
            if z == depth and x in GATES and around[0]:
                put("wall-end-left", at)
            elif z == depth and x - 1 in GATES and around[3]:
                put("wall-end-right", at)
            elif inside == 1:
                put("wall-outer", at, 90 * around.index(True))
            elif inside == 3:
                put("wall-inner", at, 90 * (around.index(False) - 2))
            elif inside == 2 and around[0] != around[2]:
                turn = next(i for i in range(4) if around[i] and around[i - 1])
                put("wall-straight", at, 90 * turn)


def tray(z):
    for i in range(7):
        at = ((i - 3) * 1.06, 0, z)
        put("tray-slot", at)
        put("tray-end" if i in (0, 6) else "tray-middle", at, 180 if i == 6 else 0)
    for i, colour in enumerate("rbby"):
        put("block", ((i - 3) * 1.06, 0, z),
            own=COLOURS[colour],
            look=(0, 54),
            hidden=("leftHand", "rightHand"))


def shade(colour, light):
    return "".join(f"{int(c * light * 255):02X}" for c in toy.rgb(colour))


def land():
    if os.path.exists(f"{CONTENT}/models/ground.glb"):
        put("ground", (0, LAND, 0))
    else:
        grass = toy.shape([(-40, 0, 40), (40, 0, 40), (40, 0, -40), (-40, 0, -40)], [(0, 1, 2, 3)])
        grass.location = (0, LAND, 0)
        toy.paint(grass, "96CF84", 0)
    for name, x, z, turn, scale, own in PLANTS:
        if os.path.exists(f"{CONTENT}/models/{name}.glb"):
            put(name, (x, LAND, z), turn, own, scale)


PLANTS = [  # name, x, z, turn, size, own colour
    ("house", -0.1, -7.0, -14, 0.85, "FFFFFF"),
    ("pond", 2.7, -6.0, 0, 0.95, "FFFFFF"),
    ("fence", -2.05, -5.75, 0, 0.75, "FFFFFF"),
    ("tree-round", -4.6, -6.9, 20, 1, "FFFFFF"),
    ("tree-fir", -3.35, -6.1, 0, 0.85, "FFFFFF"),
    ("tree-fir", -2.4, -8.7, 0, 1.2, "FFFFFF"),
    ("tree-fir", 1.6, -9.1, 0, 1.2, "FFFFFF"),
    ("tree-round", 3.6, -8.0, 90, 0.9, "FFFFFF"),
    ("tree-blossom", 4.9, -5.9, 0, 0.95, "FFFFFF"),
    ("tree-blossom", -5.6, -3.4, 70, 0.8, "FFFFFF"),
    ("tree-round", 5.9, -2.2, 140, 0.8, "FFFFFF"),
    ("bush", 1.05, -5.5, 0, 0.8, "FFFFFF"),
    ("bush", -4.25, -3.3, 20, 0.9, "FFFFFF"),
    ("bush", 4.3, -3.6, 60, 0.9, "FFFFFF"),
    ("mushroom", -4.5, -4.7, 0, 1, "FFFFFF"),
    ("mushroom", -4.1, -4.95, 50, 0.75, "FFFFFF"),
    ("stone", 3.85, -5.5, 0, 0.7, "FFFFFF"),
    ("stone", 5.0, 4.2, 40, 1, "FFFFFF"),
    ("stone", -5.1, 4.0, 100, 1, "FFFFFF"),
    ("bush", -5.0, 5.0, 90, 1, "FFFFFF"),
    ("tree-round", 5.7, 5.6, 20, 0.6, "FFFFFF"),
    ("flower", -4.65, 5.6, 0, 1.2, "FFFFFF"),
    ("flower", -4.35, 5.85, 30, 1.2, "FF7DC0"),
    ("flower", -4.95, 6.0, 60, 1.1, "FFD83A"),
    ("flower", 4.3, 5.85, 10, 1.2, "FFFFFF"),
    ("flower", 4.6, 5.65, 40, 1.2, "FF7DC0"),
    ("flower", 4.1, 6.1, 20, 1.1, "FFD83A"),
    ("flower", -1.45, -5.15, 0, 1.1, "FFFFFF"),
    ("flower", 1.35, -5.1, 0, 1.1, "FFFFFF"),
    ("flower", -1.75, -5.05, 0, 1, "FF7DC0"),
    ("tree-fir", -4.6, 10.0, 0, 1, "FFFFFF"),
    ("bush", 2.2, 9.0, 0, 1, "FFFFFF"),
    ("tree-fir", 4.6, 10.1, 0, 1, "FFFFFF"),
    ("mushroom", 4.6, 8.2, 0, 1, "FFFFFF"),
]


def level(file, size):
    board()
    land()
    toy.studio((0, 0, 1.6),
               10,
               pitch=61,
               lens=2 * math.degrees(math.atan(math.tan(math.radians(13.5)) * 9 / 16)),
               sun=(-0.5, 1, 0.38))
    toy.render(file, size, 32, size * 16 // 9)
    print("MODELS in the scene:", COUNT["all"], "triangles")


def sheet(file, size):
    names = sorted(os.path.basename(f)[:-4] for f in glob.glob(f"{CONTENT}/models/*.glb"))
    names = [n for n in names if n != "ground"]
    columns = math.ceil(math.sqrt(len(names) * 0.8))
    for i, name in enumerate(names):
        parts = load(name)
        points = np.array([Vector(v.co) + Vector(place) for _, mesh, place in parts for v in mesh.vertices])
        low, high = points.min(0), points.max(0)
        scale = min(1.0, 1.6 / max(high - low)) if max(high - low) > 1 else 0.9 / max(0.55, max(high - low))
        column, row = i % columns, i // columns
        middle = (low + high) / 2 * scale
        put(name, ((column + 0.5) * 2 - middle[0], 0, row * 2.6 - middle[2]),
            own="27A4FF" if "block" in name else "FF6FB5",
            scale=scale,
            look=(0, 35) if "block" in name else None)
        label = toy.lettering(f"{name} {COUNT[name]}", "<builtin>", 0.2, 0.011, 0.001, 1)
        toy.paint(toy.place(label, ((column + 0.5) * 2, 0.02, row * 2.6 + 1.25), turn=(-50, 0, 0)), "20304A",
                  0)
    rows = math.ceil(len(names) / columns)
    floor = toy.shape([(-9, 0, 90), (90, 0, 90), (90, 0, -9), (-9, 0, -9)], [(0, 1, 2, 3)])
    toy.paint(toy.place(floor, (0, -0.35, 0)), "C9DDB8", 0)
    toy.studio((columns, 0, (rows - 1) * 1.3 + 0.2), columns * 2.1, pitch=50, lens=12)
    toy.render(file, size, 32, int(size * (rows * 2.6 * 0.77 + 1) / (columns * 2.1)))


if __name__ == "__main__":
    toy.clear()
    what, file, *size = sys.argv[sys.argv.index("--") + 1:]
    {"level": level, "sheet": sheet}[what](file, int(size[0]) if size else 720)
