// A picture of each city, under its name and that of its office. Motifs.h says where and when it is taken, Scenery.h
// sets it up from the models of the world.
#include "content/catalogue/items/ItemRows.h"
#include "content/kit/ModelAssets.h"
#include "content/postcards/Scenery.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"
#include "engine/render/effects/MirrorFloor.h"

namespace content::world {
namespace {

constexpr int Width = 360, Height = 252;
constexpr int BestQuality = 3;

Mood MoodAt(Hour hour) {
    Mood mood = hour == Hour::Noon     ? moods::Noon()
                : hour == Hour::Sunset ? moods::Sunset()
                : hour == Hour::Dusk   ? moods::Dusk()
                                       : moods::Morning();
    if (hour == Hour::Golden) {
        mood.sunHeight = 14;
        mood.sun = {5.6f, 3.8f, 2.1f};
        mood.horizon = {1.05f, 0.86f, 0.68f};
    }
    if (hour == Hour::Sunset) mood.night = 0.45f;
    if (hour == Hour::Dusk) mood.night = 1;
    mood.fog = 0.0003f;
    mood.saturation = 1.18f;
    return mood;
}

Camera& SetUp(Object& stage, const Scenery& scenery, const Motif& motif) {
    const std::pair<const Mesh&, const char*> parts[] = {{scenery.buildings, "StandardBuildings"},
                                                         {scenery.plants, "Plant"},
                                                         {scenery.ground, "Ground"},
                                                         {scenery.water, "Ground"}};
    for (const auto& [mesh, shader] : parts)
        if (mesh.Triangles() > 0) AddShape(&stage, ToMeshData(mesh), Vec3(0), shader);
    if (motif.foreground == Foreground::Water) {
        MirrorFloor& mirror = stage.AddChild("Water").Add<MirrorFloor>();
        mirror.polish = 1;
        mirror.reach = 2000;
    }

    // By day the sun stands behind the photographer's shoulder; in the evening it sets beside the city.
    Mood mood = MoodAt(motif.hour);
    mood.sunSide = scenery.hand * (motif.hour >= Hour::Sunset ? 140.f : 48.f);
    mood.snow = motif.foreground == Foreground::Snow ? 1 : 0;
    stage.AddChild("Sky").Add<Sky>().Hold(mood);
    Service<Rendering>().surroundings.shadowDistance = scenery.eye.z + 160;

    Object& eye = stage.AddChild("Camera");
    eye.SetPosition(scenery.eye);
    eye.LookAt(scenery.target);
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = scenery.fieldOfView;
    camera.nearClip = 5;
    return camera;
}

void BakePostcards(Baking& baking) {
    Engine engine(baking.SettingsForEngine());
    Service<Rendering>().ApplyQuality(BestQuality);
    RenderTexture film(Width * 2, Height * 2);
    for (const Place& city : TheMap().places) {
        if (city.kind != PlaceKind::City) continue;
        const Motif& motif = MotifOf(city.id);
        Object& stage = Object::Create(city.id);
        Camera& camera = SetUp(stage, SetScenery(city, motif), motif);
        do engine.RunFrame(Time::PhysicsStep);
        while (Service<Assets>().IsLoading());
        camera.RenderNow(film);
        ImageData picture = film.Read().Halved();
        picture.lossy = true;
        baking.Add(city.id, picture);
        for (const ItemRow& office : ItemRowsOfClass("CompanyOffice"))
            if (office["cityType"] == city.id) baking.Add(office["id"], picture.Halved());
        Destroy(stage);
    }
}

RECIPE({.pack = "postcards",
        .sources = WithKitSources({"content/postcards", "content/world/map/places.csv", "content/world/plan/towns",
                                   "content/world/models/Prop.cpp", "content/world/models/towns",
                                   "content/world/models/country", "content/catalogue/items/offices.csv"}),
        .bake = BakePostcards,
        .after = {"clouds"},
        .usesEngine = true});

}  // namespace
}  // namespace content::world
