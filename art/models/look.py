"""Renders models side by side: blender -b -P look.py -- picture.png [--turn 30] [--high 25] [--gap 1] name ...

Needs python3-numpy, for Blender's own .glb reader.
"""
import argparse
import fnmatch
import math
import pathlib
import sys

import bpy
import numpy
from mathutils import Matrix, Vector

numpy.bool = bool  # the reader in Blender 3.4 still uses the old name
MODELS = pathlib.Path(__file__).resolve().parents[2] / "content" / "models"


def arguments():
    parser = argparse.ArgumentParser()
    parser.add_argument("picture")
    parser.add_argument(
        "names",
        nargs="+",
        help="file names without ending; * and ? work, a+b shows both in one place, " "car@peg_0@peg_1 seats pegs",
    )
    parser.add_argument("--turn", type=float, default=30, help="degrees that the camera goes round to the side")
    parser.add_argument("--high", type=float, default=24, help="degrees that the camera looks down")
    parser.add_argument("--gap", type=float, default=1.0)
    parser.add_argument("--columns", type=int, default=0)
    parser.add_argument("--width", type=int, default=1100)
    parser.add_argument("--samples", type=int, default=20)
    parser.add_argument("--ground", default="0.36,0.58,0.18")
    return parser.parse_args(sys.argv[sys.argv.index("--") + 1 :])


def material(name, seen={}):
    if name not in seen:
        seen[name] = made = bpy.data.materials.new(name)
        made.use_nodes = True
        nodes, links = made.node_tree.nodes, made.node_tree.links
        shader = nodes["Principled BSDF"]
        shader.inputs["Roughness"].default_value = 0.55
        shader.inputs["Specular"].default_value = 0.25
        colours = nodes.new("ShaderNodeVertexColor")
        links.new(colours.outputs["Color"], shader.inputs["Base Color"])
        if name == "vehicle_mat":
            tint = nodes.new("ShaderNodeMixRGB")
            tint.blend_type, tint.inputs[0].default_value = "MULTIPLY", 1
            tint.inputs[2].default_value = (0.82, 0.07, 0.07, 1)
            links.new(colours.outputs["Color"], tint.inputs[1])
            links.new(tint.outputs["Color"], shader.inputs["Base Color"])
            shader.inputs["Roughness"].default_value = 0.3
        if name in ("spotlight_mat", "backdrop_mat"):
            links.new(colours.outputs["Alpha"], shader.inputs["Alpha"])
    return seen[name]


def load(paths, passengers=()):
    before = set(bpy.data.objects)
    for path in paths:
        bpy.ops.import_scene.gltf(filepath=str(path))
    for seat, name in enumerate(passengers, 1):
        around = set(bpy.data.objects)
        bpy.ops.import_scene.gltf(filepath=str(MODELS / f"{name}.glb"))
        place = next(o for o in around - before if o.name.startswith(f"p{seat}_locrot"))
        for o in set(bpy.data.objects) - around:
            o.parent = o.parent or place
    made = [o for o in bpy.data.objects if o not in before]
    bpy.context.view_layer.update()
    for o in made:
        if o.type == "MESH":
            for slot in o.material_slots:
                slot.material = material(slot.material.name.split(".")[0])
    points = [o.matrix_world @ Vector(c) for o in made if o.type == "MESH" for c in o.bound_box]
    roots = [o for o in made if o.parent is None]
    return roots, [min(p[i] for p in points) for i in range(3)], [max(p[i] for p in points) for i in range(3)]


def main():
    options = arguments()
    bpy.ops.object.select_all(action="SELECT")
    bpy.ops.object.delete()
    loaded = []
    for pattern in options.names:
        if "@" in pattern:
            car, *passengers = pattern.split("@")
            loaded.append(load([MODELS / f"{car}.glb"], passengers))
        elif "+" in pattern:
            loaded.append(load([MODELS / f"{name}.glb" for name in pattern.split("+")]))
        else:
            loaded += [load([p]) for p in sorted(MODELS.glob("*.glb")) if fnmatch.fnmatchcase(p.stem, pattern)]
    columns = options.columns or math.ceil(math.sqrt(len(loaded) * 1.6))
    y, corners = 0, []
    for start in range(0, len(loaded), columns):
        row = loaded[start : start + columns]
        x = -sum(high[0] - low[0] + options.gap for _, low, high in row) / 2
        for roots, low, high in row:
            place = Matrix.Translation((x - low[0] + options.gap / 2, y - low[1], 0))
            for root in roots:
                root.matrix_world = place @ root.matrix_world
            corners += [
                place @ Vector((a, b, c))
                for a in (low[0], high[0])
                for b in (low[1], high[1])
                for c in (low[2], high[2])
            ]
            x += high[0] - low[0] + options.gap
        following = loaded[start + columns : start + 2 * columns]
        if following:
            hidden = max(high[2] - low[2] for _, low, high in following) / math.tan(math.radians(max(options.high, 5)))
            y -= max(high[1] - low[1] for _, low, high in following) + options.gap + hidden

    scene = bpy.context.scene
    bpy.ops.mesh.primitive_plane_add(size=4000, location=(0, 0, min(0, min(c.z for c in corners)) - 0.001))
    ground = bpy.data.materials.new("ground")
    ground.use_nodes = True
    ground.node_tree.nodes["Principled BSDF"].inputs["Base Color"].default_value = [
        float(c) for c in options.ground.split(",")
    ] + [1]
    ground.node_tree.nodes["Principled BSDF"].inputs["Specular"].default_value = 0
    bpy.context.object.data.materials.append(ground)
    sun = bpy.data.objects.new("sun", bpy.data.lights.new("sun", "SUN"))
    sun.data.energy, sun.data.angle, sun.data.color = 3.2, 0.05, (1, 0.95, 0.85)
    sun.rotation_euler = (math.radians(48), 0, math.radians(-35))
    scene.collection.objects.link(sun)
    scene.world = bpy.data.worlds.new("sky")
    scene.world.use_nodes = True
    sky = scene.world.node_tree.nodes["Background"]
    sky.inputs[0].default_value, sky.inputs[1].default_value = (0.62, 0.8, 1, 1), 0.75

    turn, high = math.radians(options.turn), math.radians(options.high)
    camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    camera.data.type = "ORTHO"
    camera.rotation_euler = (math.pi / 2 - high, 0, turn)
    scene.collection.objects.link(camera)
    scene.camera = camera
    view = camera.rotation_euler.to_matrix()
    seen = [view.transposed() @ c for c in corners]
    low, top = [min(p[i] for p in seen) for i in range(3)], [max(p[i] for p in seen) for i in range(3)]
    wide, tall = (top[0] - low[0]) * 1.04, (top[1] - low[1]) * 1.06
    camera.location = view @ Vector(((low[0] + top[0]) / 2, (low[1] + top[1]) / 2, top[2] + 50))
    camera.data.clip_end = 3000
    camera.data.ortho_scale = max(wide, tall)
    scene.render.resolution_x = options.width
    scene.render.resolution_y = max(200, min(1400, round(options.width * tall / wide)))
    if tall > wide:
        scene.render.resolution_x = round(options.width * wide / tall)
        scene.render.resolution_y = options.width
    scene.render.engine = "CYCLES"
    scene.cycles.samples = options.samples
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces = 1
    scene.cycles.transparent_max_bounces = 8
    scene.view_settings.view_transform = "Standard"
    scene.render.filepath = str(pathlib.Path(options.picture).resolve())
    bpy.ops.render.render(write_still=True)


if __name__ == "__main__":
    main()
