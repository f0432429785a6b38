"""A tree of named parts and how it becomes a .glb file: smoothed normals, soft baked shade, x negated."""
import json
import math
import pathlib
import struct

from mathutils import Euler, Matrix, Vector
from mathutils.bvhtree import BVHTree

from .detail import Far, coarse
from .shape import Shape, join

OUT = pathlib.Path(__file__).parents[3] / "content" / "models"
RAYS = 40
# What is left of red, green and blue where no light of the sky arrives.
SHADE = {
    "palette": (0.50, 0.38, 0.47),
    "vehicle_mat": (0.7, 0.7, 0.7),
    "mountaintop_mat": (0.50, 0.38, 0.47),
    "cloud_mat": (0.72, 0.78, 0.92),
}
# What differs from a matt, opaque surface. Matt ones are cheap to draw.
MATERIALS = {
    "vehicle_mat": {"rough": 0.35},
    "mountaintop_mat": {"blend": True},
    "cloud_mat": {"unlit": True},
    "confetti_mat": {"sheet": True},
    "spotlight_mat": {"blend": True, "unlit": True, "sheet": True},
    "backdrop_mat": {"blend": True, "unlit": True, "sheet": True},
}


class Node:
    """A part with a name, a place under its parent, shapes of one material, and child parts."""

    def __init__(self, name, *content, at=(0, 0, 0), turn=(0, 0, 0), scale=(1, 1, 1), material="palette"):
        self.name, self.at, self.material, self.size = name, Vector(at), material, Vector(scale)
        self.rotation = Euler([math.radians(a) for a in turn], "ZXY").to_quaternion()
        self.shape = join(*[c for c in content if isinstance(c, Shape)])
        self.children = [c for c in content if isinstance(c, Node)]

    def matrix(self):
        return Matrix.LocRotScale(self.at, self.rotation, self.size)

    def walk(self, parent=Matrix()):
        here = parent @ self.matrix()
        yield self, here
        for child in self.children:
            yield from child.walk(here)


def save(name, root, shade=1.0, reach=None, grounded=True):
    """Writes content/models/<name>.glb, or <name>_far.glb where shapes are coarse. `shade` is the strength of the baked shade, `reach` how far a
    part darkens its neighbours; a grounded model is also shaded by the ground, and loses its underside."""
    name += "_far" if coarse() else ""
    parts = [(node, matrix) for node, matrix in root.walk()]
    if grounded:
        for node, matrix in parts:
            heights = [(matrix @ p).y for p in node.shape.points]
            node.shape.faces = [f for f in node.shape.faces if any(heights[i] > 0.002 for i in f.corners)]
    surroundings = _Surroundings(parts, reach, grounded) if shade > 0 else None
    file = _File()
    for node, matrix in parts:
        if node.shape.faces:
            file.mesh(node, _corners(node, matrix, surroundings, shade))
    OUT.mkdir(parents=True, exist_ok=True)
    (OUT / f"{name}.glb").write_bytes(file.bytes(root))
    print(f"{name}: {file.triangles} triangles, {(OUT / (name + '.glb')).stat().st_size // 1024} KB")


def near_and_far(make):
    """Runs what makes and saves models twice, the second time for their simpler far-away versions."""
    make()
    with Far():
        make()


def save_all(models, far=True, **options):
    """Saves models given by name as functions that answer their parts; with `far`, simpler versions too."""

    def make():
        for name, parts in models.items():
            save(name, Node(name, *parts()), **options)

    near_and_far(make) if far else make()


def _corners(node, matrix, surroundings, shade):
    """Yields each triangle as three (position, normal, colour) corners."""
    shape = node.shape
    areas, around = [], [[] for _ in shape.points]
    for number, face in enumerate(shape.faces):
        p = [shape.points[i] for i in face.corners]
        area = sum(((p[i] - p[0]).cross(p[i + 1] - p[0]) for i in range(1, len(p) - 1)), Vector()) / 2
        areas.append(area)
        for i in face.corners:
            around[i].append(number)
    tint = SHADE.get(node.material, (1, 1, 1))
    seen = {}
    for number, face in enumerate(shape.faces):
        if areas[number].length < 1e-9:
            continue
        flat = areas[number].normalized()
        limit = math.cos(math.radians(face.crease)) - 1e-4
        corners = []
        centre = sum((shape.points[i] for i in face.corners), Vector()) / len(face.corners)
        for i, colour in zip(face.corners, face.colours):
            normal = sum(
                (areas[n] for n in around[i] if areas[n].length > 1e-9 and areas[n].normalized().dot(flat) >= limit),
                Vector(),
            ).normalized()
            if surroundings and not face.lit:
                key = (i, tuple(round(c, 2) for c in normal))
                if key not in seen:
                    start = shape.points[i].lerp(centre, 0.06)
                    seen[key] = surroundings.light(
                        matrix @ start, (matrix.to_3x3().inverted().transposed() @ normal).normalized()
                    )
                light = 1 - (1 - seen[key]) * shade
                colour = tuple(c * (t + (1 - t) * light) for c, t in zip(colour, tint)) + tuple(colour[3:])
            corners.append((shape.points[i], normal, colour))
        for i in range(1, len(corners) - 1):
            yield corners[0], corners[i], corners[i + 1]


