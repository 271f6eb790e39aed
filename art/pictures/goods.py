"""What the shop sells, put together from the pictures of the game's toys; the flat signs are drawn here.

/usr/bin/python3 goods.py FOLDER, after the toys in it have been made.
"""
import math
import pathlib
import sys

from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageFont

HERE = pathlib.Path(__file__).parent
FONT = HERE / "../../content/fonts/Fredoka-SemiBold.ttf"
SIGNS = HERE / "../../content/fonts/MaterialIconsRound.ttf"
SIDE = 512
folder = pathlib.Path(sys.argv[1])


def toy(name):
    picture = Image.open(folder / f"{name}.png").convert("RGBA")
    return picture.crop(picture.getbbox())


def lay(ground, picture, x, y, width, turn=0.0):
    """The middle of its lower edge stands at x, y. A soft shadow lifts it off what is behind."""
    part = picture.resize((round(width), round(width * picture.height / picture.width)), Image.LANCZOS)
    if turn:
        part = part.rotate(turn, Image.BICUBIC, expand=True)
    place = (round(x - part.width / 2), round(y - part.height))
    shade = Image.new("L", ground.size)
    shade.paste(part.getchannel("A"), (place[0], place[1] + 8))
    shade = ImageChops.multiply(shade.filter(ImageFilter.GaussianBlur(9)), ground.getchannel("A"))
    dark = Image.new("RGBA", ground.size, (72, 22, 60, 0))
    dark.putalpha(shade.point(lambda a: a * 0.42))
    ground.alpha_composite(dark)
    layer = Image.new("RGBA", ground.size)
    layer.paste(part, place)
    ground.alpha_composite(layer)


def heap(*stacks):
    """Coins in stacks: (x, y, width), from the back to the front."""
    made = Image.new("RGBA", (SIDE, SIDE))
    for x, y, width in stacks:
        lay(made, toy("coins"), x, y, width)
    return made


def single_coins(ground, *places):
    for x, y, width, turn in places:
        lay(ground, toy("coin"), x, y, width, turn)


def many_stacks():
    made = heap((140, 330, 250), (370, 330, 250), (256, 450, 330))
    single_coins(made, (90, 450, 104, 12), (430, 452, 112, -16))
    return made


def chest():
    made = heap((120, 330, 230), (400, 330, 230))
    lay(made, toy("chest"), 256, 420, 380)
    lay(made, toy("coins"), 400, 474, 200)
    single_coins(made, (96, 462, 120, 14), (196, 478, 96, -10))
    return made


def two_chests():
    made = heap((110, 250, 230), (400, 250, 230), (256, 220, 250))
    lay(made, toy("chest"), 142, 380, 290)
    lay(made, toy("chest"), 368, 380, 290)
    lay(made, toy("coins"), 256, 470, 290)
    single_coins(made, (66, 470, 120, 14), (446, 474, 128, -12))
    return made


def starter():
    """A friend sits in the open gift, up to the waist in coins."""
    made = Image.new("RGBA", (SIDE, SIDE))
    box = toy("gift-open")
    lay(made, box, 256, 500, 360)
    top = 500 - 360 * box.height / box.width
    at = lambda x, y: (256 - 180 + x * 360 / 226, top + y * 360 / 226)
    lay(made, toy("block-blue"), 262, top + 92, 256)
    single_coins(made, (140, top + 112, 84, 10), (386, top + 100, 84, -12), (196, top + 146, 88, -8),
                 (330, top + 148, 86, 14), (262, top + 172, 92, 4))
    # The front of the box stands before them.
    front = Image.new("RGBA", made.size)
    front.paste(box.resize((360, round(360 * box.height / box.width)), Image.LANCZOS), (76, round(top)))
    mask = Image.new("L", made.size)
    corners = [at(-20, 40), at(13, 52), at(138, 87), at(214, 34), at(250, 22), (SIDE, SIDE), (0, SIDE)]
    ImageDraw.Draw(mask).polygon(corners, fill=255)
    front.putalpha(ImageChops.multiply(front.getchannel("A"), mask))
    made.alpha_composite(front)
    single_coins(made, (120, 504, 96, 12), (420, 500, 84, -18))
    return made


def medium():
    made = heap((190, 400, 290))
    lay(made, toy("block-orange"), 362, 462, 250)
    lay(made, toy("coins"), 150, 474, 210)
    single_coins(made, (262, 486, 92, -12))
    return made


def large():
    """The friend has climbed the chest."""
    made = heap((112, 400, 200), (402, 400, 200))
    lay(made, toy("chest"), 256, 450, 330)
    lay(made, toy("block-purple"), 262, 246, 226)
    lay(made, toy("coins"), 402, 490, 180)
    single_coins(made, (96, 480, 112, 14), (190, 494, 88, -10))
    return made


def extra_large():
    made = heap((112, 380, 200), (402, 380, 200))
    lay(made, toy("chest"), 256, 440, 300)
    lay(made, toy("block-yellow"), 262, 262, 190)
    lay(made, toy("hat-crown"), 266, 120, 132)
    lay(made, toy("block-blue"), 104, 480, 170)
    lay(made, toy("block-green"), 408, 480, 170)
    lay(made, toy("coins"), 256, 500, 190)
    return made


# ---------------------------------------------------------------------------------------------- flat signs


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


def bar(draw, start, end, width, colour):
    draw.line((*start, *end), colour, width)
    for x, y in (start, end):
        draw.ellipse((x - width / 2, y - width / 2, x + width / 2, y + width / 2), colour)


def written(made, text, font, size, place, colour, outline=0, edge=None):
    ImageDraw.Draw(made).text(place, text, colour, ImageFont.truetype(str(font), size), "mm", stroke_width=outline,
                              stroke_fill=edge)


def no_ads():
    made = Image.new("RGBA", (1024, 1024))
    plate(made, (70, 220, 954, 830), 130, (38, 92, 205), (34, 78, 184))
    plate(made, (70, 200, 954, 800), 130, (128, 190, 255), (62, 134, 245), (36, 73, 158), 18)
    plate(made, (140, 270, 884, 730), 70, (255, 255, 255), (222, 234, 255))
    written(made, "AD", FONT, 430, (512, 500), (43, 60, 154))
    draw = ImageDraw.Draw(made)
    bar(draw, (110, 190), (914, 840), 104, (150, 24, 50))
    bar(draw, (110, 178), (914, 828), 84, (244, 64, 82))
    bar(draw, (128, 166), (894, 786), 18, (255, 150, 158))
    return made.rotate(4, Image.BICUBIC)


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


PICTURES = {"coins-many": (many_stacks, 256), "coins-chest": (chest, 256), "coins-chests": (two_chests, 256),
            "pack-starter": (starter, 512), "pack-medium": (medium, 384), "pack-large": (large, 384),
            "pack-xlarge": (extra_large, 384), "no-ads": (no_ads, 256), "ticket": (ticket, 256),
            "heart-endless": (endless_heart, 256)}
for name, (build, size) in PICTURES.items():
    picture = build()
    # As large as it can be, with a clear rim.
    box = picture.getbbox()
    picture = picture.crop(box)
    room = size - 8
    scale = room / max(picture.size)
    picture = picture.convert("RGBa").resize([math.ceil(side * scale) for side in picture.size], Image.LANCZOS)
    ground = Image.new("RGBA", (size, size))
    picture = picture.convert("RGBA")
    ground.paste(picture, ((size - picture.width) // 2, (size - picture.height) // 2))
    ground.save(folder / f"{name}.png", optimize=True)
