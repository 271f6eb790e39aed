"""The background of the characters on the cards: rays, the horizon of their set, and the hill on which their
shadow falls."""
import math

import numpy as np
from PIL import Image, ImageDraw, ImageFilter

SIZE = (448, 504)
FINE = 3  # factor by which images are drawn larger, and then scaled down for smooth edges
GROUND = 0.80  # where the hill begins, as a fraction of the height from the top

# Colours of the light behind the head, of the corners, and of the hill.
SKIES = {
    "green": ("B9F2D0", "2FA57B", "5CCB93"), "blue": ("BFE0FF", "3B7FE8", "6FB2FF"), "orange": ("FFE3B4", "F08A3C", "FFB56B"),
    "teal": ("B5F3F0", "1F9FB5", "48CFC6"), "purple": ("E3CBFF", "6C48D0", "9266E6"), "pink": ("FFD3E2", "D9558F", "F08AB4"),
    "red": ("FFD0C2", "D94A58", "F27F78"), "gold": ("FFF3B8", "E8A01E", "FFCB54"), "night": ("9FB4FF", "2B2F86", "4A55B8"),
}


def rgb(colour):
    return tuple(int(colour[i:i + 2], 16) for i in (0, 2, 4))


def tower(pen, x, width, top, roof=True):
    pen.rectangle((x, top, x + width, 1), fill=255)
    if roof:
        pen.polygon([(x - width * 0.2, top), (x + width / 2, top - width * 1.3), (x + width * 1.2, top)], fill=255)
    else:
        for i in range(3):
            pen.rectangle((x + width * i * 0.4, top - 0.03, x + width * (i * 0.4 + 0.2), top), fill=255)


def castle(pen):
    for x, width, top, roof in ((-0.02, 0.16, 0.48, True), (0.16, 0.20, 0.62, False), (0.68, 0.18, 0.58, False), (0.84, 0.15, 0.44, True), (0.40, 0.12, 0.42, True)):
        tower(pen, x, width, top, roof)


def houses(pen):
    for x, width, top in ((-0.06, 0.26, 0.56), (0.22, 0.22, 0.64), (0.58, 0.22, 0.62), (0.80, 0.28, 0.52)):
        pen.rectangle((x, top, x + width, 1), fill=255)
        pen.polygon([(x - 0.04, top), (x + width / 2, top - 0.14), (x + width + 0.04, top)], fill=255)
        pen.rectangle((x + width * 0.7, top - 0.13, x + width * 0.82, top), fill=255)


def hills(pen):
    for x, y, radius in ((0.02, 0.96, 0.42), (0.52, 1.12, 0.46), (0.98, 0.98, 0.44)):
        pen.ellipse((x - radius, y - radius, x + radius, y + radius), fill=255)
    for x, top in ((0.10, 0.38), (0.20, 0.46), (0.86, 0.40), (0.94, 0.36)):
        pen.polygon([(x - 0.05, top + 0.20), (x, top), (x + 0.05, top + 0.20)], fill=255)


def stalls(pen):
    for x, top in ((-0.08, 0.50), (0.30, 0.58), (0.70, 0.50)):
        pen.rectangle((x + 0.03, top, x + 0.06, 1), fill=255)
        pen.rectangle((x + 0.32, top, x + 0.35, 1), fill=255)
        pen.rectangle((x, top, x + 0.38, top + 0.06), fill=255)
        for i in range(5):
            pen.ellipse((x + 0.076 * i, top + 0.02, x + 0.076 * (i + 1), top + 0.10), fill=255)
        pen.rectangle((x + 0.03, top + 0.24, x + 0.35, 1), fill=255)


def cave(pen):
    for x, length, width in ((0.02, 0.36, 0.16), (0.20, 0.20, 0.12), (0.38, 0.10, 0.10), (0.62, 0.13, 0.10), (0.80, 0.24, 0.14), (0.98, 0.40, 0.16)):
        pen.polygon([(x - width / 2, 0), (x, length), (x + width / 2, 0)], fill=255)
    for x, top in ((0.06, 0.56), (0.16, 0.66), (0.84, 0.64), (0.95, 0.52)):
        pen.polygon([(x - 0.06, 0.85), (x - 0.05, top + 0.06), (x, top), (x + 0.05, top + 0.06), (x + 0.06, 0.85)], fill=255)


def bunting(pen):
    for row, (left, right, sink) in enumerate(((0.02, 0.10, 0.10), (0.20, 0.16, 0.12))):
        for i in range(9):
            x = (i + 0.5) / 9
            y = left + (right - left) * x + sink * 4 * x * (1 - x)
            pen.polygon([(x - 0.045, y), (x + 0.045, y), (x, y + 0.10)], fill=255)
    for x, y, radius in ((0.08, 0.56, 0.09), (0.22, 0.68, 0.07), (0.90, 0.54, 0.09), (0.78, 0.68, 0.07)):
        pen.ellipse((x - radius, y - radius, x + radius, y + radius * 1.3), fill=255)


