"""Images of the partner event: a house that grows, and four finished ones."""
import bpy
from mathutils import Vector

import faces
import kit
import kingdom
import partner
import toy
from toy import join, place


def worn(thing, colour):
    """Paints a part of the kit in an instance colour, as the game does."""
    for corner, mark in zip(thing.data.color_attributes["colour"].data, thing.data.uv_layers["marks"].data):
        corner.color[:3] = toy.mix(tuple(corner.color[:3]), colour, mark.uv[0])
    return thing


def tower(wall, paint, tall, roof, cover, wide=1.0):
    return join(worn(place(wall(), scale=(1, tall, 1)), paint), worn(place(roof(), (0, tall, 0), scale=wide), cover),
                worn(kit.door(), "B4683A"))


def lighthouse():
    return join(tower(kit.stripes, "FF4F66", 2.15, kit.lantern, "3C7BEA"), place(kit.window(), (0, 1.2, 0)))


def mill():
    parts = kingdom.mill()
    at = tuple(parts["sails"].location)
    parts["sails"].location = (0, 0, 0)
    return place(join(parts["body"], place(place(parts["sails"], turn=(0, 0, 24)), at)), scale=0.86)


def ground(wide, deep):
    grass = toy.paint(toy.lathe([(0, 0), (1, 0)][::-1], 48, 80), "96D86A", 0)
    rim = toy.paint(toy.lathe([(0.7, -0.16), (0.98, -0.13), (1.03, -0.06), (1.02, 0.01), (0.98, 0.0)], 48, 80), "FFF0CC", 0.3)
    earth = toy.paint(toy.lathe([(0, -0.42), (0.4, -0.38), (0.74, -0.15)], 48, 80), "C9824E", 0.2)
    return place(join(grass, rim, earth), scale=(wide, wide * 0.8, deep))


def friend(figure, look, colour, x, z):
    """A block that helps to build."""
    before = set(bpy.context.scene.objects)
    figure(look, colour)
    for part in set(bpy.context.scene.objects) - before:
        part.location = part.location * 0.52 + Vector((x, 0, z))
        part.scale = (0.52, 0.52, 0.52)


def start(figure):
    """A lighthouse in its scaffold, and two blocks that build it."""
    ground(1.62, 1.35)
    worn(partner.ring(), "FF5D73")
    wall = worn(place(kit.stripes(), scale=(1, 1.5, 1)), "FF4F66")
    join(wall, worn(kit.door(), "B4683A"), partner.scaffold(1.45, 2))
    place(partner.bricks(), (1.16, 0, -0.2), scale=0.7)
    place(worn(kit.flag(), "FFCB1F"), (-1.2, 0, -0.2), scale=1.3)
    friend(figure, faces.laugh, "27A4FF", -0.78, 0.86)
    friend(figure, faces.smile, "FF3B4E", 0.8, 0.84)


def built():
    ground(3.1, 1.9)
    place(mill(), (-1.85, 0, 0.1))
    place(lighthouse(), (-0.55, 0, -0.6))
    place(tower(kit.drum, "FFF1DC", 1.35, kit.hat, "3C8BF5", 1.15), (0.75, 0, -0.5))
    place(tower(kit.drum, "F1E8FF", 1.05, kit.scope, "8B5CF0", 1.12), (1.95, 0, 0.15))


def pictures(figure):
    return {
        "partner-start": (lambda: start(figure), {"size": 512, "samples": 48, "pitch": 14, "side": 6}),
        "partner-built": (built, {"size": 512, "samples": 48, "pitch": 14}),
    }
