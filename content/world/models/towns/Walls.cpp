#include "content/world/models/towns/Walls.h"

namespace content::world {
namespace {

constexpr float LightAtFoot = 0.72f;

// Corners run from the lower left, seen from outside, over the lower right.
void AddFacade(Prop& prop, const Walling& walling, const std::array<Vec3, 4>& corners) {
    constexpr Vec2 Shares[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    const Vec3 along = corners[1] - corners[0], up = (corners[2] + corners[3] - corners[0] - corners[1]) / 2.f;
    const Vec3 out = normalize(cross(up, along));
    const Vec2 windows =
        walling.pitch == Windowless ? Vec2(0) : max(round(Vec2(length(along), up.y) / walling.pitch), 1.f);
    const auto first = uint32_t(prop.mesh.Mark());
    for (size_t i = 0; i < corners.size(); i++) {
        const Vec2 uv = Shares[i] * windows + Vec2(0, CodeOf(walling.opening));
        prop.mesh.Point(corners[i], out, {walling.colour, walling.made}, uv);
        if (i < 2 && corners[i].y < 1) prop.mesh.vertices.back().light = LightAtFoot;
    }
    prop.mesh.Quad(first, first + 1, first + 2, first + 3);
}

}  // namespace

void AddWall(Prop& prop, const Walling& walling, Vec3 foot, Vec2 size, Vec3 outwards) {
    const Vec3 half = cross(outwards, Up) * size.x / 2.f, top = foot + Up * size.y;
    AddFacade(prop, walling, {foot - half, foot + half, top + half, top - half});
}

void AddStoreys(Prop& prop, const Walling& walling, Vec3 foot, Vec3 size) {
    for (Vec3 out : Compass)
        AddWall(prop, walling, foot + out * size / 2.f, {out.x == 0 ? size.x : size.z, size.y}, out);
}

void AddShaft(Prop& prop, const Walling& walling, const Line3& lower, const Line3& upper) {
    for (size_t i = 0; i < lower.size(); i++) {
        const size_t next = (i + 1) % lower.size();
        AddFacade(prop, walling, {lower[next], lower[i], upper[i], upper[next]});
    }
}

Line3 Ring(Vec3 middle, Vec2 radii, int corners, float turn) {
    Line3 ring;
    const float step = 360 / float(corners), toCorner = 1 / std::cos(glm::radians(step / 2));
    for (int i = 0; i < corners; i++)
        ring.push_back(Placed(At(middle, turn), AtHeight(Heading((float(i) + 0.5f) * step) * radii * toCorner, 0)));
    return ring;
}

void AddLid(Prop& prop, const Look& look, const Line3& ring) {
    const Vec3 normal = normalize(cross(ring[1] - ring[0], ring[2] - ring[0]));
    const auto first = uint32_t(prop.mesh.Mark());
    for (Vec3 corner : ring) prop.mesh.Point(corner, normal.y < 0 ? -normal : normal, look);
    for (uint32_t i = first + 2; i < prop.mesh.Mark(); i++) prop.mesh.Triangle(first, i - 1, i);
}

void AddProfile(Prop& prop, const Look& look, const Line2& outline, Vec3 foot, float depth) {
    const Vec3 back(0, 0, -depth);
    const auto triangles = Triangulate(outline);
    for (float side : Hands) {
        const auto first = uint32_t(prop.mesh.Mark());
        for (Vec2 point : outline) prop.mesh.Point(foot + Vec3(point, side < 0 ? -depth : 0), {0, 0, side}, look);
        for (const auto& [a, b, c] : triangles) prop.mesh.Triangle(first + a, first + b, first + c);
    }
    const float turn = Area(outline) > 0 ? 1 : -1;
    for (size_t i = 0; i < outline.size() && (prop.IsNear() || depth > 1); i++) {
        const Vec3 from = foot + Vec3(outline[i], 0), to = foot + Vec3(outline[(i + 1) % outline.size()], 0);
        prop.Face(look, {from, to, to + back, from + back}, Vec3(to.y - from.y, from.x - to.x, 0) * turn);
    }
}

void AddCornice(Prop& prop, const Look& look, Vec3 foot, Vec3 size) {
    prop.Taper(look, foot, OnMap(size), OnMap(size), size.y);
    if (!prop.IsFar()) prop.Plate(look, foot, OnMap(size), -Up);
}

void AddRound(Prop& prop, const Look& look, Vec3 middle, float radius, Vec3 outwards) {
    const Surface face = Facing(middle, outwards);
    const auto first = uint32_t(prop.mesh.Mark());
    for (Vec2 corner : Circle({0, 0}, radius, 8)) prop.mesh.Point(face.at(corner), outwards, look);
    for (uint32_t i = first + 2; i < prop.mesh.Mark(); i++) prop.mesh.Triangle(first, i - 1, i);
}

void AddRelief(Prop& prop, const Look& look, Vec3 foot, Vec3 size) {
    for (Vec3 out : Compass) {
        if (out.z >= 0)
            prop.Plate(look, foot + (out * size + Up * size.y) / 2.f, {out.x == 0 ? size.x : size.z, size.y}, out);
    }
}

void AddLedge(Prop& prop, const Look& look, Vec3 foot, Vec3 size) {
    AddRelief(prop, look, foot, size);
    prop.Plate(look, foot + Up * size.y, OnMap(size), Up);
}

void AddAwning(Prop& prop, const std::array<Look, 2>& cloths, int stripes, Vec3 upper, Vec3 lower, float width) {
    constexpr float Flap = 0.2f;
    const Vec3 out = normalize(Vec3(lower.x - upper.x, 0, lower.z - upper.z)), right = cross(out, Up);
    for (int stripe = 0; stripe < stripes; stripe++) {
        const Vec3 from = right * width * (float(stripe) / float(stripes) - 0.5f),
                   to = from + right * width / float(stripes);
        const Look& cloth = cloths[stripe % 2];
        prop.Face(cloth, {upper + from, upper + to, lower + to, lower + from}, Up);
        prop.Face(cloth, {lower + from, lower + to, lower + to - Up * Flap, lower + from - Up * Flap}, out);
    }
    const Vec3 half = right * width / 2.f, under = Up * 0.01f;
    prop.Face(cloths[0], {upper - half - under, upper + half - under, lower + half - under, lower - half - under}, -Up);
}

void Clad(Prop& prop, Masonry masonry, bool floodlit) {
    for (MeshPoint& point : prop.mesh.vertices) {
        if (point.made == Made::Facade && point.uv.x < engine::FacadeCodeStep) point.uv.x += CodeOf(masonry, floodlit);
    }
}

}  // namespace content::world
