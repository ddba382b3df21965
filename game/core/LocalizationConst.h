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

}  // namespace game::LocalizationConst
