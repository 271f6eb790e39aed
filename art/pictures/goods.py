"""Icons for what the shop sells, drawn around the 3D images of `toys.py`.

/usr/bin/python3 goods.py FOLDER, after those images have been made.
"""
import math
import pathlib
import sys

from PIL import Image, ImageChops, ImageDraw, ImageFont

HERE = pathlib.Path(__file__).parent
SIGNS = HERE / "../../content/fonts/MaterialIconsRound.ttf"
folder = pathlib.Path(sys.argv[1])


def toy(name):
    picture = Image.open(folder / f"{name}.png").convert("RGBA")
    return picture.crop(picture.getbbox())


def blend(a, b, share):
    return tuple(round(x + (y - x) * share) for x, y in zip(a, b))


def plate(made, area, radius, top, bottom, edge=None, width=0):
    """A glossy plate, lighter at its top."""
    mask = Image.new("L", made.size)
    ImageDraw.Draw(mask).rounded_rectangle(area, radius, fill=255)
    if edge:
        made.paste(edge, (0, 0), mask)
        mask = Image.new("L", made.size)
        inner = (area[0] + width, area[1] + width, area[2] - width, area[3] - width)
        ImageDraw.Draw(mask).rounded_rectangle(inner, radius - width, fill=255)
    colours = Image.new("RGBA", (1, made.height))
    for y in range(made.height):
        share = min(max((y - area[1]) / (area[3] - area[1]), 0), 1)
        colours.putpixel((0, y), (*blend(top, bottom, share), 255))
    made.paste(colours.resize(made.size), (0, 0), mask)


def written(made, text, font, size, place, colour, outline=0, edge=None):
    ImageDraw.Draw(made).text(place, text, colour, ImageFont.truetype(str(font), size), "mm", stroke_width=outline,
                              stroke_fill=edge)


def ticket():
    made = Image.new("RGBA", (1024, 1024))
    plate(made, (50, 270, 974, 800), 90, (214, 126, 12), (200, 110, 10))
    plate(made, (50, 240, 974, 770), 90, (255, 222, 96), (255, 176, 32), (178, 100, 8), 18)
    plate(made, (280, 310, 910, 700), 60, (190, 120, 255), (142, 70, 235))
    star = toy("star").resize((320, 310), Image.LANCZOS)
    made.alpha_composite(star, (435, 340))
    hole = Image.new("L", made.size, 255)
    draw = ImageDraw.Draw(hole)
    for y in (240, 800):
        draw.ellipse((136, y - 62, 260, y + 62), fill=0)
    made.putalpha(ImageChops.multiply(made.getchannel("A"), hole))
    draw = ImageDraw.Draw(made)
    for i in range(4):
        draw.ellipse((180, 352 + i * 88, 216, 388 + i * 88), (255, 246, 212))
    return made.rotate(12, Image.BICUBIC)


def endless_heart():
    made = Image.new("RGBA", (1024, 1024))
    heart = toy("heart")
    heart = heart.resize((920, round(920 * heart.height / heart.width)), Image.LANCZOS)
    made.alpha_composite(heart, (52, (1024 - heart.height) // 2))
    written(made, "\ueb3d", SIGNS, 660, (512, 470), (255, 255, 255), 34, (34, 52, 127))
    return made


PICTURES = {"ticket": (ticket, 256), "heart-endless": (endless_heart, 256)}
for name, (build, size) in PICTURES.items():
    picture = build()
    # As large as possible with a transparent margin.
    box = picture.getbbox()
    picture = picture.crop(box)
    room = size - 8
    scale = room / max(picture.size)
    picture = picture.convert("RGBa").resize([math.ceil(side * scale) for side in picture.size], Image.LANCZOS)
    ground = Image.new("RGBA", (size, size))
    picture = picture.convert("RGBA")
    ground.paste(picture, ((size - picture.width) // 2, (size - picture.height) // 2))
    ground.save(folder / f"{name}.png", optimize=True)
