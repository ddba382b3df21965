// Constants that several folders read. A new one that only one folder needs stands in that folder.
#pragma once

namespace game::GameConst {

// Preferences of the log-in. The tokens are kept in protected storage.
inline constexpr char AUTO_LOGIN_TYPE_KEY[] = "AutoLoginType";
inline constexpr char LOGIN_FACEBOOK_TOKEN_KEY[] = "FacebookAccessToken";
inline constexpr char LOGIN_GOOGLE_TOKEN_KEY[] = "GoogleToken";
inline constexpr char LOGIN_GUEST_TOKEN_KEY[] = "GuestToken";

// An id at an outside service. Those that belong to one deployment stand in Deployment.h.
inline constexpr char MEDIATION_IS_APP_ID_ANDROID[] = "TRUCK-Android";

// Units
inline constexpr float KM_TO_MILE = 0.62f;
inline constexpr float MILE_TO_KM = 1.61f;

// Properties of materials
inline constexpr char SHADER_MAIN_COLOR_KEY[] = "_Color";
inline constexpr char SHADER_SMOOTHNESS_KEY[] = "_Glossiness";
inline constexpr char SHADER_REFLECTION_SMOOTHNESS_KEY[] = "_ReflectionGlossiness";
inline constexpr char SHADER_WINDOW_COLOR_KEY[] = "_WindowColor";
inline constexpr char SHADER_DETAIL_TEXTURE_KEY[] = "_DetailTexture";
inline constexpr char SHADER_MAIN_TEXTURE_KEY[] = "_MainTex";
inline constexpr char SHADER_METALLIC_COLOR_KEY[] = "_Metallic";

// A pool, speed limits in km/h, and the first truck when the tutorial is skipped
inline constexpr int POOL_CUSTOMIZATION_MAKS_COUNT = 5;
inline constexpr int MIN_SPEED_LIMIT = 50;
inline constexpr int MAX_SPEED_LIMIT = 120;
inline constexpr char TUTORIAL_EUROPE_TRUCK_ITEMID[] = "truck_hyundai_trago_003";
inline constexpr char TUTORIAL_AMERICA_TRUCK_ITEMID[] = "truck_caterpillar_ct680_012";

// Reserved: nobody reads these.
inline constexpr char LOGIN_APPLE_TOKEN_KEY[] = "AppleIdentityToken";
inline constexpr char GAME_ANALYTICS_iOS[] = "";
inline constexpr char GAME_ANALYTICS_ANDROID[] = "";
inline constexpr char MEDIATION_IS_APP_ID_IOS[] = "TRUCK_iOS";

// Colours of drivers' and characters' classes, of currencies, rows and choices
inline constexpr char CLASS_C_COLOR_CODE[] = "#6D6D6D";
inline constexpr char CLASS_B_COLOR_CODE[] = "#446A83";
inline constexpr char CLASS_A_COLOR_CODE[] = "#4A3E68";
inline constexpr char CLASS_S_COLOR_CODE[] = "#DE9832";
inline constexpr char CLASS_SP_COLOR_CODE[] = "#D73E36";
inline constexpr char CLASS_COMMON_COLOR_CODE[] = "#6D6D6D";
inline constexpr char CLASS_RARE_COLOR_CODE[] = "#446A83";
inline constexpr char CLASS_EPIC_COLOR_CODE[] = "#4A3E68";
inline constexpr char CLASS_LEGENDARY_COLOR_CODE[] = "#DE9832";
inline constexpr char CLASS_EXCLUSIVE_COLOR_CODE[] = "#D73E36";
inline constexpr char CLASS_HEROIC_COLOR_CODE[] = "#477747";
inline constexpr char CLASS_VIP_COLOR_CODE[] = "#000000";
inline constexpr char CURRENCY_CASH_COLOR[] = "#B1FFAD";
inline constexpr char CURRENCY_DIAMOND_COLOR[] = "#B4D2FF";
inline constexpr char CURRENCY_TRUCK_COIN_COLOR[] = "#FFD75C";
inline constexpr char PREFAB_BACKGROUND_COLOR_BLACK_CODE[] = "#1C1C1C";
inline constexpr char PREFAB_BACKGROUND_COLOR_GREY_CODE[] = "#2C2D2C";
inline constexpr char CLASS_YELLOW_COLOR_CODE[] = "#E3AA3D";
inline constexpr char CLASS_PURPLE_COLOR_CODE[] = "#7363C0";

// Properties of materials
inline constexpr char SHADER_MAIN_OVERLAY_COLOR_KEY[] = "_OverlayColor";
inline constexpr char SHADER_TRANSPARENCY_KEY[] = "_WindowTransparency";
inline constexpr char SHADER_DIRT_OPACITY_KEY[] = "_Dirtmapopacity";
inline constexpr char SHADER_TINT_COLOR_KEY[] = "_TintColor";
inline constexpr char SHADER_BLUR_KEY[] = "_Blur";
inline constexpr char SHADER_DISTORT_KEY[] = "_Distort";
inline constexpr char SHADER_CUBEMAP_KEY[] = "_Cubemap";
inline constexpr char SHADER_SMOOTHNESS_COLOR_KEY[] = "_Smoothness";
inline constexpr char SHADER_DETAIL_MASK_KEY[] = "_DetailMask";
inline constexpr char SHADER_WINDOW_COLOR_MID_KEY[] = "_Color";
inline constexpr float SHADER_SMOOTHNESS_SOLID_VALUE = 0.5f;
inline constexpr float SHADER_SMOOTHNESS_MATTE_VALUE = 0.0f;
inline constexpr float SHADER_SMOOTHNESS_METALLIC_VALUE = 1.0f;

// Pools
inline constexpr char PREFAB_AUDIO_SOURCE_KEY[] = "AudioSource";
inline constexpr int POOL_MAKS_COUNT = 5;

}  // namespace game::GameConst
