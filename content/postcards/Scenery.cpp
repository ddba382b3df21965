#include "content/postcards/Scenery.h"

#include "content/world/models/Prop.h"
#include "content/world/models/country/Trees.h"
#include "content/world/plan/towns/Cities.h"
#include "content/world/plan/towns/HouseKits.h"

namespace content::world {
namespace {

constexpr float Aspect = 10.f / 7;
constexpr float Land = 1.2f, Shore = 30;  // the height of the quay, and how far it lies before the landmark
constexpr float TallestLandmark = 100;    // higher ones shrink, or the houses would be specks

class Painter {
public:
    Painter(const Place& place, const Motif& cityMotif)
        : city(CityNamed(place.id)), motif(cityMotif), style(StyleOf(place)), dice(place.id) {}

    Scenery Paint() {
        scenery.hand = dice.Chance(0.5f) ? -1 : 1;
        PutLandmarks();
        PutHouses();
        PutTowers();
        PutTrees();
        LayGround();
        if (motif.background != Background::Plain) RaiseHills();
        return std::move(scenery);
    }

private:
    bool IsHot() const {
        return style.architecture == Architecture::Oriental || style.architecture == Architecture::Tropical;
    }

    // `across` runs from -1 to 1 over the picture, `behind` counts metres from the landmark.
    Vec3 Spot(float across, float behind) const {
        const float half = frame * Aspect / 2 * (1 + behind / distance);
        return {across * half + scenery.target.x, Land, -behind};
    }

    void Put(std::string_view model, Vec3 position, float yaw, float size = 1, Vec3 paint = Vec3(1),
             Vec3 accent = Vec3(1)) {
        Mesh mesh = PropNamed(model).At(position.z > -50 ? Detail::Near : Detail::Middle).mesh;
        for (MeshPoint& point : mesh.vertices) {
            const Tinted tinted = FinishOf(point.made).tinted;
            point.color *= tinted == Tinted::ByPaint ? paint : tinted == Tinted::ByAccent ? accent : Vec3(1);
        }
        scenery.buildings.Add(mesh, At(position, yaw) * Scaled(Vec3(size)));
    }

    static Vec3 SizeOf(const Landmark& landmark) {
        return PropNamed(landmark.name).At(Detail::Middle).mesh.Extent().Size();
    }

    void PutLandmarks() {
        const Bounds whole = PropNamed(city.landmarks[0].name).At(Detail::Middle).mesh.Extent();
        const float size = std::min(1.f, TallestLandmark / whole.Size().y), width = whole.Size().x * size;
        const bool water = motif.foreground == Foreground::Water;
        const float horizon = water ? 0.27f : 0.17f;        // share of the picture below the landmark
        const float nearer = whole.Size().z * size * 0.2f;  // what stands at its front looks taller
        frame = std::max({(whole.Size().y * size + nearer) / (0.95f - horizon), width / Aspect * 1.45f, 52.f});
        distance = frame / 2 / std::tan(glm::radians(scenery.fieldOfView / 2));
        const float aside = city.landmarks.size() > 1 ? std::min(frame * 0.2f, (frame * Aspect - width) * 0.3f) : 0;
        scenery.target = {scenery.hand * aside, frame * (0.5f - horizon), 0};
        scenery.eye = {scenery.target.x, frame * (water ? 0.05f : 0.12f), distance};
        Put(city.landmarks[0].name, Up * Land, -scenery.hand * dice.Between(12, 30), size);
        if (size < 0.6f)
            scenery.buildings.Move(0, Scaled({1.4f, 1, 1.4f}));  // a needle would be lost in a small picture

        constexpr float Places[] = {0.62f, -0.78f, 0.2f};
        for (size_t i = 1; i < city.landmarks.size(); i++) {
            const Vec3 other = SizeOf(city.landmarks[i]);
            const float behind = 25 + 20 * float(i), room = frame * (1 + behind / distance);
            Put(city.landmarks[i].name, Spot(scenery.hand * Places[i - 1], behind), scenery.hand * 15,
                std::min({1.2f, room * (size < 0.6f ? 0.48f : 0.58f) / other.y, room * 0.6f / other.x}));
        }
    }

