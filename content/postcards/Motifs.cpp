#include "content/postcards/Motifs.h"

#include <algorithm>

#include "engine/object/Log.h"

namespace content::world {
namespace {

using enum Foreground;
using enum Background;
using enum Hour;

// clang-format off
constexpr Motif Motifs[] = {
    {"Berlin", Square, Golden},            {"Paris", Park, Golden},               {"London", Water, Morning},
    {"Amsterdam", Water, Noon},            {"Istanbul", Water, Sunset, Hills},    {"Rome", Park, Golden},
    {"NewYork", Water, Noon},              {"Toronto", Water, Dusk},              {"Dubai", Water, Golden},
    {"Bern", Square, Morning, Peaks},      {"Zurich", Water, Noon, Peaks},        {"Moscow", Snow, Morning},
    {"Bucharest", Park, Noon},             {"Belgrade", Park, Golden, Hills},     {"Kyiv", Park, Noon},
    {"Prague", Square, Dusk, Hills},       {"Budapest", Water, Dusk, Hills},      {"Odessa", Park, Morning},
    {"Venice", Water, Golden},             {"Minsk", Snow, Noon},                 {"Warsaw", Park, Sunset},
    {"Florence", Square, Golden, Hills},   {"Milano", Square, Noon},              {"Brussels", Square, Dusk},
    {"Calais", Park, Morning},             {"Dover", Water, Noon, Hills},         {"Rotterdam", Water, Morning},
    {"Lyon", Water, Golden, Hills},        {"Madrid", Square, Noon},              {"Strasbourg", Water, Morning},
    {"Adana", Water, Noon},                {"AddisAbaba", Park, Morning, Hills},  {"Amman", Sand, Golden, Hills},
    {"Ankara", Square, Morning},           {"Ashgabat", Park, Noon, Peaks},       {"Asmara", Square, Noon, Hills},
    {"Baghdad", Water, Dusk},              {"Beirut", Water, Morning, Peaks},     {"Bolu", Snow, Morning, Peaks},
    {"Cairo", Sand, Golden},               {"Doha", Water, Dusk},                 {"Islamabad", Park, Morning, Hills},
    {"Kabul", Sand, Noon, Peaks},          {"Khartoum", Water, Sunset},           {"KuwaitCity", Water, Noon},
    {"Manama", Water, Golden},             {"Mecca", Square, Dusk, Hills},        {"Nevsehir", Sand, Morning, Hills},
    {"Riyadh", Sand, Dusk},                {"Tehran", Park, Noon, Peaks},         {"TelAviv", Water, Noon},
    {"Sivas", Snow, Golden, Hills},        {"Malatya", Park, Golden, Peaks},      {"KahramanMaras", Park, Noon, Peaks},
    {"Hatay", Square, Golden, Hills},      {"AbuSimbel", Water, Morning, Hills},  {"Minya", Sand, Sunset},
    {"Atlanta", Park, Golden},             {"Boston", Water, Golden},             {"Charlotte", Park, Dusk},
    {"FlinFlon", Snow, Sunset, Hills},     {"Miami", Water, Sunset},              {"Montreal", Park, Morning, Hills},
    {"Orlando", Water, Dusk},              {"Ottawa", Park, Noon},                {"QuebecCity", Snow, Dusk},
    {"Regina", Park, Golden},              {"StLouis", Water, Golden},            {"ThunderBay", Water, Morning, Hills},
    {"Washington", Park, Noon},            {"Winnipeg", Snow, Noon},              {"Trois", Park, Golden, Hills},
    {"Rivieres", Water, Noon},             {"Dryden", Water, Golden, Hills},
};
// clang-format on

}  // namespace

const Motif& MotifOf(std::string_view city) {
    const Motif* motif = std::ranges::find(Motifs, city, &Motif::city);
    if (motif == std::end(Motifs)) throw engine::InputError("there is no motif for the picture of ", city);
    return *motif;
}

}  // namespace content::world
