// The keys of the areas and buildings that are put into the world.
#pragma once

namespace game::Spawn_Const {

inline constexpr char SCENE_SHOWROOM_SCENE_KEY[] = "ShowroomScene";

inline constexpr char PREFAB_DROP_KEY[] = "DropArea";
inline constexpr char PREFAB_TRIGGER_DROP_KEY[] = "TravelDeliveryArea";

inline constexpr char PREFAB_HITCHHIKER_KEY[] = "HitchhikerArea";
inline constexpr char PREFAB_FUEL_STATION_KEY[] = "FuelStationArea";
inline constexpr char PREFAB_FUEL_PUMP_KEY[] = "FuelPumpArea";
inline constexpr char PREFAB_FASTTRAVEL_KEY[] = "FastTravelArea";
inline constexpr char PREFAB_JOBTRAVEL_KEY[] = "JobTravelArea";

inline constexpr char PREFAB_GARAGE_DEFAULT_KEY[] = "Garage_LVL1";
inline constexpr char PREFAB_GARAGE_1_KEY[] = "Garage_LVL1";
inline constexpr char PREFAB_GARAGE_2_KEY[] = "Garage_LVL2";
inline constexpr char PREFAB_GARAGE_3_KEY[] = "Garage_LVL3";
inline constexpr char PREFAB_GARAGE_4_KEY[] = "Garage_LVL4";
inline constexpr char PREFAB_GARAGE_5_KEY[] = "Garage_LVL5";

}  // namespace game::Spawn_Const
