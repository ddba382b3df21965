// Answers whether something waits for the player behind a button. It keeps nothing: every answer is read anew.
#pragma once

#include "game/core/Manager.h"

namespace game {

namespace RedDotKey {

inline constexpr std::string_view TalentPoint = "red_dot_main_menu_profile_talent_point_button_key";
inline constexpr std::string_view Company = "red_dot_main_menu_company_button_key";
inline constexpr std::string_view Mail = "red_dot_top_bar_mail_button_key";
inline constexpr std::string_view LuckyWheel = "red_dot_main_menu_lucky_wheel_key";
inline constexpr std::string_view DailyLogin = "red_dot_main_menu_daily_login_key";
inline constexpr std::string_view WatchToEarn = "red_dot_main_menu_watch_to_earn_key";
inline constexpr std::string_view TowService = "red_dot_gameplay_tow_service_key";  // never lit

}  // namespace RedDotKey

class RedDotUIManager final : public ManagerOf<RedDotUIManager> {
public:
    /// False for an unknown key.
    static bool GetRedDotStatus(std::string_view key);
};

/// Lets a dot swell and shrink, again and again.
class RedDotAnimation final : public Component {
    void Enabled() override { Start(Pulse()); }
    Routine Pulse();

    Ref<Object> dotImage;
    float scaleValue = 1.25f;
    float scaleDuration = 0.25f;  // seconds, for each half of a pulse
    float restartTime = 2.5f;     // seconds before each pulse
    FIELDS(RedDotAnimation, dotImage, scaleValue, scaleDuration, restartTime)
};

}  // namespace game
