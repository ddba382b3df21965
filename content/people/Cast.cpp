#include "content/people/Cast.h"

#include "content/kit/Numbers.h"

namespace content::people {
namespace {

// clang-format off
// Each has one thing to be known by from thirty metres.
constexpr Person Playable[] = {
    {.id = "character_mila_000",
     .body{.woman = true, .height = 1.68f, .build = -0.2f, .age = 0.15f},
     .colors{0xF0BE9E, 0x8A3B1C, 0x4E8A5C}, .hair = Hair::Tail,
     .face{.cheeks = 0.5f, .nose = -0.5f, .eye = 0.6f, .slant = 0.2f, .arch = 0.3f, .mouth = 0.2f, .smile = 0.7f},
     .wears{.top = Top::Hoodie, .color = 0xE3A02C, .second = 0xE3A02C, .trousers = 0x3C557A, .shoes = 0xE6E1D5}},
    {.id = "character_jonas_001",
     .body{.height = 1.83f, .build = 0.3f, .age = 0.3f},
     .colors{0xEDB594, 0xC79A55, 0x4B86B4}, .hair = Hair::Crop, .beard = Beard::Stubble,
     .face{.wide = 0.3f, .jaw = 0.6f, .chin = 0.4f, .nose = 0.3f, .brow = 0.2f, .mouth = 0.4f, .smile = 0.5f},
     .wears{.top = Top::Jacket, .color = 0x2C5F8C, .second = 0x1D2F45, .shirt = 0xE9E4D8, .trousers = 0x45474C,
            .shoes = 0x8A5A2E, .hat = Hat::Cap, .hatColor = 0xC93A24}},
    {.id = "character_amara_002",
     .body{.woman = true, .height = 1.73f, .build = 0.1f, .age = 0.25f},
     .colors{0x7C5442, 0x17110F, 0x3A2418}, .hair = Hair::Afro,
     .face{.cheeks = 0.4f, .nose = 0.1f, .bridge = -0.6f, .eye = 0.5f, .slant = 0.4f, .arch = 0.5f, .mouth = 0.5f,
           .lips = 1, .smile = 0.6f},
     .wears{.top = Top::Leather, .color = 0x1F6F6B, .shirt = 0xF2C14E, .trousers = 0x2B2E3A, .shoes = 0x3B2A22}},
    {.id = "character_tarik_003",
     .body{.height = 1.76f, .age = 0.3f},
     .colors{0xC79A7A, 0x1A1412, 0x4A2F1D}, .hair = Hair::Quiff, .beard = Beard::Short,
     .face{.jaw = 0.1f, .nose = 0.6f, .bridge = 0.7f, .brow = 0.8f, .smile = 0.45f},
     .wears{.top = Top::Shirt, .color = 0xA23B2A, .second = 0x2A2530, .trousers = 0x2F3B52, .shoes = 0x6E4526}},
    {.id = "character_ines_004",
     .body{.woman = true, .height = 1.64f, .build = -0.3f, .age = 0.35f},
     .colors{0xE9B28F, 0x241A1A, 0x6A4A2C}, .hair = Hair::Bob,
     .face{.wide = -0.3f, .chin = -0.2f, .nose = 0.1f, .eye = 0.5f, .arch = 0.2f, .lips = 0.5f, .smile = 0.5f},
     .wears{.top = Top::Blazer, .color = 0x7C2F45, .shirt = 0xF1EADB, .trousers = 0x2A2C35, .shoes = 0x2A1C18,
            .glasses = true}},
    {.id = "character_oskar_005",
     .body{.height = 1.74f, .build = 0.7f, .belly = 0.9f, .age = 0.95f},
     .colors{0xEBAE90, 0xC9C5BC, 0x5D8FB0}, .hair = Hair::Ring, .beard = Beard::Moustache,
     .face{.wide = 0.6f, .jaw = 0.4f, .cheeks = 0.9f, .nose = 1.0f, .bridge = 0.2f, .brow = 1.0f, .ears = 0.8f,
           .smile = 0.6f},
     .wears{.top = Top::Dungarees, .color = 0xD9CDB2, .trousers = 0x37567A, .shoes = 0x5A3B25, .hat = Hat::Flat,
            .hatColor = 0x6B5D4A}},
    {.id = "character_keiko_006",
     .body{.woman = true, .height = 1.62f, .build = -0.5f, .age = 0.1f},
     .colors{0xF2C9A5, 0x1B1B2A, 0x2E1E18}, .hair = Hair::Buns,
     .face{.wide = 0.2f, .chin = -0.4f, .cheeks = 0.3f, .nose = -0.6f, .bridge = -0.8f, .eye = 0.3f, .slant = 0.8f,
           .mouth = -0.4f, .lips = 0.3f, .smile = 0.5f},
     .wears{.top = Top::Jacket, .color = 0xE9E6E0, .second = 0xE04B5A, .shirt = 0x22242C, .trousers = 0x23252D,
            .shoes = 0xE04B5A, .hat = Hat::Headphones, .hatColor = 0xE04B5A}},
    {.id = "character_mateo_007",
     .body{.height = 1.79f, .build = 0.1f, .age = 0.25f},
     .colors{0xAE8062, 0x20150F, 0x3E2617}, .hair = Hair::Curls, .beard = Beard::Goatee,
     .face{.wide = -0.2f, .jaw = 0.2f, .chin = 0.3f, .nose = 0.2f, .eye = 0.2f, .brow = 0.5f, .mouth = 0.5f,
           .lips = 0.5f, .smile = 0.8f},
     .wears{.top = Top::Tee, .color = 0xF0EBDD, .trousers = 0x4C6A8F, .shoes = 0x7A4A28, .scarf = true,
            .hatColor = 0xC7372B}},
    {.id = "character_freya_008",
     .body{.woman = true, .height = 1.82f, .build = 0.2f, .age = 0.3f},
     .colors{0xF3C6A8, 0xE0BC78, 0x5C9CC4}, .hair = Hair::Braid,
     .face{.jaw = 0.4f, .chin = 0.3f, .cheeks = 0.2f, .bridge = 0.3f, .eye = 0.2f, .brow = 0.5f, .mouth = 0.2f,
           .smile = 0.4f},
     .wears{.top = Top::Leather, .color = 0x5A3A2A, .shirt = 0xB9C4C9, .trousers = 0x2D3440, .shoes = 0x3A2A20,
            .gloves = true}},
    {.id = "character_dario_009",
     .body{.height = 1.81f, .build = -0.1f, .age = 0.45f},
     .colors{0xD9A27C, 0x2A2320, 0x3B2A20}, .hair = Hair::Slick, .beard = Beard::Stubble,
     .face{.wide = -0.3f, .jaw = 0.5f, .chin = 0.6f, .nose = 0.5f, .bridge = 0.8f, .brow = 0.4f, .mouth = 0.3f,
           .smile = 0.35f},
     .wears{.top = Top::Leather, .color = 0x1C1D22, .shirt = 0xF4F1EA, .trousers = 0x24262C, .shoes = 0x1D1715,
            .hat = Hat::Shades}},
    {.id = "character_nadia_010",
     .body{.woman = true, .height = 1.72f, .age = 0.8f},
     .colors{0xDDA583, 0xD8D6D2, 0x6F8F7A}, .hair = Hair::Long,
     .face{.wide = -0.1f, .jaw = 0.3f, .cheeks = 0.2f, .nose = 0.4f, .bridge = 0.5f, .eye = 0.1f, .brow = 0.3f,
           .arch = 0.8f, .lips = 0.4f, .smile = 0.4f},
     .wears{.top = Top::Blazer, .color = 0x2F4D3C, .shirt = 0x1C1B1D, .trousers = 0x35302E, .shoes = 0x4A2F20,
            .scarf = true, .hatColor = 0xD98A2B}},
    {.id = "character_viktor_011",
     .body{.height = 1.92f, .build = 1.0f, .belly = 0.45f, .age = 0.55f},
     .colors{0xE3A583, 0x5A3420, 0x5F7F8A}, .hair = Hair::Buzz, .beard = Beard::Full,
     .face{.wide = 0.7f, .jaw = 0.8f, .cheeks = 0.3f, .nose = 0.8f, .brow = 1.0f, .ears = 0.4f, .smile = 0.4f},
     .wears{.top = Top::Hoodie, .color = 0x39424C, .second = 0xF28C1E, .trousers = 0x3B3A36, .shoes = 0x5B3D26,
            .vest = true, .hat = Hat::Beanie, .hatColor = 0xB23A2C}},
};

constexpr Person Guides[] = {
    {.id = "guide_manager",
     .body{.woman = true, .height = 1.72f, .build = 0.15f, .age = 0.5f},
     .colors{0xE6B08E, 0x4A2A1E, 0x4F7A6A}, .hair = Hair::Bun,
     .face{.jaw = 0.1f, .cheeks = 0.4f, .nose = 0.1f, .eye = 0.4f, .arch = 0.6f, .mouth = 0.4f, .lips = 0.6f,
           .smile = 0.6f},
     .wears{.top = Top::Blazer, .color = 0x23494F, .shirt = 0xF5EDDC, .trousers = 0x20292C, .shoes = 0x2B1D16,
            .glasses = true}},
    {.id = "guide_mechanic",
     .body{.woman = true, .height = 1.70f, .build = 0.1f, .age = 0.2f},
     .colors{0xD49A74, 0x3A1E14, 0x5A3A1F}, .hair = Hair::Braid,
     .face{.wide = 0.1f, .chin = -0.3f, .cheeks = 0.7f, .nose = -0.4f, .eye = 0.8f, .slant = 0.3f, .brow = 0.4f,
           .arch = 0.4f, .mouth = 0.4f, .lips = 0.6f, .smile = 0.8f},
     .wears{.top = Top::Dungarees, .color = 0xE8DDC7, .trousers = 0xC8551F, .shoes = 0x3B2A20, .hat = Hat::Cap,
            .hatColor = 0x23494F}},
};

constexpr Person DeskOfficer{
    .body{.height = 1.82f, .build = 0.5f, .belly = 0.3f, .age = 0.55f},
    .colors{0xAB7B5C, 0x17110F, 0x3A2418}, .hair = Hair::Buzz, .beard = Beard::Moustache,
    .face{.wide = 0.4f, .jaw = 0.7f, .nose = 0.3f, .brow = 0.7f, .smile = 0.25f},
    .wears{.color = 0x1C2A48, .second = 0x4F7CC0, .shirt = 0xB8CCE4, .trousers = 0x1A2238, .shoes = 0x17181A,
           .hat = Hat::Cap, .hatColor = 0x1C2A48}};

// From light to dark.
constexpr Colouring Kins[] = {
    {0xF3C9AE, 0xA0431F, 0x4E8A7C}, {0xF1C3A5, 0xC9A063, 0x5C94BC}, {0xEDB797, 0x6B3A20, 0x5E8A66},
    {0xE5AC8A, 0x3A251A, 0x6A4A2C}, {0xF0C7A4, 0x1A1718, 0x2E1E18}, {0xCB9C7B, 0x1B1412, 0x3E2617},
    {0xAB7B5C, 0x17110F, 0x3A2418}, {0x855A45, 0x14100F, 0x2E1C14}, {0x64412F, 0x110E0D, 0x2A1912},
};
// clang-format on

class Dice {
public:
    explicit Dice(uint32_t seed) : next(seed * 64 + 5) {}

