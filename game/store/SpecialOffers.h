// The two special offers; the player's whereabouts decide between them.
#pragma once

#include <string_view>

namespace game {

struct SpecialOfferVariant {
    std::string_view productWord;  // in the id of its product
    std::string_view truck;        // that it grants, and that stands on the stage
    std::string_view nameKey;
};

constexpr SpecialOfferVariant SpecialOfferOf(bool isAmericanTruck) {
    if (isAmericanTruck) return {"voldo", "truck_volvo_vnl_007", "offer_american_truck"};
    return {"scania", "truck_scania_r620_000", "offer_other_truck"};
}

}  // namespace game
