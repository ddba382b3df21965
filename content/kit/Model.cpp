#include "content/kit/Model.h"

#include <utility>

namespace content {

Model& Model::Add(std::string_view childName, const mat4& childPlace) {
    Model& child = children.emplace_back();
    child.name = childName;
    child.place = childPlace;
    return child;
}

Model& Model::AddMesh(std::string_view childName, Mesh childMesh, const mat4& pivot) {
    Model& child = Add(childName, pivot);
    child.mesh = std::move(childMesh);
    return child;
}

Model& Model::AddBox(std::string_view childName, const Bounds& box) {
    Model& child = Add(childName, box.Centre());
    child.collider = Bounds{-box.Size() * 0.5f, box.Size() * 0.5f};
    return child;
}

Model& Model::Hidden() {
    active = false;
    return *this;
}

const Model* Model::Find(std::string_view wanted) const {
    for (const Model& child : children) {
        if (child.name == wanted) return &child;
        if (const Model* found = child.Find(wanted)) return found;
    }
    return nullptr;
}

void Model::Move(const mat4& by) {
    place = by * place;
    mesh.Move(0, by);
    for (Model& child : children) child.Move(by);
}

Mesh Model::Flattened() const {
    Mesh whole = mesh;
    for (const Model& child : children)
        if (child.active) whole.Add(child.Flattened());
    return whole;
}

std::vector<Mesh*> Model::ActiveMeshes() {
    std::vector<Mesh*> meshes{&mesh};
    for (Model& child : children)
        if (child.active)
            for (Mesh* found : child.ActiveMeshes()) meshes.push_back(found);
    return meshes;
}

mat4 Looking(vec3 position, vec3 ahead, vec3 up) {
    const vec3 z = glm::normalize(ahead);
    const vec3 x = glm::normalize(glm::cross(up, z));
    return {vec4(x, 0), vec4(glm::cross(z, x), 0), vec4(z, 0), vec4(position, 1)};
}

mat4 OnAxis(vec3 position, vec3 axis, vec3 up) { return Looking(position, axis, up) * Forward; }

}  // namespace content
