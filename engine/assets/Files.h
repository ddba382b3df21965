// Whole files, read and written in one piece. Failures are InputErrors that name the file.
#pragma once

#include <filesystem>
#include <string>

#include "engine/assets/Bytes.h"

namespace engine {

std::string ReadFile(const std::filesystem::path& file);

enum class Readers { Everybody, OwnerOnly };

/// Through a temporary file and a rename: whoever reads, even after a kill, finds the old content or the new.
void ReplaceFile(const std::filesystem::path& file, ByteSpan content, Readers readers = Readers::Everybody);

/// Into the space that the file takes already, for a device that has no more. False where it doesn't fit. Unlike the
/// above, a power cut meanwhile may spoil it.
bool OverwriteFile(const std::filesystem::path& file, ByteSpan content);

}  // namespace engine
