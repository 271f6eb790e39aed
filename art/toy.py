"""Tools for objects that look like glossy toys: soft shapes, paint, light, a camera, model files.

Run inside Blender: `blender -b --python-exit-code 1 -P art/models/block.py`. A script finds this file with
    sys.path.append(os.path.join(os.path.dirname(__file__), ".."))

Coordinates are the game's: x goes right, y up, z towards the player, one unit is one cell of the board.
Colours are "RRGGBB" as a designer reads them. Gloss goes from 0 (grass) to 0.9 (gold).

    box = toy.paint(toy.soft_box((0.9, 0.86, 0.9), 0.2), "27A4FF", gloss=0.7)
    toy.save("content/models/box.glb", {"body": box})
    toy.studio(look_at=(0, 0.4, 0), width=1.6)
    toy.render("/tmp/box.png", 512)
"""
import json
import math
import struct

import bmesh
import bpy
import numpy as np
from mathutils import Matrix, Vector

# ---------------------------------------------------------------------------------------------- shapes


def clear():
    """An empty scene. Call it first: Blender starts with a cube, a lamp and a camera."""
    bpy.ops.wm.read_factory_settings(use_empty=True)


def shape(points, faces, sharp=50, name="shape"):
    """A mesh from points and faces. Edges that bend by more than `sharp` degrees stay hard."""
    mesh = bpy.data.meshes.new(name)
    mesh.from_pydata([tuple(p) for p in points], [], [tuple(f) for f in faces])
    return _finish(mesh, sharp)


def soft_box(size, radius, steps=2, middle=1, sharp=180):
    """A box with rounded edges. `steps` divides each half edge, `middle` the flat part between."""
    half = [s / 2 for s in size]
    radius = min(radius, *half)
    arc = [math.tan(math.radians(45 * i / steps)) * radius for i in range(1, steps + 1)]

    def lines(h):
        flat = h - radius
        between = [flat * (2 * i / middle - 1) for i in range(middle + 1)] if flat > 1e-6 else [0]
        return [-flat - a for a in reversed(arc)] + between + [flat + a for a in arc]

    points, faces = [], []
    for axis in range(3):
        u, v = (axis + 1) % 3, (axis + 2) % 3
        across, along = lines(half[u]), lines(half[v])
        for side in (-1, 1):
            start = len(points)
            for a in across:
                for b in along:
                    p = [0, 0, 0]
                    p[axis], p[u], p[v] = side * half[axis], a, b
                    core = [max(-(h - radius), min(h - radius, c)) for c, h in zip(p, half)]
                    out = Vector(p) - Vector(core)
                    points.append(Vector(core) + out.normalized() * radius)
            for i in range(len(across) - 1):
                for j in range(len(along) - 1):
                    k = start + i * len(along) + j
                    quad = (k, k + len(along), k + len(along) + 1, k + 1)
                    faces.append(quad if side > 0 else quad[::-1])
    return shape(points, faces, sharp)


def lathe(profile, sides=16, sharp=50, arc=360):
    """Turns a profile of (radius, height) round the upright axis. Going up, it faces outwards."""
    whole = arc == 360
    turns = sides if whole else sides + 1
    points, faces = [], []
    for r, y in profile:
        for i in range(turns):
            a = math.radians(arc * i / sides)
            points.append((r * math.sin(a), y, r * math.cos(a)))
    for row in range(len(profile) - 1):
        for i in range(sides):
            a, b = row * turns + i, row * turns + (i + 1) % turns
            faces.append((a, b, b + turns, a + turns))
    return shape(points, faces, sharp)


def turned(profile, sides=24, sharp=50):
    """Like `lathe`, but with a different profile for each direction: `profile(angle)` must always return the same
    number of points."""
    rows = [profile(2 * math.pi * i / sides) for i in range(sides)]
    points, faces, count = [], [], len(rows[0])
    for i, row in enumerate(rows):
        a = 2 * math.pi * i / sides
        points += [(r * math.sin(a), y, r * math.cos(a)) for r, y in row]
    for i in range(sides):
        here, there = i * count, (i + 1) % sides * count
        faces += [(here + k, there + k, there + k + 1, here + k + 1) for k in range(count - 1)]
    return shape(points, faces, sharp)


