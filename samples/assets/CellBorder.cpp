// A lorry drives through cells of 5,000 objects. The cell ahead arrives over several frames, the one behind is
// unloaded.
#include <ctime>

#include "engine/assets/Assets.h"
#include "engine/assets/SceneLoader.h"
#include "engine/assets/Template.h"
#include "engine/object/Session.h"
#include "engine/render/Camera.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"

namespace samples {

using namespace engine;

namespace {

constexpr int CellCount = 4, TreesInCell = 2500;  // a tree is two objects
constexpr float CellLength = 300, CellWidth = 700, RoadWidth = 9;
constexpr float LoadAhead = 110, KeepBehind = 30;  // metres; near enough to watch a cell arrive
constexpr float Speed = 25;                        // metres a second

// Cells take turns, so that their borders can be seen.
struct Landscape {
    std::string name;
    uint32_t ground, needles;
};
const Landscape Landscapes[] = {{"Summer", 0x5F7D3A, 0x2F5A33}, {"Autumn", 0x94854A, 0xB5782A}};

std::string CellKey(int index) { return Concat("BorderCell", index); }

TemplateComponent& Show(TemplateObject& object, const std::string& mesh) {
    return object.Add("MeshRenderer").SetKey<Mesh>("mesh", "Border/" + mesh);
}

// Three cones, one above the other.
MeshData Crown(Color color) {
    constexpr int Sides = 7;
    MeshData mesh;
    for (float tier : {0, 1, 2}) {
        const auto add = [&](float side, float radius, float height, float light) {
            const Vec3 outwards = Euler(0, 360 * side / Sides + 20 * tier, 0) * Axis::Forward;
            mesh.vertices.push_back({.position = outwards * radius + Axis::Up * (1.6f * tier + height),
                                     .normal = Normalise(outwards + 0.7f * Axis::Up),
                                     .color = PackColor(color.Linear() * light)});
        };
        for (int side = 0; side < Sides; ++side) {
            add(float(side), 2.1f - 0.5f * tier, 0, 1.1f);
            add(float(side + 1), 2.1f - 0.5f * tier, 0, 1.1f);
            add(float(side) + 0.5f, 0, 3.2f, 0.6f);
        }
    }
    std::vector<uint32_t> triangles(mesh.vertices.size());
    std::iota(triangles.begin(), triangles.end(), 0);
    mesh.AddTriangles(triangles);
    return mesh;
}

TemplateObject Tree() {
    TemplateObject tree{"Tree"};
    Show(tree, "Trunk").Set("showTo", 90);
    Show(tree.AddChild("Crown", {0, 1.5f, 0}), "SummerCrown");
    return tree;
}

TemplateObject Cell(int index) {
    const Landscape& landscape = Landscapes[size_t(index) % std::size(Landscapes)];
    TemplateObject scene;
    TemplateObject& cell = scene.AddChild("Cell", {0, 0, (float(index) + 0.5f) * CellLength});
    Show(cell, landscape.name + "Ground");
    Show(cell.AddChild("Road", {0, 0.05f, 0}), "Road");
    for (float z = -CellLength / 2; z < CellLength / 2; z += 12) Show(cell.AddChild("Dash", {0, 0.1f, z + 6}), "Dash");

    Random random(uint64_t(index) + 1);
    for (int i = 0; i < TreesInCell; ++i) {
        const float x = (RoadWidth + random.Range(0.0f, CellWidth / 2 - RoadWidth)) * (i % 2 ? 1 : -1);
        TemplateObject& tree = cell.AddChild("Tree", {x, 0, random.Range(-0.5f, 0.5f) * CellLength});
        tree.basedOn = "Border/Tree";
        tree.scale = Vec3(random.Range(0.7f, 1.4f));
        Show(tree.AddChild("Crown"), landscape.name + "Crown");
    }
    return scene;
}

// What a recipe would bake into a pack.
void AddContent(Assets& assets) {
    for (const auto& [name, ground, needles] : Landscapes) {
        assets.AddBaked("Border/" + name + "Ground", FloorMesh({CellWidth, CellLength}, Color::Hex(ground)));
        assets.AddBaked("Border/" + name + "Crown", Crown(Color::Hex(needles)));
    }
    assets.AddBaked("Border/Road", FloorMesh({RoadWidth, CellLength}, Color::Hex(0x45474A), Made::Matt));
    assets.AddBaked("Border/Dash", FloorMesh({0.2f, 5}, {}, Made::Matt));
    assets.AddBaked("Border/Trunk", BoxMesh({0.35f, 4, 0.35f}, Color::Hex(0x5A4632)));
    assets.AddBaked("Border/Tree", Template(Tree()));
    for (int index = 0; index < CellCount; ++index) assets.AddBaked(CellKey(index), SceneFile(Cell(index)));
}

class CellBorder : public Playable {
    Routine Build() override {
        AddContent(Service<Assets>());
        loader.secondsPerFrame = SceneLoader::UsualSecondsPerFrame;
        Owner().AddChild("Sky").Add<Sky>();
        lorry = Owner().AddChild("Lorry");
        AddShape(lorry.Get(), BoxMesh({2.5f, 2.8f, 2.2f}, Color::Hex(0xD2451E)), {0, 1.9f, 5.4f});
        AddShape(lorry.Get(), BoxMesh({2.5f, 3, 8}, Color::Hex(0xE8E6DF)), {0, 2.3f, 0});
        Object& eye = lorry->AddChild("Camera");
        eye.SetLocalPose({-7, 11, -22}, Euler(13, 6, 0));
        eye.Add<Camera>();
        co_await BeginAgain();
    }

