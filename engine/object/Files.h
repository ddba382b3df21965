// Whole files, read and written.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// Whenever the process dies, the file holds the old bytes or the new ones. Only its owner may read it. Makes the
/// folder if need be, and logs a failure.
bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes);

}  // namespace engine
