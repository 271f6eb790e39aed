"""What the shop sells: coins in sacks, chests and carts, and the characters beside them."""
import math
import random

import bpy
from mathutils import Matrix, Vector

import faces
import toy
from missions import HEAD, model, moved
from shapes import curve, hose, pillow, puffy_star, rectangle
from toy import lathe, paint, place, plate, soft_box

GOLD, GOLD_DEEP, GOLD_PALE = "FFBE1E", "F09A12", "FFD94A"
RED, BLUE, GREEN, PURPLE, WHITE = "FF3B4E", "2F7DF6", "47C93A", "A45BFA", "FFF6F2"
BLUE_BLOCK = "27A4FF"


class Coins:
    """Any number of coins from one mesh."""

    def __init__(self, coin, seed):
        made = toy.join(*coin())
        self.mesh, self.dice = made.data, random.Random(seed)
        bpy.data.objects.remove(made)

    def lay(self, at, up, size):
        """Adds a coin. `up` is the direction that it faces."""
        made = bpy.data.objects.new("coin", self.mesh)
        bpy.context.scene.collection.objects.link(made)
        turn = Vector((0, 0, 1)).rotation_difference(Vector(up)).to_matrix().to_4x4()
        spin = Matrix.Rotation(self.dice.uniform(0, math.tau), 4, "Z")
        made.matrix_world = Matrix.Translation(at) @ turn @ spin @ Matrix.Scale(size, 4)

    def heap(self, at, half, height, size):
        """A rounded heap, `half` as wide and as deep: rings of coins, each over the inner edge of the one before.
        Below them is golden ground, so that no gap shows."""
        ground = lathe([(1 - 0.001, -0.5)] + [(math.cos(a), math.sin(a)) for a in (i * math.pi / 24 for i in range(12))]
                       + [(0, 1)], 48, 180)
        place(paint(ground, GOLD_DEEP, 0.6), at, scale=(half[0] * 0.94, height * 0.8, half[1] * 0.94))
        inside = 1 - 0.7 * size / min(half)  # so that no coin cuts through the container
        half = [side - 0.7 * size for side in half]
        far, step = 1.0, 2.0 * size / (half[0] + half[1])
        while far > -step / 2:
            out = max(far, 0.0)
            count = max(1, round(math.tau * out * (half[0] + half[1]) / 2 / (1.45 * size)))
            for i in range(count):
                way = math.tau * (i + 0.5 * (count % 2) + self.dice.uniform(-0.12, 0.12)) / count
                x, z = out * math.cos(way), out * math.sin(way)
                y = height * math.sqrt(1 - (inside * out) ** 2) + 0.10 * size * (1 + self.dice.random())
                lean = Vector((0.75 * x, 0.62 + 0.5 * (1 - out), 0.75 * z + 0.14))
                lean += Vector([self.dice.uniform(-0.10, 0.10) for _ in range(3)])
                self.lay((at[0] + x * half[0], at[1] + y, at[2] + z * half[1]), lean, size)
            far -= step

    def stand(self, *places):
        """Adds single coins that lean against something: (x, y, z, rotation to the side, size)."""
        for x, y, z, turn, size in places:
            self.lay((x, y, z), (math.sin(math.radians(turn)), 0.42, math.cos(math.radians(turn))), size)


def sack(colour, rim):
    """A small bulging bag, open at its top."""
    skin = curve([(0, -0.06), (0.62, -0.04), (0.94, 0.22), (1.02, 0.62), (0.86, 1.04), (0.62, 1.30), (0.60, 1.42)], 8)

    def fold(angle):
        wave = math.cos(angle * 9)
        out = [(0.66 + 0.03 * wave, 1.52), (0.84 + 0.05 * wave, 1.66 + 0.03 * wave), (0.90 + 0.06 * wave, 1.72 + 0.05 * wave),
               (0.84 + 0.05 * wave, 1.72 + 0.05 * wave), (0.60, 1.54), (0.5, 1.42)]
        return [(r, y) for r, y in skin] + out

    paint(toy.turned(fold, 144, 180), colour, 0.7)
    rope = [(0.64 * math.cos(a), 1.40, 0.64 * math.sin(a)) for a in (i / 48 * math.tau for i in range(48))]
    paint(toy.tube(rope, 0.085, 20, closed=True), rim, 0.9)
    badge = place(puffy_star(0.46, 0.13), (0, 0.56, 0))
    toy.bend(badge, lambda p: (p.x, p.y, p.z + 0.99 * math.sqrt(max(0.0, 1 - p.x ** 2 - 0.55 * (p.y - 0.58) ** 2))))
    paint(badge, GOLD_PALE, 0.9)


