"""Renders a toy for the interface: it fills the image, on a transparent background, with even light and strong
colours.

The light on the board is warm and has shadows. An image on a button must be recognisable at 60 pixels, so three
soft lamps leave no dark side here, and shaded parts get a deeper tone of their own colour instead of grey.
"""
import math
import os
import tempfile

import bpy
import numpy as np
from mathutils import Matrix, Vector
from PIL import Image

FILL = 0.88


def material(face=None):
    """A material that shows a toy's paint. `face` is an image projected from the front, 0.9 wide, around the
    height 0.45."""
    made = bpy.data.materials.new("picture toy")
    made.use_nodes = True
    made.cycles.sample_as_light = False  # The glow is weak; sampling it as a lamp would cost time and add noise.
    nodes, link = made.node_tree.nodes, made.node_tree.links.new
    surface = nodes["Principled BSDF"]

    def maths(operation, *values):
        node = nodes.new("ShaderNodeMath")
        node.operation = operation
        for slot, value in zip(node.inputs, values):
            if isinstance(value, (int, float)):
                slot.default_value = value
            else:
                link(value, slot)
        return node.outputs[0]

    painted = nodes.new("ShaderNodeAttribute")
    painted.attribute_name = "colour"
    linear = nodes.new("ShaderNodeGamma")
    linear.inputs["Gamma"].default_value = 2.2
    link(drawn_on(nodes, link, painted, face) if face else painted.outputs["Color"], linear.inputs["Color"])
    link(linear.outputs[0], surface.inputs["Base Color"])

    # A deeper tone of the toy's own colour glows from below and at the edges, so that shaded parts are not grey.
    deep = nodes.new("ShaderNodeGamma")
    deep.inputs["Gamma"].default_value = 1.7
    link(linear.outputs[0], deep.inputs["Color"])
    link(deep.outputs[0], surface.inputs["Emission"])
    turned = nodes.new("ShaderNodeLayerWeight")
    turned.inputs["Blend"].default_value = 0.5
    edge = maths("MULTIPLY", maths("POWER", turned.outputs["Facing"], 3.0), 0.10)
    height = nodes.new("ShaderNodeSeparateXYZ")
    link(nodes.new("ShaderNodeNewGeometry").outputs["Normal"], height.inputs[0])
    below = maths("MULTIPLY_ADD", height.outputs["Y"], -0.14, 0.26)
    link(maths("ADD", edge, below), surface.inputs["Emission Strength"])

    rough = nodes.new("ShaderNodeMapRange")
    rough.inputs["To Min"].default_value, rough.inputs["To Max"].default_value = 0.75, 0.22
    link(painted.outputs["Alpha"], rough.inputs["Value"])
    link(rough.outputs[0], surface.inputs["Roughness"])
    link(maths("MULTIPLY", painted.outputs["Alpha"], 0.55), surface.inputs["Specular"])
    link(painted.outputs["Alpha"], surface.inputs["Clearcoat"])
    surface.inputs["Clearcoat Roughness"].default_value = 0.07
    return made


def drawn_on(nodes, link, painted, face):
    """Returns the paint's colour with the face drawn over it."""
    image = bpy.data.images.new("face", *face.size, alpha=True)
    image.colorspace_settings.name, image.alpha_mode = "Non-Color", "CHANNEL_PACKED"
    image.pixels.foreach_set((np.asarray(face, np.float32)[::-1] / 255).reshape(-1))
    kinds = ("TexCoord", "Mapping", "TexImage", "MixRGB")
    place, at, picture, over = (nodes.new(f"ShaderNode{kind}") for kind in kinds)
    at.inputs["Scale"].default_value = (1 / 0.9, 1 / 0.9, 1)
    at.inputs["Location"].default_value = (0.5, 0, 0)
    picture.image, picture.extension = image, "CLIP"
    link(place.outputs["Object"], at.inputs["Vector"])
    link(at.outputs["Vector"], picture.inputs["Vector"])
    link(picture.outputs["Alpha"], over.inputs["Fac"])
    link(painted.outputs["Color"], over.inputs["Color1"])
    link(picture.outputs["Color"], over.inputs["Color2"])
    return over.outputs[0]


