// What is worn on the head.
#include "content/people/figure/Figure.h"

namespace content::people {
namespace {

float Scalp(const Form& form, vec3 p) { return form.Skull(p) - (form.who.hair > Hair::Buzz ? 0.003f : 0); }

// `p` counts from where it is sewn on.
float Peak(vec3 p, vec2 radii, float droop) {
    const float plate = std::abs(p.y + 4.4f * p.x * p.x + droop * p.z) * 0.9f - 0.004f;
    const float outline = (glm::length(vec2(p.x, p.z) / radii) - 1) * radii.x;
    return Common(Common(plate, outline, 0.004f), -0.02f - p.z, 0.003f);
}

float Cap(const Form& form, vec3 p) {
    const float toSeam = std::abs(std::sin(std::atan2(p.x, p.z + 0.01f) * 3)) * std::hypot(p.x, p.z) * 0.33f;
    float crown = Melt(Scalp(form, p) - 0.011f, Egg(p, {0, 0.075f, 0.014f}, {0.074f, 0.070f, 0.084f}), 0.02f);
    crown = Melt(crown + 0.0016f * Smooth(0.0028f, 0, toSeam), Ball(p, {0, 0.150f, -0.002f}, 0.006f), 0.003f);
    crown = Common(crown, 0.044f - p.y - 0.02f * p.z, 0.004f);
    return Melt(crown, Peak(p - vec3(0, 0.062f, 0.080f), {0.080f, 0.088f}, 0.12f), 0.004f);
}

float Badge(vec3 p) { return std::max(std::hypot(p.x / 0.028f, (p.y - 0.098f) / 0.018f) - 1, 0.03f - p.z); }
float TurnUp(vec3 p) { return Band(p.y + 0.16f * p.z, 0.056f, 0.021f); }

float Beanie(const Form& form, vec3 p) {
    float d = Melt(Scalp(form, p) - 0.013f, Egg(p, {0, 0.095f, -0.030f}, {0.066f, 0.062f, 0.074f}), 0.03f);
    d = Common(d, 0.039f - p.y - 0.16f * p.z, 0.006f);
    d = Melt(d, Common(Scalp(form, p) - 0.0195f, TurnUp(p), 0.010f), 0.003f);
    return d + 0.0014f * std::cos(std::atan2(p.x, p.z + 0.01f) * 46);
}

float FlatCap(const Form& form, vec3 p) {
    const float crown = Melt(form.Skull(p) - 0.011f, Egg(p, {0, 0.092f, 0.010f}, {0.094f, 0.045f, 0.118f}), 0.02f);
    return Melt(Common(crown, 0.046f - p.y - 0.08f * p.z, 0.006f),
                Peak(p - vec3(0, 0.058f, 0.075f), {0.068f, 0.062f}, 0.3f), 0.008f);
}

float Helmet(const Form& form, vec3 p) {
    const float shell = form.Skull(p) - 0.022f - 0.006f * Smooth(0.018f, 0.01f, p.x);
    const float brim = Egg(p, {0, 0.048f, 0.002f}, {0.112f, 0.009f, 0.146f});
    return Melt(Common(shell, 0.042f - p.y, 0.004f), brim, 0.008f);
}

float Headphones(const Form&, vec3 p) {
    const float hoop = std::hypot(std::hypot(p.x * 1.12f, p.y - 0.020f) - 0.122f, (p.z + 0.010f) * 0.55f) - 0.008f;
    const float cup = Slab(p, {0.098f, -0.010f, -0.010f}, {0.016f, 0.036f, 0.030f}, 0.014f);
    return Melt(Common(hoop, -0.005f - p.y, 0.004f), cup, 0.006f);
}

float CupBack(vec3 p) { return std::max(0.104f - std::abs(p.x), std::hypot(p.y + 0.010f, p.z + 0.010f) - 0.020f); }

void AddHat(Mesh& mesh, const Form& form, Fineness fineness) {
    const vec3 color = Hex(form.who.wears.hatColor);
    const auto cast = [&](float (*shape)(const Form&, vec3), Made made, std::vector<Dye> dyes = {}) {
        const Mould mould{{{-0.14f, -0.10f, -0.16f}, {0.14f, 0.19f, 0.21f}},
                          fineness.Choose(0.008f, 0.0052f, 0.0032f),
                          fineness.Choose(50, 260, 3600)};
        if (fineness.IsFar()) dyes.clear();
        Cast(mesh, [&](vec3 p) { return shape(form, Folded(p)); }, mould, {color, made}, dyes);
    };
    switch (form.who.wears.hat) {
        case Hat::Cap:
            return cast(Cap, Made::Fabric,
                        {{[](vec3 p) { return p.x; }, {}, Dye::Guide},
                         {[](vec3 p) { return p.y - 0.098f; }, {}, Dye::Guide},
                         {Badge, {Hex(0xF2E9D6), Made::Fabric}}});
        case Hat::Beanie: return cast(Beanie, Made::Fabric, {{TurnUp, {color * 0.8f, Made::Fabric}}});
        case Hat::Flat: return cast(FlatCap, Made::Fabric);
        case Hat::Helmet: return cast(Helmet, Made::Plastic);
        case Hat::Headphones: return cast(Headphones, Made::Plastic, {{CupBack, {Hex(0x1B1D22), Made::Plastic}}});
        case Hat::None:
        case Hat::Shades: return;
    }
}

vec3 OnLens(vec2 p) { return {p.x, p.y - 0.001f, 0.103f - 2.6f * p.x * p.x}; }

void AddDarkLens(Mesh& mesh, const Line3& rim) {
    const auto point = [&](vec3 p) {
        return mesh.Point(p, glm::normalize(vec3(p.x * 5.2f, (p.y + 0.002f) * 6, 1)), {Hex(0x11151D), Made::Eye});
    };
    const uint32_t middle = point(OnLens({0.034f, 0}));
    for (vec3 p : rim) point(p);
    for (uint32_t i = 1; i < rim.size(); i++) mesh.Triangle(middle, middle + i, middle + i + 1);
}

void AddGlasses(Mesh& mesh, bool dark, int sides) {
    constexpr float Wire = 0.002f;
    const Look frame{Hex(dark ? 0x141416 : 0x2A1C14), Made::Plastic};
    const Line2 corners{{0.010f, 0.015f},  {0.056f, 0.018f},  {0.058f, -0.004f},
                        {0.048f, -0.021f}, {0.022f, -0.021f}, {0.012f, -0.008f}};
    Line3 rim;
    for (vec2 p : Round(corners, 0.014f, 2, 1)) rim.push_back(OnLens(p));
    rim.push_back(rim.front());
    const Line3 arm{
        OnLens({0.057f, 0.011f}), {0.078f, 0.010f, 0.060f}, {0.0835f, 0.008f, 0}, {0.0815f, -0.006f, -0.022f}};

    const size_t first = mesh.Mark();
    if (dark) AddDarkLens(mesh, rim);
    mesh.Tube(frame, rim, Wire, sides);
    mesh.Tube(frame, arm, Wire, sides);
    mesh.Mirror(first);
    mesh.Tube(frame, {OnLens({-0.012f, 0.005f}), {0, 0.007f, 0.105f}, OnLens({0.012f, 0.005f})}, Wire, sides);
}

}  // namespace

void AddHatAndGlasses(Mesh& mesh, const Form& form, Fineness fineness) {
    AddHat(mesh, form, fineness);
    const bool dark = form.who.wears.hat == Hat::Shades;
    if ((dark || form.who.wears.glasses) && !fineness.IsFar()) AddGlasses(mesh, dark, fineness.IsPortrait() ? 6 : 4);
}

}  // namespace content::people
