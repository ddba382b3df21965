// The player's options. Each record is stored under its own name; the defaults are a new player's options.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(QualityType, Low, Normal, High, Ultra);
ENUM(OnOffType, On, Off);  // On is 0
ENUM(SpeedUnit, KM, MPH);
ENUM(GearShifting, Auto, Manuel);
ENUM(FPSType, Low, Normal, Optimized);
ENUM(ControlType, Steering, Tilt, Arrows);

struct GeneralSettings {
    struct CameraSettings {
        float CameraSensitivity = 1;
        float ViewDistance = 1;
        FIELDS(CameraSettings, CameraSensitivity, ViewDistance)
    };

    Shared<CameraSettings> cameraSettings = New<CameraSettings>();
    records::SpeedUnit SpeedUnit = SpeedUnit::KM;  // unit of speeds and distances shown
    records::GearShifting GearShifting = GearShifting::Auto;
    FIELDS(GeneralSettings, cameraSettings, SpeedUnit, GearShifting)
};

struct DisplaySettings {
    struct GeneralSettings {
        QualityType QualitySettings = QualityType::Normal;
        QualityType EnvironmentSettings = QualityType::Normal;  // stored, not applied by the client
        QualityType ShadowsSettings = QualityType::Normal;      // stored, not applied by the client
        float ButtonSize = 1;                                   // size factor of the on-screen buttons
        FIELDS(GeneralSettings, QualitySettings, EnvironmentSettings, ShadowsSettings, ButtonSize)
    };

    struct PerformanceSettings {
        int FSPFOV = 60;                             // stored, not applied by the client
        records::FPSType FPSType = FPSType::Normal;  // stored, not applied by the client
        OnOffType AntiAliasing = OnOffType::On;      // stored, not applied by the client
        FIELDS(PerformanceSettings, FSPFOV, FPSType, AntiAliasing)
    };

    struct LanguageSettings {
        String ActiveLanguageCode = "EN";           // stored, not applied by the client
        OnOffType ProfanityFilter = OnOffType::On;  // stored, not applied by the client
        OnOffType Effects = OnOffType::On;          // stored, not applied by the client
        OnOffType Vibration = OnOffType::On;        // stored, not applied by the client
        FIELDS(LanguageSettings, ActiveLanguageCode, ProfanityFilter, Effects, Vibration)
    };

    struct OtherSettings {
        QualityType TrafficIntensity = QualityType::Normal;  // stored, not applied by the client
        OnOffType Mirrors = OnOffType::On;                   // stored, not applied by the client
        OnOffType Navigation = OnOffType::On;                // stored, not applied by the client
        FIELDS(OtherSettings, TrafficIntensity, Mirrors, Navigation)
    };

    Shared<GeneralSettings> generalSettings = New<GeneralSettings>();
    Shared<PerformanceSettings> performanceSettings = New<PerformanceSettings>();
    Shared<LanguageSettings> languageSettings = New<LanguageSettings>();
    Shared<OtherSettings> otherSettings = New<OtherSettings>();
    FIELDS(DisplaySettings, generalSettings, performanceSettings, languageSettings, otherSettings)
};

/// Volumes from 0 to 1.
struct SoundSettings {
    float GeneralSound = 1;
    float TrafficSound = 1;
    float RadioSound = 1;
    float EffectsSound = 1;
    FIELDS(SoundSettings, GeneralSound, TrafficSound, RadioSound, EffectsSound)
};

struct ControlSettings {
    records::ControlType ControlType = ControlType::Steering;  // steering wheel, device tilt or arrow buttons
    float MouseSensitivity = 1;
    float SteeringWheelSensitivity = 1;
    float TiltSensitivity = 1;
    FIELDS(ControlSettings, ControlType, MouseSensitivity, SteeringWheelSensitivity, TiltSensitivity)
};

}  // namespace records
