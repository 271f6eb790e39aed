"""Makes the other piggy banks from the images of the first one and of a coin, and the images for breaking them:
cracks, the open shell full of coins, a shard, and coins on the ground."""
import pathlib
import random
import sys

import numpy as np
from PIL import Image, ImageDraw

SIZE = 512
TWICE = 2  # masks are drawn at twice the size and scaled down, for smooth edges
HUES = {"purple": -53, "teal": -119}  # shift from pink; a full circle is 256
# The front of the broken shell, in an image 256 wide: its teeth stand between the eyes.
FRONT = [(20, 150), (34, 130), (46, 148), (54, 150), (70, 152), (88, 138), (100, 133), (114, 150), (124, 156), (146, 155),
         (166, 132), (180, 148), (196, 128), (216, 150)]
BACK = [(20, 128), (44, 108), (58, 120), (76, 98), (94, 114), (116, 96), (136, 113), (158, 97), (178, 116), (196, 108),
        (220, 128)]


def fitted(picture, size):
    return picture.resize((size, size), Image.LANCZOS)


def dyed(picture, turn):
    """Changes the hue of everything pink. Coins and eyes keep their colour."""
    hue, colour, light = (np.asarray(band).astype(int) for band in picture.convert("RGB").convert("HSV").split())
    pink = ((hue > 205) | (hue < 10)) & (colour > 12)
    hue = np.where(pink, (hue + turn) % 256, hue)
    made = Image.merge("HSV", [Image.fromarray(band.astype(np.uint8)) for band in (hue, colour, light)]).convert("RGB")
    made.putalpha(picture.getchannel("A"))
    return made


def below(line, size):
    """A mask of everything below a jagged line."""
    mask = Image.new("L", (size, size))
    scale = size / 256
    points = [(0, 256), (0, line[0][1]), *line, (256, line[-1][1]), (256, 256)]
    ImageDraw.Draw(mask).polygon([(x * scale, y * scale) for x, y in points], fill=255)
    return mask


def kept(picture, mask):
    alpha = np.asarray(picture.getchannel("A")).astype(int) * np.asarray(mask) // 255
    made = picture.copy()
    made.putalpha(Image.fromarray(alpha.astype(np.uint8)))
    return made


def body_alone(size):
    """The round body's outline, without ears, coin and feet."""
    mask, scale = Image.new("L", (size, size)), size / 256
    ImageDraw.Draw(mask).ellipse([33 * scale, 52 * scale, 207 * scale, 225 * scale], fill=255)
    return mask


def put(made, coin, at, width, flat, lean, shade=1.0):
    piece = coin.resize((round(width), max(1, round(width * flat))), Image.LANCZOS).rotate(lean, Image.BICUBIC, True)
    if shade < 1:
        red, green, blue, alpha = piece.split()
        piece = Image.merge("RGBA", [band.point(lambda value: int(value * shade)) for band in (red, green, blue)] + [alpha])
    made.alpha_composite(piece, (round(at[0] - piece.width / 2), round(at[1] - piece.height / 2)))


def opened(piggy, coin):
    size, dice = SIZE * TWICE, random.Random(4)
    scale = size / 256
    whole = fitted(piggy, size)
    wall = Image.new("RGBA", (size, size), (*shaded(piggy, 0.72), 255))
    wall.putalpha(body_alone(size))
    made = kept(wall, below(BACK, size))
    for index in range(64):
        row = index // 16
        across = dice.uniform(-1, 1)
        at = ((121 + across * (50 + 6 * row)) * scale, (103 + 13 * row + 14 * across * across) * scale)
        put(made, coin, at, 38 * scale, dice.uniform(0.45, 0.95), dice.uniform(-35, 35), 0.82 + 0.06 * row)
    made.alpha_composite(rim(piggy, size))
    made.alpha_composite(kept(whole, below(FRONT, size)))
    return fitted(made, SIZE)


def shaded(piggy, share):
    pixels = np.asarray(piggy.resize((256, 256)))
    return tuple(int(value * share) for value in pixels[190, 120, :3])


