// One model of the world while it is being made: its triangles at one detail, what one bumps into, and its lamps.
// Props stand on y = 0 and look along z. Paint, Facade, Curtain and Shop take a placed thing's first colour, Accent
// and Roof its second.
#pragma once

#include "content/kit/Kit.h"
#include "content/world/plan/Plane.h"

namespace content::world {

enum class Detail { Near, Middle, Far };
enum class Barrier { Steel, Median, Warning };  // in the order of BarrierKeys

inline const Look Painted{Vec3(1), Made::Paint}, Accented{Vec3(1), Made::Accent}, Roofing{Vec3(1), Made::Roof};
inline const Look Plaster{Vec3(1), Made::Facade};  // without uv it has no windows
inline const Look Steel{Hex(0x3A4046), Made::Plastic}, Galvanised{Hex(0xA2A8AE), Made::Metal};
inline const Look Stone{Hex(0xB4AEA0), Made::Wall}, Cement{Hex(0x8E8C86), Made::Wall};
inline const Look Wood{Hex(0x6C5540), Made::Matt}, Tyre{Hex(0x17191C), Made::Rubber};
inline const Look Whitewash{Hex(0xDEDDD6), Made::Plastic}, DarkGlass{Hex(0x1E2830), Made::Window};
inline const Look Warning{Hex(0xD9A018), Made::Plastic}, SignalRed{Hex(0xB8181C), Made::Plastic};
inline const Look HouseOrange{Hex(0xE2571E), Made::Plastic}, HousePetrol{Hex(0x14323F), Made::Plastic};
inline const Look Shining{Hex(0xFFE6BC), Made::LampSign};

struct Prop {
    struct Solid {
        Vec3 foot, size;
    };
    struct Lamp {
        Vec3 position, colour;
        float range;
        int barrier = -1;  // from 0 on it is a reflector
    };

    struct Tuft {
        Vec3 foot, blossoms;
        float size;
    };

    explicit Prop(Detail wanted = Detail::Near) : detail(wanted) {}

    bool IsNear() const { return detail == Detail::Near; }
    bool IsFar() const { return detail == Detail::Far; }
    int Sides(int near) const { return std::max(4, near >> int(detail)); }

    /// A box by the middle of its underside. Its bevel shows only from near by.
    void Block(const Look& look, Vec3 foot, Vec3 size, float bevel = 0);
    /// A block that stops vehicles.
    void Wall(const Look& look, Vec3 foot, Vec3 size, float bevel = 0);
    void Obstacle(Vec3 foot, Vec3 size) { solids.push_back({foot, size}); }
    /// A wall whose windows the shader draws; `pitch` is the width of a window's field and the height of a storey.
    void Storeys(Made made, Vec3 foot, Vec3 size, Vec2 pitch, Vec3 tint = Vec3(1));
    /// A gabled roof over a rectangle. Its ridge runs along x, or along z.
    void GableRoof(const Look& roof, const Look& gable, Vec3 foot, Vec3 size, float overhang, bool alongZ = false);
    /// Four slopes from a rectangle up to a smaller one, which may be a ridge or a point.
    void Taper(const Look& look, Vec3 foot, Vec2 bottom, Vec2 top, float height);
    /// Turned about an upright axis; the profile is (radius, height) from below.
    void Column(const Look& look, Vec3 foot, const Line2& profile, int sides = 12);
    void Dome(const Look& look, Vec3 foot, float radius, float height);
    void Beam(const Look& look, Vec3 from, Vec3 to, float thickness);
    void Roller(const Look& look, Vec3 middle, float radius, float width, int sides = 12);  // its axis is x
    void Face(const Look& look, std::initializer_list<Vec3> corners, Vec3 outwards);
    /// Flat shapes on a front, by their middle.
    void Plate(const Look& look, Vec3 middle, Vec2 size, Vec3 outwards = {0, 0, 1});
    void Disc(const Look& look, Vec3 middle, float radius, Vec3 outwards = {0, 0, 1});
    void Words(const Look& look, std::string_view text, Vec3 middle, float height, Vec3 outwards = {0, 0, 1});
    void Light(Vec3 position, float range, Vec3 colour = {1, 0.76f, 0.45f}) {
        lamps.push_back({position, colour, range});
    }
    /// Shines at night as the material of that barrier tells it.
    void Reflector(Vec3 position, Barrier barrier) { lamps.push_back({position, Vec3(1), 0, int(barrier)}); }
    /// A tuft of them, half a metre high at a size of 1. It grows only where a cell places the prop.
    void Flowers(uint32_t blossoms, Vec3 foot, float size = 1) { flowers.push_back({foot, Hex(blossoms), size}); }
    /// A heap on a counter, in which one can tell them apart from near by.
    void Fruit(uint32_t colour, Vec3 foot, Vec2 size);
    void Add(const Prop& part, const Mat4& place);

    Detail detail;
    Mesh mesh;
    std::vector<Solid> solids;
    std::vector<Lamp> lamps;
    std::vector<Tuft> flowers;
};

struct PropRecipe {
    std::string name;
    /// The coarsest level of squares on which it is still shown: 0 is about 200 m away, each further one twice that.
    int reach;
    std::function<void(Prop&)> build;

    Prop At(Detail detail) const;
};
using PropRecipes = std::vector<PropRecipe>;

/// Everything that a cell's plan can place.
const PropRecipes& AllProps();
const PropRecipe& PropNamed(std::string_view name);

PropRecipes HouseProps();
PropRecipes LandmarkProps();
PropRecipes StreetProps();
PropRecipes RoadsideProps();
PropRecipes SignProps();
PropRecipes WorksProps();
PropRecipes LotProps();
PropRecipes CountryProps();

}  // namespace content::world
