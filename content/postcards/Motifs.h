// Where and when each city has its picture taken.
#pragma once

#include <string_view>

namespace content::world {

enum class Foreground { Square, Park, Water, Sand, Snow };
enum class Background { Plain, Hills, Peaks };
enum class Hour { Morning, Noon, Golden, Sunset, Dusk };

struct Motif {
    std::string_view city;
    Foreground foreground;
    Hour hour;
    Background background = Background::Plain;
};

/// Throws InputError for a city that has none.
const Motif& MotifOf(std::string_view city);

}  // namespace content::world
