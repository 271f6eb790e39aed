"""What the characters on the cards wear, hold and have beside them.

Things to hold stand upright, with their grip at the origin. Things on the ground stand on the origin. Each is
about one cell high; the card sets its final size.
"""
import math
import os

import bpy
import numpy as np

import shapes
import toy
from shapes import curve, cushion, hose, puffy_star, rectangle
from toy import arc, join, lathe, paint, place, plate, soft_box

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
RED, ORANGE, GOLD, GREEN, BLUE, PURPLE, PINK = "FF3B4E", "FF8B22", "FFBE1E", "47C93A", "27A4FF", "A45BFA", "FF7DC0"
WHITE, STEEL, WOOD, DARK, CREAM = "FBFAFF", "C9D3EA", "B9652C", "3B3550", "FFF0D2"


def ball(radius, detail=4, at=(0, 0, 0)):
    """A lathed ball, because `toy.ball` is slow."""
    sides = 8 * detail
    return place(lathe([(radius * math.sin(a), -radius * math.cos(a)) for a in np.linspace(0, math.pi, 4 * detail + 1)], sides, 180), at)


def model(name, own=BLUE):
    """One of the game's models, with its edges smoothed for a close-up. `own` is its instance colour."""
    parts = []
    for mesh, at in toy.load(os.path.join(MODELS, name + ".glb")):
        for corner, mark in zip(mesh.color_attributes["colour"].data, mesh.uv_layers["marks"].data):
            corner.color[:3] = toy.mix(corner.color[:3], own, mark.uv[0])
        part = bpy.data.objects.new(name, mesh)
        bpy.context.scene.collection.objects.link(part)
        parts.append(place(part, at))
    thing = join(*parts)
    mesh = thing.data
    with bpy.context.temp_override(object=thing, active_object=thing):
        bpy.ops.mesh.customdata_custom_splitnormals_clear()
    edges = toy.bmesh.new()
    edges.from_mesh(mesh)
    toy.bmesh.ops.remove_doubles(edges, verts=edges.verts, dist=1e-4)
    crease = edges.edges.layers.crease.verify()
    for edge in edges.edges:
        turn = math.degrees(edge.calc_face_angle(0)) if len(edge.link_faces) == 2 else 90
        edge.smooth = True
        edge[crease] = 0.85 if turn > 55 else 0
    edges.to_mesh(mesh)
    edges.free()
    fine = thing.modifiers.new("fine", "SUBSURF")
    fine.levels = fine.render_levels = 2
    return [thing]


# ------------------------------------------------------------------------------------------- worn


def beard(colour=WHITE):
    """A beard over the chin, with a moustache above."""
    outline = curve([(-0.33, 0.36), (-0.12, 0.33), (0, 0.30), (0.12, 0.33), (0.33, 0.36), (0.27, 0.10), (0, -0.04), (-0.27, 0.10)],
                    8, closed=True)
    chin = place(cushion([(x, y - 0.16) for x, y in outline], 0.09, rings=10), (0, 0.13, 0.45))
    return [paint(chin, colour, 0.3), *moustache(colour)]


def moustache(colour=WHITE):
    return [paint(toy.tube([(0.03 * s, 0.335, 0.49), (0.11 * s, 0.30, 0.51), (0.21 * s, 0.305, 0.49), (0.28 * s, 0.38, 0.46)],
                           [0.035, 0.055, 0.045, 0.015], 16), colour, 0.3) for s in (1, -1)]


def cape(colour=PURPLE):
    cloth = [(-0.44, 0.70), (0.44, 0.70), (0.72, 0.02), (-0.72, 0.02)]
    return [paint(place(plate(toy.rounded(cloth, 0.10, 5), 0.12, 0.05, 4), (0, 0, -0.40)), colour, 0.4)]


def collar(colour=WHITE):
    """A thick fur collar or scarf below the face."""
    ring = [(0.49 * math.cos(a), 0.13, 0.49 * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 40, False)]
    return [paint(toy.tube(ring, 0.095, 16, closed=True), colour, 0.3)]


def scarf(colour=RED):
    end = place(soft_box((0.17, 0.34, 0.08), 0.04, 4), (0.26, 0.02, 0.56), (0, 0, 8))
    return [*collar(colour), paint(end, colour, 0.3)]


