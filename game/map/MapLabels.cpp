#include "game/map/MapLabels.h"

#include "engine/physics/Collider.h"
#include "engine/render/effects/WorldSprites.h"
#include "game/map/MapObjects.h"

namespace game {

REGISTER_COMPONENT(MapLabel);

namespace {

constexpr Vec2 Right{1, 0}, Left{-1, 0}, Above{0, 1}, Below{0, -1};

// In a label's own units.
constexpr float Slacks[] = {0.04f, 0.35f};
constexpr float WidestIcon = 1.6f;  // from the dot to its edge
constexpr float Air = 0.12f;        // round a name
constexpr float FingerRadius = 0.7f;

// In heights of the picture.
constexpr float SmallestLetters = 0.009f;
constexpr Vec2 FarOutOfSight{1.6f, 0.9f};

Area Around(Vec2 middle, float radius) { return {middle - radius, Vec2(2 * radius)}; }

bool IsFree(const Area& wanted, std::span<const Area> taken) {
    return std::ranges::all_of(taken, [&](const Area& other) { return wanted.Within(other).IsEmpty(); });
}

float ScaleOf(MapLabels::Kind kind, const MapScales& scales) {
    using enum MapLabels::Kind;
    return kind == City ? scales.cityName : kind == SpecialRoad ? scales.specialRoadName : scales.villageName;
}

// A name keeps close to its dot, or to the icon that lies on it: from further away it would seem to be another's.
bool FitsIn(const MapLabels::Seen& seen, Vec2 side, float slack, std::vector<Area>& taken) {
    float reach = 0;
    for (const Area& icon : taken)
        if (icon.Contains(seen.place))
            reach = std::max(reach, glm::dot(icon.At(0.5f + side / 2.f) - seen.place, side) / seen.unit);
    const float gap = std::min(reach, WidestIcon) + Air + slack;
    const Area own = seen.label->NameAt(side, gap).Grown(Air);
    const Area covered{seen.place + own.low * seen.unit, own.size * seen.unit};
    if (!IsFree(covered, taken)) return false;
    taken.push_back(covered);
    seen.label->PutName(side, gap);
    return true;
}

// On a map that only moves a name stays on its side while there is room: else it would hop to and fro.
void FindRoom(const MapLabels::Seen& seen, std::vector<Area>& taken) {
    if (const std::optional<Vec2> side = seen.label->side)
        for (const float slack : Slacks)
            if (FitsIn(seen, *side, slack, taken)) return;
    for (const float slack : Slacks)
        for (const Vec2& side : {seen.label->BestSide(), Right, Left, Above, Below})
            if (FitsIn(seen, side, slack, taken)) return;
    seen.label->HideName();
}

}  // namespace

void MapLabels::Add(Object& label, Kind kind, std::string placeId) {
    labels.insert(std::ranges::upper_bound(labels, kind, {}, &Entry::kind),
                  {label.Get<MapLabel>(), kind, std::move(placeId)});
}

void MapLabels::AddFar(WorldText& name) { farNames.emplace_back(name); }

// Villages and roads lie below the same veil as the nearest city.
void MapLabels::Dim(const std::function<bool(CityType)>& isDimmed) {
    const auto cities = std::ranges::equal_range(labels, Kind::City, {}, &Entry::kind);
    for (const Entry& entry : labels) {
        MapLabel& label = *entry.label;
        const auto nearest = std::ranges::min_element(cities, {}, [&](const Entry& city) {
            return glm::distance(city.label->Owner().Position(), label.Owner().Position());
        });
        const bool dimmed = nearest != cities.end() && isDimmed(nearest->label->Owner().Get<CityName>()->cityType);
        label.name->color = dimmed ? label.dimmedColor : label.usualColor;
    }
}

void MapLabels::Arrange(const MapSight& sight, const MapScales& scales, std::vector<Area>& taken,
                        std::span<const std::string> signposted, float legible) {
    named.clear();
    for (const Entry& entry : labels) {
        Object& label = entry.label->Owner();
        const float usual = ScaleOf(entry.kind, scales);
        const float letters = entry.label->name->height * sight.SizeAt(label.Position());  // at a scale of 1
        const Vec2 place = sight.PlaceOf(label.Position());
        const bool isShown =
            glm::all(glm::lessThan(glm::abs(place), FarOutOfSight)) && usual * letters >= SmallestLetters;
        label.SetActive(isShown);
        if (!isShown) continue;
        const float scale = std::max(usual, legible / letters);
        const Seen seen{entry.label.Get(), place, scale * sight.SizeAt(label.Position())};

        if (std::abs(label.LocalScale().x / scale - 1) > 1e-3f) entry.label->side.reset();
        label.SetLocalScale(Vec3(scale));
        label.SetRotation(sight.rotation);
        taken.push_back(Around(seen.place, entry.label->DotRadius() * seen.unit));
        if (std::ranges::count(signposted, entry.placeId) > 0)
            entry.label->HideName();
        else
            named.push_back(seen);
    }
    for (const Seen& seen : named) FindRoom(seen, taken);

    for (const Ref<WorldText>& name : farNames) {
        const Vec3 place = name->Owner().Position();
        const float scale = std::max(1.f, legible / (name->height * sight.SizeAt(place)));
        name->Owner().SetLocalScale(Vec3(scale));
        const Vec2 size = Vec2(name->Width(), name->height) * scale * sight.SizeAt(place);
        const Area covered{sight.PlaceOf(place) - size / 2.f, size};
        name->SetEnabled(IsFree(covered, taken));
        if (name->IsEnabled()) taken.push_back(covered);
    }
}

Area MapLabel::NameAt(Vec2 side, float gap) const {
    const Vec2 size(name->Width(), name->height);
    return {side * gap + (side - 1.f) / 2.f * size, size};
}

void MapLabel::PutName(Vec2 side, float gap) {
    this->side = side;
    name->SetEnabled(true);
    name->Owner().SetLocalPosition(Vec3(side * gap, 0));
    name->pivot = 0.5f - side / 2.f;
    FitTapBox(NameAt(side, gap).Grown(Air));
}

void MapLabel::HideName() {
    side.reset();
    name->SetEnabled(false);
    FitTapBox({});
}

float MapLabel::DotRadius() const {
    const Object& chosen = *Owner().Get<CityName>()->tmpStationObjActive;
    return chosen.IsActiveSelf() ? chosen.Get<SpriteRenderer>()->size.x / 2 : dotRadius;
}

Vec2 MapLabel::BestSide() const {
    const CityType city = Owner().Get<CityName>()->cityType;
    const auto isIn = [city](const std::vector<CityType>& side) { return std::ranges::count(side, city) > 0; };
    return isIn(left) ? Left : isIn(above) ? Above : isIn(below) ? Below : Right;
}

void MapLabel::FitTapBox(const Area& covered) {
    BoxCollider* box = Owner().Get<BoxCollider>();
    if (!box) return;
    const Area withDot = Area::Between(glm::min(covered.low, -FingerRadius), glm::max(covered.High(), FingerRadius));
    if (Vec2(box->size) == withDot.size && Vec2(box->center) == withDot.Centre()) return;
    box->size = Vec3(withDot.size, box->size.z);
    box->center = Vec3(withDot.Centre(), 0);
    box->Reshape();
}

}  // namespace game
