// The buildings by which one knows a town: a model for each landmark of the cities' table. All are floodlit at night.
#include "content/world/models/towns/landmarks/Mason.h"
#include "engine/object/Log.h"

namespace content::world {
namespace {

void Build(Prop& prop, const Landmark& landmark) {
    Mason mason(prop, landmark);
    const bool built =
        BuildSacred(mason, landmark.form) || BuildHistoric(mason, landmark.form) || BuildModern(mason, landmark.form);
    ASSERT(built, "nobody builds the form of ", landmark.name);
    Clad(prop, Masonry::Ashlar, true);
    for (MeshPoint& point : prop.mesh.vertices) {  // only facades take floodlight
        if (point.made != Made::Wall) continue;
        point.made = Made::Facade;
        point.uv = Vec2(0);
    }
    Clad(prop, Masonry::Smooth, true);
}

PropRecipe RecipeOf(const Landmark& landmark, int reach) {
    return {landmark.name, reach, [&landmark](Prop& prop) { Build(prop, landmark); }};
}

}  // namespace

PropRecipes LandmarkProps() {
    PropRecipes recipes;
    for (const Landmark& landmark : VillageLandmarks()) recipes.push_back(RecipeOf(landmark, 4));
    for (const City& city : Cities())
        for (const Landmark& landmark : city.landmarks)
            recipes.push_back(RecipeOf(landmark, landmark.height > 60 ? 6 : 5));
    return recipes;
}

}  // namespace content::world
