// The world's objects that are made of particles: foam and water of the truck wash.
#include "content/kit/ModelAssets.h"
#include "content/world/templates/Templates.h"
#include "engine/render/effects/ParticleSystem.h"

namespace content::world {
namespace {

struct Spray {
    const char* name;
    Vec3 position;
    float pitch;  // degrees: 90 sprays down, -90 up
    Vec3 across;  // the box that it comes from
    float rate;
    Vec2 lifetime, speed, size;
    Color colour;
    float gravity = 0, stretch = 0;
};

void AddSprays(Baking& baking, const Model& model, std::initializer_list<Spray> sprays) {
    TemplateObject root = Describe(baking, model.name, model);
    for (const Spray& spray : sprays) {
        root.AddChild(spray.name, spray.position, Euler(spray.pitch, 0, 0))
            .Add("ParticleSystem")
            .Set("shadows", ShadowCasting::Off)
            .Set("shape", EmitterShape::Box)
            .Set("shapeSize", spray.across)
            .Set("rate", spray.rate)
            .Set("maxParticles", int(spray.rate * spray.lifetime.y))
            .Set("lifetime", spray.lifetime)
            .Set("speed", spray.speed)
            .Set("size", spray.size)
            .Set("color", spray.colour)
            .Set("gravity", spray.gravity)
            .Set("stretch", spray.stretch);
    }
    baking.Add(model.name, Template(root));
}

// It stands on the gantry's foot. The game sets the bubbles onto the truck, one by one and at a fifth of this size.
Model Foam() {
    constexpr int Bubbles = 400, Lumps = 7;
    Model foam = NewTemplate("WashFoam");
    Dice dice("foam");
    Mesh blob;
    for (int lump = 0; lump < Lumps; lump++) {
        const float radius = dice.Between(0.22f, 0.5f);
        // It shines a little, or the hall's shade would turn it grey.
        blob.Ball({Hex(0xE4EAEE), Made::Screen}, {dice.Between(-0.9f, 0.9f), dice.Between(-0.9f, 0.9f), -0.45f},
                  Vec3{radius, radius, radius * 0.6f}, 8);
    }
    Model& bubbles = foam.Add("bubbles");
    for (int i = 0; i < Bubbles; i++) bubbles.AddMesh("Bubble", blob).Hidden().castsShadow = false;
    return foam;
}

}  // namespace

void BakeEffects(Baking& baking) {
    const Color white{1, 1, 1, 0.8f}, water{0.8f, 0.9f, 1, 0.45f};
    AddSprays(baking, Foam(),
              {{"bubbleParticles",
                {0, 4.8f, 0},
                90,
                {5, 0.6f, 0},
                160,
                {0.8f, 1.3f},
                {1, 2.5f},
                {0.12f, 0.35f},
                white,
                0.3f}});
    AddSprays(baking, NewTemplate("WashWater"),
              {{"Jets", {0, 4.8f, 0}, 90, {5.4f, 0.4f, 0}, 1400, {0.5f, 0.7f}, {5, 8}, {0.03f, 0.07f}, water, 1, 0.04f},
               {"Mist", {0, 2, 0}, 90, {6, 2, 3}, 25, {1, 2}, {0, 0.6f}, {1, 2}, water.WithAlpha(0.25f)}});
}

}  // namespace content::world
