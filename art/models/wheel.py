"""The winners' wheel: disc, rim, lamp, hub and pointer. They face the player and are centred on the wheel; one
unit is 100 units of the screen. Rim, hub and lamps are drawn in instance colours."""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
GOLD, DEEP_GOLD = "FFC02A", "F09A1C"
DIVISIONS = 8
RIM_INSIDE, RIM_OUTSIDE = 3.72, 4.9
RED, BLUE, CREAM, PURPLE, GREEN = "FF5C6C", "45A0FF", "FFF1D2", "9D6BF2", "46C463"
COLOURS = [RED, BLUE, CREAM, PURPLE, GREEN, BLUE, PURPLE, CREAM]
SUPER_COLOURS = [RED, *["EE8A12", PURPLE] * 3, "EE8A12"]


def facing(thing):
    """Turns a lathed shape from upright to facing the player."""
    return toy.place(thing, turn=(90, 0, 0))


def ring(low, high, height, steps=4):
    """A rounded ridge between two radii, from outside to inside."""
    middle, half = (low + high) / 2, (high - low) / 2
    return [(middle + half * math.cos(math.pi * i / steps), height * math.sin(math.pi * i / steps))
            for i in range(steps + 1)]


def wedge(index, colour):
    """A rounded sector in one colour. The first one is at the top, the next ones follow clockwise."""
    half = 180 / DIVISIONS - 0.5
    middle = 90 - index * 360 / DIVISIONS
    outline = [*toy.arc((0, 0), 0.7, middle - half, middle + half, 2),
               *reversed(toy.arc((0, 0), RIM_INSIDE + 0.08, middle - half, middle + half, 8))]
    return toy.paint(toy.place(toy.plate(outline, 0.24, 0.07, 2), (0, 0, -0.12)), colour, gloss=0.45)


def disc(colours):
    parts = [wedge(i, colours[i]) for i in range(DIVISIONS)]
    for i in range(DIVISIONS):
        turn = (i + 0.5) * 360 / DIVISIONS
        bar = toy.soft_box((0.11, 3.1, 0.16), 0.05, 1)
        parts.append(toy.place(toy.paint(bar, DEEP_GOLD, gloss=0.7), (0, 2.2, 0)))
        toy.place(parts[-1], turn=(0, 0, turn))
        peg = toy.paint(toy.ball(0.125, 2, (0, 3.5, 0.16)), "FFF0B8", gloss=0.9)
        parts.append(toy.place(peg, turn=(0, 0, turn)))
    return toy.join(*parts)


def rim():
    outer, inner = ring(4.62, RIM_OUTSIDE, 0.16), ring(RIM_INSIDE - 0.06, 3.92, 0.16)
    band = [(4.6, 0.30), (4.4, 0.40), (4.26, 0.42), (4.1, 0.40), (3.94, 0.30)]
    profile = [(RIM_OUTSIDE, -0.3), *[(r, 0.28 + y) for r, y in outer], *band, *[(r, 0.28 + y) for r, y in inner],
               (RIM_INSIDE - 0.06, -0.1)]
    side = toy.lathe(profile, 88, 60)
    toy.paint(side, GOLD, gloss=0.9)
    toy.paint(side, "FFFFFF", gloss=0.75, own=1,
              where=lambda centre, normal: 3.92 < math.hypot(centre.x, centre.z) < 4.62 and normal.y > 0.2)
    return facing(side)


def lamp():
    """A lamp, centred on itself."""
    bulb = toy.lathe([(0.165, 0), (0.155, 0.07), (0.11, 0.13), (0, 0.155)], 12, 180)
    return facing(toy.paint(bulb, "FFFFFF", gloss=0.9, own=1))


def hub():
    seat = toy.lathe([(1.14, -0.1), *[(r, 0.2 + y) for r, y in ring(0.92, 1.14, 0.14)]], 40, 60)
    dome = toy.lathe([(0.94, 0.2), (0.86, 0.36), (0.66, 0.5), (0.36, 0.58), (0, 0.6)], 40, 180)
    toy.paint(seat, GOLD, gloss=0.9)
    toy.paint(dome, "FFFFFF", gloss=0.8, own=1)
    star = toy.paint(toy.plate(toy.star(0.62, 0.6, roundness=5), 0.26, 0.07, 3), "FFDB4D", gloss=0.8)
    return toy.join(facing(toy.join(seat, dome)), toy.place(star, (0, 0.02, 0.62)))


def pointer():
    """A drop-shaped pointer that hangs from its middle."""
    head = toy.arc((0, 0), 0.62, -28, 208, 18)
    tip = toy.arc((0, -1.44), 0.17, 208, 332, 5)
    drop = toy.paint(toy.plate([*head, *tip], 0.42, 0.13, 3), GOLD, gloss=0.9)
    ball = facing(toy.lathe([(0.32, 0), (0.29, 0.12), (0.18, 0.21), (0, 0.25)], 18, 180))
    return toy.join(drop, toy.place(toy.paint(ball, "F4465A", gloss=0.9), (0, 0, 0.19)))


def main():
    toy.clear()
    toy.save(f"{MODELS}/wheel-disc.glb", disc(COLOURS))
    toy.save(f"{MODELS}/wheel-disc-super.glb", disc(SUPER_COLOURS))
    for name, make in (("rim", rim), ("lamp", lamp), ("hub", hub), ("pointer", pointer)):
        toy.save(f"{MODELS}/wheel-{name}.glb", make())


if __name__ == "__main__":
    main()
