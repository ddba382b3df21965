// How the materials of the weather reach a landscape without costing it a draw: it is not drawn with them, it reads
// them.
#pragma once

#include <optional>

#include "engine/render/DrawList.h"
#include "engine/render/landscape/LandscapeData.h"

namespace engine {

/// The ground's material under the snow or dust of four others: those of asphalt, its markings, paving and open land,
/// in this order. Each brings its "_Float0"; the first that has any also its "_DECAL".
class CoveredGround {
public:
    /// Good until the next call.
    const Material& Of(const Material& bare, std::span<const Handle<Material>> covers);

private:
    std::optional<Material> covered;
};

/// A dot in the "_Color" of its barrier's material, as bright as that one's "_EmissionColor". It never shrinks below a
/// few pixels, so that a row of them shows where the road goes.
void AddReflector(const LandscapeModels::Lamp& reflector, std::span<const Handle<Material>> barriers, const View& view,
                  DrawList& list);

}  // namespace engine
