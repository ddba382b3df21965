#include "content/fleet/Wheels.h"

#include "content/fleet/Palette.h"

namespace content {
using namespace palette;
namespace {

// Everything is drawn with its outer side to +x, as a lathe's profile runs, and turned round at the end.
const mat4 ToTheLeft = Turned(180, {0, 1, 0});
const Look Paintable{vec3(1), Made::Accent};
constexpr float BedRadius = 0.275f;

Mesh Left(Mesh mesh) {
    mesh.Move(0, ToTheLeft);
    return mesh;
}

mat4 Spun(float degrees) { return Turned(degrees, {1, 0, 0}); }

// Draws the face of one rim. Its surface is (sideways, distance from the axle) of the spoke that points up.
class RimFace {
public:
    RimFace(Axle axle, int sides) : hub(axle == Axle::Front ? 0.125f : -0.03f), sides(sides) {}

    float Depth(float radius) const { return glm::mix(hub, 0.06f, Smooth(0.14f, BedRadius + 0.02f, radius)); }

    Surface Face() const {
        return {[*this](vec2 p) { return vec3(Depth(glm::length(p)), p.y, p.x); }};
    }

    void Disc(Mesh& mesh, const Look& look, float from, float to, float shift = 0) const {
        Line2 profile;
        for (float radius : Steps(from, to, 2)) profile.push_back({Depth(radius) + shift, radius});
        mesh.Lathe(look, profile, sides);
    }

    static void Repeat(Mesh& mesh, int count, const Mesh& piece) {
        for (int i = 0; i < count; i++) mesh.Add(piece, Spun(360.f * float(i) / float(count)));
    }

    void Holes(RimMeshes& rim, int count, const Line2& outline) const {
        Disc(rim.paintable, Paintable, 0.08f, BedRadius);
        Mesh hole;
        hole.Panel(Dark, Face(), outline, 0.011f, 0);
        Repeat(rim.fixed, count, hole);
    }

    // `sweep` is how far a spoke's outer end lies beside its inner one.
    void Spokes(RimMeshes& rim, int count, float inner, float outer, float sweep, float start = 0) const {
        std::vector<Line3> rings;
        for (float t : {0.f, 0.5f, 1.f}) {
            const float radius = glm::mix(0.13f, BedRadius + 0.005f, t);
            const float aside = start + sweep * t * t;
            const float half = glm::mix(inner, outer, t) / 2;
            const float x = Depth(radius) + 0.012f;
            const float y = std::sqrt(radius * radius - aside * aside);
            rings.push_back({{x - 0.04f, y, aside - half},
                             {x, y, aside - half * 0.75f},
                             {x, y, aside + half * 0.75f},
                             {x - 0.04f, y, aside + half}});
        }
        Mesh spoke;
        spoke.Loft(Paintable, rings);
        Repeat(rim.paintable, count, spoke);
    }

    void OpenCentre(RimMeshes& rim) const {
        Disc(rim.fixed, Dark, 0.12f, BedRadius, -0.045f);
        rim.paintable.Lathe(Paintable, {{hub + 0.014f, 0.07f}, {hub + 0.014f, 0.145f}, {hub - 0.04f, 0.16f}}, sides);
    }

    void Hub(RimMeshes& rim, const Look& look, float nutLength) const {
        const float reach = hub < 0 ? 0.14f : 0.045f;  // a driven axle's hub stands far out
        rim.fixed.Lathe(look, {{hub + reach, 0}, {hub + reach, 0.055f}, {hub + reach - 0.02f, 0.08f}, {hub, 0.092f}},
                        sides / 2);
        if (sides < 20) return;
        Mesh nut;
        nut.Lathe(Chrome, {{nutLength, 0}, {0, 0.017f}}, 4, At({hub + 0.005f, 0.12f, 0}));
        Repeat(rim.fixed, 10, nut);
    }

    void Ring(Mesh& mesh, const Look& look, float radius, float width) const {
        const float x = Depth(radius) + 0.02f;
        mesh.Lathe(look,
                   {{Depth(radius - width), radius - width}, {x, radius}, {Depth(radius + width), radius + width}},
                   sides);
    }

