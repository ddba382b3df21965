// The pictures of clouds that the sky expects among the assets. Without them it is clear.
#pragma once

#include <string_view>

namespace engine {

/// Baked panoramas of ever more clouds, between which the sky blends. Red and blue are the light of a high and of a
/// low sun that stands at u = 0.5, green that of the sky, alpha the cover; v is the root of the height, from the top.
struct CloudPicture {
    std::string_view key;
    float coverage;
};

inline constexpr CloudPicture CloudPictures[] = {
    {"Sky/CloudsFew", 0.36f}, {"Sky/CloudsFair", 0.45f}, {"Sky/CloudsMany", 0.60f}, {"Sky/CloudsClosed", 0.74f}};

}  // namespace engine
