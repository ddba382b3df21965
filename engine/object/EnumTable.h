// A table with a row for each value of an enumeration. One that lacks a row, or has one too many, doesn't compile:
//
//     constexpr EnumTable<Gear, GearRow> Gears({{"R", -3.7f}, {"N", 0}, {"1", 3.9f}});
//     Gears[Gear::First].ratio
#pragma once

#include <array>
#include <utility>

#include "engine/object/Enum.h"

namespace engine {

template <NamedEnum E>
constexpr size_t CountOf() {
    size_t count = 1;
    for (const char sign : std::string_view(DeclarationOf(E{}))) count += sign == ',';
    return count;
}

/// Rows stand in the order of the declaration, whose values must follow each other. It may begin at a later one.
template <NamedEnum E, class Row, E first = E(0)>
class EnumTable {
public:
    template <size_t count>
    constexpr explicit EnumTable(const Row (&given)[count]) : EnumTable(given, std::make_index_sequence<count>()) {
        static_assert(count == CountOf<E>() - size_t(first), "the table needs one row for each value");
    }

    constexpr const Row& operator[](E value) const { return rows[size_t(value) - size_t(first)]; }
    constexpr auto begin() const { return rows.begin(); }
    constexpr auto end() const { return rows.end(); }

private:
    template <size_t count, size_t... index>
    constexpr EnumTable(const Row (&given)[count], std::index_sequence<index...>) : rows{given[index]...} {}

    std::array<Row, CountOf<E>() - size_t(first)> rows;
};

}  // namespace engine
