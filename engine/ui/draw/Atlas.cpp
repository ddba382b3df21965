#include "engine/ui/draw/Atlas.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/IconSet.h"
#include "engine/ui/style/Style.h"
#include "engine/ui/text/Font.h"

namespace engine {
namespace {

void Append(std::vector<uint8_t>& pixels, Vec4 color) {
    for (int channel = 0; channel < 4; ++channel) pixels.push_back(uint8_t(std::lround(color[channel] * 255)));
}

Vec4 ColorAt(const Ramp& ramp, float at) {
    const auto after = std::ranges::find_if(ramp.stops, [at](const Ramp::Stop& stop) { return stop.at >= at; });
    if (after == ramp.stops.begin()) return Premultiplied(after->color);
    const auto before = after - 1;
    if (after == ramp.stops.end()) return Premultiplied(before->color);
    return glm::mix(Premultiplied(before->color), Premultiplied(after->color),
                    (at - before->at) / (after->at - before->at));
}

// The mean of the icon's pixels under `area`, each by the share that is covered.
Vec4 MeanOf(const IconPicture& icon, const Area& area) {
    Vec4 sum(0);
    for (int y = int(area.low.y); y < icon.side && float(y) < area.High().y; ++y) {
        for (int x = int(area.low.x); x < icon.side && float(x) < area.High().x; ++x) {
            const Vec2 covered = area.Within({{x, y}, {1, 1}}).size;
            const uint8_t* pixel = &icon.pixels[size_t(y * icon.side + x) * 4];
            sum += Vec4(pixel[0], pixel[1], pixel[2], pixel[3]) * (covered.x * covered.y);
        }
    }
    return glm::min(sum / (255 * area.size.x * area.size.y), 1.0f);
}

}  // namespace

template <class Make>
const Atlas::Entry& Atlas::Find(Key key, Make make) {
    const auto [entry, isNew] = entries.try_emplace(key);
    if (isNew) entry->second = make();
    return entry->second;
}

const Atlas::Entry& Atlas::Glyph(const Font& font, uint32_t glyph, float pixelsPerEm, int shift, float grow) {
    const auto size = uint64_t(pixelsPerEm * 16 + 0.5f);
    const auto growth = uint64_t(grow * 4 + 0.5f);
    return Find({&font, glyph | size << 20 | uint64_t(shift) << 40 | growth << 44}, [&] {
        return AddGlyph(font.Coverage(glyph, float(size) / 16, float(shift) / GlyphShifts, float(growth) / 4));
    });
}

const Atlas::Entry& Atlas::Icon(const IconPicture& icon, int size) {
    return Find({&icon, uint64_t(size)}, [&] {
        const float step = float(icon.side) / float(size);
        std::vector<uint8_t> pixels;
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) Append(pixels, MeanOf(icon, {Vec2(x, y) * step, Vec2(step)}));
        return Entry{Add(size, size, pixels)};
    });
}

const Atlas::Entry& Atlas::Gradient(const Ramp& ramp) {
    return Find({&ramp, 0}, [&] {
        std::vector<uint8_t> pixels;
        for (int x = 0; x < RampLength; ++x) Append(pixels, ColorAt(ramp, float(x) / (RampLength - 1)));
        return Entry{Add(RampLength, 1, pixels)};
    });
}

Vec2 Atlas::WhiteTexel() {
    return Find({nullptr, 0}, [&] { return Entry{Add(2, 2, std::vector<uint8_t>(16, 255))}; }).texels.Centre();
}

void Atlas::Clear() {
    entries.clear();
    shelves.clear();
    patches.clear();
    full = false;
}

Atlas::Entry Atlas::AddGlyph(const GlyphPicture& picture) {
    if (picture.pixels.empty()) return {};
    std::vector<uint8_t> pixels;
    pixels.reserve(picture.pixels.size() * 4);
    for (const uint8_t coverage : picture.pixels) pixels.insert(pixels.end(), 4, coverage);
    return {Add(picture.width, picture.height, pixels), {picture.left, picture.top}};
}

// Each picture gets a clear rim of one texel, so that filtering never reaches a neighbour.
Area Atlas::Add(int width, int height, std::span<const uint8_t> pixels) {
    Shelf* shelf = ShelfFor(width + 2, height + 2);
    if (!shelf) {
        full = true;
        return {};
    }
    Patch& patch = patches.emplace_back(shelf->used, shelf->y, width + 2, height + 2);
    shelf->used += patch.width;
    patch.pixels.resize(size_t(patch.width) * patch.height * 4);
    for (int y = 0; y < height; ++y)
        std::copy_n(&pixels[size_t(y) * width * 4], width * 4, &patch.pixels[((y + 1) * patch.width + 1) * 4]);
    return {{patch.x + 1, patch.y + 1}, {width, height}};
}

Atlas::Shelf* Atlas::ShelfFor(int width, int height) {
    height = (height + 7) / 8 * 8;
    for (Shelf& shelf : shelves)
        if (shelf.height == height && shelf.used + width <= Side) return &shelf;
    const int top = shelves.empty() ? 0 : shelves.back().y + shelves.back().height;
    return width <= Side && top + height <= Side ? &shelves.emplace_back(top, height, 0) : nullptr;
}

}  // namespace engine
