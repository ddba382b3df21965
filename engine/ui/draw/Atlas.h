// One texture for all glyphs, icons and gradients, each put in when it is first drawn, at the size it is drawn in.
#pragma once

#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/ui/Geometry.h"

namespace engine {

class Font;
struct GlyphPicture;
struct IconPicture;
struct Ramp;

inline Vec4 Premultiplied(Color color) { return {Vec3(color.r, color.g, color.b) * color.a, color.a}; }

class Atlas {
public:
    static constexpr int Side = 2048;
    static constexpr int RampLength = 256;
    static constexpr int GlyphShifts = 4;  // positions within a pixel

    struct Entry {
        Area texels;
        Vec2 offset{0};  // from the pen to the first texel
    };

    /// Pixels that wait to be copied into the texture: red, green, blue times alpha, and alpha.
    struct Patch {
        int x, y, width, height;
        std::vector<uint8_t> pixels;
    };

    const Entry& Glyph(const Font& font, uint32_t glyph, float pixelsPerEm, int shift, float grow);
    const Entry& Icon(const IconPicture& icon, int pixels);
    const Entry& Gradient(const Ramp& ramp);
    Vec2 WhiteTexel();

    /// Once something found no room, the frame has to be painted again after `Clear`.
    bool IsFull() const { return full; }
    void Clear();

    std::vector<Patch> TakePatches() { return std::move(patches); }

private:
    struct Key {
        const void* source;
        uint64_t variant;
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        size_t operator()(const Key& key) const {
            return std::hash<const void*>()(key.source) ^ key.variant * 0x9E3779B97F4A7C15;
        }
    };
    struct Shelf {
        int y, height, used;
    };

    template <class Make>
    const Entry& Find(Key key, Make make);
    Entry AddGlyph(const GlyphPicture& picture);
    Area Add(int width, int height, std::span<const uint8_t> pixels);
    Shelf* ShelfFor(int width, int height);

    std::unordered_map<Key, Entry, KeyHash> entries;
    std::vector<Shelf> shelves;
    std::vector<Patch> patches;
    bool full = false;
};

}  // namespace engine