def spires(pen):
    for x, width, top in ((0.0, 0.12, 0.40), (0.14, 0.10, 0.54), (0.74, 0.10, 0.50), (0.87, 0.13, 0.36)):
        tower(pen, x, width, top)
    pen.ellipse((0.62, 0.07, 0.78, 0.07 + 0.16), fill=255)
    pen.ellipse((0.67, 0.05, 0.81, 0.05 + 0.14), fill=0)


def grandstand(pen):
    for x, top in ((0.02, 0.34), (0.20, 0.42), (0.72, 0.42), (0.90, 0.34)):
        pen.rectangle((x, top, x + 0.015, 1), fill=255)
        pen.polygon([(x + 0.015, top), (x + 0.13, top + 0.045), (x + 0.015, top + 0.09)], fill=255)
    for i in range(12):
        for row in range(2):
            x, y = 0.04 + i * 0.084 + row * 0.04, 0.66 + row * 0.07
            pen.ellipse((x - 0.032, y - 0.032, x + 0.032, y + 0.04), fill=255)
    pen.rectangle((0, 0.78, 1, 1), fill=255)


def palms(pen):
    for x, top, lean in ((0.10, 0.40, 0.06), (0.90, 0.36, -0.06), (0.76, 0.54, 0.04)):
        pen.line([(x, 0.9), (x + lean * 0.4, 0.65), (x + lean, top)], fill=255, width=0.022)
        for turn in range(-10, 191, 40):
            a = math.radians(turn)
            tip = (x + lean + 0.15 * math.cos(a), top - 0.09 * math.sin(a) + 0.045)
            pen.polygon([(x + lean, top - 0.015), (x + lean + 0.08 * math.cos(a), top - 0.10 * math.sin(a) - 0.02), tip, (x + lean, top + 0.015)], fill=255)


def firs(pen):
    for x, top, size in ((0.04, 0.34, 0.15), (0.20, 0.50, 0.11), (0.80, 0.48, 0.11), (0.95, 0.32, 0.15)):
        for row in range(3):
            y, half = top + row * size * 0.75, size * (0.45 + 0.22 * row)
            pen.polygon([(x - half, y + size), (x, y), (x + half, y + size)], fill=255)
    for x, y in ((0.12, 0.14), (0.34, 0.08), (0.30, 0.30), (0.62, 0.12), (0.72, 0.30), (0.88, 0.16), (0.50, 0.05)):
        pen.ellipse((x - 0.012, y - 0.012, x + 0.012, y + 0.012), fill=255)


def clouds(pen):
    for x, y, size in ((0.06, 0.30, 0.10), (0.88, 0.22, 0.11), (0.96, 0.58, 0.09), (0.02, 0.62, 0.08), (0.34, 0.10, 0.06)):
        for shift, lift, part in ((-1.1, 0.25, 0.75), (0, 0, 1), (1.1, 0.25, 0.75)):
            middle, radius = x + shift * size, size * part
            pen.ellipse((middle - radius, y + lift * size - radius, middle + radius, y + lift * size + radius), fill=255)


def reef(pen):
    for x, top in ((0.05, 0.42), (0.14, 0.56), (0.86, 0.52), (0.95, 0.38)):
        pen.line([(x + 0.025 * math.sin(i * 1.3), 0.9 - i * (0.9 - top) / 8) for i in range(9)], fill=255, width=0.04)
    for x, y, radius in ((0.22, 0.30, 0.04), (0.28, 0.18, 0.025), (0.12, 0.16, 0.03), (0.80, 0.24, 0.04), (0.74, 0.10, 0.025), (0.90, 0.14, 0.03)):
        pen.ellipse((x - radius, y - radius, x + radius, y + radius), fill=255)


def planets(pen):
    for x, y, radius in ((0.10, 0.22, 0.10), (0.90, 0.50, 0.08), (0.80, 0.12, 0.05), (0.08, 0.62, 0.04)):
        pen.ellipse((x - radius, y - radius, x + radius, y + radius), fill=255)
    pen.line([(-0.06, 0.28), (0.10, 0.23), (0.26, 0.16)], fill=255, width=0.018)


