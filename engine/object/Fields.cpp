#include "engine/object/Fields.h"

#include <algorithm>

#include "engine/object/Kinds.h"

namespace engine {

const Field* FieldTable::Find(std::string_view name) const {
    const auto field = std::ranges::find(fields, name, &Field::name);
    return field != fields.end() ? &*field : nullptr;
}

FieldTable MakeTable(const void* record, const char* typeName, const char* names,
                     std::initializer_list<FieldPlace> places, RecordView inherited) {
    const auto offsetOf = [record](const void* at) {
        return static_cast<const char*>(at) - static_cast<const char*>(record);
    };
    FieldTable table{typeName};
    if (inherited.table)
        for (const Field& field : inherited.table->fields)
            table.fields.push_back({field.name, field.kind, offsetOf(inherited.At(field))});

    const std::vector<std::string_view> ownNames = SplitAtCommas(names);
    auto name = ownNames.begin();
    for (const FieldPlace& place : places) table.fields.push_back({*name++, place.kind, offsetOf(place.at)});
    return table;
}

}  // namespace engine
