// Enumerations that know their names: ENUM(Gear, Reverse = -1, Neutral, First) declares one.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class EnumNames {
public:
    struct Entry {
        std::string_view name;
        int value;
    };

    /// From the text of the declaration, whose values are whole numbers or earlier names.
    explicit EnumNames(std::string_view declaration);

    /// The name, or the number as text if it has none.
    std::string NameOf(int value) const;
    /// Takes a name in any letter case, or a number.
    std::optional<int> Parse(std::string_view text) const;

    std::vector<Entry> entries;
};

template <class E>
concept NamedEnum = requires(E value) { DeclarationOf(value); };

template <NamedEnum E>
const EnumNames& NamesOf() {
    static const EnumNames names(DeclarationOf(E{}));
    return names;
}

template <NamedEnum E>
std::string NameOf(E value) {
    return NamesOf<E>().NameOf(int(value));
}

template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
    const std::optional<int> value = NamesOf<E>().Parse(text);
    return value ? std::optional(E(*value)) : std::nullopt;
}

/// In the order of the declaration.
template <NamedEnum E>
const std::vector<E>& ValuesOf() {
    static const std::vector<E> values = [] {
        std::vector<E> all;
        for (const EnumNames::Entry& entry : NamesOf<E>().entries) all.push_back(E(entry.value));
        return all;
    }();
    return values;
}

}  // namespace engine

#define ENUM(Name, ...)                                                                 \
    enum class Name : int { __VA_ARGS__ };                                              \
    [[maybe_unused]] constexpr const char* DeclarationOf(Name) { return #__VA_ARGS__; } \
    static_assert(true)

/// The same inside a class.
#define NESTED_ENUM(Name, ...)                                                                 \
    enum class Name : int { __VA_ARGS__ };                                                     \
    [[maybe_unused]] friend constexpr const char* DeclarationOf(Name) { return #__VA_ARGS__; } \
    static_assert(true)
