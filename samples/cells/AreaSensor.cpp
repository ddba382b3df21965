#include "samples/cells/AreaSensor.h"

#include "content/sky/Roadside.h"
#include "content/tables/Layers.h"
#include "engine/assets/Assets.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/render/Rendering.h"
#include "engine/render/Sky.h"
#include "game/core/events/Time.h"
#include "game/spawn/SpawnedObjectType.h"

namespace samples {

namespace Clock = game::Vant::Events::Time;

namespace {

void LightBarriers(bool night) {
    const auto roadside = Service<Assets>().LoadNow<content::Roadside>(content::Roadside::key);
    for (const std::string& key : roadside->barrierMat)
        Service<Assets>().LoadNow<Material>(key)->SetColor(
            "_EmissionColor", night ? roadside->barrierEmissionColor : roadside->barrierNoEmissionColor);
}

}  // namespace

Routine AreaSensor::Settle() {
    for (int step = 0; step < 5; ++step) co_await NextPhysicsStep();
}

void AreaSensor::Created() {
    Owner().SetLayer(content::Layer::Zone);
    Owner().tag = "Player";  // level crossings wake for it
    Owner().Add<Body>().SetKinematic(true);
    Owner().Make<SphereCollider>([](SphereCollider& sphere) { sphere.isTrigger = true; });
}

void AreaSensor::Enabled() {
    Listen<&AreaSensor::Enter>(Owner().Get<Collider>()->onTriggerEnter);
    Listen<&AreaSensor::Leave>(Owner().Get<Collider>()->onTriggerExit);
}

void AreaSensor::Physics() {
    if (const Camera* camera = Camera::Main()) Owner().SetPosition(camera->Owner().Position());

    // By the lamps rather than the hour, since a photograph may hold any light.
    const std::vector<Sky*>& skies = Service<Rendering>().Live<Sky>();
    const bool night = !skies.empty() && skies.back()->CurrentMood().night > 0.45f;
    if (!cell || cell->isNight == night) return;
    (night ? Clock::OnSunset : Clock::OnSunrise).Raise();
    LightBarriers(night);
}

void AreaSensor::Report(const OtherCollider& other, bool entered) {
    if (!other.collider) return;
    if (const auto* area = other.collider->Owner().Get<game::SpawnedObjectType>()) area->Report(entered);
}

}  // namespace samples