def full_sack(coin, colour=BLUE, beside=()):
    sack(colour, GOLD)
    coins = Coins(coin, 3)
    coins.heap((0, 1.48, 0), (0.64, 0.64), 0.42, 0.27)
    coins.stand(*beside)


def open_chest():
    wood, dark = "D9803A", "A8552A"
    paint(place(soft_box((2.2, 1.0, 1.4), 0.09, 5), (0, 0.5, 0)), wood, 0.5)
    for y in (0.36, 0.66):
        paint(place(soft_box((2.16, 0.03, 1.42), 0.01, 2), (0, y, 0)), dark, 0.3)
    for y in (0.98, 0.06):
        paint(place(soft_box((2.28, 0.16, 1.48), 0.06, 5), (0, y, 0)), GOLD, 0.9)
    for x in (-0.86, 0.86):
        paint(place(soft_box((0.26, 1.04, 1.50), 0.06, 5), (x, 0.5, 0)), GOLD, 0.9)
    paint(place(soft_box((0.52, 0.56, 0.18), 0.08, 6), (0, 0.82, 0.74)), GOLD_PALE, 0.9)
    paint(place(pillow(0.105, 0.04), (0, 0.88, 0.83)), "5A2A12", 0.3)
    paint(place(soft_box((0.09, 0.22, 0.05), 0.02, 3), (0, 0.77, 0.825)), "5A2A12", 0.3)

    def lid(radius, width, x, colour, inside, gloss, out=0.0):
        """A lid shaped like half a barrel, leaning back behind the chest. Its straps stand out on both sides."""
        outline = toy.rounded([(-radius, 0), *toy.arc((0, 0.04), radius, 180, 0, 40)[1:-1], (radius, 0)], 0.05, 3)
        made = place(plate(outline, width, 0.05, 6), turn=(0, 90, 0))
        paint(made, colour, gloss)
        paint(made, inside, 0.3, where=lambda c, n: n.y < -0.7)
        place(place(made, (x, -out, radius)), (0, 1.04, -0.72), (-104, 0, 0))

    lid(0.70, 2.2, 0, wood, "8A4322", 0.5)
    for x in (-0.86, 0.86):
        lid(0.755, 0.26, x, GOLD, "E8A21C", 0.9, 0.03)


def full_chest(coin):
    open_chest()
    coins = Coins(coin, 5)
    coins.heap((0, 0.94, 0), (0.98, 0.60), 0.44, 0.30)
    return coins


def cart():
    tub = soft_box((2.3, 0.86, 1.2), 0.14, 6, 6)
    toy.bend(tub, lambda p: (p.x * (1 + 0.16 * p.y), p.y, p.z * (1 + 0.16 * p.y)))
    paint(place(tub, (0, 0.78, 0)), RED, 0.8)
    paint(place(soft_box((2.58, 0.17, 1.44), 0.08, 6), (0, 1.18, 0)), WHITE, 0.6)
    badge = place(puffy_star(0.34, 0.12), (0, 0.76, 0.62))
    paint(badge, GOLD_PALE, 0.9)
    for x in (-0.78, 0.78):
        for z in (0.66, -0.66):
            tyre = [(0.30 * math.cos(a), 0.30 * math.sin(a), 0) for a in (i / 48 * math.tau for i in range(48))]
            paint(place(toy.tube(tyre, 0.135, 24, closed=True), (x, 0.34, z)), BLUE, 0.8)
            paint(place(pillow(0.22, 0.10), (x, 0.34, z)), WHITE, 0.6)
            paint(place(pillow(0.11, 0.07), (x, 0.34, z + 0.07)), GOLD, 0.9)


def full_cart(coin):
    cart()
    coins = Coins(coin, 7)
    coins.heap((0, 1.16, 0), (1.10, 0.58), 0.50, 0.30)
    return coins