def glasses(colour=DARK):
    rims = []
    for side in (1, -1):
        ring = [(side * 0.165 + 0.15 * math.cos(a), 0.49 + 0.15 * math.sin(a), 0.49) for a in np.linspace(0, 2 * math.pi, 40, False)]
        rims.append(paint(toy.tube(ring, 0.024, 12, closed=True), colour, 0.8))
    return [*rims, paint(hose([(-0.03, 0.50, 0.50), (0, 0.52, 0.50), (0.03, 0.50, 0.50)], 0.02), colour, 0.8)]


def wings(skin=ORANGE, bone="E8501F"):
    """Dragon wings."""
    made = []
    for side in (1, -1):
        web = curve([(0, 0), (0.18, 0.42), (0.50, 0.62)], 6) + curve([(0.47, 0.36), (0.52, 0.10), (0.34, 0.12), (0.29, -0.12), (0.14, -0.06)], 5)
        outline = [(side * x, y) for x, y in (web if side < 0 else web[::-1])]
        made.append(paint(place(plate(outline, 0.07, 0.025, 3), (side * 0.36, 0.50, -0.22), (0, -side * 12, 0)), skin, 0.6))
        made.append(paint(place(hose([(0, 0, 0.02), (side * 0.18, 0.43, 0.02), (side * 0.52, 0.64, 0.02)], 0.05), (side * 0.36, 0.50, -0.20),
                                (0, -side * 12, 0)), bone, 0.6))
    return made


def feathers(first=ORANGE, second=GOLD):
    """A bird's wings, with three feathers on each side."""
    made = []
    for side in (1, -1):
        for row, (lean, length) in enumerate(((38, 0.82), (66, 0.70), (94, 0.56))):
            blade = curve([(-0.08, 0), (0.08, 0), (0.15, 0.5 * length), (0.10, length), (-0.10, length), (-0.15, 0.5 * length)], 6, closed=True)
            feather = place(cushion([(x, y - length / 2) for x, y in blade], 0.06, rings=8), (0, length / 2, 0), (0, 0, 0))
            place(feather, turn=(0, 0, -side * lean))
            made.append(paint(place(feather, (side * 0.36, 0.46 - 0.06 * row, -0.30 + 0.05 * row)), (first, second)[row % 2], 0.7))
    return made


def horns(colour=CREAM):
    made = [paint(toy.tube([(s * 0.26, 0.78, 0.1), (s * 0.34, 0.98, 0.08), (s * 0.50, 1.14, 0.06)], [0.10, 0.075, 0.02], 16), colour, 0.7) for s in (1, -1)]
    return made


def crest(colour=ORANGE):
    """Spikes from the forehead to the back."""
    return [paint(lathe([(0.11, 0), (0.08, 0.10), (0, 0.27 - 0.03 * i)], 20, 180), colour, 0.6) and
            place(bpy.context.scene.collection.objects[-1], (0, 0.84, 0.18 - 0.24 * i)) for i in range(3)]


def tail(colour=GREEN, tip=GOLD):
    path = curve([(0.26, 0.14, -0.30), (0.56, 0.10, -0.26), (0.78, 0.20, -0.12), (0.77, 0.44, -0.04)], 8)
    head = plate(toy.rounded([(-0.13, 0), (0.13, 0), (0, 0.24)], 0.03, 4), 0.09, 0.03, 3)
    return [paint(hose(path, 0.10), colour, 0.8), paint(place(head, (0.77, 0.52, -0.04)), tip, 0.6)]


def crown():
    return place_all(model("hats/crown"), (0, 0.84, 0))


def halo():
    return place_all(model("hats/halo"), (0, 0.84, 0))


def helmet(colour=RED):
    """A racing driver's helmet."""
    shell = lathe([(0.49, -0.24), (0.53, -0.05), (0.50, 0.14), (0.40, 0.28), (0.22, 0.37), (0, 0.40)], 64, 180)
    toy.cut(shell, lambda c, n: not (c.y < -0.02 and c.z > 0.18))
    thick = shell.modifiers.new("thick", "SOLIDIFY")
    thick.thickness, thick.offset = 0.05, 1
    stripe = paint(place(soft_box((0.16, 0.10, 0.9), 0.05, 4), (0, 0.37, 0)), WHITE, 0.9)
    return place_all([paint(shell, colour, 0.9), stripe], (0, 0.80, 0))


