"""The character and the sign of each season of the season pass."""
import math

import numpy as np

import faces
from shapes import curve, hose, puffy_star
from toy import ball, lathe, paint, place, plate, rounded

GOLD, PALE, NIGHT, DEEP, RED, WOOD = "FFC21A", "FFF3B0", "4A55C8", "2F3796", "F23B52", "A9602E"


def lantern(at=(0, 0, 0), size=1.0):
    """A paper lantern with ribs and a star."""
    belly = lathe([(0.62 * math.sin(a) ** 0.75, -0.60 * math.cos(a)) for a in np.linspace(0.35, math.pi - 0.35, 40)], 64, 180)
    parts = [paint(belly, GOLD, 0.5)]
    for i in range(5):
        height = -0.36 + 0.18 * i
        radius = 0.62 * math.sin(math.acos(-height / 0.60)) ** 0.75
        ring = [(radius * math.cos(a), height, radius * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 48, False)]
        parts.append(paint(hose(ring + ring[:1], 0.022), "FFDE62", 0.5))
    for height in (-0.60, 0.60):
        cap = lathe([(0, -0.07), (0.28, -0.07), (0.31, 0), (0.28, 0.07), (0, 0.07)], 48, 180)
        parts.append(paint(place(cap, (0, height, 0)), RED, 0.8))
    parts.append(paint(hose([(0, -0.66, 0), (0, -0.80, 0), (0, -0.96, 0)], 0.055), GOLD, 0.8))
    handle = curve([(-0.20, 0.64), (-0.14, 0.86), (0, 0.93), (0.14, 0.86), (0.20, 0.64)], 8)
    parts.append(paint(hose([(x, y, 0) for x, y in handle], 0.035), WOOD, 0.6))
    parts.append(paint(place(puffy_star(0.34, 0.12), (0, 0, 0.58)), PALE, 0.8))
    for part in parts:
        place(part, scale=size)
        place(part, at)


def top_hat():
    """A tall top hat, a little wider at the top."""
    brim = curve([(0, 0.0), (0.56, 0.0), (0.70, 0.05), (0.72, 0.10), (0.67, 0.11), (0.46, 0.08)], 6)
    paint(place(lathe(brim, 72, 180), (0, 0.80, 0)), NIGHT, 0.8)
    tall = curve([(0.45, 0.04), (0.45, 0.20), (0.47, 0.36), (0.52, 0.52), (0.50, 0.58), (0.42, 0.58), (0, 0.56)], 6)
    paint(place(lathe(tall, 72, 180), (0, 0.82, 0)), NIGHT, 0.8)
    band = lathe([(0.455, 0.06), (0.485, 0.08), (0.490, 0.19), (0.465, 0.21)], 72, 180)
    paint(place(band, (0, 0.82, 0)), RED, 0.7)
    paint(place(puffy_star(0.19, 0.08), (0, 0.955, 0.50)), GOLD, 0.9)


def lamplighter(figure):
    """A lamplighter with a scarf and a lantern on a stick."""
    figure(faces.laugh, "FFCB1F")
    top_hat()
    ring = [(0.47 * math.cos(a), 0.16, 0.47 * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 48, False)]
    paint(hose(ring + ring[:1], 0.085), RED, 0.4)
    paint(place(plate(rounded([(-0.09, -0.16), (0.09, -0.16), (0.07, 0.14), (-0.07, 0.14)], 0.04, 4), 0.08, 0.03, 4),
                (-0.26, 0.04, 0.52), (0, 0, -10)), RED, 0.4)
    paint(hose([(0.70, -0.02, 0.16), (0.70, 0.70, 0.16), (0.72, 1.36, 0.16), (0.80, 1.50, 0.16), (0.96, 1.49, 0.16)], 0.042), WOOD, 0.6)
    paint(place(ball(0.085, 4), (0.70, 0.44, 0.18)), "FFCB1F", 0.8)
    lantern((1.02, 1.08, 0.16), 0.42)


def pictures(figure):
    return {"lamplighter": (lambda: lamplighter(figure), {"size": 440, "samples": 160, "pitch": 6, "side": -6}),
            "lantern": (lantern, {"size": 200, "side": -8})}
