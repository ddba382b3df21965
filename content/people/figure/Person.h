// The row of numbers that a person's body, face, hair and clothes are made from.
#pragma once

#include <cstdint>
#include <string_view>

namespace content::people {

enum class Hair { None, Buzz, Crop, Quiff, Slick, Curls, Afro, Bob, Long, Tail, Bun, Buns, Braid, Ring };
enum class Beard { None, Stubble, Moustache, Goatee, Short, Full };
enum class Top { Jacket, Hoodie, Shirt, Tee, Dungarees, Blazer, Leather };
enum class Hat { None, Cap, Beanie, Flat, Helmet, Headphones, Shades };

struct Physique {
    bool woman = false;
    float height = 1.8f;  // metres
    float build = 0;      // -1 slight, 1 heavy
    float belly = 0;      // 0 to 1
    float age = 0.3f;     // 0 young, 1 old
};

struct Colouring {
    uint32_t skin = 0xE0A98A, hair = 0x3A2A20, eyes = 0x5A7F8C;
};

// Each runs from -1 to 1 round an average. Below 0.3 hardly shows: give a face two beyond 0.6.
struct Features {
    float wide = 0, jaw = 0, chin = 0, cheeks = 0, nose = 0, bridge = 0, eye = 0, slant = 0, brow = 0, arch = 0;
    float mouth = 0, lips = 0, ears = 0;
    float smile = 0.35f;  // 0 to 1
};

struct Outfit {
    Top top = Top::Jacket;
    uint32_t color = 0x2F5D73;
    uint32_t second = 0xE9A23B;  // of a yoke or a vest
    uint32_t shirt = 0xE8E2D2, trousers = 0x33405A, shoes = 0x6B4428;
    bool vest = false, glasses = false, scarf = false, gloves = false;
    Hat hat = Hat::None;
    uint32_t hatColor = 0xC8402A;  // of the scarf, too
};

struct Person {
    std::string_view id;
    Physique body;
    Colouring colors;
    Hair hair = Hair::Crop;
    Beard beard = Beard::None;
    Features face;
    Outfit wears;
};

struct Expression {
    float smile = 0, open = 0, browsUp = 0;
    float lids = 1;  // 0 shut
    float gaze = 0;  // radians to the right
};

}  // namespace content::people
