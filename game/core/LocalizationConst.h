// Keys of texts that the error pop-ups go by. A constant does not always spell its key; the texts stand in
// content/texts. New code writes the key itself where it picks the text, so that one search finds both.
#pragma once

namespace game::LocalizationConst {

// Headers and descriptions of the error and confirmation pop-ups.
namespace Error {
inline constexpr char MISSING_LINE_ERROR_HEADER_KEY[] = "missingline_error_header";
inline constexpr char MISSING_LINE_NICKNAME_ERROR_DESCRIPTION_KEY[] = "missingline_nickname_error_description";
inline constexpr char MISSING_LINE_COMPANY_NAME_ERROR_DESCRIPTION_KEY[] = "missingline_company_name_error_description";
inline constexpr char INSUFFICIENT_SKILLPOINTS_ERROR_HEADER_KEY[] = "insufficient_skillpoints_error_header";
inline constexpr char INSUFFICIENT_SKILLPOINTS_ERROR_DESCRIPTION_KEY[] = "insufficient_skillpoints_error_description";
inline constexpr char ACHIEVEMENTS_POPUP_HEADER_KEY[] = "achievements_popup_header";
inline constexpr char ACHIEVEMENTS_POPUP_DESCRIPTION_KEY[] = "achievements_popup_description";
inline constexpr char INSUFFICIENT_TRUCKPASS_ERROR_HEADER_KEY[] = "insufficient_truckpass_error_header";
inline constexpr char INSUFFICIENT_TRUCKPASS_ERROR_DESCRIPTION_KEY[] = "insufficient_truckpass_error_description";
inline constexpr char INVALID_OPERATION_ERROR_HEADER_KEY[] = "invalid_operation_error_header";
inline constexpr char INVALID_OPERATION_ERROR_DESCRIPTION_KEY[] = "invalid_operation_error_description";
inline constexpr char INSUFFICIENT_BALANCE_ERROR_HEADER_KEY[] = "insufficient_balance_error_header";
inline constexpr char INSUFFICIENT_BALANCE_BUY_TRUCKPASS_ERROR_DESCRIPTION_KEY[] =
    "insufficient_balance_buy_truckpass_error_description";
inline constexpr char INSUFFICIENT_BALANCE_ENHANCE_TIER_ERROR_DESCRIPTION_KEY[] =
    "insufficient_balance_enhance_tier_error_description";
inline constexpr char INSUFFICIENT_BALANCE_ENHANCE_VIP_ERROR_DESCRIPTION_KEY[] =
    "insufficient_balance_enhance_vip_error_description";
inline constexpr char INSUFFICIENT_VIP_LEVEL_ERROR_HEADER_KEY[] = "insufficient_vip_level_error_header";
inline constexpr char INSUFFICIENT_VIP_LEVEL_ERROR_DESCRIPTION_KEY[] = "insufficient_vip_level_error_description";
inline constexpr char UPGRADE_TRUCK_ERROR_DESCRIPTION_KEY[] = "upgrade_truck_error_description";
inline constexpr char SELECTED_CUSTOMIZE_ITEM_ERROR_DESCRIPTION_KEY[] = "selected_customize_item_error_description";
inline constexpr char BUY_OFFICE_ERROR_DESCRIPTION_KEY[] = "buy_office_error_description";
inline constexpr char UPGRADE_OFFICE_ERROR_DESCRIPTION_KEY[] = "upgrade_office_error_description";
inline constexpr char INSUFFICIENT_BALANCE_SELECTED_DRIVER_ERROR_DESCRIPTION_KEY[] =
    "insufficient_balance_selected_driver_error_description";
inline constexpr char UPGRADE_DRIVER_ERROR_DESCRIPTION_KEY[] = "upgrade_driver_error_description";
inline constexpr char REQUIREMENT_ERROR_HEADER_KEY[] = "requirement_error_header";
inline constexpr char TRUCK_FOR_CAREER_ERROR_DESCRIPTION_KEY[] = "truck_for_career_error_description";
inline constexpr char DRIVER_OFFICE_LEVEL_ERROR_HEADER_KEY[] = "driver_office_level_header_key";
inline constexpr char DRIVER_OFFICE_LEVEL_ERROR_DESCRIPTION_KEY[] = "driver_office_level_description_key";
inline constexpr char COMPANY_TRUCK_OFFICE_LEVEL_ERROR_HEADER_KEY[] = "company_truck_set_office_level_header_key";
inline constexpr char COMPANY_TRUCK_OFFICE_LEVEL_ERROR_DESCRIPTION_KEY[] =
    "company_truck_set_office_level_description_key";
inline constexpr char COMPLETE_ROOM_SETTINGS_ERROR_DESCRIPTION_KEY[] = "complete_room_settings_error_description";
inline constexpr char ANNOUNCE_READY_ERROR_DESCRIPTION_KEY[] = "announce_ready_error_description";
inline constexpr char INCORRECT_PASSWORD_ERROR_HEADER_KEY[] = "incorrect_password_error_header";
inline constexpr char ROOM_PASSWORD_ERROR_DESCRIPTION_KEY[] = "room_password_error_description";
inline constexpr char CAUTION_ERROR_HEADER_KEY[] = "caution_error_header";
inline constexpr char CAUTION_FOR_READY_ERROR_DESCRIPTION_KEY[] = "caution_for_ready_error_description";
inline constexpr char INSUFFICIENT_CASH_TRUCK_FOR_YOURSELF_ERROR_DESCRIPTION_KEY[] =
    "insufficient_cash_truck_for_yourself_error_description";
inline constexpr char INSUFFICIENT_DIAMOND_TRUCK_FOR_YOURSELF_ERROR_DESCRIPTION_KEY[] =
    "insufficient_diamond_truck_for_yourself_error_description";
inline constexpr char INSUFFICIENT_ONLINE_CURRENCY_TRUCK_FOR_YOURSELF_ERROR_DESCRIPTION_KEY[] =
    "insufficient_online_currency_truck_for_yourself_error_description";
inline constexpr char INSUFFICIENT_CASH_TRUCK_FOR_DRIVERS_ERROR_DESCRIPTION_KEY[] =
    "insufficient_cash_truck_for_drivers_error_description";
inline constexpr char INSUFFICIENT_DIAMOND_TRUCK_FOR_DRIVERS_ERROR_DESCRIPTION_KEY[] =
    "insufficient_diamond_truck_for_drivers_error_description";
inline constexpr char INSUFFICIENT_ONLINE_CURRENCY_TRUCK_FOR_DRIVERS_ERROR_DESCRIPTION_KEY[] =
    "insufficient_online_currency_truck_for_drivers_error_description";
inline constexpr char INVALID_ERROR_HEADER_KEY[] = "invalid_error_header";
inline constexpr char INVALID_ADD_FRIEND_ERROR_DESCRIPTION_KEY[] = "invalid_add_friend_error_description";
inline constexpr char INCORRECT_CODE_ERROR_HEADER_KEY[] = "incorrectcode_error_header";
inline constexpr char REFERANCE_CODE_ERROR_DESCRIPTION_KEY[] = "reference_code_error_description";
inline constexpr char INSUFFICIENT_CASH_SELECTED_ITEM_ERROR_DESCRIPTION_KEY[] =
    "insufficient_cash_selected_item_error_description";
inline constexpr char INSUFFICIENT_DIAMOND_SELECTED_ITEM_ERROR_DESCRIPTION_KEY[] =
    "insufficient_diamond_selected_item_error_description";
inline constexpr char INSUFFICIENT_ONLINE_CURRENCY_SELECTED_ITEM_ERROR_DESCRIPTION_KEY[] =
    "insufficient_online_currency_selected_item_error_description";
inline constexpr char TRUCK_FOR_DRIVERS_ERROR_DESCRIPTION_KEY[] = "truck_for_drivers_error_description";
inline constexpr char TRUCK_FOR_YOURSELF_ERROR_DESCRIPTION_KEY[] = "truck_for_yourself_error_description";
inline constexpr char ASSIGN_DRIVER_OFFICE_SELECT_TRUCK_ERROR_DESCRIPTION_KEY[] =
    "assign_driver_office_select_truck_error_description";
inline constexpr char ASSIGN_DRIVER_OFFICE_FULL_ERROR_DESCRIPTION_KEY[] = "assign_driver_office_full_error_description";
inline constexpr char ASSIGN_TRUCK_OFFICE_FULL_ERROR_DESCRIPTION_KEY[] = "assign_truck_office_full_error_description";
inline constexpr char MUST_BE_SELECT_TRUCK_HEADER_KEY[] = "must_be_select_truck_header_key";
inline constexpr char MUST_BE_SELECT_TRUCK_DESCRIPTION_KEY[] = "must_be_select_truck_description_key";
inline constexpr char MUST_BE_SELECT_MISSION_HEADER_KEY[] = "must_be_select_mission_header_key";
inline constexpr char MUST_BE_SELECT_MISSION_DESCRIPTION_KEY[] = "must_be_select_mission_header_key";
inline constexpr char MASTER_LEFT_ROOM_ON_LOBBY_HEADER_KEY[] = "master_left_room_on_lobby_header_key";
inline constexpr char MASTER_LEFT_ROOM_ON_LOBBY_DESCRIPTION_KEY[] = "master_left_room_on_lobby_description_key";
inline constexpr char BACK_TO_GAME_HEADER_KEY[] = "back_to_game_header_key";
inline constexpr char BACK_TO_GAME_DESCRIPTION_KEY[] = "back_to_game_description_key";
inline constexpr char ROOM_FULL_HEADER_KEY[] = "room_full_header_key";
inline constexpr char ROOM_FULL_DESCRIPTION_KEY[] = "room_full_description_key";
inline constexpr char WRONG_PASSWORD_HEADER_KEY[] = "wrong_password_header_key";
inline constexpr char WRONG_PASSWORD_DESCRIPTION_KEY[] = "wrong_password_description_key";
inline constexpr char SEND_JOB_NOT_ASSIGNED_OFFICE_AND_TRUCK_HEADER_KEY[] =
    "send_job_not_assigned_office_and_truck_header_key";
inline constexpr char SEND_JOB_NOT_ASSIGNED_OFFICE_AND_TRUCK_DESCRIPTION_KEY[] =
    "send_job_not_assigned_office_and_truck_description_key";
inline constexpr char SEND_JOB_NOT_ASSIGNED_OFFICE_HEADER_KEY[] = "send_job_not_assigned_office_header_key";
inline constexpr char SEND_JOB_NOT_ASSIGNED_OFFICE_DESCRIPTION_KEY[] = "send_job_not_assigned_office_description_key";
inline constexpr char SEND_JOB_NOT_ASSIGNED_TRUCK_HEADER_KEY[] = "send_job_not_assigned_truck_header_key";
inline constexpr char SEND_JOB_NOT_ASSIGNED_TRUCK_DESCRIPTION_KEY[] = "send_job_not_assigned_truck_description_key";
inline constexpr char SOMETHING_WENT_WRONG_HEADER_KEY[] = "something_went_wrong_header_key";
inline constexpr char SOMETHING_WENT_WRONG_DESCRIPTION_KEY[] = "something_went_wrong_description_key";
}  // namespace Error

// Reserved: nobody reads these. Where the game shows such a text, it writes the key out.

namespace Error {
inline constexpr char AFK_ERROR_HEADER_KEY[] = "afk_error_header";
inline constexpr char REMOVED_FROM_ROOM_ERROR_DESCRIPTION_KEY[] = "removed_from_room_error_description";
inline constexpr char TRUCK_ON_THE_MISSION_ERROR_DESCRIPTION_KEY[] = "truck_onthe_mission_error_description";
inline constexpr char PREVIOUS_TALENT_LEVEL_ERROR_DESCRIPTION_KEY[] = "previous_talent_level_error_description";
}  // namespace Error

// Labels used in several places.
namespace General {
inline constexpr char CLASS_KEY[] = "class_key";
inline constexpr char BOOST_KEY[] = "boost_key";
inline constexpr char DAY_KEY[] = "day_key";
}  // namespace General

// The pop-up behind a screen's info button.
namespace Info {
inline constexpr char COMPANY_MYTRUCKS_INFO_HEADER_KEY[] = "company_mytrucks_info_header";
inline constexpr char COMPANY_MYTRUCKS_INFO_DESCRIPTION_KEY[] = "company_mytrucks_info_description";
inline constexpr char COMPANY_OFFICES_INFO_HEADER_KEY[] = "company_offices_info_header";
inline constexpr char COMPANY_OFFICES_INFO_DESCRIPTION_KEY[] = "company_offices_info_description";
inline constexpr char COMPANY_TRUCKS_INFO_HEADER_KEY[] = "company_trucks_info_header";
inline constexpr char COMPANY_TRUCKS_INFO_DESCRIPTION_KEY[] = "company_trucks_info_description";
inline constexpr char COMPANY_DRIVER_INFO_HEADER_KEY[] = "company_driver_info_header";
inline constexpr char COMPANY_DRIVER_INFO_DESCRIPTION_KEY[] = "company_driver_info_description";
inline constexpr char PROFILE_TALENT_INFO_HEADER_KEY[] = "profile_talent_info_header";
inline constexpr char PROFILE_TALENT_INFO_DESCRIPTION_KEY[] = "profile_talent_info_description";
inline constexpr char PROFILE_ACHIEVEMENT_INFO_HEADER_KEY[] = "profile_achievement_info_header";
inline constexpr char PROFILE_ACHIEVEMENT_INFO_DESCRIPTION_KEY[] = "profile_achievement_info_description";
inline constexpr char VIP_INFO_HEADER_KEY[] = "vip_info_header";
inline constexpr char VIP_INFO_DESCRIPTION_KEY[] = "vip_info_description";
inline constexpr char COMPANY_UPGRADE_INFO_HEADER_KEY[] = "company_upgrade_info_header";
inline constexpr char COMPANY_UPGRADE_INFO_DESCRIPTION_KEY[] = "company_upgrade_info_description";
}  // namespace Info

// The consent pop-ups.
namespace Legal {
inline constexpr char LEGAL_GDPR_TITLE_KEY[] = "gdpr_title_key";
inline constexpr char LEGAL_GDPR_MESSAGE_KEY[] = "gdpr_message_key";
}  // namespace Legal

// A message of the inbox stores keys, not texts.
namespace News {
inline constexpr char NEWS_TRAFFIC_VIOLATION_TITLE_KEY[] = "news_traffic_violation_title";
inline constexpr char NEWS_TRAFFIC_VIOLATION_RED_LIGHT_MESSAGE_KEY[] = "news_traffic_violation_red_light_message";
inline constexpr char NEWS_TRAFFIC_VIOLATION_SPEED_LIMIT_MESSAGE_KEY[] = "news_traffic_violation_speed_limit_message";
inline constexpr char NEWS_TRAFFIC_VIOLATION_ACCIDENT_MESSAGE_KEY[] = "news_traffic_violation_accident_message";
inline constexpr char NEWS_TRAFFIC_VIOLATION_SENDER_KEY[] = "news_traffic_violation_sender";
inline constexpr char NEWS_CANCELED_MISSION_TITLE_KEY[] = "news_canceled_mission_title";
inline constexpr char NEWS_CANCELED_MISSION_MESSAGE_KEY[] = "news_canceled_mission_message";
inline constexpr char NEWS_CANCELED_MISSION_SENDER_KEY[] = "news_canceled_mission_sender";
inline constexpr char NEWS_OFFICE_TAX_TITLE_KEY[] = "news_office_tax_title";
inline constexpr char NEWS_OFFICE_TAX_MESSAGE_KEY[] = "news_office_tax_message";
inline constexpr char NEWS_OFFICE_TAX_SENDER_KEY[] = "news_office_tax_sender";
inline constexpr char NEWS_IDLE_MISSION_TITLE_KEY[] = "news_idle_mission_title";
inline constexpr char NEWS_IDLE_MISSION_MESSAGE_KEY[] = "news_idle_mission_message";
inline constexpr char NEWS_IDLE_MISSION_SENDER_KEY[] = "news_idle_mission_sender";
inline constexpr char NEWS_PURCHASE_TRUCK_TITLE_KEY[] = "news_purchase_truck_title";
inline constexpr char NEWS_PURCHASE_TRUCK_MESSAGE_KEY[] = "news_purchase_truck_message";
inline constexpr char NEWS_PURCHASE_TRUCK_SENDER_KEY[] = "news_purchase_truck_sender";
inline constexpr char NEWS_TRUCK_PASS_TITLE_KEY[] = "news_truckpass_title";
inline constexpr char NEWS_TRUCK_PASS_MESSAGE_KEY[] = "news_truckpass_message";
inline constexpr char NEWS_TRUCK_PASS_SENDER_KEY[] = "news_truckpass_sender";
}  // namespace News

// Push notifications.
namespace Notification {
inline constexpr char NOTIFICATION_DRIVER_COMPLATE_MISSION_TITLE[] = "notification_driver_complete_mission_title";
inline constexpr char NOTIFICATION_DRIVER_COMPLATE_MISSION_BODY[] = "notification_driver_complete_mission_body";
}  // namespace Notification

// The fine shown while driving.
namespace Penalty {
inline constexpr char PENALTY_CRASH_KEY[] = "upper_penalty_panel_crash";
inline constexpr char PENALTY_SLEEPLESS_KEY[] = "upper_penalty_panel_sleepless";
inline constexpr char PENALTY_HUNGER_KEY[] = "upper_penalty_panel_hunger";
inline constexpr char PENALTY_TOILET_KEY[] = "upper_penalty_panel_toilet";
inline constexpr char VIOLATION_SPEED_KEY[] = "violation_panel_speed";
inline constexpr char VIOLATION_REDLIGHT_KEY[] = "violation_panel_redlight";
}  // namespace Penalty

// The loading screen shows one of these.
namespace Tip {
inline constexpr char TIP_WATCH_AD_KEY[] = "tip_watch_ad";
inline constexpr char TIP_DAILY_LOGIN_REWARD_KEY[] = "tip_daily_login_reward";
inline constexpr char TIP_ONLINE_WITH_FRIENDS_KEY[] = "tip_online_with_friends";
inline constexpr char TIP_TRY_FAST_TRAVEL_KEY[] = "tip_try_fast_travel";
inline constexpr char TIP_FINE_CANCEL_MISSION_KEY[] = "tip_fine_cancel_mission";
inline constexpr char TIP_BIG_REWARD_TRUCKPASS_KEY[] = "tip_big_reward_truckpass";
inline constexpr char TIP_VIP_LEVEL_SPECIAL_REWARD_KEY[] = "tip_vip_level_special_reward";
inline constexpr char TIP_IMPROVE_TALENT_KEY[] = "tip_improve_talent";
inline constexpr char TIP_ASSIGN_DRIVER_OFFICE_KEY[] = "tip_assign_driver_office";
inline constexpr char TIP_UPGRADE_DRIVERS_KEY[] = "tip_upgrade_drivers";
inline constexpr char TIP_STARY_TUNED_KEY[] = "tip_stay_tuned";
inline constexpr char TIP_CUSTOMIZATION_STYLE_KEY[] = "tip_customization_style";
}  // namespace Tip

// The tutorial's panels.
namespace Tutorial {
inline constexpr char TUTORIAL_WELCOME_TITLE_KEY[] = "tutorial_welcome_title";
inline constexpr char TUTORIAL_WELCOME_DESCRIPTION_KEY[] = "tutorial_welcome_description";
inline constexpr char TUTORIAL_CREATE_USER_DESCRIPTION_KEY[] = "tutorial_create_user_description";
inline constexpr char TUTORIAL_USER_CREATED_TITLE_KEY[] = "tutorial_user_created_title";
inline constexpr char TUTORIAL_USER_CREATED_DESCRIPTION_KEY[] = "tutorial_user_created_description";
inline constexpr char TUTORIAL_SELECT_CITY_DESCRIPTION_KEY[] = "tutorial_select_city_description";
inline constexpr char TUTORIAL_GARAGE_TAKEN_TITLE_KEY[] = "tutorial_garage_taken_title";
inline constexpr char TUTORIAL_GARAGE_TAKEN_DESCRIPTION_KEY[] = "tutorial_garage_taken_description";
inline constexpr char TUTORIAL_SELECT_MISSION_DESCRIPTION_KEY[] = "tutorial_select_mission_description";
inline constexpr char TUTORIAL_SELECT_QUICK_MISSION_DESCRIPTION_KEY[] = "tutorial_select_quick_mission_description";
inline constexpr char TUTORIAL_SELECT_MISSION_FROM_LIST_DESCRIPTION_KEY[] =
    "tutorial_select_mission_from_list_description";
inline constexpr char TUTORIAL_START_MISSION_DESCRIPTION_KEY[] = "tutorial_start_mission_description";
inline constexpr char TUTORIAL_PROFILE_SETTINGS_DESCRIPTION_KEY[] = "tutorial_profile_settings_description";
inline constexpr char TUTORIAL_OPEN_TALENT_PAGE_DESCRIPTION_KEY[] = "tutorial_open_talent_page_description";
inline constexpr char TUTORIAL_UPGRADE_TALENT_DESCRIPTION_KEY[] = "tutorial_upgrade_talent_description";
inline constexpr char TUTORIAL_BACK_MAIN_MENU_DESCRIPTION_KEY[] = "tutorial_back_main_menu_description";
inline constexpr char TUTORIAL_SHOWROOM_DESCRIPTION_KEY[] = "tutorial_showroom_description";
inline constexpr char TUTORIAL_SELECT_FIRST_TRUCK_DESCRIPTION_KEY[] = "tutorial_select_first_truck_description";
inline constexpr char TUTORIAL_BUY_TRUCK_DESCRIPTION_KEY[] = "tutorial_buy_truck_description";
inline constexpr char TUTORIAL_PURCHASED_TITLE_KEY[] = "tutorial_purchased_title";
inline constexpr char TUTORIAL_PURCHASED_DESCRIPTION_KEY[] = "tutorial_purchased_description";
inline constexpr char TUTORIAL_GAMEPLAY_CONTROL_PAD_DESCRIPTION_KEY[] = "tutorial_gameplay_control_pad_description";
inline constexpr char TUTORIAL_GAMEPLAY_JOYSTICK_DESCRIPTION_KEY[] = "tutorial_gameplay_joystick_description";
inline constexpr char TUTORIAL_GAMEPLAY_ENGINE_START_DESCRIPTION_KEY[] = "tutorial_gameplay_engine_start_description";
inline constexpr char TUTORIAL_GAMEPLAY_HORN_DESCRIPTION_KEY[] = "tutorial_gameplay_horn_description";
inline constexpr char TUTORIAL_GAMEPLAY_SELECTOR_DESCRIPTION_KEY[] = "tutorial_gameplay_selector_description";
inline constexpr char TUTORIAL_GAMEPLAY_GET_OFF_TRUCK_DESCRIPTION_KEY[] = "tutorial_gameplay_get_off_truck_description";
inline constexpr char TUTORIAL_GAMEPLAY_TAP_TO_CLOSE_DESCRIPTION_KEY[] = "tutorial_gameplay_tap_close_description";
inline constexpr char TUTORIAL_GAMEPLAY_BRAKE_DESCRIPTION_KEY[] = "tutorial_gameplay_brake_description";
inline constexpr char TUTORIAL_GAMEPLAY_GAS_DESCRIPTION_KEY[] = "tutorial_gameplay_gas_description";
inline constexpr char TUTORIAL_GAMEPLAY_CRUISE_CONTROL_DESCRIPTION_KEY[] =
    "tutorial_gameplay_cruise_control_description";
inline constexpr char TUTORIAL_GAMEPLAY_GEAR_BOX_DESCRIPTION_KEY[] = "tutorial_gameplay_gear_box_description";
inline constexpr char TUTORIAL_GAMEPLAY_REARVIEW_MIRROR_DESCRIPTION_KEY[] =
    "tutorial_gameplay_rearview_mirror_description";
inline constexpr char TUTORIAL_GAMEPLAY_NAVIGATION_TRAILER_DESCRIPTION_KEY[] =
    "tutorial_gameplay_navigation_trailer_description";
inline constexpr char TUTORIAL_GAMEPLAY_USE_REARVIEW_MIRROR_DESCRIPTION_KEY[] =
    "tutorial_gameplay_use_rearview_mirror_description";
inline constexpr char TUTORIAL_GAMEPLAY_NAVIGATION_ROUTE_DESCRIPTION_KEY[] =
    "tutorial_gameplay_navigation_route_description";
inline constexpr char TUTORIAL_GAMEPLAY_MISSION_COMPLETED_DESCRIPTION_KEY[] =
    "tutorial_gameplay_mission_completed_description";
inline constexpr char TUTORIAL_DAILY_LOGIN_DESCRIPTION_KEY[] = "tutorial_daily_login_description";
}  // namespace Tutorial

}  // namespace game::LocalizationConst
