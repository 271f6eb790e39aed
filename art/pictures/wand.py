"""Makes the small images of what a magic wand gives, from the images of these things: in colour, in grey for those
still to come, and in white for the play button."""
import pathlib
import sys

import numpy as np
from PIL import Image

SIZE = 144
THINGS = {"magnet": ("booster-magnet", 1), "gift": ("gift", 1), "gifts": ("gift", 2), "slot": ("booster-extra-space", 1)}


def drawn(picture, count):
    """Cuts an image to its outline and scales it. Several copies are placed one behind the other."""
    toy = picture.crop(picture.getbbox())
    room = SIZE - 8
    side = room if count == 1 else round(room * 0.74)
    scale = side / max(toy.size)
    toy = toy.resize([round(edge * scale) for edge in toy.size], Image.LANCZOS)
    made = Image.new("RGBA", (SIZE, SIZE))
    for i in range(count):
        step = 0 if count == 1 else (room - side) // 2 * (2 * i - 1)
        made.alpha_composite(toy, ((SIZE - toy.width) // 2 + step, (SIZE - toy.height) // 2 + step))
    return made


def toned(picture, dark, light):
    """Maps light and shade to the range between two greys."""
    pixels = np.asarray(picture).astype(float)
    shade = pixels[..., :3] @ [0.3, 0.59, 0.11] / 255
    seen = pixels[..., 3] > 128
    low, high = np.percentile(shade[seen], (3, 97))
    share = np.clip((shade - low) / (high - low), 0, 1)[..., None]
    pixels[..., :3] = np.array(dark) * (1 - share) + np.array(light) * share
    return Image.fromarray(pixels.astype(np.uint8))


folder = pathlib.Path(sys.argv[1])
for name, (thing, count) in THINGS.items():
    picture = drawn(Image.open(folder / f"{thing}.png").convert("RGBA"), count)
    picture.save(folder / f"wand-{name}.png")
    toned(picture, (150, 158, 186), (232, 236, 246)).save(folder / f"wand-{name}-off.png")
    toned(picture, (176, 206, 255), (255, 255, 255)).save(folder / f"wand-{name}-white.png")
