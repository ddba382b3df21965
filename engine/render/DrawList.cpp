#include "engine/render/DrawList.h"

namespace engine {
namespace {

// Room that isn't used takes no memory, while a list that grows within a frame holds it up.
constexpr size_t SpriteVerticesOfMap = 1 << 16;

auto JoiningKey(const DrawList::Batch& batch) {
    return std::tuple(batch.mesh, batch.range, batch.material, batch.options, batch.joints.data());
}

const Material* MaterialOf(std::span<const Handle<Material>> materials, size_t index) {
    if (materials.empty()) return &Material::Default();
    const Handle<Material>& material = materials[std::min(index, materials.size() - 1)];
    if (material) return material.Get();
    return material.IsDone() ? &Material::Default() : nullptr;
}

Bounds BoundsOf(const Mesh& mesh, std::span<const Instance> instances) {
    Bounds bounds;
    const Vec3 centre = mesh.LocalBounds().Centre();
    const Vec4 half(mesh.LocalBounds().Size() / 2.0f, 0);
    for (const Instance& instance : instances) {
        const auto reach = [&](int row) { return glm::dot(glm::abs(instance.rows[row]), half); };
        const Vec3 middle = instance.ToWorld(centre);
        const Vec3 extent(reach(0), reach(1), reach(2));
        bounds.Add(Bounds{middle - extent, middle + extent});
    }
    return bounds;
}

}  // namespace

void DrawList::Begin(const View& newView) {
    view = &newView;
    options = {};
    batches.clear();
    instances.clear();
    spriteRuns.clear();
    spriteVertices.clear();
    spriteVertices.reserve(SpriteVerticesOfMap);
    falls.clear();
    lamps.clear();
    projections.clear();
}

void DrawList::AddRanges(const Mesh& mesh, int level, const auto& materialOf, std::span<const Instance> added,
                         std::span<const JointPose> joints) {
    if (added.empty()) return;
    const auto first = uint32_t(instances.size());
    instances.insert(instances.end(), added.begin(), added.end());
    const Bounds bounds = BoundsOf(mesh, added);
    const float distance = DistanceTo(bounds);

    options.insideOut = glm::determinant(glm::mat3(added[0].rows[0], added[0].rows[1], added[0].rows[2])) < 0;

    const std::vector<MeshRange>& ranges = mesh.Data().ranges;
    level = std::min(level, mesh.Data().LevelCount() - 1);
    for (uint32_t i = 0; i < ranges.size(); ++i) {
        if (ranges[i].level != level || ranges[i].count == 0) continue;
        if (const Material* material = materialOf(ranges[i].material))
            batches.push_back({&mesh, material, i, first, uint32_t(added.size()), options, joints, bounds, distance});
    }
}

void DrawList::Add(const Mesh& mesh, int level, std::span<const Handle<Material>> materials,
                   std::span<const Instance> added, std::span<const JointPose> joints) {
    AddRanges(mesh, level, [materials](size_t index) { return MaterialOf(materials, index); }, added, joints);
}

void DrawList::Add(const Mesh& mesh, int level, const Material& material, std::span<const Instance> added) {
    AddRanges(mesh, level, [&material](size_t) { return &material; }, added, {});
}

void DrawList::AddPlants(const Mesh& clump, const PlantCards& plants, std::span<const Handle<Material>> materials,
                         std::span<const float> clumps, const Bounds& bounds) {
    const Material* material = MaterialOf(materials, 0);
    if (clumps.empty() || !material) return;
    const auto first = uint32_t(instances.size());
    instances.resize(first + (clumps.size_bytes() + sizeof(Instance) - 1) / sizeof(Instance));
    std::memcpy(static_cast<void*>(&instances[first]), clumps.data(), clumps.size_bytes());
    options.insideOut = false;
    batches.push_back({.mesh = &clump,
                       .material = material,
                       .firstInstance = first,
                       .instanceCount = uint32_t(clumps.size()),
                       .options = options,
                       .bounds = bounds,
                       .distance = DistanceTo(bounds),
                       .plants = &plants});
}

float DrawList::DistanceTo(const Bounds& bounds) const {
    return glm::distance(view->eye, glm::clamp(view->eye, bounds.min, bounds.max));
}

void DrawList::BeginSprites(Vec3 place, const Texture* texture, bool overAll) {
    spriteRuns.push_back({texture, uint32_t(spriteVertices.size()), 0, glm::distance(place, view->eye), overAll});
}

void DrawList::AddQuad(const SpriteVertex& a, const SpriteVertex& b, const SpriteVertex& c, const SpriteVertex& d) {
    if (spriteRuns.empty()) BeginSprites(a.position);
    spriteVertices.insert(spriteVertices.end(), {a, b, c, a, c, d});
    spriteRuns.back().vertexCount += 6;
}

void DrawList::AddBillboard(const Billboard& billboard) {
    Vec3 across = view->right * billboard.radius;
    Vec3 along = view->up * billboard.radius;
    if (billboard.stretch != Vec3(0)) {
        along = billboard.stretch;
        across = Normalise(glm::cross(along, billboard.position - view->eye)) * billboard.radius;
    } else if (billboard.spin != 0) {
        const float sine = std::sin(billboard.spin), cosine = std::cos(billboard.spin);
        std::tie(across, along) = std::pair(across * cosine + along * sine, along * cosine - across * sine);
    }
    const auto corner = [&](float u, float v) {
        return SpriteVertex{
            billboard.position + across * (2 * u - 1) + along * (1 - 2 * v), {u, v}, billboard.color, billboard.shape};
    };
    AddQuad(corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1));
}

