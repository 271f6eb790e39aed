"""The power-ups on the board: crane, propeller and line blast, with the pieces that move when they are activated."""
import math
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
GOLD, ORANGE, STEEL, RED, CREAM, SEA = "FFC02A", "F0782A", "CCD3E8", "FF4A55", "FFF6E4", "35C9E6"
NIGHT = "3A3F78"


def pad():
    """The base of every power-up: a glossy plate with a golden rim."""
    rim = toy.lathe([(0.36, 0), (0.455, 0), (0.465, 0.03), (0.44, 0.065), (0.385, 0.065), (0.365, 0.04)], 28, 60)
    plate = toy.lathe([(0.37, 0.03), (0.36, 0.042), (0, 0.045)], 28, 60)
    return toy.join(toy.paint(rim, GOLD, gloss=0.9), toy.paint(plate, "5B6BD6", gloss=0.8))


# ---- crane


def crane_legs():
    """Two frames with broad feet, which the game stretches when the crane works."""
    parts = []
    for side in (-1, 1):
        for front in (-1, 1):
            foot, knee = (side * 0.42, 0.05, front * 0.30), (side * 0.40, 1.05, front * 0.04)
            parts.append(toy.paint(toy.tube([foot, knee], [0.07, 0.06], 8), GOLD, gloss=0.8))
            parts.append(toy.paint(toy.place(toy.lathe([(0.10, 0), (0.11, 0.05), (0.06, 0.10), (0, 0.10)], 12, 60),
                                             (foot[0], 0.02, foot[2])), RED, gloss=0.7))
    return toy.join(*parts)


def crane_top():
    """The bridge over the legs with its motor, to which the arm is attached."""
    parts = []
    for i in range(5):
        piece = toy.place(toy.soft_box((0.2, 0.17, 0.2), 0.03, 1), (0.2 * i - 0.4, 0, 0))
        parts.append(toy.paint(piece, NIGHT if i % 2 else GOLD, gloss=0.8))
    motor = toy.paint(toy.place(toy.soft_box((0.30, 0.16, 0.28), 0.06, 2), (0, 0.12, -0.02)), ORANGE, gloss=0.8)
    lamp = toy.paint(toy.ball(0.065, 2, (0, 0.22, -0.02)), CREAM, gloss=0.9)
    return toy.join(motor, lamp, *parts)


def crane_beam():
    """The arm, 1 long along z. The game stretches it to the target."""
    parts = []
    for side in (-0.075, 0.075):
        rail = toy.tube([(side, 0, 0), (side, 0, 1)], 0.04, 6)
        parts.append(toy.paint(rail, GOLD, gloss=0.8))
    for i in range(6):
        rung = toy.tube([(-0.07, 0, (i + 0.5) / 6), (0.07, 0, (i + 0.5) / 6)], 0.02, 5)
        parts.append(toy.paint(rung, ORANGE, gloss=0.6))
    return toy.join(*parts)


def crane_rope():
    """The rope, 1 long, hanging down."""
    return toy.paint(toy.tube([(0, 0, 0), (0, -1, 0)], 0.028, 6), NIGHT, gloss=0.3)


def crane_claw():
    """A claw that holds a block by its upper edge, which is at y = 0."""
    cap = toy.lathe([(0.20, 0.10), (0.22, 0.15), (0.19, 0.24), (0.09, 0.30), (0, 0.31)], 18, 60)
    parts = [toy.paint(cap, RED, gloss=0.85)]
    for i in range(4):
        turn = 45 + 90 * i
        finger = toy.tube([(0.12, 0.16, 0), (0.30, 0.15, 0), (0.43, 0.03, 0), (0.45, -0.14, 0), (0.38, -0.24, 0)],
                          [0.05, 0.055, 0.055, 0.05, 0.035], 7)
        parts.append(toy.place(toy.paint(finger, STEEL, gloss=0.9), turn=(0, turn, 0)))
    return toy.join(*parts)


# ---- propeller


