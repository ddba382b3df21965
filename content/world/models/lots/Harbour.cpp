// Ships, which float at y = 0 with their bow towards z, and what stands on a quay.
#include "content/world/models/lots/Fittings.h"
#include "content/world/models/lots/Hulls.h"
#include "content/world/surfaces/Foam.h"

namespace content::world {
namespace {

constexpr float BowBegins = 0.76f;  // of the length
const Look Antifouling{Hex(0x7A2A20), Made::Matt}, DeckGreen{Hex(0x3E5A4C), Made::Matt};

void Wheelhouse(Prop& prop, Vec3 foot, Vec3 size) {
    prop.Block(Whitewash, foot, size);
    prop.Block(DarkGlass, foot + Up * size.y * 0.5f, {size.x + 0.06f, size.y * 0.32f, size.z + 0.06f});
    prop.Block(Whitewash, foot + Up * size.y, {size.x + 0.5f, 0.15f, size.z + 0.5f});
    for (Vec3 out : AllRound)
        Ribs(prop, Toned(Whitewash, 1.4f), foot + out * (size / 2.f + 0.03f) + Up * size.y * 0.66f,
             {length(cross(out, Up) * size), size.y * 0.32f}, out, 1);
    const Vec3 mast = foot + Up * size.y;
    prop.Beam(Whitewash, mast, mast + Up * size.y * 1.8f, size.y * 0.08f);
    prop.Beam(Whitewash, mast + Vec3(-0.4f, 1.2f, 0) * size.y, mast + Vec3(0.4f, 1.2f, 0) * size.y, size.y * 0.05f);
}

void Freighter(Prop& prop) {
    constexpr uint32_t Liveries[] = {0x8A3420, 0x1F4476, 0x2C5440, 0xB9B6AE, 0xB08A2A, 0xB9561E, 0x3A4850};
    constexpr float Deck = 7.5f;
    AddHull(prop, {108, 9, Deck, 2.6f, Plaster, Toned(Antifouling, 0.8f)});
    prop.Block(Whitewash, {0, Deck, 11}, {15, 12, 10});
    for (float y : Steps(2, 10.2f, 3))
        for (Vec3 out : AllRound)
            Glazing(prop, Vec3(0, Deck + y, 11) + out * Vec3(7.5f, 0, 5), {out.x != 0 ? 7.f : 12.f, 0.8f}, out);
    Wheelhouse(prop, {0, Deck + 12, 13}, {19, 3, 6});
    prop.Taper(Accented, {0, Deck, 3.6f}, {5, 4}, {3.6f, 3}, 17);
    prop.Beam(Whitewash, {0, Deck + 2, 101}, {0, Deck + 12, 101}, 0.4f);
    Dice dice("cargo");
    for (float z : Steps(25, 77, 4)) {
        for (float x : Steps(-6.3f, 6.3f, 5)) {
            for (int level = 0, high = 1 + dice.Below(3); level < high; level++) {
                const Look look{Hex(dice.Pick(Liveries)), Made::Matt};
                prop.Taper(look, {x, Deck + 2.6f * float(level), z}, {2.44f, 12.2f}, {2.44f, 12.2f}, 2.55f);
                if (std::abs(x) > 6)
                    Ribs(prop, look, {x * 1.194f, Deck + 2.6f * float(level) + 1.3f, z}, {11.7f, 2.2f},
                         {x / 6.3f, 0, 0}, 1);
            }
        }
    }
    prop.Light({0, Deck + 12, 17}, 30);
}

void Tug(Prop& prop) {
    AddHull(prop, {22, 3.8f, 1.5f, 1.2f, Plaster, DeckGreen});
    prop.Block(Whitewash, {0, 1.5f, 12}, {4.8f, 2.3f, 8});
    Wheelhouse(prop, {0, 3.8f, 13.5f}, {3.6f, 2.3f, 3.4f});
    for (float hand : Hands) {
        prop.Taper(HouseOrange, {hand * 1.4f, 3.8f, 9.4f}, {1, 1.4f}, {0.8f, 1}, 2.8f);
        for (float z : Steps(2, 16, 5)) prop.Disc(Tyre, {hand * 3.86f, 1, z}, 0.55f, {hand, 0, 0});
    }
}

void FishingBoat(Prop& prop) {
    AddHull(prop, {14, 2.2f, 1.2f, 0.9f, Plaster, Wood});
    Wheelhouse(prop, {0, 1.2f, 8.4f}, {2.5f, 2.2f, 2.8f});
    for (float hand : Hands) prop.Beam(HouseOrange, {hand * 1.8f, 1.2f, 1}, {hand * 0.4f, 5, 2}, 0.16f);
    prop.Beam(Steel, {0, 5, 2}, {0, 7, 8.4f}, 0.05f);
    prop.Taper(DeckGreen, {0, 1.2f, 4}, {2.6f, 2.6f}, {1.2f, 1.2f}, 0.8f);
}

void Buoy(Prop& prop) {
    prop.Column(Painted, {0, 0, 0}, {{1.1f, -0.5f}, {1.1f, 0.5f}, {0.5f, 0.7f}, {0.2f, 3.2f}, {0.55f, 3.2f}, {0, 4}},
                10);
}

// Its boom reaches over the water, towards z.
void HarbourCrane(Prop& prop) {
    constexpr float Height = 27, HalfWidth = 7, HalfGauge = 5;
    const Look blue{Hex(0x24567A), Made::Plastic};
    for (float hand : Hands) {
        const float x = hand * HalfWidth;
        prop.Wall(blue, {0, 0.9f, hand * HalfGauge}, {2 * HalfWidth + 3, 1.2f, 1.1f});
        prop.Block(blue, {0, Height - 1, hand * HalfGauge}, {2 * HalfWidth, 1.2f, 1});
        prop.Block(blue, {x, 11, 0}, {0.9f, 1.2f, 2 * HalfGauge});
        prop.Beam(blue, {x, 12, -HalfGauge}, {x, Height - 1, HalfGauge}, 0.55f);
        for (float end : Hands) {
            prop.Block(blue, {x, 2, end * HalfGauge}, {1.1f, Height - 2, 1.1f});
            prop.Block(Warning, {x, 0, end * HalfGauge}, {3.6f, 0.9f, 0.8f});
            prop.Beam(blue, {x, Height, end * HalfGauge}, {hand, 42, 3}, end > 0 ? 0.75f : 0.45f);
            prop.Beam(Steel, {hand * 2, Height - 2, 16 + end}, {hand * 4, 20.5f, 16 + end}, 0.1f);
        }
        prop.Block(SignalRed, {hand * 2.4f, Height - 2.4f, 10}, {0.9f, 1.5f, 52});
        Railing(prop, Whitewash, {{hand * 2.8f, Height - 0.9f, -16}, {hand * 2.8f, Height - 0.9f, 36}});
        for (float z : {-15.f, 20.f, 34.f}) prop.Beam(Whitewash, {hand, 42, 3}, {hand * 2.4f, Height - 1, z}, 0.22f);
    }
    prop.Block(Whitewash, {0, Height - 0.9f, -10}, {7, 4, 8});
    Wheelhouse(prop, {0, Height - 5, 12}, {2.4f, 2.4f, 2.6f});
    prop.Block(Warning, {0, 20.1f, 16}, {12, 0.4f, 2.2f});
    prop.Block({Hex(0x8A3420), Made::Matt}, {0, 17.5f, 16}, {12.2f, 2.6f, 2.44f});
    prop.Light({0, Height - 3, 0}, 50, {1, 0.9f, 0.72f});
}

// It stands on a rock of its own, at the level of the water.
void Lighthouse(Prop& prop) {
    prop.Column(Cement, {0, 0, 0}, {{6.5f, -4}, {5, 2.6f}, {0, 2.6f}}, 16);
    for (int band = 0; band < 4; band++) {
        const float y = 2.6f + 3.2f * float(band), radius = 2.3f - 0.2f * float(band);
        prop.Column(band % 2 ? SignalRed : Whitewash, Up * y, {{radius, 0}, {radius - 0.2f, 3.2f}}, 16);
    }
    prop.Column(Steel, Up * 15.4f, {{1.5f, -0.5f}, {2.3f, 0}, {2.3f, 0.2f}, {0, 0.2f}}, 16);
    prop.Column(Shining, Up * 15.6f, {{1.1f, 0}, {1.1f, 1.8f}}, 8);
    prop.Column(SignalRed, Up * 17.4f, {{1.5f, 0}, {0, 1.4f}}, 16);
    prop.Light({0, 16.5f, 0}, 30);
}

// A bollard one metre from the quay's edge, and the fender below it.
void Bollard(Prop& prop) {
    prop.Column(Warning, {0, 0, 0}, {{0.3f, 0}, {0.22f, 0.5f}, {0.38f, 0.62f}, {0, 0.75f}}, 8);
    prop.Block(Tyre, {0, -2.8f, 1.4f}, {1.2f, 2.4f, 0.7f});
    prop.Obstacle({0, 0, 0}, {0.6f, 0.75f, 0.6f});
}

// A roof over two lanes along z, with a booth on each side; the lane in its middle is 13 m wide.
void CheckIn(Prop& prop) {
    for (float hand : Hands) {
        Include(prop, "gatehouse", {hand * 9.5f, 0, 0}, hand * -90);
        for (float z : {-3.6f, 3.6f}) prop.Wall(Whitewash, {hand * 8.2f, 0, z}, {0.45f, 7.6f, 0.45f});
        prop.Words(Lettered, "FERRY  CHECK-IN", {0, 8.3f, hand * 4.5f}, 0.8f, {0, 0, hand});
        prop.Plate(Shining, {hand * 3.5f, 7.37f, 0}, {0.5f, 5}, -Up);
    }
    prop.Wall({Hex(0x16304E), Made::Plastic}, {0, 7.6f, 0}, {24, 1.4f, 9}, 0.08f);
    prop.Block(OrangeLight, {0, 7.4f, 0}, {24, 0.2f, 9});
    prop.Plate(Whitewash, {0, 7.385f, 0}, {23.6f, 8.6f}, -Up);
    prop.Light({0, 7.2f, 0}, 24, {1, 0.94f, 0.82f});
}

}  // namespace

float HullShape::HalfBeamAt(float z) const {
    const float bow = std::max(0.f, (z / length - BowBegins) / (1 - BowBegins));
    return halfBeam * (1 - bow * bow);
}

float HullShape::DeckAt(float z) const { return deck + sheer * Smooth(BowBegins, 1, z / length); }

// The sides flare towards the bow, which overhangs the water.
void AddHull(Prop& prop, const HullShape& hull) {
    std::vector<float> frames = Steps(hull.length * BowBegins, hull.length, prop.Sides(8));
    frames.insert(frames.begin(), 0);
    const float boot = hull.deck * 0.14f;
    const auto at = [&](float hand, float z, float y) {
        const float rake = std::max(0.f, z - hull.length * BowBegins) * 0.3f * (1 - y / hull.DeckAt(z));
        return Vec3(hand * hull.HalfBeamAt(z), y, z - rake);
    };
    // Neighbouring plates share their normals, or the bow would be striped.
    const auto plank = [&](const Look& look, float hand, auto low, auto high) {
        const auto first = uint32_t(prop.mesh.Mark());
        for (float z : frames) {
            const Vec3 along = at(hand, std::min(z + 0.1f, hull.length), low(z)) - at(hand, z - 0.1f, low(z));
            const Vec3 normal = normalize(cross(at(hand, z, high(z)) - at(hand, z, low(z)), along) * hand);
            for (float y : {low(z), high(z)}) prop.mesh.Point(at(hand, z, y), normal, look);
        }
        for (uint32_t i = first; i + 2 < prop.mesh.Mark(); i += 2) prop.mesh.Quad(i, i + 1, i + 3, i + 2);
    };
    const auto keel = [](float) { return -1.f; };
    const auto waterline = [boot](float) { return boot; };
    const auto deck = [&hull](float z) { return hull.DeckAt(z); };
    for (float hand : Hands) {
        plank(Antifouling, hand, keel, waterline);
        plank(hull.sides, hand, waterline, deck);
        for (size_t i = 0; i + 1 < frames.size(); i++) {
            const float a = frames[i], b = frames[i + 1];
            const Vec3 topA = at(hand, a, deck(a)), topB = at(hand, b, deck(b));
            prop.Face(hull.deckLook, {topA, topB, {0, topB.y, b}, {0, topA.y, a}}, Up);
            if (i > 0) Railing(prop, Whitewash, {topA, topB});
        }
    }
    prop.Plate(hull.sides, {0, hull.deck / 2 - 0.5f, 0}, {2 * hull.halfBeam, hull.deck + 1}, -Ahead);
    if (prop.IsFar()) return;
    Line3 waterside;
    for (float z : Steps(0, hull.length, int(hull.length / 5) + 2)) waterside.push_back(at(-1, z, 0));
    for (size_t i = waterside.size() - 1; i-- > 0;) waterside.push_back(waterside[i] * Vec3(-1, 1, 1));
    waterside.push_back(waterside.front());
    std::ranges::reverse(waterside);
    AddFoam(prop.mesh, waterside, 1 + 0.25f * hull.halfBeam);
}

PropRecipes HarbourProps() {
    return {{"freighter", 5, Freighter},
            {"tug", 3, Tug},
            {"fishing boat", 2, FishingBoat},
            {"buoy", 2, Buoy},
            {"harbour crane", 4, HarbourCrane},
            {"lighthouse", 5, Lighthouse},
            {"bollard", 0, Bollard},
            {"check-in", 3, CheckIn}};
}

}  // namespace content::world
