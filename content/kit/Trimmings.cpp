/*
 * Cuts flat outlines, and turns lines, outlines and boxes into triangles that are appended to a
 * Mesh. LeftOf is the one cutting step: Overlap runs it along the edges of the other outline, and
 * AddFacets runs it twice to get the band between two rows. Overlap and Without first bring their
 * second outline into counter-clockwise order, since left has to mean inside. The shapes note the
 * mesh's Mark before they add points and count their corners from there, so the mesh may already
 * hold others.
 */
#include "content/kit/Trimmings.h"

#include <algorithm>

namespace content {
namespace {

Line2 CounterClockwise(Line2 outline) {
    if (Area(outline) < 0) std::ranges::reverse(outline);
    return outline;
}

// What lies to the left of the line through two points.
Line2 LeftOf(const Line2& outline, vec2 from, vec2 to) {
    // The direction turned a quarter to the left. Its length doesn't matter, as only signs and
    // ratios of the distances are used.
    const vec2 inwards(from.y - to.y, to.x - from.x);
    Line2 left;
    for (size_t i = 0; i < outline.size(); i++) {
        const vec2 here = outline[i], next = outline[(i + 1) % outline.size()];
        const float hereInside = glm::dot(here - from, inwards), nextInside = glm::dot(next - from, inwards);
        if (hereInside >= 0) left.push_back(here);
        // Only a true change of sides adds a point, so a corner exactly on the line is not
        // doubled. Distances of 1 and -3 cut the edge at 1 / 4 of its way.
        if (hereInside * nextInside < 0) left.push_back(glm::mix(here, next, hereInside / (hereInside - nextInside)));
    }
    return left;
}

}  // namespace

void AddBead(Mesh& mesh, const Look& look, const Surface& surface, const Line2& line, float width, float raise) {
    const auto base = uint32_t(mesh.Mark());
    // The line must hold at least two points, and neighbours must differ, or there is no direction
    // to normalise.
    const size_t last = line.size() - 1;
    const bool closed = line.front() == line.back();
    for (size_t i = 0; i <= last; i++) {
        const vec2 p = line[i];
        // A closed line holds its first point twice, so the neighbours across the joint are last -
        // 1 and 1. An open end stands in for its own missing neighbour.
        const vec2 before = line[i > 0    ? i - 1
                                 : closed ? last - 1
                                          : 0],
                   after = line[i < last ? i + 1
                                : closed ? 1
                                         : last];
        const vec2 along = glm::normalize(after - before);
        const vec2 aside = vec2(-along.y, along.x) * width * 0.5f;
        const vec3 normal = surface.Normal(p);
        const vec3 sideways = Normalise(surface.at(p + aside) - surface.at(p - aside));
        // Three points make a cross-section: both edges on the surface with normals leaning 45
        // degrees outwards, and a raised middle between them. The quads below count on this order.
        mesh.Point(surface.at(p - aside), glm::normalize(normal - sideways), look);
        mesh.Point(surface.at(p) + normal * raise, normal, look);
        mesh.Point(surface.at(p + aside), glm::normalize(normal + sideways), look);
    }
    // The first point of the last cross-section. The loop stops before it, because each step joins
    // a section to the one three points further on.
    const uint32_t end = base + 3 * uint32_t(last);
    for (uint32_t here = base; here < end; here += 3)
        for (uint32_t k : {here, here + 1}) mesh.Quad(k, k + 1, k + 4, k + 3);
    if (closed) return;
    for (auto [tip, inner] : {std::pair(base, base + 3), std::pair(end, end - 3)}) {
        const vec3 out = Normalise(mesh.vertices[tip + 1].position - mesh.vertices[inner + 1].position);
        const vec3 normal = glm::normalize(out + mesh.vertices[tip + 1].normal);
        // The cap gets points of its own, since its normal leans out past the end while the
        // strip's must not.
        const auto cap = uint32_t(mesh.Mark());
        for (uint32_t k = tip; k < tip + 3; k++) mesh.Point(vec3(mesh.vertices[k].position), normal, look);
        mesh.Triangle(cap, cap + 1, cap + 2);
    }
}

void AddCushion(Mesh& mesh, const Look& look, const mat4& place, vec3 size, float radius) {
    // Staying below half of the shortest side keeps core positive: a side of 0.1 allows a radius
    // of 0.049 and leaves a core of 0.001.
    radius = std::min(radius, std::min({size.x, size.y, size.z}) * 0.49f);
    const vec3 core = size * 0.5f - radius;
    constexpr uint32_t Points = 12;
    constexpr float Slopes[] = {-70, -15, 15, 70};  // degrees of each ring towards its end
    const auto base = uint32_t(mesh.Mark());
    for (float slope : Slopes)
        for (uint32_t k = 0; k < Points; k++) {
            // Each quarter turn has points at 8, 45 and 82 degrees. None lies on an axis and no
            // slope is 0, so the sign taken below is never 0 and each point belongs to one corner
            // of the box.
            const float angle = glm::radians(float(k / 3) * 90 + 8 + float(k % 3) * 37), rise = glm::radians(slope);
            const vec3 normal(std::cos(angle) * std::cos(rise), std::sin(angle) * std::cos(rise), std::sin(rise));
            mesh.Point(glm::sign(normal) * core + normal * radius, normal, look);
        }
    const uint32_t top = base + 3 * Points;
    for (uint32_t ring = base; ring < top; ring += Points)
        for (uint32_t k = 0; k < Points; k++)
            mesh.Quad(ring + k, ring + (k + 1) % Points, ring + Points + (k + 1) % Points, ring + Points + k);
    // The fans reuse the points of the outer rings, so the shading runs on from the rounding into
    // the ends.
    for (uint32_t ring : {base, top})
        for (uint32_t k = 2; k < Points; k++) mesh.Triangle(ring, ring + k - 1, ring + k);
    mesh.Move(base, place);
}

Line2 Corners(vec4 rectangle) {
    return {
        {rectangle.x, rectangle.y}, {rectangle.z, rectangle.y}, {rectangle.z, rectangle.w}, {rectangle.x, rectangle.w}};
}

Line2 Closed(Line2 outline) {
    // The outline must not be empty. AddBead knows a closed line by these equal ends.
    outline.push_back(vec2(outline.front()));
    return outline;
}

Line2 Divided(const Line2& line, float longest) {
    Line2 divided;
    for (size_t i = 0; i + 1 < line.size(); i++) {
        // A stretch of 2.5 with longest 1 becomes three pieces of 0.83. Each piece adds only its
        // start, so two equal neighbours give no piece and the first is dropped.
        const int pieces = int(std::ceil(glm::distance(line[i], line[i + 1]) / longest));
        for (int k = 0; k < pieces; k++) divided.push_back(glm::mix(line[i], line[i + 1], float(k) / float(pieces)));
    }
    divided.push_back(line.back());
    return divided;
}

Line2 Overlap(const Line2& outline, const Line2& other) {
    if (other.size() < 3) return {};
    const Line2 edges = Closed(CounterClockwise(other));
    Line2 left = outline;
    // Each edge cuts away what lies outside it. Edges shorter than a hundredth of a millimetre are
    // passed over, as their direction is mostly rounding.
    for (size_t i = 0; i + 1 < edges.size(); i++)
        if (glm::distance(edges[i], edges[i + 1]) > 1e-5f) left = LeftOf(left, edges[i], edges[i + 1]);
    return left;
}

std::vector<Line2> Without(vec4 rectangle, const Line2& hole) {
    // Two pieces of full height stand beside the hole, which must have points and lie within the
    // rectangle. What remains is above and below it.
    const auto [left, right] = std::ranges::minmax(hole, {}, [](vec2 p) { return p.x; });
    std::vector<Line2> pieces{Corners({rectangle.x, rectangle.y, left.x, rectangle.w}),
                              Corners({right.x, rectangle.y, rectangle.z, rectangle.w})};
    const Line2 edges = Closed(CounterClockwise(hole));
    for (size_t i = 0; i + 1 < edges.size(); i++) {
        const vec2 from = edges[i], to = edges[i + 1];
        // Counter-clockwise, the lower edges run to the right and reach down to the lower border,
        // while the upper ones run back to the left and reach up.
        const float border = to.x > from.x ? rectangle.y : rectangle.w;
        pieces.push_back({from, {from.x, border}, {to.x, border}, to});
    }
    // Upright edges of the hole, and a hole that touches a side of the rectangle, leave pieces
    // without area.
    std::erase_if(pieces, [](const Line2& piece) { return std::abs(Area(piece)) < 1e-6f; });
    return pieces;
}

void AddFacets(Mesh& mesh, const Look& look, const Surface& surface, const Line2& outline,
               const std::vector<float>& rows, float lift) {
    for (size_t row = 0; row + 1 < rows.size(); row++) {
        const float low = rows[row], high = rows[row + 1];
        // The upper line is given from right to left, so that its left side is the one below. The
        // rows must rise.
        const Line2 piece = LeftOf(LeftOf(outline, {0, low}, {1, low}), {1, high}, {0, high});
        if (piece.size() < 3) continue;
        const auto base = uint32_t(mesh.Mark());
        for (vec2 p : piece) {
            const float up = (p.y - low) / (high - low);
            const vec3 normal = glm::normalize(glm::mix(surface.Normal({p.x, low}), surface.Normal({p.x, high}), up));
            // Points are mixed between the two rows instead of taken from the surface at p, so
            // they stay on the straight facet and neighbours agree along it.
            mesh.Point(glm::mix(surface.at({p.x, low}), surface.at({p.x, high}), up) + normal * lift, normal, look);
        }
        for (uint32_t k = 2; k < piece.size(); k++) mesh.Triangle(base, base + k - 1, base + k);
    }
}

// Works on the whole mesh, so it belongs after the last metal part, and once only: each call tips
// again. A level normal rises by about 9 degrees.
void TipMetalToTheSky(Mesh& mesh) {
    for (MeshPoint& point : mesh.vertices)
        if (point.made == Made::Chrome || point.made == Made::Metal)
            point.normal = glm::normalize(point.normal + vec3(0, 0.16f, 0));
}

}  // namespace content
