/*
 * Turns a distance field into triangles and appends them to a mesh. A grid of samples gives one
 * net of points and indices, thinned to the triangle budget; each dye then takes the whole list of
 * facets in turn and cuts those its edge crosses. Facets share points by index all the way, so
 * neighbours stay joined. Only at the end does a point become a mesh vertex, once for each dye
 * that uses it, which keeps the edges of colours hard. Points and normals both come from the
 * field, not from the triangles.
 */
#include "content/people/figure/Clay.h"

#include <algorithm>
#include <array>
#include <map>

#include <meshoptimizer.h>

namespace content::people {
namespace {

using glm::ivec3;

// Four samples at the corners of a tetrahedron give the slope: the corners add up to zero, so the
// field's own value cancels and only its change remains. This takes two samples fewer than a pair
// on each axis.
vec3 Outward(const Distance& shape, vec3 p) {
    vec3 slope(0);
    for (vec3 corner : {vec3(1, -1, -1), vec3(-1, -1, 1), vec3(-1, 1, -1), vec3(1, 1, 1)})
        slope += corner * shape(p + corner * 0.001f);
    // Where the field is flat or its changes cancel there is no direction, and normalizing would
    // divide by zero.
    return glm::length(slope) > 1e-9f ? glm::normalize(slope) : Axis::Up;
}

// The wrap lets callers ask for axis + 1 and axis + 2 to get the other two axes: for z these are x
// and y.
ivec3 Unit(int axis) {
    ivec3 unit(0);
    unit[axis % 3] = 1;
    return unit;
}

// `high` is excluded, and a range with low >= high visits nothing. With a larger step the last
// block may reach beyond `high`, so whoever fills the block has to clip it.
void ForEachCell(ivec3 low, ivec3 high, int step, const auto& visit) {
    for (int z = low.z; z < high.z; z += step)
        for (int y = low.y; y < high.y; y += step)
            for (int x = low.x; x < high.x; x += step) visit(ivec3(x, y, z));
}

// One point in each cell that the surface crosses, and one quad round each edge that it crosses.
class Net {
public:
    // `size` counts samples, one more than cells: a side of 2.5 cells is rounded up to 3 cells and
    // gets 4 samples.
    Net(const Distance& shape, const Mould& mould)
        : shape(shape), mould(mould), size(ivec3(glm::ceil(mould.box.Size() / mould.cell)) + 1) {
        values.resize(size_t(size.x * size.y * size.z));
        // Zero-filled, and 0 means that the cell has no point.
        pointOfCell.resize(values.size());
        ForEachCell(ivec3(0), size, Block, [this](ivec3 corner) { SampleBlock(corner); });
        // Stops at size - 1 because a cell also reads the samples one step further on.
        for (ivec3 corner : nearBlocks)
            ForEachCell(corner, glm::min(corner + Block, size - 1), 1, [this](ivec3 cell) { AddPoint(cell); });
        // Starts at 1 because a quad looks back one cell along two axes, also into neighbouring
        // blocks, whose points are there by now.
        for (ivec3 corner : nearBlocks)
            ForEachCell(glm::max(corner, 1), glm::min(corner + Block, size - 1), 1,
                        [this](ivec3 cell) { AddQuads(cell); });
        Simplify();
    }

    std::vector<vec3> points;
    std::vector<uint32_t> indices;

private:
    static constexpr int Block = 4;

    size_t Index(ivec3 cell) const { return size_t((cell.z * size.y + cell.y) * size.x + cell.x); }
    float Value(ivec3 cell) const { return values[Index(cell)]; }
    // Zero counts as outside, so the two values of a crossing edge always differ and the division
    // in AddPoint is never by zero.
    bool Crosses(ivec3 a, ivec3 b) const { return (Value(a) < 0) != (Value(b) < 0); }
    vec3 Place(vec3 cell) const { return mould.box.min + cell * mould.cell; }

    // A block far from the surface is judged by its middle alone.
    void SampleBlock(ivec3 corner) {
        const float middle = shape(Place(vec3(corner) + Block * 0.5f));
        // The limit is 6.8 cells, while the corners of a block are about 3.5 cells from its
        // middle. So the surface is not missed even by a field that changes almost twice as fast
        // as the distance. The filled-in value keeps the right sign for neighbours that read it.
        const bool isFar = std::abs(middle) > Block * mould.cell * 1.7f;
        if (!isFar) nearBlocks.push_back(corner);
        ForEachCell(corner, glm::min(corner + Block, size), 1,
                    [&](ivec3 cell) { values[Index(cell)] = isFar ? middle : shape(Place(cell)); });
    }

