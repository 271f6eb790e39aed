"""The icons of missions: what the player has to collect or reach."""
import math
import os

import bpy
from mathutils import Matrix

import faces
import toy
from shapes import cushion, hose, pillow, plus, puffy_star, rectangle
from toy import ball, join, lathe, paint, place, plate, soft_box

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
RED, GOLD, GREEN, BLUE, PURPLE, WHITE = "FF3B4E", "FFBE1E", "47C93A", "27A4FF", "A45BFA", "FFF9EE"
HEAD = 0.84  # the height at which a hat sits


def model(name, at=(0, 0, 0), turn=(0, 0, 0), scale=1.0, own=None):
    """A model as the game shows it; `own` paints the parts that take a colour."""
    for mesh, place_ in toy.load(os.path.join(MODELS, name + ".glb")):
        part = bpy.data.objects.new(name, mesh)
        bpy.context.scene.collection.objects.link(part)
        if own:
            for corner, mark in zip(mesh.color_attributes["colour"].data, mesh.uv_layers["marks"].data):
                if mark.uv[0] == 1:
                    corner.color[:3] = toy.rgb(own)
        place(part, place_)
        place(part, at, turn, scale)


def moved(build, at, turn=0, scale=1):
    """Moves and turns what `build` adds to the scene. Faces stay on their objects."""
    others = set(bpy.data.objects)
    build()
    turned = Matrix.Translation(at) @ Matrix.Rotation(math.radians(turn), 4, "Y") @ Matrix.Scale(scale, 4)
    for part in set(bpy.data.objects) - others:
        part.matrix_world = turned @ Matrix.Translation(part.location)


def mystery_box():
    model("pinata")
    model("pinata-lid", (0, 0.51, 0))


def ice(figure):
    figure(faces.worried, BLUE)
    paint(place(soft_box((1.06, 0.20, 1.0), 0.09, 4), (0, 0.90, 0)), "F4FCFF", 0.5)
    for x, y, long in ((-0.40, 0.76, 0.20), (-0.16, 0.78, 0.12), (0.14, 0.78, 0.16), (0.40, 0.74, 0.26)):
        paint(hose([(x, y + 0.06, 0.44), (x, y - long, 0.46)], 0.075), "E6F7FF", 0.9)
    for side in (1, -1):
        paint(place(soft_box((0.10, 0.94, 0.92), 0.04, 3), (side * 0.50, 0.44, 0)), "8ED8FF", 0.9)
    paint(place(soft_box((1.08, 0.12, 0.98), 0.05, 3), (0, -0.02, 0)), "8ED8FF", 0.9)


def glued(figure):
    moved(lambda: figure(faces.smile, GREEN), (-0.58, 0, 0), 6)
    moved(lambda: figure(faces.laugh, "FF8B22"), (0.58, 0, 0), -6)
    paint(hose([(-0.26, 0.30, 0.10), (0, 0.26, 0.16), (0.26, 0.30, 0.10)], 0.19), "FF86D2", 0.95)


def blocks(figure):
    moved(lambda: figure(faces.smile, RED), (-0.54, 0, 0.1), 8)
    moved(lambda: figure(faces.smile, BLUE), (0.55, 0, 0.1), -8)
    moved(lambda: figure(faces.laugh, "FFCB1F"), (0, 0.90, 0), 0)


def dressed(figure):
    figure(faces.laugh, PURPLE)
    model("hats/top-hat", (0, HEAD, 0))


def brave(figure):
    figure(faces.effort, RED)
    model("hats/viking", (0, HEAD, 0))


def bus_won(full_bus):
    full_bus()
    paint(place(puffy_star(0.80, 0.26), (-0.1, 1.72, 0), turn=(0, -24, -10)), RED, 0.9)


def calendar():
    paint(plate(rectangle(1.9, 1.84, 0.24), 0.26, 0.08, 6), WHITE, 0.5)
    paint(place(plate(rectangle(1.9, 0.56, 0.22), 0.30, 0.08, 6), (0, 0.66, 0.01)), RED, 0.8)
    for side in (1, -1):
        paint(hose([(side * 0.48, 0.66, 0.14), (side * 0.48, 1.08, 0.10)], 0.10), "C3CDE8", 0.9)
    tick = [(-0.46, -0.26, 0.20), (-0.14, -0.58, 0.20), (0.50, 0.10, 0.20)]
    paint(join(hose(tick[:2], 0.15), hose(tick[1:], 0.15)), GREEN, 0.8)


