"""Makes the slot machine's images for a spinning reel, blurred vertically.

/usr/bin/python3 reels.py FOLDER, after the images of `toys.py` have been made.
"""
import pathlib
import sys

import numpy as np
from PIL import Image

REACH = 17 / 256  # length of the blur up and down, as a fraction of the height

folder = pathlib.Path(sys.argv[1])
for name in ("slot-bricks", "slot-logs", "slot-paint", "slot-castle", "partner-token"):
    pixels = np.asarray(Image.open(folder / f"{name}.png").convert("RGBA").convert("RGBa"), np.float32)
    reach = round(len(pixels) * REACH)
    sums = np.cumsum(np.pad(pixels, ((reach + 1, reach), (0, 0), (0, 0))), 0)
    smeared = (sums[2 * reach:] - sums[:-2 * reach]) / (2 * reach)
    picture = Image.frombytes("RGBa", (pixels.shape[1], len(pixels)), np.rint(smeared[:len(pixels)]).astype(np.uint8).tobytes())
    picture.convert("RGBA").save(folder / f"{name}-blur.png", optimize=True)
