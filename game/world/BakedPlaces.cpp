#include "game/world/BakedPlaces.h"

#include "engine/assets/Assets.h"
#include "engine/object/Engine.h"
#include "game/world/PlaceReferences.h"

namespace game {

using content::world::PlacePoint;
using content::world::PlacePoints;
using content::world::WorldPoints;

namespace {

/// Read once for all the managers.
struct LoadedPlaces final : System {
    LoadedPlaces() {
        if (const auto points = Service<Assets>().LoadNow<WorldPoints>(content::world::PointsKey))
            places = points->places;
    }

    std::vector<PlacePoints> places;
};

template <class T>
T* FieldAs(RecordView record, const Field& field) {
    return field.kind == &KindOf<T>() ? static_cast<T*>(record.At(field)) : nullptr;
}

PointList MakePoints(const std::string& name, std::span<const PlacePoint> points, Object& parent) {
    PointList made;
    for (const PlacePoint& point : points) {
        Object& object = parent.AddChild(name);
        object.SetPose(point.position, Euler(0, point.yaw, 0));
        made.push_back(object);
    }
    return made;
}

}  // namespace

std::span<const PlacePoints> BakedPlaces() { return Service<LoadedPlaces>().places; }

void FillReference(RecordView record, const PlacePoints& place, Object& parent) {
    Object* group = nullptr;
    for (const Field& field : record.table->fields) {
        if (auto* cell = FieldAs<SerializeVector2Int>(record, field)) *cell = {place.cellX, place.cellY};
        if (field.name.ends_with("Type"))
            if (const ReadResult named = SetField(record, field.name, place.id); !named)
                throw InputError(content::world::PointsKey, ": ", named.error);

        const auto list = place.lists.find(std::string(field.name));
        if (list == place.lists.end() || list->second.empty()) continue;
        if (!group) group = &parent.AddChild(place.id);
        const PointList points = MakePoints(list->first, list->second, *group);
        if (auto* many = FieldAs<PointList>(record, field)) *many = points;
        if (auto* one = FieldAs<Ref<Object>>(record, field)) *one = points.front();
    }
}

}  // namespace game