# ------------------------------------------------------------------------------------------- held


def spoon():
    head = place(ball(1, 5), (0, 0.72, 0), scale=(0.15, 0.20, 0.07))
    return [paint(hose([(0, -0.25, 0), (0, 0.2, 0), (0, 0.6, 0)], 0.045), "C9803C", 0.5), paint(head, "C9803C", 0.5)]


def sword():
    blade = plate(toy.rounded([(-0.085, 0.10), (0.085, 0.10), (0.085, 0.84), (0, 0.98), (-0.085, 0.84)], 0.02, 3), 0.06, 0.025, 3)
    return [paint(blade, "EEF3FF", 0.9), paint(place(soft_box((0.36, 0.08, 0.10), 0.035, 4), (0, 0.09, 0)), GOLD, 0.9),
            paint(hose([(0, -0.16, 0), (0, 0, 0), (0, 0.06, 0)], 0.042), WOOD, 0.5), paint(place(ball(0.06, 4), (0, -0.2, 0)), GOLD, 0.9)]


def shield(colour=RED, sign=GOLD):
    half = [(0, 0.34), (0.20, 0.33), (0.30, 0.24), (0.28, -0.02), (0.16, -0.24)]
    outline = curve(half + [(0, -0.36)] + [(-x, y) for x, y in reversed(half[1:])], 6, closed=True)
    return [paint(plate(outline, 0.12, 0.04, 4), STEEL, 0.9), paint(place(plate([(x * 0.80, y * 0.80) for x, y in outline], 0.1, 0.04, 4), (0, 0, 0.05)), colour, 0.8),
            paint(place(puffy_star(0.15, 0.05), (0, 0.01, 0.11)), sign, 0.9)]


def staff(top=GOLD, wood=WOOD, head="star"):
    end = puffy_star(0.20, 0.08) if head == "star" else ball(0.13, 5)
    return [paint(hose([(0, -0.4, 0), (0, 0.1, 0), (0, 0.62, 0)], 0.042), wood, 0.6), paint(place(end, (0, 0.80, 0)), top, 0.9)]


def sceptre():
    return staff(RED, GOLD, "ball")


def broom():
    brush = lathe([(0.05, 0.34), (0.11, 0.26), (0.16, 0.05), (0.19, -0.06), (0, -0.06)][::-1], 24, 180)
    return [paint(hose([(0, -0.3, 0), (0, 0.2, 0), (0, 0.55, 0)], 0.04), WOOD, 0.5), paint(place(brush, (0, 0.94, 0), (180, 0, 0)), "F3C45A", 0.2),
            paint(place(lathe(arc((0.085, 0), 0.03, -180, 180, 12), 24, 180), (0, 0.64, 0)), RED, 0.6)]


def lantern():
    glass = lathe([(0, -0.19), (0.12, -0.19), (0.15, 0), (0.12, 0.15), (0, 0.15)], 32, 180)
    rims = [place(lathe([(0, -0.03), (0.16, -0.03), (0.16, 0.03), (0, 0.05)], 32, 60), (0, y, 0)) for y in (-0.20, 0.18)]
    bow = hose([(x, y + 0.20, 0) for x, y in arc((0, 0), 0.12, 0, 180, 12)], 0.02)
    return place_all([paint(glass, "FFE572", 0.9), *[paint(rim, DARK, 0.7) for rim in rims], paint(bow, DARK, 0.7)], (0, -0.32, 0))


def flower(colour=PINK):
    leaves = [place(ball(1, 4), (0.13 * math.cos(a), 0.62 + 0.13 * math.sin(a), 0.02), scale=(0.095, 0.095, 0.05))
              for a in (math.radians(72 * i + 18) for i in range(5))]
    leaf = place(ball(1, 4), (0.10, 0.18, 0), (0, 0, 35), (0.12, 0.045, 0.04))
    return [paint(hose([(0, -0.2, 0), (0.02, 0.2, 0), (0, 0.55, 0)], 0.028), "2FA34A", 0.4), *[paint(p, colour, 0.5) for p in leaves],
            paint(place(ball(0.075, 4), (0, 0.62, 0.05)), GOLD, 0.5), paint(leaf, "2FA34A", 0.4)]


