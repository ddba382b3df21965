// The player's trucking company: what it owns, and the jobs on offer for its drivers.
#pragma once

#include "game/backend/PlayFabManager.h"
#include "records/calls/CompanyCalls.h"
#include "records/calls/Wire.h"

namespace game {

class PF_Company final : public BackendService {
public:
    void Init();

    /// `owned` is all that the player has.
    void Replace(const List<wire::ItemInstance>& owned);
    /// Takes the company's items from a list of any. Each driver is offered for an office.
    void MapInventory(const List<wire::ItemInstance>& inventoryList);
    void MapInventoryGranted(const List<wire::AdItem>& grantedItemList);

    // Each replaces the data of the item that the reply names, if that is known.
    void InventoryCompanyDriverDataResponse(const CompanyDriverDataResponse& response);
    void InventoryCompanyOfficeDataResponse(const CompanyOfficeDataResponse& response);
    void InventoryCompanyTruckDataResponse(const CompanyTruckDataResponse& response);
    void InventoryCompanyTruckChangeOfficeDataResponse(const CompanyTruckChangeOfficeDataResponse& response);

    /// For a driver who was won. One who is here already only gets the new data.
    void AddDriver(const String& itemId, const String& name, const CompanyDriverDataResponse& response);
    void AddOffice(const String& itemId, const String& name, const CompanyOfficeDataResponse& response);
    bool Holds(std::string_view instanceId) const;
    /// Whoever drives this truck no longer does, unless they work in the office where it now stands.
    void ReleaseDriverOf(std::string_view truckInstanceId, const String& newOfficeId);
    void MapQuickMission(const Shared<CompanyMission>& offers);

    const Shared<CompanyData> companyData = New<CompanyData>();
    std::vector<Shared<InventoryCompanyLogo>> companyLogoList;
    std::vector<Shared<InventoryCompanyTruck>> companyTruckList;
    std::vector<Shared<InventoryCompanyDriver>> companyDriverList;
    std::vector<Shared<InventoryCompanyOffice>> companyOfficeList;
    const Shared<CompanyMission> companyDriverMission = New<CompanyMission>();

private:
    Routine Load();
    void GetCompanyMission();
    void MapItem(const wire::ItemInstance& item);

    bool companyInfoReady = false;
    bool companyInventoryReady = false;
    bool companyMissionReady = false;
};

}  // namespace game