def tube(path, radius, sides=8, closed=False, flat=1, sharp=180):
    """A round bar along a path. `radius` is one or a list; `flat` below 1 presses it into a strap."""
    path = [Vector(p) for p in path]
    count = len(path)
    radii = radius if isinstance(radius, (list, tuple)) else [radius] * count
    ways = []
    for i in range(count):
        before = path[i - 1] if closed or i else path[i]
        after = path[(i + 1) % count] if closed or i < count - 1 else path[i]
        ways.append((after - before).normalized())
    side = ways[0].orthogonal().normalized()
    for axis in (Vector((0, 0, 1)), Vector((0, 1, 0)), Vector((1, 0, 0))):
        if all(abs((b - a).dot(axis)) < 1e-6 for a, b in zip(path, path[1:])):
            side = axis
            break
    points, faces = [], []

    def ring(centre, way, r):
        up = way.cross(side).normalized()
        for i in range(sides):
            a = 2 * math.pi * i / sides
            points.append(centre + side * (math.cos(a) * r * flat) + up * (math.sin(a) * r))

    rings = []
    if not closed:
        rings += [(path[0] - ways[0] * radii[0] * 0.6, ways[0], radii[0] * 0.62)]
    rings += list(zip(path, ways, radii))
    if not closed:
        rings += [(path[-1] + ways[-1] * radii[-1] * 0.6, ways[-1], radii[-1] * 0.62)]
    for centre, way, r in rings:
        side = (side - way * side.dot(way)).normalized()
        ring(centre, way, r)
    for row in range(len(rings) if closed else len(rings) - 1):
        for i in range(sides):
            a, b = row * sides + i, row * sides + (i + 1) % sides
            c, d = (b + sides) % len(points), (a + sides) % len(points)
            faces.append((a, b, c, d))
    if not closed:
        faces.append(tuple(reversed(range(sides))))
        faces.append(tuple(range(len(points) - sides, len(points))))
    return shape(points, faces, sharp)


def sweep(path, profile, sharp=50):
    """Carries a profile of (outwards, height) along a path (x, z) on the floor. Outwards is its left.

    A point on a curve names its heading in degrees as a third number. Then parallels stay true, and two
    pieces that meet end to end shine as one.
    """
    ways = []
    for i, (x, z, *heading) in enumerate(path):
        if heading:
            ways.append(Vector((math.cos(math.radians(heading[0])), math.sin(math.radians(heading[0])))))
        else:
            before, after = path[max(i - 1, 0)], path[min(i + 1, len(path) - 1)]
            ways.append(Vector((after[0] - before[0], after[1] - before[1])).normalized())
    points = [(x + way.y * out, height, z - way.x * out) for (x, z, *_), way in zip(path, ways)
              for out, height in profile]

    sides = [Vector(b) - Vector(a) for a, b in zip(profile, profile[1:])]

    def lean(way, corner, side):
        """The profile's own slope at a corner, soft unless the corner is sharp."""
        other = sides[max(corner - 1, 0) if corner == side else min(corner, len(sides) - 1)]
        soft = math.degrees(sides[side].angle(other)) < sharp
        slope = (sides[side] + other if soft else sides[side]).normalized()
        return Vector((-way.y * slope.y, slope.x, way.x * slope.y))

    faces, normals, row = [], [], len(profile)
    for i in range(len(path) - 1):
        for j in range(row - 1):
            a = i * row + j
            faces.append((a, a + row, a + row + 1, a + 1))
            here, next_ = ways[i], ways[i + 1]
            normals += [lean(here, j, j), lean(next_, j, j), lean(next_, j + 1, j), lean(here, j + 1, j)]
    thing = shape(points, faces, sharp)
    thing.modifiers.clear()
    thing.data.normals_split_custom_set(normals)
    return thing


def ball(radius, detail=2, at=(0, 0, 0)):
    """A ball; `detail` 1 has 20 triangles, 2 has 80, 3 has 320."""
    return blob([(*at, radius)], detail)


