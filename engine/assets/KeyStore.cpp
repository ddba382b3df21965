#include "engine/assets/KeyStore.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/assets/Files.h"

namespace engine {
namespace {

// A sealed text is the nonce, the encrypted bytes and the tag of AES-256-GCM.
constexpr int KeySize = 32, NonceSize = 12, TagSize = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

void Check(int succeeded, const char* failure = "the cipher failed") {
    if (succeeded != 1) throw InputError(failure);
}

Bytes RandomBytes(int count) {
    Bytes bytes(size_t(count), 0);
    Check(RAND_bytes(bytes.data(), count), "the system has no random numbers");
    return bytes;
}

std::string DeviceKey() {
    const std::filesystem::path file = UserFolder("XDG_STATE_HOME", ".local/state") / "device.key";
    std::error_code notThere;
    if (std::filesystem::file_size(file, notThere) != KeySize)
        ReplaceFile(file, RandomBytes(KeySize), Readers::OwnerOnly);
    return ReadFile(file);
}

Cipher Begin(ByteSpan nonce, bool encrypting) {
    Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    const std::string key = DeviceKey();
    Check(EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, AsBytes(key).data(), nonce.data(), encrypting));
    return cipher;
}

Bytes Transform(const Cipher& cipher, ByteSpan in) {
    Bytes out(in.size() + EVP_MAX_BLOCK_LENGTH);
    int written = 0;
    Check(EVP_CipherUpdate(cipher.get(), out.data(), &written, in.data(), int(in.size())));
    Check(EVP_CipherFinal_ex(cipher.get(), out.data() + written, &written), "it is damaged or from another device");
    out.resize(in.size());
    return out;
}

}  // namespace

Bytes Seal(ByteSpan secret) {
    ByteWriter sealed{RandomBytes(NonceSize)};
    const Cipher cipher = Begin(sealed.bytes, true);
    const Bytes encrypted = Transform(cipher, secret);
    uint8_t tag[TagSize];
    Check(EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag));
    sealed.WriteRaw(encrypted.data(), encrypted.size());
    sealed.WriteRaw(tag, TagSize);
    return std::move(sealed.bytes);
}

Bytes Unseal(ByteSpan sealed) {
    if (sealed.size() < NonceSize + TagSize) throw InputError("it is cut short");
    const Cipher cipher = Begin(sealed.first(NonceSize), false);
    Bytes tag(sealed.end() - TagSize, sealed.end());
    Check(EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()));
    return Transform(cipher, sealed.subspan(NonceSize, sealed.size() - NonceSize - TagSize));
}

}  // namespace engine
