#include "engine/object/JsonText.h"

#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/object/Log.h"

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

template <class Real>
void WriteReal(JsonWriter& writer, Real value) {
    if (std::isnan(value)) return writer.Text("NaN");
    if (std::isinf(value)) return writer.Text(value > 0 ? "Infinity" : "-Infinity");
    // Read as a whole number, "-0" would lose its sign.
    writer.Raw(value == 0 && std::signbit(value) ? "-0.0" : Concat(value));
}

/// The length of the UTF-8 sequence at the start of the text; 0 if it is none.
size_t SequenceLength(std::string_view text) {
    const unsigned first = uint8_t(text[0]);
    const size_t length = first < 0x80 ? 1 : first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    if (length < 2) return length;
    if (length > text.size() || first > 0xF4) return 0;
    unsigned code = first & (0xFF >> (length + 1));
    for (size_t i = 1; i < length; ++i) {
        if ((uint8_t(text[i]) & 0xC0) != 0x80) return 0;
        code = code << 6 | (text[i] & 0x3F);
    }
    constexpr unsigned lowest[] = {0, 0, 0x80, 0x800, 0x10000};
    return code >= lowest[length] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF) ? length : 0;
}

}  // namespace

void JsonWriter::Raw(std::string_view json) {
    if (needsComma) text += ',';
    text += json;
    needsComma = true;
}

void JsonWriter::Integer(int64_t value) { Raw(Concat(value)); }
void JsonWriter::Unsigned(uint64_t value) { Raw(Concat(value)); }
void JsonWriter::Real(float value) { WriteReal(*this, value); }
void JsonWriter::Real(double value) { WriteReal(*this, value); }

void JsonWriter::Text(std::string_view value) {
    Raw("\"");
    while (!value.empty()) {
        const char first = value[0];
        const size_t length = SequenceLength(value);
        if (length == 0) {
            text += "\uFFFD";  // a broken byte must not make the whole record unreadable
        } else if (first == '"' || first == '\\') {
            text += {'\\', first};
        } else if (first == '\n') {
            text += "\\n";
        } else if (uint8_t(first) < 0x20) {
            text += {'\\', 'u', '0', '0', char('0' + first / 16), "0123456789abcdef"[first % 16]};
        } else {
            text += value.substr(0, length);
        }
        value.remove_prefix(std::max<size_t>(length, 1));
    }
    text += '"';
}

void JsonWriter::Begin(char bracket) {
    Raw({&bracket, 1});
    needsComma = false;
}

void JsonWriter::Key(std::string_view key) {
    Text(key);
    text += ':';
    needsComma = false;
}

void JsonWriter::End(char bracket) {
    text += bracket;
    needsComma = true;
}

bool JsonValue::IsNull() const { return value->is_null(); }
bool JsonValue::IsList() const { return value->is_array(); }
bool JsonValue::IsObject() const { return value->is_object(); }
const std::string* JsonValue::Text() const { return value->get_ptr<const std::string*>(); }

std::optional<bool> JsonValue::Bool() const {
    return value->is_boolean() ? std::optional(value->get<bool>()) : std::nullopt;
}

std::optional<int64_t> JsonValue::Integer() const {
    if (value->is_number_unsigned() && value->get<uint64_t>() > INT64_MAX) return std::nullopt;
    if (value->is_number_float() && !(std::abs(value->get<double>()) < 0x1p63)) return std::nullopt;
    return value->is_number() ? std::optional(value->get<int64_t>()) : std::nullopt;
}

std::optional<uint64_t> JsonValue::Unsigned() const {
    if (value->is_number_unsigned()) return value->get<uint64_t>();
    const std::optional<int64_t> whole = Integer();
    return whole >= 0 ? std::optional<uint64_t>(*whole) : std::nullopt;
}

std::optional<double> JsonValue::Real() const {
    if (value->is_number()) return value->get<double>();
    const std::string* text = Text();
    if (text && *text == "NaN") return NAN;
    if (text && *text == "Infinity") return INFINITY;
    if (text && *text == "-Infinity") return -INFINITY;
    return std::nullopt;
}

size_t JsonValue::Count() const { return value->size(); }

JsonValue JsonValue::At(size_t index) const {
    if (IsList()) return (*value)[index];
    return value->get_ref<const Json::object_t&>().begin()[index].second;
}

const std::string& JsonValue::KeyAt(size_t index) const {
    return value->get_ref<const Json::object_t&>().begin()[index].first;
}

JsonDocument::JsonDocument(std::string_view text) : root(std::make_unique<Json>()) {
    // The library's own message quotes the text, which may be a secret.
    try {
        *root = Json::parse(text);
    } catch (const Json::parse_error& failure) {
        error = Concat("no JSON at byte ", failure.byte);
    } catch (const Json::out_of_range&) {
        error = "a number is out of range";
    }
}

JsonDocument::~JsonDocument() = default;

}  // namespace engine