    void AddPoint(ivec3 cell) {
        vec3 sum(0);
        float crossings = 0;
        // Four edges for each axis; the two low bits of the number shift the edge along the other
        // two axes. Edge 6 runs along y, shifted by one in x.
        for (int edge = 0; edge < 12; edge++) {
            const int axis = edge / 4;
            const ivec3 from = cell + Unit(axis + 1) * (edge & 1) + Unit(axis + 2) * (edge >> 1 & 1);
            const ivec3 to = from + Unit(axis);
            if (!Crosses(from, to)) continue;
            // The crossing is found by proportion: values of -1 and 3 put it a quarter of the way
            // along.
            sum += mix(vec3(from), vec3(to), Value(from) / (Value(from) - Value(to)));
            crossings++;
        }
        if (crossings == 0) return;
        const vec3 point = Place(sum / crossings);
        // The mean of the crossings lies only near the surface, so it is moved there along the
        // slope. The limit of half a cell keeps a field that overstates distances from throwing
        // the point far off.
        const float away = std::clamp(shape(point), -mould.cell * 0.5f, mould.cell * 0.5f);
        points.push_back(point - Outward(shape, point) * away);
        // Stored after the push, so the first point gets 1.
        pointOfCell[Index(cell)] = uint32_t(points.size());
    }

    void AddQuads(ivec3 cell) {
        for (int axis = 0; axis < 3; axis++) {
            if (!Crosses(cell, cell + Unit(axis))) continue;
            const ivec3 u = Unit(axis + 1), v = Unit(axis + 2);
            // The four cells round the edge, in order, so that the quad does not cross itself.
            std::array<uint32_t, 4> quad{pointOfCell[Index(cell - u - v)], pointOfCell[Index(cell - v)],
                                         pointOfCell[Index(cell)], pointOfCell[Index(cell - u)]};
            // A neighbour in a block that was judged far has no point, and the quad is left out.
            if (std::ranges::count(quad, 0u) > 0) continue;
            for (uint32_t& corner : quad) corner--;
            // The edge runs from outside in, so the quad would face the wrong way; swapping two
            // opposite corners turns it round.
            if (Value(cell) > 0) std::swap(quad[1], quad[3]);
            // The two triangles share the diagonal from 0 to 2. Rotating by one makes it the
            // shorter diagonal and keeps the winding.
            if (glm::distance(points[quad[0]], points[quad[2]]) > glm::distance(points[quad[1]], points[quad[3]]))
                std::ranges::rotate(quad, quad.begin() + 1);
            indices.insert(indices.end(), {quad[0], quad[1], quad[2], quad[0], quad[2], quad[3]});
        }
    }

    void Simplify() {
        const size_t wanted = size_t(mould.triangles) * 3;
        if (indices.size() <= wanted) return;
        // Works in place and returns how many indices are left. The error limit of 1 is relative
        // to the size of the mesh, so in practice the triangle count decides. Points that are no
        // longer used stay in the list, but Cast writes only those that a facet names.
        indices.resize(meshopt_simplify(indices.data(), indices.data(), indices.size(), &points[0].x, points.size(),
                                        sizeof(vec3), wanted, 1, 0, nullptr));
    }

    const Distance& shape;
    const Mould& mould;
    ivec3 size;
    std::vector<float> values;
    std::vector<uint32_t> pointOfCell;  // counted from 1
    std::vector<ivec3> nearBlocks;
};

struct Facet {
    std::array<uint32_t, 3> corners;
    // Null means the basic look. Otherwise it points into the list given to Cast, which has to
    // outlive the facets.
    const Dye* dye = nullptr;
};

// Splits the facets that the edge of a dye crosses.
class Dyer {
public:
    Dyer(std::vector<vec3>& points, const Dye& dye) : points(points), dye(dye) {}

    // Moves the result out, so a Dyer serves for one pass.
    std::vector<Facet> Dyed(const std::vector<Facet>& facets) {
        for (const Facet& facet : facets) Split(facet);
        return std::move(result);
    }

private:
    bool IsInside(uint32_t point) const { return dye.inside(points[point]) < 0; }

