/*
 * Builds bulk and piece goods for open trailers out of boxes, lathed bodies and sheets, all
 * appended to the caller's mesh. Helpers make the parts that recur, such as heaps, pallets, logs
 * and straps, and the loads set them out along z. Where pieces differ, a load counts its own seeds
 * from a fixed start, so no state passes from one load to another. Heights are tied together by
 * hand: raising a pile also means raising the `top` given to its straps.
 */
#include "content/fleet/Palette.h"
#include "content/fleet/trailers/Loads.h"
#include "content/fleet/trailers/TrailerShape.h"

namespace content::loads {
using namespace palette;
namespace {

const Look Webbing = Plastic(0xE07A16);

// The colour is scaled by 1 - by / 2 when Chance gives 0 and by 1 + by / 2 when it gives 1, so the
// default of 0.4 spans 0.8 to 1.2 times `rgb`.
Look Varied(uint32_t rgb, uint32_t seed, float by = 0.4f, Made made = Made::Matt) {
    return {Hex(rgb) * (1 - by / 2 + by * Chance(seed)), made};
}

// Draws on four seeds, `seed` to `seed + 3`: one for the angle and three for the axis. Callers
// pass multiples of 5, so that neighbouring pieces share none of them.
mat3 Tumbled(uint32_t seed) {
    return mat3(
        Turned(360 * Chance(seed), glm::normalize(vec3(Chance(seed + 1), Chance(seed + 2), Chance(seed + 3)) - 0.49f)));
}

Surface Heap(float roughness) {
    return {[roughness](vec2 p) {
        // Falls to nothing at 1.13 across and 4.25 along, the edges that AddHeap draws to. In the
        // middle it is 0.62 + 0.16 = 0.78 high, and the cosine adds a hump about 2.86 to either
        // side of that.
        const float mound = (1 - std::pow(p.x / 1.13f, 2.f)) * (1 - std::pow(p.y / 4.25f, 4.f)) *
                            (0.62f + 0.16f * std::cos(p.y * 2.2f));
        return vec3(p.x, TipperRim - DeckHeight - 0.2f + mound + Hills(p * 2.f, 3) * roughness, p.y + 0.15f);
    }};
}

void AddHeap(Mesh& mesh, uint32_t rgb, float roughness) {
    // The mesh may already hold other parts, so only the points from here on are tinted.
    const size_t first = mesh.Mark();
    mesh.Skin(Matt(rgb), Heap(roughness), Steps(-1.13f, 1.13f, 10), Steps(-4.25f, 4.25f, 36));
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) point.color *= 1 + 0.25f * Noise(point.uv * 2.7f);
}

// Stays within 0.9 and 3.8 of the heap's middle, inside its edges at 1.13 and 4.25, so that pieces
// do not hang over. The offset of 500 keeps the two draws apart as long as a load has fewer than
// 500 pieces.
vec3 OnHeap(uint32_t seed) { return Heap(0).at({(Chance(seed) - 0.5f) * 1.8f, (Chance(seed + 500) - 0.5f) * 7.6f}); }

// `at` is on the deck. The boards end 0.14 above it, which is where Bricks and Drums start their
// goods.
void AddPallet(Mesh& mesh, vec3 at, vec2 size) {
    mesh.Box(Matt(0xB8986A), at + vec3(0, 0.12f, 0), {size.x, 0.04f, size.y}, 0);
    for (float z : {-0.45f, 0.f, 0.45f}) mesh.Box(Wood, at + vec3(0, 0.05f, z * size.y), {size.x, 0.1f, 0.1f}, 0);
}

// Lies along x; `place` puts it.
void AddLog(Mesh& mesh, const mat4& place, float radius, float length, uint32_t seed, int sides = 9) {
    const float half = length / 2;
    const float thin = radius * 0.92f;
    const size_t first = mesh.Mark();
    mesh.Lathe(Varied(0x5E4E42, seed, 0.6f),
               {{half, radius}, {half / 3, radius * 0.98f}, {-half / 3, thin}, {-half, thin}}, sides, place);
    // Changes fast along x and y but slowly along z, which draws streaks down a log that lies
    // lengthwise.
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
        point.color *= 1 + 0.5f * Noise(vec2(point.position.z * 0.6f + point.position.x * 7, point.position.y * 9));
    // Kept apart until it is coloured, because y and z give the distance from the axis only before
    // `place` moves the log.
    Mesh ends;
    ends.Lathe(Varied(0xDDBC88, seed + 1, 0.25f), {{half, 0}, {half, radius}}, sides);
    ends.Lathe(Varied(0xDDBC88, seed + 1, 0.25f), {{-half, thin}, {-half, 0}}, sides);
    // The centre points, at radius 0, fall within half of `thin`, while those on the rim keep the
    // light colour.
    for (MeshPoint& point : ends.vertices)
        if (glm::length(vec2(point.position.y, point.position.z)) < thin / 2)
            point.color = Varied(0x8A5830, seed + 1).color;  // the heart
    mesh.Add(ends, place);
}

}  // namespace