def watering_can():
    body = lathe([(0, -0.20), (0.20, -0.20), (0.21, -0.17), (0.17, 0.16), (0, 0.16)], 40, 60)
    spout = toy.tube([(0.14, -0.10, 0), (0.30, 0.06, 0), (0.40, 0.20, 0)], [0.045, 0.035, 0.075], 16)
    grip = hose([(x, y, 0) for x, y in curve([(-0.14, 0.12), (-0.34, 0.10), (-0.30, -0.12), (-0.17, -0.14)], 6)], 0.03)
    return [paint(body, "3FB8F2", 0.8), paint(spout, "3FB8F2", 0.8), paint(grip, GOLD, 0.8)]


def rolling_pin():
    return [paint(hose([(0, 0.0, 0), (0, 0.3, 0), (0, 0.6, 0)], 0.10, end=0.4), "E9A35C", 0.5),
            paint(hose([(0, -0.18, 0), (0, 0.3, 0), (0, 0.78, 0)], 0.04), RED, 0.6)]


def cup(colour=BLUE):
    body = lathe([(0, -0.16), (0.12, -0.16), (0.20, -0.04), (0.21, 0.14), (0.18, 0.14), (0.17, 0.08), (0, 0.08)], 40, 60)
    grip = hose([(0.19 + 0.09 * math.cos(a), 0.02 + 0.09 * math.sin(a), 0) for a in np.linspace(-1.4, 1.4, 12)], 0.028)
    steam = [paint(hose([(x, 0.24, 0), (x + 0.04, 0.32, 0), (x, 0.40, 0)], 0.024), WHITE, 0.2) for x in (-0.07, 0.07)]
    paint(body, colour, 0.9)
    return [paint(body, "7A3F1E", 0.6, where=lambda c, n: n.y > 0.9 and c.y < 0.1), paint(grip, colour, 0.9), *steam]


def steering_wheel():
    ring = [(0.27 * math.cos(a), 0.27 * math.sin(a), 0) for a in np.linspace(0, 2 * math.pi, 48, False)]
    spokes = [hose([(0, 0, 0), (0.13 * math.sin(a), 0.13 * math.cos(a), 0), (0.26 * math.sin(a), 0.26 * math.cos(a), 0)], 0.035)
              for a in (math.radians(t) for t in (90, 180, 270))]
    return [paint(toy.tube(ring, 0.05, 16, closed=True), DARK, 0.8), *[paint(s, STEEL, 0.8) for s in spokes], paint(place(ball(0.09, 4), scale=(1, 1, 0.5)), RED, 0.9)]


def ship_wheel():
    ring = [(0.24 * math.cos(a), 0.24 * math.sin(a), 0) for a in np.linspace(0, 2 * math.pi, 48, False)]
    spokes = [hose([(0, 0, 0), (0.2 * math.sin(a), 0.2 * math.cos(a), 0), (0.36 * math.sin(a), 0.36 * math.cos(a), 0)], 0.034)
              for a in (math.radians(t) for t in range(0, 360, 60))]
    return [paint(toy.tube(ring, 0.05, 16, closed=True), "C9803C", 0.6), *[paint(s, WOOD, 0.6) for s in spokes], paint(place(ball(0.08, 4), scale=(1, 1, 0.8)), GOLD, 0.9)]


def wrench():
    head = plate([*arc((0, 0.6), 0.16, 130, 410, 30), (0.05, 0.62), (-0.05, 0.62)], 0.09, 0.03, 4)
    return [paint(join(hose([(0, -0.25, 0), (0, 0.2, 0), (0, 0.5, 0)], 0.06, 0.7), head), STEEL, 0.9)]


def hammer():
    return [paint(hose([(0, -0.25, 0), (0, 0.2, 0), (0, 0.55, 0)], 0.045), WOOD, 0.5), paint(place(soft_box((0.46, 0.23, 0.23), 0.05, 4), (0, 0.60, 0)), STEEL, 0.9)]


