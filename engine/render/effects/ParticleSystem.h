// Smoke, spray, sparks, rain and snow: many small sprites in one draw.
#pragma once

#include "engine/object/Curve.h"
#include "engine/object/Random.h"
#include "engine/render/Renderer.h"

namespace engine {

struct Particle {
    Vec3 position{0};  // in the world, or in the system's own space
    Vec3 velocity{0};
    float age = 0;
    float lifetime = 1;
    float size = 1;  // metres across
    float spin = 0;  // radians
    Color color;
};

/// Point and Sphere throw to all sides, Box and Cone along the forward axis.
ENUM(EmitterShape, Point, Sphere, Box, Cone);

/// Without a material its particles are soft dots. On an inactive object it stops and keeps nothing.
class ParticleSystem final : public Renderer {
public:
    /// Starts its time anew, with the burst. It emits until its duration is over, or for ever if it loops.
    void Play();
    /// The living ones end their lives.
    void Stop() { playing = false; }
    void Clear() { particles.clear(); }
    void RemoveIf(const std::predicate<const Particle&> auto& ends) { std::erase_if(particles, ends); }
    /// So many at once, playing or not, as far as there is room.
    void Emit(int count);
    /// While it emits or anything lives.
    bool IsPlaying() const { return playing || !particles.empty(); }
    /// Lets time pass without a frame: for what should look as if it had been running.
    void Simulate(float seconds);

    /// Free to be changed. They move in Frame, so what is written in FrameEnd is what is drawn.
    std::span<Particle> Particles() { return particles; }

    void Collect(const View& view, DrawList& list) override;

    bool emitting = true;  // switches the rate off without stopping
    bool playOnEnable = true;
    bool loops = true;
    float duration = 1;  // seconds
    float rate = 20;     // a second; the quality level takes its share of rate, burst and most
    int burst = 0;
    int maxParticles = 200;

    EmitterShape shape = EmitterShape::Cone;
    Vec3 shapeSize{0};     // metres across
    float coneAngle = 30;  // degrees from side to side
    Vec2 lifetime{1, 2};   // these three: the least and the most
    Vec2 speed{1, 2};
    Vec2 size{0.3f, 0.5f};
    Color color;
    Vec3 velocity{0};  // added to all, in the world

    Curve sizeOverLife;  // factors; without keys 1
    Gradient colorOverLife;
    float gravity = 0;    // 1 is the earth's
    float drag = 0;       // a second
    float windShare = 0;  // of the wind's speed
    float flutter = 0;    // metres of swaying, for what follows the camera
    float spinSpeed = 0;  // degrees a second, either way

    bool worldSpace = true;
    /// For rain and snow: `maxParticles` fill a box of `shapeSize` before whichever camera looks, and never end. The
    /// graphics chip moves them, so they are not among Particles().
    bool followsCamera = false;
    float stretch = 0;    // seconds of its way that a particle is long; 0: round
    float softness = 3;   // the higher, the tighter the dot
    bool lit = true;      // dims with the daylight
    float lampLight = 0;  // how bright it stays at night all the same: what falls near the truck catches its lamps
    bool additive = false;

    MORE_FIELDS(ParticleSystem, Renderer, emitting, playOnEnable, loops, duration, rate, burst, maxParticles, shape,
                shapeSize, coneAngle, lifetime, speed, size, color, velocity, sizeOverLife, colorOverLife, gravity,
                drag, windShare, flutter, spinSpeed, worldSpace, followsCamera, stretch, softness, lit, lampLight,
                additive)

private:
    void Enabled() override;
    void Disabled() override;
    void Frame() override;
    bool TakesPartIn(const View& view, DrawList::Options& options) const override;

    void Step(float seconds);
    void Move(float seconds);
    Vec3 Wind() const;
    void Fall(float seconds);
    Particle Born();
    int Room() const;
    Billboard BillboardOf(const Particle& particle, const View& view) const;

    std::vector<Particle> particles;
    Random random;
    bool playing = false;
    float time = 0;
    float owed = 0;  // the fraction of a particle that the rate has not yet paid out
    Vec3 fallen{0};  // what follows the camera: shares of `shapeSize`
    std::optional<Vec3> lastEye;
    Vec3 eyeVelocity{0};
};

}  // namespace engine
