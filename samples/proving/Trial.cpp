#include "samples/proving/Trial.h"

#include "engine/assets/Assets.h"
#include "engine/object/Json.h"
#include "engine/object/Session.h"
#include "game/backend/caches/TruckPerformance.h"
#include "game/vehicle/assembly/Assembly.h"
#include "game/vehicle/input/TruckController.h"
#include "game/vehicle/records/TruckProperties.h"
#include "records/catalogue/Catalogue.h"
#include "records/rules/UpgradeLevels.h"
#include "server/BakedContent.h"

namespace game::trials {
namespace {

constexpr float HalfSize = 200;  // m
constexpr const char* Road = "Asphalt";

double Rounded(double value) {
    const double places = std::abs(value) < 10 ? 100 : 10;
    return std::round(value * places) / places;
}

Task<Object*> Place(std::string_view key, Vec3 position, Quat rotation, Ref<Object> parent) {
    const Ref<Object> model = co_await Instantiate(std::string(key), position, rotation, parent);
    if (!model) throw InputError("The trials need the model \"", key, "\"");
    co_return model.Get();
}

struct UpgradeRule final : System {
    UpgradeRule() {
        server::BakedContent backend;
        const Handle<Data> text = Service<Assets>().LoadNow<Data>("backend/content");
        if (!text || !FromJson(text->text, backend)) throw InputError("The trials need the backend's content");
        rule = backend.title.TruckUpgradeRule;
    }

    TruckUpgradeRule rule;
};

/// As the game does with a truck that the player owns.
void GivePerformance(MTC_CarControllerV3& truck, const Setup& setup) {
    const TruckUpgradeRule& rule = Service<UpgradeRule>().rule;
    UpgradeLevels levels;
    using enum UpgradeType;
    for (const UpgradeType part : {Engine, Turbo, Tire, Gearbox, Suspension})
        levels.Level(part) = setup.isUpgraded ? rule.MaxLevel(part) : 0;
    TruckPerformance performance;
    performance.Compute({.Torque = int(setup.truck.engineTorque)}, levels, rule);
    performance.SetPerformanceValues(truck);
}

}  // namespace

void Judge(std::string_view trial, const std::vector<Figure>& figures) {
    constexpr size_t NameWidth = 38;
    std::string line(trial);
    line.resize(std::max(line.size() + 1, NameWidth), ' ');
    bool passed = true;
    for (const Figure& figure : figures) {
        line +=
            Concat(&figure == figures.data() ? "" : ", ", figure.what, ' ', Rounded(figure.value), ' ', figure.unit);
        if (figure.value >= figure.least && figure.value <= figure.most) continue;
        passed = false;
        line += figure.value < figure.least ? Concat(" (wanted at least ", figure.least, ')')
                                            : Concat(" (wanted at most ", figure.most, ')');
    }
    engine::Judge(passed, std::move(line));
}

Track::Track(float grade) {
    constexpr Vec3 Size{16000, 2, 16000};
    Object& ground = root->AddChild("Slope");
    ground.SetLocalRotation(OnSlope(grade));
    ground.Make<BoxCollider>([&](BoxCollider& box) {
        box.size = Size;
        box.center.y = -Size.y / 2;
        box.material = Road;
    });
}

Track::~Track() { Destroy(root); }

Quat Track::OnSlope(float grade, float heading) {
    return Euler(-Degrees(std::atan(grade)), 0, 0) * Euler(0, heading, 0);
}

void Track::AddBox(Vec3 size, Vec3 middle) {
    BoxCollider& box = root->AddChild("Box").Add<BoxCollider>();
    box.size = size;
    box.center = middle;
}

void Track::AddMesh(float cell, Vec3 middle, const Heights& heights) {
    const auto cells = uint32_t(2 * HalfSize / cell), row = cells + 1;
    std::vector<Vec3> vertices;
    std::vector<uint32_t> indices;
    for (uint32_t i = 0; i < row * row; ++i) {
        const Vec2 place = Vec2(i % row, i / row) * cell - HalfSize;
        vertices.push_back(middle + Vec3(place.x, heights(place.x, place.y), place.y));
        if (i % row < cells && i / row < cells)
            indices.insert(indices.end(), {i, i + row, i + 1, i + 1, i + row, i + row + 1});
    }
    root->AddChild("Mesh").Make<MeshCollider>([&](MeshCollider& ground) {
        ground.mesh = std::make_shared<CollisionMesh>(std::move(vertices), std::move(indices));
        ground.material = Road;
    });
}

void Track::AddFlatTerrain(std::string material) {
    constexpr int Squares = 2 * HalfSize;
    const HeightTile tile{Vec2(-HalfSize), 2 * HalfSize, Squares, std::vector<float>((Squares + 1) * (Squares + 1))};
    root->AddChild("Terrain").Make<TerrainCollider>([&](TerrainCollider& ground) {
        ground.terrain = std::make_shared<HeightField>(std::vector{tile});
        ground.material = std::move(material);
    });
}

Task<RigDriver> Track::AddRig(Setup setup) {
    // Both are loaded before either stands, so that a rig's first steps never depend on the loader.
    const Handle<Template> trailerModel =
        co_await (setup.trailer ? Handle<Template>(setup.trailer->id) : Handle<Template>());
    Object& model = *co_await Place(setup.truck.id, setup.position, setup.rotation, root);
    const Shared<TruckPool> truck = AssembleTruck(model, setup.truck, TruckDriver::Script);
    model.Add<TruckController>();
    GivePerformance(*truck->MTC, setup);

    Shared<TrailerPool> trailer;
    if (setup.trailer) {
        const Vec3 hitch = truck->TruckProperties->jointTrailer->Position();
        trailer = AssembleTrailer(*co_await Place(setup.trailer->id, hitch, setup.rotation, root), *setup.trailer);
    }
    co_return co_await RigDriver::GetReady(*truck, trailer.get());
}

float Rough(float x, float z) {
    return 0.05f * std::sin(x * 1.3f + 0.7f * std::sin(z)) * std::sin(z * 0.9f) +
           0.6f * std::sin(z * 0.06f) * std::cos(x * 0.05f);
}

float NextLane(float z) { return 3.5f * glm::smoothstep(40.0f, 100.0f, z); }

Figure Arrival(const RigDriver& rig, float z) {
    return AtMost("short of the end", std::max(z - rig.Front().z, 0.0f), "m", 0);
}

Task<PathErrors> Follow(RigDriver& rig, float kmh, float length, std::function<float(float z)> path) {
    PathErrors errors;
    const auto offPath = [&](Vec3 point) { return std::abs(point.x - path(point.z)); };
    const auto drive = [&] {
        const float ahead = rig.Front().z + 5 + 0.5f * FromKmh(rig.Speed());
        rig.SteerTo({path(ahead), rig.Front().y, ahead});
        rig.HoldSpeed(kmh);
        errors.front = std::max(errors.front, offPath(rig.Front()));
        if (rig.trailer) errors.tail = std::max(errors.tail, offPath(rig.Tail()));
    };
    rig.worst = {};
    co_await rig.GoUntil([&] { return rig.Front().z >= length; }, drive);
    errors.arrival = Arrival(rig, length);
    co_return errors;
}

}  // namespace game::trials