def shovel():
    blade = plate(toy.rounded([(-0.15, 0.46), (0.15, 0.46), (0.15, 0.72), (0, 0.90), (-0.15, 0.72)], 0.07, 6), 0.06, 0.025, 3)
    return [paint(hose([(0, -0.3, 0), (0, 0.2, 0), (0, 0.5, 0)], 0.04), WOOD, 0.5), paint(blade, STEEL, 0.9)]


def flask(colour=GREEN):
    body = lathe([(0, -0.24), (0.16, -0.24), (0.22, -0.12), (0.17, 0.03), (0.07, 0.11), (0.065, 0.26), (0.09, 0.28), (0, 0.28)], 40, 180)
    drops = [paint(place(ball(r, 4), (x, y, 0)), colour, 0.9) for x, y, r in ((0.03, 0.40, 0.05), (-0.05, 0.52, 0.035), (0.05, 0.62, 0.025))]
    paint(body, "DFF4FF", 0.95)
    return [paint(body, colour, 0.9, where=lambda c, n: c.y < 0.0), *drops]


def microphone():
    return [paint(hose([(0, -0.24, 0), (0, 0.1, 0), (0, 0.34, 0)], 0.06, 0.7), DARK, 0.8), paint(place(ball(0.13, 5), (0, 0.46, 0)), STEEL, 0.5),
            paint(place(lathe(arc((0.10, 0), 0.03, -180, 180, 12), 24, 180), (0, 0.38, 0)), GOLD, 0.9)]


def note(colour=PURPLE):
    heads = [place(ball(1, 4), (x, -0.1, 0), (0, 0, 20), (0.11, 0.085, 0.06)) for x in (-0.14, 0.20)]
    stems = [hose([(x, -0.08, 0), (x, 0.1, 0), (x, 0.38, 0)], 0.03) for x in (-0.05, 0.29)]
    beam = place(soft_box((0.40, 0.11, 0.08), 0.03, 3), (0.12, 0.40, 0), (0, 0, 8))
    return [paint(part, colour, 0.8) for part in (*heads, *stems, beam)]


def drumstick_drum(colour=RED):
    body = lathe([(0, 0), (0.30, 0), (0.30, 0.34), (0, 0.34)], 48, 50)
    rims = [paint(place(lathe(arc((0.30, 0), 0.035, -180, 180, 12), 48, 180), (0, y, 0)), GOLD, 0.9) for y in (0.02, 0.33)]
    paint(body, colour, 0.8)
    return [paint(body, CREAM, 0.3, where=lambda c, n: n.y > 0.9), *rims]


def scroll():
    """A map with a red cross."""
    sheet = place(plate(rectangle(0.66, 0.46, 0.03), 0.04, 0.012, 2), (0, 0.10, 0))
    rolls = [paint(hose([(x, -0.16, 0), (x, 0.1, 0), (x, 0.36, 0)], 0.05, 0.5), "E9BE7A", 0.3) for x in (-0.34, 0.34)]
    cross = [paint(hose([(0.10 - 0.06 * s, 0.10, 0.03), (0.10, 0.16, 0.03), (0.10 + 0.06 * s, 0.22, 0.03)], 0.02), RED, 0.5) for s in (1, -1)]
    dots = [paint(place(ball(0.018, 3), (x, y, 0.03)), WOOD, 0.3) for x, y in ((-0.24, -0.02), (-0.17, 0.05), (-0.09, 0.06), (-0.01, 0.11))]
    return [paint(sheet, "FBE3AE", 0.3), *rolls, *cross, *dots]


def magnifier():
    ring = [(0.19 * math.cos(a), 0.48 + 0.19 * math.sin(a), 0) for a in np.linspace(0, 2 * math.pi, 48, False)]
    glass = place(place(lathe([(0, 0), (0.19, 0), (0.19, 0.02), (0, 0.03)], 40, 60), turn=(90, 0, 0)), (0, 0.48, -0.01))
    return [paint(toy.tube(ring, 0.038, 16, closed=True), GOLD, 0.9), paint(glass, "BDEBFF", 0.95), paint(hose([(0, -0.2, 0), (0, 0, 0), (0, 0.25, 0)], 0.05), WOOD, 0.6)]


