#include "engine/object/Enum.h"

#include <algorithm>

#include "engine/object/Log.h"

namespace engine {

EnumNames::EnumNames(std::string_view declaration) {
    int next = 0;
    for (const std::string_view entry : SplitAtCommas(declaration)) {
        if (entry.empty()) continue;
        if (entry.find('=') != entry.npos) {
            const std::string_view text = entry.substr(entry.find_last_of("= ") + 1);
            const std::optional<int> value =
                text.starts_with("0x") ? ParseNumber<int>(text.substr(2), 16) : Parse(text);
            ASSERT(value && entry.find_first_of("<|+") == entry.npos, "a plain number or a name in ", entry);
            next = *value;
        }
        entries.push_back({entry.substr(0, entry.find_first_of("= ")), next++});
    }
}

std::string EnumNames::NameOf(int value) const {
    const auto entry = std::ranges::find(entries, value, &Entry::value);
    return entry != entries.end() ? std::string(entry->name) : Concat(value);
}

std::optional<int> EnumNames::Parse(std::string_view text) const {
    for (const Entry& entry : entries)
        if (entry.name == text) return entry.value;
    for (const Entry& entry : entries)
        if (EqualIgnoringCase(entry.name, text)) return entry.value;
    return ParseNumber<int>(text);
}

}  // namespace engine
