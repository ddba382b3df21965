// What a wheel feels of weather and ground, and what it leaves there: marks, dust and noise.
#include "engine/render/effects/ParticleSystem.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/physics/MTC_CreateAudioSource.h"
#include "game/vehicle/physics/MTC_Skidmarks.h"

namespace game {

using Row = MTC_GroundMaterials::Row;

REGISTER_COMPONENT(MTC_Skidmarks);

namespace {

constexpr float Step = Time::PhysicsStep;
constexpr float LeastSpeed = 1;  // m/s, below which nothing skids

const GroundMaterialFrictions& GroundRow(int row) { return MTC_GroundMaterials::Instance().frictions[row]; }

Row GripRowOf(WeatherCondition weather) {
    return weather == WeatherCondition::Rainy ? Row::Rain : weather == WeatherCondition::Snowy ? Row::Snow : Row::Dry;
}

MTC_Skidmarks* SharedSkidmarks() {
    const MTC_Settings& settings = MTC_Settings::Instance();
    if (settings.dontUseSkidmarks) return nullptr;
    if (!MTC_Skidmarks::Instance && settings.skidmarksManager) settings.skidmarksManager->Make();
    return MTC_Skidmarks::Instance.Get();
}

}  // namespace

void MTC_WheelCollider::SkidMarks() {
    const GroundHit& ground = Ground();
    wheelSlipAmountSideways = std::abs(ground.sidewaysSlip);
    wheelSlipAmountForward = std::abs(ground.forwardSlip);
    totalSlip = wheelSlipAmountSideways + wheelSlipAmountForward / 2;

    const Vec3 velocity = carController->rigid->Velocity();
    const bool slips = wheelSlipAmountSideways > startSlipValue || wheelSlipAmountForward > 2 * startSlipValue;
    MTC_Skidmarks* skidmarks = slips && glm::length(velocity) > LeastSpeed ? SharedSkidmarks() : nullptr;
    const float intensity = (wheelSlipAmountForward + wheelSlipAmountSideways) / 2;
    lastSkidmark =
        skidmarks ? skidmarks->AddSkidMark(ground.point + velocity * (2 * Step), ground.normal, intensity, lastSkidmark)
                  : -1;
}

void MTC_WheelCollider::Frictions() {
    if (!FeelMaterial() && !FeelTerrain()) {
        Wheel& wheel = wheelCollider();
        wheel.forwardFriction.stiffness = orgForwardStiffness;
        wheel.sidewaysFriction.stiffness = orgSidewaysStiffness * tractionHelpedSidewaysStiffness;
        wheel.dampingRate = GroundRow(Row::Dry).damp;
        soundRow = Row::Dry;
    }
    if (!MTC_Settings::Instance().dontUseAnyParticleEffects) RaiseDust();
}

/// On a made surface the weather decides the grip, and the material only dust and sound.
bool MTC_WheelCollider::FeelMaterial() {
    const Collider* ground = Ground().collider.Get();
    if (!ground || ground->material.empty() ||
        ground->material == MTC_GroundMaterials::Instance().terrainPhysicMaterial)
        return false;
    for (const Row row : {Row::Dry, Row::SecondMaterial, Row::ThirdMaterial})
        if (GroundRow(row).groundMaterial == ground->material) valueParticles = row;
    soundRow = valueParticles;
    FeelSand(false);
    TakeGrip(GroundRow(GripRowOf(frictionValue)));
    return true;
}

bool MTC_WheelCollider::FeelTerrain() {
    const MTC_GroundMaterials& table = MTC_GroundMaterials::Instance();
    const auto* terrain = dynamic_cast<const TerrainCollider*>(Ground().collider.Get());
    if (!terrain || !table.useTerrainSplatMapForGroundFrictions) return false;
    const GroundWeights weights = terrain->WeightsAt(Ground().point).value_or(GroundWeights());

    for (size_t layer = 0; layer < std::min(table.terrainSplatMapIndex.size(), weights.size()); ++layer) {
        const int row = table.terrainSplatMapIndex[layer];
        if (weights[layer] <= 0.5f || row < 0 || row >= int(table.frictions.size())) continue;
        FeelSand(layer == 0 || layer == 3);
        valueParticles = soundRow = row;
        TakeGrip(GroundRow(row));
        return true;
    }
    return false;
}

void MTC_WheelCollider::FeelSand(bool isSand) {
    if (std::exchange(sandSet, isSand) == isSand) return;
    // In whole tenths, or rounding would leave a trace of sand for ever.
    carController->sandValue = (std::round(carController->sandValue * 10) + (isSand ? 1.0f : -1.0f)) / 10;
    carController->onSand |= isSand;
}

/// As a factor: with one grip for all axles a rig folds up.
void MTC_WheelCollider::TakeGrip(const GroundMaterialFrictions& row) {
    Wheel& wheel = wheelCollider();
    wheel.forwardFriction.stiffness = startForwardFrictionCurve.stiffness * row.forwardStiffness;
    wheel.sidewaysFriction.stiffness = orgSidewaysStiffness * row.sidewaysStiffness * tractionHelpedSidewaysStiffness;
    wheel.dampingRate = row.damp;
}

void MTC_WheelCollider::RaiseDust() {
    const bool slips = std::max(wheelSlipAmountSideways, wheelSlipAmountForward) > startSlipValue / 2;
    const bool raisesDust = slips && glm::length(carController->rigid->Velocity()) > LeastSpeed;
    allWheelParticles.resize(MTC_GroundMaterials::Instance().frictions.size());
    if (raisesDust && !allWheelParticles[valueParticles]) {
        if (const Handle<Template>& dust = GroundRow(valueParticles).groundParticles)
            allWheelParticles[valueParticles] = dust->Make({Ground().point, {}, Owner()}).Get<ParticleSystem>();
    }
    for (size_t row = 0; row < allWheelParticles.size(); ++row)
        if (allWheelParticles[row]) allWheelParticles[row]->emitting = raisesDust && int(row) == valueParticles;
}

bool MTC_WheelCollider::isSkidding() const {
    return std::ranges::any_of(carController->allWheelColliders,
                               [this](const auto& wheel) { return wheel->totalSlip > totalSlip; });
}

void MTC_WheelCollider::FindSkidSound() {
    Object& truck = carController->Owner();
    const bool isShared = MTC_Settings::Instance().useSharedAudioSources;
    if (const Object* shared = isShared ? truck.Find("All Audio Sources/Skid Sound AudioSource") : nullptr) {
        audioSource = shared->Get<AudioSource>();
        return;
    }
    audioSource = MTC_CreateAudioSource::NewAudioSource(truck, "Skid Sound AudioSource", {5, 50, 0, {}, true});
    if (!isShared) audioSource->Owner().SetPosition(Owner().Position());
}

void MTC_WheelCollider::Audio() {
    // A trailer's wheels are not among the truck's, and would only talk over them.
    if (MTC_Settings::Instance().useSharedAudioSources && (place == Place::Other || isSkidding())) return;
    if (!audioSource) FindSkidSound();

    const bool skids = totalSlip > startSlipValue;
    const bool isHeard = skids && glm::length(carController->rigid->Velocity()) > LeastSpeed;
    audioSource->volume = Lerp(audioSource->volume, isHeard ? Clamp01(totalSlip - startSlipValue) : 0, 5 * Step);
    if (!skids) {
        if (audioSource->volume <= 0.05f) audioSource->Stop();
    } else if (audioSource->clip != GroundRow(soundRow).groundSound || !audioSource->IsPlaying()) {
        audioSource->clip = GroundRow(soundRow).groundSound;
        audioSource->Play();
    }
}

}  // namespace game
