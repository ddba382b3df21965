// The few plain meshes that samples, tests and markers need. Real models come from recipes.
#pragma once

#include "engine/render/MeshRenderer.h"

namespace engine {

/// All lie round their origin.
MeshData BoxMesh(Vec3 size, Color color = {}, Made made = Made::Matt);
MeshData SphereMesh(float radius, Color color = {}, Made made = Made::Matt);
/// Its axis is x, like a wheel's.
MeshData CylinderMesh(float radius, float length, Color color = {}, Made made = Made::Matt);
/// Level, facing up; uv is x and z in metres.
MeshData FloorMesh(Vec2 size, Color color = {}, Made made = Made::Ground);
/// Upright, for an eye that looks along z; uv spans a picture.
MeshData QuadMesh(Vec2 size);
/// Open, from its tip at the origin to a rim of radius 1 at z = 1; uv.y runs along it.
MeshData ConeMesh();

/// A new object that shows the mesh with a material of its own.
MeshRenderer& AddShape(Object* parent, MeshData mesh, Vec3 localPosition = Vec3(0), std::string_view shader = "Lit");

}  // namespace engine
