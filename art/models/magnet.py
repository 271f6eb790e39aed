"""The magnet that pulls blocks together: upright, facing the player, with its poles at the bottom. Its pivot is in
the middle."""
import os
import sys

sys.path.append(os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
import toy

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../../content/models")

toy.clear()
bow = [(0.32, -0.50, 0), (0.32, -0.24, 0), (0.32, -0.22, 0), (0.32, 0.1, 0),
       *[(x, y, 0) for x, y in toy.arc((0, 0.1), 0.32, 0, 180, 10)[1:-1]],
       (-0.32, 0.1, 0), (-0.32, -0.22, 0), (-0.32, -0.24, 0), (-0.32, -0.50, 0)]
magnet = toy.tube(bow, 0.155, 10)
toy.paint(magnet, "F4465A", gloss=0.85)
toy.paint(magnet, "F2F5FF", gloss=0.9, where=lambda centre, normal: centre.y < -0.23)
toy.save(f"{MODELS}/magnet.glb", magnet)
