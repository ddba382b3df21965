// Where a tree of elements is shown: over the whole screen, or on a plane in the world.
#pragma once

#include "engine/object/Engine.h"
#include "engine/ui/Element.h"

namespace engine {

/// Covers the screen. It is scaled so that the reference size just fits, and then grows to the screen's shape.
class Canvas : public Widget {
public:
    int order = 0;  // the higher one is drawn later and touched first
    Vec2 referenceSize{1920, 1080};
    FIELDS(Canvas, order, referenceSize)

    /// 0 for a canvas in the world.
    virtual float PixelsPerUnit() const;
    /// From canvas units to the clip space of the screen; none while it cannot be seen.
    virtual std::optional<Mat4> ToClipSpace() const;
    Vec2 FromScreen(Vec2 pixel) const;
    Vec2 ToScreen(Vec2 point) const;

    /// Between the sides of the screen and whatever has to be seen whole: clear of the device's cut-out.
    float SafeMargin() const;

    /// Brings styles and layout up to date. It runs once a frame by itself.
    void Update();

protected:
    void Enabled() override;
    void Disabled() override;
    virtual Vec2 SizeOf(Element& root) const;

private:
    uint64_t treeVersion = ~uint64_t(0);
    float safeMargin = 0;
    std::string language;
};

/// Stands where its object stands, is seen and touched through the main camera, and lies below all other canvases.
/// Its size is that of its style or content; its pivot is at the object's origin.
class WorldCanvas : public Canvas {
public:
    NESTED_ENUM(Facing, Fixed, Camera, CameraUpright);

    float metresPerUnit = 0.005f;
    Facing facing = Facing::Fixed;  // Fixed: readable for who looks along the object's z
    MORE_FIELDS(WorldCanvas, Canvas, metresPerUnit, facing)

    float PixelsPerUnit() const override { return 0; }
    std::optional<Mat4> ToClipSpace() const override;

private:
    Vec2 SizeOf(Element& root) const override;
};

class Canvases final : public System {
public:
    Canvases();

    /// The live ones in the order in which they are drawn.
    std::span<Canvas* const> Sorted();

private:
    friend class Canvas;

    void Run(Stage stage) override;

    std::vector<Canvas*> live;
};

}  // namespace engine
