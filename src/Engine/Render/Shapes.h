#pragma once
#include "Engine/Render/Mesh.h"

namespace Engine {

/// Plain shapes to build things from in code.
namespace Shapes {

/// Around the origin; with a radius the edges are round.
MeshData Box(const Vector3& size = {1, 1, 1}, float radius = 0, int steps = 3);
MeshData Sphere(float radius = 0.5f, int steps = 24);
/// Stands on the ground; a cone where the upper radius is 0.
MeshData Cylinder(float radius, float upperRadius, float height, int sides = 24);
/// Lies on the ground and faces up, cut into steps x steps squares.
MeshData Plane(const Vector2& size = {1, 1}, int steps = 1);
/// Stands upright and faces who looks along z.
MeshData Quad(const Vector2& size = {1, 1});

}

}
