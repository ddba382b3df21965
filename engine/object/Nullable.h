// Texts, lists, maps and records of stored data, where null differs from empty. Null ones read as empty.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A record that several holders see and patch in place.
template <class T>
using Shared = std::shared_ptr<T>;

template <class T, class... Arguments>
Shared<T> New(Arguments&&... arguments) {
    return std::make_shared<T>(std::forward<Arguments>(arguments)...);
}

/// Null until it is given a text.
class String {
public:
    String() = default;
    String(std::nullptr_t) {}
    String(const char* text) : text(text), isNull(false) {}
    String(std::string_view text) : text(text), isNull(false) {}
    String(std::string text) : text(std::move(text)), isNull(false) {}

    bool IsNull() const { return isNull; }
    bool IsNullOrEmpty() const { return text.empty(); }
    const std::string& Str() const { return text; }
    operator const std::string&() const { return text; }
    operator std::string_view() const { return text; }

    /// Compares the texts; ask IsNull for the difference between null and empty.
    friend bool operator==(const String& a, const String& b) { return a.text == b.text; }
    friend bool operator==(const String& a, const std::string& b) { return a.text == b; }
    friend bool operator==(const String& a, std::string_view b) { return a.text == b; }
    friend bool operator==(const String& a, const char* b) { return a.text == b; }
    friend bool operator<(const String& a, const String& b) { return a.text < b.text; }

private:
    std::string text;
    bool isNull = true;
};

inline std::string& operator+=(std::string& text, const String& more) { return text += more.Str(); }

/// Empty unless made from nullptr. A null list that gets an element is no longer null.
template <class T>
class List : public std::vector<T> {
public:
    using std::vector<T>::vector;
    List() = default;
    List(std::nullptr_t) : madeNull(true) {}
    List(std::vector<T> items) : std::vector<T>(std::move(items)) {}

    bool IsNull() const { return madeNull && this->empty(); }

private:
    bool madeNull = false;
};

/// Values by text, in the order in which they came; null like a List.
template <class T>
class Map : public List<std::pair<std::string, T>> {
public:
    using List<std::pair<std::string, T>>::List;

    T* Find(std::string_view key) { return const_cast<T*>(std::as_const(*this).Find(key)); }
    const T* Find(std::string_view key) const {
        for (const auto& entry : *this)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    bool Contains(std::string_view key) const { return Find(key) != nullptr; }
    T Get(std::string_view key, T otherwise = {}) const {
        const T* found = Find(key);
        return found ? *found : otherwise;
    }
    T& operator[](std::string_view key) {
        T* found = Find(key);
        return found ? *found : this->emplace_back(std::string(key), T{}).second;
    }
    bool Remove(std::string_view key) {
        return std::erase_if(*this, [key](const auto& entry) { return entry.first == key; }) > 0;
    }
};

}  // namespace engine