def blob(balls, detail=3, softness=0.12):
    """One smooth surface over several balls (x, y, z, radius). The first ball must touch all others."""
    build = bmesh.new()
    bmesh.ops.create_icosphere(build, subdivisions=detail, radius=1)
    centre = Vector(balls[0][:3])

    def inside(p):
        pulls = (math.exp((r - (p - Vector((x, y, z))).length) / (softness * r)) for x, y, z, r in balls)
        return sum(pulls) > 1

    for vertex in build.verts:
        way = vertex.co.normalized()
        near, far = 0.0, sum(b[3] for b in balls) * 2
        for _ in range(24):
            half = (near + far) / 2
            near, far = (half, far) if inside(centre + way * half) else (near, half)
        vertex.co = centre + way * near
    mesh = bpy.data.meshes.new("blob")
    build.to_mesh(mesh)
    build.free()
    return _finish(mesh, 180)


def plate(outlines, depth, bevel=0.02, steps=2, sharp=50):
    """A flat shape with soft edges, such as a star or an arrow, facing the player. Further outlines are holes."""
    curve = bpy.data.curves.new("plate", "CURVE")
    curve.dimensions, curve.fill_mode = "2D", "BOTH"
    curve.extrude, curve.bevel_depth, curve.bevel_resolution = depth / 2 - bevel, bevel, steps - 1
    curve.offset = -bevel
    for outline in outlines if isinstance(outlines[0][0], (list, tuple)) else [outlines]:
        line = curve.splines.new("POLY")
        line.points.add(len(outline) - 1)
        line.use_cyclic_u = True
        for point, (x, y) in zip(line.points, outline):
            point.co = (x, y, 0, 1)
    return _from_curve(curve, sharp)


def lettering(text, font_file, size, depth, bevel=0.02, steps=2, curves=12):
    """Thick soft letters that face the player, centred. `curves` divides each piece of a bow."""
    curve = bpy.data.curves.new("lettering", "FONT")
    curve.body, curve.size, curve.font = text, size, bpy.data.fonts.load(font_file)
    curve.resolution_u = curves
    curve.align_x, curve.align_y = "CENTER", "CENTER"
    curve.extrude, curve.bevel_depth, curve.bevel_resolution = depth / 2 - bevel, bevel, steps - 1
    return _from_curve(curve, 50)


def arc(centre, radius, start, end, steps):
    """Points (x, y) on an arc, in degrees counterclockwise."""
    angles = [math.radians(start + (end - start) * i / steps) for i in range(steps + 1)]
    return [(centre[0] + radius * math.cos(a), centre[1] + radius * math.sin(a)) for a in angles]


def star(radius, inner=0.55, tips=5, roundness=3):
    """The outline of a star with rounded tips, for `plate`."""
    corners = []
    for i in range(tips * 2):
        a, r = math.pi / 2 + math.pi * i / tips, radius * (1 if i % 2 == 0 else inner)
        corners.append(Vector((r * math.cos(a), r * math.sin(a))))
    return rounded(corners, radius * 0.22, roundness)


def rounded(corners, radius, steps=3):
    """An outline whose corners are rounded off over the length `radius`."""
    corners, outline = [Vector(c) for c in corners], []
    for i, corner in enumerate(corners):
        before, after = corners[i - 1] - corner, corners[(i + 1) % len(corners)] - corner
        cut = min(radius, before.length / 2, after.length / 2)
        a, b = corner + before.normalized() * cut, corner + after.normalized() * cut
        for s in range(steps + 1):
            t = s / steps
            outline.append(tuple(a * (1 - t) ** 2 + corner * (2 * t * (1 - t)) + b * t ** 2))
    return outline


# ------------------------------------------------------------------------------------ changing shapes


def bend(thing, rule):
    """Moves each point: `rule(point)` returns the new one."""
    for vertex in thing.data.vertices:
        vertex.co = rule(vertex.co.copy())
    thing.data.update()
    return thing