def rim(piggy, size):
    """The thickness of the broken shell: a lighter edge above its front."""
    edge = Image.new("RGBA", (size, size), (*[min(255, round(value * 1.0 + 60)) for value in shaded(piggy, 1)], 255))
    edge.putalpha(body_alone(size))
    return kept(edge, below([(x, y - 4) for x, y in FRONT], size))


def cracks():
    size = SIZE * TWICE
    made, scale = Image.new("RGBA", (size, size)), size / 256
    pen = ImageDraw.Draw(made)
    lines = [[(112, 68), (120, 84), (108, 96), (124, 108), (116, 120)], [(120, 84), (140, 92), (150, 84), (166, 98)],
             [(36, 128), (50, 140), (44, 156), (60, 168), (56, 184)], [(50, 140), (62, 136)],
             [(204, 124), (188, 138), (194, 152), (174, 164), (180, 180), (164, 192)], [(188, 138), (176, 130)],
             [(92, 216), (102, 200), (118, 208), (130, 194), (142, 204)]]
    for colour, width, down in (("#7A1D4C", 7, 1.2), ("#FFF6D8", 3.6, 0)):
        for line in lines:
            points = [(x * scale, (y + down) * scale) for x, y in line]
            pen.line(points, fill=colour, width=round(width * scale), joint="curve")
    return fitted(made, SIZE)


def within(share):
    return min(1, max(0, share))


def ground(coin):
    """Coins on the ground. There are none behind the piggy's feet, because the piggy's image lies over them."""
    size, dice = SIZE * TWICE, random.Random(8)
    made = Image.new("RGBA", (size, size // 2))
    places = [(x, y) for x, y in ((dice.uniform(-1, 1), dice.random()) for _ in range(170))
              if abs(x) + 0.3 * y < 1.05 and y > 0.62 - 0.62 * within((abs(x) - 0.45) / 0.3)]
    for x, y in sorted(places, key=lambda place: place[1]):
        at = (size * (0.5 + 0.43 * x), size * (0.17 + 0.20 * y))
        put(made, coin, at, size * 0.13, dice.uniform(0.40, 0.62), dice.uniform(-16, 16), 0.86 + 0.14 * y)
    for x, y, lean in ((0.15, 0.27, -8), (0.81, 0.29, 10), (0.47, 0.37, 4)):
        put(made, coin, (size * x, size * y), size * 0.14, 0.97, lean)
    return made.resize((SIZE, SIZE // 2), Image.LANCZOS)


def shard():
    made = Image.new("RGBA", (384, 384), (255, 255, 255, 0))
    pen = ImageDraw.Draw(made)
    pen.polygon([(50, 90), (170, 40), (250, 110), (340, 130), (270, 220), (300, 320), (150, 270)], fill="#D0D0D0")
    pen.polygon([(50, 78), (170, 28), (250, 98), (340, 118), (262, 200), (286, 292), (150, 246)], fill="white")
    return made.resize((96, 96), Image.LANCZOS)


def racing(piggy, flag):
    """A smaller piggy in front of a finish flag."""
    made = Image.new("RGBA", (SIZE, SIZE))
    banner = fitted(flag, round(SIZE * 0.72)).rotate(-14, Image.BICUBIC, True)
    made.alpha_composite(banner, (SIZE - banner.width, 0))
    made.alpha_composite(fitted(piggy, round(SIZE * 0.8)), (0, round(SIZE * 0.2)))
    return fitted(made, 256)


folder = pathlib.Path(sys.argv[1])
first, gold, flag = (Image.open(folder / f"{name}.png").convert("RGBA") for name in ("piggy", "coin", "flag"))
series = {"": first} | {f"-{name}": dyed(first, turn) for name, turn in HUES.items()}
for ending, picture in series.items():
    if ending:
        picture.save(folder / f"piggy{ending}.png", optimize=True)
    opened(picture, gold).save(folder / f"piggy{ending}-open.png", optimize=True)
for name, picture in {"piggy-cracks": cracks(), "piggy-coins": ground(gold), "shard": shard(), "piggy-race": racing(first, flag)}.items():
    picture.save(folder / f"{name}.png", optimize=True)