class Pen:
    """Draws with coordinates from 0 to 1, as fractions of the image's width and height."""

    def __init__(self, mask):
        self.mask, self.draw = mask, ImageDraw.Draw(mask)

    def _at(self, points):
        flat = [p for point in points for p in point] if isinstance(points[0], tuple) else points
        return [value * self.mask.size[i % 2] for i, value in enumerate(flat)]

    def rectangle(self, box, fill):
        self.draw.rectangle(self._at(box), fill=fill)

    def ellipse(self, box, fill):
        x0, y0, x1, y1 = self._at(box)
        middle, radius = (y0 + y1) / 2, (x1 - x0) / 2 * (box[3] - box[1]) / (box[2] - box[0])
        self.draw.ellipse((x0, middle - radius, x1, middle + radius), fill=fill)

    def polygon(self, points, fill):
        self.draw.polygon(self._at(points), fill=fill)

    def line(self, points, fill, width):
        self.draw.line(self._at(points), fill=fill, width=round(width * self.mask.width), joint="curve")


def sky(colours):
    """The sky with broad rays, brightest behind the head."""
    light, deep, _ = (np.array(rgb(c), float) for c in colours)
    width, height = SIZE
    x, y = np.meshgrid((np.arange(width) + 0.5) / width - 0.5, (np.arange(height) + 0.5) / height - 0.42)
    far = np.clip(np.hypot(x * 0.95, y) / 0.68, 0, 1)[..., None]
    ray = np.clip(np.sin(np.arctan2(y, x) * 8 + 0.4) * np.hypot(x, y) * width / 3 + 0.5, 0, 1)[..., None]
    ground = light * (1 - far ** 0.9) + deep * far ** 0.9
    return Image.fromarray(np.rint(ground + (255 - ground) * ray * 0.13).astype(np.uint8)).convert("RGBA")


def layer(colour, draw, strength, blur=0.0):
    mask = Image.new("L", [side * FINE for side in SIZE])
    draw(Pen(mask))
    mask = mask.resize(SIZE, Image.LANCZOS)
    if blur:
        mask = mask.filter(ImageFilter.GaussianBlur(blur))
    made = Image.new("RGBA", SIZE, (*rgb(colour), 0))
    made.putalpha(mask.point(lambda a: a * strength))
    return made


def hill(pen):
    pen.draw.ellipse(pen._at((-0.42, GROUND - 0.06, 1.42, GROUND + 0.66)), fill=255)


def shadow(figure, colour):
    """The character's shadow on the ground, which falls to the right and back."""
    alpha = figure.getchannel("A")
    flat = 0.20
    foot = SIZE[1] * (GROUND + 0.075)
    # A shear and a stretch: each point of the ground gets the pixel of the character whose shadow falls there.
    lying = alpha.transform(SIZE, Image.AFFINE, (1, 1.9, -1.9 * foot, 0, 1 / flat, foot - foot / flat), Image.BILINEAR)
    lying = Image.fromarray(np.where(np.arange(SIZE[1])[:, None] > foot, 0, np.asarray(lying)).astype(np.uint8))
    made = Image.new("RGBA", SIZE, (*[round(c * 0.45) for c in rgb(colour)], 0))
    near = Image.new("L", SIZE)
    ImageDraw.Draw(near).ellipse((SIZE[0] * 0.26, foot - 20, SIZE[0] * 0.80, foot + 18), fill=200)
    both = np.maximum(np.asarray(lying.filter(ImageFilter.GaussianBlur(4))) * 0.55, np.asarray(near.filter(ImageFilter.GaussianBlur(8))) * 0.75)
    made.putalpha(Image.fromarray(both.astype(np.uint8)))
    return made


def calmed(picture, reach=2, alike=0.05):
    """Removes noise but keeps edges: each pixel becomes the mean of the neighbours with a similar colour."""
    points = np.asarray(picture, np.float32) / 255
    total, weights = np.zeros_like(points), np.zeros(points.shape[:2] + (1,), np.float32)
    for dy in range(-reach, reach + 1):
        for dx in range(-reach, reach + 1):
            other = np.roll(points, (dy, dx), (0, 1))
            weight = np.exp(-((other - points) ** 2).sum(2, keepdims=True) / (2 * alike ** 2) - (dx * dx + dy * dy) / 6)
            total += other * weight
            weights += weight
    return Image.fromarray(np.rint(total / weights * 255).astype(np.uint8), "RGBA")


def behind(figure, colours, horizon):
    """Draws the whole card: the square image of the character on its background."""
    figure = calmed(figure).resize((SIZE[1], SIZE[1]), Image.LANCZOS)  # scaled up, if it is a draft
    left = (figure.width - SIZE[0]) // 2
    figure = figure.crop((left, 0, left + SIZE[0], SIZE[1]))
    colours = SKIES[colours]
    card = sky(colours)
    card.alpha_composite(layer("FFFFFF", horizon, 0.16, 0.8))
    card.alpha_composite(layer(colours[2], hill, 1))
    card.alpha_composite(shadow(figure, colours[1]))
    card.alpha_composite(figure)
    return card.convert("RGB")
