/*
 * Diagnoses a failed write from the free disk space, and carries the finding through a transport
 * error as its message text.
 */
#include "records/calls/SaveTrouble.h"

namespace records {

SaveTrouble WhyNotWritable(std::filesystem::path folder) {
    constexpr uintmax_t EnoughBytes = 1 << 20;
    // A folder not yet created has no space figure, so the nearest existing ancestor is asked
    // instead.
    std::error_code error;
    while (!std::filesystem::exists(folder, error) && folder.has_relative_path()) folder = folder.parent_path();
    const std::filesystem::space_info space = std::filesystem::space(folder, error);
    // If the space can't be read, the answer is CannotSave.
    return !error && space.available < EnoughBytes ? SaveTrouble::NoRoom : SaveTrouble::CannotSave;
}

wire::TransportError AsError(SaveTrouble trouble) {
    return {503, "Service Unavailable", "Unavailable", NameOf(trouble)};
}

SaveTrouble TroubleIn(const wire::TransportError& error) {
    if (error.Code != "Unavailable") return SaveTrouble::None;
    return ParseEnum<SaveTrouble>(error.Message).value_or(SaveTrouble::None);
}

}  // namespace records
