// Small components that a scene may put on anything.
#pragma once

#include "engine/assets/Template.h"
#include "engine/object/Tween.h"
#include "engine/physics/Body.h"
#include "engine/render/Material.h"
#include "game/records/Record.h"

namespace game {

class BasicTurner final : public Component {
public:
    float speed = 0;  // degrees a physics step, about its own x
    FIELDS(BasicTurner, speed)

private:
    void Physics() override { Owner().SetLocalRotation(Owner().LocalRotation() * AngleAxis(speed, Axis::Right)); }
};

class RigidbodyRotator final : public Component {
public:
    Ref<Body> rb;
    Vec3 velocity{0};  // degrees a second, of which it turns seven tenths
    FIELDS(RigidbodyRotator, rb, velocity)

private:
    void Physics() override;
};

/// Pushes a body forwards without end.
class SpeedBooster final : public Component {
public:
    Ref<Body> carRigidbody;
    FIELDS(SpeedBooster, carRigidbody)

private:
    void Physics() override;
};

/// Keeps a text upright and readable from the player's truck.
class ParkHereRotation final : public Component {
public:
    Ref<Object> parkText;
    FIELDS(ParkHereRotation, parkText)

private:
    void Frame() override;
};

/// Makes its template below itself, except in an online mission.
class InstantiatorAwake final : public Component {
public:
    Handle<Template> prefab;
    FIELDS(InstantiatorAwake, prefab)

private:
    void Created() override;
};

class TimedDestroyer : public Component {
public:
    float time = 0;  // seconds
    FIELDS(TimedDestroyer, time)

private:
    void Created() override;
};

class TimedDestroyerMultiple final : public TimedDestroyer {};

/// Lets the picture of a material creep, again and again.
class LavOffsetAnimation final : public Component {
public:
    Handle<Material> LavMaterial;
    Vec2 OffsetEndValue{0};
    FIELDS(LavOffsetAnimation, LavMaterial, OffsetEndValue)

private:
    void Enabled() override;
    void Disabled() override { tween_lav.Kill(); }

    Tween tween_lav;
};

/// Switches the shadows of all meshes below it.
class MeshShadowEditor final : public Component {
public:
    void EditRenderers() const;

    bool editCastingShadows = false, editReceivingShadows = false;
    bool castShadows = false, receiveShadows = false;
    bool useStart = false;  // before its first frame, and not when it is created
    bool callManually = false;
    FIELDS(MeshShadowEditor, editCastingShadows, editReceivingShadows, castShadows, receiveShadows, useStart,
           callManually)

private:
    void Created() override;
    void Started() override;
};

/// For judging a mesh's size: puts a floor and a box as large as its bounds beside it.
class MakeCubeGenerator final : public Component {
    void Started() override;
};

}  // namespace game
