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

}  // namespace game::GameConst
