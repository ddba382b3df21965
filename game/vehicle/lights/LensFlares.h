// The halos of a rig's lamps: where they are, how bright the light's state makes them, and how they fade with distance.
#pragma once

#include "engine/render/Light.h"
#include "game/core/PayloadEnums.h"
#include "records/Record.h"

namespace game {

class LightsController;
class TruckProperties;

/// The share of its brightness that a flare keeps at a distance.
struct FlareFade {
    float At(float metres) const;

    float startBrightness = 1;
    float distanceDivider = 30;
    float distanceMultiply = 3;
    FIELDS(FlareFade, startBrightness, distanceDivider, distanceMultiply)
};

/// Beside a flare. Each handler concerns only one type of lamp.
class LensFlareBrightness final : public Component, public FlareFade {
public:
    NESTED_ENUM(LensType, front, signal, brake, reverse, nightWhite, nightOrange);

    /// Takes the status that the head lamps are leaving.
    void ChangedFrontLightStatus(FrontLightStatus before);
    void ChangedBrakeLightStatus(BrakeLightStatus status);
    void ChangedReverseLightStatus(ReverseLightStatus status);
    void ChangedTrailerBrakeLightStatus(BrakeLightStatus status);
    void ChangedTrailerReverseLightStatus(ReverseLightStatus status);
    /// Takes the place of its side's blink marker.
    void Blink(float level) { currentBrightness = 4 * level; }
    /// Measures from the truck's nearest corner, so that the lamps of a corner fade together.
    void FindLensPivots();

    LensType lensType = LensType::front;
    float currentBrightness = 1;
    MORE_FIELDS(LensFlareBrightness, FlareFade, lensType, currentBrightness)

    Ref<LensFlare> lensFlare;
    Ref<LightsController> lightsController;  // in its parents; on a trailer, that of the truck that pulls it
    Ref<Object> currentPivot;
    float distance = 0;
    float menuMultiplier = 1;

private:
    void Enabled() override;
    void Started() override;
    void FrameEnd() override;

    /// Null if this is another type of lamp, or nobody's.
    const LightsController* ControllerIf(LensType type);
};

/// A group of lamps: it puts a switched-off flare on each of its children.
class LensFlareSpawner final : public Component {
public:
    void SetFlaresActive(bool active) const;
    /// The group and all its flares.
    void Show(bool lit) const;
    void ForEachFlare(const auto& visit) const {
        for (const Ref<Object>& flare : lensFlare)
            if (auto* brightness = flare->Get<LensFlareBrightness>()) visit(*brightness);
    }

    Ref<Object> lensPrefab;
    std::vector<Ref<Object>> lensFlare;
    FIELDS(LensFlareSpawner, lensPrefab, lensFlare)

private:
    void Created() override;
};

}  // namespace game
