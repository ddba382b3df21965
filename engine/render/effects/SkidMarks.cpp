#include "engine/render/effects/SkidMarks.h"

namespace engine {
namespace {

constexpr float DarkestMark = 0.65f;

}  // namespace

REGISTER_COMPONENT(SkidMarks);

void SkidMarks::Created() {
    ring.resize(std::max(maxMarks, 2));
    shadows = ShadowCasting::Off;
    mirrored = false;
    if (materials.empty()) materials.push_back(MakeMaterial("UnlitAlpha", "SkidMarks"));
}

int SkidMarks::Add(Vec3 position, Vec3 normal, float intensity, int last) {
    if (intensity < 0 || ring.empty()) return NewTrail;
    Section section{position + normal * groundOffset, normal, Vec3(0), std::min(intensity, 1.0f)};
    if (IsKept(last)) {
        Section& before = SectionOf(last);
        section.last = last;
        section.aside = Normalise(glm::cross(section.position - before.position, normal)) * (markWidth / 2);
        if (before.last == NewTrail) before.aside = section.aside;
    }
    SectionOf(added) = section;
    changed = true;
    return added++;
}

void SkidMarks::Clear() {
    firstKept = added;
    changed = true;
}

const Mesh& SkidMarks::CurrentMesh() {
    if (std::exchange(changed, false)) mesh.Edit([this](MeshData& data) { Rebuild(data); });
    return mesh;
}

void SkidMarks::Rebuild(MeshData& data) {
    data.vertices.clear();
    data.indices.clear();
    for (int number = std::max(firstKept, added - int(ring.size())); number < added; ++number) {
        const Section& section = SectionOf(number);
        if (!IsKept(section.last)) continue;

        const auto first = uint32_t(data.vertices.size());
        for (const auto& [end, v] : {std::pair(SectionOf(section.last), 0.0f), std::pair(section, 1.0f)}) {
            const glm::u8vec4 color = PackColor(Vec3(0.002f), end.intensity * DarkestMark);
            data.vertices.push_back({end.position + end.aside, end.normal, {0, v}, color});
            data.vertices.push_back({end.position - end.aside, end.normal, {1, v}, color});
        }
        data.indices.insert(data.indices.end(), {first, first + 2, first + 1, first + 2, first + 3, first + 1});
    }
    data.ranges.assign({{0, uint32_t(data.indices.size()), 0, 0, RangeKind::Decal}});
}

void SkidMarks::Collect(const View& view, DrawList& list) {
    const Instance inWorld;
    if (view.Sees(CurrentMesh().LocalBounds())) list.Add(mesh, 0, materials, {&inWorld, 1});
}

}  // namespace engine
