#include "server/Secrets.h"

#include <openssl/crypto.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <array>
#include <span>
#include <stdexcept>

namespace server {
namespace {

template <class T>
T RandomBits() {
    T bits{};
    if (RAND_bytes(reinterpret_cast<unsigned char*>(&bits), sizeof bits) != 1)
        throw std::runtime_error("the system has no random numbers");
    return bits;
}

}  // namespace

std::string Hexadecimal(const void* bytes, size_t count) {
    constexpr char Digits[] = "0123456789ABCDEF";
    std::string text;
    for (const unsigned char byte : std::span(static_cast<const unsigned char*>(bytes), count))
        text += {Digits[byte / 16], Digits[byte % 16]};
    return text;
}

std::string RandomSecret() {
    const auto bytes = RandomBits<std::array<unsigned char, 24>>();
    return Hexadecimal(bytes.data(), bytes.size());
}

uint64_t RandomSeed() { return RandomBits<uint64_t>(); }

std::string KeyedHash(std::string_view key, std::string_view message) {
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(message.data()),
              message.size(), hash, &length))
        throw std::runtime_error("hashing failed");
    return Hexadecimal(hash, length);
}

bool SameSecret(std::string_view a, std::string_view b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace server
