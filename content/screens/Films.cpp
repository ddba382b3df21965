// The numbered pictures of the splash and of a new level.
#include "content/bake/Recipe.h"
#include "content/screens/Drawings.h"

namespace content {
namespace {

constexpr int RoadFrames = 8;
constexpr int LogoFrames = 50;
constexpr int LevelUpFrames = 12;

constexpr char Definitions[] = R"(
<linearGradient id="lit" x2="0" y2="1"><stop stop-color="#ffe2a6"/><stop offset="1" stop-color="#ffab24"/></linearGradient>
<linearGradient id="tar" x2="0" y2="1"><stop stop-color="#6b5640"/><stop offset=".25" stop-color="#2c3030"/>
  <stop offset="1" stop-color="#0d1618"/></linearGradient>
<linearGradient id="paint" gradientUnits="userSpaceOnUse" x2="0" y2="372"><stop stop-color="#ffd07a" stop-opacity=".5"/>
  <stop offset=".35" stop-color="#fbf6ea" stop-opacity=".8"/><stop offset=".8" stop-color="#fbf6ea" stop-opacity="0"/></linearGradient>
<filter id="glow" x="-2" y="-3" width="5" height="7"><feGaussianBlur stdDeviation="15"/></filter>)";

ImageData Frame(int width, int height, const std::string& shapes) {
    return DrawSvg(Concat(R"(<svg xmlns="http://www.w3.org/2000/svg" width=")", width, R"(" height=")", height, R"(">)",
                          Definitions, shapes, "</svg>"),
                   "film");
}

std::string Lamp(Vec2 centre, Vec2 size, float degrees, float light) {
    const auto bar = [&](float grown, std::string_view look) {
        const Vec2 half = size / 2.0f + grown;
        return Concat("<rect x='", -half.x, "' y='", -half.y, "' width='", 2 * half.x, "' height='", 2 * half.y,
                      "' rx='", half.y, "' ", look, "/>");
    };
    const std::string turned = Concat("<g transform='translate(", centre.x, " ", centre.y, ") rotate(", degrees, ")'>");
    // The glow is blurred after the turn: the other way round it is cut off at its sides.
    return Concat(turned, bar(0, "fill='#464941' opacity='.5'"), "</g><g opacity='", Clamp01(light),
                  "'><g filter='url(#glow)'>", turned, bar(7, "fill='#ffaa28' opacity='.7'"), "</g></g>", turned,
                  bar(0, "fill='url(#lit)'"), "</g></g>");
}

// A strip of the ground between two distances, in metres, as a driver sees it.
std::string Strip(float left, float right, float near, float far, std::string_view fill) {
    const auto corner = [](float x, float distance) {
        return Concat(720 + x * 800 / distance, ",", 1800 / distance, " ");
    };
    return Concat("<polygon points='", corner(left, near), corner(left, far), corner(right, far), corner(right, near),
                  "' fill='", fill, "'/>");
}

ImageData RoadFrame(int frame) {
    constexpr float DashEvery = 7;
    std::string shapes = Strip(-4.2f, 4.2f, 4.8f, 2000, "url(#tar)");
    for (const float side : {-3.8f, 3.7f}) shapes += Strip(side, side + 0.1f, 4.8f, 2000, "url(#paint)");
    for (float start = DashEvery * (1 - float(frame) / RoadFrames); start < 300; start += DashEvery)
        shapes += Strip(-0.08f, 0.08f, start, start + 3.2f, "url(#paint)");
    return Frame(1440, 372, shapes);
}

ImageData LogoFrame(int frame) {
    std::string shapes;
    for (int lamp = 0; lamp < 5; ++lamp)
        shapes += Lamp({360 + float(lamp - 2) * 119, 96}, {81, 25}, 0, float(frame - lamp * 9) / 8);
    return Frame(720, 192, shapes);
}

// An arch of lamps that lights up from its middle.
ImageData LevelUpFrame(int frame) {
    std::string shapes;
    for (int lamp = -5; lamp <= 5; ++lamp) {
        const float degrees = float(lamp) * 20;
        const Vec2 centre(520 + std::sin(Radians(degrees)) * 430, 460 - std::cos(Radians(degrees)) * 380);
        shapes += Lamp(centre, {92, 26}, degrees, float(frame) / 1.6f - float(std::abs(lamp)));
    }
    return Frame(1040, 640, shapes);
}

void BakeFilms(Baking& baking) {
    for (int frame = 0; frame < RoadFrames; ++frame) baking.Add(Concat("frames/road", frame), RoadFrame(frame));
    for (int frame = 0; frame < LogoFrames; ++frame) baking.Add(Concat("frames/logo", frame), LogoFrame(frame));
    for (int frame = 0; frame < LevelUpFrames; ++frame)
        baking.Add(Concat("frames/level-up", frame), LevelUpFrame(frame));
}

RECIPE({.pack = "films",
        .sources = {"content/screens/Films.cpp", "content/screens/Drawings.cpp", "engine/render/ImageData.cpp"},
        .bake = BakeFilms});

}  // namespace
}  // namespace content