// `half` and `top` are half the width and the height of what is tied down. The path starts just
// below the deck at x = -1.25 and passes 0.012 outside the load: for 1.13 and 1.27, as in Bricks,
// it bends at (1.142, 1.274) and lies level at 1.282. It is drawn lengthwise and then turned by 90
// degrees to cross the trailer.
void AddStrap(Mesh& mesh, float z, float half, float top) {
    Mesh strap;
    strap.Sheet(Webbing,
                {{-1.25f, -0.05f},
                 {-half - 0.012f, top + 0.004f},
                 {0.03f - half, top + 0.012f},
                 {half - 0.03f, top + 0.012f},
                 {half + 0.012f, top + 0.004f},
                 {1.25f, -0.05f}},
                -0.035f, 0.035f, -0.008f);
    mesh.Add(strap, At({0, 0, z}, 90));
}

// `axis` is the height of the load's centre line. It must be at least `radius`, or the hollow of
// the cradle would dip below the deck.
void AddRoundStrap(Mesh& mesh, float z, float axis, float radius) {
    Mesh strap;
    strap.Sheet(Webbing,
                Joined(Joined({{1.25f, -0.05f}}, Arc({0, axis}, radius + 0.008f, 12, 168, 12)), {{-1.25f, -0.05f}}),
                -0.04f, 0.04f, 0.008f);
    // The hollow ends 38 degrees below level, where the cosine is 0.79, so a foot of 0.8 radius
    // plus 0.1 is wider than the hollow on both sides.
    const float reach = radius * 0.8f;
    strap.Prism(Wood, Joined({{-reach - 0.1f, 0}, {reach + 0.1f, 0}}, Arc({0, axis}, radius, -38, -142, 6)), -0.12f,
                0.12f);
    mesh.Add(strap, At({0, 0, z}, 90));
}

// `leftEye` has a negative x and is mirrored for the other side. Chains lead away from z = 0: an
// eye at (-0.3, 0.7, 1.9) is tied down at (-1.2, 0, 2.6), and one at a negative z is tied further
// back.
void AddChains(Mesh& mesh, vec3 leftEye) {
    for (float side : {-1.f, 1.f})
        mesh.Tube(Gunmetal, {leftEye * vec3(-side, 1, 1), {side * 1.2f, 0, leftEye.z + std::copysign(0.7f, leftEye.z)}},
                  0.02f, 4);
}

void Sand(Mesh& mesh) { AddHeap(mesh, 0xC9A66B, 0.05f); }

// The lumps have their centres on the smooth mound, so they are about half buried and break up its
// skin.
void Coal(Mesh& mesh) {
    AddHeap(mesh, 0x1E1F22, 0.14f);
    for (uint32_t lump = 0; lump < 150; lump++)
        mesh.Box(Varied(0x24262A, lump, 0.6f, Made::Plastic), OnHeap(lump), vec3(0.12f + 0.16f * Chance(lump + 77)), 0,
                 Tumbled(lump * 5));
}

