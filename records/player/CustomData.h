// Reads and writes single values of an item's custom data; the records say which keys they have.
#pragma once

#include "records/player/Item.h"

namespace records::custom {

/// An optional sign and digits, with blanks around them.
std::optional<int> WholeNumber(std::string_view text);

void Read(const CustomDataMap& map, std::string_view key, String& text);
void Read(const CustomDataMap& map, std::string_view key, int& number);
void Read(const CustomDataMap& map, std::string_view key, float& number);

/// Unlike JSON, custom data spells the names of an enumeration in their exact case.
template <NamedEnum E>
void Read(const CustomDataMap& map, std::string_view key, E& value) {
    const String text = map.Get(key);
    const std::optional<E> named = ParseEnum<E>(text);
    value = named && text == NameOf(*named) ? *named : static_cast<E>(WholeNumber(text).value_or(0));
}

/// Gives 0 for a missing key, but throws CustomDataError for a value that is no whole number.
int ReadStrictly(const CustomDataMap& map, std::string_view key);

/// A null text is left out.
void Write(CustomDataMap& map, std::string_view key, const String& text);
void Write(CustomDataMap& map, std::string_view key, int number);
void Write(CustomDataMap& map, std::string_view key, float number);

template <NamedEnum E>
void Write(CustomDataMap& map, std::string_view key, E value) {
    Write(map, key, String(NameOf(value)));
}

}  // namespace records::custom
