// How each type of field is read, written and copied. Callers want Json.h; this is its engine room.
#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <unordered_map>

#include "engine/object/Fields.h"
#include "engine/object/JsonText.h"
#include "engine/object/Ref.h"

namespace engine {

class Object;

struct ReadOptions {
    bool ignoreKeyCase = false;
    bool refuseUnknownKeys = false;  // authored files want to hear of a misspelt name; stored data may have more keys
    std::function<Object*(std::string_view path)> findObject;  // where Ref fields lead
    /// For what a stranger sends: refuses enumeration values without a name, numbers that are not finite and null in
    /// lists, and lets null leave a nested record as it is.
    bool distrust = false;
};

/// One reading under way. Each level that passes a failure on puts its own step before the path.
struct Reading {
    const ReadOptions& options;
    std::string path;
    std::string reason;

    bool Fail(std::string why);
    bool FailIn(std::string_view key);
    bool FailAt(size_t index);
    std::string Error() const;
};

/// Originals and their copies, by which references inside a copied tree are re-pointed.
using Copies = std::unordered_map<const Tracked*, Tracked*>;

/// Whether a field is a Ref or a list of them.
enum class Refers { ToNothing, ToOne, ToMany };

class Kind {
public:
    virtual void Write(const void* value, JsonWriter& writer) const = 0;
    virtual bool Read(void* value, JsonValue json, Reading& reading) const = 0;
    /// From the text of a scene file. Unless a kind knows better, that is JSON.
    virtual bool Parse(void* value, std::string_view text, Reading& reading) const;
    /// Deep: shared records are copied, too.
    virtual void Copy(void* to, const void* from, const Copies& copies) const = 0;
    virtual bool IsNull(const void* value) const = 0;
    /// The fields of a value that is a record; no table for other values.
    virtual RecordView Inside(void* value) const = 0;
    virtual Refers Referring() const { return Refers::ToNothing; }

protected:
    ~Kind() = default;
};

void WriteRecord(RecordView record, JsonWriter& writer);
bool ReadRecord(RecordView record, JsonValue json, Reading& reading);
void CopyRecord(RecordView to, RecordView from, const Copies& copies);

namespace kinds {

template <class T>
concept Simple = std::is_arithmetic_v<T> || std::is_same_v<T, std::string> || std::is_same_v<T, String> ||
                 std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> ||
                 std::is_same_v<T, glm::ivec2> || std::is_same_v<T, Quat> || std::is_same_v<T, Color>;

template <class T>
concept Textual = requires(T& value, std::string_view text) {
    value.FromText(text);
    value.ToText();
};

/// Compiled once, in Kinds.cpp.
template <class T>
const Kind& OfSimple();

bool ReadEnum(int& value, const EnumNames* names, JsonValue json, Reading& reading);
bool ParseEnum(int& value, const EnumNames* names, std::string_view text, Reading& reading);
Object* FindObject(std::string_view path, Reading& reading);

/// Spares the kinds below their casts.
template <class T, class Self>
class Typed : public Kind {
    void Write(const void* value, JsonWriter& writer) const final { Self::Put(*static_cast<const T*>(value), writer); }
    bool Read(void* value, JsonValue json, Reading& reading) const final {
        return Self::Take(*static_cast<T*>(value), json, reading);
    }
    bool Parse(void* value, std::string_view text, Reading& reading) const final {
        if constexpr (requires(T& typed) { Self::TakeText(typed, text, reading); }) {
            if (!Self::textMayBeJson || !(text.starts_with('[') || text.starts_with('{')))
                return Self::TakeText(*static_cast<T*>(value), text, reading);
        }
        return Kind::Parse(value, text, reading);
    }
    void Copy(void* to, const void* from, const Copies& copies) const final {
        Self::Duplicate(*static_cast<T*>(to), *static_cast<const T*>(from), copies);
    }
    bool IsNull(const void* value) const final {
        const T& typed = *static_cast<const T*>(value);
        if constexpr (requires { typed.IsNull(); }) return typed.IsNull();
        if constexpr (std::is_class_v<T> && requires { typed.operator bool(); }) return !typed;
        if constexpr (requires { typed.use_count(); }) return !typed;
        return false;
    }
    RecordView Inside(void* value) const final {
        if constexpr (Record<T>) return FieldsOf(*static_cast<T*>(value));
        return {};
    }

public:
    static constexpr bool textMayBeJson = false;
    static void Duplicate(T& to, const T& from, const Copies&) { to = from; }
};

template <class T>
struct Of;

template <class E>
    requires std::is_enum_v<E>
struct Of<E> final : Typed<E, Of<E>> {
    static const EnumNames* Names() {
        if constexpr (NamedEnum<E>) return &NamesOf<E>();
        return nullptr;
    }
    static void Put(E value, JsonWriter& writer) {
        Names() ? writer.Text(Names()->NameOf(int(value))) : writer.Integer(int(value));
    }
    static bool Take(E& value, JsonValue json, Reading& reading) {
        int number = int(value);
        return ReadEnum(number, Names(), json, reading) && (value = E(number), true);
    }
    static bool TakeText(E& value, std::string_view text, Reading& reading) {
        int number = 0;
        return ParseEnum(number, Names(), text, reading) && (value = E(number), true);
    }
};

template <Textual T>
struct Of<T> final : Typed<T, Of<T>> {
    static void Put(const T& value, JsonWriter& writer) { writer.Text(value.ToText()); }
    static bool Take(T& value, JsonValue json, Reading& reading) {
        if (json.IsNull()) return value = T{}, true;
        return json.Text() ? TakeText(value, *json.Text(), reading) : reading.Fail("a text is expected");
    }
    static bool TakeText(T& value, std::string_view text, Reading& reading) {
        return value.FromText(text) || reading.Fail(Concat("\"", text, "\" makes no sense here"));
    }
};

template <Record T>
    requires(!Textual<T>)
struct Of<T> final : Typed<T, Of<T>> {
    static void Put(const T& value, JsonWriter& writer) { WriteRecord(FieldsOf(value), writer); }
    static bool Take(T& value, JsonValue json, Reading& reading) { return ReadRecord(FieldsOf(value), json, reading); }
    static void Duplicate(T& to, const T& from, const Copies& copies) {
        if constexpr (std::is_copy_assignable_v<T>) to = from;
        CopyRecord(FieldsOf(to), FieldsOf(from), copies);
    }
};

/// Optionals and shared pointers.
template <class Box, class T>
struct OfBox : Typed<Box, OfBox<Box, T>> {
    static T* Renew(Box& box) {
        if constexpr (std::is_same_v<Box, Shared<T>>) {
            box = std::make_shared<T>();
        } else {
            box = T{};
        }
        return &*box;
    }
    static void Put(const Box& box, JsonWriter& writer) { box ? KindOf<T>().Write(&*box, writer) : writer.Null(); }
    static bool Take(Box& box, JsonValue json, Reading& reading) {
        if (!json.IsNull()) return KindOf<T>().Read(Renew(box), json, reading);
        if (!reading.options.distrust) box.reset();
        return true;
    }
    static bool TakeText(Box& box, std::string_view text, Reading& reading) {
        return KindOf<T>().Parse(Renew(box), text, reading);
    }
    static void Duplicate(Box& to, const Box& from, const Copies& copies) {
        from ? KindOf<T>().Copy(Renew(to), &*from, copies) : to.reset();
    }
};

template <class T>
struct Of<std::optional<T>> final : OfBox<std::optional<T>, T> {};
template <class T>
struct Of<Shared<T>> final : OfBox<Shared<T>, T> {};

/// What lists and maps do about null: those that can be null are, the others are emptied.
template <class Items>
bool PutNull(const Items& items, JsonWriter& writer) {
    if constexpr (requires { items.IsNull(); }) return items.IsNull() && (writer.Null(), true);
    return false;
}

template <class Items>
void Empty(Items& items, bool toNull) {
    items = Items();
    if constexpr (requires { items.IsNull(); })
        if (toNull) items = nullptr;
}

template <class Items, class T>
struct OfList : Typed<Items, OfList<Items, T>> {
    static constexpr bool textMayBeJson = true;

