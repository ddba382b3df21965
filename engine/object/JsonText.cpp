#include "engine/object/JsonText.h"

#include <algorithm>
#include <cmath>
#include <variant>
#include <vector>

#include <nlohmann/json.hpp>

#include "engine/object/Log.h"

namespace engine {

/// The library's own tree that keeps the order of keys copies all members whenever an object grows; this one moves.
struct JsonNode {
    struct Elements : std::vector<JsonNode> {
        bool isObject = false;
    };

    std::string key;  // of a member
    std::variant<std::monostate, bool, int64_t, uint64_t, double, std::string, Elements> value;
};

namespace {

/// Builds the tree from the events of the library's parser.
class TreeBuilder {
public:
    explicit TreeBuilder(JsonNode& root) : root(root) {}

    bool null() { return Add(std::monostate()); }
    bool boolean(bool value) { return Add(value); }
    bool number_integer(int64_t value) { return Add(value); }
    bool number_unsigned(uint64_t value) { return Add(value); }
    bool number_float(double value, const std::string&) { return Add(value); }
    bool string(std::string& value) { return Add(value); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool key(std::string& key) { return nextKey = key, true; }
    bool start_object(size_t) { return Open(true); }
    bool start_array(size_t) { return Open(false); }
    bool end_object() { return open.pop_back(), true; }
    bool end_array() { return open.pop_back(), true; }
    bool parse_error(size_t byte, const std::string&, const nlohmann::json::exception& failure) {
        // The library's own message quotes the text, which may be a secret.
        const bool isRange = dynamic_cast<const nlohmann::json::out_of_range*>(&failure);
        error = isRange ? "a number is out of range" : Concat("no JSON at byte ", byte);
        return false;
    }

    std::string error;

private:
    static constexpr size_t Deepest = 256;

    JsonNode& Next() { return open.empty() ? root : open.back()->emplace_back(JsonNode{std::exchange(nextKey, {})}); }

    template <class T>
    bool Add(const T& value) {
        Next().value.emplace<T>(value);
        return true;
    }

    bool Open(bool isObject) {
        if (open.size() == Deepest) return error = "it is nested too deeply", false;
        open.push_back(&Next().value.emplace<JsonNode::Elements>());
        open.back()->isObject = isObject;
        if (isObject) open.back()->reserve(4);
        return true;
    }

    JsonNode& root;
    std::vector<JsonNode::Elements*> open;
    std::string nextKey;
};

const JsonNode::Elements* ElementsOf(const JsonNode* node) { return std::get_if<JsonNode::Elements>(&node->value); }

template <class T>
std::optional<T> Held(const JsonNode* node) {
    const T* value = std::get_if<T>(&node->value);
    return value ? std::optional(*value) : std::nullopt;
}

bool IsPlainLetter(char letter) { return letter >= 0x20 && uint8_t(letter) < 0x80 && letter != '"' && letter != '\\'; }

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
    constexpr unsigned Lowest[] = {0, 0, 0x80, 0x800, 0x10000};
    return code >= Lowest[length] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF) ? length : 0;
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
        const size_t plain = std::ranges::find_if_not(value, IsPlainLetter) - value.begin();
        text.append(value.data(), plain);
        value.remove_prefix(plain);
        if (value.empty()) break;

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

bool JsonValue::IsNull() const { return std::holds_alternative<std::monostate>(node->value); }
bool JsonValue::IsList() const { return ElementsOf(node) && !ElementsOf(node)->isObject; }
bool JsonValue::IsObject() const { return ElementsOf(node) && ElementsOf(node)->isObject; }
const std::string* JsonValue::Text() const { return std::get_if<std::string>(&node->value); }
std::optional<bool> JsonValue::Bool() const { return Held<bool>(node); }

std::optional<int64_t> JsonValue::Integer() const {
    if (const auto whole = Held<uint64_t>(node); whole && *whole <= INT64_MAX) return int64_t(*whole);
    if (const auto real = Held<double>(node); real && std::abs(*real) < 0x1p63) return int64_t(*real);
    return Held<int64_t>(node);
}

std::optional<uint64_t> JsonValue::Unsigned() const {
    if (const auto whole = Held<uint64_t>(node)) return whole;
    const std::optional<int64_t> whole = Integer();
    return whole >= 0 ? std::optional<uint64_t>(*whole) : std::nullopt;
}

std::optional<double> JsonValue::Real() const {
    if (const auto whole = Held<uint64_t>(node)) return double(*whole);
    if (const auto whole = Held<int64_t>(node)) return double(*whole);
    const std::string* text = Text();
    if (text && *text == "NaN") return NAN;
    if (text && *text == "Infinity") return INFINITY;
    if (text && *text == "-Infinity") return -INFINITY;
    return Held<double>(node);
}

size_t JsonValue::Count() const { return ElementsOf(node) ? ElementsOf(node)->size() : 0; }
JsonValue JsonValue::At(size_t index) const { return (*ElementsOf(node))[index]; }
const std::string& JsonValue::KeyAt(size_t index) const { return (*ElementsOf(node))[index].key; }

JsonDocument::JsonDocument(std::string_view text) : root(std::make_unique<JsonNode>()) {
    TreeBuilder builder(*root);
    if (nlohmann::json::sax_parse(text, &builder)) return;
    error = std::move(builder.error);
    *root = {};
}

JsonDocument::~JsonDocument() = default;

}  // namespace engine