def book(colour=RED):
    pages = paint(place(soft_box((0.50, 0.62, 0.13), 0.03, 3), (0.02, 0.20, 0)), CREAM, 0.2)
    covers = [paint(place(soft_box((0.56, 0.68, 0.05), 0.02, 3), (0, 0.20, z)), colour, 0.7) for z in (-0.08, 0.08)]
    spine = paint(place(soft_box((0.06, 0.68, 0.20), 0.025, 3), (-0.26, 0.20, 0)), colour, 0.7)
    return [pages, *covers, spine, paint(place(puffy_star(0.15, 0.05), (0.02, 0.22, 0.11)), GOLD, 0.9)]


def rocket(colour=RED):
    hull = lathe(curve([(0, -0.34), (0.13, -0.34), (0.20, -0.10), (0.19, 0.16), (0.10, 0.42), (0, 0.54)], 6), 40, 180)
    paint(hull, WHITE, 0.9)
    paint(hull, colour, 0.9, where=lambda c, n: c.y > 0.22)
    fins = [paint(place(plate(toy.rounded([(0, 0.02), (0, -0.32), (s * 0.22, -0.40), (s * 0.20, -0.20)][::s], 0.04, 4), 0.07, 0.025, 3), (s * 0.14, 0, 0.02)),
                  colour, 0.9) for s in (1, -1)]
    flame = paint(place(lathe(curve([(0, -0.22), (0.09, -0.08), (0.07, 0.04), (0, 0.06)], 6), 24, 180), (0, -0.40, 0)), "FFB21E", 0.9)
    return [hull, *fins, flame, paint(place(shapes.pillow(0.085, 0.04), (0, 0.08, 0.18)), BLUE, 0.9)]


def tyre():
    ring = [(0.26 * math.cos(a), 0.26 * math.sin(a), 0) for a in np.linspace(0, 2 * math.pi, 48, False)]
    return [paint(toy.tube(ring, 0.12, 20, closed=True), DARK, 0.5), paint(place(shapes.pillow(0.19, 0.08), (0, 0, 0)), STEEL, 0.9),
            paint(place(shapes.pillow(0.07, 0.05), (0, 0, 0.08)), RED, 0.9)]


def telescope():
    tubes = [hose([(0, y, 0), (0, y + 0.14, 0), (0, y + 0.28, 0)], r, end=0.3) for y, r in ((-0.1, 0.085), (0.16, 0.11), (0.42, 0.14))]
    rims = [place(lathe(arc((r, 0), 0.022, -180, 180, 12), 32, 180), (0, y, 0)) for y, r in ((0.18, 0.11), (0.44, 0.14), (0.72, 0.14))]
    return place_all([*[paint(t, c, 0.8) for t, c in zip(tubes, (WOOD, PURPLE, WOOD))], *[paint(r, GOLD, 0.9) for r in rims]], turn=(0, 0, 24))


def candle():
    flame = lathe(curve([(0, -0.10), (0.06, -0.04), (0.05, 0.05), (0, 0.16)], 6), 24, 180)
    return [paint(hose([(0, -0.16, 0), (0, 0, 0), (0, 0.26, 0)], 0.065, 0.5), WHITE, 0.5), paint(place(flame, (0, 0.44, 0)), "FFB21E", 0.9),
            paint(place(lathe([(0, 0), (0.15, 0), (0.17, 0.04), (0, 0.03)], 32, 60), (0, -0.22, 0)), GOLD, 0.9)]


def orb(colour="8FE3FF"):
    """A crystal ball on its foot."""
    foot = lathe([(0, 0), (0.20, 0), (0.12, 0.10), (0, 0.10)], 32, 60)
    return [paint(place(ball(0.24, 5), (0, 0.30, 0)), colour, 0.95), paint(foot, GOLD, 0.9)]


# ------------------------------------------------------------------------------------- on the ground


def pot(colour="5A6FB4"):
    body = lathe([(0, 0), (0.20, 0), (0.27, 0.08), (0.27, 0.28), (0.30, 0.30), (0.26, 0.32), (0.24, 0.27), (0, 0.27)], 48, 60)
    paint(body, colour, 0.7)
    paint(body, "FFC27A", 0.7, where=lambda c, n: n.y > 0.8 and c.y < 0.30)
    fruits = [paint(place(ball(0.06, 4), (x, 0.30, z)), c, 0.8) for x, z, c in ((-0.09, 0.03, RED), (0.06, 0.08, GREEN), (0.04, -0.07, GOLD))]
    return [body, *fruits]