def propeller_drum():
    """The round holder of the rockets."""
    drum = toy.lathe([(0.30, 0.10), (0.35, 0.13), (0.365, 0.30), (0.33, 0.37), (0.26, 0.38), (0.24, 0.33), (0, 0.33)],
                     24, 50)
    toy.paint(drum, SEA, gloss=0.85)
    toy.paint(drum, CREAM, gloss=0.6, where=lambda c, n: 0.13 < c.y < 0.30 and math.hypot(c.x, c.z) > 0.3)
    toy.paint(drum, NIGHT, gloss=0.4, where=lambda c, n: c.y > 0.32 and math.hypot(c.x, c.z) < 0.25)
    return drum


def propeller_blades():
    """Four blades round the drum."""
    parts = []
    for i in range(4):
        outline = toy.rounded([(-0.07, 0.30), (0.07, 0.30), (0.13, 0.56), (0.05, 0.64), (-0.11, 0.60)], 0.09)
        paddle = toy.place(toy.plate(outline, 0.05, 0.02, 1), turn=(-90, 0, 0))
        toy.paint(paddle, RED if i % 2 else GOLD, gloss=0.8)
        parts.append(toy.place(toy.place(paddle, (0, 0.16, 0)), turn=(0, 90 * i + 45, 0)))
    return toy.join(*parts)


def rocket():
    """A rocket that flies towards positive z."""
    body = toy.lathe([(0.045, -0.20), (0.085, -0.17), (0.105, -0.02), (0.095, 0.10), (0.07, 0.19), (0.035, 0.26),
                      (0, 0.28)], 14, 60)
    toy.paint(body, CREAM, gloss=0.8)
    toy.paint(body, RED, gloss=0.8, where=lambda c, n: c.y > 0.10)
    toy.paint(body, SEA, gloss=0.8, where=lambda c, n: c.y < -0.10)
    parts = [body]
    for i in range(3):
        fin = toy.plate(toy.rounded([(0.07, -0.04), (0.19, -0.17), (0.18, -0.26), (0.06, -0.18)], 0.04, 2), 0.035, 0.01, 1)
        parts.append(toy.place(toy.paint(fin, RED, gloss=0.7), turn=(0, 120 * i, 0)))
    return toy.place(toy.join(*parts), turn=(90, 0, 0))


# ---- line blast


def blast_roll():
    """A striped firework across its cell. Its tips show the direction of the blast."""
    roll = toy.lathe([(0, -0.24), (0.155, -0.24), (0.175, -0.21)] + [(0.175, -0.21 + 0.06 * i) for i in range(1, 7)]
                     + [(0.175, 0.21), (0.155, 0.24), (0, 0.24)], 18, 50)
    toy.paint(roll, CREAM, gloss=0.8)
    toy.paint(roll, "E93BD0", gloss=0.8, where=lambda c, n: int(math.floor((c.y + 0.21) / 0.06)) % 2 == 1)
    parts = [roll]
    for side in (1, -1):
        tip = toy.lathe([(0, 0.235), (0.215, 0.235), (0.235, 0.265), (0.21, 0.305), (0.06, 0.50), (0, 0.515)], 18, 50)
        toy.paint(tip, GOLD, gloss=0.9)
        parts.append(toy.place(tip, turn=(0 if side > 0 else 180, 0, 0)))
    return toy.place(toy.join(*parts), (0, 0.33, 0), turn=(0, 0, -90))


def blast_knob():
    """The star on top, where two fireworks cross."""
    star = toy.place(toy.plate(toy.star(0.27), 0.10, 0.03, 2), turn=(-90, 0, 0))
    return toy.place(toy.paint(star, "FFE14A", gloss=0.9), (0, 0.55, 0))


def blast_beam():
    """The blast's light in one cell, along x."""
    beam = toy.tube([(-0.5, 0, 0), (0.5, 0, 0)], 0.16, 10)
    return toy.paint(beam, "FFFFFF", gloss=0, own=1)


if __name__ == "__main__":
    toy.clear()
    for name, make in (("power-pad", pad), ("crane-legs", crane_legs), ("crane-top", crane_top),
                       ("crane-beam", crane_beam), ("crane-rope", crane_rope), ("crane-claw", crane_claw),
                       ("propeller-drum", propeller_drum), ("propeller-blades", propeller_blades),
                       ("rocket", rocket), ("blast-roll", blast_roll), ("blast-knob", blast_knob),
                       ("blast-beam", blast_beam)):
        toy.save(f"{MODELS}/{name}.glb", make())
