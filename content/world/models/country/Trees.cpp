#include "content/world/models/country/Trees.h"

#include "engine/render/Greenery.h"

namespace content::world {
namespace {

using engine::Greenery;

struct Shades {
    Vec3 low, high;
};
const Shades LeafShades{Hex(0x43533A), Hex(0x77835A)};

// `right` and `up` are half the card.
void AddCard(Mesh& mesh, Greenery tile, Vec3 middle, Vec3 right, Vec3 up, Vec3 normal, Shades shades) {
    const auto first = uint32_t(mesh.Mark());
    for (Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
        mesh.Point(middle + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1), normal,
                   {corner.y == 0 ? shades.low : shades.high, Made::Leaf},
                   engine::GreeneryUv(tile, 0.008f + corner * 0.984f));
    mesh.Quad(first, first + 1, first + 2, first + 3);
}

Mesh CrossedCards(Greenery tile, int count, Vec2 size, Shades shades) {
    Mesh mesh;
    for (int i = 0; i < count; i++)
        AddCard(mesh, tile, Up * size.y * 0.48f, AtHeight(Heading(180.f * float(i) / float(count)) * size.x / 2.f, 0),
                Up * size.y / 2.f, Up, shades);
    return mesh;
}

Vec3 Jitter(Dice& dice) { return Vec3{dice.Roll(), dice.Roll(), dice.Roll()} - 0.5f; }

struct Bough {
    Vec3 middle, radius;
    int cards;
    float cardSize;
};

void AddBough(Mesh& mesh, const Bough& bough, Vec3 heart, Shades shades, Greenery tile, Dice& dice) {
    for (int i = 0; i < bough.cards; i++) {
        const float height = 1 - 2 * (float(i) + 0.5f) / float(bough.cards);
        const Vec3 out = AtHeight(Heading(float(i) * 137.5f) * std::sqrt(1 - height * height), height);
        const Vec3 middle = bough.middle + out * bough.radius * dice.Between(0.72f, 0.94f);
        const Vec3 facing = normalize(out + 1.3f * Jitter(dice)), right = normalize(cross(facing, Jitter(dice)));
        const float size = bough.cardSize * dice.Between(0.8f, 1.3f);
        const Vec3 colour =
            mix(shades.low, shades.high, std::clamp(0.5f + 0.5f * height + dice.Between(-0.25f, 0.25f), 0.f, 1.f));
        AddCard(mesh, tile, middle, right * size, cross(right, facing) * size,
                normalize(normalize(middle - heart) + out * 0.5f + Up * 0.3f), {colour, colour});
    }
}

Mesh Broadleaf(Detail detail, const Look& bark, float width, Dice dice) {
    constexpr float Height = 11;
    if (detail == Detail::Far) return CrossedCards(Greenery::FarTree, 2, {Height * width, Height}, LeafShades);
    const bool near = detail == Detail::Near;
    Prop tree(detail);
    tree.Column(bark, {0, 0, 0},
                near ? Line2{{0.38f, -0.5f}, {0.24f, 0.4f}, {0.18f, 2}, {0.07f, 7}} : Line2{{0.27f, -0.5f}, {0.08f, 7}},
                7);
    const Vec3 heart(0.2f, Height * 0.55f, 0);
    for (int i = 0; i < (near ? 8 : 4); i++) {
        const float radius = Height * (i == 0 ? 0.22f : dice.Between(0.15f, 0.21f));
        const Vec2 out = Heading(float(i) * 137.5f) * (i == 0 ? 0 : Height * 0.19f * width);
        const Vec3 middle = heart + AtHeight(out, i == 0 ? 1.9f : (float(i % 4) - 1.6f) * 1.05f);
        AddBough(tree.mesh, {middle, radius * Vec3(1, 0.86f, 1), near ? 20 : 9, near ? 1.15f : 1.9f}, heart - Up,
                 LeafShades, Greenery::Leaves, dice);
        if (near && i % 2) tree.mesh.Tube(bark, {Up * 3.f, middle}, 0.06f, 3);
    }
    tree.mesh.BakeLight(0.75f, false);
    return tree.mesh;
}

}  // namespace

Mesh LeafTree(Detail detail) { return Broadleaf(detail, {Hex(0x6A5642), Made::Matt}, 1.15f, Dice("leaf")); }

Mesh BirchTree(Detail detail) { return Broadleaf(detail, {Hex(0xC9C6BA), Made::Matt}, 1, Dice("birch")); }

Mesh PoplarTree(Detail detail) {
    constexpr float Height = 16;
    const Shades shades{Hex(0x3E5034), Hex(0x6C7E4E)};
    if (detail == Detail::Far) return CrossedCards(Greenery::FarTree, 2, {4.4f, Height}, shades);
    const bool near = detail == Detail::Near;
    Prop tree(detail);
    Dice dice("poplar");
    tree.Column({Hex(0x7A705C), Made::Matt}, {0, 0, 0}, {{0.24f, -0.5f}, {0.06f, 12}}, 6);
    for (float up : Steps(0.25f, 0.88f, near ? 5 : 3)) {
        const float radius = 1.35f * std::sin(up * 2.7f + 0.3f);
        AddBough(tree.mesh,
                 {Up * Height * up, {radius, near ? 1.7f : 2.2f, radius}, near ? 20 : 9, near ? 0.8f : 1.25f},
                 Up * Height * (up - 0.06f), shades, Greenery::Leaves, dice);
    }
    tree.mesh.BakeLight(0.6f, false);
    return tree.mesh;
}

Mesh FirTree(Detail detail) {
    constexpr float Height = 14.5f, Width = 3.3f;
    if (detail == Detail::Far)
        return CrossedCards(Greenery::FarFir, 2, {Width * 3, Height * 1.08f}, {Hex(0x2E4629), Hex(0x4E6A3C)});
    const bool near = detail == Detail::Near;
    const int tiers = near ? 16 : 8, arms = near ? 8 : 5;
    Prop tree(detail);
    Dice dice("fir");
    tree.Column({Hex(0x584534), Made::Matt}, {0, 0, 0}, {{0.26f, -0.5f}, {0.03f, Height * 0.9f}}, 6);
    for (int twig = 0; twig < tiers * arms; twig++) {
        const float up = (float(twig / arms) + 0.6f * dice.Roll()) / float(tiers);
        const float length =
            std::max(Width * 1.15f * std::pow(1 - up, 0.9f) + 0.25f, Height / float(tiers)) * dice.Between(0.8f, 1.15f);
        const Vec2 heading =
            Heading((float(twig) + 0.5f * float(twig / arms) + 0.4f * dice.Roll()) * 360 / float(arms));
        const Vec3 out = normalize(AtHeight(heading, -0.85f)),
                   side = normalize(AtHeight(RightOf(heading), dice.Between(-0.4f, 0.4f)));
        const Shades shades{mix(Hex(0x27391F), Hex(0x34502C), up),
                            mix(Hex(0x42602F), Hex(0x5C7B42), 0.6f * up + 0.4f * dice.Roll())};
        AddCard(tree.mesh, Greenery::FirTwig, Up * Height * (0.2f + 0.78f * up) + out * length / 2.f,
                side * length * (near ? 0.52f : 0.9f), out * length * 0.52f, normalize(AtHeight(heading, 0.8f)),
                shades);
    }
    tree.mesh.Add(CrossedCards(Greenery::FirTwig, 2, {1.5f, 2.2f}, {Hex(0x3E5C30), Hex(0x6A8A4C)}),
                  At(Up * Height * 0.9f));
    tree.mesh.BakeLight(0.7f, false);
    return tree.mesh;
}

Mesh PalmTree(Detail detail) {
    const int fronds = detail == Detail::Near ? 20 : detail == Detail::Middle ? 12 : 5;
    const Vec3 crown(0.7f, 9.5f, 0);
    Mesh mesh;
    Dice dice("palm");
    mesh.Tube({Hex(0x7C6A52), Made::Matt},
              detail == Detail::Far ? Line3{-Up, crown} : Line3{-Up, {0.15f, 4.5f, 0}, crown}, 0.19f,
              detail == Detail::Near ? 7 : 3);
    for (int i = 0; i < fronds; i++) {
        const Vec2 heading = Heading(float(i) * 137.5f);
        const Vec3 out = normalize(AtHeight(heading, 0.8f - 1.3f * float(i) / float(fronds))) * 1.1f;
        const Vec3 side = AtHeight(RightOf(heading), 0.2f) * (detail == Detail::Far ? 1.5f : 0.75f),
                   normal = normalize(Up + out * 0.4f);
        const Vec3 colour = mix(Hex(0x44582A), Hex(0x7A8A4A), dice.Roll());
        const Vec3 droop = normalize(out - Up * 0.8f) * 1.2f;
        AddCard(mesh, Greenery::FirTwig, crown + out * 1.4f, side, out * 1.5f, normal, {colour, colour});
        if (detail != Detail::Far)
            AddCard(mesh, Greenery::FirTwig, crown + out * 1.7f + droop, side * 0.8f, droop, normal, {colour, colour});
    }
    return mesh;
}

Mesh Bush(Detail detail) {
    const Shades shades{Hex(0x4E5E38), Hex(0x788652)};
    if (detail == Detail::Far) return CrossedCards(Greenery::Leaves, 2, {3.6f, 2.2f}, shades);
    Mesh mesh;
    Dice dice("bush");
    const bool near = detail == Detail::Near;
    AddBough(mesh, {Up * 0.8f, {1.4f, 1, 1.4f}, near ? 36 : 10, near ? 0.75f : 1.1f}, Up * -0.3f, shades,
             Greenery::Leaves, dice);
    if (!near) mesh.Add(Bush(Detail::Far), Scaled(Vec3(0.85f)));  // so few cards leave its middle empty
    mesh.BakeLight(0.45f);
    return mesh;
}

Mesh GrassTuft() { return CrossedCards(Greenery::Grass, 2, {1, 0.55f}, {Vec3(0.88f), Vec3(1)}); }

}  // namespace content::world
