"""Soft shapes for the 3D images of the interface, rounder than those of the game's models."""
import math

import numpy as np
from mathutils import Vector

import toy


def even(outline, count=240):
    """Returns the same outline with evenly spaced points."""
    points = np.array(list(outline) + [outline[0]], float)
    along = np.concatenate([[0], np.cumsum(np.hypot(*np.diff(points, axis=0).T))])
    wanted = np.linspace(0, along[-1], count, endpoint=False)
    return np.column_stack([np.interp(wanted, along, points[:, axis]) for axis in (0, 1)])


def cushion(outline, height, fullness=2.4, rings=20, rounds=4):
    """A shape inflated like a balloon, facing the player. All of its outline must be visible from the middle."""
    outline = even(outline)
    count, points, faces = len(outline), [], []
    for side in (1, -1):
        start = len(points)
        for ring in range(1, rings + 1):
            share = math.sin(math.pi / 2 * ring / rings)
            z = side * height * max(0, 1 - share ** fullness) ** 0.5
            points += [(x * share, y * share, z) for x, y in outline]
        points.append((0, 0, side * height))
        for i in range(count):
            j = (i + 1) % count
            triangle = (len(points) - 1, start + i, start + j)
            faces.append(triangle if side > 0 else triangle[::-1])
            for ring in range(rings - 1):
                a, b = start + ring * count + i, start + ring * count + j
                quad = (a, a + count, b + count, b)
                faces.append(quad if side > 0 else quad[::-1])
    made = toy.shape(points, faces, 180)
    smooth = made.modifiers.new("smooth", "SMOOTH")
    smooth.iterations = rounds
    return made


def curve(corners, steps=8, closed=False):
    """A smooth line through all corners."""
    corners, line = [np.array(c, float) for c in corners], []
    count = len(corners)
    for i in range(count if closed else count - 1):
        if closed:
            a, b, c, d = (corners[(i + k) % count] for k in (-1, 0, 1, 2))
        else:
            a, b, c, d = (corners[min(max(i + k, 0), count - 1)] for k in (-1, 0, 1, 2))
        for t in np.arange(steps) / steps:
            line.append(tuple((2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t ** 2
                               + (3 * b - a - 3 * c + d) * t ** 3) / 2))
    return line if closed else line + [tuple(corners[-1])]


def hose(path, radius, flat=1.0, end=1.0):
    """A bar through all points of the path. `end` 1 gives round ends, less gives blunt ones with a soft rim."""
    path, rim = [Vector(p) for p in path], radius * end
    angles = [math.radians(a) for a in range(10, 90, 10)]
    caps = [(math.sin(a) * rim, radius - rim + math.cos(a) * rim) for a in angles]
    caps.append((rim, radius * 0.02))
    first, last = (path[0] - path[1]).normalized(), (path[-1] - path[-2]).normalized()
    points = [path[0] + first * out for out, _ in reversed(caps)] + path + [path[-1] + last * out for out, _ in caps]
    radii = [r for _, r in reversed(caps)] + [radius] * len(path) + [r for _, r in caps]
    return toy.tube(points, radii, 32, flat=flat)


def heart_shape(flat=0.72):
    """A heart of two drops that meet at the tip, inflated together."""
    turns, heights = 192, 96
    share = np.linspace(0, 1, 32)[:, None, None]
    x, y, radius = 0.475 * share, -0.66 + 0.98 * share, 0.19 + 0.36 * share ** 0.72
    turn = np.linspace(0, 2 * np.pi, turns, endpoint=False)
    tilt = np.linspace(0, np.pi, heights + 1)[1:-1, None]
    way = np.stack([np.sin(tilt) * np.sin(turn), np.sin(tilt) * np.cos(turn), np.cos(tilt) + 0 * turn])
    near, far = np.zeros(way.shape[1:]), np.full(way.shape[1:], 2.0)
    for _ in range(24):
        half = (near + far) / 2
        px, py, pz = way * half
        left, right = (np.min(np.sqrt((px - s * x) ** 2 + (py - y) ** 2 + pz ** 2) - radius, 0) for s in (1, -1))
        blend = np.maximum(0.18 - np.abs(left - right), 0) / 0.18
        inside = np.minimum(left, right) - blend ** 2 * 0.045 < 0
        near, far = np.where(inside, half, near), np.where(inside, far, half)
    points = [tuple(p) for p in (way * near).reshape(3, -1).T * (1, 1, flat)]
    rows, faces = heights - 1, []
    for row in range(rows - 1):
        for i in range(turns):
            a, b = row * turns + i, row * turns + (i + 1) % turns
            faces.append((a, a + turns, b + turns, b))
    faces.append(tuple(reversed(range(turns))))
    faces.append(tuple(range((rows - 1) * turns, rows * turns)))
    return toy.shape(points, [f[::-1] for f in faces], 180)


def puffy_star(radius, height):
    return cushion(toy.star(radius, 0.58, roundness=8), height, 2.0, rounds=10)


def smooth(t):
    t = min(max(t, 0), 1)
    return t * t * (3 - 2 * t)


def rectangle(width, height, radius, at=(0, 0)):
    x, y = width / 2, height / 2
    return [(px + at[0], py + at[1]) for px, py in toy.rounded([(-x, -y), (x, -y), (x, y), (-x, y)], radius, 8)]


def plus(size, thick, depth, radius=0.12, bevel=0.08):
    a, b = size / 2, thick / 2
    corners = [(-b, -a), (b, -a), (b, -b), (a, -b), (a, b), (b, b),
               (b, a), (-b, a), (-b, b), (-a, b), (-a, -b), (-b, -b)]
    return toy.plate(toy.rounded(corners, radius, 6), depth, bevel, 6)


def pillow(radius, height):
    """A round button with a soft rim that faces the player."""
    rim = [(radius * math.cos(a), height * math.sin(a)) for a in np.linspace(0, np.pi / 2, 12)]
    return toy.place(toy.lathe([(radius, -height)] + rim, 64, 180), turn=(90, 0, 0))
