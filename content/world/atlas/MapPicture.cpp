#include "content/world/atlas/MapPicture.h"

namespace content::world {
namespace {

using engine::Color;
using engine::ImageData;

constexpr int PixelsPerCell = 256;
constexpr float MetresPerPixel = CellSize / PixelsPerCell;

Vec3 Shown(uint32_t rgb) { return Color::Hex(rgb).Rgba(); }

Vec3 LandColour(const Country& country, Vec2 point, float height) {
    Vec3 colour(0);
    for (float yaw : Steps(0, 345, 23))  // biomes blend over a few kilometres
        colour += Shown(country.BiomeAt(point + Heading(yaw * 9) * (500 + 14 * yaw)).ground[0]) / 24.f;
    const Biome& biome = country.BiomeAt(point);
    if (biome.IsDesert())
        colour = mix(colour, Shown(0x7E9450), 0.7f * country.Watered(point));
    else
        colour *= mix(Vec3(1), Vec3(0.86f, 0.92f, 0.86f), Smooth(-0.05f, 0.1f, country.Woods(point)));
    colour = mix(colour, Shown(0x9A9080), Smooth(250, 480, height));
    colour = mix(colour, Shown(0xECEEF0), Smooth(biome.snowLine + 60, biome.snowLine + 220, height));
    colour = mix(colour, Shown(0xC9BCAC), 0.85f * Smooth(0, 0.15f, country.InTown(point)));
    const Vec2 toLight(-90, 90);
    return colour * std::clamp(1 + (height - country.Height(point + toLight)) * 0.009f, 0.6f, 1.25f);
}

// `point` counts metres east and south of the world's corner.
Vec4 ColourAt(const std::vector<Cell>& cells, Vec2 world) {
    const auto away = [&](const Cell& cell) { return Outwards(world - cell.country.InWorld({0, 0})); };
    const Country& country = std::ranges::min_element(cells, {}, away)->country;
    const Vec2 point = (world - country.InWorld({0, 0})) * Vec2(1, -1);
    const float height = country.Height(point);
    const Vec3 sea = mix(Shown(0x4E8CA4), Shown(0x24566F), Smooth(0, 22, -height));
    return {height < -1 ? sea : mix(sea, LandColour(country, point, height), Smooth(-1, 1, height)), 1};
}

struct Pen {
    uint32_t colour;
    float width;  // pixels
};

void DrawLine(ImageData& picture, const Country& country, Vec3 from, Vec3 to, Pen pen) {
    const Vec2 a = country.InWorld(OnMap(from)) / MetresPerPixel, b = country.InWorld(OnMap(to)) / MetresPerPixel;
    const glm::ivec2 low = max(glm::ivec2(min(a, b) - pen.width), 0);
    const glm::ivec2 high = min(glm::ivec2(max(a, b) + pen.width + 1.f), glm::ivec2(picture.width, picture.height) - 1);
    for (int y = low.y; y <= high.y; y++) {
        for (int x = low.x; x <= high.x; x++) {
            const Vec2 pixel = Vec2(x, y) + 0.5f;
            const Vec2 closest = mix(a, b, std::clamp(dot(pixel - a, b - a) / (dot(b - a, b - a) + 1e-6f), 0.f, 1.f));
            const float cover = std::clamp(pen.width / 2 + 0.5f - distance(pixel, closest), 0.f, 1.f);
            picture.Set(x, y, mix(picture.At(x, y), Vec4(Shown(pen.colour), 1), cover));
        }
    }
}

void DrawRoads(ImageData& picture, const Cell& cell, Pen road, Pen highway) {
    constexpr int Every = 40;
    for (const Way& way : cell.roads.ways) {
        for (int i = 0; i + 1 < way.Count() && way.IsMain(); i += Every) {
            const Sample &from = way.samples[i], &to = way.samples[std::min(i + Every, way.Count() - 1)];
            if (Outwards(OnMap(from.position)) < HalfCell + 160)
                DrawLine(picture, cell.country, from.position, to.position, from.highway > 0.5f ? highway : road);
        }
    }
}

void DrawWater(ImageData& picture, const Country& country) {
    for (const River& river : country.Rivers())
        for (size_t i = 0; i + 1 < river.line.size(); i++)
            DrawLine(picture, country, river.line[i], river.line[i + 1],
                     {0x4E8CA4, std::max(1.4f, river.width / MetresPerPixel)});
    for (const RoadRow& ferry : country.map.roads) {
        const Vec3 offset = country.cell.OffsetOf(ferry.cell);
        for (size_t i = 0; i + 1 < ferry.points.size() && ferry.kind == RoadClass::Ferry; i++)
            DrawLine(picture, country, ferry.points[i] + offset,
                     mix(ferry.points[i], ferry.points[i + 1], 0.55f) + offset, {0xB4D2DC, 1.2f});
    }
}

}  // namespace

ImageData DrawMapPicture(const std::vector<Cell>& cells) {
    ImageData picture(CellColumns * PixelsPerCell, CellRows * PixelsPerCell, 3);
    picture.Paint([&](Vec2 uv) { return ColourAt(cells, uv * Vec2(CellColumns, CellRows) * CellSize); });
    DrawWater(picture, cells.front().country);
    for (const Cell& cell : cells) DrawRoads(picture, cell, {0x5A5244, 2.4f}, {0x6A3A14, 3.6f});
    for (const Cell& cell : cells) DrawRoads(picture, cell, {0xF6F0E2, 1.1f}, {0xF2A23A, 2});
    return picture;
}

}  // namespace content::world
