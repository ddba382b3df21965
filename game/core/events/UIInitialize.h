// Events: start-up screens, gates, log-in and profile creation.
#pragma once

#include "game/core/Registry.h"

namespace records {
enum class CityType;
enum class CountryType;
}  // namespace records

namespace engine {
class Object;
struct PackReport;
}  // namespace engine

namespace game::Vant::Events::UIInitialize {

EVENT(LoginWithFacebook);
EVENT(LoginWithApple);
EVENT(LoginWithGoogle);
EVENT(LoginWithGuest);
EVENT(LoginWithAppleForLink);
EVENT(LoginWithGoogleForLink);
EVENT(AppleLoginAutoCompleteOwnerName, std::string, std::string);  // firstName, familyName
EVENT(ShowPrivacyPanel);
EVENT(ShowAgeLimitPanel);
EVENT(ShowAppVersionForcePanel);
EVENT(ShowAppVersionOptionalPanel);
EVENT(UpdateAppVersion);
EVENT(ContinueAppVersion);
EVENT(ShowMaintenancePanel, bool);
EVENT(ShowLoginPanel);
EVENT(ShowCreateProfilePanel);
EVENT(ShowCharacterSelectionPanel);
EVENT(ShowTruckSelectionPanel);
EVENT(ShowCompanyLogoSelectionPanel);
EVENT(ShowCreateProfileSelectionPanel);
EVENT(ShowCreateProfileSelectionBasePanel);
EVENT(ShowFirstGarageMapPanel);
EVENT(ShowCountrySelectionPanel);
EVENT(ShowCitySelectionPanel, CountryType);
EVENT(CreateProfile);
EVENT(PrivacyPanelAgree);
EVENT(ShowErrorCreateProfileName);
EVENT(ShowErrorCreateProfileCompanyName);
EVENT(SelectFirstGarage, CityType);
EVENT(SelectFastTravel, CityType, Ref<Object>);
EVENT(CharacterSelected, std::string);    // itemId
EVENT(CompanyLogoSelected, std::string);  // itemId
EVENT(TruckSelected, std::string);
EVENT(CountrySelected, CountryType);
EVENT(CitySelected, CityType);
EVENT(UpdateCompanyLogo);
EVENT(UpdateCompanyStatUI);
EVENT(ShowDownloadPanel);
EVENT(CloseDownloadPanel);
EVENT(UpdateDownloadProgressBar, PackReport);

}  // namespace game::Vant::Events::UIInitialize