def light():
    scene = bpy.context.scene

    def lamp(at, size, energy, colour):
        made = bpy.data.objects.new("lamp", bpy.data.lights.new("lamp", "AREA"))
        made.data.shape, made.data.size, made.data.size_y = "RECTANGLE", *size
        made.data.energy, made.data.color = energy, colour
        made.matrix_world = looking(Vector(at), -Vector(at))
        scene.collection.objects.link(made)

    lamp((-3.4, 5.2, 5.0), (2.2, 1.5), 420, (1, 0.95, 0.86))
    lamp((4.5, 1.5, 5.5), (4.0, 4.0), 120, (0.95, 0.95, 1))
    lamp((1.5, 5.5, -3.5), (5.0, 1.5), 170, (1, 1, 1))

    scene.world = bpy.data.worlds.new("room")
    scene.world.use_nodes = True
    nodes, link = scene.world.node_tree.nodes, scene.world.node_tree.links.new
    height, half, sky = (nodes.new(f"ShaderNode{kind}") for kind in ("SeparateXYZ", "MapRange", "ValToRGB"))
    half.inputs["From Min"].default_value = -1
    link(nodes.new("ShaderNodeTexCoord").outputs["Generated"], height.inputs[0])
    link(height.outputs["Y"], half.inputs["Value"])
    link(half.outputs[0], sky.inputs["Fac"])
    sky.color_ramp.elements[0].color = (0.34, 0.28, 0.32, 1)
    sky.color_ramp.elements[1].color = (0.52, 0.56, 0.66, 1)
    link(sky.outputs["Color"], nodes["Background"].inputs["Color"])


def looking(place, way):
    back = -way.normalized()
    right = Vector((0, 1, 0)).cross(back).normalized()
    return Matrix.Translation(place) @ Matrix((right, back.cross(right), back)).transposed().to_4x4()


def frame(pitch, side, window=None):
    """An orthographic camera, just as wide as the toy, or with a given window of (width, height of its middle)."""
    scene = bpy.context.scene
    up, round_ = math.radians(pitch), math.radians(side)
    way = Vector((math.cos(up) * math.sin(round_), math.sin(up), math.cos(up) * math.cos(round_)))
    view = looking(Vector(), -way)
    graph, inverse, seen = bpy.context.evaluated_depsgraph_get(), view.inverted(), []
    for thing in scene.objects:
        if thing.type == "MESH":
            mesh = thing.evaluated_get(graph).to_mesh()
            points = np.empty(len(mesh.vertices) * 3)
            mesh.vertices.foreach_get("co", points)
            turn = np.array(inverse @ thing.matrix_world)
            seen.append(points.reshape(-1, 3) @ turn[:3, :3].T + turn[:3, 3])
    seen = np.vstack(seen)
    least, most = seen.min(0), seen.max(0)
    camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    camera.data.type, camera.data.ortho_scale = "ORTHO", (most - least)[:2].max() / FILL
    middle = (least + most) / 2
    if window:
        camera.data.ortho_scale = window[0]
        middle = view.inverted() @ Vector((0, window[1], 0))
    camera.matrix_world = view @ Matrix.Translation((middle[0], middle[1], most[2] + 10))
    scene.collection.objects.link(camera)
    scene.camera = camera


def photograph(size, samples, pitch=10, side=0, window=None):
    """Renders the scene at double size and halves the image."""
    scene = bpy.context.scene
    toy = material()
    for thing in scene.objects:
        if thing.type == "MESH" and not thing.data.materials:
            thing.data.materials.append(toy)
    light()
    frame(pitch, side, window)
    scene.render.engine, scene.cycles.samples, scene.cycles.use_denoising = "CYCLES", samples, False
    scene.cycles.max_bounces, scene.cycles.sample_clamp_indirect = 4, 2
    scene.cycles.caustics_reflective = scene.cycles.caustics_refractive = False
    scene.render.threads_mode, scene.render.threads = "FIXED", 2
    scene.render.film_transparent, scene.view_settings.view_transform = True, "Standard"
    scene.render.resolution_x = scene.render.resolution_y = size * 2
    scene.render.image_settings.color_mode, scene.render.image_settings.color_depth = "RGBA", "16"
    with tempfile.TemporaryDirectory() as folder:
        scene.render.image_settings.file_format = "OPEN_EXR"
        scene.render.filepath = os.path.join(folder, "double.exr")
        bpy.ops.render.render(write_still=True)
        return shrink(scene.render.filepath, size)


def shrink(file, size):
    """Averages four pixels into one. The file's colours are premultiplied by alpha, so no edge turns dark."""
    image = bpy.data.images.load(file)
    pixels = np.empty(len(image.pixels), np.float32)
    image.pixels.foreach_get(pixels)
    pixels = pixels.reshape(size, 2, size, 2, 4)[::-1, ::-1]
    alpha = pixels[..., 3:]
    # Clamp highlights before averaging, so that their edges stay smooth.
    colour = np.minimum(pixels[..., :3], np.maximum(alpha, 1e-6)).mean((1, 3))
    alpha = alpha.mean((1, 3))
    colour = np.where(alpha > 0, colour / np.maximum(alpha, 1e-6), 0)
    colour = np.where(colour < 0.0031308, colour * 12.92, 1.055 * np.maximum(colour, 1e-6) ** (1 / 2.4) - 0.055)
    picture = np.dstack([colour, alpha])
    picture[alpha[..., 0] < 1 / 255] = 0
    return Image.fromarray(np.rint(np.clip(picture, 0, 1) * 255).astype(np.uint8), "RGBA")
