// Field tables: a record or component lists its fields once, and JSON, scene files and copies all follow that list.
//
//     struct Stop {
//         Vec3 position;
//         float seconds = 5;
//         FIELDS(Stop, position, seconds)
//     };
//
// A field may be a bool, a number, a text, an enumeration, a vector, a rotation, a colour, another record, a Ref, an
// optional, shared pointer, list, array or map of these, or any class with `std::string ToText() const` and
// `bool FromText(std::string_view)`. Whoever reads or writes records includes Json.h.
#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "engine/object/Enum.h"
#include "engine/object/Maths.h"
#include "engine/object/Nullable.h"

namespace engine {

class Kind;

/// How values of a type are read, written and copied. Defined in Kinds.h.
template <class T>
const Kind& KindOf();

struct Field {
    std::string_view name;
    const Kind* kind;
    std::ptrdiff_t offset;
};

struct FieldTable {
    std::string_view typeName;
    std::vector<Field> fields;  // in the order in which they were listed

    const Field* Find(std::string_view name) const;
};

/// One record, seen through its table.
struct RecordView {
    const FieldTable* table;
    void* record;

    void* At(const Field& field) const { return static_cast<char*>(record) + field.offset; }
};

struct FieldPlace {
    template <class T>
    FieldPlace(const T& field) : at(&field), kind(&KindOf<T>()) {}

    const void* at;
    const Kind* kind;
};

FieldTable MakeTable(const void* record, const char* typeName, const char* names,
                     std::initializer_list<FieldPlace> places, RecordView inherited = {});

/// Reaches the table even where FIELDS stands in a private section.
struct FieldAccess {
    template <class T>
    static auto Of(const T& record) -> decltype(record.template Fields<void>()) {
        return record.template Fields<void>();
    }
};

template <class T>
concept Record = requires(const T& record) { FieldAccess::Of(record); };

template <Record T>
RecordView FieldsOf(const T& record) {
    return FieldAccess::Of(record);
}

}  // namespace engine

// A template, so that a file pays only for the tables that it uses.
#define FIELDS_AFTER(inherited, T, names, ...)                                                                    \
    friend struct ::engine::FieldAccess;                                                                          \
    template <class = void>                                                                                       \
    ::engine::RecordView Fields() const {                                                                         \
        static const ::engine::FieldTable table = ::engine::MakeTable(this, #T, names, {__VA_ARGS__}, inherited); \
        return {&table, const_cast<void*>(static_cast<const void*>(this))};                                       \
    }

#define FIELDS(T, ...) FIELDS_AFTER({}, T, #__VA_ARGS__, __VA_ARGS__)

/// The fields of the base class, then these.
#define MORE_FIELDS(T, Base, ...) \
    FIELDS_AFTER(::engine::FieldAccess::Of(static_cast<const Base&>(*this)), T, #__VA_ARGS__, __VA_ARGS__)
