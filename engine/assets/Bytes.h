// Writes and reads baked forms: plain values as they lie in memory, texts and lists with their length in front.
#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/object/Log.h"

namespace engine {

using Bytes = std::vector<uint8_t>;
using ByteSpan = std::span<const uint8_t>;

/// Numbers, enumerations and structs of them. GLM's vectors are such, though they don't count as trivially copyable.
template <class T>
concept PlainValue = std::is_trivially_destructible_v<T> && !std::is_pointer_v<T> && !std::ranges::range<T> &&
                     !requires(T pair) { pair.second; };

inline ByteSpan AsBytes(std::string_view text) { return {reinterpret_cast<const uint8_t*>(text.data()), text.size()}; }
inline std::string_view AsText(ByteSpan bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

/// `Write(name, vertices, bounds)` takes plain values, pairs, and texts, vectors and arrays of these.
class ByteWriter {
public:
    template <class... Values>
    void Write(const Values&... values) {
        (Put(values), ...);
    }
    void WriteRaw(const void* data, size_t size) {
        const auto* first = static_cast<const uint8_t*>(data);
        bytes.insert(bytes.end(), first, first + size);
    }

    Bytes bytes;

private:
    template <class T>
    void Put(const T& value) {
        if constexpr (PlainValue<T>) {
            WriteRaw(&value, sizeof value);
        } else if constexpr (requires { value.second; }) {
            Write(value.first, value.second);
        } else {
            Put(uint32_t(std::size(value)));
            if constexpr (PlainValue<std::ranges::range_value_t<T>>) {
                WriteRaw(std::data(value), std::size(value) * sizeof *std::data(value));
            } else {
                for (const auto& item : value) Put(item);
            }
        }
    }
};

/// Reads what ByteWriter wrote. Throws InputError rather than read past the end.
class ByteReader {
public:
    explicit ByteReader(ByteSpan bytes) : rest(bytes) {}

    template <class... Values>
    void Read(Values&... values) {
        (Take(values), ...);
    }
    template <class T>
    T Get() {
        T value{};
        Take(value);
        return value;
    }
    /// Points into the bytes being read.
    ByteSpan ReadRaw(size_t size) {
        Expect(size);
        return std::exchange(rest, rest.subspan(size)).first(size);
    }
    size_t Remaining() const { return rest.size(); }

private:
    void Expect(size_t size) const {
        if (size > rest.size()) throw InputError("its data ends too early");
    }
    void Copy(void* to, size_t size) {
        if (size > 0) std::memcpy(to, ReadRaw(size).data(), size);
    }

    template <class T>
    void Take(T& value) {
        if constexpr (PlainValue<T>) {
            Copy(&value, sizeof value);
        } else if constexpr (requires { value.second; }) {
            Read(value.first, value.second);
        } else {
            TakeItems<std::ranges::range_value_t<T>>(value, Get<uint32_t>());
        }
    }

    template <class Item, class Items>
    void TakeItems(Items& items, size_t count) {
        Expect(count * (PlainValue<Item> ? sizeof(Item) : 1));
        if constexpr (requires { items.resize(count); }) items.resize(count);
        if (std::size(items) != count) throw InputError("its data has another form than expected");
        if constexpr (PlainValue<Item>) {
            Copy(std::data(items), count * sizeof(Item));
        } else {
            for (Item& item : items) Take(item);
        }
    }

    ByteSpan rest;
};

}  // namespace engine
