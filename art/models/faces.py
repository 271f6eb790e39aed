"""Draws the blocks' faces: 4 x 4 tiles, each laid over 0.90 x 0.90 of a cell. Run it with /usr/bin/python3.

Lengths are cells, from the middle of the tile, y up. What darkens is see-through, to suit every colour.
"""
import math
import os

import numpy as np
from PIL import Image, ImageChops, ImageDraw, ImageFilter

TILE, SHARPER = 256, 4
SIDE = TILE * SHARPER
CELL = SIDE / 0.9

INK, CHEEK, WHITE = (42, 24, 56), (255, 128, 148), (255, 255, 255)
MOUTH, TONGUE = (122, 26, 58), (255, 106, 122)
EYE_X, EYE_Y, EYE_W, EYE_H = 0.143, 0.045, 0.24, 0.28


class Face:
    def __init__(self):
        self.image = Image.new("RGBA", (SIDE, SIDE))
        self.cheeks()

    def lay(self, colour, mask, strength=1.0):
        """Paints over the existing image where `mask` is set."""
        paint = Image.new("RGBA", (SIDE, SIDE), (*colour, 0))
        paint.putalpha(mask.point(lambda a: int(a * strength)))
        self.image = Image.alpha_composite(self.image, paint)

    def oval(self, x, y, width, height, colour, strength=1.0, inside=None, soft=0.0):
        mask = oval(x, y, width, height)
        if soft:
            mask = mask.filter(ImageFilter.GaussianBlur(soft * CELL))
        self.lay(colour, ImageChops.multiply(mask, inside) if inside else mask, strength)

    def line(self, points, width, colour=INK, strength=1.0):
        """A round brush stroke that gets thinner at both ends."""
        mask = Image.new("L", (SIDE, SIDE))
        draw = ImageDraw.Draw(mask)
        count = 90
        for i in range(count + 1):
            x, y = along(points, i / count)
            r = width / 2 * (0.62 + 0.38 * math.sin(math.pi * i / count)) * CELL
            px, py = pixel(x, y)
            draw.ellipse((px - r, py - r, px + r, py + r), fill=255)
        self.lay(colour, mask, strength)

    def cheeks(self):
        for side in (-1, 1):
            self.oval(side * 0.315, -0.095, 0.135, 0.088, CHEEK, 0.92)

    def eyes(self, look=(0, 0), lid=0.0, pupil=1.0):
        """`lid` closes the eye from above: 0 open, 1 shut."""
        for side in (-1, 1):
            x = side * EYE_X
            whole = oval(x, EYE_Y, EYE_W, EYE_H)
            open_ = whole
            if lid:
                edge = EYE_Y + EYE_H * (0.5 - lid)
                below = Image.new("L", (SIDE, SIDE))
                rim = [(x + (i / 20 - 0.5) * 0.3, edge - 0.018 * (1 - (i / 10 - 1)**2)) for i in range(21)]
                ImageDraw.Draw(below).polygon([pixel(*p) for p in rim + [(x + 0.2, -0.4), (x - 0.2, -0.4)]],
                                              fill=255)
                open_ = ImageChops.multiply(whole, below)
                shut = ImageChops.subtract(whole, open_)
                self.lay((60, 10, 30), shut, 0.20)
                self.oval(x, edge - 0.02, 0.30, 0.13, (60, 10, 30), 0.26, shut, soft=0.025)
                self.oval(x - 0.02, EYE_Y + 0.10, 0.085, 0.034, WHITE, 0.34, shut, soft=0.008)
            else:
                self.oval(x, EYE_Y - 0.006, EYE_W + 0.022, EYE_H + 0.022, (60, 20, 70), 0.16, soft=0.006)
            self.lay(WHITE, open_)
            self.oval(x, EYE_Y + 0.16, 0.30, 0.13, (120, 110, 170), 0.22, open_, soft=0.02)
            self.pupil(x - side * 0.012 + look[0] * 0.042, EYE_Y - 0.012 + look[1] * 0.035, pupil, open_)
            if lid:
                self.line([p for p in rim if math.hypot((p[0] - x) / EYE_W, (p[1] - EYE_Y) / EYE_H) < 0.51],
                          0.030)

    def pupil(self, x, y, size, inside):
        width, height = 0.142 * size, 0.192 * size
        self.oval(x, y, width, height, INK, 1, inside)
        dark = ImageChops.multiply(oval(x, y, width * 0.84, height * 0.86), inside)
        self.oval(x, y - height * 0.36, width * 0.66, height * 0.34, (96, 78, 150), 0.7, dark, soft=0.012)
        self.oval(x - width * 0.17, y + height * 0.24, width * 0.40, height * 0.32, WHITE, 1, inside)
        self.oval(x + width * 0.22, y - height * 0.26, width * 0.21, height * 0.16, WHITE, 0.9, inside)

    def lashes(self, sink, y=EYE_Y - 0.02, width=0.17):
        """Shut eyes: an arc that hangs (asleep) or stands (laughing)."""
        for side in (-1, 1):
            x = side * (EYE_X + 0.005)
            self.line([(x + width * t, y - sink * (1 - (2 * t)**2)) for t in steps(-0.5, 0.5)], 0.040)

    def smile(self, width=0.165, sink=0.058, y=-0.108):
        self.line([(width * t, y - sink * (1 - (2 * t)**2)) for t in steps(-0.5, 0.5)], 0.040)

    def laugh(self, width=0.20, height=0.14, y=-0.108):
        """An open mouth: straight above, round below, with a tongue."""
        mask = Image.new("L", (SIDE, SIDE))
        rim = [(-width / 2, y), (width / 2, y)]
        rim += [(width / 2 * math.cos(a), y - height * math.sin(a)**0.8) for a in steps(0.02, math.pi - 0.02)]
        ImageDraw.Draw(mask).polygon([pixel(*p) for p in rim], fill=255)
        soft = mask.filter(ImageFilter.GaussianBlur(0.012 * CELL))
        mask = soft.point(lambda a: max(0, min(255, (a - 118) * 24)))  # round corners, sharp edges
        self.lay(MOUTH, mask)
        self.oval(0, y - height * 0.98, width * 0.72, height * 0.75, TONGUE, 1, mask)

    def flat_mouth(self):
        self.line([(-0.062, -0.150), (0.0, -0.144), (0.065, -0.134)], 0.038)

    def brows(self, inner, outer, y=0.245):
        for side in (-1, 1):
            self.line([(side * 0.075, y + inner), (side * 0.14, y + (inner + outer) / 2 + 0.01),
                       (side * 0.21, y + outer)], 0.030)