void Scrap(Mesh& mesh) {
    AddHeap(mesh, 0x43342B, 0.1f);
    constexpr uint32_t Colors[] = {0x7A4428, 0x8E959B, 0x5A3A28, 0x35506B, 0x9A5A2A, 0x55595F, 0x8C2A22};
    for (uint32_t piece = 0; piece < 120; piece++) {
        // Colours repeat after 7 pieces, metal after 2 and rods after 3. These have no common
        // factor, so each colour turns up in metal and matt, as rod and as plate.
        const Look look = Varied(Colors[piece % std::size(Colors)], piece, 0.5f, piece % 2 ? Made::Metal : Made::Matt);
        const vec3 at = OnHeap(piece) * vec3(0.9f, 1, 1);
        // Half of a rod, turned at random, then squeezed across and stretched lengthwise. It adds
        // at most 0.25 to an x of at most 0.81, which keeps the rod's ends within the heap's 1.13.
        const vec3 reach = Tumbled(piece * 5) * vec3(0, 0, 0.5f) * vec3(0.5f, 0.5f, 1.6f);
        if (piece % 3 == 0)
            mesh.Tube(look, {at - reach, at + reach}, 0.03f + 0.1f * Chance(piece + 9), 6);
        else
            mesh.Box(look, at, {0.3f + 0.3f * Chance(piece + 3), 0.04f + 0.12f * Chance(piece + 4), 0.55f}, 0,
                     Tumbled(piece * 5));
    }
}

// In bond: each course begins half a brick further.
void AddBrickwork(Mesh& mesh, const Surface& wall, vec2 size, uint32_t seed) {
    // Includes the joint, so a whole brick shows 0.228 by 0.11.
    constexpr vec2 Brick(0.24f, 0.122f);
    constexpr float Joint = 0.012f;
    const vec2 end = size / 2.f;
    int course = 0;
    // Stops when less than half a course is left. A height of 1.1 holds nine courses; without this
    // a tenth would begin at 0.548 and stand out over the edge at 0.55.
    for (float y = -end.y; y < end.y - Brick.y / 2; y += Brick.y, course++)
        for (float x = -end.x - (course % 2 ? Brick.x / 2 : 0); x < end.x - Joint; x += Brick.x) {
            // Cuts the bricks at both ends of the wall. An odd course starts 0.12 outside it,
            // which leaves a half brick 0.108 wide.
            const Line2 face =
                Corners({std::max(x, -end.x), y, std::min(x + Brick.x, end.x) - Joint, y + Brick.y - Joint});
            const Look look = Varied(0xA5583C, seed++, 0.6f);
            const auto first = uint32_t(mesh.Mark());
            for (vec2 corner : face) mesh.Point(wall.Above(corner, 0.008f), wall.Normal(corner), look);
            mesh.Quad(first, first + 1, first + 2, first + 3);
        }
}

void Bricks(Mesh& mesh) {
    constexpr vec3 Pack(2.2f, 1.1f, 1.1f);
    uint32_t seed = 0;
    for (float z : Steps(-5.7f, 5.7f, 8)) {
        const vec3 middle(0, 0.14f + Pack.y / 2, z);
        AddPallet(mesh, {0, 0, z}, {2.3f, 1.2f});
        // This dark core shows through the joints as mortar, since the bricks are only faces 0.008
        // in front of it.
        mesh.Box(Matt(0x5A3A2C), middle, Pack, 0);
        // The seed moves on by 500 for each face, far more than the 90 bricks of the largest, so
        // that no two faces share their seeds.
        const auto face = [&](vec3 out, vec2 size) {
            AddBrickwork(mesh, Facing(middle + out * Pack / 2.f, out), size, seed += 500);
        };
        for (float side : {-1.f, 1.f}) face({side, 0, 0}, {Pack.z, Pack.y});
        face({0, 1, 0}, {Pack.x, Pack.z});
        if (z < -5) face({0, 0, -1}, {Pack.x, Pack.y});  // the other packs hide each other's
        AddStrap(mesh, z, 1.13f, 1.27f);
    }
}

