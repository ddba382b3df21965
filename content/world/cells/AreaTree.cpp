#include "content/world/cells/AreaTree.h"

namespace content::world {
namespace {

constexpr float BigSide = HalfCell;
constexpr float MiddleHeight = 1000;  // of big and small volumes, which reach from below the sea to above all roads
constexpr float LeastLead = 70;       // metres between a volume's wall and its objects, so that none appears beside one

// The game gives x-small volumes a size between these two, by the quality of the picture.
constexpr float XSmallLeast = 500, XSmallMost = 1000;

struct KindRow {
    const char* spawnedType;
    const char* tag;  // of the volume, by which the driver on foot knows that he has left it, and of its objects
    Vec3 size;
};
constexpr KindRow Kinds[] = {
    {"bigArea", "BigOBJ", {BigSide + 2510, 4000, BigSide + 2510}},
    {"smallArea", "SmallOBJ", {2 * Square::Reach, 3600, 2 * Square::Reach}},
    {"xSmallArea", "xSmallOBJ", {XSmallLeast, 400, XSmallLeast}},
};

float Apart(Vec3 one, Vec3 other) { return Outwards(OnMap(one - other)); }

// The game's records, with paths in the place of objects.
using Paths = std::vector<std::string>;

struct XSmallObject {
    std::string vantName, transform;
    FIELDS(XSmallObject, vantName, transform)
};

struct XSmallRecord {
    std::string vantName, transform;
    std::vector<XSmallObject> gridXSmallObj;
    FIELDS(XSmallRecord, vantName, transform, gridXSmallObj)
};

struct SmallRecord {
    std::string vantName, transform;
    Paths gridSmallObjList;
    std::vector<XSmallRecord> gridXSmallNewAreaList;
    FIELDS(SmallRecord, vantName, transform, gridSmallObjList, gridXSmallNewAreaList)
};

struct BigRecord {
    std::string name, transform;
    Paths gridBigObjList;
    std::vector<SmallRecord> gridSmallNewAreaList;
    FIELDS(BigRecord, name, transform, gridBigObjList, gridSmallNewAreaList)
};

Paths PathsOf(const std::vector<const TemplateObject*>& objects) {
    Paths paths;
    for (const TemplateObject* object : objects) paths.push_back("Content/" + object->name);
    return paths;
}

}  // namespace

AreaTree::AreaTree(const Cell& cell, TemplateObject& root)
    : volumes(root.AddChild("Areas")), content(root.AddChild("Content")) {
    for (const Square& square : ExplorableSquares(cell.country.map))
        if (square.cell == cell.country.cell)
            Open(Small, BigAround(square.Middle()).inner, Concat("small ", square.row, ' ', square.column),
                 AtHeight(square.Middle(), MiddleHeight));
}

// Only big volumes begin switched on. Each of the others waits until the player is inside the one above it.
AreaTree::Area& AreaTree::Open(Kind kind, std::list<Area>& siblings, std::string name, Vec3 middle) {
    if (const auto open = std::ranges::find(siblings, name, &Area::name); open != siblings.end()) return *open;
    TemplateObject& volume = AddTrigger(volumes, name, {middle}, Vec3(1), Kinds[kind].tag);
    volume.scale = Kinds[kind].size;
    volume.active = kind == Big;
    volume.Add("SpawnedObjectType").Set("spawnedType", Kinds[kind].spawnedType);
    return siblings.emplace_back(std::move(name), middle);
}

AreaTree::Area& AreaTree::BigAround(Vec2 point) {
    const bool north = point.y > 0, west = point.x < 0;
    return Open(Big, bigAreas, Concat("big ", north ? 1 : 2, ' ', west ? 1 : 2),
                AtHeight(Vec2(west ? -1 : 1, north ? 1 : -1) * BigSide / 2.f, MiddleHeight));
}

AreaTree::Area* AreaTree::SmallAround(Vec3 point, float radius) {
    Area* nearest = nullptr;
    float reach = Square::Reach - LeastLead - radius;
    for (Area& big : bigAreas) {
        for (Area& small : big.inner) {
            if (Apart(small.middle, point) >= reach) continue;
            reach = Apart(small.middle, point);
            nearest = &small;
        }
    }
    return nearest;
}

AreaTree::Area* AreaTree::XSmallAround(Vec3 point, Area& small) {
    constexpr float Reach = XSmallLeast / 2 - LeastLead, Play = Square::Reach - XSmallMost / 2 - 1;
    for (Area& tiny : small.inner)
        if (Apart(tiny.middle, point) <= Reach) return &tiny;
    const Vec2 offset = clamp(OnMap(point - small.middle), -Play, Play);
    const Vec3 middle = AtHeight(OnMap(small.middle) + offset, point.y);
    if (Apart(middle, point) > Reach) return nullptr;
    return &Open(XSmall, small.inner, Concat("x-", small.name, ' ', small.inner.size() + 1), middle);
}

TemplateObject* AreaTree::Put(Kind kind, const std::string& key, Spot spot, float radius) {
    if (!IsInCell(spot.position)) return nullptr;
    Area* small = kind == Big ? nullptr : SmallAround(spot.position, radius);
    Area* tiny = kind == XSmall && small ? XSmallAround(spot.position, *small) : nullptr;
    TemplateObject& object = AddCopy(content, key, spot);
    if (kind != XSmall) object.tag = Kinds[kind].tag;  // small things have tags of their own
    object.active = false;
    (tiny ? *tiny : small ? *small : BigAround(OnMap(spot.position))).objects.push_back(&object);
    return &object;
}

std::string AreaTree::Describe() const {
    std::vector<BigRecord> records;
    for (const Area& big : bigAreas) {
        auto& smalls = records.emplace_back(big.name, "Areas/" + big.name, PathsOf(big.objects)).gridSmallNewAreaList;
        for (const Area& small : big.inner) {
            SmallRecord& record = smalls.emplace_back(small.name, "Areas/" + small.name, PathsOf(small.objects));
            for (const Area& tiny : small.inner) {
                auto& entries =
                    record.gridXSmallNewAreaList.emplace_back(tiny.name, "Areas/" + tiny.name).gridXSmallObj;
                for (const TemplateObject* object : tiny.objects)
                    entries.push_back({object->name, "Content/" + object->name});
            }
        }
    }
    return engine::ToJson(records);
}

}  // namespace content::world