def open_gift(coin):
    """An open gift box full of coins. Some hang over the edge."""
    paint(place(soft_box((1.9, 1.4, 1.9), 0.13, 6), (0, 0.7, 0)), "FF4F6E", 0.8)
    for size in ((0.42, 1.36, 1.96), (1.96, 1.36, 0.42)):
        paint(place(soft_box(size, 0.05, 4), (0, 0.7, 0)), GOLD, 0.9)
    coins = Coins(coin, 9)
    coins.heap((0, 1.30, 0), (0.90, 0.90), 0.36, 0.34)
    return coins


def friend(figure, look, colour, at, size, turn=0, hat=None):
    def build():
        figure(look, colour)
        if hat:
            model(hat, (0, HEAD, 0))

    moved(build, at, turn, size)


def starter(coin, figure):
    coins = open_gift(coin)
    friend(figure, faces.laugh, BLUE_BLOCK, (0, 1.46, 0.06), 1.62, 22)
    coins.stand((1.16, 0.26, 1.10, 30, 0.27), (-0.5, 0.27, 1.30, 20, 0.27))


def medium(coin, figure):
    full_sack(coin, GREEN, ((-1.0, 0.22, 0.86, -12, 0.22), (0.52, 0.22, 1.24, 10, 0.24)))
    friend(figure, faces.smile, "FF8B22", (1.42, 0, 0.70), 1.15, -6)


def large(coin, figure):
    coins = full_chest(coin)
    friend(figure, faces.laugh, PURPLE, (-0.1, 1.18, 0.04), 1.18, 10)
    coins.stand((1.34, 0.24, 0.86, 24, 0.24), (-1.10, 0.24, 1.10, 0, 0.24))


def extra_large(coin, figure):
    coins = full_cart(coin)
    friend(figure, faces.laugh, "FFCB1F", (0, 1.46, -0.04), 1.22, 10, "hats/crown")
    friend(figure, faces.smile, BLUE_BLOCK, (-0.88, 1.34, 0.16), 0.74, 16)
    friend(figure, faces.smile, GREEN, (0.88, 1.34, 0.16), 0.74, 2)
    coins.stand((1.50, 0.24, 0.90, 24, 0.24))


def sign():
    """A crossed-out ad, for the product that removes ads."""
    paint(plate(rectangle(2.1, 1.5, 0.30), 0.24, 0.08, 6), "4E92FB", 0.8)
    paint(place(plate(rectangle(1.78, 1.18, 0.18), 0.10, 0.03, 4), (0, 0, 0.12)), "FFFFFF", 0.5)
    bow = [(0.16, 0.36), (0.36, 0.36), *toy.arc((0.36, 0), 0.36, 70, -70, 12), (0.36, -0.36), (0.16, -0.36), (0.16, 0.36)]
    for stroke in ([(-0.74, -0.36), (-0.46, 0.36), (-0.18, -0.36)], [(-0.62, -0.12), (-0.30, -0.12)], bow):
        for start, end in zip(stroke, stroke[1:]):
            paint(hose([(*start, 0.20), (*end, 0.20)], 0.10), "2B3C9A", 0.6)
    paint(hose([(-1.02, 0.80, 0.36), (0, 0, 0.36), (1.02, -0.80, 0.36)], 0.13), RED, 0.9)


def no_ads(coin, figure):
    moved(sign, (0.10, 1.86, -0.55), 0, 1.45)
    friend(figure, faces.laugh, BLUE_BLOCK, (-0.62, 0, 0.35), 1.35, 10)
    friend(figure, faces.smile, "FF6FD0", (0.86, 0, 0.45), 1.0, -8)
    Coins(coin, 2).stand((-1.62, 0.26, 0.70, -14, 0.26), (1.66, 0.26, 0.70, 16, 0.26))