void Marble(Mesh& mesh) {
    uint32_t seed = 0;
    for (float z : {-3.9f, 0.f, 3.9f}) {
        const vec3 half(0.98f, 0.62f + 0.25f * Chance(seed++), 1.35f);
        const vec3 middle(0, half.y + 0.15f, z);
        const size_t first = mesh.Mark();
        for (vec3 normal : {vec3(1, 0, 0), vec3(-1, 0, 0), vec3(0, 0, 1), vec3(0, 0, -1), vec3(0, 1, 0)}) {
            const Surface face = Facing(middle + normal * half, normal);
            // Half extents in the face's own two directions: z and y for a side, x and y for an
            // end, x and z for the top.
            const vec2 size(normal.x != 0 ? half.z : half.x, normal.y != 0 ? half.z : half.y);
            mesh.Skin(Plastic(0xE6E3DC), face, Steps(-size.x, size.x, 14), Steps(-size.y, size.y, 10));
        }
        for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) {
            const vec3 p = point.position;
            // Taken from the position and not from uv, so that a vein runs on across the edges
            // from face to face.
            const float vein = std::sin(p.z * 1.3f + p.y * 2.2f + p.x * 1.2f + 2.5f * Hills({p.z + p.x, p.y}, 3));
            // Darkest, at 0.55, where the sine crosses zero, and in full colour from 0.9 upwards.
            // As this is done point by point, the faces need their fine grid.
            point.color *= 0.55f + 0.45f * Smooth(0, 0.9f, std::abs(vein));
        }
        for (float shift : {-0.8f, 0.8f}) {
            mesh.Box(Wood, {0, 0.075f, z + shift}, {2.3f, 0.15f, 0.18f});
            AddStrap(mesh, z + shift, half.x, middle.y + half.y);
        }
    }
}

void Bales(Mesh& mesh) {
    // Pairs of x and radius. The x swings between 0.56 and 0.59, which makes rings on this end
    // only.
    const Line2 face{{0.57f, 0}, {0.59f, 0.14f}, {0.56f, 0.26f}, {0.59f, 0.38f}, {0.56f, 0.5f}, {0.58f, 0.62f}};
    uint32_t seed = 0;
    // The second layer lies in the hollows of the first: half a spacing of 0.71 along and 1.2 up
    // make 1.39, about twice the radius of 0.7.
    for (int layer = 0; layer < 2; layer++)
        for (float z = -5.7f + float(layer) * 0.71f; z < 5.8f; z += 1.42f) {
            for (float x : {-0.61f, 0.61f}) {
                Mesh bale;
                bale.Lathe(Varied(0xB49A58, seed++, 0.3f),
                           Joined(face, {{0.5f, 0.7f}, {-0.5f, 0.7f}, {-0.6f, 0.6f}, {-0.6f, 0}}), 12);
                for (MeshPoint& point : bale.vertices) {  // wound in layers, and never even
                    const float radius = glm::length(vec2(point.position.y, point.position.z));
                    // Darkens the grooves, at x 0.56 and 0.57, and leaves the ridges from 0.58 on
                    // bright.
                    point.color *= (radius < 0.65f && point.position.x < 0.575f ? 0.62f : 1) +
                                   0.3f * Noise(point.uv * 3.f + float(seed));
                }
                // Left bales are turned round, so that the ringed end faces outwards on both
                // sides. The roll about x comes first, while the bale still lies on its own axis.
                mesh.Add(bale,
                         At({x, 0.7f + float(layer) * 1.2f, z}, x < 0 ? 180 : 0) * Turned(float(seed * 41), {1, 0, 0}));
            }
            if (layer == 1) AddStrap(mesh, z, 1.18f, 2.6f);
        }
}

