#include "tests/saves/SaveTexts.h"

#include <cstring>
#include <fstream>

#include "engine/assets/Files.h"
#include "engine/object/Json.h"
#include "server/Secrets.h"
#include "server/storage/Database.h"

namespace server {

namespace fs = std::filesystem;
using namespace engine;

namespace {

constexpr const char* Sealed[] = {"secrets.bin", "state/rigway/device.key"};

// The form of preferences.bin is spelt out here, since what the game reads it with today may one day read another.

template <class T>
void Put(const T& value, std::string& bytes) {
    if constexpr (std::is_same_v<T, std::string>) {
        Put(uint32_t(value.size()), bytes);
        bytes += value;
    } else {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
}

template <class T>
void PutAll(const PreferenceValues& values, std::string& bytes) {
    Put(uint32_t(std::ranges::count_if(values, [](auto& each) { return std::holds_alternative<T>(each.second); })),
        bytes);
    for (const auto& [key, value] : values) {
        if (!std::holds_alternative<T>(value)) continue;
        Put(key, bytes);
        Put(std::get<T>(value), bytes);
    }
}

template <class T>
T Take(std::string_view& bytes) {
    if constexpr (std::is_same_v<T, std::string>) {
        const auto size = Take<uint32_t>(bytes);
        const std::string text(bytes.substr(0, size));
        bytes.remove_prefix(size);
        return text;
    } else {
        T value;
        std::memcpy(&value, bytes.substr(0, sizeof value).data(), sizeof value);
        bytes.remove_prefix(sizeof value);
        return value;
    }
}

template <class T>
void TakeAll(std::string_view& bytes, PreferenceValues& values) {
    for (auto left = Take<uint32_t>(bytes); left > 0; --left) {
        const auto key = Take<std::string>(bytes);
        values[key] = Take<T>(bytes);
    }
}

// A line is `Key = value`, and the value is JSON: 1 is a whole number, and 1.0 another.

std::string AsLines(const PreferenceValues& values) {
    std::string lines;
    for (const auto& [key, value] : values) {
        std::string text = std::visit([](const auto& held) { return ToJson(held); }, value);
        if (std::holds_alternative<float>(value) && text.find('.') == std::string::npos) text += ".0";
        lines += Concat(key, " = ", text, "\n");
    }
    return lines;
}

PreferenceValues FromLines(const std::string& lines) {
    PreferenceValues values;
    std::istringstream stream(lines);
    for (std::string line; std::getline(stream, line);) {
        const size_t sign = line.find(" = ");
        const std::string text = line.substr(sign + 3);
        const JsonDocument document(text);
        if (sign == std::string::npos || !document.error.empty()) throw InputError("No preference: ", line);
        auto& value = values[line.substr(0, sign)];
        if (const std::string* held = document.Root().Text()) {
            value = *held;
        } else if (text.find('.') == std::string::npos) {
            value = int32_t(document.Root().Integer().value());
        } else {
            value = float(document.Root().Real().value());
        }
    }
    return values;
}

std::string FromHexadecimal(std::string_view digits) {
    std::string bytes;
    for (size_t i = 0; i + 1 < digits.size(); i += 2)
        bytes += char(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}

/// The rows of whoever has played on the device, and those that are nobody's.
std::string DumpPlayer(Database& database) {
    std::string script = Concat("PRAGMA user_version = ", database.Number("PRAGMA user_version"), ";\n");
    Cursor table = database.Query("SELECT name, sql FROM sqlite_schema WHERE type = 'table' ORDER BY rowid");
    while (table.Next()) {
        const std::string name(table.Text(0));
        std::string values, owner;
        for (Cursor column = database.Query("SELECT name FROM pragma_table_info(?)", name); column.Next();) {
            values += Concat(values.empty() ? "" : " || ', ' || ", "quote(", column.Text(0), ")");
            if (column.Text(0) == (name == "player" ? "id" : "player")) owner = column.Text(0);
        }
        script += Concat("\n", table.Text(1), ";\n");
        const std::string whose =
            owner.empty() ? "" : Concat(" WHERE ", owner, " IN ('', (SELECT player FROM identity))");
        for (Cursor row = database.Query(Concat("SELECT ", values, " FROM ", name, whose)); row.Next();)
            script += Concat("INSERT INTO ", name, " VALUES (", row.Text(0), ");\n");
    }
    return script;
}

void Write(const fs::path& file, std::string_view content) { ReplaceFile(file, AsBytes(content)); }

}  // namespace

std::vector<fs::path> OldSaves() {
    std::vector<fs::path> saves;
    for (const auto& entry : fs::directory_iterator("tests/saves"))
        if (fs::exists(entry.path() / "players.sql")) saves.push_back(entry.path());
    std::ranges::sort(saves);
    return saves;
}

PreferenceValues PreferencesIn(const fs::path& folder) {
    const std::string content = ReadFile(folder / "preferences.bin");
    std::string_view bytes = content;
    PreferenceValues values;
    TakeAll<std::string>(bytes, values);
    TakeAll<int32_t>(bytes, values);
    TakeAll<float>(bytes, values);
    return values;
}

void KeepSave(const fs::path& folder, const fs::path& texts) {
    Database database(folder / "players.db");
    Write(texts / "players.sql", DumpPlayer(database));
    Write(texts / "preferences.txt", AsLines(PreferencesIn(folder)));
    Write(texts / "device-id", ReadFile(folder / "device-id"));
    for (const fs::path file : Sealed) {
        const std::string bytes = ReadFile(folder / file);
        Write(texts / (file.filename().string() + ".hex"), Hexadecimal(bytes.data(), bytes.size()));
    }
}

void RestoreSave(const fs::path& texts, const fs::path& folder) {
    Write(folder / "device-id", ReadFile(texts / "device-id"));
    Database(folder / "players.db").RunScript(ReadFile(texts / "players.sql").c_str());
    const PreferenceValues values = FromLines(ReadFile(texts / "preferences.txt"));
    std::string bytes;
    PutAll<std::string>(values, bytes);
    PutAll<int32_t>(values, bytes);
    PutAll<float>(values, bytes);
    Write(folder / "preferences.bin", bytes);
    for (const fs::path file : Sealed)
        Write(folder / file, FromHexadecimal(ReadFile(texts / (file.filename().string() + ".hex"))));
}

}  // namespace server
