#include "engine/render/effects/ParticleSystem.h"

#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/effects/SpriteLook.h"

namespace engine {
namespace {

constexpr float EarthGravity = 9.81f;
constexpr float LongestStep = 0.05f;
constexpr float FastestEye = 60;  // metres a second; faster is a jump

int ShareOf(int count) { return RoundHalfAway(std::ceil(float(count) * Service<Rendering>().Quality().particleShare)); }

}  // namespace

REGISTER_COMPONENT(ParticleSystem);

void ParticleSystem::Enabled() {
    Renderer::Enabled();
    random = Random(Service<Rendering>().Live<Drawable>().size() * 7919 + uint64_t(Time::FrameCount()));
    if (playOnEnable) Play();
}

void ParticleSystem::Disabled() {
    Renderer::Disabled();
    Stop();
    Clear();
    lastEye.reset();
}

void ParticleSystem::Play() {
    if (!IsLive()) return;
    playing = true;
    time = owed = 0;
    Emit(ShareOf(burst));
}

int ParticleSystem::Room() const { return std::max(0, ShareOf(maxParticles) - int(particles.size())); }

void ParticleSystem::Emit(int count) {
    if (!IsLive() || count <= 0) return;
    particles.reserve(std::max(maxParticles, 0));
    for (int i = std::min(count, Room()); i > 0; --i) particles.push_back(Born());
}

Particle ParticleSystem::Born() {
    const auto between = [this](Vec2 range) { return random.Range(range.x, range.y); };
    Vec3 place = random.InUnitSphere() * shapeSize / 2.0f;
    Vec3 direction = Axis::Forward;
    if (shape == EmitterShape::Box) {
        for (int axis = 0; axis < 3; ++axis) place[axis] = random.Range(-0.5f, 0.5f) * shapeSize[axis];
    } else if (shape == EmitterShape::Cone) {
        const float aside = coneAngle / 2 * std::sqrt(random.Value());
        direction = AngleAxis(random.Range(0.0f, 360.0f), Axis::Forward) * Euler(aside, 0, 0) * Axis::Forward;
    } else {
        direction = Normalise(random.InUnitSphere());
        if (shape == EmitterShape::Point) place = Vec3(0);
    }

    Particle particle{place, direction * between(speed), 0, between(lifetime), between(size), 0, color};
    particle.spin = random.Range(-Pi, Pi);
    if (worldSpace) {
        particle.position = Owner().PointToWorld(place);
        particle.velocity = Owner().DirectionToWorld(particle.velocity);
    }
    particle.velocity += worldSpace ? velocity : Owner().DirectionToLocal(velocity);
    return particle;
}

void ParticleSystem::Frame() {
    if (IsPlaying()) Step(Time::Delta());
}

void ParticleSystem::Simulate(float seconds) {
    for (; seconds > 0; seconds -= LongestStep) Step(std::min(seconds, LongestStep));
}

Vec3 ParticleSystem::Wind() const { return Service<Rendering>().surroundings.wind * windShare; }

void ParticleSystem::Fall(float seconds) {
    fallen = glm::fract(fallen + (velocity + Wind()) * seconds / shapeSize);
    const Camera* camera = Camera::Main();
    if (!camera || seconds <= 0) return;
    const Vec3 eye = camera->Owner().Position();
    const Vec3 moving = (eye - lastEye.value_or(eye)) / seconds;
    if (glm::length(moving) < FastestEye) eyeVelocity = Lerp(eyeVelocity, moving, 4 * seconds);
    lastEye = eye;
}

void ParticleSystem::Step(float seconds) {
    if (followsCamera) return Fall(seconds);
    Move(seconds);
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (!playing) return;
    if (emitting) owed += rate * Service<Rendering>().Quality().particleShare * seconds;
    Emit(int(owed));
    owed -= std::floor(owed);
    time += seconds;
    if (time < duration) return;
    playing = loops;
    time = 0;
    if (loops && emitting) Emit(ShareOf(burst));
}

void ParticleSystem::Move(float seconds) {
    const auto inOwnSpace = [this](Vec3 direction) {
        return worldSpace ? direction : Owner().DirectionToLocal(direction);
    };
    const Vec3 pull = inOwnSpace(Axis::Down * gravity * EarthGravity * seconds);
    const Vec3 wind = inOwnSpace(Wind());
    const float kept = std::exp(-drag * seconds);
    for (Particle& particle : particles) {
        particle.velocity = particle.velocity * kept + pull;
        particle.position += (particle.velocity + wind) * seconds;
        particle.age += seconds;
    }
}

bool ParticleSystem::TakesPartIn(const View& view, DrawList::Options& options) const {
    const bool wanted = view.kind == View::Kind::Picture && !(followsCamera && view.orthographic);
    return wanted && (followsCamera ? playing : !particles.empty()) && view.HasLayer(options.layer);
}

Billboard ParticleSystem::BillboardOf(const Particle& particle, const View& view) const {
    const float life = particle.age / particle.lifetime;
    Billboard billboard{worldSpace ? particle.position : Owner().PointToWorld(particle.position)};
    billboard.radius = particle.size / 2 * (sizeOverLife.keys.empty() ? 1 : sizeOverLife.Evaluate(life));
    billboard.color = particle.color.Rgba() * colorOverLife.Evaluate(life).Rgba();
    if (spinSpeed != 0)
        billboard.spin = particle.spin + std::copysign(Radians(spinSpeed), particle.spin) * particle.age;
    const Vec3 moving = worldSpace ? particle.velocity : Owner().DirectionToWorld(particle.velocity);
    if (stretch > 0) billboard.stretch = moving * (stretch / 2) + Normalise(moving) * billboard.radius;
    return billboard;
}

void ParticleSystem::Collect(const View& view, DrawList& list) {
    SpriteLook look(SharedMaterial());
    look.additive |= additive;
    if (lit) look.tint *= Vec4(glm::max(view.brightness, lampLight * view.night), 1);

    list.BeginSprites(followsCamera ? view.eye : Owner().Position(), look.texture);
    if (followsCamera) {
        return list.AddFall({{Vec4(shapeSize, stretch), Vec4(glm::fract(fallen - view.eye / shapeSize), flutter),
                              Vec4(velocity + Wind() - eyeVelocity * 0.4f, softness), look.Premultiplied(color.Rgba()),
                              Vec4(size, speed)},
                             ShareOf(maxParticles)});
    }
    for (const Particle& particle : particles) {
        Billboard billboard = BillboardOf(particle, view);
        if (billboard.color.a <= 0 || !view.frustum.Touches(billboard.position, billboard.radius + 0.5f)) continue;
        billboard.color = look.Premultiplied(billboard.color);
        billboard.shape = look.texture ? SpriteVertex::Flat : softness;
        list.AddBillboard(billboard);
    }
}

}  // namespace engine