    // Rows behind the landmarks, and a few at both edges in front of them.
    void PutHouses() {
        const auto kits = HouseKitsFor(style.architecture, HouseUse::Shop);
        const bool open = motif.foreground == Foreground::Sand;
        const auto row = [&](float behind, float from, float to) {
            for (Vec3 at = Spot(from, behind); at.x < Spot(to, behind).x;) {
                const HouseKit& kit = *dice.Pick(kits);
                Put(kit.name, at + Vec3(kit.width / 2, 0, dice.Between(-2, 2)), dice.Between(-5, 5), 1,
                    Hex(dice.Pick(style.palette->walls)) * dice.Between(0.72f, 0.98f),
                    Hex(dice.Pick(style.palette->roofs)));
                at.x += kit.width + (open ? dice.Between(2, 25) : 0);
            }
        };
        row(open ? 220 : 110, -1.1f, 1.1f);
        if (open) return;
        if (style.architecture == Architecture::Gabled)
            return row(14, -1.1f, 1.1f);  // their gables are a sight themselves
        if (city.landmarks.size() < 3) row(20, scenery.hand > 0 ? -1.2f : 0.6f, scenery.hand > 0 ? -0.7f : 1.1f);
        if (city.landmarks.size() < 2) row(20, scenery.hand > 0 ? 0.6f : -1.2f, scenery.hand > 0 ? 1.1f : -0.7f);
    }

    void PutTowers() {
        constexpr uint32_t Glass[] = {0x8CA0A8, 0x7C988C, 0xA4A8A4, 0xB4AC9C};
        constexpr size_t Towers[] = {0, 0, 12, 34};
        const auto kits = HouseKitsFor(style.architecture, HouseUse::Tower);
        for (size_t i = 0; i < Towers[size_t(city.skyline)]; i++) {
            const HouseKit& kit = *dice.Pick(kits);
            const Vec3 foot = Spot(dice.Between(-1, 1), dice.Between(140, 260));
            const float size = frame / (std::abs(foot.x) < frame * 0.35f ? 420 : 260);  // lower behind the landmark
            Put(kit.name, foot, dice.Between(-30, 30), size,
                Hex(kit.opening == Opening::Pane ? Glass[i % 3] : Glass[3]) * dice.Between(0.7f, 1));
        }
    }

    void PutTrees() {
        const Mesh tree = motif.foreground == Foreground::Snow              ? FirTree(Detail::Near)
                          : style.architecture == Architecture::Southern    ? UmbrellaTree(Detail::Near)
                          : IsHot() || motif.foreground == Foreground::Sand ? PalmTree(Detail::Near)
                                                                            : LeafTree(Detail::Near);
        const auto plant = [&](Vec3 foot, float size) {
            scenery.plants.Add(tree, At(foot, dice.Between(0, 360)) * Scaled(Vec3(size)));
        };
        const bool park = motif.foreground == Foreground::Park;
        for (int i = 0; i < (motif.foreground == Foreground::Sand ? 7 : park ? 40 : 22); i++) {
            const Vec3 foot = Spot(dice.Between(-1.1f, 1.1f), dice.Between(-24, 90));
            if (std::abs(foot.x) > 34 || foot.z < -30) plant(foot, dice.Between(0.7f, 1.15f));
        }
        for (float hand : {-1.f, 1.f}) {  // an avenue that leads into the picture
            for (float share : {0.3f, 0.38f, 0.46f}) {
                const Vec3 foot = Spot(hand * (0.5f + share), -distance * share);
                if (park || motif.foreground == Foreground::Snow) plant(foot, frame / 110);
                if (motif.foreground != Foreground::Square) continue;
                Put("lantern", foot, 0, frame / 55);
                Put(hand > 0 ? "market stall" : "cafe table", foot - Vec3(hand * 5, 0, 0), 0, frame / 55,
                    Hex(share < 0.35f ? 0xC89C2C : 0xA82A22));
            }
        }
    }

    void MoorBoat(Prop& works, Vec3 place, float size) {
        const float bow = dice.Chance(0.5f) ? -size : size;
        const auto at = [&](float x, float y) { return place + Vec3(x * bow, y * size, 0); };
        works.Face({Hex(dice.Chance(0.5f) ? 0x8A2E24 : 0x22384E), Made::Matt},
                   {at(-4, 0), at(4, 0), at(5.6f, 1.5f), at(-4.6f, 1.3f)}, {0, 0, 1});
        works.Face(Whitewash, {at(-4, 2), at(0.6f, 2), at(0.6f, 12)}, {0, 0.3f, 1});
        works.Face(Whitewash, {at(1, 2), at(5.2f, 1.9f), at(1, 10)}, {0, 0.3f, 1});
    }

