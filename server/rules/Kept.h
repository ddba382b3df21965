// Holders of a player's records that notice when they are edited, so that only what changed is stored.
#pragma once

#include <map>
#include <set>

#include "server/Content.h"
#include "server/rules/Stored.h"

namespace server {

/// Who reads and writes a document: the player, the player only reads, or nobody but the server.
ENUM(Shelf, UserData, ReadOnly, Private);

/// One record under a key, as storage and the data calls see it.
class Document {
public:
    Document(Shelf shelf, const char* key) : shelf(shelf), key(key) {}
    Document(const Document&) = delete;

    virtual std::string Text() const = 0;
    virtual void Restore(std::string_view text) = 0;

    bool CanEdit() const { return !unreadable; }
    /// An unreadable record begins again from its defaults. Its text stays in the file, under another key.
    void StartOver() {
        givenUp = std::exchange(unreadable, std::nullopt);
        changed = true;
    }

    const Shelf shelf;
    const std::string_view key;
    bool exists = false;
    bool changed = false;
    std::optional<std::string> givenUp;

protected:
    ~Document() = default;

    /// A record that is none must not lock the player out of the rest. Rules see its defaults and can't change it.
    std::optional<std::string> unreadable;
};

template <class T>
class Kept final : public Document {
public:
    using Document::Document;

    const T& operator*() const { return record; }
    const T* operator->() const { return &record; }
    T& Edit() {
        Require(!unreadable, Why::State);
        exists = changed = true;
        return record;
    }

    std::string Text() const override { return unreadable ? *unreadable : ToJson(record); }
    void Restore(std::string_view text) override {
        exists = true;
        record = {};
        const StoredRead read = ReadStored(text, record);
        if (read) return;
        LOG_ERROR("The stored ", key, " has lost what cannot be read: ", read.losses);
        // The server's own notes are made anew: nearly every rule writes to them.
        if (!read.isRecord && shelf != Shelf::Private) unreadable = text;
        if (read.isRecord) givenUp = text;
    }

private:
    T record;
};

/// A player's rows in a table of (player, key, text).
class RowSet {
public:
    /// What becomes of a row that cannot be read.
    enum class Unreadable { Left, Dropped };

    explicit RowSet(const char* table, Unreadable unreadable = Unreadable::Left)
        : table(table), unreadable(unreadable) {}
    RowSet(const RowSet&) = delete;

    /// None for a row that was removed.
    virtual std::optional<std::string> Text(const std::string& key) const = 0;
    virtual void Restore(std::string key, std::string_view text) = 0;

    const char* const table;
    const Unreadable unreadable;
    std::set<std::string> changedKeys;

protected:
    ~RowSet() = default;
};

template <class T>
class Rows final : public RowSet {
public:
    using RowSet::RowSet;

    auto begin() const { return rows.cbegin(); }
    auto end() const { return rows.cend(); }
    const T* Find(std::string_view key) const {
        const auto row = rows.find(key);
        return row == rows.end() ? nullptr : &row->second;
    }

    /// Makes the row if there is none.
    T& Edit(const std::string& key) {
        changedKeys.insert(key);
        return rows[key];
    }
    void RemoveIf(const auto& isOver) {
        std::erase_if(rows, [&](const auto& row) {
            return isOver(row.first, row.second) && (changedKeys.insert(row.first), true);
        });
    }

    std::optional<std::string> Text(const std::string& key) const override {
        const T* row = Find(key);
        return row ? std::optional(ToJson(*row)) : std::nullopt;
    }
    void Restore(std::string key, std::string_view text) override {
        T row{};
        const StoredRead read = ReadStored(text, row);
        if (!read) LOG_ERROR("The stored ", table, " \"", key, "\" has lost what cannot be read: ", read.losses);
        if (read.isRecord) return void(rows[std::move(key)] = std::move(row));
        if (unreadable == Unreadable::Dropped) changedKeys.insert(std::move(key));
    }

private:
    std::map<std::string, T, std::less<>> rows;
};

}  // namespace server
