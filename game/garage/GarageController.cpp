#include "game/garage/GarageController.h"

#include "engine/assets/Template.h"
#include "game/backend/CompanyLookups.h"
#include "game/backend/PF_Company.h"
#include "game/backend/PF_Profile.h"
#include "game/company/CompanyStatsView.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/Spawn.h"
#include "game/core/events/Time.h"
#include "game/core/events/UIInitialize.h"
#include "game/core/events/UIMenu.h"
#include "game/economy/PF_Content.h"
#include "game/economy/PF_Economy.h"
#include "game/garage/GarageDoor.h"
#include "game/garage/GarageKeepers.h"
#include "game/garage/NameSign.h"
#include "game/profile/Standing.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/vehicle/records/Pools.h"
#include "game/world/EnvironmentManagerGame.h"

namespace game {

namespace Events = Vant::Events;
namespace GamePlay = Events::GamePlay;

REGISTER_COMPONENT(GarageController);
REGISTER_COMPONENT(GarageUiController);
REGISTER_COMPONENT(GarageShowHideTrigger);
REGISTER_COMPONENT(GarageObjectKeeper);
REGISTER_COMPONENT(MainGarageButtonProperties);

namespace {

constexpr std::string_view GARAGE_LOCK_PREFAB_KEY = "GARAGE_LOCK_PREFAB";

bool HasCompany() { return PlayFabManager::Instance && GetPfProfile().IsCreated(); }

void ShowLogo(SpriteRenderer& sign, std::string_view itemId) {
    if (itemId.empty()) return;
    sign.LoadSprite(itemId);
    // Without its picture it would be a white square.
    sign.Start([&sign]() -> Routine {
        co_await Until([&sign] { return bool(sign.Sprite()); });
        sign.SetEnabled(true);
    });
}

}  // namespace

void GarageController::Enabled() {
    using Self = GarageController;
    Listen<&Self::CreateLogo>(Events::UIInitialize::UpdateCompanyLogo);
    Listen<&Self::CompanyLogoSelected>(Events::UIInitialize::CompanyLogoSelected);
    Listen(Events::Spawn::GameTruckSpawned, [this](const Shared<TruckPool>& spawned) { truck = spawned->MTC; });
    Listen(Events::Time::OnSunset, [this] { SetNight(true); });
    Listen(Events::Time::OnSunrise, [this] { SetNight(false); });
    Listen(GamePlay::GarageEntered, [this](bool entered, const Ref<GarageController>&) { LightInside(entered); });
    Listen(GamePlay::GarageEnteredTwoLight, [this](bool entered, const Ref<GarageController>&) {
        if (entered) LightInside(true);
    });
}

void GarageController::Started() {
    garageLight = garageLightPrefab->Owner().Copy(garageLightPosition.Get());
    garageLight->SetPose(garageLightPosition->Position(), garageLightPosition->Rotation());
    LightInside(true);

    const auto& environment = EnvironmentManagerGame::Instance;
    if (environment && environment->skyMain) SetNight(environment->skyMain->IsNight());
    CreateLogo();
}

void GarageController::SetCityType(CityType city) {
    cityType = city;
    if (city == PlayerDrive().CurrentCity && IsInDrive()) FrontDoorOpener();
    IsGarageMine() ? Destroy(_garageLock) : InstantiateGarageLockObject();
}

bool GarageController::IsGarageMine() const {
    return std::ranges::any_of(GetPfCompany().companyOfficeList,
                               [this](const auto& office) { return Company::CityOf(*office) == cityType; });
}

void GarageController::FrontDoorOpener() {
    for (const Ref<Object>& door : frontDoors) door->Get<GarageDoor>()->AskToOpen(GamePlay::garageDoorOC);
}

void GarageController::InstantiateGarageLockObject() {
    if (_garageLock) return;
    _garageLock = InstantiateNow(GARAGE_LOCK_PREFAB_KEY, {Owner().Position(), Owner().Rotation(), Owner().Child(0)});
}

void GarageController::SetNight(bool night) {
    isnight = night;
    CheckLights();
}

void GarageController::CheckLights() {
    for (const Ref<Object>& lamp : lightGroundTransform) lamp->SetActive(isnight);
    for (const Handle<Material>& material : GarageMaterialsForNight)
        if (material && material->ShaderName() == "StandardBuildings")
            material->SetColor("_EmissionColor", Color::Hex(isnight ? 0xFFFFFF : 0x000000));
}

void GarageController::LightInside(bool lit) {
    if (garageLight) garageLight->SetActive(lit);
}

void GarageController::CreateLogo() {
    if (!HasCompany()) return;
    const auto logo = FindInstance(GetPfCompany().companyLogoList, PlayerProfile().CompanyLogoId);
    if (logo) ShowSigns(logo->ItemId);
}

void GarageController::CompanyLogoSelected(const std::string& itemId) {
    ShowSigns(itemId);
    tutorialCompanyLogo->Owner().SetActive(true);
    ShowLogo(*tutorialCompanyLogo, itemId);
}

void GarageController::ShowSigns(std::string_view logoItemId) {
    for (const auto* signs : {&outsideCompanyLogo, &insideCompanyLogo})
        for (const Ref<SpriteRenderer>& sign : *signs) ShowLogo(*sign, logoItemId);
    for (const Ref<WorldText>& sign : insideCompanyName) NameSign::Write(*sign, PlayerProfile().CompanyName);
}

void GarageUiController::Enabled() {
    using Self = GarageUiController;
    Listen<&Self::UpdateCompanyStatUi>(GamePlay::GarageEntered);
    Listen<&Self::UpdateCompanyStatUi>(Events::UIMenu::ShowMyTrucksTowPopUpPanel);
    Listen(Events::UIInitialize::CompanyLogoSelected,
           [this](const std::string& id) { ShowLogo(*_companyLogoImg, id); });
}

void GarageUiController::Started() {
    if (PlayerProfile().ProfileState == ProfileState::Create) return Owner().SetActive(false);
    UpdateCompanyStatUi();
}

void GarageUiController::UpdateCompanyStatUi() {
    if (!HasCompany()) return;
    const CompanyStatsData stats = CompanyStatsView::GetCompanyStats();
    Texts& texts = Service<Texts>();
    NameSign::Write(*_companyNameText, stats.CompanyName);
    ShowLogo(*_companyLogoImg, stats.CompanyLogoName);
    _currentOfficeText->text = stats.CurrentGarageOffice;
    if (!stats.SelectedTruck.empty()) _currentTruckText->text = texts.Upper(texts.GetOrBlank(stats.SelectedTruck));
    _officeCountText->text = stats.OfficeCount;
    _companyValueText->text = stats.CompanyValue;

    _currentLevelText->text = Concat(PlayerLevel().level);
    _totalXpText->text = Concat(GetPfProfile().profileStatistics->Experience);
}

}  // namespace game
