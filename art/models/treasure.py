"""The sea on the way to the treasure: green stages, jetties with their ships, and the island at the end.

A stage is 4.2 wide and its meadow lies at 0.3; the water is at 0. Foam and shallows belong to whatever stands in the sea.
"""
import math
import os
import random
import sys

from mathutils import Vector, noise

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path += [HERE, os.path.join(HERE, "..")]
import mine
import toy

MODELS = os.path.join(HERE, "../../content/models/treasure")
SEA, SHALLOW, FOAM = "16B2FF", "8DF0FF", "FFFFFF"
SAND, GOLD, RED, WHITE = "FFF0C8", "FFC02A", "FF5468", "FFFDF6"


def put(thing, at=(0, 0, 0), turn=(0, 0, 0), scale=1):
    return toy.place(thing, at, turn, scale)


def wave(angle, seed, strength):
    """Returns the factor by which the shore's radius differs at this angle."""
    return 1 + strength * (math.sin(3 * angle + seed) * 0.6 + math.sin(5 * angle + 2.3 * seed) * 0.4)


def flat_ring(inner, outer, seed, strength, height, sides=36):
    """A flat ring on the water between two wavy outlines."""
    points, faces = [], []
    for i in range(sides):
        a = math.tau * i / sides
        for radius in (inner, outer):
            r = radius * wave(a, seed, strength)
            points.append((r * math.sin(a), height, r * math.cos(a)))
    for i in range(sides):
        a, b = 2 * i, 2 * ((i + 1) % sides)
        faces.append((a, a + 1, b + 1, b))
    return toy.shape(points, faces, 180)


def shore(radius, seed, sides=36, lift=0.02):
    """Shallow water that fades into the sea, and a line of foam. Where two shores overlap, the one with the higher
    `lift` is visible."""
    def fade(p):
        return toy.mix(SHALLOW, SEA, (math.hypot(p.x, p.z) / radius - 1.0) / 0.42)

    shallows = [toy.paint(flat_ring(radius * a, radius * b, seed, 0.02, lift, sides), fade, 0) for a, b in ((0.9, 1.16), (1.16, 1.42))]
    foam = toy.paint(flat_ring(radius * 1.16, radius * 1.185 + 0.02, seed, 0.035, lift + 0.006, sides), FOAM, 0)
    return toy.join(*shallows, foam)


def grass(p):
    patch = noise.noise(Vector((p.x * 0.55, 4.7, p.z * 0.55)))
    return toy.mix("7FD257", "B4EC7A", 0.55 + 0.8 * patch)


def mound(radius, profile, seed, strength=0.02, sides=32):
    return toy.turned(lambda a: [(r * radius * wave(a, seed, strength), y) for r, y in profile], sides, 60)


def stage():
    seed, radius = 1.4, 2.1
    sand = mound(radius, [(1.0, -0.25), (1.0, 0.0), (0.97, 0.12), (0.91, 0.2), (0.84, 0.22)], seed)
    toy.paint(sand, lambda p: toy.mix("E9C995", SAND, p.y / 0.2 + 0.35), 0.2)
    rim = mound(radius, [(0.865, 0.16), (0.86, 0.25), (0.82, 0.3), (0.74, 0.31)], seed)
    toy.paint(rim, lambda p: toy.mix("66BF49", "9BE06A", (p.y - 0.16) / 0.14), 0.1)
    meadow = mound(radius, [(0.745, 0.31), (0.4, 0.315), (0, 0.315)], seed)
    return toy.join(toy.paint(sand, SAND, 0.2, where=lambda c, n: n.y > 0.9), rim, toy.paint(meadow, grass, 0.03), shore(radius, seed))


def stone():
    body = mound(0.55, [(1.0, -0.15), (0.98, 0.06), (0.8, 0.16), (0, 0.2)], 0.6, 0.04, 12)
    toy.paint(body, lambda p: toy.mix("E5C28C", SAND, p.y / 0.18 + 0.3), 0.25)
    return toy.join(body, shore(0.55, 0.6, 18, 0.03))


# ------------------------------------------------------------------------------------------ stages and ships