void Drums(Mesh& mesh) {
    constexpr uint32_t Colors[] = {0x1D5FAF, 0x1D5FAF, 0xE3A512, 0x2F7A4B};
    // Runs from the middle of the lid down to the foot. The bottom stays open because it stands on
    // the pallet.
    const Line2 profile{{0.88f, 0},     {0.88f, 0.27f}, {0.9f, 0.285f}, {0.62f, 0.28f}, {0.6f, 0.295f},
                        {0.58f, 0.28f}, {0.32f, 0.28f}, {0.3f, 0.295f}, {0.28f, 0.28f}, {0, 0.285f}};
    size_t pallet = 0;
    for (float z : Steps(-5.5f, 5.5f, 6)) {
        AddPallet(mesh, {0, 0, z}, {2.3f, 1.3f});
        for (float x : {-0.8f, 0.f, 0.8f})
            for (float shift : {-0.31f, 0.31f})
                mesh.Lathe(Plastic(Colors[pallet % 4]), profile, 10, At({x, 0.14f, z + shift}) * Upright);
        for (float shift : {-0.31f, 0.31f}) {
            AddStrap(mesh, z + shift, 1.08f, 1.04f);
            // The label sits between the two raised rings of the drum, which are 0.44 and 0.74
            // above the deck.
            for (float side : {-1.f, 1.f})
                mesh.Panel(White, Facing({side * 1.085f, 0.59f, z + shift}, {side, 0, 0}), Circle({0, 0}, 0.11f, 4),
                           0.003f, 0);
        }
        pallet++;
    }
}

void CagedTanks(Mesh& mesh) {
    const Look frame = Plastic(0x8C1F1F);
    for (float z : {-3.2f, 3.2f}) {
        mesh.Lathe(Lacquer(0xE8E8E2),
                   {{2.9f, 0},
                    {2.84f, 0.5f},
                    {2.68f, 0.9f},
                    {2.45f, 1.1f},
                    {-2.45f, 1.1f},
                    {-2.68f, 0.9f},
                    {-2.84f, 0.5f},
                    {-2.9f, 0}},
                   24, At({0, 1.22f, z}) * Forward);
        for (float side : {-1.f, 1.f}) {
            for (float y : {0.07f, 2.4f}) {
                mesh.Box(frame, {side * 1.16f, y, z}, {0.12f, 0.12f, 6});
                mesh.Box(frame, {0, y, z + side * 2.95f}, {2.4f, 0.12f, 0.12f});
            }
            for (float end : {-2.95f, 2.95f}) mesh.Box(frame, {side * 1.16f, 1.23f, z + end}, {0.14f, 2.46f, 0.14f});
            // p.y is a length along the curve, so dividing it by the radius gives the angle: 0.55
            // up the wall is half a radian. `side` also flips p.x, so that the text reads forwards
            // on both sides.
            const Surface wall{[=](vec2 p) {
                return vec3(side * 1.1f * std::cos(p.y / 1.1f), 1.22f + 1.1f * std::sin(p.y / 1.1f), z + side * p.x);
            }};
            mesh.Text(frame, "TOXIC", wall, {0, 0.1f}, 0.6f, 0.02f);
        }
        const Surface end = Facing({0, 1.22f, z - 2.96f}, {0, 0, -1});
        mesh.Box(frame, end.at({0, 0}) + vec3(0, 0, 0.03f), {2.3f, 0.1f, 0.05f}, 0);
        // The heights rise from 0.004 to 0.014 and 0.024, so that the field covers the border and
        // the word covers the field.
        mesh.Panel(Dark, end, Circle({0, 0}, 0.56f, 4), 0.004f, 0);
        mesh.Panel(Plastic(0xF2C230), end, Circle({0, 0}, 0.5f, 4), 0.014f, 0);
        mesh.Text(Dark, "TOXIC", end, {0, 0}, 0.15f, 0.024f);
    }
}