def steps(start, end, count=24):
    return [start + (end - start) * i / count for i in range(count + 1)]


def along(points, share):
    place = share * (len(points) - 1)
    i = min(int(place), len(points) - 2)
    t = place - i
    return tuple(a + (b - a) * t for a, b in zip(points[i], points[i + 1]))


def pixel(x, y):
    return SIDE / 2 + x * CELL, SIDE / 2 - y * CELL


def oval(x, y, width, height):
    mask = Image.new("L", (SIDE, SIDE))
    px, py = pixel(x, y)
    ImageDraw.Draw(mask).ellipse(
        (px - width / 2 * CELL, py - height / 2 * CELL, px + width / 2 * CELL, py + height / 2 * CELL),
        fill=255)
    return mask


def smile():
    face = Face()
    face.eyes()
    face.smile()
    return face


def laugh():
    face = Face()
    face.eyes(look=(0, 0.2))
    face.laugh()
    return face


def look(way):
    face = Face()
    face.eyes(look=(way, 0))
    face.smile(0.145, 0.048)
    return face


def blink():
    face = Face()
    face.lashes(0.035, y=EYE_Y + 0.01, width=0.19)
    face.smile()
    return face


def worried():
    face = Face()
    face.eyes(look=(0, 0.35), pupil=0.82)
    face.brows(0.035, -0.02)
    face.line([(0.13 * t, -0.155 + 0.035 * (1 - (2 * t)**2)) for t in steps(-0.5, 0.5)], 0.034)
    return face


