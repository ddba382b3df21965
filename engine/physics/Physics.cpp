#include "engine/physics/Physics.h"

#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include "engine/physics/simulation/Link.h"
#include "engine/physics/simulation/World.h"

namespace engine {

using namespace simulation;

namespace {

template <class Search>
void InTrees(Triggers triggers, const Search& search) {
    const World& world = World::UpToDate();
    search(world.solids);
    if (triggers == Triggers::Hit) search(world.triggers);
}

// A layer that meets nothing holds things that aren't in the world, such as a map that lies across it. They are hit
// only by who names their layer: a mask of all layers, or of all but some, also holds the last one, which has no name.
bool IsAskedFor(LayerMask layers, int layer) {
    constexpr int Unnamed = 31;
    return (layers & MaskOf(layer)) && (!(layers & MaskOf(Unnamed)) || LayersMeet(layer, Unnamed));
}

/// `take` may shorten the ray.
template <class Take>
void ForHits(Vec3 origin, Vec3 direction, const float& length, LayerMask layers, Triggers triggers, const Take& take) {
    const Ray ray{origin, Normalise(direction)};
    if (ray.direction == Vec3(0) || !(length > 0)) return;
    InTrees(triggers, [&](const ShapeTree& tree) {
        tree.AlongRay(ray, length, [&](const Shape& shape) {
            if (!IsAskedFor(layers, shape.Layer())) return;
            if (const std::optional<RayHit> hit = shape.geometry.Cast(shape.pose, ray, length))
                take(RayHit{hit->point, hit->normal, hit->distance, shape.collider});
        });
    });
}

void AddWithPartners(Rigid& rigid, std::vector<Rigid*>& rigids) {
    if (std::ranges::count(rigids, &rigid)) return;
    rigids.push_back(&rigid);
    for (const Link* link : rigid.links)
        if (link->partner) AddWithPartners(link->own == &rigid ? *link->partner : *link->own, rigids);
}

}  // namespace

std::optional<RayHit> Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers, Triggers triggers) {
    std::optional<RayHit> nearest;
    ForHits(origin, direction, length, layers, triggers, [&](const RayHit& hit) {
        nearest = hit;
        length = hit.distance;
    });
    return nearest;
}

std::vector<RayHit> RaycastAll(Vec3 origin, Vec3 direction, float length, LayerMask layers, Triggers triggers) {
    std::vector<RayHit> hits;
    ForHits(origin, direction, length, layers, triggers, [&](const RayHit& hit) { hits.push_back(hit); });
    std::ranges::sort(hits, {}, &RayHit::distance);
    return hits;
}

std::vector<RayHit> SphereCastAll(Vec3 origin, float radius, Vec3 direction, float length, LayerMask layers,
                                  Triggers triggers) {
    const Ray ray{origin, Normalise(direction)};
    const btSphereShape ball(radius);
    const Vec3 end = ray.At(length);
    const auto swept =
        btDbvtVolume::FromMM(ToBullet(glm::min(origin, end) - radius), ToBullet(glm::max(origin, end) + radius));

    std::vector<RayHit> hits;
    const auto test = [&](const Shape& shape) {
        if (!IsAskedFor(layers, shape.Layer())) return;
        if (shape.geometry.Overlaps(shape.pose, ball, Pose{origin}.Transform())) {
            hits.push_back({origin, -ray.direction, 0, shape.collider});
        } else if (const std::optional<RayHit> hit = shape.geometry.Sweep(shape.pose, ball, ray, length)) {
            hits.push_back({hit->point, hit->normal, hit->distance, shape.collider});
        }
    };
    InTrees(triggers, [&](const ShapeTree& tree) { tree.InBox(swept, test); });
    std::ranges::sort(hits, {}, &RayHit::distance);
    return hits;
}

void Shift(Object& root, Vec3 offset) {
    Service<World>().ShowSimulatedPoses();
    std::vector<Rigid*> rigids;
    root.ForEachInChildren<Body>([&](const Body& body) { AddWithPartners(Rigid::Of(body), rigids); });

    std::vector<Object*> objects{&root};
    for (const Rigid* rigid : rigids)
        if (&rigid->body.Owner() != &root) objects.push_back(&rigid->body.Owner());
    for (Object* object : objects) {
        const auto carries = [&](const Object* other) { return other != object && object->IsOrIsBelow(*other); };
        if (std::ranges::none_of(objects, carries)) object->SetPosition(object->Position() + offset);
    }
}

}  // namespace engine
