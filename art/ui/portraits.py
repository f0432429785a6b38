"""Pictures of the models that players choose from: vehicles, pegs and outfits. Run by art/ui/build in Blender.

Each has the name of the model's template: CL_Outfit_Baker is ClassicWorld/Outfit/CL_Outfit_Baker.
"""
import fnmatch
import math
import pathlib
import re
import shutil
import sys

import bpy
from mathutils import Vector

ROOT = pathlib.Path(__file__).resolve().parents[2]
sys.path.insert(0, str(ROOT / "art" / "models"))
import look

SIZE = 384
WANTED = ("*Vehicle_*_*", "Peg_*", "*Outfit_*")
WORLDS = {"CL": "ClassicWorld"}


def model_of(template):
    found = re.search(r'"model": "models/(\w+)\.glb"', (ROOT / "content" / "templates" / f"{template}.json").read_text())
    return found and found[1]


def models_for(template):
    """Outfits are shown on the body that they fit."""
    if "Outfit" not in template:
        return [model_of(template)]
    gender = template.rsplit("_", 1)[1] if "Wedding" in template else "Blue"
    return [model_of(f"Peg_Body_{gender}"), model_of(template)]


def prepare():
    scene = bpy.context.scene
    scene.render.engine = "CYCLES"
    scene.cycles.samples = 64
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces = 2
    scene.render.film_transparent = True
    scene.render.resolution_x = scene.render.resolution_y = SIZE
    scene.view_settings.view_transform = "Standard"
    scene.world = bpy.data.worlds.new("sky")
    scene.world.use_nodes = True
    sky = scene.world.node_tree.nodes["Background"]
    sky.inputs[0].default_value, sky.inputs[1].default_value = (0.85, 0.92, 1, 1), 0.9
    sun = bpy.data.objects.new("sun", bpy.data.lights.new("sun", "SUN"))
    sun.data.energy, sun.data.angle, sun.data.color = 2.6, 0.2, (1, 0.95, 0.86)
    sun.rotation_euler = (math.radians(42), 0, math.radians(-20))
    scene.collection.objects.link(sun)
    camera = bpy.data.objects.new("camera", bpy.data.cameras.new("camera"))
    camera.data.type = "ORTHO"
    scene.collection.objects.link(camera)
    scene.camera = camera


def draw(template):
    roots, low, high = look.load([look.MODELS / f"{name}.glb" for name in models_for(template)])
    vehicle = "Vehicle" in template
    camera = bpy.context.scene.camera
    camera.rotation_euler = (math.pi / 2 - math.radians(20 if vehicle else 10), 0, math.radians(38 if vehicle else 18))
    view = camera.rotation_euler.to_matrix()
    corners = [o.matrix_world @ v.co for o in bpy.data.objects if o.type == "MESH" for v in o.data.vertices]
    seen = [view.transposed() @ corner for corner in corners]
    least, most = ([edge(p[i] for p in seen) for i in range(3)] for edge in (min, max))
    camera.location = view @ Vector(((least[0] + most[0]) / 2, (least[1] + most[1]) / 2, most[2] + 10))
    camera.data.ortho_scale = max(most[0] - least[0], most[1] - least[1]) * 1.05
    world, _, rest = template.partition("_")
    folders = [WORLDS[world], *rest.split("_")[:-1]] if world in WORLDS else template.split("_")[:-1]
    bpy.context.scene.render.filepath = str(ROOT / "content" / "pictures" / "/".join(folders) / f"{template}.png")
    bpy.ops.render.render(write_still=True)
    for thing in [o for o in bpy.data.objects if o.type not in ("LIGHT", "CAMERA")]:
        bpy.data.objects.remove(thing)


bpy.ops.object.select_all(action="SELECT")
bpy.ops.object.delete()
prepare()
for file in sorted((ROOT / "content" / "templates").glob("*.json")):
    if any(fnmatch.fnmatchcase(file.stem, pattern) for pattern in WANTED) and model_of(file.stem):
        draw(file.stem)

# Screens also ask for a kind of peg, whoever it is.
for kind, name in (("Body", "Blue"), ("Baby", "Baby"), ("Pet", "Puppy")):
    folder = ROOT / "content" / "pictures" / "Peg"
    shutil.copy(folder / kind / f"Peg_{kind}_{name}.png", folder / f"Peg_{kind}.png")
