#include "content/kit/Shell.h"

#include <algorithm>

namespace content {

Shell::Shell(std::vector<Slice> bottomToTop, Form form) : slices(std::move(bottomToTop)), form(form) {
    const Slice& measured = slices[std::min<size_t>(1, slices.size() - 1)];
    across = (measured.half - measured.corner) * (1 - form.taper);
    around = measured.corner * Pi / 2;
    along = std::max(0.05f, measured.front - measured.back - measured.corner - form.bow * 0.7f);
}

Shell::Slice Shell::Straight(float y) const {
    size_t above = 1;
    while (above + 1 < slices.size() && slices[above].y < y) above++;
    const Slice& a = slices[above - 1];
    const Slice& b = slices[above];
    const float t = std::clamp((y - a.y) / (b.y - a.y), 0.f, 1.f);
    return {y, glm::mix(a.front, b.front, t), glm::mix(a.half, b.half, t), glm::mix(a.corner, b.corner, t),
            glm::mix(a.back, b.back, t)};
}

// Averaging over a short height rounds every edge of the profile; the ends are left where they are.
Shell::Slice Shell::Cut(float y) const {
    constexpr int Samples = 5;
    const float reach = std::clamp(std::min(y - Bottom(), Top() - y), 0.f, form.soft);
    Slice sum{y, 0, 0, 0, 0};
    for (int i = 0; i < Samples; i++) {
        const Slice slice = Straight(y + reach * float(i - 2) * 0.5f);
        sum.front += slice.front / Samples;
        sum.half += slice.half / Samples;
        sum.corner += slice.corner / Samples;
        sum.back += slice.back / Samples;
    }
    return sum;
}

vec3 Shell::At(vec2 p) const {
    const Slice slice = Cut(p.y);
    const float u = std::abs(p.x);
    const float flat = slice.half - slice.corner;
    const float curve = form.bow / (slice.half * slice.half);
    float x = std::min(u / across, 1.f) * flat;
    float z = slice.front - curve * x * x;
    if (u > across) {
        const float lean = std::atan(2 * curve * flat);
        const float angle = glm::mix(lean, Pi / 2, std::min((u - across) / around, 1.f));
        x += slice.corner * (std::sin(angle) - std::sin(lean)) / (1 - std::sin(lean));
        z -= slice.corner * (std::cos(lean) - std::cos(angle));
    }
    if (u > Side()) z = glm::mix(z, slice.back, std::min((u - Side()) / along, 1.f));
    if (u > Back()) x = std::max(0.f, slice.half * (1 - (u - Back()) / slices[0].half));
    const float forwards = std::clamp((z - slice.back) / (slices[0].front - slice.back), 0.f, 1.f);
    const float y = p.y - form.drop * forwards * forwards * (p.y - Bottom()) / (Top() - Bottom());
    x *= 1 - form.taper * forwards;
    return {p.x < 0 ? x : -x, y, z};
}

float Shell::AroundAt(float z, float y) const {
    const float begin = At({Side(), y}).z;
    return Side(along * (begin - z) / (begin - Cut(y).back));
}

Surface Shell::Outside() const {
    return {[shell = *this](vec2 p) { return shell.At(p); }};
}

Surface Shell::Inside(float by) const { return Reversed(Lift(Outside(), -by)); }

std::vector<float> Shell::Columns() const {
    std::vector<float> columns = Steps(0, across, 4);
    for (float u : Steps(Corner(0.2f), Side(), 4)) columns.push_back(u);
    for (float u : Steps(Side(along / 4), Back(-0.025f), 3)) columns.push_back(u);
    columns.insert(columns.end(), {Back(), Back(0.025f), Back(slices[0].half * 0.995f), Back(slices[0].half)});
    return columns;
}

std::vector<float> Shell::Rows() const {
    std::vector<float> rows{Bottom(), Top()};
    for (size_t i = 1; i + 1 < slices.size(); i++)
        for (float shift : {-1.f, 0.f, 1.f}) {
            const float y = std::clamp(slices[i].y + shift * form.soft, Bottom(), Top());
            if (std::ranges::none_of(rows, [&](float row) { return std::abs(row - y) < form.soft * 0.2f; }))
                rows.push_back(y);
        }
    std::ranges::sort(rows);
    return rows;
}

void Shell::Wall(Mesh& mesh, const Look& look, const std::vector<vec4>& holes) const {
    const size_t first = mesh.Mark();
    mesh.Skin(look, Outside(), Columns(), Rows(), holes);
    // The surface ends in the middle of the back, where it has no slope to take a normal from.
    for (MeshPoint& vertex : std::span(mesh.vertices).subspan(first))
        if (vertex.uv.x > Back(slices[0].half * 0.99f)) vertex.normal = Outside().Normal({Back(0.1f), vertex.uv.y});
}

void Shell::ArchedWall(Mesh& mesh, const Look& look, const std::vector<Arch>& wheels) const {
    std::vector<float> columns = Columns();
    for (const Arch& arch : wheels)
        for (vec2 p : Arc({arch.z, arch.y}, arch.radius, 0, 180, 12)) columns.push_back(AroundAt(p.x, arch.y));
    for (const Arch& arch : wheels)
        for (float end : {-1.f, 1.f}) columns.push_back(AroundAt(arch.z + end * (arch.radius + 0.02f), arch.y));
    auto lowest = [&](float u) {
        float y = Bottom();
        for (const Arch& arch : wheels) {
            const float aside = At({u, arch.y}).z - arch.z;
            const float squared = arch.radius * arch.radius - aside * aside;
            if (squared > -0.004f && u <= Back()) y = std::max(y, arch.y + std::sqrt(std::max(0.f, squared)));
        }
        return std::min(y, Top());
    };
    const Surface outside = Outside();
    const size_t first = mesh.Mark();
    std::ranges::sort(columns);
    const std::vector<float> rows = Rows();
    // Rows below an arch are pushed up onto its edge, where their triangles vanish.
    for (float u : columns)
        for (float row : rows) {
            const vec2 p(u, std::max(row, lowest(u)));
            mesh.Point(At(p), outside.Normal({std::min(u, Back(slices[0].half * 0.9f)), p.y}), look, p);
        }
    for (size_t column = 0; column + 1 < columns.size(); column++)
        for (size_t row = 0; row + 1 < rows.size(); row++) {
            const auto here = uint32_t(first + column * rows.size() + row);
            const auto next = uint32_t(here + rows.size());
            mesh.Quad(here, next, next + 1, here + 1);
        }
}

void Shell::Lid(Mesh& mesh, const Look& look, float y, float up) const {
    const float length = slices[0].front - slices[0].back;
    const std::vector<float> columns = Columns();
    for (size_t i = 0; i < columns.size(); i++) {
        const vec3 edge = At({columns[i], y});
        const float slope = up > 0 ? 2 * form.drop * (edge.z - slices[0].back) / (length * length) : 0;
        const vec3 normal = glm::normalize(vec3(0, up, slope));
        // Leaning outwards at the edge makes a flat roof look gently crowned.
        const vec3 crowned = glm::normalize(normal + vec3(edge.x * 0.16f, 0, 0));
        const uint32_t outer = mesh.Point(edge, crowned, look);
        const uint32_t inner = mesh.Point({0, edge.y, edge.z}, normal, look);
        if (i > 0) mesh.Quad(outer - 2, outer, inner, inner - 2);
    }
}

}  // namespace content
