"""Makes the images of card packs in white, so that the game can tint them: the wrapper, its crimped strips, the
back of a card, and a star."""
import pathlib
import sys

import numpy as np
from PIL import Image

TWICE = 2


def grid(width, height):
    x = (np.arange(width * TWICE) + 0.5) / TWICE - width / 2
    y = height / 2 - (np.arange(height * TWICE) + 0.5) / TWICE
    return np.meshgrid(x, y)


def smooth(t):
    t = np.clip(t, 0, 1)
    return t * t * (3 - 2 * t)


def lit(height, sharp=60, gloss=0.55, steep=1.0):
    """Lights a relief from the upper left, with the gloss of foil."""
    slope_y, slope_x = np.gradient(height * steep * TWICE)
    normal = np.dstack([-slope_x, slope_y, np.ones_like(height)])
    normal /= np.linalg.norm(normal, axis=2, keepdims=True)
    sun, half = np.array((-0.42, 0.62, 0.66)), np.array((-0.24, 0.38, 0.89))
    shade = 0.60 + 0.40 * np.clip(normal @ (sun / np.linalg.norm(sun)), 0, 1) / 0.72
    return np.clip(shade, 0, 1.05), gloss * np.clip(normal @ (half / np.linalg.norm(half)), 0, 1) ** sharp


def save(colour, alpha, folder, name):
    size = (alpha.shape[1] // TWICE, alpha.shape[0] // TWICE)
    picture = np.dstack([np.clip(colour, 0, 1), np.clip(alpha, 0, 1)])
    made = Image.fromarray(np.rint(picture * 255).astype(np.uint8), "RGBA").convert("RGBa").resize(size, Image.LANCZOS)
    made.convert("RGBA").save(folder / f"{name}.png", optimize=True)


def body():
    """A foil pillow with folds that run from its corners."""
    x, y = grid(360, 380)
    u, v = np.abs(x) / 172, np.abs(y) / 182
    inside = np.clip(1 - u ** 7, 0, 1) * np.clip(1 - v ** 9, 0, 1)
    corner = np.hypot(1 - u, 1 - v)
    turn = np.arctan2(1 - v, 1 - u)
    folds = np.sin(turn * 15 + np.sign(x) * 0.7 + np.sign(y)) * np.exp(-corner * 4.2) * smooth(corner / 0.12)
    ripples = np.sin(x / 9 + np.sin(y / 34)) * np.exp(-(1 - v) * 7) * 0.45
    shade, shine = lit(30 * inside ** 0.42 + 4.2 * folds + 2.4 * ripples, 26, 0.5)
    edge = np.maximum(np.abs(x) - 170 + 3 * np.sin(y / 13), np.abs(y) - 182)
    sheen = 0.10 * smooth(1 - np.abs(x + 0.35 * y + 70) / 42)
    colour = np.repeat((0.94 * shade + shine + sheen)[..., None], 3, 2)
    return colour, 0.5 - edge


def strip(is_torn):
    """A crimped strip. Once it is torn off, its lower edge is ragged."""
    x, y = grid(368, 72)
    shade, shine = lit(3.4 * np.cos(x * np.pi / 7), 14, 0.35)
    teeth = np.abs((x / 11) % 2 - 1) * 9
    below = (-y - 24 - (9 - teeth if is_torn else 0)) if is_torn else -y - 31 + teeth * 0.25
    edge = np.maximum.reduce([np.abs(x) - 178, y - 31 + teeth * 0.35, below])
    return np.repeat((0.30 + 0.68 * shade + 0.6 * shine)[..., None], 3, 2), 0.5 - edge


def whitened(star):
    """Removes the colour and keeps light and shade."""
    pixels = np.asarray(star.convert("RGBA"), float) / 255
    shade = pixels[..., :3] @ [0.35, 0.55, 0.10]
    low, high = np.percentile(shade[pixels[..., 3] > 0.5], (2, 98))
    light = 0.80 + 0.26 * np.clip((shade - low) / (high - low), 0, 1)
    pixels[..., :3] = np.minimum(light, 1)[..., None]
    return Image.fromarray(np.rint(pixels * 255).astype(np.uint8), "RGBA").resize((128, 128), Image.LANCZOS)


if __name__ == "__main__":
    target = pathlib.Path(sys.argv[1])
    save(*body(), target, "pack-body")
    save(*strip(False), target, "pack-strip")
    save(*strip(True), target, "pack-strip-torn")
    whitened(Image.open(target / "star.png")).save(target / "star-white.png", optimize=True)
