#include "game/ui/Figures.h"

#include "engine/assets/Texts.h"
#include "game/core/GameConst.h"
#include "game/ui/UIManager.h"

namespace game {
namespace {

int InUnit(float kilometres, SpeedUnit unit) {
    return RoundHalfAway(unit == SpeedUnit::MPH ? kilometres * GameConst::KM_TO_MILE : kilometres);
}

}  // namespace

std::string Figures::Amount(int64_t amount) { return Service<Texts>().numbers.Grouped(amount); }

std::string Figures::Price(const VantCurrency& price, std::string_view purchaseItemId) {
    if (price.CurrencyCode != CurrencyCode::RM) return Amount(price.Amount);
    const StoreProduct* product = UIManager::Instance ? UIManager::Instance->FindProduct(purchaseItemId) : nullptr;
    if (!product) return "";
    if (Service<Kits>().store->IsStandIn()) return Service<Texts>().GetOrBlank("demo_price");
    return RealMoney(product->price, product->isoCode);
}

std::string Figures::RealMoney(double amount, std::string_view isoCode) {
    return Concat(Service<Texts>().numbers.Fixed(amount, 2), " ", isoCode);
}

std::string_view Figures::SymbolOf(CurrencyCode currency) {
    switch (currency) {
        case CurrencyCode::CM: return "cash";
        case CurrencyCode::DM: return "diamond";
        case CurrencyCode::TC: return "truck-coin";
        default: return {};
    }
}

std::string Figures::Distance(float kilometres, SpeedUnit unit) {
    return Amount(InUnit(kilometres, unit)) + (unit == SpeedUnit::MPH ? " MI" : " KM");
}

std::string Figures::FineDistance(float kilometres, SpeedUnit unit) {
    const bool inMiles = unit == SpeedUnit::MPH;
    return Service<Texts>().numbers.Fixed(inMiles ? kilometres * GameConst::KM_TO_MILE : kilometres, 1) +
           (inMiles ? " MI" : " KM");
}

std::string Figures::Speed(float kilometresAnHour, SpeedUnit unit) {
    return Concat(InUnit(kilometresAnHour, unit), " ", NameOf(unit));
}

std::string Figures::TimeLeft(std::chrono::milliseconds left) {
    const int64_t seconds = std::chrono::ceil<std::chrono::seconds>(left).count();
    const int64_t hours = seconds / 3600;
    const int64_t minutes = seconds / 60 % 60;
    if (seconds <= 0) return {};
    if (seconds < 60) return Concat(seconds, "s");
    if (hours == 0) return Concat(minutes, "m");
    return minutes == 0 ? Concat(hours, "h") : Concat(hours, "h ", minutes, "m");
}

}  // namespace game