def post(at, turn=0):
    parts = []
    for i in range(4):
        ring = toy.lathe([(0.115, 0.17 * i), (0.115, 0.17 * (i + 1))], 10, 60)
        parts.append(toy.paint(ring, RED if i % 2 else WHITE, 0.5))
    cap = toy.paint(toy.lathe([(0.14, 0.66), (0.15, 0.71), (0.11, 0.77), (0, 0.79)], 10, 60), WHITE, 0.5)
    return put(toy.join(*parts, cap), at, (0, turn, 0))


def jetty():
    """A round wooden platform with ropes on its far side."""
    radius, boards = 1.85, 9
    side = toy.lathe([(radius - 0.08, -0.3), (radius, -0.2), (radius, 0.2), (radius - 0.05, 0.28), (radius - 0.16, 0.3)], 30, 50)
    toy.paint(side, lambda p: toy.mix("8A4A22", "D08344", p.y / 0.3 + 0.4), 0.4)
    parts = [side]
    for i in range(boards):
        middle = radius * 2 * ((i + 0.5) / boards - 0.5)
        reach = math.sqrt(max(0.1, (radius - 0.1)**2 - (abs(middle) + 0.1)**2))
        board = toy.soft_box((radius * 2 / boards - 0.035, 0.1, 2 * reach), 0.025, 1)
        tone = ("F5BE78", "EBAF68", "F9C986")[i % 3]
        parts.append(toy.paint(put(toy.cut(board, lambda c, n: n.y > -0.5), (middle, 0.3, 0)), tone, 0.35))
    angles = (118, 152, 208, 242)
    places = [(1.62 * math.sin(math.radians(a)), 0.3, 1.62 * math.cos(math.radians(a))) for a in angles]
    parts += [post(at) for at in places]
    for a, b in ((0, 1), (2, 3)):
        a, b = Vector(places[a]), Vector(places[b])
        line = [a.lerp(b, t / 6) + Vector((0, 0.52 - 0.9 * (t / 6) * (1 - t / 6), 0)) for t in range(7)]
        parts.append(toy.paint(toy.tube(line, 0.035, 5), "F4DDA8", 0.2))
    return toy.join(*parts, shore(radius, 2.1))


def hull():
    """A ship's hull along x. The bow is on the right."""
    rows, across = 14, 6
    points, faces = [], []
    for i in range(rows + 1):
        t = 2 * i / rows - 1
        wide = 0.78 * (1 - abs(t)**(2.6 if t > 0 else 4.5))**0.5 + 0.02
        top = 0.72 + (0.42 * t * t if t > 0 else 0.34 * t * t)
        keel = -0.25 + 0.5 * max(0, abs(t) - 0.45)**1.5
        for j in range(across + 1):
            a = math.pi * j / across
            out, low = math.cos(a), math.sin(a)**0.7
            points.append((1.75 * t, top + (keel - top) * low, wide * out * (0.75 + 0.25 * (1 - low))))
    for i in range(rows):
        for j in range(across):
            a = i * (across + 1) + j
            faces.append((a, a + 1, a + across + 2, a + across + 1))
    return toy.shape(points, faces, 40)


def ship():
    """A ship whose deck is at y = 0.55. Its sail faces the player."""
    body = toy.paint(hull(), lambda p: toy.mix("9A4E22", "E59A50", p.y / 1.0 + 0.1), 0.5)
    rim = []
    for side in (-1, 1):
        line = []
        for i in range(15):
            t = 2 * i / 14 - 1
            wide = 0.78 * (1 - abs(t)**(2.6 if t > 0 else 4.5))**0.5 + 0.02
            line.append((1.75 * t, 0.72 + (0.42 * t * t if t > 0 else 0.34 * t * t), side * wide))
        rim.append(toy.paint(toy.tube(line, 0.065, 6), GOLD, 0.85))
    deck = toy.shape([(1.45 * t, 0.5, z) for t in (-1, -0.5, 0, 0.5, 0.85) for z in (0.62 if abs(t) < 0.8 else 0.4, -0.62 if abs(t) < 0.8 else -0.4)],
                     [(2 * i, 2 * i + 2, 2 * i + 3, 2 * i + 1) for i in range(4)], 180)
    toy.paint(deck, "F2C07C", 0.3)
    mast = toy.paint(toy.tube([(0, 0.4, -0.1), (0, 3.45, -0.1)], 0.075, 8), "C07A40", 0.4)
    knob = toy.paint(toy.ball(0.13, 2, (0, 3.55, -0.1)), GOLD, 0.9)
    yards = [toy.paint(toy.tube([(-1.12, y, 0), (1.12, y, 0)], 0.055, 6), "C07A40", 0.4) for y in (1.15, 3.1)]
    stripes, columns = 5, 6
    sail = []
    for back in (False, True):
        for i in range(stripes):
            points = []
            for y in (i / stripes, (i + 1) / stripes):
                for k in range(columns + 1):
                    x = 2 * k / columns - 1
                    bulge = 0.5 * math.sin(math.pi * (0.12 + 0.76 * y)) * (1 - 0.45 * x * x)
                    points.append((x * (1.08 - 0.1 * y), 1.15 + 1.95 * y, bulge - (0.04 if back else 0)))
            faces = [(k, k + 1, k + columns + 2, k + columns + 1) for k in range(columns)]
            cloth = toy.shape(points, [f[::-1] for f in faces] if back else faces, 180)
            sail.append(toy.paint(cloth, RED if i % 2 == 0 else WHITE, 0.25))
    star = toy.paint(put(toy.plate(toy.star(0.42), 0.1, 0.03, 1), (0, 2.1, 0.5)), GOLD, 0.8)
    return toy.join(body, *rim, deck, mast, knob, *yards, *sail, star)