    void LayGround() {
        constexpr float Wide = 3000;
        constexpr uint32_t Colours[] = {0x8E867A, 0x66783C, 0x8E867A, 0xC09C68, 0xC8D0DC};  // by Foreground
        const bool water = motif.foreground == Foreground::Water, park = motif.foreground == Foreground::Park;
        const Made made = park || motif.foreground == Foreground::Sand ? Made::Ground : Made::Wall;
        Prop land, works;
        land.Plate({Hex(Colours[size_t(motif.foreground)]), made}, {0, Land, water ? Shore - Wide / 2 : 0}, Vec2(Wide),
                   Up);
        if (water) {
            works.Plate(Cement, {0, Land / 2, Shore}, {Wide, Land});
            for (float across : {-0.7f, 0.f, 0.6f}) {
                const float x = Spot(across + dice.Between(-0.25f, 0.25f), -Shore).x;
                if (dice.Chance(0.5f)) MoorBoat(works, {x, 0, Shore + 2}, frame / dice.Between(95, 150));
            }
            scenery.waterline = {scenery.eye.x, 0, Shore + 3};
        } else if (park || motif.foreground == Foreground::Square) {
            land.Plate({Hex(0xB0A48A), Made::Wall}, {0, Land + 0.1f, distance / 2}, {frame * 0.22f, distance}, Up);
            Put("fountain", {0, Land, distance * 0.42f}, 0, frame / 70);
        }
        scenery.ground = land.mesh;

        scenery.buildings.Add(works.mesh);
    }

    void RaiseHills() {
        constexpr int Columns = 90, Rows = 14;
        const bool peaks = motif.background == Background::Peaks;
        const float nearest = 400, deep = 500,
                    tall = frame * (1 + (nearest + deep / 2) / distance) * (peaks ? 0.5f : 0.26f);
        const Vec2 seed(dice.Between(0, 99));
        const auto at = [&](float column, float row) {
            const Vec3 foot = Spot(column / Columns * 2.6f - 1.3f, nearest + deep * row / Rows);
            const float noise = Hills(seed + OnMap(foot) / (tall * 1.6f), peaks ? 5 : 3);
            const float summits = std::abs(glm::fract(foot.x / (tall * 1.3f) + seed.x + 0.3f * noise) - 0.5f);
            const float shape = peaks ? 1.25f - 1.1f * summits - std::abs(noise) : 0.8f + 0.6f * noise;
            return foot + Up * tall * shape * std::sin(row / Rows * Pi * 0.6f);
        };
        const bool dry = IsHot() || motif.foreground == Foreground::Sand;
        const Vec3 low = Hex(motif.foreground == Foreground::Snow ? 0x6E7C80 : dry ? 0x8A7862 : 0x46603E);
        for (float row = 0; row <= Rows; row++) {
            for (float column = 0; column <= Columns; column++) {
                const Vec3 point = at(column, row);
                const Vec3 normal = normalize(cross(at(column + 1, row) - point, at(column, row + 1) - point));
                const float height = peaks ? point.y / tall + 0.25f * (normal.y - 0.7f) : 0;
                const Vec3 colour = mix(mix(low, Hex(0x5E6470), Smooth(0.2f, 0.45f, height)), Hex(0xE0E6EE),
                                        Smooth(0.66f, 0.72f, height));
                const uint32_t here = scenery.buildings.Point(point, normal, {colour, Made::Rubber});
                if (row > 0 && column > 0)
                    scenery.buildings.Quad(here - Columns - 2, here - Columns - 1, here, here - 1);
            }
        }
    }

    const City& city;
    const Motif& motif;
    const Style style;
    Dice dice;
    Scenery scenery;
    float frame = 0;     // metres from the picture's lower edge to its upper one, at the landmark
    float distance = 0;  // of the eye from the landmark
};

}  // namespace

Scenery SetScenery(const Place& city, const Motif& motif) { return Painter(city, motif).Paint(); }

}  // namespace content::world
