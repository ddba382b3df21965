// One look at the world, for a picture, a shadow box or a mirror: what drawables cull against.
#pragma once

#include "engine/object/Maths.h"
#include "engine/physics/Layers.h"

namespace engine {

struct View {
    enum class Kind { Picture, Shadow, Mirror };

    /// What lies outside of the box that this matrix turns into the cube from -1 to 1 is not seen.
    void CullBy(const Mat4& toClip);
    /// False for what lies outside, and for what is too small to show.
    bool Sees(Vec3 centre, float radius) const {
        const float smallest = smallestRadius + smallestAngle * glm::distance(centre, eye);
        return radius >= smallest && frustum.Touches(centre, radius);
    }
    /// The planes alone let pass what is large and lies off a corner.
    bool Sees(const Bounds& box) const {
        return glm::all(glm::lessThanEqual(box.min, around.max)) && glm::all(glm::lessThanEqual(around.min, box.max)) &&
               frustum.Touches(box);
    }
    bool HasLayer(int layer) const { return layers >> layer & 1; }
    /// The distance by which detail is chosen: metres, stretched where the quality level saves.
    float DetailDistance(Vec3 point) const { return glm::distance(point, eye) * detailScale; }

    Kind kind = Kind::Picture;
    Mat4 viewProjection{1};
    Frustum frustum{Mat4(1)};
    Bounds around{Vec3(-1e30f), Vec3(1e30f)};  // the frustum
    Vec3 eye{0};                               // of the camera, in a shadow view as well
    Vec3 right = Axis::Right;
    Vec3 up = Axis::Up;
    Vec3 forward = Axis::Forward;
    LayerMask layers = AllLayers;
    float detailScale = 1;
    float smallestRadius = 0;  // metres
    float smallestAngle = 0;   // radians
    float farClip = 1000;
    bool orthographic = false;
    bool onScreen = false;  // not into a texture
    float night = 0;        // 0..1: how far the lamps of streets and houses are on
    Vec3 brightness{1};     // how white smoke looks in this light, as a colour of the screen
};

}  // namespace engine