def place(thing, at=(0, 0, 0), turn=(0, 0, 0), scale=1):
    """Moves the mesh itself, not its pivot: scale, then turn by degrees round x, y and z, then move."""
    scales = scale if isinstance(scale, (list, tuple)) else (scale, scale, scale)
    matrix = Matrix.Translation(at)
    for axis, angle in zip("ZYX", reversed(turn)):
        matrix = matrix @ Matrix.Rotation(math.radians(angle), 4, axis)
    thing.data.transform(matrix @ Matrix.Diagonal((*scales, 1)))
    if scales[0] * scales[1] * scales[2] < 0:
        thing.data.flip_normals()
    thing.data.update()
    return thing


def copy(thing):
    twin = thing.copy()
    twin.data = thing.data.copy()
    bpy.context.collection.objects.link(twin)
    return twin


def join(*things):
    """One object from several, with the first one's pivot and way of shading: name a `sweep` first."""
    things = [t for t in things if t]
    if len(things) > 1:
        with bpy.context.temp_override(active_object=things[0], object=things[0], selected_objects=things,
                                       selected_editable_objects=things):
            bpy.ops.object.join()
    return things[0]


def soften(thing, detail=0.02, rounds=8):
    """Remeshes a thing into one smooth surface, for close-ups: it makes many triangles. Paint it afterwards."""
    thing.modifiers.clear()
    melt, smooth = thing.modifiers.new("melt", "REMESH"), thing.modifiers.new("smooth", "SMOOTH")
    melt.mode, melt.voxel_size, smooth.iterations = "VOXEL", detail, rounds
    mesh = bpy.data.meshes.new_from_object(thing.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    bpy.data.objects.remove(thing)
    return _finish(mesh, 180)


def cut(thing, keep):
    """Removes faces that are never visible: those for which `keep(centre, normal)` is false."""
    build = bmesh.new()
    build.from_mesh(thing.data)
    lost = [f for f in build.faces if not keep(f.calc_center_median(), f.normal)]
    bmesh.ops.delete(build, geom=lost, context="FACES")
    build.to_mesh(thing.data)
    build.free()
    return thing


# ---------------------------------------------------------------------------------------------- paint


def rgb(colour):
    """"FF8B22" as three numbers from 0 to 1."""
    if not isinstance(colour, str):
        return tuple(colour)
    return tuple(int(colour[i:i + 2], 16) / 255 for i in (0, 2, 4))


def mix(a, b, share):
    """A colour between two others."""
    share = max(0.0, min(1.0, share))
    return tuple(x + (y - x) * share for x, y in zip(rgb(a), rgb(b)))


def paint(thing, colour, gloss=None, own=None, face=None, where=None):
    """Colours a thing, or the faces for which `where(centre, normal)` is true.

    `colour` and `own` may be functions of the point. `own` is the fraction of the instance colour that replaces
    the paint, `face` is 1 where a face may be drawn on. Omitted values stay as they were.
    """
    mesh = thing.data
    colours, marks = mesh.color_attributes["colour"].data, mesh.uv_layers["marks"].data
    for polygon in mesh.polygons:
        if where and not where(polygon.center, polygon.normal):
            continue
        for corner in polygon.loop_indices:
            point = mesh.vertices[mesh.loops[corner].vertex_index].co
            wanted = rgb(colour(point) if callable(colour) else colour)
            old, mark = colours[corner].color, marks[corner].uv
            colours[corner].color = (*wanted, old[3] if gloss is None else gloss)
            share = own(point) if callable(own) else own
            marks[corner].uv = (mark[0] if own is None else share, mark[1] if face is None else face)
    return thing


def tint(thing, gloss=0.45, deep=0.2, light=0.2, where=None):
    """Draws a thing in the instance colour, darker at the bottom and lighter at the top."""
    heights = [vertex.co.y for vertex in thing.data.vertices]
    low, high = min(heights), max(heights)

    def up(p):
        return 2 * (p.y - low) / max(high - low, 1e-6) - 1

    return paint(thing, lambda p: "FFFFFF" if up(p) > 0 else "3C1450", gloss,
                 lambda p: 1 - (light * up(p) if up(p) > 0 else -deep * up(p)), where=where)


# --------------------------------------------------------------------------------------- the model file


def triangles(thing):
    thing.data.calc_loop_triangles()
    return len(thing.data.loop_triangles)


def save(file, parts):
    """Writes named parts, or one thing, as a .glb. A part turns round its object's `location`.

    The file holds the colours as painted, which Blender's own export would convert. TEXCOORD_0 is (own, face).
    """
    parts = parts if isinstance(parts, dict) else {"body": parts}
    binary, views, accessors, meshes, nodes = bytearray(), [], [], [], []

    def store(array, kind, code, target, **more):
        while len(binary) % 4:
            binary.append(0)
        views.append({"buffer": 0, "byteOffset": len(binary), "byteLength": array.nbytes, "target": target})
        binary.extend(array.tobytes())
        accessors.append({"bufferView": len(views) - 1, "componentType": code, "count": len(array),
                          "type": kind, **more})
        return len(accessors) - 1

    count = 0
    for name, thing in parts.items():
        points, normals, colours, marks, indices = _corners(thing)
        count += len(indices) // 3
        attributes = {
            "POSITION": store(points, "VEC3", 5126, 34962,
                              min=points.min(0).tolist(), max=points.max(0).tolist()),
            "NORMAL": store(normals, "VEC3", 5126, 34962),
            "COLOR_0": store(colours, "VEC4", 5121, 34962, normalized=True),
            "TEXCOORD_0": store(marks, "VEC2", 5126, 34962),
        }
        store(indices, "SCALAR", 5123, 34963)
        meshes.append({"name": name, "primitives": [
            {"attributes": attributes, "indices": len(accessors) - 1, "material": 0}]})
        node = {"name": name, "mesh": len(meshes) - 1}
        if thing.location.length > 0:
            node["translation"] = [round(c, 5) for c in thing.location]
        nodes.append(node)
    text = json.dumps({
        "asset": {"version": "2.0"},
        "scene": 0, "scenes": [{"nodes": list(range(len(nodes)))}], "nodes": nodes,
        "meshes": meshes, "materials": [{"name": "toy"}], "accessors": accessors, "bufferViews": views,
        "buffers": [{"byteLength": len(binary)}]}, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    binary += b"\0" * (-len(binary) % 4)
    with open(file, "wb") as out:
        out.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(binary)))
        out.write(struct.pack("<I4s", len(text), b"JSON") + text)
        out.write(struct.pack("<I4s", len(binary), b"BIN\0") + binary)
    print(f"MODEL {file.split('/')[-1]} {count}")


