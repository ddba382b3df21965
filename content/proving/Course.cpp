/*
 * Builds the drivable surfaces of the proving ground as meshes: swept roads, flat yards, kerbed
 * pavements and a bumpy lane, with their painted lines and the places of cones. LayOutCourse fills
 * one Course that the Add functions share. A road goes from its corners through Path and Sections
 * into swept strips, while yards and the bumpy lane go through AddSurface. Roads, patches and
 * pavements are also noted in lanes and patches, from which Clearance later measures. RoadHeight
 * shapes the hill for roads, furniture and grass alike.
 */
#include "content/proving/Course.h"

#include "content/world/surfaces/Paving.h"

namespace content::proving {

using namespace world;

namespace {

constexpr float LanePair = 4.3f;  // m from the middle of a road to its edge
constexpr int Marked = EdgePlus | EdgeMinus | DashedMiddle;
const vec3 Asphalt = Hex(0x585A5E);

// Where two surfaces cross, the one with the higher number is seen.
constexpr float Layer(int number) { return float(number) * 0.012f; }

/// Level, up at 8 % for 110 m, over a crest, and down again.
float HillProfile(float z) {
    // A soft maximum of 0 and along: nearly 0 far below zero, nearly along far above it, and 3 m
    // at zero itself.
    const auto ramp = [](float along) { return (std::sqrt(along * along + 36) + along) / 2; };  // with a round foot
    // The second ramp cancels the first from 15 m inwards, which leaves 110 m of climb: at z = 0
    // that is 0.08 * (125.1 - 15.6), about 8.8 m. The tails of the ramps never quite reach zero,
    // so the last factor ends them by 175 m.
    return 0.08f * (ramp(125 - std::abs(z)) - ramp(15 - std::abs(z))) * Smooth(175, 145, std::abs(z));
}

float Bumps(vec2 point) {
    const float hummocks = 0.05f * std::sin(point.x * 1.3f + 0.7f * std::sin(point.y)) * std::sin(point.y * 0.9f);
    const float swells = 0.16f * std::sin(point.y * 0.27f + point.x * 0.12f);
    return (0.22f + hummocks + swells) * Smooth(-100, -88, point.y) * Smooth(40, 28, point.y);
}

/// Points at even distances along a path with round corners.
Line3 Path(const Line2& corners, float radius, float spacing = 3) {
    Line3 raised;
    for (const vec2& corner : corners) raised.emplace_back(corner.x, 0, corner.y);
    const Line3 bent = Bend(raised, radius, 16);
    Line3 path{bent.front()};
    for (size_t i = 1; i < bent.size(); i++) {
        // Each stretch is divided by itself, so its ends are kept: 7 m at a spacing of 3 gives 3
        // pieces of 2.33 m. Two equal points give no pieces, and so no duplicate.
        const int pieces = int(std::ceil(distance(bent[i - 1], bent[i]) / spacing));
        for (int piece = 1; piece <= pieces; piece++)
            path.push_back(mix(bent[i - 1], bent[i], float(piece) / float(pieces)));
    }
    return path;
}

// Two half circles of radius 90, the second being the first given half a turn. The loop starts and
// ends at (-90, 0), in the middle of a straight, where the first and last cross-sections point the
// same way and so meet without a gap.
Line3 Oval() {
    Line2 corners;
    for (const float end : {1.0f, -1.0f})
        for (const float angle : Steps(0, Pi, 72))
            corners.push_back(vec2(-90 * std::cos(angle), 150 + 90 * std::sin(angle)) * end);
    corners.push_back({-90, 0});
    corners.insert(corners.begin(), {-90, 0});
    return Path(corners, 0.01f);
}

std::vector<Section> Sections(const Line3& path, float lift) {
    std::vector<Section> sections;
    float along = 0;
    for (size_t i = 0; i < path.size(); i++) {
        if (i > 0) along += distance(path[i - 1], path[i]);
        // The direction comes from the neighbours on both sides, which shares a bend between two
        // stretches; at the ends the point itself stands in for the neighbour it lacks. A path
        // needs two distinct points, or there is no direction to normalize.
        const vec3 ahead = path[std::min(i + 1, path.size() - 1)] - path[i > 0 ? i - 1 : 0];
        sections.push_back({path[i] + Up * (RoadHeight(OnMap(path[i])) + lift), normalize(cross(Up, ahead)), along});
    }
    return sections;
}

void AddRoad(Course& course, const Line3& path, int lines, int layer) {
    const Look verge{Hex(0x8E8468), Made::Ground};
    const std::vector<Section> sections = Sections(path, Layer(layer));
    const vec2 surface[] = {{-LanePair, 0}, {LanePair, 0}};
    // The verges fall from 0.06 to 0.25 m below the road, and the grass lies 0.14 m below it. On
    // level ground the gravel therefore dips under the grass about 0.8 m from the asphalt instead
    // of ending in a step.
    const vec2 verges[][2] = {{{-LanePair - 2, -0.25f}, {-LanePair, -0.06f}},
                              {{LanePair, -0.06f}, {LanePair + 2, -0.25f}}};
    for (size_t i = 1; i < sections.size(); i++) {
        AddSwept(course.asphalt, RoadLook(Asphalt, lines), sections[i - 1], sections[i], surface);
        for (const auto& side : verges) AddSwept(course.gravel, verge, sections[i - 1], sections[i], side);
    }
    course.lanes.push_back({path, LanePair});
}

/// In squares, so that each tile of the landscape can take its own.
void AddSurface(Mesh& mesh, const Look& look, Patch patch, float square, const std::function<float(vec2)>& height) {
    const glm::ivec2 squares = ceil((patch.high - patch.low) / square);
    const auto first = uint32_t(mesh.Mark());
    const auto row = uint32_t(squares.x + 1);
    for (const float z : Steps(patch.low.y, patch.high.y, squares.y)) {
        for (const float x : Steps(patch.low.x, patch.high.x, squares.x)) {
            const vec3 normal(height({x - 0.2f, z}) - height({x + 0.2f, z}), 0.4f,
                              height({x, z - 0.2f}) - height({x, z + 0.2f}));
            const uint32_t point = mesh.Point({x, height({x, z}), z}, normalize(normal), look, {x - patch.low.x, z});
            // The first point of a row and the whole first row have no square behind them. With 11
            // points to a row, point 12 is the first to close one, from 0, 1, 12 and 11.
            if ((point - first) % row > 0 && point - first > row)
                mesh.Quad(point - row - 1, point - row, point, point - 1);
        }
    }
}

void AddPatch(Course& course, const Look& look, Patch patch, int layer) {
    AddSurface(course.asphalt, look, patch, 10, [=](vec2) { return Level + Layer(layer); });
    course.patches.push_back(patch);
}

/// A pavement inside an outline that runs clockwise seen from above, with a kerb all round.
void AddPavement(Course& course, Patch patch, float cornerRadius) {
    const Line2 outline =
        Round({patch.low, {patch.low.x, patch.high.y}, patch.high, {patch.high.x, patch.low.y}}, cornerRadius, 6, 10);
    const vec2 middle = (patch.low + patch.high) / 2.0f;
    const auto at = [](vec2 point, float height) { return AtHeight(point, Level + height); };
    // Each edge gives an upright kerb, its flat top and a triangle of slabs to the middle. Such a
    // fan fills the outline without overlap only while the outline is convex.
    for (size_t i = 0; i < outline.size(); i++) {
        const vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
        const vec2 inA = a + normalize(middle - a) * 0.3f, inB = b + normalize(middle - b) * 0.3f;
        AddFace(course.asphalt, Kerb, {at(a, -0.2f), at(b, -0.2f), at(b, KerbHeight), at(a, KerbHeight)},
                at(a, 0) - at(middle, 0));
        AddFace(course.asphalt, Kerb, {at(a, KerbHeight), at(b, KerbHeight), at(inB, KerbHeight), at(inA, KerbHeight)});
        AddFace(course.asphalt, Slabs, {at(inA, KerbHeight), at(inB, KerbHeight), at(middle, KerbHeight)});
    }
    course.patches.push_back(patch);
}

void PaintBay(Course& course, Place bay) {
    // The place is where the king pin goes, so the bay reaches 2.4 m ahead of it and 13.2 m
    // behind, with a line across the back only.
    const mat4 place = At(bay.Position() + Up * Layer(2), bay.heading);
    const Look yellow = RoadLook(Hex(0xD9A018));
    for (const float side : {-2.2f, 2.2f})
        AddPaint(course.asphalt, Placed(place, {side, 0, 2.4f}), Placed(place, {side, 0, -13.2f}), 0.18f, yellow);
    AddPaint(course.asphalt, Placed(place, {-2.2f, 0, -13.2f}), Placed(place, {2.2f, 0, -13.2f}), 0.18f, yellow);
}

void AddYard(Course& course) {
    AddPatch(course, {Hex(0x77787A), Made::Wall}, {{-76, -140}, {18, -36}}, 0);
    for (const Place bay : {TrailerStart, ReverseBay, PerpendicularBay, OpenBay}) PaintBay(course, bay);
}

void AddSlalom(Course& course) {
    AddPatch(course, RoadLook(Asphalt), {{33, -66}, {57, 160}}, 0);
    for (const float x : {33.6f, 56.4f})
        for (const float z : Steps(-52, 152, 17))
            if (std::abs(z + 4 - 80) > 8)
                AddPaint(course.asphalt, {x, Level + Layer(1), z}, {x, Level + Layer(1), z + 7}, 0.2f);
    for (const float z : Steps(-20, 140, 4)) {
        for (const vec2& offset : {vec2(0, 0), {0, 0.9f}, {0, -0.9f}})
            course.cones.emplace_back(45 + offset.x, Level, z + offset.y);
        for (const float side : {-7.0f, 7.0f}) course.cones.emplace_back(45 + side, Level, z - 20);
    }
}

void AddTownCorner(Course& course) {
    AddRoad(course, Path({{-30, -40}, {-30, 234}}, 1), DashedMiddle, -1);
    AddRoad(course, Path({{-30, 80}, {88, 80}}, 1), DashedMiddle, -2);
    // Fills the ground that the pavements' corners, rounded by 9 m, leave open beside the
    // crossing. At layer -3 it stays under both roads and their lines.
    AddPatch(course, RoadLook(Asphalt), {{-36, 66}, {-14, 94}}, -3);
    AddPavement(course, {{-25.7f, 30}, {26, 75.7f}}, 9);
    AddPavement(course, {{-25.7f, 84.3f}, {26, 130}}, 9);
    AddPavement(course, {{-56, 30}, {-34.3f, 130}}, 2);
    for (const float x : Steps(-33.4f, -26.6f, 7))
        AddPaint(course.asphalt, {x, Level + Layer(1), 58}, {x, Level + Layer(1), 62}, 0.5f);
}

void AddRoughLane(Course& course) {
    AddRoad(course, Path({{-90, -150}, {-90, -130}, {-150, -160}, {-150, -100}}, 22), Marked, -1);
    AddRoad(course, Path({{-150, 40}, {-150, 170}, {-90, 130}}, 22), Marked, -1);
    // Overlaps the smooth roads by 1 m at both ends. The bumps have faded out there and the
    // surface lies 0.02 m below Level, under the roads at 0.012 m, so the road is what is seen.
    const Patch uneven{{-155, -101}, {-145, 41}};
    const auto bumpy = [](vec2 point) {
        return Level - 0.02f + (Bumps(point) + 0.15f) * Smooth(5, 3.5f, std::abs(point.x + 150)) - 0.15f;
    };
    AddSurface(course.gravel, RoadLook(Hex(0x877A68)), uneven, 0.7f, bumpy);
    course.patches.push_back(uneven);

    // One for the right wheels, one for the left, one for all.
    for (const Patch& kerb :
         {Patch{{-149.6f, 70}, {-146.5f, 82}}, {{-153.5f, 94}, {-150.4f, 106}}, {{-154, 118}, {-146, 130}}})
        AddPavement(course, kerb, 0.4f);
}

}  // namespace

// The hill is whole within 10 m of x = 150 and gone at 52 m, so the oval's straight at x = 90
// stays level.
float RoadHeight(vec2 point) { return Level + HillProfile(point.y) * Smooth(52, 10, std::abs(point.x - 150)); }

float Course::Clearance(vec2 point) const {
    float nearest = 1000;
    for (const Patch& patch : patches) {
        // How far the point lies outside on each axis, negative within. The larger one counts: 3 m
        // off one side and 4 m off another give 4.
        const vec2 outside = max(patch.low - point, point - patch.high);
        nearest = std::min(nearest, std::max(outside.x, outside.y));
    }
    if (length(point) > 600) return nearest;
    // Measured to the points of the path, not to the lines between them. With points 3 m apart, a
    // spot on the road's edge midway between two gets 0.25 m rather than 0.
    for (const Lane& lane : lanes)
        for (const vec3& middle : lane.middle)
            nearest = std::min(nearest, distance(OnMap(middle), point) - lane.halfWidth);
    return nearest;
}

Course LayOutCourse() {
    Course course;
    AddRoad(course, Oval(), DashedEdgePlus | DashedEdgeMinus | DashedMiddle, 0);
    AddRoad(course, Path({{-90, -60}, {90, -60}}, 1), DashedMiddle, -1);
    AddRoad(course, Path({{45, 155}, {45, 226}}, 1), DashedMiddle, -1);
    AddRoad(course, Path({{90, -140}, {150, -205}, {150, 205}, {90, 140}}, 24), Marked, -1);
    AddYard(course);
    AddSlalom(course);
    AddTownCorner(course);
    AddRoughLane(course);
    Furnish(course);
    return course;
}

}  // namespace content::proving
