#!/usr/bin/python3
"""Makes the fonts in content/fonts from npm's font packages and Debian's Noto fonts.

Needs python3-fonttools, woff2, npm, fonts-noto-cjk and fonts-noto-core. Takes about a minute.
"""
import os
import pathlib
import re
import shutil
import subprocess
import tempfile

from fontTools import merge, subset, ttLib

TARGET = pathlib.Path(__file__).resolve().parents[2] / "content/fonts"
NOTO = pathlib.Path("/usr/share/fonts")
CJK = NOTO / "opentype/noto/NotoSansCJK-Bold.ttc"
SIMPLIFIED_FACE = 2

# The date that is written into the fonts, so that a second run gives the same files.
os.environ["SOURCE_DATE_EPOCH"] = "1700000000"


def unpack(package, folder):
    subprocess.run(["npm", "pack", "--silent", package], cwd=folder, check=True, stdout=subprocess.DEVNULL)
    archive = next(folder.glob("*.tgz"))
    subprocess.run(["tar", "xzf", archive], cwd=folder, check=True)
    archive.unlink()
    return folder / "package"


def merged(files, target):
    """Merges the files into which a font's package divides it by script. For a character in several files, the
    first one wins."""
    with tempfile.TemporaryDirectory() as folder:
        pieces = []
        for number, file in enumerate(files):
            piece = f"{folder}/{number}.ttf"
            font = ttLib.TTFont(file)
            font.flavor = None
            font.save(piece)
            pieces.append(piece)
        options = merge.Options()
        options.drop_tables = ["vhea", "vmtx", "VORG", "DSIG", "meta"]
        font = merge.Merger(options).merge(pieces)
        trim(font)
        font.save(target)


def trim(font, codes=None):
    """Removes glyphs that no character uses, and the hints, which distance fields do not need."""
    options = subset.Options()
    options.hinting = False
    options.glyph_names = False
    options.notdef_outline = True
    options.layout_features += ["locl"]
    job = subset.Subsetter(options)
    job.populate(unicodes=codes or font.getBestCmap().keys())
    job.subset(font)


def package_font(package, pattern, target):
    with tempfile.TemporaryDirectory() as folder:
        root = unpack(package, pathlib.Path(folder))
        pieces = (root / "files").glob(pattern)
        # The package contains the Japanese characters twice: in one file without the rare ones, and in numbered files.
        files = sorted((p for p in pieces if "-japanese-" not in p.name), key=piece_order)
        merged(files, TARGET / target)
        shutil.copy(root / "LICENSE", TARGET / (pathlib.Path(target).stem + ".licence.txt"))


def piece_order(file):
    """Sorts the files of a font: Latin first, then the named scripts, then the numbered ones."""
    number = re.search(r"-(\d+)-\d+-normal", file.name)
    named = ["-latin-4", "-latin-6", "-latin-8", "-latin-ext-"]
    return (next((i for i, name in enumerate(named) if name in file.name), 9), int(number[1]) if number else 0)


def encodable(first, last, codec, accepts):
    for code in range(first, last):
        try:
            encoded = chr(code).encode(codec)
        except UnicodeEncodeError:
            continue
        if accepts(encoded):
            yield code


def common_cjk():
    """Returns the characters that Chinese and Korean texts and most names need. The phone's own font has the rest."""
    codes = set(range(0x20, 0x7F)) | set(range(0x2010, 0x2040)) | set(range(0x3000, 0x3100)) | set(range(0xFF00, 0xFFEF))
    codes |= {0xB7, 0x20A9, 0xFFE5, 0xFFE6} | set(range(0x3131, 0x3164))
    codes |= set(encodable(0x4E00, 0xA000, "gb2312", lambda b: True))
    codes |= set(encodable(0x4E00, 0xA000, "big5", lambda b: len(b) == 2 and b[0] < 0xC9))  # the common half of that encoding
    codes |= set(range(0xAC00, 0xD7A4))
    return codes


def cjk_font(target):
    options = subset.Options()
    options.font_number = SIMPLIFIED_FACE
    options.layout_features = ["locl", "ccmp", "calt", "kern", "palt"]
    options.hinting = False
    options.desubroutinize = False
    options.notdef_outline = True
    options.drop_tables += ["vhea", "vmtx", "VORG", "BASE"]
    font = subset.load_font(str(CJK), options)
    job = subset.Subsetter(options)
    job.populate(unicodes=common_cjk())
    job.subset(font)
    subset.save_font(font, str(TARGET / target), options)
    shutil.copy("/usr/share/doc/fonts-noto-cjk/copyright", TARGET / "NotoSansCJK.licence.txt")


def signs_font(target):
    """Currency signs, and Latin, Greek and Cyrillic letters that the round fonts lack."""
    font = ttLib.TTFont(NOTO / "truetype/noto/NotoSans-Bold.ttf")
    for table in ("GSUB", "GDEF"):
        del font[table]
    codes = [c for c in font.getBestCmap() if c < 0x530 or 0x1E00 <= c < 0x2190 or c in (0x2212, 0x25CC)]
    trim(font, codes)
    font.save(TARGET / target)


def noto_fonts():
    for name in ["NotoSansThai-Bold.ttf", "NotoSansArabic-Bold.ttf"]:
        shutil.copy(NOTO / "truetype/noto" / name, TARGET)
    shutil.copy("/usr/share/doc/fonts-noto-core/copyright", TARGET / "NotoSans.licence.txt")


if __name__ == "__main__":
    TARGET.mkdir(parents=True, exist_ok=True)
    package_font("@fontsource/fredoka@5.3.1", "fredoka-*-600-normal.woff2", "Fredoka-SemiBold.ttf")
    package_font("@fontsource/material-icons-round@5.3.0", "*-latin-400-normal.woff2", "MaterialIconsRound.ttf")
    package_font("@fontsource/noto-emoji@5.3.2", "noto-emoji-emoji-700-normal.woff2", "NotoEmoji-Bold.ttf")
    package_font("@fontsource/m-plus-rounded-1c@5.3.0", "*-800-normal.woff2", "MPlusRounded1c-ExtraBold.ttf")
    noto_fonts()
    signs_font("NotoSans-Signs.ttf")
    cjk_font("NotoSansCJK-Common.otf")
