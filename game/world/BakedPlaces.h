// Fills the records of PlaceReferences.h from the baked map.
#pragma once

#include "content/world/Records.h"
#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

/// None where the map has not been baked.
std::span<const content::world::PlacePoints> BakedPlaces();

/// Sets the record's place and cell, and each of its lists for which the place has points, which it makes below
/// `parent`.
void FillReference(RecordView record, const content::world::PlacePoints& place, Object& parent);

/// One record for each place of a kind: "city", "village", "special" or "other".
template <class Reference>
std::vector<Reference> ReferencesOf(std::string_view kind, Object& parent) {
    std::vector<Reference> references;
    for (const content::world::PlacePoints& place : BakedPlaces())
        if (place.kind == kind) FillReference(FieldsOf(references.emplace_back()), place, parent);
    return references;
}

}  // namespace game