void Logs(Mesh& mesh) {
    uint32_t seed = 0;
    for (float z : {-3.3f, 3.3f}) {
        // Rows of six and five alternate, each centred, so a log lies between two below it: 0.195
        // across and 0.335 up make 0.39, the spacing within a row. Seeds move on by 5 because up
        // to `seed + 3` is drawn for one log.
        for (int row = 0; row < 6; row++)
            for (int i = 0; i < 6 - row % 2; i++, seed += 5) {
                const vec3 at((float(i) - float(5 - row % 2) / 2) * 0.39f, 0.2f + float(row) * 0.335f,
                              z + 0.3f * (Chance(seed) - 0.5f));
                AddLog(mesh, At(at) * Forward, 0.175f + 0.035f * Chance(seed + 2), 5.6f + 0.4f * Chance(seed + 3),
                       seed);
            }
        for (float shift : {-1.1f, 1.1f}) AddStrap(mesh, z + shift, 1.1f, 2.08f);
    }
}

void Timber(Mesh& mesh) {
    uint32_t seed = 0;
    for (float z : {-4.3f, 0.f, 4.3f}) {
        // Six layers of 0.15 make a stack 0.9 high. The lower one ends at 1, the next bearers fill
        // the gap up to 1.1, and the upper one ends at 2, where the straps lie.
        for (float base : {0.1f, 1.1f}) {
            for (int layer = 0; layer < 6; layer++)
                for (float x : Steps(-0.87f, 0.87f, 3))
                    mesh.Box(Varied(0xC8A678, seed++, 0.5f),
                             {x, base + 0.075f + float(layer) * 0.15f,
                              z + 0.08f * Noise({x * 9, base + float(layer) * 1.7f + z})},
                             {0.56f, 0.138f, 3.9f}, 0);
            for (float shift : {-1.3f, 1.3f}) mesh.Box(Wood, {0, base - 0.05f, z + shift}, {2.3f, 0.1f, 0.1f}, 0);
        }
        for (float shift : {-1.3f, 1.3f}) AddStrap(mesh, z + shift, 1.15f, 2);
    }
}

void Firewood(Mesh& mesh) {
    uint32_t seed = 0;
    // These logs lie across the trailer, so they are placed without Forward. Odd rows are shifted
    // by about half the spacing of 0.45.
    for (int row = 0; row < 5; row++)
        for (float z = -5.9f + float(row % 2) * 0.22f; z < 6.05f; z += 0.45f, seed += 5)
            AddLog(mesh, At({0.08f * (Chance(seed) - 0.5f), 0.22f + float(row) * 0.385f, z}),
                   0.19f + 0.05f * Chance(seed + 2), 2.25f, seed, 7);
    // Fills the inside, so that one cannot look through the gaps between the logs.
    mesh.Box(Matt(0x2E2219), {0, 0.85f, 0}, {2, 1.7f, 11.7f}, 0);
    for (float x : {-0.6f, 0.6f})
        mesh.Sheet(Webbing, {{-6.4f, 0}, {-6.1f, 1.85f}, {-5.9f, 2.01f}, {5.9f, 2.01f}, {6.25f, 1.8f}, {6.35f, 0}},
                   x - 0.04f, x + 0.04f, 0.008f);
}