def target():
    for i, (radius, colour) in enumerate(((1.0, RED), (0.74, WHITE), (0.48, RED), (0.22, GOLD))):
        paint(place(pillow(radius, 0.12), (0, 0, i * 0.05)), colour, 0.6)
    paint(hose([(0.02, 0.02, 0.30), (0.80, 0.62, 0.62)], 0.065), "C98A4A", 0.6)
    for lean in (0, 90):
        feather = place(plate(rectangle(0.40, 0.34, 0.08), 0.06, 0.02, 3), turn=(lean, 0, 0))
        paint(place(feather, (0.84, 0.66, 0.64), (0, -20, 37)), BLUE, 0.6)


def summit():
    """A hill with a flag, for missions to reach a level."""
    hill = lathe([(0, -0.30), (1.02, -0.30), (1.08, -0.18), (0.94, 0.02), (0.62, 0.24), (0.26, 0.36), (0, 0.38)], 64, 180)
    paint(hill, "6CCB4E", 0.3)
    paint(hose([(0, 0.30, 0), (0, 1.72, 0)], 0.075), "FFE9C4", 0.7)
    cloth = cushion(toy.rounded([(0.06, 0.92), (1.02, 1.28), (0.06, 1.66)], 0.07, 8), 0.10, 3, rounds=4)
    paint(cloth, RED, 0.8)
    paint(place(ball(0.13, 5), (0, 1.80, 0)), GOLD, 0.9)


def season_key():
    ring = [(0.40 * math.cos(a / 24 * math.pi), 0.62 + 0.40 * math.sin(a / 24 * math.pi), 0) for a in range(48)]
    paint(toy.tube(ring, 0.16, 24, closed=True), PURPLE, 0.9)
    paint(hose([(0, 0.22, 0), (0, -1.12, 0)], 0.145), PURPLE, 0.9)
    for y in (-0.62, -1.0):
        paint(hose([(0, y, 0), (0.40, y, 0)], 0.13), PURPLE, 0.9)
    paint(place(puffy_star(0.30, 0.14), (0, 0.62, 0)), GOLD, 0.9)


def new_wand(magic_wand):
    magic_wand()
    paint(place(pillow(0.50, 0.16), (0.72, -0.72, 0.2)), WHITE, 0.6)
    paint(place(plus(0.66, 0.22, 0.2), (0.72, -0.72, 0.36)), GREEN, 0.8)


def pictures(figure, full_bus, magic_wand):
    """Returns by name the function that builds an image, and its camera settings."""
    rows = {
        "blocks": (lambda: blocks(figure), {"pitch": 8, "size": 256}),
        "mission-barrel": (lambda: model("barrel"), {"pitch": 24, "side": 12}),
        "mission-ice": (lambda: ice(figure), {"pitch": 12, "side": 14}),
        "mission-box": (mystery_box, {"pitch": 24, "side": 28}),
        "mission-pin": (lambda: model("pin"), {"pitch": 40, "side": 40}),
        "mission-glue": (lambda: glued(figure), {"pitch": 10}),
        "mission-look": (lambda: dressed(figure), {"pitch": 8, "side": 10}),
        "mission-hard": (lambda: brave(figure), {"pitch": 8, "side": 10}),
        "mission-bus": (lambda: bus_won(full_bus), {"pitch": 18, "side": -24}),
        "mission-calendar": (calendar, {"side": 14}),
        "mission-target": (target, {"side": -14}),
        "mission-level": (summit, {"pitch": 12, "side": -10}),
        "mission-season-key": (season_key, {"side": 12}),
        "mission-wand": (lambda: new_wand(magic_wand), {"side": 10}),
    }
    return {name: (build, {"size": 192, **photo}) for name, (build, photo) in rows.items()}
