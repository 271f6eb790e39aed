"""Draws the flat white images that the game tints: particles, rays and small symbols.

A shape is given by its distance field: the distance of each pixel to the edge, negative inside. So all edges are
equally smooth. Four pixels on each side stay transparent, because images that rotate need them.
"""
import functools
import os
import sys

import numpy as np
from PIL import Image

RIM = 4
NAVY = (0x22, 0x34, 0x7F)


def grid(width, height):
    """Returns the coordinates of all pixel centres, measured from the middle, y up."""
    x = np.arange(width) + 0.5 - width / 2
    y = height / 2 - np.arange(height) - 0.5
    return np.meshgrid(x, y)


def cover(distance, softness=1.0):
    return np.clip(0.5 - distance / softness, 0, 1)


def smooth(t):
    t = np.clip(t, 0, 1)
    return t * t * (3 - 2 * t)


def circle(x, y, radius):
    return np.hypot(x, y) - radius


def box(x, y, half_width, half_height, radius):
    outside_x = np.abs(x) - half_width + radius
    outside_y = np.abs(y) - half_height + radius
    outside = np.hypot(np.maximum(outside_x, 0), np.maximum(outside_y, 0))
    return outside + np.minimum(np.maximum(outside_x, outside_y), 0) - radius


def line(x, y, points):
    """Returns the distance to a polyline."""
    nearest = np.full(x.shape, np.inf)
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        dx, dy = bx - ax, by - ay
        t = np.clip(((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy), 0, 1)
        nearest = np.minimum(nearest, np.hypot(x - ax - t * dx, y - ay - t * dy))
    return nearest


def polygon(x, y, points):
    inside = np.zeros(x.shape, bool)
    for (ax, ay), (bx, by) in zip(points, points[1:] + points[:1]):
        crosses = (ay > y) != (by > y)
        with np.errstate(divide='ignore', invalid='ignore'):
            inside ^= crosses & (x < (bx - ax) * (y - ay) / (by - ay) + ax)
    distance = line(x, y, points + points[:1])
    return np.where(inside, -distance, distance)


def star_points(outer, inner, tips=5):
    angles = np.pi / 2 + np.arange(tips * 2) * np.pi / tips
    radii = np.where(np.arange(tips * 2) % 2 == 0, outer, inner)
    return list(zip(radii * np.cos(angles), radii * np.sin(angles)))


def melt(first, second, width):
    """The union of two shapes, blended smoothly where they meet."""
    near = np.clip(0.5 + 0.5 * (second - first) / width, 0, 1)
    return second + (first - second) * near - width * near * (1 - near)


def puff():
    x, y = grid(128, 128)
    distance = circle(x, y, 48)
    for turn, reach, radius in ((75, 23, 34), (142, 24, 32), (205, 25, 33), (265, 18, 36), (330, 24, 33), (18, 25, 32)):
        cx, cy = reach * np.cos(np.radians(turn)), reach * np.sin(np.radians(turn))
        distance = melt(distance, circle(x - cx, y - cy, radius), 6)
    # A little shade at the bottom gives it depth; the rest stays white for the tint.
    shade = smooth((-y - 2 + 0.35 * x) / 62)[..., None]
    return np.dstack([255 - shade * (46, 34, 16), 255 * smooth(0.5 - (distance + 7) / 13)])


def sparkle():
    x, y = grid(128, 128)
    reach = 64 - RIM - 1
    # A four-pointed star whose sides bend inwards, and a small glow around its middle.
    level = (np.abs(x) / reach) ** 0.52 + (np.abs(y) / reach) ** 0.52
    slope = np.hypot(*np.gradient(level)) + 1e-6
    shine = 0.35 * smooth(1 - np.hypot(x, y) / 34) ** 2
    return np.maximum(cover((level - 1) / slope, 1.4), shine)


def glow():
    x, y = grid(256, 256)
    t = np.clip(1 - np.hypot(x, y) / (128 - RIM), 0, 1)
    return smooth(t) ** 1.35


def ray():
    x, y = grid(96, 512)
    along = (y + 256 - RIM) / (512 - 2 * RIM)
    half_width = 7 + 33 * np.clip(along, 0, 1)
    across = smooth(1 - np.abs(x) / half_width)
    return across * smooth(along / 0.06) * smooth((1 - along) / 0.75)


def rays():
    x, y = grid(512, 512)
    radius, angle = np.hypot(x, y), np.arctan2(y, x)
    count = 12
    phase = (angle * count / (2 * np.pi)) % 1
    # The distance in pixels to the nearer side of the wedge makes its edge equally sharp everywhere.
    turn = 2 * np.pi / count
    edge = (0.25 - np.abs(phase - 0.5)) * turn * radius
    return cover(-edge, 1.6) * smooth((1 - radius / (256 - RIM)) / 0.8)


def clay():
    """A ball of clay, lit from above left, that takes any tint."""
    x, y = grid(128, 128)
    r = 64 - RIM - 1
    light = smooth(1 - np.hypot(x + 16, y - 20) / 92)
    shade = (0.84 + 0.16 * light)[..., None] * np.array([255, 252, 250])
    shine = smooth(1 - np.hypot(x + 20, y - 26) / 20)[..., None]
    return np.dstack([shade + (255 - shade) * 0.7 * shine, 255 * cover(circle(x, y, r))])


def vignette():
    """Darkened corners. The image is small because it has no details, and may reach its edges."""
    x, y = grid(96, 116)
    far = np.hypot(x / 56, y / 66)
    return 0.92 * smooth((far - 0.62) / 0.72) ** 1.2


def crumb():
    """A bit of earth, lit from above."""
    x, y = grid(64, 64)
    shape = melt(circle(x + 6, y - 3, 17), circle(x - 8, y + 4, 14), 8)
    light = smooth((y + 20) / 40)[..., None]
    return np.dstack([150 + 105 * light * np.ones(3), 255 * cover(shape)])


def confetti():
    x, y = grid(48, 72)
    return cover(box(x, y, 24 - RIM, 36 - RIM, 6))


def ring():
    x, y = grid(128, 128)
    return cover(np.abs(circle(x, y, 52)) - 7)


def dot():
    x, y = grid(64, 64)
    return cover(circle(x, y, 32 - RIM))


def star_small():
    x, y = grid(64, 64)
    return cover(polygon(x, y + 2, star_points(23.5, 13)) - 5)


def arrow():
    x, y = grid(128, 128)
    shaft = line(x, y, [(0, -42), (0, 38)])
    head = line(x, y, [(-36, 6), (0, 42), (36, 6)])
    return cover(np.minimum(shaft, head) - 14)


def sleep():
    """The letter Z over a sleeping block: white with a navy outline, so it is never tinted."""
    x, y = grid(64, 64)
    letter = line(x, y, [(-12, 14), (12, 14), (-12, -14), (12, -14)]) - 5
    white, outline = cover(letter), cover(letter - 7.5)
    colour = np.array(NAVY) + (255 - np.array(NAVY)) * white[..., None]
    return np.dstack([colour, outline * 255])


def glare():
    """A slanted streak of light that sweeps over a button, brightest in the middle."""
    x, y = grid(160, 256)
    across = np.abs(x - 0.22 * y)
    wide, thin = smooth(1 - across / 40), smooth(1 - np.abs(x - 0.22 * y - 30) / 9)
    return 0.75 * np.maximum(wide, 0.6 * thin) * smooth((128 - RIM - np.abs(y)) / 24)


def caret():
    """The tip of a speech bubble, pointing down. It has an outline except at the top, where it joins the bubble."""
    x, y = grid(128, 96)
    tip = polygon(x, y, [(-58, 62), (58, 62), (0, -30)]) - 8
    colour = np.array((0x2C, 0x4F, 0xB8)) + (255 - np.array((0x2C, 0x4F, 0xB8))) * cover(tip + 10)[..., None]
    return np.dstack([colour, 255 * cover(tip) * cover(y - 42)])


def gauge():
    """A ring with a gap of 30 % at the top, for circular progress bars. Screens show it upside down."""
    x, y = grid(192, 192)
    half_gap, radius = 0.155 * 2 * np.pi, 74
    ends = [np.hypot(x - side * radius * np.sin(half_gap), y - radius * np.cos(half_gap)) for side in (1, -1)]
    is_gap = np.abs(np.arctan2(x, y)) < half_gap
    return cover(np.where(is_gap, np.minimum(*ends), np.abs(np.hypot(x, y) - radius)) - 16)


def coloured(layers):
    """Paints shapes over one another. Each is (colour, coverage)."""
    colour, alpha = np.zeros(layers[0][1].shape + (3,)), np.zeros(layers[0][1].shape)
    for paint, shape in layers:
        whole = shape + alpha * (1 - shape)
        share = np.divide(shape, whole, out=np.zeros_like(whole), where=whole > 0)[..., None]
        colour, alpha = colour + (np.array(paint) - colour) * share, whole
    return np.dstack([colour, 255 * alpha])


def dial():
    """A semicircular dial from calm green to hot red. The needle turns round the middle of its lower edge."""
    x, y = grid(320, 180)
    y = y + 90 - RIM - 14
    inner, outer, gap = 78, 138, 0.055
    angle, radius = np.pi - np.arctan2(y, x), np.hypot(x, y)
    band = np.abs(radius - (inner + outer) / 2) - (outer - inner) / 2

    def below(margin):
        return np.maximum(band - margin, -y - margin)

    layers = [((0x3A, 0x10, 0x30), cover(below(11)))]
    for i, colour in enumerate(((0x6F, 0xD9, 0x43), (0xF7, 0xD0, 0x3C), (0xFF, 0xA5, 0x2E), (0xFF, 0x7A, 0x2E),
                                (0xF2, 0x3F, 0x3F))):
        middle = (i + 0.5) * np.pi / 5
        side = (np.abs(angle - middle) - np.pi / 10 + gap / 2) * radius
        part = np.maximum(band, side)
        light = np.clip((radius - inner) / (outer - inner), 0, 1)[..., None]
        layers.append((np.array(colour) + (255 - np.array(colour)) * 0.25 * smooth(light), cover(part)))
    return coloured(layers)


def dial_needle():
    """A needle that points up. It turns round the middle of its knob, which is the image's middle."""
    x, y = grid(72, 256)
    along = np.clip(y / 112, 0, 1)
    tip = np.hypot(x, y - np.clip(y, 0, 112)) - (11 - 7 * along)
    shape = np.minimum(tip, circle(x, y, 21))
    return coloured([((0x3A, 0x10, 0x30), cover(shape - 8)), ((255, 255, 255), cover(shape)),
                     ((0x3A, 0x10, 0x30), cover(circle(x, y, 8)))])


def wrench():
    """A wrench, for the tools of testers."""
    x, y = grid(128, 128)
    x, y = (x + y) / np.sqrt(2), (y - x) / np.sqrt(2)
    handle = line(x, y, [(0, -42), (0, 22)]) - 11
    mouth = line(x, y, [(0, 34), (0, 70)]) - 9
    shape = np.maximum(np.minimum(handle, circle(x, y - 28, 25)), -mouth)
    return coloured([(NAVY, cover(shape - 6)), ((255, 255, 255), cover(shape))])


def mood(tile, pale, deep):
    """A round face that shows how well a race goes. `tile` is the face's index, counted from the top left."""
    size = 144
    sheet = Image.open(os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../content/pictures/faces.png'))
    side = sheet.width // 4
    left, top = tile % 4 * side, tile // 4 * side
    face = sheet.crop((left, top, left + side, top + side)).resize((size, size), Image.LANCZOS)
    x, y = grid(size, size)
    edge, up = circle(x, y, size / 2 - RIM - 1), smooth((y + size / 2) / size)[..., None]
    skin = np.array(deep) + (np.array(pale) - np.array(deep)) * up
    disc = coloured([((255, 255, 255), cover(edge)), (skin, cover(edge + 8))])
    disc = Image.fromarray(np.round(disc).astype(np.uint8), 'RGBA')
    disc.alpha_composite(face, (0, 0))
    return np.asarray(disc).astype(float)


def roman(number):
    """A chapter's Roman numeral, white with a navy outline."""
    text = ''
    for value, letters in ((50, 'L'), (40, 'XL'), (10, 'X'), (9, 'IX'), (5, 'V'), (4, 'IV'), (1, 'I')):
        text += letters * (number // value)
        number %= value
    strokes = {'I': (0, [[(0, 28), (0, -28)]]), 'V': (40, [[(0, 28), (20, -28), (40, 28)]]),
               'X': (38, [[(0, 28), (38, -28)], [(0, -28), (38, 28)]]), 'L': (28, [[(0, 28), (0, -28), (28, -28)]])}
    between = 26
    width = sum(strokes[letter][0] for letter in text) + between * (len(text) - 1)
    x, y = grid(width + 48, 104)
    left, letters = -width / 2, np.full(x.shape, np.inf)
    for letter in text:
        for stroke in strokes[letter][1]:
            letters = np.minimum(letters, line(x - left, y, stroke) - 8)
        left += strokes[letter][0] + between
    white, outline = cover(letters), cover(letters - 9)
    colour = np.array(NAVY) + (255 - np.array(NAVY)) * white[..., None]
    return np.dstack([colour, outline * 255])


def save(name, alpha, folder):
    pixels = alpha if alpha.ndim == 3 else np.dstack([np.full(alpha.shape + (3,), 255.0), alpha * 255])
    rim = pixels[..., 3].copy()
    rim[RIM:-RIM, RIM:-RIM] = 0
    if rim.max() >= 0.5 and name != 'vignette':
        sys.exit(f'{name}: the image reaches into its transparent margin')
    Image.fromarray(np.round(pixels).astype(np.uint8), 'RGBA').save(f'{folder}/{name}.png', optimize=True)


PICTURES = {'puff': puff, 'sparkle': sparkle, 'glow': glow, 'ray': ray, 'rays': rays, 'confetti': confetti, 'clay': clay, 'crumb': crumb, 'vignette': vignette,
            'ring': ring, 'dot': dot, 'star-small': star_small, 'sleep': sleep, 'arrow': arrow, 'glare': glare, 'caret': caret,
            'gauge': gauge, 'dial': dial, 'dial-needle': dial_needle, 'wrench': wrench,
            'race-ahead': functools.partial(mood, 7, (0xA6, 0xF0, 0x70), (0x3F, 0xB8, 0x2E)),
            'race-behind': functools.partial(mood, 5, (0xFF, 0x9A, 0x8E), (0xE8, 0x3A, 0x4E)),
            **{f'UI_widget_infotag_chapter_{n}': functools.partial(roman, n) for n in range(1, 31)}}

if __name__ == '__main__':
    for name, draw in PICTURES.items():
        save(name, draw(), sys.argv[1])
