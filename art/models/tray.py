"""The tray, in which blocks wait for others of their colour.

Its slots are 1.06 apart, and every piece is centred on one. `tray-end` holds the left end slot or, turned by 180
degrees, the right one. `tray-middle` goes round each slot between them, `tray-slot` is the floor of every slot.
`tray-plus` lies on the slot that can be bought.
"""
import os
import sys

sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from floor import tile
from walls import LAND, MODELS, curve, toy

HALF = 0.53
MIDDLE = HALF + 0.14
RIM = [(-0.14, -0.05), (-0.14, 0.24), (-0.09, 0.37), (0, 0.41), (0.09, 0.37), (0.14, 0.24),
       (0.16, LAND - 0.02)]


def rim(path):
    return toy.paint(toy.sweep(path, RIM, 80),
                     lambda p: toy.mix("E58D48", "F2994B", (p.y - LAND) / 0.45),
                     gloss=0.5)


toy.clear()
front, back = [(HALF, MIDDLE), (-HALF, MIDDLE)], [(-HALF, -MIDDLE), (HALF, -MIDDLE)]
toy.save(f"{MODELS}/tray-middle.glb", toy.join(rim(front), rim(back)))

radius = 0.36
round_front = curve((-MIDDLE + radius, MIDDLE - radius), radius, 90, 180, 5)
round_back = curve((-MIDDLE + radius, -MIDDLE + radius), radius, 180, 270, 5)
toy.save(f"{MODELS}/tray-end.glb", rim([(HALF, MIDDLE, 180), *round_front, *round_back, (HALF, -MIDDLE, 0)]))

toy.save(f"{MODELS}/tray-slot.glb", tile("FBE6BE", "A8612F", 2 * HALF, 2 * HALF, gap=0.04, soft=0.03))

bars = [toy.soft_box(size, 0.055, 2) for size in ((0.46, 0.11, 0.16), (0.16, 0.11, 0.46))]
plus = toy.paint(toy.join(*bars), "52CF3A", gloss=0.8)
toy.save(f"{MODELS}/tray-plus.glb", toy.place(plus, (0, 0.06, 0)))