def load(file):
    """Returns the parts of a saved model file as (mesh, pivot), the first part first."""
    data = open(file, "rb").read()
    length = struct.unpack_from("<I", data, 12)[0]
    info, binary = json.loads(data[20:20 + length]), data[28 + length:]

    def read(index):
        accessor = info["accessors"][index]
        kind = {5126: "f4", 5121: "u1", 5123: "u2"}[accessor["componentType"]]
        width = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4}[accessor["type"]]
        start = info["bufferViews"][accessor["bufferView"]]["byteOffset"]
        return np.frombuffer(binary, kind, accessor["count"] * width, start).reshape(-1, width)

    parts = []
    for node in info["nodes"]:
        primitive = info["meshes"][node["mesh"]]["primitives"][0]
        channels = {key: read(index) for key, index in primitive["attributes"].items()}
        faces = read(primitive["indices"]).reshape(-1, 3)
        mesh = bpy.data.meshes.new("part")
        mesh.from_pydata(channels["POSITION"].tolist(), [], faces.tolist())
        corners = faces.reshape(-1)
        colours = mesh.color_attributes.new("colour", "FLOAT_COLOR", "CORNER")
        colours.data.foreach_set("color", (channels["COLOR_0"][corners] / 255).astype("f4").reshape(-1))
        mesh.uv_layers.new(name="marks").data.foreach_set("uv", channels["TEXCOORD_0"][corners].reshape(-1))
        mesh.use_auto_smooth = True
        mesh.polygons.foreach_set("use_smooth", [True] * len(faces))
        mesh.normals_split_custom_set([tuple(n) for n in channels["NORMAL"][corners]])
        parts.append((mesh, Vector(node.get("translation", (0, 0, 0)))))
    return parts


# ------------------------------------------------------------------------------------ rendering


