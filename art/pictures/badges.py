"""The badges of the six leagues: shield, wings, gem and crown, richer from league to league."""
import math

from PIL import Image, ImageFilter

import toy
from shapes import curve, cushion, hose, puffy_star
from toy import paint, place, plate

GOLD, SILVER, BRONZE = ("FFB61C", "FFE08A"), ("B9C7E8", "F4F7FF"), ("D5783A", "FFB98A")


def shield(size):
    """The shield's outline: broad at the top, with a point at the bottom."""
    half = [(0, 1.00), (0.42, 0.93), (0.80, 0.80), (0.88, 0.40), (0.80, -0.10), (0.56, -0.62), (0.26, -0.96)]
    corners = half + [(0, -1.10)] + [(-x, y) for x, y in reversed(half[1:])]
    return [(x * size, y * size) for x, y in curve(corners, 10, closed=True)]


def wings(colours):
    """Three broad feathers on each side, the longest at the top."""
    for side in (1, -1):
        for row, (lean, length) in enumerate(((36, 1.30), (66, 1.08), (98, 0.92))):
            blade = curve([(-0.14, 0), (0.14, 0), (0.25, 0.5 * length), (0.27, 0.86 * length), (0.10, length),
                           (-0.14, 0.93 * length), (-0.24, 0.5 * length)], 8, closed=True)
            outline = [(side * x, y - length / 2) for x, y in (blade if side > 0 else blade[::-1])]
            feather = place(cushion(outline, 0.17, 2.6, rings=12), (0, length / 2, 0))
            place(feather, turn=(0, 0, -side * lean))
            paint(place(feather, (side * 0.42, 0.02 - 0.22 * row, -0.26 + 0.07 * row)), colours[row % 2], 0.8)


def gem(colour, pale, deep):
    """A gem with eight sides, whose facets have different reflections."""
    def ring(radius, z):
        return [(radius * math.cos(math.radians(45 * i + 22.5)), radius * math.sin(math.radians(45 * i + 22.5)), z)
                for i in range(8)]

    points = ring(0.27, 0.30) + ring(0.50, 0.10) + ring(0.50, -0.1)
    faces = [tuple(range(8))]
    for i in range(8):
        j = (i + 1) % 8
        faces += [(i, 8 + i, 8 + j, j), (8 + i, 16 + i, 16 + j, 8 + j)]
    stone = toy.shape(points, faces, 1)
    stone.modifiers.clear()
    cut = stone.modifiers.new("cut", "BEVEL")
    cut.width, cut.segments = 0.02, 2
    paint(stone, colour, 0.9)
    for i in range(8):
        middle = stone.data.polygons[1 + 2 * i].center.copy()
        shade = toy.mix(deep, pale, 0.5 + 0.5 * math.sin(math.radians(45 * i + 20)))
        paint(stone, shade, 0.9, where=lambda c, n, middle=middle: (c - middle).length < 1e-4)
    return place(stone, (0, 0.06, 0.24))


def crown(metal, jewel):
    tips = [(-0.52, -0.1), (-0.62, 0.42), (-0.29, 0.20), (0, 0.54), (0.29, 0.20), (0.62, 0.42), (0.52, -0.1)]
    paint(place(plate(toy.rounded(tips, 0.08, 6), 0.34, 0.09, 6), (0, 0.92, -0.12)), metal[0], 0.9)
    for x, y in ((-0.62, 1.38), (0, 1.51), (0.62, 1.38)):
        paint(place(toy.ball(0.115, 5), (x, y, -0.12)), jewel, 0.9)


def badge(metal, field, star=None, stone=None, feathers=None, jewel=None):
    if feathers:
        wings(feathers)
    if jewel:
        crown(metal, jewel)
    paint(plate(shield(1.0), 0.50, 0.16, 8), metal[0], 0.9)
    paint(place(plate(shield(0.80), 0.20, 0.07, 6), (0, 0.01, 0.22)), metal[1], 0.9)
    paint(place(cushion(shield(0.70), 0.10, 3, rings=12), (0, 0.015, 0.30)), field, 0.6)
    if star:
        paint(place(puffy_star(0.46, 0.17), (0, 0.05, 0.38)), star, 0.9)
    if stone:
        rim = [(0.54 * math.cos(a), 0.06 + 0.54 * math.sin(a), 0.36)
               for a in (math.radians(5 * i) for i in range(72))]
        paint(toy.tube(rim, 0.075, 20, closed=True), metal[1], 0.9)
        place(gem(*stone), (0, 0, 0.12))


def glow(colour):
    """The badge as a glowing silhouette, shown while it turns into the next one."""
    def finish(picture):
        light = Image.new("RGBA", picture.size, tuple(round(c * 255) for c in toy.rgb(colour)) + (0,))
        light.putalpha(picture.getchannel("A").filter(ImageFilter.GaussianBlur(picture.width / 26)))
        return light
    return finish


BADGES = {
    "bronze": (dict(metal=BRONZE, field="8A3F22", star="FFC79A"), "FFC79A"),
    "silver": (dict(metal=SILVER, field="4B6BC8", star="F4F7FF", feathers=("C9D6F2", "F4F7FF")), "DCE8FF"),
    "gold": (dict(metal=GOLD, field="F2622A", star="FFE27A", feathers=("FFB93A", "FFE28C")), "FFE98A"),
    "emerald": (dict(metal=GOLD, field="0F8A58", stone=("5FE79A", "A6FFC9", "12A765"),
                     feathers=("FFB93A", "FFE9A6")), "B6FFD9"),
    "ruby": (dict(metal=GOLD, field="8E1146", stone=("FF5C86", "FFB3C8", "D81450"), feathers=("FF9CB4", "FFE3EA"),
                  jewel="FF3B6A"), "FFC2D4"),
    "diamond": (dict(metal=SILVER, field="2B45B8", stone=("7FE6FF", "E2FBFF", "22A8F2"),
                     feathers=("9CD3FF", "EEF8FF"), jewel="3FC8FF"), "C9F2FF"),
}
PICTURES = {}
for league, (parts, light) in BADGES.items():
    # All in the same scale, so that a shield keeps its size when it turns into the next one.
    # The shield without wings may be larger.
    photo = {"size": 512, "samples": 64, "pitch": 6,
             "window": (3.1 if "feathers" in parts else 2.6, 0.16 if "jewel" in parts else 0)}
    PICTURES[f"league-{league}"] = (lambda parts=parts: badge(**parts), photo)
    PICTURES[f"league-{league}-glow"] = (lambda parts=parts: badge(**parts),
                                         {**photo, "size": 256, "samples": 8, "finish": glow(light)})
