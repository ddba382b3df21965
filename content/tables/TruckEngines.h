// Which of the diesels of content/sounds/Engines.h each truck is heard with.
#pragma once

#include <string_view>

namespace content {

inline constexpr struct {
    std::string_view truck, diesel;
} TruckEngines[] = {
    {"truck_scania_r620_000", "veight"},
    {"truck_kenworth_t680_001", "longnose"},
    {"truck_hyundai_xcient_002", "nordic"},
    {"truck_hyundai_trago_003", "courier"},
    {"truck_hyundai_pavise_004", "courier"},
    {"truck_jmc_veyron_005", "courier"},
    {"truck_volvo_fm_006", "nordic"},
    {"truck_volvo_vnl_007", "nordic"},
    {"truck_yuan_cheng_m100_008", "nordic"},
    {"truck_mercedes_axor_classic_009", "veteran"},
    {"truck_mercedes_axor_formula_010", "veight"},
    {"truck_mercedes_actros_011", "nordic"},
    {"truck_caterpillar_ct680_012", "longnose"},
    {"truck_international_lonestar_013", "longnose"},
    {"truck_kenworth_t660_014", "longnose"},
    {"truck_chnttc_a7_015", "veteran"},
    {"truck_peterbilt_379_016", "longnose"},
    {"truck_vw_meteor_017", "veight"},
    {"truck_daf_xf_018", "nordic"},
    {"truck_iveco_hiway_019", "veight"},
    {"truck_renault_premium_020", "veteran"},
    {"truck_ford_f_max_021", "nordic"},
    {"truck_man_tgx_022", "nordic"},
};

constexpr std::string_view DieselOf(std::string_view truck) {
    for (const auto& row : TruckEngines)
        if (row.truck == truck) return row.diesel;
    return "nordic";
}

}  // namespace content
