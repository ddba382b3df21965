#include "server/StoreReceipts.h"

#include <fstream>

#include "engine/assets/Files.h"
#include "server/Secrets.h"

namespace server {
namespace {

std::string Signature(std::string_view key, std::string_view productId, std::string_view receiptId) {
    return KeyedHash(key, engine::Concat(receiptId, ".", productId));
}

}  // namespace

std::string NewStoreKey() { return RandomSecret(); }

std::string StoreKeyAt(const std::filesystem::path& file) {
    std::string key;
    if (std::ifstream(file) >> key) return key;
    key = NewStoreKey();
    try {
        engine::ReplaceFile(file, engine::AsBytes(key), engine::Readers::OwnerOnly);
    } catch (const engine::InputError& error) {
        LOG_ERROR(error.what());
    }
    return key;
}

std::string SignReceipt(std::string_view key, std::string_view productId) {
    const std::string id = RandomSecret();
    return id + "." + Signature(key, productId, id);
}

std::optional<std::string> VerifyReceipt(std::string_view key, std::string_view productId, std::string_view receipt) {
    const size_t dot = receipt.find('.');
    if (dot == receipt.npos) return std::nullopt;
    const std::string_view id = receipt.substr(0, dot);
    if (!SameSecret(receipt.substr(dot + 1), Signature(key, productId, id))) return std::nullopt;
    return std::string(id);
}

}  // namespace server