    // A broad edge that lies over the tyre's foot.
    void Lip(Mesh& mesh, const Look& look) const {
        mesh.Lathe(look, {{0.135f, 0.272f}, {0.165f, 0.3f}, {0.145f, 0.345f}}, sides);
    }

private:
    float hub;  // x of the middle of the disc
    int sides;
};

// A ring on the tyre's wall, whole or in dashes, by which a dear rim is known from afar.
void AddTyreRing(Mesh& mesh, const Look& look, float from, float to, int sides, int dashes = 0) {
    Mesh ring;
    ring.Lathe(look, {{0.156f, from}, {0.155f, to}}, sides);
    if (dashes > 0)
        Take(ring,
             [dashes](const MeshPoint&, vec3 at) { return std::cos(std::atan2(at.z, at.y) * float(dashes)) < 0; });
    mesh.Add(ring);
}

void AddPattern(RimMeshes& rim, const RimFace& face, RimStyle style, int sides) {
    using enum RimStyle;
    const Look gold{Hex(0xE6B84A), Made::Chrome};
    if (style != Workhorse && style != Spokes && style != Dish) face.OpenCentre(rim);
    switch (style) {
        case Workhorse: return face.Holes(rim, 8, Circle({0, 0.21f}, 0.029f, 6));
        case Spokes: return face.Holes(rim, 7, Round({{0, 0.15f}, {0.07f, 0.25f}, {-0.07f, 0.25f}}, 0.04f, 2));
        case Star: return face.Spokes(rim, 5, 0.13f, 0.06f, 0);
        case Dish:
            face.Disc(rim.paintable, Paintable, 0.08f, BedRadius);
            return face.Ring(rim.fixed, Chrome, 0.21f, 0.05f);
        case Turbine: face.Spokes(rim, 13, 0.03f, 0.045f, 0.11f); return face.Lip(rim.fixed, Metal(0x2A78C8));
        case Twin:
            for (float side : {-1.f, 1.f}) face.Spokes(rim, 5, 0.028f, 0.024f, side * 0.025f, side * 0.024f);
            return face.Lip(rim.fixed, GlossBlack);
        case Crown:
            for (float side : {-1.f, 1.f}) face.Spokes(rim, 7, 0.04f, 0.022f, side * 0.085f);
            return face.Lip(rim.fixed, gold);
        case Blade:
            face.Spokes(rim, 3, 0.1f, 0.16f, 0.08f);
            face.Lip(rim.fixed, GlossBlack);
            return AddTyreRing(rim.fixed, Plastic(0xD8261C), 0.37f, 0.4f, sides);
        case Lattice:
            for (float side : {-1.f, 1.f}) face.Spokes(rim, 10, 0.018f, 0.016f, side * 0.12f);
            face.Lip(rim.fixed, Chrome);
            return AddTyreRing(rim.fixed, White, 0.375f, 0.43f, sides, 2);
        case Monarch:
            face.Spokes(rim, 14, 0.034f, 0.02f, 0);
            face.Ring(rim.fixed, gold, 0.2f, 0.014f);
            face.Lip(rim.fixed, gold);
            return AddTyreRing(rim.fixed, White, 0.335f, 0.43f, sides);
    }
}

}  // namespace

Mesh BuildTyre(Axle axle, int sides) {
    Line2 profile{{0.128f, 0.295f}, {0.152f, 0.36f}, {0.148f, 0.45f}, {0.12f, 0.497f}};
    for (float groove : {0.045f, -0.045f})
        if (sides >= 20)
            profile.insert(profile.end(), {{groove + 0.01f, 0.5f}, {groove, 0.482f}, {groove - 0.01f, 0.5f}});
    profile.insert(profile.end(), {{-0.12f, 0.497f}, {-0.15f, 0.44f}, {-0.13f, 0}});
    Mesh tyre;
    tyre.Lathe(Rubber, profile, sides);
    if (axle == Axle::Rear)
        tyre.Lathe(Rubber, {{-0.17f, 0.4f}, {-0.2f, 0.498f}, {-0.42f, 0.498f}, {-0.45f, 0.44f}, {-0.44f, 0}}, sides);
    tyre.Lathe(Dark, {{-0.09f, 0}, {-0.09f, 0.27f}, {0.128f, 0.296f}}, sides / 2);
    return Left(tyre);
}

RimMeshes BuildRim(RimStyle style, Axle axle, int sides) {
    const RimFace face(axle, sides);
    RimMeshes rim;
    rim.paintable.Lathe(Paintable, {{0.02f, 0.268f}, {0.13f, 0.28f}, {0.152f, 0.294f}, {0.125f, 0.312f}}, sides);
    AddPattern(rim, face, style, sides);
    const Look hub = style == RimStyle::Workhorse ? Steel : style == RimStyle::Monarch ? Metal(0xE6B84A) : Chrome;
    face.Hub(rim, hub, style == RimStyle::Crown || style == RimStyle::Monarch ? 0.075f : 0.035f);
    Mesh* const both[] = {&rim.fixed, &rim.paintable};
    BakeLightTogether(both, 0.6f, false);
    return {Left(rim.fixed), Left(rim.paintable)};
}

Mesh BuildWheel(RimStyle style, Axle axle, vec3 color, int sides) {
    RimMeshes rim = BuildRim(style, axle, sides);
    for (MeshPoint& vertex : rim.paintable.vertices) {
        vertex.color = color;
        vertex.made = Made::Metal;
    }
    Mesh wheel = BuildTyre(axle, sides);
    wheel.Add(rim.fixed);
    wheel.Add(rim.paintable);
    return wheel;
}

Mesh BuildCarWheel(int spokes) {
    constexpr int Sides = 16;
    Mesh wheel;
    wheel.Lathe(Rubber, {{0.15f, 0.35f}, {0.16f, 0.45f}, {0.11f, 0.5f}, {-0.15f, 0.5f}, {-0.15f, 0}}, Sides);
    wheel.Lathe(Alu, {{0.165f, 0}, {0.14f, 0.32f}, {0.16f, 0.355f}}, Sides);
    const Surface face{[](vec2 p) { return vec3(0.168f - glm::length(p) * 0.075f, p.y, p.x); }};
    const float half = 0.62f / float(spokes);
    Mesh gap;
    gap.Panel(Dark, face, {{0, 0.1f}, {half, 0.28f}, {0, 0.31f}, {-half, 0.28f}}, 0.002f, 0);
    RimFace::Repeat(wheel, spokes, gap);
    return Left(wheel);
}

Mesh BuildLorryWheel() {
    constexpr int Sides = 16, Holes = 8;
    Mesh wheel;
    wheel.Lathe(Rubber, {{0.15f, 0.34f}, {0.16f, 0.45f}, {0.12f, 0.5f}, {-0.15f, 0.5f}, {-0.15f, 0}}, Sides);
    wheel.Lathe(White, {{0.07f, 0.16f}, {0.03f, 0.29f}, {0.155f, 0.32f}, {0.15f, 0.345f}}, Sides);
    wheel.Lathe(Steel, {{0.15f, 0}, {0.15f, 0.08f}, {0.07f, 0.1f}, {0.07f, 0.17f}}, Holes);
    Mesh hole;
    const Surface face{[](vec2 p) { return vec3(0.12f - glm::length(p) * 0.3f, p.y, p.x); }};
    hole.Panel(Dark, face, Rect({0, 0.235f}, {0.075f, 0.06f}, 0), 0.006f, 0);
    RimFace::Repeat(wheel, Holes, hole);
    return Left(wheel);
}

Mesh BuildTyreChain() {
    constexpr int Rungs = 14;
    const float step = glm::radians(360.f / Rungs);
    auto at = [](float x, float radius, float angle) {
        return vec3(x, radius * std::cos(angle), radius * std::sin(angle));
    };
    Mesh rung;
    for (float way : {-1.f, 1.f})
        rung.Tube(Alu,
                  {at(0.162f, 0.38f, 0), at(0.156f, 0.47f, 0), at(0.12f, 0.508f, 0), at(0, 0.512f, way * step / 2),
                   at(-0.12f, 0.508f, 0), at(-0.158f, 0.44f, 0)},
                  0.009f, 4);
    rung.Tube(Alu, {at(0.162f, 0.38f, 0), at(0.162f, 0.38f, step)}, 0.009f, 4);
    Mesh chain;
    RimFace::Repeat(chain, Rungs, rung);
    return Left(chain);
}

void AddWheelPair(Mesh& mesh, const Mesh& wheel, vec3 leftHub, float diameter) {
    mesh.Add(wheel, At(leftHub) * Scaled(vec3(diameter)));
    mesh.Add(wheel, At(leftHub * vec3(-1, 1, 1), 180) * Scaled(vec3(diameter)));
}

}  // namespace content
