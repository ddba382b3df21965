#include "engine/assets/PackBytes.h"

#include "engine/device/browser/Host.h"

namespace engine {
namespace {

class PackPieces final : public PackBytes {
public:
    explicit PackPieces(const std::filesystem::path& file) : pack(HostFindPack(file.c_str())) {
        if (pack < 0) throw InputError("it is not listed");
    }

    uint64_t Size() const override { return uint64_t(HostPackSize(pack)); }
    bool AreHere(uint64_t offset, uint64_t size) const override {
        return HostHasPackBytes(pack, double(offset), double(size));
    }
    bool Forget(uint64_t offset, uint64_t size) const override {
        return HostForgetPackBytes(pack, double(offset), double(size));
    }

    Bytes Read(uint64_t offset, uint64_t size) const override {
        Bytes bytes(size);
        HostReadPackBytes(pack, double(offset), double(size), bytes.data());
        return bytes;
    }

private:
    int pack;
};

}  // namespace

std::unique_ptr<PackBytes> PackBytes::OpenHere(const std::filesystem::path& file) {
    return std::make_unique<PackPieces>(file);
}

}  // namespace engine