def effort():
    face = Face()
    for side in (-1, 1):
        face.line([(side * 0.215, 0.115), (side * 0.085, 0.045), (side * 0.215, -0.02)], 0.034)
    mouth = ImageChops.lighter(oval(-0.045, -0.155, 0.10, 0.085), oval(0.045, -0.155, 0.10, 0.085))
    mouth = ImageChops.lighter(mouth, oval(0, -0.155, 0.11, 0.082))
    face.lay(INK, mouth.filter(ImageFilter.MaxFilter(21)))
    face.lay(WHITE, mouth)
    face.line([(-0.09, -0.155), (0.09, -0.155)], 0.014, INK, 0.6)
    return face


def cheer():
    face = Face()
    face.lashes(-0.075, y=EYE_Y - 0.015, width=0.19)
    face.laugh(0.22, 0.165, -0.095)
    return face


def bored(way=0):
    face = Face()
    face.eyes(look=(way, -0.45), lid=0.44, pupil=0.92)
    face.flat_mouth()
    return face


def bored_blink():
    face = Face()
    for side in (-1, 1):
        x = side * EYE_X
        lid = oval(x, EYE_Y, EYE_W, EYE_H)
        face.lay((60, 10, 30), lid, 0.14)
        face.oval(x, EYE_Y - 0.13, 0.30, 0.16, (60, 10, 30), 0.2, lid, soft=0.03)
        face.oval(x - 0.02, EYE_Y + 0.09, 0.085, 0.034, WHITE, 0.34, soft=0.008)
        rim = [math.radians(a) for a in steps(205, 335)]
        face.line([(x + EYE_W / 2 * math.cos(a), EYE_Y + EYE_H / 2 * math.sin(a)) for a in rim], 0.036)
    face.flat_mouth()
    return face


def asleep(mouth):
    face = Face()
    face.lashes(0.042, y=EYE_Y - 0.045)
    if mouth == "smile":
        face.smile(0.08, 0.022, -0.135)
    else:
        face.oval(0, -0.145, 0.062, 0.066, INK)
    return face


# The order of the faces in the image: from the top left, row by row.
TILES = [smile, laugh, lambda: look(-1), lambda: look(1)]
TILES += [blink, worried, effort, cheer]
TILES += [bored, lambda: bored(-1), bored_blink, None]
TILES += [lambda: asleep("smile"), lambda: asleep("o"), None, None]


def shrink(image):
    """Scales down, weighting colours by their opacity, and spreads colours under the transparent parts, so that
    edges have no dark fringes."""
    colours = np.asarray(image, np.float64) / 255
    seen = colours[..., 3:]
    parts = np.concatenate([colours[..., :3] * seen, seen], 2)
    parts = parts.reshape(TILE, SHARPER, TILE, SHARPER, 4).mean((1, 3))
    alpha = parts[..., 3:]
    spread = parts.copy()
    for _ in range(40):
        near = sum(np.roll(spread, way, (0, 1)) for way in ((1, 0), (-1, 0), (0, 1), (0, -1))) / 4
        spread = np.where(spread[..., 3:] > 0.004, spread, near)
    parts = np.concatenate([spread[..., :3] / np.maximum(spread[..., 3:], 1e-6), alpha], 2)
    return Image.fromarray(np.rint(np.clip(parts, 0, 1) * 255).astype(np.uint8), "RGBA")


def main():
    sheet = Image.new("RGBA", (TILE * 4, TILE * 4))
    for i, draw in enumerate(TILES):
        if draw:
            sheet.paste(shrink(draw().image), (i % 4 * TILE, i // 4 * TILE))
    here = os.path.dirname(os.path.abspath(__file__))
    sheet.save(os.path.join(here, "../../content/pictures/faces.png"), optimize=True)


if __name__ == "__main__":
    main()