def wake():
    """Shallow water and foam round a ship."""
    ring = shore(1.3, 0.3, 28, 0.035)
    return put(ring, scale=(1.45, 1, 0.85))


# ------------------------------------------------------------------------------------------- the treasure


def terrace(radius, low, high, seed):
    wall = mound(radius, [(1.0, low), (0.985, high - 0.2)], seed, 0.015, 40)
    toy.paint(wall, lambda p: toy.mix("D79C62", "F3CB92", (p.y - low) / (high - low)), 0.2)
    rim = mound(radius, [(1.0, high - 0.26), (1.025, high - 0.12), (1.0, high), (0.93, high + 0.03)], seed, 0.015, 40)
    toy.paint(rim, lambda p: toy.mix("62BE46", "A2E470", (p.y - high + 0.26) / 0.28), 0.1)
    meadow = mound(radius, [(0.935, high + 0.03), (0.5, high + 0.04), (0, high + 0.04)], seed, 0.015, 40)
    return toy.join(wall, rim, toy.paint(meadow, grass, 0.03))


def island():
    beach = mound(6.6, [(1.0, -0.3), (1.0, 0.0), (0.96, 0.14), (0.88, 0.26), (0.6, 0.3)], 0.9, 0.02, 44)
    toy.paint(beach, lambda p: toy.mix("EBCB97", SAND, p.y / 0.25 + 0.4), 0.2)
    steps, count, low, high = [], 12, 0.3, 4.3
    for i in range(count):
        top = low + (high - low) * (i + 1) / count
        step = toy.cut(toy.soft_box((2.3, top, 0.34), 0.05, 1), lambda c, n: n.y > -0.5 and n.z > -0.5)
        put(step, (0, top / 2, 6.0 - 0.27 * i))
        toy.paint(step, lambda p: toy.mix("D9C09A", "F0E2C8", p.y / high), 0.3)
        steps.append(toy.paint(step, "FFFDF4", where=lambda c, n: n.y > 0.5))
    return toy.join(beach, terrace(4.75, 0.2, 2.1, 0.4), terrace(3.2, 2.0, high, 1.7), *steps, shore(6.6, 0.9, 44, 0.01))


def gem(at, colour, size, turn):
    stone = toy.lathe([(0, -0.5), (0.5, 0.05), (0.36, 0.3), (0, 0.3)], 6, 10)
    return toy.paint(put(stone, at, (turn, turn * 3, turn * 2), size), colour, 0.9)


