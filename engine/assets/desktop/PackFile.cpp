#include "engine/assets/PackBytes.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {
namespace {

class PackFile final : public PackBytes {
public:
    explicit PackFile(const std::filesystem::path& file) : descriptor(::open(file.c_str(), O_RDONLY | O_CLOEXEC)) {
        if (descriptor < 0) throw InputError(std::strerror(errno));
        struct stat facts{};
        size = fstat(descriptor, &facts) == 0 ? uint64_t(facts.st_size) : 0;
    }
    ~PackFile() override { close(descriptor); }

    uint64_t Size() const override { return size; }
    bool AreHere(uint64_t, uint64_t) const override { return true; }
    bool Forget(uint64_t, uint64_t) const override { return false; }

    Bytes Read(uint64_t offset, uint64_t count) const override {
        Bytes bytes(count);
        for (size_t done = 0; done < bytes.size();) {
            const ssize_t read = pread(descriptor, &bytes[done], bytes.size() - done, off_t(offset + done));
            if (read == 0 || (read < 0 && errno != EINTR)) throw InputError("it cannot be read");
            if (read > 0) done += size_t(read);
        }
        return bytes;
    }

private:
    int descriptor;
    uint64_t size = 0;
};

}  // namespace

std::unique_ptr<PackBytes> PackBytes::OpenHere(const std::filesystem::path& file) {
    return std::make_unique<PackFile>(file);
}

}  // namespace engine