void DrawList::AddFall(const Fall& fall) {
    spriteRuns.back().fall = int(falls.size());
    falls.push_back(fall);
}

void DrawList::AddGlow(Vec3 position, float radius, Vec3 color, float strength) {
    if (strength < 0.01f || view->kind == View::Kind::Shadow || !view->Sees(position, radius)) return;
    // A little before the lamp, or its own housing would cut the halo.
    const Vec3 place = position + Normalise(view->eye - position) * std::max(0.15f, radius * 0.3f);
    BeginSprites(place);
    AddBillboard({place, radius, Vec4(color * 0.55f * strength, 0), 6});
    AddBillboard({place, radius * 0.35f, Vec4(glm::min(color + 0.35f, 1.0f) * strength, 0), 3});
}

void DrawList::AddLamp(const Lamp& lamp) {
    const bool shines = lamp.color.r + lamp.color.g + lamp.color.b > 0.01f;
    if (shines && view->kind != View::Kind::Shadow && view->frustum.Touches(lamp.position, lamp.reach))
        lamps.push_back(lamp);
}

void DrawList::JoinBatches() {
    std::ranges::sort(batches, {}, [](const Batch& batch) { return std::pair(JoiningKey(batch), batch.distance); });
    const auto appendInstances = [this](const Batch& batch) {
        for (uint32_t i = 0; i < batch.instanceCount; ++i) instances.push_back(instances[batch.firstInstance + i]);
    };

    size_t kept = 0;
    for (size_t next = 0; next < batches.size();) {
        Batch joined = batches[next++];
        const auto fits = [&] { return next < batches.size() && JoiningKey(batches[next]) == JoiningKey(joined); };
        if (fits()) {
            const auto first = uint32_t(instances.size());
            appendInstances(joined);
            for (; fits(); ++next) {
                appendInstances(batches[next]);
                joined.bounds.Add(batches[next].bounds);
            }
            joined.firstInstance = first;
            joined.instanceCount = uint32_t(instances.size()) - first;
        }
        batches[kept++] = joined;
    }
    batches.resize(kept);
}

void DrawList::JoinSprites() {
    std::ranges::sort(spriteRuns, {}, [](const SpriteRun& run) {
        return std::tuple(run.overAll, -run.distance, run.firstVertex, run.fall);
    });
    sortedVertices.clear();
    sortedVertices.reserve(spriteVertices.capacity());
    size_t kept = 0;
    for (SpriteRun run : spriteRuns) {
        if (run.vertexCount == 0 && run.fall < 0) continue;
        const auto first = spriteVertices.begin() + run.firstVertex;
        run.firstVertex = uint32_t(sortedVertices.size());
        sortedVertices.insert(sortedVertices.end(), first, first + run.vertexCount);

        SpriteRun* before = kept > 0 ? &spriteRuns[kept - 1] : nullptr;
        if (before && before->fall == run.fall && before->texture == run.texture && before->overAll == run.overAll) {
            before->vertexCount += run.vertexCount;
        } else {
            spriteRuns[kept++] = run;
        }
    }
    spriteRuns.resize(kept);
    spriteVertices.swap(sortedVertices);
}

}  // namespace engine