def material(glass=0.0):
    """Shows the paint under Blender's light. `glass` above 0 lets that share of the light through."""
    name = f"toy {glass}"
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    nodes, link = made.node_tree.nodes, made.node_tree.links.new
    surface = nodes["Principled BSDF"]

    def node(kind, **values):
        new = nodes.new(kind)
        for key, value in values.items():
            setattr(new, key, value)
        return new

    painted = node("ShaderNodeAttribute", attribute_name="colour")
    marks = node("ShaderNodeSeparateXYZ")
    link(node("ShaderNodeUVMap", uv_map="marks").outputs[0], marks.inputs[0])
    blend = node("ShaderNodeMixRGB")
    link(marks.outputs["X"], blend.inputs["Fac"])
    link(painted.outputs["Color"], blend.inputs["Color1"])
    link(node("ShaderNodeObjectInfo").outputs["Color"], blend.inputs["Color2"])
    light = node("ShaderNodeGamma")
    light.inputs["Gamma"].default_value = 2.2
    link(blend.outputs[0], light.inputs["Color"])
    link(light.outputs[0], surface.inputs["Base Color"])
    rough = node("ShaderNodeMapRange")
    rough.inputs["To Min"].default_value, rough.inputs["To Max"].default_value = 0.95, 0.16
    link(painted.outputs["Alpha"], rough.inputs["Value"])
    link(rough.outputs[0], surface.inputs["Roughness"])
    link(painted.outputs["Alpha"], surface.inputs["Specular"])
    surface.inputs["Alpha"].default_value = 1 - glass
    return made


def studio(look_at=(0, 0.4, 0), width=2.0, pitch=35, side=0, lens=24, sun=(-0.5, 1, 0.6), shadow=False):
    """Adds a warm sun, light from the sky, a wide lamp for highlights, and a camera that sees `width` units
    across.

    `pitch` is the camera's angle downwards and `side` its angle to the right, in degrees. `shadow` adds a floor
    that only catches shadows.
    """
    scene = bpy.context.scene
    target = Vector(look_at)
    distance = width / 2 / math.tan(math.radians(lens / 2))
    up, round_ = math.radians(pitch), math.radians(side)
    way = Vector((math.cos(up) * math.sin(round_), math.sin(up), math.cos(up) * math.cos(round_)))
    camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    camera.data.angle = math.radians(lens)
    camera.data.clip_end, camera.data.sensor_fit = distance * 10, "HORIZONTAL"
    camera.matrix_world = _looking(target + way * distance, -way)
    scene.collection.objects.link(camera)
    scene.camera = camera

    lamp = bpy.data.objects.new("sun", bpy.data.lights.new("sun", "SUN"))
    lamp.data.energy, lamp.data.color, lamp.data.angle = 2.3, (1, 0.91, 0.73), math.radians(6)
    lamp.matrix_world = _looking(Vector(sun) * 50, -Vector(sun))
    scene.collection.objects.link(lamp)
    shine = bpy.data.objects.new("shine", bpy.data.lights.new("shine", "AREA"))
    shine.data.size, shine.data.energy = width * 1.2, 5 * width * width
    from_ = Vector((-0.9, 1.5, 0.9)) * width
    shine.matrix_world = _looking(target + from_, -from_)
    scene.collection.objects.link(shine)

    scene.world = bpy.data.worlds.new("sky")
    scene.world.use_nodes = True
    nodes, link = scene.world.node_tree.nodes, scene.world.node_tree.links.new
    height, sky = nodes.new("ShaderNodeSeparateXYZ"), nodes.new("ShaderNodeValToRGB")
    half = nodes.new("ShaderNodeMapRange")
    half.inputs["From Min"].default_value = -1
    link(nodes.new("ShaderNodeTexCoord").outputs["Generated"], height.inputs[0])
    link(height.outputs["Y"], half.inputs["Value"])
    link(half.outputs[0], sky.inputs["Fac"])
    sky.color_ramp.elements[0].color = (0.40, 0.31, 0.33, 1)
    sky.color_ramp.elements[1].color = (0.44, 0.53, 0.72, 1)
    link(sky.outputs["Color"], nodes["Background"].inputs["Color"])

    if shadow:
        floor = shape([(-50, 0, 50), (50, 0, 50), (50, 0, -50), (-50, 0, -50)], [(0, 1, 2, 3)])
        paint(floor, "FFFFFF", 0)
        floor.is_shadow_catcher = True


