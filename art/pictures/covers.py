"""Draws the landscape behind each season's character, from the images of the season's sign: covers.py FOLDER."""
import math
import pathlib
import random
import sys

import numpy as np
from PIL import Image, ImageChops, ImageDraw, ImageFilter

WIDTH, HEIGHT, FINE = 1080, 620, 2
SHOWN = (720, 413)
SKY = ((0.0, "3B2A96"), (0.42, "6A3FBE"), (0.72, "C765B4"), (0.90, "FF9A7E"), (1.0, "FFC07A"))
FAR, NEAR, HILL, WINDOW = "6B47BC", "4B32A0", "5A3BC0", "FFD35C"


def rgb(colour):
    return tuple(int(colour[i:i + 2], 16) for i in (0, 2, 4))


def sky():
    steps, colours = [step for step, _ in SKY], np.array([rgb(colour) for _, colour in SKY], float)
    rows = np.stack([np.interp(np.linspace(0, 1, HEIGHT * FINE), steps, colours[:, i]) for i in range(3)], 1)
    return Image.fromarray(np.repeat(rows[:, None], WIDTH * FINE, 1).astype(np.uint8)).convert("RGBA")


def houses(picture, colour, ground, heights, chance, has_light):
    """A row of roofs in front of the evening sky."""
    draw, x = ImageDraw.Draw(picture), -30
    while x < WIDTH + 30:
        width, height = chance.randint(74, 128), chance.randint(*heights)
        top, roof = ground - height, width * chance.uniform(0.75, 1.35)
        box = [value * FINE for value in (x, top, x + width, ground + 60)]
        draw.rectangle(box, fill=rgb(colour))
        draw.polygon([(value[0] * FINE, value[1] * FINE) for value in
                      ((x - 12, top + 2), (x + width / 2, top - roof), (x + width + 12, top + 2))], fill=rgb(colour))
        if has_light:
            for column in range(2):
                left, up = x + width * (0.24 + 0.32 * column), top + 22 + 34 * chance.randint(0, 1)
                draw.rounded_rectangle([value * FINE for value in (left, up, left + 17, up + 25)], 7 * FINE, fill=rgb(WINDOW))
        x += width + chance.randint(-8, 34)


def glow(picture, x, y, radius, colour, strength):
    light = Image.new("L", picture.size)
    ImageDraw.Draw(light).ellipse([(x - radius) * FINE, (y - radius) * FINE, (x + radius) * FINE, (y + radius) * FINE], fill=strength)
    light = light.filter(ImageFilter.GaussianBlur(radius * FINE * 0.45))
    lamp = Image.merge("RGBA", [light.point(lambda a, part=part: a * part / 255) for part in rgb(colour)] + [light])
    picture.paste(ImageChops.screen(picture.convert("RGB"), lamp.convert("RGB")))


def lantern_season(folder):
    """A town at dusk, with lanterns on lines from roof to roof."""
    chance, picture = random.Random(4), sky()
    for _ in range(26):
        glow(picture, chance.randint(0, WIDTH), chance.randint(20, 330), chance.randint(5, 22), "FFE9A8", chance.randint(60, 130))
    houses(picture, FAR, 520, (40, 95), chance, False)
    houses(picture, NEAR, 545, (45, 105), chance, True)
    sign = Image.open(folder / "lantern.png").convert("RGBA")
    draw = ImageDraw.Draw(picture)
    for start, end, sag in (((-20, 60), (520, 20), 86), ((440, 10), (1110, 70), 96)):
        line = [(start[0] + (end[0] - start[0]) * t, start[1] + (end[1] - start[1]) * t + sag * math.sin(math.pi * t))
                for t in np.linspace(0, 1, 60)]
        draw.line([(x * FINE, y * FINE) for x, y in line], fill=rgb("3A2788"), width=4 * FINE)
        for step in range(6, 60, 11):
            x, y = line[step]
            size = round(chance.uniform(50, 74)) * FINE
            glow(picture, x, y + size / FINE * 0.5, 50, "FFB02A", 130)
            picture.alpha_composite(sign.resize((size, size), Image.LANCZOS), (max(0, int(x * FINE - size / 2)), int(y * FINE - 4)))
            draw = ImageDraw.Draw(picture)
    draw.ellipse([-500 * FINE, 520 * FINE, (WIDTH + 500) * FINE, 1200 * FINE], fill=rgb(HILL))
    return picture.convert("RGB").resize(SHOWN, Image.LANCZOS)


target = pathlib.Path(sys.argv[1])
lantern_season(target).save(target / "season-lantern.png", optimize=True)
