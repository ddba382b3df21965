// The player's company: offices, the trucks that stand in them, and drivers who go on jobs in real time.
#pragma once

#include "records/calls/CompanyCalls.h"
#include "server/rules/Call.h"

namespace server {

CompanyDriverDataResponse DriverReply(const Call& call, const Owned& driver);
CompanyOfficeDataResponse OfficeReply(const Call& call, const Owned& office);

CompanyDriverDataResponse OnDriverPurchased(Call& call, const CompanyDriverDataDefaultRequest& request);
CompanyDriverDataResponse RaiseDriverToTop(Call& call, const CompanyDriverDataMaxRequest& request);
CompanyDriverDataResponse ChangeDriverOffice(Call& call, const CompanyDriverChangeOfficeDataRequest& request);
CompanyDriverDataResponse ChangeDriverTruck(Call& call, const CompanyDriverChangeTruckDataRequest& request);
CompanyDriverDataResponse UpgradeDriver(Call& call, const CompanyDriverUpgradeLevelDataRequest& request);
CompanyDriverDataResponse SendDriverOnJob(Call& call, const CompanyDriverSendJobDataRequest& request);
CompanyDriverClaimRewardDataResponse ClaimJob(Call& call, const CompanyDriverClaimRewardDataRequest& request);
CompanyDriverDataResponse FireDriver(Call& call, const CompanyDriverFireDataRequest& request);

CompanyOfficeDataResponse OnOfficePurchased(Call& call, const CompanyOfficeDataDefaultRequest& request);
CompanyOfficeDataResponse UpgradeOffice(Call& call, const CompanyOfficeUpgradeLevelDataRequest& request);
CompanyOfficeAssignTruckDataResponse AssignTruck(Call& call, const CompanyOfficeAssignTruckDataRequest& request);
CompanyOfficeAssignTruckDataResponse UnassignTruck(Call& call, const CompanyOfficeAssignTruckDataRequest& request);

CompanyTruckDataResponse OnCompanyTruckPurchased(Call& call, const CompanyTruckDataDefaultRequest& request);
CompanyTruckDataResponse UpgradeCompanyTruck(Call& call, const OwnedItemRequest& request, UpgradeType part);
CompanyTruckChangeOfficeDataResponse ChangeTruckOffice(Call& call, const CompanyTrucksChangeOfficeDataRequest& request);

}  // namespace server