    void Frame() override {
        if (!isDriving) return;
        lorry->SetPosition(lorry->Position() + Axis::Forward * Speed * Time::Delta());
        const float z = lorry->Position().z;
        if (z > float(nextCell) * CellLength - LoadAhead) AskForNextCell();
        if (cells.size() > 1 && cells.back().IsDone() && z > float(nextCell - 1) * CellLength + KeepBehind) {
            loader.Unload(cells.front());
            cells.pop_front();
        }
    }

    void AskForNextCell() {
        if (!loader.Exists(CellKey(nextCell))) return void(Start(BeginAgain()));
        cells.push_back(loader.Load(CellKey(nextCell++), LoadMode::Additive));
    }

    Routine BeginAgain() {
        isDriving = false;
        cells = {loader.Load(CellKey(0), LoadMode::Single)};
        co_await cells.front();
        lorry->SetPosition({RoadWidth / 4, 0, 150});
        nextCell = 1;
        isDriving = true;
    }

    Routine Trials() override {
        double longestFrame = 0;
        int mostCells = 0, framesWithoutGround = 0;
        while (nextCell < CellCount || loader.IsBusy()) {
            const std::clock_t start = std::clock();
            co_await NextFrame();
            longestFrame = std::max(longestFrame, 1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC);
            mostCells = std::max(mostCells, Service<Scenes>().Count());
            const Scene* below = Service<Scenes>().Find(CellKey(int(lorry->Position().z / CellLength)));
            framesWithoutGround += !below || !below->HasArrived();
        }
        Report("longest_frame", longestFrame, "ms");
        Judge(longestFrame < 33, "no frame stalls while a cell arrives");
        Judge(framesWithoutGround == 0, "each cell is there before the lorry");
        Judge(mostCells == 2, "cells behind are unloaded");
    }

    Routine Tour() override {
        co_await Picture("cell-border-before");
        co_await Until([this] { return lorry->Position().z > CellLength - 60; });
        co_await Picture("cell-border");
    }

    SceneLoader& loader = Service<SceneLoader>();
    Ref<Object> lorry;
    std::deque<SceneHandle> cells;
    int nextCell = 0;
    bool isDriving = false;
};

PLAYABLE(CellBorder, "cell-border", "Cells of 5,000 objects arrive and leave without a stalled frame");

}  // namespace
}  // namespace samples
