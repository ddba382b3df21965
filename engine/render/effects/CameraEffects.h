// Components beside a camera that change its picture. Any of them may be missing, and callers have to expect that.
#pragma once

#include "engine/object/Object.h"
#include "engine/render/Material.h"

namespace engine {

/// Baked under a name, it is a preset.
struct PostSettings {
    static constexpr std::string_view assetType = "post effects";
    void Encode(ByteWriter& writer) const;
    static PostSettings Decode(ByteReader& reader);

    struct Bloom {
        bool on = false;
        float threshold = 0.8f;  // of the screen's white
        float intensity = 0.6f;
        FIELDS(Bloom, on, threshold, intensity)
    };
    struct DepthOfField {
        bool on = false;
        float distance = 10;  // metres
        float range = 12;     // that stay sharp round it
        float strength = 1;
        FIELDS(DepthOfField, on, distance, range, strength)
    };
    struct Streaks {
        bool on = false;
        float threshold = 0.92f;
        float intensity = 2;
        FIELDS(Streaks, on, threshold, intensity)
    };
    struct Occlusion {
        bool on = false;
        float radius = 0.7f;  // metres
        float intensity = 0.7f;
        FIELDS(Occlusion, on, radius, intensity)
    };

    bool NeedsPasses() const { return bloom.on || depthOfField.on || streaks.on || occlusion.on; }

    float contrast = 1;  // these two cost nothing, and work at every quality level
    float saturation = 1;
    Bloom bloom;
    DepthOfField depthOfField;
    Streaks streaks;
    Occlusion occlusion;
    FIELDS(PostSettings, contrast, saturation, bloom, depthOfField, streaks, occlusion)
};

class PostEffects final : public Component {
public:
    /// Inside the call. An unknown name is logged and changes nothing.
    void LoadPreset(std::string_view name);

    PostSettings settings;
    std::string preset;  // loaded when it is created
    FIELDS(PostEffects, settings, preset)

private:
    void Created() override;
    void CopiedFrom(const Component&, const Copies&) override { preset.clear(); }
};

/// Blurs the screen's next picture and shows it as a still for as long as it is enabled, even if the camera no longer
/// is: a pause costs no drawing.
class BlurEffect final : public Component {
public:
    float size = 2;  // the reach of one round, in pixels of the quartered picture
    int rounds = 2;
    FIELDS(BlurEffect, size, rounds)

private:
    friend class Compositor;

    void Enabled() override;
    void Disabled() override;

    bool hasStill = false;
};

/// Spreads an unlit material over the picture before anything solid, drawn at a low resolution.
class Backdrop final : public Component {
public:
    Handle<Material> material;
    int width = 100;
    int height = 100;
    FIELDS(Backdrop, material, width, height)
};

}  // namespace engine
