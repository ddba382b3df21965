#include "content/fleet/Lamps.h"

#include "content/fleet/Names.h"

namespace content {

Model& AddFlarePlaces(Model& parent, std::string_view name, const Line3& left, float yaw) {
    Model& group = parent.Add(name);
    for (vec3 place : left) {
        group.Add("left", At(place, yaw));
        group.Add("right", At(place * vec3(-1, 1, 1), yaw));
    }
    return group;
}

Model& AddGroundLight(Model& parent, std::string_view name, const char* material, vec3 center, vec2 size) {
    center.y += 0.06f;
    const Surface ground = Flat(center - vec3(size.x, 0, size.y) * 0.5f, {size.x, 0, 0}, {0, 0, size.y});
    Mesh patch;
    patch.Skin({vec3(1), Made::Glass}, ground, {0, 1}, {0, 1});
    Model& light = parent.AddMesh(name, patch, At(center)).Hidden();
    light.material = material;
    light.castsShadow = false;
    return light;
}

void AddGroundShade(Model& vehicle, float front, float rear) {
    constexpr float Height = 0.03f, Width = 3.5f, Margin = 0.4f;
    const vec3 half(Width / 2, 1, (front - rear) / 2 + Margin);
    vehicle.Add(names::GroundShade, At({0, Height, (front + rear) / 2}) * Scaled(half));
}

Mesh BuildGroundShade() {
    Mesh patch;
    patch.GroundShade({0, 0, 0}, {2, 2});
    return patch;
}

Mesh GroundShadeBelow(const Model& vehicle) {
    Mesh patch = BuildGroundShade();
    patch.Move(0, vehicle.Find(names::GroundShade)->place);
    return patch;
}

}  // namespace content
