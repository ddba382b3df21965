// A garage of the company in the world, and its doors. The triggers that tell who is inside lie below it.
#pragma once

#include "engine/render/Light.h"
#include "engine/render/effects/WorldSprites.h"
#include "game/records/Record.h"

namespace game {

class GarageController final : public Component {
public:
    NESTED_ENUM(LevelGarage, Level1, Level2, Level3, Level4, Level5);

    std::vector<Ref<Object>> characterSpawnPointList, truckSpawnPointList;
    Ref<Light> garageLightPrefab;  // the inner light is a copy of it
    Ref<Object> garageLightPosition;
    std::vector<Ref<Object>> frontDoors;            // each with a GarageDoor
    std::vector<Ref<Object>> lightGroundTransform;  // lamps for the night
    LevelGarage _levelGarage = LevelGarage::Level1;
    std::vector<Ref<WorldText>> insideCompanyName;
    std::vector<Ref<SpriteRenderer>> insideCompanyLogo, outsideCompanyLogo;  // disabled until they have a picture
    Ref<SpriteRenderer> tutorialCompanyLogo;
    std::vector<Handle<Material>> GarageMaterialsForNight;
    FIELDS(GarageController, characterSpawnPointList, truckSpawnPointList, garageLightPrefab, garageLightPosition,
           frontDoors, lightGroundTransform, _levelGarage, insideCompanyName, insideCompanyLogo, outsideCompanyLogo,
           tutorialCompanyLogo, GarageMaterialsForNight)
};

/// Those of the smallest garage slide; the others lift and fold.
class GarageDoor final : public Component {
public:
    bool left = false;
    GarageController::LevelGarage garageLevel = GarageController::LevelGarage::Level1;
    std::vector<Vec3> konum;  // the path of its lifting, in its parent
    float duration = 2;       // seconds
    float rotation = 72;      // degrees about x, when it is open
    FIELDS(GarageDoor, left, garageLevel, konum, duration, rotation)
};

/// The board with the company's figures.
class GarageUiController final : public Component {
public:
    Ref<WorldText> _companyNameText, _companyValueText, _currentOfficeText, _officeCountText, _currentTruckText;
    Ref<WorldText> _totalXpText, _currentLevelText;
    Ref<SpriteRenderer> _companyLogoImg;  // disabled until it has a picture
    FIELDS(GarageUiController, _companyNameText, _companyValueText, _currentOfficeText, _officeCountText,
           _currentTruckText, _totalXpText, _currentLevelText, _companyLogoImg)
};

}  // namespace game
