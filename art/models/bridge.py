"""The bridge of the bomb race, and the bomb that walks on it.

The bridge runs along x and is 7.2 long; it sags by 0.62 in the middle. Planks, posts and bomb are drawn in an
instance colour.
"""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

BRIDGE = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models/bridge")
GOLD, ROPE = "FFC02A", "FFF0CF"
HALF, HANGS, WIDE = 3.6, 0.62, 1.5


def sag(x):
    """Returns how deep the bridge hangs at x, by the same curve as in the game."""
    t = min(1.0, max(0.0, 1 - abs(x) / HALF))
    return -HANGS * (3 * t * t - 2 * t**3)


def plank():
    """A plank across the bridge. Its upper side is at y = 0."""
    board = toy.place(toy.soft_box((0.43, 0.13, WIDE), 0.045, 1), (0, -0.06, 0))
    toy.paint(board, lambda p: "FFFFFF" if p.y > -0.05 else "3C1450", gloss=0.5, own=lambda p: 0.92 if p.y > -0.05 else 0.72)
    nails = [toy.paint(toy.ball(0.045, 1, (0, 0.005, side * (WIDE / 2 - 0.16))), GOLD, 0.9) for side in (-1, 1)]
    return toy.join(board, *nails)


def post():
    """A round post with a golden ball."""
    body = toy.lathe([(0.24, -0.3), (0.24, 0.0), (0.2, 0.06), (0.18, 1.05), (0.23, 1.1), (0.23, 1.22), (0.1, 1.26)], 12, 50)
    return toy.join(toy.tint(body, 0.55, 0.2, 0.15), toy.paint(toy.ball(0.22, 2, (0, 1.42, 0)), GOLD, 0.9))


def ropes():
    """Both hand ropes of the left half, with the ropes that hold them."""
    parts, steps = [], 8
    for side in (-1, 1):
        z = side * (WIDE / 2 + 0.04)
        line = [(-HALF * (1 - i / steps), sag(-HALF * (1 - i / steps)) * 1.15 + 1.02 - 0.2 * i / steps, z) for i in range(steps + 1)]
        parts.append(toy.paint(toy.tube(line, 0.05, 5), ROPE, 0.3))
        for i in range(1, steps + 1):
            x, y, _ = line[i]
            parts.append(toy.paint(toy.tube([(x, sag(x) - 0.05, z), (x, y, z)], 0.032, 4), ROPE, 0.3))
    return toy.join(*parts)


def limb(width, height, depth):
    profile = [(max(r, 0), y) for r, y in toy.arc((0, 0), 0.5, -90, 90, 5)]
    return toy.paint(toy.place(toy.lathe(profile, 10, 180), scale=(width, height, depth)), "FFFFFF", 0.7, own=1, face=0)


def bomb():
    """Round like a ball, with a face, a golden cap and a fuse. It walks like a block."""
    ball = toy.place(toy.ball(0.46, 4), (0, 0.53, 0))
    toy.paint(ball, "FFFFFF", gloss=0.9, own=1, face=1)
    cap = toy.lathe([(0.2, 0.9), (0.21, 1.02), (0.17, 1.07), (0, 1.08)], 14, 50)
    toy.paint(cap, GOLD, 0.9)
    fuse = toy.paint(toy.tube([(0, 1.05, 0), (0.0, 1.16, 0), (0.07, 1.25, 0), (0.18, 1.3, 0)], 0.035, 6), "FFF6E0", 0.3)
    parts = {"body": toy.join(ball, cap, fuse)}
    for name, side in (("left", -1), ("right", 1)):
        hand = parts[name + "Hand"] = toy.paint(limb(0.16, 0.27, 0.2), "FF6F91", 0.7, own=0)
        toy.place(hand, (0, -0.05, 0), (0, 0, side * 25))
        hand.location = (side * 0.46, 0.46, 0.04)
        foot = parts[name + "Foot"] = toy.paint(limb(0.25, 0.17, 0.3), "FF6F91", 0.7, own=0)
        foot.location = (side * 0.2, 0.08, 0.14)
    return parts


if __name__ == "__main__":
    os.makedirs(BRIDGE, exist_ok=True)
    for name, make in (("plank", plank), ("post", post), ("ropes", ropes), ("bomb", bomb)):
        toy.clear()
        toy.save(f"{BRIDGE}/{name}.glb", make())
