#include "engine/assets/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {
namespace {

bool WriteAll(int descriptor, ByteSpan content) {
    while (!content.empty()) {
        const ssize_t written = write(descriptor, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content = content.subspan(size_t(written));
    }
    return true;
}

}  // namespace

std::string ReadFile(const std::filesystem::path& file) {
    std::error_code error;
    const uintmax_t size = std::filesystem::file_size(file, error);
    if (error) throw InputError(file.string(), ": ", error.message());
    std::string content(size, '\0');
    std::ifstream stream(file, std::ios::binary);
    if (!stream.read(content.data(), std::streamsize(size))) throw InputError(file.string(), ": cannot be read");
    return content;
}

void ReplaceFile(const std::filesystem::path& file, ByteSpan content, Readers readers) {
    std::error_code toldByTheNextStep;
    std::filesystem::create_directories(file.parent_path(), toldByTheNextStep);
    std::string temporary = file.string() + ".XXXXXX";
    const int descriptor = mkostemp(temporary.data(), O_CLOEXEC);
    if (descriptor < 0) throw InputError(file.string(), ": cannot be written: ", std::strerror(errno));

    const bool replaced = fchmod(descriptor, readers == Readers::OwnerOnly ? 0600 : 0644) == 0 &&
                          WriteAll(descriptor, content) && fdatasync(descriptor) == 0 &&
                          rename(temporary.c_str(), file.c_str()) == 0;
    const int reason = errno;
    close(descriptor);
    if (replaced) return;
    unlink(temporary.c_str());
    throw InputError(file.string(), ": cannot be written: ", std::strerror(reason));
}

bool OverwriteFile(const std::filesystem::path& file, ByteSpan content) {
    const int descriptor = open(file.c_str(), O_WRONLY | O_CLOEXEC);
    if (descriptor < 0) return false;
    struct stat present{};
    const bool isWritten = fstat(descriptor, &present) == 0 && content.size() <= size_t(present.st_size) &&
                           WriteAll(descriptor, content) && fdatasync(descriptor) == 0;
    close(descriptor);
    return isWritten;
}

}  // namespace engine