def chest():
    """An open chest, full to the brim."""
    dice, heap = random.Random(5), []
    for i in range(46):
        a, r = dice.uniform(0, math.tau), math.sqrt(dice.random())
        x, z = 0.6 * r * math.sin(a), 0.36 * r * math.cos(a)
        coin = toy.lathe([(0.13, 0), (0.135, 0.03), (0.11, 0.045), (0, 0.04)], 9, 50)
        put(coin, (x, 0.8 + 0.24 * (1 - r * r), z), (dice.uniform(-32, 32), 0, dice.uniform(-32, 32)))
        heap.append(toy.paint(coin, toy.mix("FFB21E", "FFE06A", dice.random()), 0.9))
    base = toy.paint(put(toy.lathe([(0.98, 0), (0.7, 0.6), (0, 0.95)], 14, 180), (0, 0.76, 0), scale=(0.66, 0.26, 0.42)), "FFC838", 0.8)
    gems = [gem((-0.38, 1.0, 0.12), "FF4F94", 0.3, 20), gem((0.06, 1.1, 0.05), "3FD86A", 0.34, -14), gem((0.42, 0.98, 0.14), "3FA2FF", 0.3, 30),
            gem((0.2, 0.97, 0.3), "FF5A4A", 0.2, 70)]
    lid = put(put(mine.chest_lid(), (0, 0, -0.52)), (0, 0.0, 0.52))
    put(lid, (0, 0, 0), (-100, 0, 0))
    put(lid, (0, 0.84, -0.52))
    inside = toy.shape([(-0.68, 0.84, -0.56), (0.68, 0.84, -0.56), (0.68, 1.72, -0.66), (-0.68, 1.72, -0.66)], [(0, 1, 2, 3)], 180)
    lock = toy.paint(put(toy.soft_box((0.34, 0.36, 0.12), 0.05, 1), (0, 0.62, 0.54)), "FFD55A", 0.9)
    hole = toy.paint(toy.ball(0.065, 1, (0, 0.62, 0.6)), "5A2A12", 0.3)
    return toy.join(mine.chest(), lid, toy.paint(inside, "B05F28", 0.3), base, *heap, *gems, lock, hole)


# --------------------------------------------------------------------------------------- splash and sea


def swim_ring():
    parts = []
    for i in range(8):
        line = [(0.6 * x, 0.1, 0.6 * z) for x, z in toy.arc((0, 0), 1, 45 * i, 45 * (i + 1), 3)]
        bow = toy.cut(toy.tube(line, 0.2, 8), lambda c, n: math.hypot(n.x, n.z) > 0.05 or abs(n.y) > 0.1)
        parts.append(toy.paint(bow, RED if i % 2 else WHITE, 0.6))
    return toy.join(*parts, shore(0.85, 0.2, 20, 0.045))


def splash():
    """A crown-shaped splash of water."""
    parts = []
    for i in range(14):
        a, high = math.tau * i / 14, (0.95, 0.62, 0.8, 0.5)[i % 4]
        drop = toy.lathe([(0.14, 0), (0.13, 0.3 * high), (0.05, 0.8 * high), (0, high)], 6, 180)
        put(drop, (0, 0, 0), (24, 0, 0))
        put(drop, (0, 0, 0.5))
        parts.append(toy.paint(put(drop, turn=(0, math.degrees(a), 0)), lambda p: toy.mix("9BE6FF", "FFFFFF", p.y / 0.6), 0.6))
    ring = toy.paint(flat_ring(0.5, 0.85, 1, 0.05, 0.05, 20), FOAM, 0.2)
    return toy.join(*parts, ring)


def pool():
    """A round piece of the sea for small stages."""
    water = toy.paint(mound(2.1, [(1.0, -0.02), (0.55, 0.0), (0, 0.0)], 0.9, 0.03, 36), lambda p: toy.mix(SEA, SHALLOW, math.hypot(p.x, p.z) / 2.1 - 0.3), 0.1)
    return toy.join(water, toy.paint(flat_ring(2.06, 2.16, 0.9, 0.03, 0.01), FOAM, 0))


def sea():
    """The sea, which moves with the camera and gets paler towards the horizon. It ends 110 in front of the camera."""
    rows = [14, 0, -12, -26, -45, -70, -110]
    tones = [SEA, SEA, SEA, SEA, "2FC0FF", "6AD6FF", "B9F1FF"]
    points = [(x, 0, z) for z in rows for x in (-75, 75)]
    faces = [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(len(rows) - 1)]
    water = toy.shape(points, faces, 180)
    return toy.paint(water, lambda p: tones[min(range(len(rows)), key=lambda i: abs(rows[i] - p.z))], 0)


MAKE = {"stage": stage, "stone": stone, "jetty": jetty, "ship": ship, "wake": wake, "island": island, "chest": chest,
        "swim-ring": swim_ring, "splash": splash, "pool": pool, "sea": sea}

if __name__ == "__main__":
    names = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else MAKE
    for name, make in MAKE.items():
        if name not in names:
            continue
        toy.clear()
        toy.save(f"{MODELS}/{name}.glb", make())