void Trunks(Mesh& mesh) {
    // The third trunk rests on the others: its centre is 1.23 from that of the second, which is
    // the sum of their radii, 0.57 and 0.66.
    const vec3 trunks[] = {{-0.59f, 0.6f, 0.6f}, {0.59f, 0.58f, 0.57f}, {0, 1.66f, 0.66f}};  // x, y, radius
    uint32_t seed = 0;
    for (vec3 trunk : trunks) {
        const mat4 place = At({trunk.x, trunk.y, 0.3f * Chance(seed) - 0.2f}) * Forward;
        const size_t first = mesh.Mark();
        AddLog(mesh, place, trunk.z, 12.2f, seed, 24);
        // Once placed, the cut ends have normals along z, so this test leaves them out.
        for (MeshPoint& point : std::span(mesh.vertices).subspan(first))  // furrows in the bark
            if (std::abs(point.normal.z) < 0.5f) point.color *= 0.85f + 0.4f * std::cos(point.uv.y * 12);
        // Rings on the cut face, 0.005 outside the end of the trunk at -6.1 so that they are not
        // hidden in it.
        for (float share : Steps(0.25f, 0.79f, 3))
            mesh.Lathe(Matt(0x8A6038), {{-6.105f, trunk.z * share + 0.016f}, {-6.105f, trunk.z * share}}, 16, place);
        seed += 7;
    }
    // Passes round the upper trunk at 0.67, just over its radius of 0.66, and then down beside the
    // lower ones.
    const Line2 over = Joined(Joined({{1.22f, -0.05f}, {1.2f, 0.7f}}, Arc({0, 1.66f}, 0.67f, 26, 154, 8)),
                              {{-1.21f, 0.72f}, {-1.22f, -0.05f}});
    Mesh strap;
    strap.Sheet(Webbing, over, -0.04f, 0.04f, 0.008f);
    for (float z : Steps(-4.6f, 4.6f, 3)) mesh.Add(strap, At({0, 0, z}, 90));
}

void Tyres(Mesh& mesh) {
    // Built once around the origin with its axle along x, then copied to each place.
    Mesh tyre;
    tyre.Lathe(Rubber,
               {{0.2f, 0.5f},
                {0.33f, 0.56f},
                {0.38f, 0.85f},
                {0.33f, 1.12f},
                {-0.33f, 1.12f},
                {-0.38f, 0.85f},
                {-0.33f, 0.56f},
                {-0.2f, 0.5f},
                {0.2f, 0.5f}},
               16);
    for (int lug = 0; lug < 24; lug++) {
        const float side = lug % 2 ? 1.f : -1.f;
        const mat3 turn(Turned(float(lug) * 360 / 24, {1, 0, 0}));
        tyre.Box(Rubber, turn * vec3(side * 0.18f, 1.13f, 0), {0.36f, 0.14f, 0.26f}, 0,
                 turn * mat3(Turned(side * 20, {0, 1, 0})));
    }
    for (MeshPoint& point : tyre.vertices) point.color *= 2.2f;  // dusty, or it would be a black lump
    for (float z : Steps(-2.5f, 5, 3)) {
        // The lugs reach 1.13 + 0.07 = 1.2 from the axle, so at this height they just touch the
        // deck.
        for (float x : {-0.42f, 0.42f}) mesh.Add(tyre, At({x, 1.2f, z}));
        AddStrap(mesh, z, 0.8f, 2.4f);
    }
    for (float z : {-5.6f, -4.6f}) {  // across, so that they are known from behind as well
        mesh.Add(tyre, At({0, 1.2f, z}, 90));
        AddRoundStrap(mesh, z, 1.2f, 1.2f);
    }
}

void Pipes(Mesh& mesh) {
    uint32_t seed = 0;
    for (float z : Steps(-4.85f, 4.85f, 3)) {
        // The profile ends where it began, which closes the wall around a bore of 0.9. The socket,
        // at 1.14, clears the deck by 0.02.
        mesh.Lathe(
            Varied(0xA9A7A0, seed++, 0.2f),
            {{1.5f, 0.9f}, {1.5f, 1.02f}, {-1, 1.02f}, {-1.15f, 1.14f}, {-1.5f, 1.14f}, {-1.5f, 0.9f}, {1.5f, 0.9f}},
            24, At({0, 1.16f, z}) * Forward);
        // Both straps sit on the barrel of radius 1.02, clear of the socket that begins to widen
        // at -1.
        for (float shift : {-0.6f, 1.f}) AddRoundStrap(mesh, z + shift, 1.16f, 1.02f);
    }
}

}  // namespace content::loads
