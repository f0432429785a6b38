"""Painted meshes in the game's axes: x right, y up, z forward, metres.

A shape is made standing on y = 0 (round and free ones around the origin) and then placed with the
methods below, each of which changes the shape and returns it.
"""
import math

import bmesh
import bpy
from mathutils import Matrix, Vector
from mathutils.geometry import tessellate_polygon

from . import detail
from .colour import colour

FONT = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"
CREASE = 52


class Face:
    """Corners as point numbers, a colour for each corner, and the angle beyond which an edge looks sharp."""

    __slots__ = ("corners", "colours", "crease", "lit")

    def __init__(self, corners, colours=None, crease=CREASE, lit=False):
        self.corners = tuple(corners)
        self.colours = colours or [(1, 1, 1)] * len(self.corners)
        self.crease = crease
        self.lit = lit  # keeps its colour where others are shaded

    def copy(self, offset=0):
        return Face([i + offset for i in self.corners], list(self.colours), self.crease, self.lit)


class Shape:
    def __init__(self, points=(), faces=(), crease=CREASE):
        self.points = [Vector(p) for p in points]
        self.faces = [Face(f, crease=crease) for f in faces]

    def copy(self):
        other = Shape(self.points)
        other.faces = [f.copy() for f in self.faces]
        return other

    def move(self, x=0, y=0, z=0):
        offset = Vector((x, y, z))
        self.points = [p + offset for p in self.points]
        return self

    def turn(self, x=0, y=0, z=0):
        """Turns about the origin by degrees, about z first, then x, then y, each as the game turns things."""
        m = (
            Matrix.Rotation(math.radians(y), 3, "Y")
            @ Matrix.Rotation(math.radians(x), 3, "X")
            @ Matrix.Rotation(math.radians(z), 3, "Z")
        )
        self.points = [m @ p for p in self.points]
        return self

    def scale(self, x, y=None, z=None):
        y, z = (x if y is None else y), (x if z is None else z)
        self.points = [Vector((p.x * x, p.y * y, p.z * z)) for p in self.points]
        return self.inside_out() if x * y * z < 0 else self

    def mirrored(self):
        """The shape together with its mirror image on the other side of x = 0."""
        return join(self, self.copy().scale(-1, 1, 1))

    def warp(self, function):
        self.points = [Vector(function(p)) for p in self.points]
        return self

    def taper(self, x, z=None):
        """Narrows towards the top, down to these parts of the width and depth."""
        z = x if z is None else z
        low, high = self._span()
        return self.warp(
            lambda p: (
                p.x * (1 + (x - 1) * (p.y - low) / (high - low)),
                p.y,
                p.z * (1 + (z - 1) * (p.y - low) / (high - low)),
            )
        )

    def sharp(self, crease=20):
        for face in self.faces:
            face.crease = crease
        return self

    def glowing(self, name="glow"):
        for face in self.faces:
            face.lit = True
        return self.paint(name)

    def smooth(self):
        return self.sharp(180)

    def paint(self, name, top=None):
        """One colour, or a blend from the foot of the shape to its top."""
        below, above = colour(name), colour(top or name)
        low, high = self._span() if top else (0, 1)
        for face in self.faces:
            at = [(self.points[i].y - low) / (high - low) for i in face.corners]
            face.colours = (
                [tuple(a + (b - a) * t for a, b in zip(below, above)) for t in at]
                if top
                else [below] * len(face.corners)
            )
        return self

    def paint_where(self, name, test):
        """Repaints the faces whose centre passes the test."""
        for face in self.faces:
            centre = sum((self.points[i] for i in face.corners), Vector()) / len(face.corners)
            if test(centre):
                face.colours = [colour(name)] * len(face.corners)
        return self

    def without(self, test):
        """Leaves out the faces whose centre passes the test: what nobody will see."""
        self.faces = [
            f for f in self.faces if not test(sum((self.points[i] for i in f.corners), Vector()) / len(f.corners))
        ]
        return self

    def _span(self):
        heights = [p.y for p in self.points]
        return min(heights), max(max(heights), min(heights) + 1e-6)

    def inside_out(self):
        for face in self.faces:
            face.corners, face.colours = face.corners[::-1], face.colours[::-1]
        return self


def join(*shapes):
    whole = Shape()
    for shape in shapes:
        first = len(whole.points)
        whole.points += [p.copy() for p in shape.points]
        whole.faces += [f.copy(first) for f in shape.faces]
    return whole


