#include "server/rules/Company.h"

#include "records/rules/CompanyRules.h"
#include "server/rules/Earnings.h"
#include "server/rules/Grants.h"
#include "server/rules/Offers.h"
#include "server/rules/Trucks.h"

namespace server {

using namespace std::chrono;

namespace {

using DriverData = InventoryCompanyDriverData;
using TruckData = InventoryCompanyTruckData;

Owned& OwnDriver(Call& call, const String& id) { return call.player.Own(id, ItemClass::CompanyDriver); }
Owned& OwnOffice(Call& call, const String& id) { return call.player.Own(id, ItemClass::CompanyOffice); }
Owned& OwnTruck(Call& call, const String& id) { return call.player.Own(id, ItemClass::CompanyTruck); }

DriverData AtHome(const Owned& driver) {
    auto data = driver.As<DriverData>();
    Require(!IsOnAJob(data), Why::State);
    return data;
}

Owned* DriverOf(Player& player, const Owned& truck) {
    return FindIf(player.Items(), [&](const Owned& item) {
        return item.itemClass == ItemClass::CompanyDriver && item.As<DriverData>().TruckInstanceId == truck.Id();
    });
}

template <class Data>
std::vector<Owned*> ItemsIn(const Owned& office, Player& player, ItemClass itemClass) {
    std::vector<Owned*> items = player.Items(itemClass);
    std::erase_if(items, [&](const Owned* item) { return item->As<Data>().OfficeInstanceId != office.Id(); });
    return items;
}

template <class Data>
void RequireRoom(Player& player, const Owned& office, const Owned& newcomer) {
    const std::vector<Owned*> there = ItemsIn<Data>(office, player, newcomer.itemClass);
    const size_t others = there.size() - size_t(std::ranges::count(there, &newcomer));
    Require(HasRoom(office.As<InventoryCompanyOfficeData>(), others), Why::Full);
}

void TakeTruckFrom(Owned& driver) {
    DriverData data = AtHome(driver);
    data.TruckInstanceId = "";
    driver.Keep(data);
}

/// The only free truck of an office belongs to the only driver there who has none: there is nothing to choose. One of
/// them has just come, for the answer tells of nobody else.
void GiveOnlyTruck(Player& player, const Owned& office, const Owned& newcomer) {
    std::vector<Owned*> trucks = ItemsIn<TruckData>(office, player, ItemClass::CompanyTruck);
    std::erase_if(trucks, [&](const Owned* truck) { return DriverOf(player, *truck); });
    std::vector<Owned*> drivers = ItemsIn<DriverData>(office, player, ItemClass::CompanyDriver);
    std::erase_if(drivers, [](const Owned* one) { return HasTruck(one->As<DriverData>()); });
    if (trucks.size() != 1 || drivers.size() != 1) return;
    if (trucks.front() != &newcomer && drivers.front() != &newcomer) return;
    auto data = drivers.front()->As<DriverData>();
    data.TruckInstanceId = trucks.front()->Id();
    drivers.front()->Keep(data);
}

/// Without an office, the truck stands nowhere. It stays with its driver only where that one works.
void Park(Call& call, Owned& truck, const Owned* office) {
    const std::string officeId = office ? office->Id() : "";
    if (office) {
        const RegionType region = call.content.CityOfOffice(office->ItemId()).region;
        RequireRoom<TruckData>(call.player, *office, truck);
        Require(call.content.ModelOfCompanyTruck(truck.ItemId()).IsAllowedIn(region), Why::Region);
    }
    if (Owned* driver = DriverOf(call.player, truck); driver && AtHome(*driver).OfficeInstanceId != officeId)
        TakeTruckFrom(*driver);
    auto data = truck.As<TruckData>();
    data.OfficeInstanceId = officeId;
    truck.Keep(data);
    if (office) GiveOnlyTruck(call.player, *office, truck);
}

const CompanyDriverData& ClassOf(const Call& call, const Owned& driver) {
    const auto type = call.content.GoodsOf(driver.ItemId()).Data<EconomyCompanyDriverData>().CompanyDriverClassType;
    return Found(RuleOfClass(call.Title().CompanyDriverRule, type));
}

float BonusOf(const Call& call, const Owned& driver, DriverBonusType type) {
    return BonusAt(ClassOf(call, driver), driver.As<DriverData>().DriverLevel, type);
}

VantCurrency Discounted(Call& call, const VantCurrency& price) {
    const std::vector<Owned*> vouchers = call.player.Items(ItemClass::BoostDriverDiscount);
    if (vouchers.empty() || !TakesVoucher(price)) return price;
    const auto voucher = call.content.GoodsOf(vouchers[0]->ItemId()).Data<EconomyBoostDriverDiscountData>();
    UseOnce(call.player, *vouchers[0]);
    return WithVoucher(price, voucher);
}

MissionCompletedDataResponse JobPay(const Call& call, const Owned& driver, const TruckData& truck,
                                    const MissionData& job) {
    MissionCompletedDataResponse pay = JobResult(call, job);
    const float bonus = BonusOf(call, driver, DriverBonusType::CompleteBonus);
    for (const auto& base : pay.defaultCurrencyList)
        AddTo(pay.characterCurrencyList, base->CurrencyCode, JobBonus(int(base->Amount), bonus, truck));
    AddTo(pay.boostCurrencyList, CurrencyCode::TC, int(BonusOf(call, driver, DriverBonusType::TruckCoinBonus)));
    pay.CharacterExperience = ShareOf(pay.DefaultExperience, BonusOf(call, driver, DriverBonusType::ExpBonus));
    return pay;
}

void PayJob(Call& call, Owned& driver) {
    const auto onRoad = driver.As<DriverData>();
    Require(IsBack(onRoad, call.now), Why::Time);
    MissionCompletedDataResponse pay = Found(driver->marks.jobPay);
    PayOut(call, pay);

    DriverData back;
    back.DriverLevel = onRoad.DriverLevel;
    back.TruckInstanceId = onRoad.TruckInstanceId;
    back.OfficeInstanceId = onRoad.OfficeInstanceId;
    back.DriverStatus = DriverStatus::FREE;
    back.TotalDistance = onRoad.TotalDistance + int(pay.DistanceMeter / 1000);
    driver.Keep(back);
    driver.Edit().marks.jobPay = Share(pay);
}

CompanyDriverDataResponse KeepAndReply(const Call& call, Owned& driver, const DriverData& data) {
    driver.Keep(data);
    return DriverReply(call, driver);
}

CompanyTruckDataResponse CompanyTruckReply(const Owned& truck) { return {{truck.Id()}, Share(truck.As<TruckData>())}; }

}  // namespace

CompanyDriverDataResponse DriverReply(const Call& call, const Owned& driver) {
    return {call.ReplyAbout<AzureResponse>(driver.Id()), Share(driver.As<DriverData>())};
}

CompanyOfficeDataResponse OfficeReply(const Call& call, const Owned& office) {
    return {call.ReplyAbout<AzureResponse>(office.Id()), Share(office.As<InventoryCompanyOfficeData>())};
}

CompanyDriverDataResponse OnDriverPurchased(Call& call, const CompanyDriverDataDefaultRequest& request) {
    return DriverReply(call, OwnDriver(call, request.ItemInstanceId));
}

CompanyDriverDataResponse RaiseDriverToTop(Call& call, const CompanyDriverDataMaxRequest& request) {
    Owned& driver = OwnDriver(call, request.ItemInstanceId);
    Require(driver->marks.fromAd, Why::State);
    auto data = driver.As<DriverData>();
    data.DriverLevel = ClassOf(call, driver).MaxLevel;
    return KeepAndReply(call, driver, data);
}

CompanyDriverDataResponse ChangeDriverOffice(Call& call, const CompanyDriverChangeOfficeDataRequest& request) {
    Owned& driver = OwnDriver(call, request.ItemInstanceId);
    const Owned& office = OwnOffice(call, request.CompanyOfficeInstanceId);
    DriverData data = AtHome(driver);
    RequireRoom<DriverData>(call.player, office, driver);
    data.OfficeInstanceId = office.Id();
    const Owned* truck = call.player.Find(data.TruckInstanceId, ItemClass::CompanyTruck);
    if (!truck || truck->As<TruckData>().OfficeInstanceId != office.Id()) data.TruckInstanceId = "";
    driver.Keep(data);
    GiveOnlyTruck(call.player, office, driver);
    return DriverReply(call, driver);
}

CompanyDriverDataResponse ChangeDriverTruck(Call& call, const CompanyDriverChangeTruckDataRequest& request) {
    Owned& driver = OwnDriver(call, request.ItemInstanceId);
    DriverData data = AtHome(driver);
    if (!request.CompanyTruckInstanceId.IsNullOrEmpty()) {
        const Owned& truck = OwnTruck(call, request.CompanyTruckInstanceId);
        const Owned* present = DriverOf(call.player, truck);
        Require(
            !data.OfficeInstanceId.IsNullOrEmpty() && truck.As<TruckData>().OfficeInstanceId == data.OfficeInstanceId,
            Why::State);
        Require(!present || present == &driver, Why::State);
    }
    data.TruckInstanceId = request.CompanyTruckInstanceId.Str();
    return KeepAndReply(call, driver, data);
}

CompanyDriverDataResponse UpgradeDriver(Call& call, const CompanyDriverUpgradeLevelDataRequest& request) {
    Owned& driver = OwnDriver(call, request.ItemInstanceId);
    if (!IsFirstTap(call, "driver", driver)) return DriverReply(call, driver);
    const CompanyDriverData& rule = ClassOf(call, driver);
    auto data = driver.As<DriverData>();
    const auto price = PriceOfLevel(rule.upgradePriceList, ++data.DriverLevel, rule.MaxLevel);
    Require(price.has_value(), Why::Limit);
    call.player.Pay(Discounted(call, *price));
    return KeepAndReply(call, driver, data);
}

CompanyDriverDataResponse SendDriverOnJob(Call& call, const CompanyDriverSendJobDataRequest& request) {
    Owned& driver = OwnDriver(call, request.ItemInstanceId);
    DriverData data = AtHome(driver);
    const Owned& office = Found(call.player.Find(data.OfficeInstanceId, ItemClass::CompanyOffice), Why::State);
    const auto truck =
        Found(call.player.Find(data.TruckInstanceId, ItemClass::CompanyTruck), Why::State).As<TruckData>();
    Require(request.FromCity == call.content.CityOfOffice(office.ItemId()).city, Why::Unknown);
    const MissionData job = Found(FindOffer(call.player, MissionType::CompanyMission, [&](const MissionData& offer) {
        return offer.TrailerItemId == request.TrailerItemId && offer.FromCity == request.FromCity &&
               offer.TargetCity == request.TargetCity;
    }));
    SpendOffer(call.player, job.MissionId);

    data.DriverStatus = DriverStatus::ROAD;
    data.MissionFromCity = job.FromCity;
    data.MissionTargetCity = job.TargetCity;
    data.MissionTrailer = job.TrailerItemId;
    data.MissionStartDate = ToJson(VantTimeData::From(call.now));
    const float speedBonus = BonusOf(call, driver, DriverBonusType::SpeedBonus);
    data.MissionEndDate = ToJson(VantTimeData::From(call.now + JobDuration(job.DistanceMeter, speedBonus, truck)));
    driver.Edit().marks.jobPay = Share(JobPay(call, driver, truck, job));
    return KeepAndReply(call, driver, data);
}

CompanyDriverClaimRewardDataResponse ClaimJob(Call& call, const CompanyDriverClaimRewardDataRequest& request) {
    Owned& driver = OwnDriver(call, request.ItemInstanceId);
    if (IsOnAJob(driver.As<DriverData>())) PayJob(call, driver);
    // The slip of a job that is paid already goes again to a player who missed it.
    return {{driver.Id()}, Share(Found(driver->marks.jobPay, Why::State)), Share(driver.As<DriverData>())};
}

CompanyDriverDataResponse FireDriver(Call& call, const CompanyDriverFireDataRequest& request) {
    const Owned& driver = OwnDriver(call, request.ItemInstanceId);
    const CompanyDriverDataResponse reply{{driver.Id()}, Share(AtHome(driver))};
    call.player.Remove(driver);
    return reply;
}

CompanyOfficeDataResponse OnOfficePurchased(Call& call, const CompanyOfficeDataDefaultRequest& request) {
    return OfficeReply(call, OwnOffice(call, request.ItemInstanceId));
}

CompanyOfficeDataResponse UpgradeOffice(Call& call, const CompanyOfficeUpgradeLevelDataRequest& request) {
    Owned& office = OwnOffice(call, request.ItemInstanceId);
    if (!IsFirstTap(call, "office", office)) return OfficeReply(call, office);
    const CompanyOfficeRule& rule = call.Title().CompanyOfficeRule;
    auto data = office.As<InventoryCompanyOfficeData>();
    const auto price = PriceOfLevel(rule.UpgradeCompanyOfficeList, ++data.OfficeLevel, rule.MaxCompanyOffice);
    Require(price.has_value(), Why::Limit);
    call.player.Pay(*price);
    office.Keep(data);
    return OfficeReply(call, office);
}

CompanyOfficeAssignTruckDataResponse AssignTruck(Call& call, const CompanyOfficeAssignTruckDataRequest& request) {
    Park(call, OwnTruck(call, request.TruckInstanceId), &OwnOffice(call, request.OfficeInstanceId));
    return {request.TruckInstanceId, request.OfficeInstanceId};
}

CompanyOfficeAssignTruckDataResponse UnassignTruck(Call& call, const CompanyOfficeAssignTruckDataRequest& request) {
    Park(call, OwnTruck(call, request.TruckInstanceId), nullptr);
    return {request.TruckInstanceId, ""};
}

CompanyTruckDataResponse OnCompanyTruckPurchased(Call& call, const CompanyTruckDataDefaultRequest& request) {
    return CompanyTruckReply(OwnTruck(call, request.ItemInstanceId));
}

CompanyTruckDataResponse UpgradeCompanyTruck(Call& call, const OwnedItemRequest& request, UpgradeType part) {
    Owned& truck = OwnTruck(call, request.ItemInstanceId);
    auto data = truck.As<TruckData>();
    BuyNextLevel(call, truck, data, part,
                 PriceOfCompanyTruckLevel(call.Title().TruckUpgradeRule, part, data.Level(part) + 1));
    truck.Keep(data);
    return CompanyTruckReply(truck);
}

CompanyTruckChangeOfficeDataResponse ChangeTruckOffice(Call& call,
                                                       const CompanyTrucksChangeOfficeDataRequest& request) {
    Owned& truck = OwnTruck(call, request.ItemInstanceId);
    Owned* driver = DriverOf(call.player, truck);
    if (!request.DriverInstanceId.IsNullOrEmpty())
        Require(&OwnDriver(call, request.DriverInstanceId) == driver, Why::State);
    if (driver) TakeTruckFrom(*driver);
    Park(call, truck, &OwnOffice(call, request.OfficeInstanceId));
    return {{truck.Id()}, driver ? driver->Id() : "", Share(truck.As<TruckData>())};
}

}  // namespace server
