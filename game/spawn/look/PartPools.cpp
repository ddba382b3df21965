#include "game/spawn/look/PartPools.h"

namespace game {
namespace {

void Place(const Ref<Object>& object, const Object* point) {
    if (object && point) object->SetPose(point->Position(), point->Rotation());
}

}  // namespace

void CustomizationRimPool::SetActive(bool value) const {
    for (const Ref<Object>& rim : TransformList)
        if (rim) rim->SetActive(value);
}

void CustomizationRimPool::SetPoint(const Object* point) const {
    for (const Ref<Object>& rim : TransformList) Place(rim, point);
}

void BarLightPool::SetActive(bool value) {
    for (UsableTransform& light : usableTransformList) {
        if (!light.Transform) continue;
        light.Usable = !value;
        light.Transform->SetActive(value);
    }
}

void BarLightPool::SetPoint(const Object* point) const {
    for (const UsableTransform& light : usableTransformList) Place(light.Transform, point);
}

void BarLightPool::SetUsable(const Object& light, bool usable) {
    const auto found = std::ranges::find_if(
        usableTransformList, [&](const UsableTransform& entry) { return entry.Transform.Get() == &light; });
    if (found != usableTransformList.end()) found->Usable = usable;
}

}  // namespace game