    void Split(Facet facet) {
        const auto inside = std::ranges::count_if(facet.corners, [this](uint32_t point) { return IsInside(point); });
        if (inside == 0 || inside == 3) return Keep(facet, inside == 3);
        // When the corners differ, one of them is alone on its side. With two inside, the lone one
        // is outside; it is rotated to the front, which keeps the winding. The cut leaves a
        // triangle at that corner and a quad, made of two triangles, on the other side.
        const bool loneIsInside = inside == 1;
        while (IsInside(facet.corners[0]) != loneIsInside)
            std::ranges::rotate(facet.corners, facet.corners.begin() + 1);
        const auto [a, b, c] = facet.corners;
        const uint32_t ab = Crossing(a, b), ac = Crossing(a, c);
        Keep({{a, ab, ac}, facet.dye}, loneIsInside);
        Keep({{ab, b, c}, facet.dye}, !loneIsInside);
        Keep({{ab, c, ac}, facet.dye}, !loneIsInside);
    }

    // A later dye replaces an earlier one, so the order of the list matters. A guide leaves the
    // earlier dye in place.
    void Keep(Facet facet, bool isInside) {
        if (isInside && dye.kind == Dye::Hole) return;
        if (isInside && dye.kind != Dye::Guide) facet.dye = &dye;
        result.push_back(facet);
    }

    uint32_t Crossing(uint32_t a, uint32_t b) {
        // The key is the same from either end, so both facets at an edge get the same point and no
        // crack opens. The stored index is that of the point pushed below.
        const auto [found, isNew] = crossings.try_emplace(std::minmax(a, b), uint32_t(points.size()));
        if (!isNew) return found->second;
        vec3 inner = points[IsInside(a) ? a : b], outer = points[IsInside(a) ? b : a];
        // Nine halvings leave 1/512 of the edge, and the middle of that is at most 1/1024 off.
        for (int halving = 0; halving < 9; halving++) {
            const vec3 middle = (inner + outer) * 0.5f;
            (dye.inside(middle) < 0 ? inner : outer) = middle;
        }
        points.push_back((inner + outer) * 0.5f);
        return found->second;
    }

    std::vector<vec3>& points;
    const Dye& dye;
    std::map<std::pair<uint32_t, uint32_t>, uint32_t> crossings;
    std::vector<Facet> result;
};

}  // namespace

void Cast(Mesh& mesh, const Distance& shape, const Mould& mould, const Look& look, const std::vector<Dye>& dyes) {
    Net net(shape, mould);
    std::vector<Facet> facets;
    for (size_t i = 0; i < net.indices.size(); i += 3)
        facets.push_back({{net.indices[i], net.indices[i + 1], net.indices[i + 2]}});
    for (const Dye& dye : dyes) facets = Dyer(net.points, dye).Dyed(facets);

    std::map<std::pair<uint32_t, const Dye*>, uint32_t> vertices;
    const auto vertexOf = [&](uint32_t point, const Dye* dye) {
        // Mark is read before the point is added, so it is the index that the new point will get.
        const auto [found, isNew] = vertices.try_emplace({point, dye}, uint32_t(mesh.Mark()));
        const vec3 place = net.points[point];
        if (isNew)
            mesh.Point(place, Outward(shape, place), dye ? dye->look : look, vec2(dye && dye->kind == Dye::Sleeve, 0));
        return found->second;
    };
    for (const auto& [corners, dye] : facets)
        mesh.solid.insert(mesh.solid.end(),
                          {vertexOf(corners[0], dye), vertexOf(corners[1], dye), vertexOf(corners[2], dye)});
}

float FrontAt(const Distance& shape, vec2 place) {
    float z = 0.14f;
    // Walks backwards from z = 0.14 by 0.7 of the distance left, because melted fields are not
    // exact distances: with 0.1 left, z drops to 0.07. A start inside the shape returns 0.14 at
    // once. A miss is not reported; it just returns the z where the walk ended, at about -0.1.
    for (int step = 0; step < 90 && z > -0.1f; step++) {
        const float left = shape({place, z});
        if (left < 0.0002f) break;
        z -= left * 0.7f;
    }
    return z;
}

}  // namespace content::people