def popcorn(at):
    """A striped bag full of popcorn."""
    bag = toy.lathe([(0.30, 0), (0.34, 0.02), (0.46, 0.80), (0.42, 0.80)], 16, 30)
    paint(bag, WHITE, 0.5)
    paint(bag, RED, 0.5, where=lambda c, n: int(math.degrees(math.atan2(c.x, c.z)) % 360 / 22.5) % 2 == 0)
    place(bag, at)
    dice = random.Random(1)
    for i in range(34):
        far, way = 0.40 * math.sqrt((i + 0.5) / 34), i * 2.39996
        puff = toy.ball(0.115, 3)
        paint(puff, "FFF3C4" if i % 3 else "FFD86A", 0.3)
        place(puff, (at[0] + far * math.cos(way), at[1] + 0.86 + 0.26 * (1 - far / 0.4) + dice.uniform(0, 0.06),
                     at[2] + far * math.sin(way)), scale=dice.uniform(0.8, 1.15))


def cinema(figure, video):
    """Characters in front of a screen."""
    moved(video, (0, 1.62, -0.8), 0, 1.62)
    friend(figure, faces.laugh, "FF8B22", (-1.12, 0, 0.35), 1.16, 12)
    friend(figure, faces.smile, GREEN, (1.12, 0, 0.35), 1.16, -10)
    popcorn((0, 0, 0.55))


def letter(figure):
    friend(figure, faces.laugh, "FF6FD0", (-0.50, 0, 0), 1.50, 10)
    parts = [paint(plate(rectangle(1.5, 1.05, 0.14), 0.14, 0.05, 5), "FFFDF6", 0.5)]
    for side in (1, -1):
        parts.append(paint(hose([(side * 0.68, 0.42, 0.07), (0, -0.06, 0.10)], 0.035), "D9C9A8", 0.4))
    parts.append(paint(place(pillow(0.19, 0.08), (0, -0.06, 0.08)), RED, 0.8))
    for part in parts:
        place(part, (0.74, 0.40, 1.0), (-8, -12, 8), 0.78)


def update(figure):
    friend(figure, faces.laugh, "FF8B22", (-0.55, 0, 0), 1.25, 12, "hats/builder")
    head = plate(toy.rounded([(-0.58, 0), (0.58, 0), (0, 0.70)], 0.14, 6), 0.32, 0.09, 6)
    for part in (head, place(soft_box((0.42, 0.80, 0.32), 0.09, 6), (0, -0.26, 0))):
        paint(place(part, (0.80, 0.72, 0.3), (0, -14, 0)), GREEN, 0.9)


def party(figure):
    friend(figure, faces.laugh, BLUE_BLOCK, (0, 0, 0.3), 1.15, 4, "hats/party")
    friend(figure, faces.laugh, "FFCB1F", (-1.0, 0, -0.2), 0.95, 14, "hats/party")
    friend(figure, faces.laugh, PURPLE, (1.0, 0, -0.2), 0.95, -8, "hats/party")


def pictures(coin, video, figure):
    """Returns by name the function that builds an image, and its camera settings."""
    sack_coins = ((-0.98, 0.24, 0.80, -14, 0.24), (0.92, 0.24, 0.90, 24, 0.24))
    rows = {
        "coins-many": (lambda: full_sack(coin, beside=sack_coins), {"pitch": 22, "size": 256}),
        "coins-chest": (lambda: full_chest(coin), {"pitch": 24, "side": -16, "size": 256}),
        "coins-chests": (lambda: full_cart(coin), {"pitch": 22, "side": -16, "size": 256}),
        "pack-starter": (lambda: starter(coin, figure), {"pitch": 22, "side": 24, "size": 512}),
        "pack-medium": (lambda: medium(coin, figure), {"pitch": 18}),
        "pack-large": (lambda: large(coin, figure), {"pitch": 20, "side": -14}),
        "pack-xlarge": (lambda: extra_large(coin, figure), {"pitch": 18, "side": -14}),
        "pack-no-ads": (lambda: no_ads(coin, figure), {"pitch": 8, "size": 512}),
        "no-ads": (sign, {"side": -10, "size": 256}),
        "cinema": (lambda: cinema(figure, video), {"pitch": 8, "size": 512}),
        "MessagingSystem/news": (lambda: letter(figure), {"pitch": 8}),
        "MessagingSystem/update": (lambda: update(figure), {"pitch": 8}),
        "MessagingSystem/party": (lambda: party(figure), {"pitch": 8}),
        "MessagingSystem/gift": (lambda: open_gift(coin), {"pitch": 22, "side": 24}),
    }
    return {name: (build, {"size": 384, "samples": 28, **photo}) for name, (build, photo) in rows.items()}
