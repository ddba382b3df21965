// The part list of a truck: what the rest of the game needs to find on it. Models name their parts like these fields.
#pragma once

#include "engine/object/Curve.h"
#include "engine/render/Light.h"
#include "records/Record.h"

namespace game {

class CameraProperties;
class TrailerTruck;

/// The parts that come with the visible model, and are exchanged with it.
struct TruckVisibleParts {
    Handle<Material> bodyMaterial;
    Ref<Object> bodyKit, MainBody, tempCarLOD;
    Ref<Object> highInterior, lowInterior, steeringWheel, highIntSteeringWheel, lowIntSteeringWheel;
    Ref<Object> speedArrow, rpmArrow;
    Ref<Object> LWindow, RWindow, SunWisor, frontRainWindow, leftRainWindow, rightRainWindow, bugWindow;
    Ref<Object> brakeIndicator, dippedBeamIndicator, engineWarningIndicator, fuelIndicator, hazardIndicator;
    Ref<Object> highBeamIndicator, wiperIndicator, leftSignalIndicator, rightSignalIndicator;
    Ref<Light> insideRGBLight;
    Ref<Object> neon, cameraPosition;
    std::vector<Ref<Object>> wipers, wipersAnimatedPoint, wiperWater;
    Handle<Texture> dirtTexture;
    Ref<Object> midPolyHead;
    bool started = false;
    FIELDS(TruckVisibleParts, bodyMaterial, bodyKit, MainBody, tempCarLOD, highInterior, lowInterior, steeringWheel,
           highIntSteeringWheel, lowIntSteeringWheel, speedArrow, rpmArrow, LWindow, RWindow, SunWisor, frontRainWindow,
           leftRainWindow, rightRainWindow, bugWindow, brakeIndicator, dippedBeamIndicator, engineWarningIndicator,
           fuelIndicator, hazardIndicator, highBeamIndicator, wiperIndicator, leftSignalIndicator, rightSignalIndicator,
           insideRGBLight, neon, cameraPosition, wipers, wipersAnimatedPoint, wiperWater, dirtTexture, midPolyHead,
           started)
};

class TruckMidPolyProperties final : public Component, public TruckVisibleParts {
public:
    float blurValue = 0;
    float waterValue = 0;
    MORE_FIELDS(TruckMidPolyProperties, TruckVisibleParts, blurValue, waterValue)

private:
    void Started() override;
};

class TruckProperties final : public Component, public TruckVisibleParts {
public:
    /// Takes every part that the visible model has.
    void TakeParts(const TruckMidPolyProperties& model);

    std::string truckID;
    float stockHandling = 0.82f;  // how fast the steering moves ...
    Curve curveHandlingSpeed;     // ... divided by this, over km/h
    float rpmArrowMultiplier = 1;
    float SusSoundLimit = 0.005f;    // how far the chassis nods before its springs are heard
    float assistantRayDistance = 2;  // seconds of driving that the assistant looks ahead
    float tpsHeightOffset = 0, tpsDistanceOffset = 0, tpsHeightTrailerOffset = 0, tpsDistanceTrailerOffset = 0;
    float tpsAsideTrailerOffset = 0;

    Ref<Object> jointTrailer, frontTransform, backReference, enterPoint, carFuelTransform;
    Ref<Object> driverTransform, hitchhikingTransform;
    Ref<Object> leftCamera, rightCamera;  // of the mirrors
    Ref<Object> insideCameraTransform, LeftBackCameraTransform, RightBackCameraTransform;
    Ref<Object> accWindowPoint, accConsolePoint, accLeftWindowPoint, accWindshieldPoint, accFanPoint, accEmojiPoint;
    Ref<Object> barBullPoint, fuelPointForMenu, onMissionPointForMenu;
    Ref<Object> nameCanvas, playerNameText;
    Ref<Object> lowPolyHead;
    Ref<Object> suspensionSoundPefab, truckGoingAudioSource;
    Handle<Texture> lowMainTexture;
    MORE_FIELDS(TruckProperties, TruckVisibleParts, truckID, stockHandling, curveHandlingSpeed, rpmArrowMultiplier,
                SusSoundLimit, assistantRayDistance, tpsHeightOffset, tpsDistanceOffset, tpsHeightTrailerOffset,
                tpsDistanceTrailerOffset, jointTrailer, frontTransform, backReference, enterPoint, carFuelTransform,
                driverTransform, hitchhikingTransform, leftCamera, rightCamera, insideCameraTransform,
                LeftBackCameraTransform, RightBackCameraTransform, accWindowPoint, accConsolePoint, accLeftWindowPoint,
                accWindshieldPoint, accFanPoint, accEmojiPoint, barBullPoint, fuelPointForMenu, onMissionPointForMenu,
                nameCanvas, playerNameText, lowPolyHead, suspensionSoundPefab, truckGoingAudioSource, lowMainTexture)

    Ref<CameraProperties> cameraPrp;
    Ref<TrailerTruck> connectedTrailer;
    Ref<Light> lightInterior, todLight;

private:
    void Started() override;
    void Frame() override;
    void AddInteriorLight();
};

/// The scales of the bars on a truck's sheet. They are not clamped.
namespace TruckPropertiesHelper {

inline constexpr float maxFuel = 3000, maxTorque = 15000, maxComfort = 200;

constexpr float FuelBarNormalizeCalculator(float litres) { return (litres - 100) / maxFuel; }
constexpr float TorqueBarNormalizeCalculator(float torque) { return (torque - 5000) / maxTorque; }
constexpr float ComfortBarNormalizeCalculator(float comfort) { return comfort / maxComfort; }

}  // namespace TruckPropertiesHelper

}  // namespace game
