// How a kind of plant looks, and where the small ones grow. Stones count as plants here: they are strewn alike.
#pragma once

#include "engine/render/Greenery.h"

namespace engine {

/// Several kinds may be one model, stretched and tinted. From afar each is a card that turns to the eye.
struct PlantKind {
    static constexpr int32_t NoModel = -1;  // a tuft: it is its card from any distance
    static constexpr float Never = 1e9f;

    struct Card {
        Greenery tile = Greenery::Grass;
        Vec2 size{1};                  // of the model, before it is stretched
        Vec3 colour{1};                // of the model, before it is tinted
        float from = 0;                // metres
        int32_t throwsShadow = false;  // in place of the model: all such shadows are one draw
    };

    int32_t model = NoModel;
    Card card{};
    Vec2 stretch{1};                     // width and height
    Vec3 tint{1};                        // of the leaves
    Vec3 accent{1};                      // of bark, stone and blossoms
    Greenery leaves = Greenery::Leaves;  // takes the place of the model's Greenery::Leaves
    float snow = 0;                      // lies on it in any weather
    float seenTo = Never;                // metres; it grows out of the ground instead of appearing
};

/// Nothing of it is stored: a tile grows it from the luck of each place when the eye comes near.
struct Undergrowth {
    enum class Habit : int32_t {
        Wild,       // anywhere but on fields
        Grass,      // as thick as the ground's cover says, and of its colour. As a crop: a meadow, open to all tufts
        Stone,      // of the ground's colour
        FieldHedge  // between parcels
    };

    PlantKind kind{};
    Habit habit = Habit::Wild;
    float pitch = 0;           // metres from one to the next where it is thickest; 0: none grow
    float share = 1;           // of the ground that its patches take
    float patchSize = 20;      // metres
    Vec2 sizes{0.7f, 1.3f};    // the smallest and the largest
    Vec2 fromPaving{3, 1e9f};  // metres; the ground knows them up to GroundPatch::MostClearance squares
};

/// All that grows together on one kind of ground.
using Flora = std::vector<Undergrowth>;

}  // namespace engine
