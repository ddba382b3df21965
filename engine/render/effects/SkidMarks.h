// The tyre marks of all wheels: a ring of sections in one mesh, whose oldest make room for new ones.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

class SkidMarks : public Renderer {
public:
    static constexpr int NewTrail = -1;

    /// In the world. `last` is what the call before gave for the same wheel. An intensity below 0 adds nothing and
    /// gives NewTrail.
    int Add(Vec3 position, Vec3 normal, float intensity, int last);
    void Clear();
    /// As it will be drawn.
    const Mesh& CurrentMesh();

    void Collect(const View& view, DrawList& list) override;

    int maxMarks = 1024;
    float markWidth = 0.275f;
    float groundOffset = 0.02f;
    MORE_FIELDS(SkidMarks, Renderer, maxMarks, markWidth, groundOffset)

protected:
    void Created() override;

private:
    struct Section {
        Vec3 position{0}, normal{0}, aside{0};
        float intensity = 0;
        int last = NewTrail;
    };

    bool IsKept(int number) const { return number >= std::max(firstKept, added - int(ring.size())) && number < added; }
    Section& SectionOf(int number) { return ring[number % ring.size()]; }
    void Rebuild(MeshData& data);

    std::vector<Section> ring;
    int added = 0, firstKept = 0;
    bool changed = false;
    Mesh mesh;
};

}  // namespace engine
