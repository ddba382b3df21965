// The small pictures that the game asks for by a composed key: awards, talents, slots, prizes, shippers.
#include "content/bake/Recipe.h"
#include "content/catalogue/items/ItemRows.h"
#include "content/emblems/Pen.h"
#include "content/screens/Drawings.h"

namespace content {
namespace {

constexpr int Side = 192;
constexpr Vec2 Middle{24, 24};
constexpr const char* IconFile = "content/screens/icons.svg";

struct Emblem {
    const char* key;
    const char* symbol;
    const char* color = ink::Paper;
};

// clang-format off
// Achievements and talents.
constexpr Emblem Awards[] = {
    {"KingOfOnline", "wifi"}, {"ManOfAction", "work"}, {"Veteran", "schedule"}, {"DistanceMaster", "timeline"},
    {"ObsessedWithCriminal", "gavel"}, {"Modifier", "brush"}, {"MrMoneybags", "account_balance_wallet"},
    {"Clean", "local_car_wash"}, {"OilRich", "local_gas_station"}, {"Successful", "trending_up"},
    {"BlueCollar", "engineering"}, {"Showman", "ondemand_video"}, {"Explorer", "explore"},
    {"TruckDriver", "local_shipping"}, {"TrailerSpecialist", "rv_hookup"}, {"Boss", "groups"},
    {"ExperienceMaster", "school"}, {"TruckCollector", "collections_bookmark"}, {"BusinessMan", "business"},
    {"LuckyDriver", "casino"},
    {"RawMaterial", "terrain"}, {"HazardousMaterial", "warning"}, {"HeavyLift", "fitness_center"},
    {"ConstructionProduct", "construction"}, {"LuxuryTransportation", "star"}, {"MilitaryEquipment", "military_tech"},
};

constexpr Emblem Symbols[] = {
    {"character_XPBoost", "flash_on", ink::Amber}, {"character_CurrencyBoost", "trending_up", ink::Go},
    {"character_Lucky", "casino", ink::Amber}, {"character_EarnCash", "payments", ink::Go},
    {"character_EarnDiamond", "auto_awesome", ink::Sky}, {"character_EarnOnlineCoin", "toll", ink::Coin},
    {"character_PenaltyCover", "security", ink::Sky},
    {"BoostXP", "flash_on", ink::Amber}, {"BoostCurrency", "trending_up", ink::Go},
    {"BoostRepairKit", "build", ink::Amber}, {"BoostDriverDiscount", "local_offer", ink::Sky},
    {"paint_icon", "format_paint"}, {"accessory_icon", "toys"}, {"RM", "shopping_cart"},
};

// Here the symbol is one of the game's own icons.
constexpr Emblem OwnIcons[] = {
    {"rim_icon", "rim"}, {"bar_icon", "bull-bar"}, {"horn_icon", "horn"}, {"vinyl_icon", "vinyl"},
    {"window_tint_icon", "tint"}, {"BarBull", "bull-bar"}, {"bodyKitIcon", "body-kit"}, {"YellowLight", "beacon"},
    {"daily_login_CM", "cash"}, {"daily_login_DM", "diamond"}, {"daily_login_TC", "truck-coin"},
    {"cash_100", "cash"}, {"cash_200", "cash"}, {"cash_400", "cash"}, {"diamond_1", "diamond"},
};

constexpr Emblem Shippers[] = {
    {"Aegun", "anchor", "#7a2e24"}, {"AgzoNobel", "eco", "#2f6b45"}, {"Amsteel", "layers", "#3e5566"},
    {"DZM", "widgets", "#b5541c"}, {"GrandVisyon", "wb_sunny", "#4f2d73"}, {"Heyneken", "waves", "#1f5c8c"},
    {"IGN", "terrain", "#0e7c86"}, {"Jumboi", "inventory_2", "#5e1e3c"}, {"Koyote", "nights_stay", "#6b3a1e"},
    {"TAMIOL", "grain", "#33403a"},
};
// clang-format on

ImageData Award(const Emblem& award) {
    constexpr const char* Hexagon = "M24 1.5l19.5 11.25v22.5L24 46.5 4.5 35.25v-22.5z";
    return Drawing(Side, Side, 48,
                   "<linearGradient id='lit' x2='0' y2='1'><stop stop-color='#ffd07a'/>"
                   "<stop offset='1' stop-color='#ffab24'/></linearGradient>" +
                       Area(Hexagon, "url(#lit)") + Stroke(Hexagon, "#b96a00", 1.2f) +
                       Symbol(award.symbol, Middle, 23, ink::AmberInk));
}

ImageData PrizeTile(std::string_view color) {
    return Drawing(
        96, 144, 48,
        Concat("<radialGradient id='glow' cy='.4' r='.6'><stop stop-color='", color,
               "' stop-opacity='.4'/><stop offset='1' stop-color='", color, "' stop-opacity='0'/></radialGradient>",
               Block({0, 0}, {48, 72}, "#1a2a2e", 4), Block({0, 0}, {48, 72}, "url(#glow)", 4)));
}

ImageData ShipperLogo(const Emblem& shipper) {
    return Drawing(384, 96, 192,
                   Block({0, 0}, {192, 48}, shipper.color, 8) + Symbol(shipper.symbol, Middle, 30, ink::Paper) +
                       Lettering(shipper.key, {114, 24}, 25, ink::Paper));
}

// Slips of paper, spread evenly but in no rows.
ImageData Confetti() {
    constexpr const char* Colors[] = {ink::Amber, ink::Go, ink::Sky, ink::Paper, ink::Coin};
    std::string slips;
    for (int slip = 0; slip < 120; slip++) {
        const Vec2 at = 3.f + 94.f * glm::fract(Vec2(0.7549f, 0.5698f) * float(slip));
        slips += Concat("<g transform='translate(", at.x, " ", at.y, ") rotate(", slip * slip * 37 % 360, ")'>",
                        Block({-1, -0.5f}, {1.2f + float(slip % 3) * 0.6f, 1}, Colors[slip % 5], 0.2f), "</g>");
    }
    return Drawing(512, 512, 100, slips);
}

void BakeOwnIcons(Baking& baking) {
    const IconSet set = DrawIcons(baking.ReadSource(IconFile), IconFile, Side);
    for (const Emblem& emblem : OwnIcons) {
        const auto icon = std::ranges::find(set.icons, emblem.symbol, &IconPicture::name);
        if (icon == set.icons.end()) throw InputError(IconFile, " lacks ", emblem.symbol);
        baking.Add(emblem.key, PictureOf(*icon));
    }
}

// An offer's tiles show what they hold under a picture of its name.
void BakeOfferNames(Baking& baking) {
    std::set<std::string> offered;
    for (const ItemRow& offer : ItemRowsOfClass("SpecialOffer"))
        for (const std::string& id : offer.Words("items")) offered.insert(id);
    for (const ItemRow& item : ItemRows())
        if (offered.contains(item["id"]))
            baking.Add(item["id"] + "_name", Drawing(384, 96, 192, Lettering(item["name"], {96, 24}, 30, ink::Paper)));
}

void BakeEmblems(Baking& baking) {
    for (const Emblem& award : Awards) baking.Add(Concat(award.key, "_active"), Award(award));
    for (const Emblem& emblem : Symbols)
        baking.Add(emblem.key, Drawing(Side, Side, 48, Symbol(emblem.symbol, Middle, 44, emblem.color)));
    for (const Emblem& shipper : Shippers) baking.Add(shipper.key, ShipperLogo(shipper));
    for (const auto& [code, color] : {std::pair("CM", ink::Go), {"DM", ink::Sky}, {"TC", ink::Coin}})
        baking.Add(Concat("daily_login_", code, "_background"), PrizeTile(color));
    baking.Add("confetti", Confetti());
    BakeOwnIcons(baking);
    BakeOfferNames(baking);
}

std::vector<std::string> EmblemSources() {
    std::vector<std::string> sources = ItemSources();
    sources.insert(sources.end(), {"content/emblems/Emblems.cpp", IconFile});
    return WithPenSources(std::move(sources));
}

RECIPE({.pack = "emblems", .sources = EmblemSources(), .bake = BakeEmblems});

}  // namespace
}  // namespace content
