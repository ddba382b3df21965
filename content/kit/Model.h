// A thing of several named objects while it is being made: it becomes a template with its meshes.
#pragma once

#include <list>
#include <optional>
#include <string>

#include "content/kit/Mesh.h"

namespace content {

// A simpler mesh that is drawn from some distance on.
struct DetailLevel {
    float from;  // metres
    size_t triangles;
};

struct LampSettings {
    vec3 color{1};
    float intensity = 1;
    float range = 10;
    float cone = 0;  // full angle of a spot along z; 0 shines all round
};

// Places and meshes of all objects are given in the space of the whole; each becomes local when it is baked.
struct Model {
    std::string name;
    mat4 place{1};
    bool active = true;
    std::string layer;  // empty: its parent's
    std::string tag;
    Mesh mesh;
    std::string material;  // key; empty: its parent's
    bool castsShadow = true;
    std::vector<DetailLevel> details;
    std::optional<Bounds> collider;  // a box, in the object's own space
    bool trigger = false;
    std::optional<LampSettings> lamp;
    std::list<Model> children;

    Model& Add(std::string_view childName, const mat4& childPlace = mat4(1));
    Model& Add(std::string_view childName, vec3 position) { return Add(childName, At(position)); }
    Model& AddMesh(std::string_view childName, Mesh childMesh, const mat4& pivot = mat4(1));
    Model& AddBox(std::string_view childName, const Bounds& box);  // an object with a collider
    Model& Hidden();

    const Model* Find(std::string_view wanted) const;  // at any depth
    void Move(const mat4& by);
    Mesh Flattened() const;  // everything that is active, as one mesh
    std::vector<Mesh*> ActiveMeshes();
};

// The place at `position` whose z looks along `ahead`.
mat4 Looking(vec3 position, vec3 ahead, vec3 up = {0, 1, 0});
// The place at `position` whose x is `axis`: for things that turn about it or slide along it.
mat4 OnAxis(vec3 position, vec3 axis, vec3 up = {0, 1, 0});

}  // namespace content
