"""The sweet band between two blocks that leave together: it runs along z and is as long as a cell."""
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
PINK = "FF8FD6"

toy.clear()
band = toy.tube([(0, 0, z) for z in (-0.85, -0.5, -0.2, 0, 0.2, 0.5, 0.85)],
                [0.26, 0.2, 0.15, 0.14, 0.15, 0.2, 0.26], 10)
toy.save(f"{MODELS}/glue-band.glb", toy.paint(band, PINK, gloss=0.95))
toy.clear()
end = toy.blob([(0, 0, 0, 0.3), (0.22, -0.06, 0.1, 0.17), (-0.2, -0.1, -0.1, 0.18), (0.05, -0.1, 0.24, 0.15)], 2)
toy.save(f"{MODELS}/glue-end.glb", toy.paint(end, PINK, gloss=0.95))