class _Surroundings:
    """Answers how much of the sky a point sees, with what stands near it in the way."""

    def __init__(self, parts, reach, grounded):
        points, faces = [], []
        for node, matrix in parts:
            first = len(points)
            points += [matrix @ p for p in node.shape.points]
            faces += [[i + first for i in f.corners] for f in node.shape.faces]
        size = max((max(p[a] for p in points) - min(p[a] for p in points)) for a in range(3)) if points else 1
        self.reach = reach or min(3.0, size * 0.3)
        self.grounded = grounded
        self.tree = BVHTree.FromPolygons(points, faces) if faces else None
        self.rays = []
        for k in range(RAYS):  # evenly spread, more of them near the normal
            up = math.sqrt(1 - (k + 0.5) / RAYS)
            out, angle = math.sqrt(1 - up * up), k * 2.399963
            self.rays.append(Vector((math.cos(angle) * out, math.sin(angle) * out, up)))

    def light(self, point, normal):
        side = normal.orthogonal().normalized()
        frame = Matrix((side, normal.cross(side), normal)).transposed()
        start = point + normal * 0.01
        hidden = 0
        for ray in self.rays:
            way = frame @ ray
            distance = self.tree.ray_cast(start, way, self.reach)[3] if self.tree else None
            if self.grounded and way.y < -1e-3:
                ground = max(0, start.y) / -way.y
                distance = ground if distance is None else min(distance, ground)
            if distance is not None and distance < self.reach:
                hidden += 1 - distance / self.reach
        return 1 - hidden / len(self.rays)


def _material(name):
    look = MATERIALS.get(name, {})
    material = {"name": name, "pbrMetallicRoughness": {"metallicFactor": 0, "roughnessFactor": look.get("rough", 1)}}
    if "blend" in look:
        material["alphaMode"] = "BLEND"
    if "sheet" in look:
        material["doubleSided"] = True
    if "unlit" in look:
        material["extensions"] = {"KHR_materials_unlit": {}}
    return material


class _File:
    def __init__(self):
        self.data, self.views, self.accessors, self.meshes, self.materials = bytearray(), [], [], [], []
        self.by_node, self.triangles = {}, 0

    def mesh(self, node, triangles):
        vertices, order = {}, []
        for triangle in triangles:
            for position, normal, colour in reversed(triangle):  # negating x turns every face inside out
                vertex = (
                    struct.pack("<3f", -position.x, position.y, position.z),
                    struct.pack("<3f", *(round(c, 3) for c in (-normal.x, normal.y, normal.z))),
                    struct.pack("<4H", *(round(max(0, min(1, c)) * 65535) for c in (*colour, 1)[:4])),
                )
                order.append(vertices.setdefault(vertex, len(vertices)))
        self.triangles += len(order) // 3
        positions = [struct.unpack("<3f", v[0]) for v in vertices]
        wide = len(vertices) > 65535
        attributes = {
            "POSITION": self._accessor(
                b"".join(v[0] for v in vertices),
                5126,
                "VEC3",
                len(vertices),
                34962,
                min=[min(c) for c in zip(*positions)],
                max=[max(c) for c in zip(*positions)],
            ),
            "NORMAL": self._accessor(b"".join(v[1] for v in vertices), 5126, "VEC3", len(vertices), 34962),
            "COLOR_0": self._accessor(
                b"".join(v[2] for v in vertices), 5123, "VEC4", len(vertices), 34962, normalized=True
            ),
        }
        indices = self._accessor(
            struct.pack(f"<{len(order)}{'I' if wide else 'H'}", *order),
            5125 if wide else 5123,
            "SCALAR",
            len(order),
            34963,
        )
        if node.material not in self.materials:
            self.materials.append(node.material)
        self.by_node[id(node)] = len(self.meshes)
        self.meshes.append(
            {
                "name": node.name,
                "primitives": [
                    {"attributes": attributes, "indices": indices, "material": self.materials.index(node.material)}
                ],
            }
        )

    def _accessor(self, data, component, kind, count, target, **more):
        self.views.append({"buffer": 0, "byteOffset": len(self.data), "byteLength": len(data), "target": target})
        self.data += data + bytes(-len(data) % 4)
        self.accessors.append(
            {"bufferView": len(self.views) - 1, "componentType": component, "type": kind, "count": count, **more}
        )
        return len(self.accessors) - 1

    def bytes(self, root):
        nodes = []

        def add(node):
            entry = {"name": node.name}
            index = len(nodes)
            nodes.append(entry)
            if node.at.length > 0:
                entry["translation"] = [round(c, 5) for c in (-node.at.x, node.at.y, node.at.z)]
            if abs(node.rotation.w) < 0.999999:
                q = node.rotation
                entry["rotation"] = [round(c, 6) for c in (q.x, -q.y, -q.z, q.w)]
            if node.size != Vector((1, 1, 1)):
                entry["scale"] = [round(c, 5) for c in node.size]
            if id(node) in self.by_node:
                entry["mesh"] = self.by_node[id(node)]
            if node.children:
                entry["children"] = [add(child) for child in node.children]
            return index

        add(root)
        text = {"asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": [0]}], "nodes": nodes}
        materials = [_material(name) for name in self.materials]
        if any("extensions" in m for m in materials):
            text["extensionsUsed"] = ["KHR_materials_unlit"]
        if self.meshes:
            text.update(
                meshes=self.meshes,
                materials=materials,
                accessors=self.accessors,
                bufferViews=self.views,
                buffers=[{"byteLength": len(self.data)}],
            )
        head = json.dumps(text, separators=(",", ":")).encode()
        head += b" " * (-len(head) % 4)
        chunks = struct.pack("<I4s", len(head), b"JSON") + head
        if self.data:
            chunks += struct.pack("<I4s", len(self.data), b"BIN\0") + self.data
        return struct.pack("<4sII", b"glTF", 2, 12 + len(chunks)) + chunks