def box(width, height, depth, r=None):
    """A box with softened edges, standing on the origin."""
    r = min(width, height, depth) * 0.18 if r is None else r
    x, y, z = width / 2, height, depth / 2
    if r <= 0 or detail.coarse():
        points = [(sx * x, sy * y, sz * z) for sx in (-1, 1) for sy in (0, 1) for sz in (-1, 1)]
        return Shape(points, [(0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)])
    points, at = [], {}
    for s in ((a, b, c) for a in (-1, 1) for b in (-1, 1) for c in (-1, 1)):
        for axis in range(3):
            p = [s[0] * (x - r), y / 2 + s[1] * (y / 2 - r), s[2] * (z - r)]
            p[axis] += s[axis] * r
            at[s, axis] = len(points)
            points.append(p)
    faces = []
    for axis in range(3):
        u, v = (axis + 1) % 3, (axis + 2) % 3
        for side in (-1, 1):
            ring = []
            for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                s = [0, 0, 0]
                s[axis], s[u], s[v] = side, a, b
                ring.append(at[tuple(s), axis])
            faces.append(ring if side > 0 else ring[::-1])
        for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
            ends = []
            for side in (-1, 1):
                s = [0, 0, 0]
                s[axis], s[u], s[v] = side, a, b
                ends.append((at[tuple(s), u], at[tuple(s), v]))
            edge = [ends[0][0], ends[0][1], ends[1][1], ends[1][0]]
            faces.append(edge if a * b > 0 else edge[::-1])
    for s in ((a, b, c) for a in (-1, 1) for b in (-1, 1) for c in (-1, 1)):
        corner = [at[s, 0], at[s, 1], at[s, 2]]
        faces.append(corner if s[0] * s[1] * s[2] > 0 else corner[::-1])
    return Shape(points, faces)


def lathe(profile, sides=12, crease=CREASE):
    """Turns a profile of (radius, height) about the y axis; it runs from the bottom to the top."""
    sides = max(5, round(sides * 0.6)) if detail.coarse() else sides
    points, rings = [], []
    for radius, height in profile:
        if radius < 1e-6:
            rings.append([len(points)] * sides)
            points.append((0, height, 0))
        else:
            rings.append(range(len(points), len(points) + sides))
            points += [
                (math.sin(math.tau * k / sides) * radius, height, math.cos(math.tau * k / sides) * radius)
                for k in range(sides)
            ]
    return _skin(points, rings, crease)


def loft(sections, crease=CREASE, ends=(True, True)):
    """A skin over rings of equally many points, each running the same way round; flat at the ends that are closed."""
    points = [p for ring in sections for p in ring]
    count = len(sections[0])
    rings = [range(k * count, (k + 1) * count) for k in range(len(sections))]
    return _skin(points, rings, crease, ends)


def _skin(points, rings, crease, ends=(True, True)):
    faces = []
    count = len(rings[0])
    for low, high in zip(rings, rings[1:]):
        for k in range(count):
            n = (k + 1) % count
            ring = [low[k], low[n], high[n], high[k]]
            corners = [c for i, c in enumerate(ring) if c != ring[i - 1]]
            if len(corners) > 2:
                faces.append(corners)
    for ring, turn, closed in ((rings[0], -1, ends[0]), (rings[-1], 1, ends[1])):
        if closed and len(set(ring)) > 2:
            faces.append(list(ring)[::turn])
    shape = Shape(points, faces, crease)
    return shape if _volume(shape) >= 0 else shape.inside_out()


def _volume(shape):
    total = 0
    for face in shape.faces:
        a = shape.points[face.corners[0]]
        for i in range(1, len(face.corners) - 1):
            total += a.dot(shape.points[face.corners[i]].cross(shape.points[face.corners[i + 1]]))
    return total


def rounded(outline, r, steps=2):
    """Rounds the corners of a flat outline; r is one radius, or one for each corner."""
    outline = [Vector(p) for p in outline]
    radii = r if isinstance(r, (list, tuple)) else [r] * len(outline)
    if detail.coarse():
        return [tuple(p) for p in outline]
    result = []
    for i, p in enumerate(outline):
        before, after = outline[i - 1] - p, outline[(i + 1) % len(outline)] - p
        cut = min(radii[i], before.length * 0.49, after.length * 0.49)
        if cut <= 1e-6:
            result.append(tuple(p))
            continue
        a, b = p + before.normalized() * cut, p + after.normalized() * cut
        result += [
            tuple(a * (1 - t) ** 2 + p * 2 * t * (1 - t) + b * t * t) for t in (k / steps for k in range(steps + 1))
        ]
    return result


def _inset(outline, r):
    result = []
    for i, p in enumerate(outline):
        a, b = (p - outline[i - 1]).normalized(), (outline[(i + 1) % len(outline)] - p).normalized()
        na, nb = Vector((-a.y, a.x)), Vector((-b.y, b.x))
        result.append(p + (na + nb) * (r / max(0.35, 1 + na.dot(nb))))
    return result


