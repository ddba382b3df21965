#include "engine/object/Files.h"

#include <unistd.h>

#include <cstring>
#include <fstream>
#include <sstream>

#include "engine/object/Log.h"

namespace engine {
namespace {

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return false;
        bytes.remove_prefix(std::max<ssize_t>(written, 0));
    }
    return fsync(file) == 0;
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::error_code error;
    const std::ifstream file(path, std::ios::binary);
    if (!file || std::filesystem::is_directory(path, error)) return std::nullopt;
    std::ostringstream bytes;
    bytes << file.rdbuf();
    return std::move(bytes).str();
}

bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes) {
    std::error_code error;
    std::filesystem::create_directories(path.parent_path(), error);
    std::string temporary = path.string() + ".XXXXXX";
    const int file = mkstemp(temporary.data());
    const bool written = file >= 0 && WriteAll(file, bytes) && std::rename(temporary.c_str(), path.c_str()) == 0;
    if (!written) {
        LOG_ERROR(path.string(), " cannot be written: ", std::strerror(errno));
        std::filesystem::remove(temporary, error);
    }
    if (file >= 0) close(file);
    return written;
}

}  // namespace engine
