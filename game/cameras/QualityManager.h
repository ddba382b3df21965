// Decides how much rendering the device gets: the player's choice, as far as the device's class allows.
#pragma once

#include "game/core/Manager.h"
#include "game/core/PayloadEnums.h"
#include "records/player/Settings.h"

namespace game {

ENUM(VantDeviceGeneration, None, VeryLowEndDevice, LowEndDevice, HighEndDevice);

struct QualityData {
    records::QualityType QualityType = records::QualityType::Normal;  // the one applied last
    float ShadowDistance = 0;                                         // that its preset brought
    bool IsChanged = false;                                           // the distance has yet to be restored
};

/// The static questions have an answer in scenes without this manager, too.
class QualityManager final : public ManagerOf<QualityManager> {
public:
    void Init() override;

    static VantDeviceGeneration CalculateDeviceGeneration();
    /// Never Low.
    static QualityType GetQuality();
    /// For players who have never chosen.
    static QualityType GetDefaultQuality();
    static void SetShadowDistance(float metres);

    /// Keeps the choice on the device, applies it, and has everybody ask again. Low is Normal with a cheaper picture.
    void SetQuality(QualityType chosen);

private:
    void Enabled() override;
    void OnSceneLoadCompleted(VantSceneType scene);
    void InitQuality();

    QualityData _qualityData;
    bool sparesPicture = false;
    bool announcing = false;
};

}  // namespace game
