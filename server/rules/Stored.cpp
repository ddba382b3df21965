#include "server/rules/Stored.h"

#include <cmath>

namespace server {

using namespace engine;

namespace {

void WriteScalar(JsonValue json, JsonWriter& writer) {
    if (json.IsNull()) return writer.Null();
    if (const std::string* text = json.Text()) return writer.Text(*text);
    if (const std::optional<bool> truth = json.Bool()) return writer.Bool(*truth);
    const double number = json.Real().value_or(0);
    const std::optional<int64_t> whole = json.Integer();
    whole&& double(*whole) == number ? writer.Integer(*whole) : writer.Real(number);
}

/// Copies all but the value at the path `lost`, which is spelt as a Reading spells it. Says whether it was there.
bool WriteWithout(const std::string& lost, JsonValue json, const std::string& path, JsonWriter& writer) {
    if (!json.IsList() && !json.IsObject()) return WriteScalar(json, writer), false;
    bool isFound = false;
    writer.Begin(json.IsList() ? '[' : '{');
    for (size_t i = 0; i < json.Count(); ++i) {
        const std::string inner =
            json.IsList() ? Concat(path, "[", i, "]") : Concat(path, path.empty() ? "" : ".", json.KeyAt(i));
        if (inner == lost) {
            isFound = true;
            continue;
        }
        if (json.IsObject()) writer.Key(json.KeyAt(i));
        isFound |= WriteWithout(lost, json.At(i), inner, writer);
    }
    writer.End(json.IsList() ? ']' : '}');
    return isFound;
}

}  // namespace

StoredRead ReadStored(std::string_view text, const ReadJson& read) {
    static const ReadOptions options{.distrust = true};
    std::string losses, remaining(text);
    while (true) {
        const JsonDocument document(remaining);
        if (!document.error.empty()) return {false, document.error};
        Reading reading{options};
        if (read(document.Root(), reading)) return {true, losses};
        losses += Concat(losses.empty() ? "" : "; ", reading.Error());
        JsonWriter writer;
        if (!WriteWithout(reading.path, document.Root(), "", writer)) return {false, losses};
        remaining = std::move(writer.text);
    }
}

}  // namespace server
