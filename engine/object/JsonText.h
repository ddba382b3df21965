// The two ends of JSON that field kinds work with: a writer of text, and a view of a parsed value.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class JsonWriter {
public:
    void Null() { Raw("null"); }
    void Bool(bool value) { Raw(value ? "true" : "false"); }
    void Integer(int64_t value);
    void Unsigned(uint64_t value);
    /// The shortest form that reads back to the same bits. What JSON has no number for becomes a text.
    void Real(float value);
    void Real(double value);
    void Text(std::string_view value);
    /// A value that is JSON already.
    void Raw(std::string_view json);

    void Begin(char bracket);
    void Key(std::string_view key);
    void End(char bracket);

    std::string text;

private:
    bool needsComma = false;
};

struct JsonNode;

class JsonValue {
public:
    JsonValue(const JsonNode& node) : node(&node) {}

    bool IsNull() const;
    bool IsList() const;
    bool IsObject() const;
    std::optional<bool> Bool() const;
    /// Any number; fractions are cut off. None beyond the range.
    std::optional<int64_t> Integer() const;
    std::optional<uint64_t> Unsigned() const;
    std::optional<double> Real() const;
    const std::string* Text() const;

    /// Elements of a list or members of an object, in their order.
    size_t Count() const;
    JsonValue At(size_t index) const;
    const std::string& KeyAt(size_t index) const;

private:
    const JsonNode* node;
};

class JsonDocument {
public:
    explicit JsonDocument(std::string_view text);
    ~JsonDocument();

    JsonValue Root() const { return *root; }

    std::string error;  // empty if the text was JSON

private:
    std::unique_ptr<JsonNode> root;
};

}  // namespace engine
