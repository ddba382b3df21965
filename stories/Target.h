// How a story names something on the screen.
//
//     buyButton             an id of a screen file, an object's name (a row's is its item's id), a class, a text's key
//     "Start driving"       a text as English has it, whatever language is shown; * stands for any letters
//     ShopPanel/buyButton   the one inside the other, at any depth
//     offers/#2             the third of its shown children
//     offers/priceText#0    the first of several
#pragma once

#include <source_location>
#include <string>

#include "engine/object/Log.h"

namespace stories {

/// It knows the line that named it, so a miss can point there.
struct Target {
    Target(const char* path, std::source_location place = std::source_location::current()) : path(path), place(place) {}
    Target(std::string path, std::source_location place = std::source_location::current())
        : path(std::move(path)), place(place) {}

    std::string path;
    std::source_location place;
};

/// `Saying("OK")`, or `"ShopPanel/" + Saying("Buy")`.
inline std::string Saying(std::string_view text) { return engine::Concat('"', text, '"'); }

}  // namespace stories
