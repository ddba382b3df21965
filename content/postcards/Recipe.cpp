// A picture of each city, under its name and that of its office: its square, as the cell's plan lays it out.
#include "content/catalogue/items/ItemRows.h"
#include "content/kit/ModelAssets.h"
#include "content/world/models/Prop.h"
#include "content/world/plan/Cell.h"
#include "engine/object/Jobs.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"

namespace content::world {
namespace {

constexpr int Width = 240, Height = 168;
constexpr int Oversampling = 2;
constexpr int BestQuality = 3;
constexpr float Reach = 170;  // metres round the square

// In the frame of the square, whose front lies towards +z.
struct Motif {
    std::string city;
    std::vector<Thing> things;
    float landmarkHeight = 0;
};

// Its first one. A town that has no room for any shows that of its neighbour.
Plot SquareOf(const Cell& cell, const Town& town) {
    const Lot* best = nullptr;
    for (const Lot& lot : cell.lots) {
        if (lot.kind != LotKind::Square) continue;
        if (lot.place == town.place) return lot.plot;
        if (!best || town.Outskirts(lot.plot.middle) < town.Outskirts(best->plot.middle)) best = &lot;
    }
    if (!best) throw InputError(town.place->id, " has no square to take a picture of");
    return best->plot;
}

Motif MotifOf(const Cell& cell, const Town& town) {
    const Plot plot = SquareOf(cell, town);
    Motif motif{town.place->id};
    for (Thing thing : cell.things) {
        const Vec2 own = plot.ToOwn(OnMap(thing.position));
        if (length(own) > Reach || own.y > plot.half.y) continue;
        thing.position = AtHeight(own, 0);
        thing.yaw -= plot.Yaw();
        if (plot.Away(plot.ToMap(own)) == 0)
            motif.landmarkHeight =
                std::max(motif.landmarkHeight, PropNamed(thing.model).At(Detail::Far).mesh.Extent().Size().y);
        motif.things.push_back(std::move(thing));
    }
    return motif;
}

std::vector<Motif> FindMotifs() {
    const std::vector<CellRow>& rows = TheMap().cells;
    std::vector<Motif> motifs;
    std::mutex mutex;
    ParallelFor(int(rows.size()), [&](int i) {
        const CellRow& row = rows[size_t(i)];
        if (row.region.empty()) return;
        const Cell cell = PlanCell(TheMap(), row.cell);
        const std::lock_guard lock(mutex);
        for (const Town& town : cell.country.Towns())
            if (town.IsCity() && town.place->cell == row.cell) motifs.push_back(MotifOf(cell, town));
    });
    return motifs;
}

void PutThings(Object& stage, const Motif& motif) {
    Prop ground;
    ground.Plate({Hex(0x9A9488), Made::Wall}, Vec3(0), Vec2(4000), Up);
    AddShape(&stage, ToMeshData(ground.mesh), Vec3(0), "Ground");
    for (const Thing& thing : motif.things) {
        const Detail detail = length(thing.position) < Reach / 2 ? Detail::Near : Detail::Middle;
        const Mesh mesh = PropNamed(thing.model).At(detail).mesh;
        if (mesh.Triangles() == 0) continue;
        MeshRenderer& shown = AddShape(&stage, ToMeshData(mesh), thing.position, "StandardBuildings");
        shown.Owner().SetLocalRotation(Euler(0, thing.yaw, 0));
        shown.paint = Color::Of({pow(thing.paint, Vec3(1 / 2.2f)), 1});
        shown.accent = Color::Of({pow(thing.accent, Vec3(1 / 2.2f)), 1});
    }
}

// Hour and standpoint differ from city to city.
Camera& SetUp(Object& stage, const Motif& motif) {
    Dice dice(motif.city);
    const float side = dice.Between(0, 1) < 0.5f ? -1 : 1;
    constexpr Mood (*hours[])() = {moods::Morning, moods::Noon, moods::Sunset};
    Mood mood = dice.Pick(hours)();
    mood.sunSide = side * dice.Between(20, 70);
    stage.AddChild("Sky").Add<Sky>().Hold(mood);
    Service<Rendering>().surroundings.shadowDistance = 200;

    const float tall = std::max(motif.landmarkHeight, 30.f);
    Object& eye = stage.AddChild("Camera");
    eye.SetPosition(AtHeight(Heading(side * dice.Between(12, 30)) * (tall * 1.15f + 10), 7));
    eye.LookAt({0, tall * 0.42f, -12});
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = 50;
    return camera;
}

void BakePostcards(Baking& baking) {
    const std::vector<Motif> motifs = FindMotifs();
    Engine engine(baking.SettingsForEngine());
    Service<Rendering>().ApplyQuality(BestQuality);
    RenderTexture film(Width * Oversampling, Height * Oversampling);
    for (const Motif& motif : motifs) {
        Object& stage = Object::Create(motif.city);
        PutThings(stage, motif);
        Camera& camera = SetUp(stage, motif);
        do engine.RunFrame(Time::PhysicsStep);
        while (Service<Assets>().IsLoading());
        camera.RenderNow(film);
        ImageData picture = film.Read().Halved();
        picture.lossy = true;
        baking.Add(motif.city, picture);
        for (const ItemRow& office : ItemRowsOfClass("CompanyOffice"))
            if (office["cityType"] == motif.city) baking.Add(office["id"], picture.Halved());
        Destroy(stage);
    }
}

RECIPE({.pack = "postcards",
        .sources = WithKitSources({"content/postcards", "content/world/map", "content/world/plan",
                                   "content/world/models", "content/catalogue/items/offices.csv"}),
        .bake = BakePostcards,
        .after = {"clouds"},
        .usesEngine = true});

}  // namespace
}  // namespace content::world
