// A picture of each city, under its name and that of its office. Motifs.h says where and when it is taken, Scenery.h
// sets it up from the models of the world.
#include "content/catalogue/items/ItemRows.h"
#include "content/kit/ModelAssets.h"
#include "content/postcards/Scenery.h"
#include "content/world/plan/Plane.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sky.h"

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
        mood.sunHeight = 17;
        mood.sun = {5.8f, 4.1f, 2.5f};
        mood.zenith = {0.05f, 0.22f, 0.58f};
        mood.horizon = {0.72f, 0.72f, 0.74f};
    }
    if (hour == Hour::Morning) mood.zenith = {0.12f, 0.32f, 0.8f};
    if (hour == Hour::Sunset) mood.night = 0.7f;
    if (hour == Hour::Dusk) mood.night = 1;
    mood.fog = 0.0003f;
    mood.saturation = 1.18f;
    return mood;
}

Camera& SetUp(Object& stage, const Scenery& scenery, const Motif& motif) {
    const std::pair<const Mesh&, const char*> parts[] = {
        {scenery.buildings, "StandardBuildings"}, {scenery.plants, "Plant"}, {scenery.ground, "Ground"}};
    for (const auto& [mesh, shader] : parts)
        if (mesh.Triangles() > 0) AddShape(&stage, ToMeshData(mesh), Vec3(0), shader);
    // By day the sun stands behind the photographer's shoulder; in the evening it sets beside the city.
    Mood mood = MoodAt(motif.hour);
    mood.sunSide = scenery.hand * ((motif.hour >= Hour::Sunset ? 125.f : 56.f) + Dice(motif.city).Between(-18, 18));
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

// Below the waterline the picture is its own mirror image, rippled, and darker towards the eye.
ImageData WithWater(const ImageData& dry, float waterline) {
    const Vec3 deep(0.06f, 0.25f, 0.34f);
    ImageData wet = dry;
    wet.Paint([&](Vec2 uv) {
        const auto read = [&](Vec2 at) {
            return dry.At(std::clamp(int(at.x * float(dry.width)), 0, dry.width - 1),
                          std::max(0, int(at.y * float(dry.height))));
        };
        const float below = uv.y - waterline;
        if (below <= 0) return read(uv);
        const float wave = Noise(Vec2(uv.x * 22, 70 * std::sqrt(below)) / 0.7f);
        const Vec3 mirrored = read({uv.x + wave * (0.002f + 0.05f * below), waterline - below * (1.25f + 0.2f * wave)});
        return Vec4(
            mix(mirrored, deep * (0.4f + 1.2f * dry.At(dry.width / 2, 0).b), 0.25f + 1.2f * below + 0.08f * wave), 1);
    });
    return wet;
}

void BakePostcards(Baking& baking) {
    Engine engine(baking.SettingsForEngine());
    Service<Rendering>().ApplyQuality(BestQuality);
    RenderTexture film(Width * 2, Height * 2);
    for (const Place& city : TheMap().places) {
        if (city.kind != PlaceKind::City) continue;
        const Motif& motif = MotifOf(city.id);
        Object& stage = Object::Create(city.id);
        const Scenery scenery = SetScenery(city, motif);
        Camera& camera = SetUp(stage, scenery, motif);
        do engine.RunFrame(Time::PhysicsStep);
        while (Service<Assets>().IsLoading());
        camera.RenderNow(film);
        ImageData picture = film.Read();
        if (scenery.waterline) picture = WithWater(picture, 1 - camera.WorldToViewport(*scenery.waterline).y);
        picture = picture.Halved();
        picture.lossy = true;
        baking.Add(city.id, picture);
        for (const ItemRow& office : ItemRowsOfClass("CompanyOffice"))
            if (office["cityType"] == city.id) baking.Add(office["id"], picture.Halved());
        Destroy(stage);
    }
}

RECIPE({.pack = "postcards",
        .sources = WithKitSources({"content/postcards", "content/world/map", "content/world/plan/towns",
                                   "content/world/models", "engine/render", "content/catalogue/items/offices.csv"}),
        .bake = BakePostcards,
        .after = {"clouds"},
        .usesEngine = true});

}  // namespace
}  // namespace content::world