def render(file, size=512, samples=64, height=None):
    """Renders the scene on a transparent background."""
    scene = bpy.context.scene
    for thing in scene.objects:
        if thing.type == "MESH" and not thing.data.materials:
            thing.data.materials.append(material())
    scene.render.engine, scene.cycles.samples, scene.cycles.use_denoising = "CYCLES", samples, False
    scene.cycles.max_bounces, scene.render.threads_mode, scene.render.threads = 4, "FIXED", 4
    scene.render.film_transparent, scene.view_settings.view_transform = True, "Standard"
    scene.render.resolution_x, scene.render.resolution_y = size, height or size
    scene.render.image_settings.color_mode = "RGBA"
    scene.render.filepath = file
    bpy.ops.render.render(write_still=True)


# --------------------------------------------------------------------------------------------- private


def _finish(mesh, sharp):
    build = bmesh.new()
    build.from_mesh(mesh)
    bmesh.ops.remove_doubles(build, verts=build.verts, dist=1e-5)
    for face in build.faces:
        face.smooth = True
    for edge in build.edges:
        edge.smooth = len(edge.link_faces) < 2 or math.degrees(edge.calc_face_angle(0)) < sharp
    build.to_mesh(mesh)
    build.free()
    if "colour" not in mesh.color_attributes:
        mesh.color_attributes.new("colour", "FLOAT_COLOR", "CORNER")
        mesh.uv_layers.new(name="marks")
        for mark in mesh.uv_layers["marks"].data:
            mark.uv = (0, 0)
    mesh.use_auto_smooth, mesh.auto_smooth_angle = True, math.pi
    thing = bpy.data.objects.new(mesh.name, mesh)
    bpy.context.scene.collection.objects.link(thing)
    # Weight normals by face area, so that soft edges look smooth with few triangles.
    weigh = thing.modifiers.new("weigh", "WEIGHTED_NORMAL")
    weigh.keep_sharp, weigh.mode = True, "FACE_AREA_WITH_ANGLE"
    return thing


def _from_curve(curve, sharp):
    source = bpy.data.objects.new("curve", curve)
    bpy.context.scene.collection.objects.link(source)
    mesh = bpy.data.meshes.new_from_object(source.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    bpy.data.objects.remove(source)
    mesh.materials.clear()
    while mesh.uv_layers:
        mesh.uv_layers.remove(mesh.uv_layers[0])
    return _finish(mesh, sharp)


def _looking(from_, way):
    back = -Vector(way).normalized()
    right = Vector((0, 1, 0)).cross(back).normalized() if abs(back.y) < 0.9999 else Vector((1, 0, 0))
    matrix = Matrix((right, back.cross(right), back)).transposed().to_4x4()
    return Matrix.Translation(from_) @ matrix


def _corners(thing):
    """Returns points, normals, colours, marks and indices, without duplicate corners."""
    mesh = thing.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    mesh.calc_normals_split()
    mesh.calc_loop_triangles()

    def read(data, key, width):
        values = np.empty(len(data) * width, np.float32)
        data.foreach_get(key, values)
        return values.reshape(-1, width)

    points = read(mesh.vertices, "co", 3)[[loop.vertex_index for loop in mesh.loops]]
    normals = read(mesh.loops, "normal", 3)
    colours = np.rint(np.clip(read(mesh.color_attributes["colour"].data, "color", 4), 0, 1) * 255)
    marks = read(mesh.uv_layers["marks"].data, "uv", 2)
    table = np.hstack([points.round(5), normals.round(2), colours, marks.round(3)])
    corners = np.array([corner for t in mesh.loop_triangles for corner in t.loops])
    _, first, indices = np.unique(table[corners], axis=0, return_index=True, return_inverse=True)
    kept = corners[first]
    if len(kept) > 65535:
        raise ValueError(f"{thing.name} has too many corners for one mesh: {len(kept)}")
    return (points[kept], normals[kept], colours[kept].astype(np.uint8), marks[kept],
            indices.reshape(-1).astype(np.uint16))