    float Any() { return Chance(next++); }
    bool Happens(float share) { return Any() < share; }
    // From -1 to 1, mostly near 0.
    float About() {
        const float first = Any();
        return first + Any() - 1;
    }
    template <class T = uint32_t>
    T OneOf(std::initializer_list<std::type_identity_t<T>> choices) {
        return choices.begin()[size_t(Any() * 0.9999f * float(choices.size()))];
    }

private:
    uint32_t next;
};

void DrawHair(Person& person, Dice& dice) {
    using enum Hair;
    if (person.body.age > 0.7f) person.colors.hair = person.body.age > 0.82f ? 0xC8C4BD : 0x8C8680;
    if (person.body.woman) {
        person.hair = dice.OneOf<Hair>({Tail, Bob, Long, Bun, Curls, Braid, Long});
        return;
    }
    const bool isBalding = person.body.age > 0.75f && dice.Happens(0.5f);
    person.hair = isBalding ? Ring : dice.OneOf<Hair>({Crop, Quiff, Buzz, Slick, Curls, Crop, None});
    person.beard = dice.OneOf<Beard>({Beard::None, Beard::None, Beard::None, Beard::Stubble, Beard::Stubble,
                                      Beard::Moustache, Beard::Goatee, Beard::Short, Beard::Full});
}

Outfit DrawOutfit(Hair hair, Dice& dice) {
    using enum Top;
    Outfit outfit{
        .top = dice.OneOf<Top>({Jacket, Hoodie, Shirt, Tee, Leather, Blazer, Shirt, Jacket}),
        .color = dice.OneOf({0x2F5D73, 0x9A3B2C, 0xC98A2B, 0x3F6B4A, 0x51465F, 0x33414F, 0x8A6B48, 0xB9B2A3, 0x6D2F3E}),
        .second = dice.OneOf({0x22303B, 0xE2571E, 0xD9CDB2, 0x5A3B25}),
        .shirt = dice.OneOf({0xF1EADB, 0x23262C, 0xB8C3C9, 0xD9A441}),
        .trousers = dice.OneOf({0x33405A, 0x3B3A36, 0x4C6A8F, 0x2A2C35, 0x6A5B45}),
        .shoes = dice.OneOf({0x6B4428, 0x2A1D17, 0x8A5A2E, 0xE2DDD2}),
        .glasses = dice.Happens(0.22f),
        .scarf = dice.Happens(0.1f),
        .hatColor = dice.OneOf({0xC93A24, 0x23494F, 0xD98A2B, 0x2E3A52, 0x5F6B4A}),
    };
    outfit.vest = outfit.top == Hoodie && dice.Happens(0.4f);
    const bool takesHat = hair <= Hair::Crop || hair == Hair::Ring || hair == Hair::Long || hair == Hair::Braid;
    if (takesHat && dice.Happens(0.3f)) outfit.hat = dice.OneOf<Hat>({Hat::Cap, Hat::Beanie, Hat::Cap});
    return outfit;
}

}  // namespace

std::span<const Person> Characters() { return Playable; }
const Person& Manager() { return Guides[0]; }
const Person& Mechanic() { return Guides[1]; }
const Person& Officer() { return DeskOfficer; }

Person Stranger(uint32_t seed, bool woman, float years, int kin) {
    Dice dice(seed);
    Person person{.body{.woman = woman,
                        .height = (woman ? 1.67f : 1.80f) + 0.09f * dice.About(),
                        .build = dice.About(),
                        .age = InverseLerp(18, 62, years)},
                  .colors = Kins[size_t(kin) % std::size(Kins)]};
    person.body.belly = std::max(0.f, 0.5f * person.body.build + 0.3f * person.body.age - 0.1f);
    Features& face = person.face;
    for (float* feature : {&face.wide, &face.jaw, &face.chin, &face.cheeks, &face.nose, &face.bridge, &face.eye,
                           &face.slant, &face.brow, &face.arch, &face.mouth, &face.lips, &face.ears})
        *feature = dice.About();
    face.smile = 0.3f + 0.45f * dice.Any();
    DrawHair(person, dice);
    person.wears = DrawOutfit(person.hair, dice);
    return person;
}

Person RoadWorker(int number) {
    Person worker = Stranger(uint32_t(200 + number), false, float(20 + 14 * number), 1 + 3 * number);
    worker.hair = Hair::Crop;
    worker.wears = {.top = Top::Hoodie,
                    .color = 0x2E3A52,
                    .second = 0xF26A1E,
                    .trousers = 0xD9581A,
                    .vest = true,
                    .gloves = true,
                    .hat = Hat::Helmet,
                    .hatColor = number % 2 ? 0xF2C12Eu : 0xECEAE4u};
    return worker;
}

Person HitchHiker(int personID) {
    return Stranger(uint32_t(100 + personID), personID % 2 == 0, float(19 + personID * 17 % 40), personID * 4);
}

}  // namespace content::people
