"""The sweet band between two blocks that leave together: it runs along z and is as long as a cell."""
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")
GUM = "FFA3DC"

toy.clear()
band = toy.tube([(0, 0, z) for z in (-0.4, -0.25, -0.12, 0, 0.12, 0.25, 0.4)],
                [0.29, 0.28, 0.262, 0.255, 0.262, 0.28, 0.29], 12)
toy.place(band, scale=(1, 0.6, 1))
toy.save(f"{MODELS}/glue-band.glb", toy.paint(band, GUM, gloss=0.95))
toy.clear()
end = toy.place(toy.ball(0.295, 2), scale=(1, 0.62, 1))
toy.save(f"{MODELS}/glue-end.glb", toy.paint(end, GUM, gloss=0.95))
