"""Makes a contact sheet of the finished images on blue and on cream, large and at 60 pixels."""
import sys
from pathlib import Path

from PIL import Image, ImageDraw

CELL, SMALL, COLUMNS = 200, 60, 4
GROUNDS = ((0x46, 0x86, 0xF2), (0xFF, 0xF4, 0xDF))


def fit(picture, size):
    scale = size / max(picture.size)
    premultiplied = picture.convert('RGBa')
    return premultiplied.resize([max(1, round(side * scale)) for side in picture.size], Image.LANCZOS).convert('RGBA')


def main(target, files):
    rows = -(-len(files) // COLUMNS)
    width = 2 * CELL + SMALL + 12
    sheet = Image.new('RGB', (COLUMNS * width, rows * (CELL + 18)), (40, 40, 40))
    draw = ImageDraw.Draw(sheet)
    for index, file in enumerate(files):
        picture = Image.open(file).convert('RGBA')
        left, top = index % COLUMNS * width, index // COLUMNS * (CELL + 18)
        draw.text((left + 4, top + 3), Path(file).stem, fill='white')
        for side, ground in enumerate(GROUNDS):
            tile = Image.new('RGBA', (CELL, CELL), ground)
            large = fit(picture, CELL)
            tile.alpha_composite(large, ((CELL - large.width) // 2, (CELL - large.height) // 2))
            sheet.paste(tile.convert('RGB'), (left + side * CELL, top + 18))
            tile = Image.new('RGBA', (SMALL, SMALL), ground)
            tile.alpha_composite(fit(picture, SMALL))
            sheet.paste(tile.convert('RGB'), (left + 2 * CELL, top + 18 + side * SMALL))
    sheet.save(target)


main(sys.argv[1], sys.argv[2:])