    Refers Referring() const final {
        return KindOf<T>().Referring() == Refers::ToOne ? Refers::ToMany : Refers::ToNothing;
    }

    static bool Resize(Items& items, size_t count, Reading& reading) {
        if constexpr (requires { items.resize(count); }) items.resize(count);
        return items.size() == count || reading.Fail(Concat(items.size(), " elements are expected"));
    }
    static void Put(const Items& items, JsonWriter& writer) {
        if (PutNull(items, writer)) return;
        writer.Begin('[');
        for (const T& item : items) KindOf<T>().Write(&item, writer);
        writer.End(']');
    }
    static bool Take(Items& items, JsonValue json, Reading& reading) {
        Empty(items, json.IsNull());
        if (json.IsNull()) return true;
        if (!json.IsList()) return reading.Fail("a list is expected");
        return Fill(items, json.Count(), reading, [&](T& item, size_t i) {
            if (reading.options.distrust && json.At(i).IsNull()) return reading.Fail("null is no element");
            return KindOf<T>().Read(&item, json.At(i), reading);
        });
    }
    static bool TakeText(Items& items, std::string_view text, Reading& reading) {
        Empty(items, false);
        const std::vector<std::string_view> pieces = SplitAtCommas(text);
        return Fill(items, pieces.size(), reading,
                    [&](T& item, size_t i) { return KindOf<T>().Parse(&item, pieces[i], reading); });
    }
    static bool Fill(Items& items, size_t count, Reading& reading, const auto& read) {
        if (!Resize(items, count, reading)) return false;
        for (size_t i = 0; i < count; ++i) {
            T item{};
            if (!read(item, i)) return reading.FailAt(i);
            items[i] = std::move(item);
        }
        return true;
    }
    static void Duplicate(Items& to, const Items& from, const Copies& copies) {
        to = from;
        if constexpr (std::is_class_v<T>)
            for (size_t i = 0; i < from.size(); ++i) KindOf<T>().Copy(&to[i], &from[i], copies);
    }
};

template <class T>
struct Of<std::vector<T>> final : OfList<std::vector<T>, T> {};
template <class T>
struct Of<List<T>> final : OfList<List<T>, T> {};
template <class T, size_t Count>
struct Of<std::array<T, Count>> final : OfList<std::array<T, Count>, T> {};

template <class Entries, class Key, class T>
struct OfMap : Typed<Entries, OfMap<Entries, Key, T>> {
    static std::string KeyText(const Key& key) {
        if constexpr (NamedEnum<Key>) {
            return NameOf(key);
        } else {
            return Concat(key);
        }
    }
    static void Put(const Entries& entries, JsonWriter& writer) {
        if (PutNull(entries, writer)) return;
        writer.Begin('{');
        for (const auto& [key, value] : entries) {
            writer.Key(KeyText(key));
            KindOf<T>().Write(&value, writer);
        }
        writer.End('}');
    }
    static bool Take(Entries& entries, JsonValue json, Reading& reading) {
        Empty(entries, json.IsNull());
        if (json.IsNull()) return true;
        if (!json.IsObject()) return reading.Fail("an object is expected");
        for (size_t i = 0; i < json.Count(); ++i) {
            Key key{};
            if (!KindOf<Key>().Parse(&key, json.KeyAt(i), reading) ||
                !KindOf<T>().Read(&entries[key], json.At(i), reading))
                return reading.FailIn(json.KeyAt(i));
        }
        return true;
    }
    static void Duplicate(Entries& to, const Entries& from, const Copies& copies) {
        to = from;
        for (const auto& [key, value] : from) KindOf<T>().Copy(&to[key], &value, copies);
    }
};

template <class Key, class T, class Less>
struct Of<std::map<Key, T, Less>> final : OfMap<std::map<Key, T, Less>, Key, T> {};
template <class T>
struct Of<Map<T>> final : OfMap<Map<T>, std::string, T> {};

/// Read as the path of an object, which is the target or carries it. A live target has no written form.
template <class T>
struct Of<Ref<T>> final : Typed<Ref<T>, Of<Ref<T>>> {
    Refers Referring() const final { return Refers::ToOne; }
    static void Put(const Ref<T>&, JsonWriter& writer) { writer.Null(); }
    static bool Take(Ref<T>& ref, JsonValue json, Reading& reading) {
        if (json.IsNull()) return ref = nullptr, true;
        return json.Text() ? TakeText(ref, *json.Text(), reading) : reading.Fail("a path is expected");
    }
    static bool TakeText(Ref<T>& ref, std::string_view path, Reading& reading) {
        std::conditional_t<sizeof(T) != 0, Object, void>* object = FindObject(path, reading);
        if (!object) return false;
        if constexpr (std::is_same_v<T, Object>) {
            ref = object;
        } else {
            ref = object->template Get<T>();
        }
        return ref || reading.Fail(Concat("\"", path, "\" lacks the component that is wanted"));
    }
    static void Duplicate(Ref<T>& to, const Ref<T>& from, const Copies& copies) {
        const auto copy = copies.find(from.Get());
        to = copy == copies.end() ? from : Ref<T>(static_cast<T*>(copy->second));
    }
};

}  // namespace kinds

template <class T>
const Kind& KindOf() {
    if constexpr (kinds::Simple<T>) {
        return kinds::OfSimple<T>();
    } else {
        static constexpr kinds::Of<T> kind{};
        return kind;
    }
}

}  // namespace engine