def prism(outline, depth, r=0.08, crease=CREASE):
    """A flat outline in x and y made `depth` thick along z, centred, with softened rims."""
    outline = [Vector(p) for p in outline]
    if sum(a.x * b.y - b.x * a.y for a, b in zip(outline, outline[1:] + outline[:1])) < 0:
        outline.reverse()
    r = 0 if detail.coarse() else min(r, depth / 2)
    half, count = depth / 2, len(outline)
    if r > 0:
        inner = _inset(outline, r)
        rings = [(inner, half), (outline, half - r), (outline, r - half), (inner, -half)]
    else:
        rings = [(outline, half), (outline, -half)]
    points = [(p.x, p.y, z) for ring, z in rings for p in ring]
    faces = []
    for k in range(len(rings) - 1):
        for i in range(count):
            n = (i + 1) % count
            faces.append((k * count + i, (k + 1) * count + i, (k + 1) * count + n, k * count + n))
    last = (len(rings) - 1) * count
    for a, b, c in tessellate_polygon([[Vector((p.x, p.y, 0)) for p in rings[0][0]]]):
        q = [rings[0][0][i] for i in (a, b, c)]
        if (q[1] - q[0]).cross(q[2] - q[0]) < 0:
            b, c = c, b
        faces += [(a, b, c), (last + c, last + b, last + a)]
    return Shape(points, faces, crease)


def star(r, thick, points=5, inner=0.5):
    """A star that faces +z, around the origin."""
    radii = [r * (inner if k % 2 else 1) for k in range(points * 2)]
    return prism(
        [(math.sin(math.pi * k / points) * a, math.cos(math.pi * k / points) * a) for k, a in enumerate(radii)],
        thick,
        thick * 0.35,
    )


def heart(r, thick):
    """A heart that faces +z, around the origin."""
    return prism(
        [
            (
                math.sin(t) ** 3 * r,
                (13 * math.cos(t) - 5 * math.cos(2 * t) - 2 * math.cos(3 * t) - math.cos(4 * t)) * r / 16,
            )
            for t in (math.tau * k / 18 for k in range(18))
        ],
        thick,
        thick * 0.3,
    )


def ball(r, rings=2, squash=1):
    """A sphere around the origin: rings 1 is a pebble of 20 faces, 2 has 80, 3 has 320."""
    mesh = bmesh.new()
    bmesh.ops.create_icosphere(mesh, subdivisions=max(1, rings - 1) if detail.coarse() else rings, radius=r)
    shape = Shape(
        [(v.co.x, v.co.z * squash, v.co.y) for v in mesh.verts],
        [[v.index for v in f.verts] for f in mesh.faces],
        crease=180,
    )
    mesh.free()
    return shape if _volume(shape) > 0 else shape.inside_out()


def disc(r, thickness, sides=16, soft=None):
    """A coin lying on the origin."""
    soft = min(r, thickness) * 0.3 if soft is None else soft
    if detail.coarse() or soft <= 0:
        return lathe([(r, 0), (r, thickness)], sides)
    return lathe([(r - soft, 0), (r, soft), (r, thickness - soft), (r - soft, thickness)], sides)


def sheet(points, faces, colours):
    """A thin sheet with a colour for each point, which may have an alpha."""
    shape = Shape(points, faces, 80)
    for face in shape.faces:
        face.colours = [colours[i] for i in face.corners]
    return shape


def tube(path, r, sides=6, closed=False):
    """A round bar along a path of points; r is one radius, or one for each point."""
    sides = max(3, sides // 2) if detail.coarse() else sides
    path = [Vector(p) for p in path]
    radii = r if isinstance(r, (list, tuple)) else [r] * len(path)
    count = len(path)
    rings, side = [], None
    for i, p in enumerate(path):
        before = path[i - 1] if i or closed else p
        after = path[(i + 1) % count] if i + 1 < count or closed else p
        along = (after - before).normalized()
        if side is None:
            side = along.orthogonal().normalized()
        side = (side - along * side.dot(along)).normalized()
        other = along.cross(side)
        rings.append(
            [
                p + (side * math.cos(math.tau * k / sides) + other * math.sin(math.tau * k / sides)) * radii[i]
                for k in range(sides)
            ]
        )
    return loft(rings + rings[:1] if closed else rings, 75, (not closed, not closed))


def digits(text, size, thickness):
    """Raised letters lying on the origin and read from above, their top towards +z."""
    curve = bpy.data.curves.new("text", "FONT")
    curve.body, curve.size = text, size
    curve.font = bpy.data.fonts.load(FONT, check_existing=True)
    curve.align_x, curve.align_y = "CENTER", "CENTER"
    curve.resolution_u = 2
    curve.offset = size * 0.022  # bolder than the font's boldest
    curve.extrude = thickness / 2
    made = bpy.data.objects.new("text", curve)
    mesh = made.to_mesh()
    shape = Shape(
        [(v.co.x, v.co.z + thickness / 2, v.co.y) for v in mesh.vertices],
        [list(p.vertices) for p in mesh.polygons],
        crease=35,
    )
    made.to_mesh_clear()
    bpy.data.objects.remove(made)
    low, high = [min(p[i] for p in shape.points) for i in (0, 2)], [max(p[i] for p in shape.points) for i in (0, 2)]
    shape.move(-(low[0] + high[0]) / 2, 0, -(low[1] + high[1]) / 2)
    shape = shape.inside_out()
    return shape.without(lambda p: p.y < thickness * 0.02)