def balls():
    """Three balls in the air, as a juggler throws them."""
    return [paint(place(ball(0.125, 5), at), colour, 0.9) for at, colour in (((-0.62, 1.42, 0), BLUE), ((-0.74, 0.56, 0.1), RED), ((0.74, 0.58, 0.1), GREEN))]


def stars():
    """Small stars that float round the head."""
    return [paint(place(puffy_star(size, 0.03), (x, y, -0.3), (0, 0, lean)), "FFF1A0", 0.9)
            for x, y, size, lean in ((-0.66, 1.10, 0.09, 12), (0.70, 1.20, 0.07, -10), (-0.46, 1.56, 0.06, 20), (0.62, 1.58, 0.08, 5), (-0.78, 0.72, 0.06, 0))]


def yarn():
    ropes = [paint(toy.tube([(0.20 * math.cos(a) * math.cos(t), 0.20 + 0.20 * math.sin(a), 0.20 * math.cos(a) * math.sin(t)) for a in np.linspace(0, 2 * math.pi, 40, False)],
                            0.035, 10, closed=True), RED if i % 2 else "FF6C86", 0.2) for i, t in enumerate(np.linspace(0, math.pi, 8, False))]
    return [paint(place(ball(0.19, 4), (0, 0.20, 0)), RED, 0.2), *ropes]


def pillow():
    return [paint(place(cushion(rectangle(0.80, 0.44, 0.10), 0.15, 4, rings=10), (0, 0.16, 0), (-50, 0, 0)), "DCEBFF", 0.2)]


def honey():
    jar = lathe([(0, 0), (0.20, 0), (0.25, 0.10), (0.24, 0.26), (0.18, 0.33), (0.22, 0.36), (0.18, 0.38), (0, 0.36)], 40, 180)
    drip = [paint(hose([(x, 0.36, 0.17), (x, 0.30, 0.23), (x, 0.30 - d, 0.25)], 0.04), "FFB41E", 0.95) for x, d in ((-0.10, 0.08), (0.02, 0.14), (0.12, 0.05))]
    return [paint(jar, "E38A3C", 0.6), paint(place(lathe([(0, 0), (0.18, 0), (0.16, 0.05), (0, 0.07)], 32, 180), (0, 0.36, 0)), "FFB41E", 0.95), *drip]


def mound(make, count=14, size=0.17, wide=0.66):
    """A heap of whatever `make` builds, such as coins."""
    first, made = make(), []
    for i in range(count):
        a, ring = i * 2.4, math.sqrt((i + 0.5) / count)
        at = (wide * ring * math.cos(a), size * 0.5 + 0.16 * (1 - ring), 0.18 * ring * math.sin(a))
        things = [toy.copy(thing) for thing in first]
        made += place_all(things, at, (-38 + 30 * math.sin(i * 1.7), 40 * math.sin(i * 2.9), 0), size)
    for thing in first:
        bpy.data.objects.remove(thing)
    return made


def carpet():
    rows = [paint(place(soft_box((1.5 - 0.18 * (i == 2), 0.05, 0.12), 0.02, 2), (0, 0.03, 0.24 - 0.12 * i)), (RED, GOLD, PURPLE, GOLD, RED)[i], 0.3) for i in range(5)]
    return rows


def surfboard():
    board = cushion(curve([(0, 0.80), (0.20, 0.30), (0.20, -0.30), (0, -0.62), (-0.20, -0.30), (-0.20, 0.30)], 8, closed=True), 0.05, 4, rings=10)
    stripe = place(cushion(curve([(0, 0.70), (0.05, 0), (0, -0.5), (-0.05, 0)], 8, closed=True), 0.03, 4, rings=6), (0, 0, 0.04))
    return [paint(board, "FFD94A", 0.9), paint(stripe, RED, 0.9)]


def place_all(things, at=(0, 0, 0), turn=(0, 0, 0), scale=1):
    return [place(thing, at, turn, scale) for thing in things]
