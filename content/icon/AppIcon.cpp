// The game's icon: a truck that comes out of the dusk with its lamps lit. Usage: app_icon FOLDER
#include <stb_image_write.h>

#include <iostream>

#include "content/screens/Drawings.h"

namespace content {

using namespace engine;

namespace {

constexpr int Side = 512;  // of the drawing
constexpr int Horizon = 330;
constexpr int Sizes[] = {180, 192, Side};  // iPhones; others' home screens; their splash

constexpr std::string_view Colours = R"(
<linearGradient id="lit" x2="0" y2="1"><stop stop-color="#ffe2a6"/><stop offset="1" stop-color="#ffab24"/></linearGradient>
<linearGradient id="paint" x2="0" y2="1"><stop stop-color="#b1251a"/><stop offset="1" stop-color="#5a120c"/></linearGradient>
<linearGradient id="glass" x2="0" y2="1"><stop stop-color="#28403f"/><stop offset="1" stop-color="#0a1315"/></linearGradient>
<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#0a1315"/><stop offset=".4" stop-color="#28403f"/>
  <stop offset=".64" stop-color="#b96a00"/></linearGradient>
<radialGradient id="sun"><stop stop-color="#ffd07a"/><stop offset="1" stop-color="#ffb22e" stop-opacity="0"/></radialGradient>
<linearGradient id="tar" x2="0" y2="1"><stop stop-color="#6b5640"/><stop offset=".25" stop-color="#2c3030"/>
  <stop offset="1" stop-color="#0d1618"/></linearGradient>
<filter id="glow" x="-2" y="-3" width="5" height="7"><feGaussianBlur stdDeviation="9"/></filter>)";

std::string Box(Vec2 centre, Vec2 size, float corner, std::string_view fill) {
    const Vec2 low = centre - size / 2.0f;
    return Concat("<rect x='", low.x, "' y='", low.y, "' width='", size.x, "' height='", size.y, "' rx='", corner,
                  "' fill='", fill, "'/>");
}

std::string Lamp(Vec2 centre, Vec2 size, std::string_view light) {
    return Concat("<g filter='url(#glow)' opacity='.75'>", Box(centre, size + 10.0f, size.y / 2 + 5, light), "</g>",
                  Box(centre, size, size.y / 2, "url(#lit)"));
}

// On both sides of the middle.
std::string Pair(float away, float y, Vec2 size, float corner, std::string_view fill) {
    return Box({Side / 2 - away, y}, size, corner, fill) + Box({Side / 2 + away, y}, size, corner, fill);
}

// A strip of the ground up to the horizon, in metres, as one who stands before the truck sees it.
std::string Strip(float left, float right, std::string_view fill) {
    constexpr float Near = 4, Far = 2000;
    const auto corner = [](float x, float distance) {
        return Concat(Side / 2 + x * 520 / distance, ",", Horizon + 900 / distance, " ");
    };
    return Concat("<polygon points='", corner(left, Near), corner(left, Far), corner(right, Far), corner(right, Near),
                  "' fill='", fill, "'/>");
}

std::string Evening() {
    return Concat("<rect width='512' height='512' fill='url(#sky)'/><ellipse cx='256' cy='", Horizon,
                  "' rx='360' ry='170' fill='url(#sun)'/><rect y='", Horizon,
                  "' width='512' height='182' fill='#101c1f'/>", Strip(-4.2f, 4.2f, "url(#tar)"),
                  Strip(-3.8f, -3.58f, "#fbf6ea"), Strip(3.58f, 3.8f, "#fbf6ea"));
}

std::string Truck() {
    constexpr std::string_view Dark = "#0a1315";
    std::string shapes = "<ellipse cx='256' cy='436' rx='150' ry='14' fill='#060b0c' opacity='.8'/>";
    shapes += Pair(84, 415, {44, 46}, 8, "#060b0c");  // wheels
    shapes += Pair(134, 231, {20, 70}, 8, Dark);      // mirrors
    shapes +=
        "<path d='M150 410V150Q150 96 196 92H316Q362 96 362 150V410Q362 418 354 418H158Q150 418 150 410Z' "
        "fill='url(#paint)'/>";
    shapes += "<path d='M168 170Q168 158 180 158H332Q344 158 344 170L350 250H162Z' fill='url(#glass)'/>";
    for (const float y : {286.5f, 304.5f, 322.5f}) shapes += Box({256, y}, {120, 9}, 4, Dark);
    shapes += Box({256, 376}, {212, 48}, 8, Dark);
    for (const float x : {182.0f, 330.0f}) shapes += Lamp({x, 376}, {44, 22}, "#fff1da");
    for (int lamp = -2; lamp <= 2; ++lamp)
        shapes += Lamp({256 + lamp * 36, 122 + lamp * lamp * 1.5f}, {25, 10}, "#ffaa28");
    return shapes;
}

void Save(int size, const std::string& folder) {
    const ImageData icon =
        DrawSvg(Concat("<svg xmlns='http://www.w3.org/2000/svg' width='", size, "' height='", size,
                       "' viewBox='0 0 512 512'><defs>", Colours, "</defs>", Evening(), Truck(), "</svg>"),
                "icon");
    const std::string file = Concat(folder, "/icon-", size, ".png");
    if (!stbi_write_png(file.c_str(), size, size, 4, icon.bytes.data(), 0))
        throw InputError("", file, " can't be written");
}

}  // namespace
}  // namespace content

int main(int count, char** words) try {
    for (const int size : content::Sizes) content::Save(size, count > 1 ? words[1] : ".");
    return 0;
} catch (const std::exception& error) {
    std::cerr << "app_icon: " << error.what() << '\n';
    return 1;
}
