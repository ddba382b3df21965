// Unguessable texts and keyed hashes, as hexadecimal digits.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace server {

std::string RandomSecret();
uint64_t RandomSeed();
std::string KeyedHash(std::string_view key, std::string_view message);
/// Takes the same time wherever the two differ.
bool SameSecret(std::string_view a, std::string_view b);

std::string Hexadecimal(const void* bytes, size_t count);

}  // namespace server
