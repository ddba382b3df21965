// The shapes of a Mesh that are laid on a Surface.
#include <algorithm>

#include "content/kit/Mesh.h"

namespace content {
namespace {

constexpr float Sunk = -0.002f;  // edges start just below the surface, so that no gap shows

std::vector<float> GridLines(std::vector<float> lines, const std::vector<vec4>& holes, int axis) {
    for (vec4 hole : holes) lines.insert(lines.end(), {hole[axis], hole[axis + 2]});
    std::ranges::sort(lines);
    const auto doubles = std::ranges::unique(lines, [](float a, float b) { return std::abs(a - b) < 1e-4f; });
    lines.erase(doubles.begin(), doubles.end());
    return lines;
}

bool InHole(const std::vector<vec4>& holes, vec2 p) {
    return std::ranges::any_of(holes,
                               [p](vec4 hole) { return p.x > hole.x && p.x < hole.z && p.y > hole.y && p.y < hole.w; });
}

// What is left of an outline on the side of a grid line that `keep` (1 or -1) points to.
Line2 Clipped(const Line2& outline, int axis, float at, float keep) {
    Line2 left;
    for (size_t i = 0; i < outline.size(); i++) {
        const vec2 from = outline[i];
        const vec2 to = outline[(i + 1) % outline.size()];
        const float fromInside = (from[axis] - at) * keep;
        const float toInside = (to[axis] - at) * keep;
        if (fromInside >= 0) left.push_back(from);
        if (fromInside * toInside < 0) left.push_back(glm::mix(from, to, fromInside / (fromInside - toInside)));
    }
    return left;
}

// How many rings of vertices a plate needs to stay clear of a bent surface.
int RingsFor(const Surface& surface, const Line2& outline, vec2 middle) {
    float sag = 0;
    for (vec2 p : outline) {
        const vec3 straight = (surface.at(p) + surface.at(middle)) * 0.5f;
        sag = std::max(sag, glm::distance(straight, surface.at((p + middle) * 0.5f)));
    }
    return std::clamp(int(std::ceil(std::sqrt(sag / 0.002f))), 1, 4);
}

void BevelPanel(Mesh& mesh, const Look& look, const Surface& surface, const Line2& outline, uint32_t top) {
    const auto count = uint32_t(outline.size());
    const auto base = uint32_t(mesh.Mark());
    for (uint32_t i = 0; i < count; i++) {
        const MeshPoint upper = mesh.vertices[top + i];
        const vec3 foot = surface.Above(outline[i], Sunk);
        const vec3 slope = foot - upper.position;
        const vec3 sideways = slope - upper.normal * glm::dot(slope, upper.normal);
        const vec3 out = glm::length(sideways) > 1e-7f ? glm::normalize(sideways) : vec3(0);
        mesh.Point(upper.position, glm::normalize(upper.normal + out * 0.35f), look, upper.uv);
        mesh.Point(foot, glm::normalize(upper.normal * 0.3f + out), look, outline[i]);
    }
    for (uint32_t i = 0; i < count; i++) {
        const uint32_t here = base + 2 * i;
        const uint32_t next = base + 2 * ((i + 1) % count);
        mesh.Quad(here, next, next + 1, here + 1);
    }
}

}  // namespace

void Mesh::Skin(const Look& look, const Surface& surface, const std::vector<float>& us, const std::vector<float>& vs,
                const std::vector<vec4>& holes) {
    const std::vector<float> columns = GridLines(us, holes, 0);
    const std::vector<float> rows = GridLines(vs, holes, 1);
    const size_t base = Mark();
    for (float v : rows)
        for (float u : columns) Point(surface.at({u, v}), surface.Normal({u, v}), look, {u, v});
    for (size_t row = 0; row + 1 < rows.size(); row++)
        for (size_t column = 0; column + 1 < columns.size(); column++) {
            if (InHole(holes, vec2(columns[column] + columns[column + 1], rows[row] + rows[row + 1]) * 0.5f)) continue;
            const auto low = uint32_t(base + row * columns.size() + column);
            const auto high = uint32_t(low + columns.size());
            Quad(low, low + 1, high + 1, high);
        }
}

void Mesh::Patch(const Look& look, const Surface& surface, const Line2& outline, const std::vector<float>& us,
                 const std::vector<float>& vs, const std::vector<vec4>& holes) {
    const std::vector<float> columns = GridLines(us, holes, 0);
    const std::vector<float> rows = GridLines(vs, holes, 1);
    for (size_t row = 0; row + 1 < rows.size(); row++) {
        const Line2 band = Clipped(Clipped(outline, 1, rows[row], 1), 1, rows[row + 1], -1);
        for (size_t column = 0; column + 1 < columns.size(); column++) {
            const Line2 piece = Clipped(Clipped(band, 0, columns[column], 1), 0, columns[column + 1], -1);
            if (piece.size() < 3 || InHole(holes, Middle(piece))) continue;
            const auto base = uint32_t(Mark());
            for (vec2 p : piece) Point(surface.Above(p, 0.0025f), surface.Normal(p), look, p);
            for (uint32_t k = 2; k < piece.size(); k++) Triangle(base, base + k - 1, base + k);
        }
    }
}

void Mesh::Panel(const Look& look, const Surface& surface, const Line2& outline, float raise, float bevel) {
    const Line2 top = Shrink(outline, bevel);
    const vec2 middle = Middle(top);
    auto corner = [&](vec2 p) {
        const vec3 normal = surface.Normal(p);
        return Point(surface.at(p) + normal * raise, normal, look, p);
    };
    const auto base = uint32_t(Mark());
    const auto count = uint32_t(top.size());
    const int rings = RingsFor(surface, top, middle);
    for (int ring = 0; ring < rings; ring++)
        for (vec2 p : top) corner(glm::mix(p, middle, float(ring) / float(rings)));
    const uint32_t center = corner(middle);
    const uint32_t innermost = center - count;
    for (uint32_t i = 0; i < count; i++) {
        const uint32_t next = (i + 1) % count;
        for (uint32_t ring = base; ring < innermost; ring += count)
            Quad(ring + i, ring + next, ring + count + next, ring + count + i);
        Triangle(innermost + i, innermost + next, center);
    }
    if (bevel > 0 && raise > 0) BevelPanel(*this, look, surface, outline, base);
}

void Mesh::Rim(const Look& look, const Surface& surface, const Line2& outline, float width, float raise) {
    struct Ring {
        float inset, height, lean;
    };
    const Ring rings[] = {{0, Sunk, -1}, {0.25f, raise, -0.5f}, {0.75f, raise, 0.5f}, {1, Sunk, 1}};
    const Line2 inner = Shrink(outline, width);
    const auto base = uint32_t(Mark());
    const auto count = uint32_t(outline.size());
    for (const Ring& ring : rings)
        for (uint32_t i = 0; i < count; i++) {
            const vec2 p = glm::mix(outline[i], inner[i], ring.inset);
            const vec3 normal = surface.Normal(p);
            vec3 inwards = surface.at(inner[i]) - surface.at(outline[i]);
            if (glm::length(inwards) > 0) inwards = glm::normalize(inwards);
            Point(surface.at(p) + normal * ring.height, glm::normalize(normal + inwards * ring.lean), look, p);
        }
    for (uint32_t ring = base; ring < base + 3 * count; ring += count)
        for (uint32_t i = 0; i < count; i++) {
            const uint32_t next = (i + 1) % count;
            Quad(ring + i, ring + next, ring + count + next, ring + count + i);
        }
}

void Mesh::Seam(const Surface& surface, const Line2& line, float width, vec3 color) {
    for (size_t i = 0; i + 1 < line.size(); i++) {
        const float length = glm::distance(line[i], line[i + 1]);
        if (length < 1e-5f) continue;
        const vec2 along = (line[i + 1] - line[i]) / length;
        const vec2 aside = vec2(-along.y, along.x) * width * 0.5f;
        for (float t : Steps(0, 1, int(std::ceil(length / 0.16f)))) {
            const vec2 p = glm::mix(line[i], line[i + 1], t);
            const vec3 normal = surface.Normal(p);
            const uint32_t left = Point(surface.at(p - aside) + normal * 0.004f, normal, {color, Made::Plastic});
            const uint32_t right = Point(surface.at(p + aside) + normal * 0.004f, normal, {color, Made::Plastic});
            if (t > 0) Quad(left - 2, right - 2, right, left);
        }
    }
}

}  // namespace content
