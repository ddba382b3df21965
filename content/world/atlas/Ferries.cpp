#include "content/world/atlas/Ferries.h"

namespace content::world {
namespace {

using engine::Concat;
using engine::NavJump;
using engine::NavTriangle;
using engine::TemplateObject;

// In the frame of the route mesh.
constexpr float LinkWidth = 8, HalfPatch = 5;

const Plot& QuayOf(const std::vector<Cell>& cells, const Place& port) {
    const Cell& cell = *std::ranges::find(cells, port.cell, [](const Cell& one) { return one.country.cell; });
    const auto isQuay = [&](const Lot& lot) { return lot.kind == LotKind::Quay && lot.place == &port; };
    return std::ranges::find_if(cell.lots, isQuay)->plot;
}

// From quay to quay, in the frame of the route mesh.
std::vector<Vec3> CourseOf(const RoadRow& ferry, const std::vector<Cell>& cells) {
    constexpr float LeastTurn = 10, OffTheQuay = 90;  // degrees, metres
    std::vector<Vec3> course;
    Vec2 heading(0);
    for (size_t i = 1; i + 1 < ferry.points.size(); i++) {
        const Vec2 ahead = normalize(OnMap(ferry.points[i + 1] - ferry.points[i]));
        if (dot(ahead, heading) > std::cos(engine::Radians(LeastTurn))) continue;
        course.push_back(ferry.cell.ToRouteFrame(ferry.points[i]));
        heading = ahead;
    }
    for (const std::string& name : {ferry.from, ferry.to}) {
        const Place& port = *cells.front().country.map.FindPlace(name);
        const Plot& quay = QuayOf(cells, port);
        std::ranges::reverse(course);
        for (const float out : {quay.half.y + OffTheQuay, 0.f})
            course.push_back(port.cell.ToRouteFrame(quay.ToCell({0, out})));
    }
    return course;
}

// Both ways between each point of the course and the next.
std::vector<NavJump> LinksAlong(const std::vector<Vec3>& course, const RoadRow& ferry) {
    const uint8_t area = ferry.CountsAsRoad() ? 0 : FerryArea;
    std::vector<NavJump> links;
    for (size_t i = 1; i < course.size(); i++) {
        links.push_back({course[i - 1], course[i], LinkWidth / 2, area, false});
        links.push_back({course[i], course[i - 1], LinkWidth / 2, area, false});
    }
    return links;
}

void AddPair(TemplateObject& fixer, int number, const NavJump& link) {
    fixer.AddChild(Concat("JumpPoint", number, "_in"), link.from)
        .Add("NavLink")
        .Set("end", link.to - link.from)
        .Set("width", LinkWidth)
        .Set("area", int(link.area))
        .Set("bothWays", false);
    fixer.AddChild(Concat("JumpPoint", number, "_out"), link.to);
}

}  // namespace

std::vector<NavJump> FerryLinks(const std::vector<Cell>& cells) {
    std::vector<NavJump> all;
    for (const RoadRow& ferry : cells.front().country.map.roads)
        if (ferry.kind == RoadClass::Ferry)
            std::ranges::copy(LinksAlong(CourseOf(ferry, cells), ferry), std::back_inserter(all));
    return all;
}

std::vector<NavTriangle> AddFerries(const std::vector<Cell>& cells, TemplateObject& parent) {
    std::vector<NavTriangle> patches;
    int number = 0;
    for (const RoadRow& ferry : cells.front().country.map.roads) {
        if (ferry.kind != RoadClass::Ferry) continue;
        const std::vector<Vec3> course = CourseOf(ferry, cells);
        const std::vector<NavJump> links = LinksAlong(course, ferry);
        const uint8_t area = links.front().area;
        TemplateObject& fixer = parent.AddChild(Concat("Ferry ", ferry.from, ' ', ferry.to));
        fixer.Add("NavMeshFixer").Set("area", int(area)).Set("width", LinkWidth);
        for (const NavJump& link : links) AddPair(fixer, ++number, link);
        for (size_t i = 1; i + 1 < course.size(); i++) {
            const auto corner = [&](float x, float z) { return course[i] + Vec3(x, 0, z) * HalfPatch; };
            patches.push_back({corner(-1, -1), corner(-1, 1), corner(1, 1), area});
            patches.push_back({corner(-1, -1), corner(1, 1), corner(1, -1), area});
        }
    }
    return patches;
}

}  // namespace content::world
