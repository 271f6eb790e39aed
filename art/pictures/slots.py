"""The symbols on the reels of the partner event's slot machine, from the least to the most valuable, and the
event's token."""
import math

import toy
from shapes import curve, hose
from toy import lathe, paint, place, plate, soft_box

BRICK, BRICK_DEEP = "FF6B3D", "B93A1C"
BARK, BARK_DEEP, WOOD, RING = "A8663A", "7E4726", "FFD89C", "D9954F"
WALL, WALL_SHADE, RED, BLUE, GOLD = "FFF4E4", "F0DCC4", "FF5066", "4F8CFF", "FFC62E"
PURPLE, PURPLE_DEEP = "A04DF2", "6E2BC4"


def bricks():
    for x, y, turn in ((-0.53, 0, 3), (0.53, 0, -4), (0.02, 0.6, 2)):
        paint(place(soft_box((1.0, 0.56, 0.62), 0.1, 6), (x, y, 0), (0, turn, 0)), BRICK, 0.55)
        for side in (-1, 1):
            hole = place(plate(toy.arc((0, 0), 0.095, 0, 345, 30), 0.04, 0.012), (x + side * 0.24, y, 0.315), (0, turn, 0))
            paint(hole, BRICK_DEEP, 0.3)


def log(x, y, z, size):
    bark = lathe([(0.0, -0.8), (0.84, -0.8), (0.98, -0.74), (1.0, -0.6), (1.0, 0.66), (0.95, 0.74), (0.84, 0.78)], 96, 40)
    end = lathe([(0.86, 0.74), (0.84, 0.79), (0.0, 0.8)], 96, 40)
    paint(bark, lambda p: BARK if math.sin(math.atan2(p.x, p.z) * 17) > -0.55 else BARK_DEEP, 0.35)
    paint(end, WOOD, 0.45)
    rings = [paint(toy.tube([(r * math.cos(a), 0.8, r * math.sin(a)) for a in (i / 64 * math.tau for i in range(64))], 0.035, 10, closed=True),
                   RING, 0.4) for r in (0.24, 0.46, 0.68)]
    core = paint(place(toy.ball(0.09, 3), (0, 0.78, 0)), RING, 0.4)
    for part in (bark, end, core, *rings):
        place(part, (x, y, z), (90, 0, 0), size)


def logs():
    log(-0.5, 0, 0, 0.49)
    log(0.5, 0, 0.04, 0.49)
    log(0, 0.84, -0.03, 0.49)


def paint_pot():
    pot = [(0.0, -0.74), (0.62, -0.74), (0.68, -0.68), (0.8, 0.5), (0.86, 0.54), (0.86, 0.62), (0.78, 0.66)]
    paint(lathe(pot, 96, 40), "F7F9FF", 0.8)

    def flow(angle):
        low = 0.12 + 0.30 * math.sin(angle * 3 + 0.6) * math.cos(angle * 2)
        radius = 0.68 + 0.12 * (low + 0.68) / 1.18
        return [(radius + 0.02, low), (radius + 0.07, low + 0.03), (0.86, 0.44), (0.91, 0.6), (0.88, 0.70), (0.7, 0.74), (0.0, 0.74)]

    paint(toy.turned(flow, 160, 180), "2E8DFF", 0.9)
    handle = [(0.9 * math.cos(a), 0.58 + 0.74 * math.sin(a), 0.08) for a in (i / 40 * math.pi for i in range(41))]
    paint(hose(handle, 0.05), "9FB0D6", 0.9)
    for side in (-1, 1):
        paint(place(toy.ball(0.10, 3), (side * 0.9, 0.56, 0.08)), "7F92BE", 0.9)


def tower(x, z, radius, height, roof, colour, flag=True):
    top = height + 0.02
    paint(place(lathe([(0, 0), (radius, 0), (radius * 0.96, height - 0.1), (radius * 1.18, height), (radius * 1.18, top + 0.08), (0, top + 0.08)], 64, 40), (x, 0, z)),
          lambda p: WALL if p.y > 0.12 else WALL_SHADE, 0.45)
    cone = [(radius * 1.34, 0.0), (radius * 1.38, 0.05), (radius * 0.72, roof * 0.5), (0.05, roof * 0.97), (0, roof)]
    paint(place(lathe(curve(cone, 6), 64, 60), (x, top + 0.06, z)), colour, 0.7)
    window = place(plate(toy.rounded([(-0.08, -0.12), (0.08, -0.12), (0.08, 0.12), (-0.08, 0.12)], 0.08, 6), 0.05, 0.015), (x, height * 0.66, z + radius * 0.98))
    paint(window, "3F78D8", 0.8)
    if flag:
        tip = top + 0.06 + roof
        paint(place(lathe([(0.022, 0), (0.022, 0.3)], 12), (x, tip - 0.04, z)), GOLD, 0.8)
        paint(place(plate([(0, 0), (0.26, 0.085), (0, 0.17)], 0.04, 0.012), (x + 0.02, tip + 0.08, z)), GOLD, 0.7)


def castle():
    tower(-0.78, -0.1, 0.28, 0.86, 0.62, BLUE)
    tower(0.78, -0.1, 0.28, 0.86, 0.62, BLUE)
    tower(-0.42, -0.35, 0.24, 1.18, 0.56, BLUE, False)
    tower(0.42, -0.35, 0.24, 1.18, 0.56, BLUE, False)
    paint(place(soft_box((1.5, 0.66, 0.6), 0.08, 4), (0, 0.33, 0)), WALL, 0.45)
    for i in range(5):
        paint(place(soft_box((0.17, 0.2, 0.2), 0.05, 3), (-0.6 + i * 0.3, 0.72, 0.2)), WALL, 0.45)
    tower(0, 0.0, 0.40, 1.22, 0.86, RED)
    gate = [(-0.19, 0), (0.19, 0), *toy.arc((0, 0.3), 0.19, 0, 180, 16)]
    paint(place(plate([(x * 1.25, y * 1.1) for x, y in gate], 0.10, 0.03), (0, 0, 0.41)), GOLD, 0.6)
    paint(place(plate(gate, 0.12, 0.03), (0, 0, 0.44)), "A55A2C", 0.5)


def token():
    rim = [(0, -0.13), (0.9, -0.13), (1.0, -0.06), (1.0, 0.06), (0.92, 0.14), (0.82, 0.14), (0.78, 0.08), (0, 0.08)]
    disc = paint(place(lathe(rim, 128, 40), turn=(90, 0, 0)), PURPLE, 0.85)
    paint(disc, PURPLE_DEEP, where=lambda centre, normal: centre.z < 0.1 and math.hypot(centre.x, centre.y) < 0.8)
    handle = paint(place(soft_box((0.2, 0.98, 0.2), 0.09, 5), (0, -0.16, 0.2)), "FFD35A", 0.7)
    head = paint(place(soft_box((0.84, 0.36, 0.34), 0.12, 6), (0, 0.38, 0.22)), "FFF7EA", 0.7)
    for part in (handle, head):
        place(part, turn=(0, 0, -32))


PICTURES = {"slot-bricks": (bricks, {"samples": 96, "pitch": 16, "side": -10}), "slot-logs": (logs, {"samples": 96, "pitch": 12, "side": 18}),
            "slot-paint": (paint_pot, {"samples": 96, "pitch": 18}), "slot-castle": (castle, {"samples": 96, "pitch": 14}),
            "partner-token": (token, {"samples": 96, "pitch": 6, "side": -10})}
