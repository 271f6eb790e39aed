"""The block, the game's main character: a soft cube with hands and feet. The game draws its face on it."""
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")


def body(steps, middle):
    """A cube like a pillow: its sides bulge a little, and its base is narrower."""
    width, height, depth = 0.88, 0.81, 0.88
    thing = toy.soft_box((width, height, depth), 0.19, steps, middle)

    def swell(p):
        x, y, z = 2 * p.x / width, 2 * p.y / height, 2 * p.z / depth
        narrower = 1 - 0.03 * max(0, -y)
        p.x *= (1 + 0.022 * (1 - y * y) * (1 - z * z)) * narrower
        p.z *= (1 + 0.022 * (1 - y * y) * (1 - x * x)) * narrower
        p.y *= 1 + 0.022 * (1 - x * x) * (1 - z * z)
        return p

    toy.place(toy.bend(thing, swell), (0, 0.05 + height / 2, 0))
    toy.cut(thing, lambda centre, normal: normal.y > -0.98)
    return toy.paint(thing, "FFFFFF", gloss=0.7, own=1, face=1)


def drop(width, height, depth, sides, rows):
    """A short round limb (hand or foot) that hangs from its pivot."""
    profile = [(r, y) for r, y in toy.arc((0, 0), 0.5, -90, 90, rows)]
    thing = toy.lathe([(max(r, 0), y - 0.36) for r, y in profile], sides, 180)
    toy.place(thing, scale=(width, height, depth))
    return toy.paint(thing, "FFFFFF", gloss=0.7, own=1, face=0)


def block(steps, middle, sides, rows):
    parts = {"body": body(steps, middle)}
    for name, side in (("left", -1), ("right", 1)):
        hand = parts[name + "Hand"] = toy.place(drop(0.17, 0.30, 0.21, sides, rows), turn=(0, 0, side * 20))
        hand.location = (side * 0.425, 0.43, 0.04)
        foot = parts[name + "Foot"] = toy.place(drop(0.23, 0.17, 0.27, sides, rows), (0, -0.005, 0.03))
        foot.location = (side * 0.19, 0.15, 0.23)
    return parts


toy.clear()
toy.save(f"{MODELS}/block.glb", block(steps=2, middle=1, sides=8, rows=4))
toy.save(f"{MODELS}/block-fine.glb", block(steps=5, middle=4, sides=14, rows=8))
