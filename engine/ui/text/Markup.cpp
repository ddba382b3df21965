#include "engine/ui/text/Markup.h"

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

std::optional<float> ParseScale(std::string_view value, float fontSize) {
    int number = 0;
    const auto [rest, error] = std::from_chars(value.data(), value.data() + value.size(), number);
    if (error != std::errc() || number <= 0) return std::nullopt;
    return std::min(float(number) / (value.ends_with('%') ? 100 : fontSize), 8.0f);
}

// False when the tag is none of ours.
bool ApplyTag(std::string_view tag, float fontSize, std::vector<Emphasis>& open) {
    if (tag == "/b" || tag == "/color" || tag == "/size") {
        if (open.size() > 1) open.pop_back();
        return true;
    }
    Emphasis next = open.back();
    if (tag == "b") {
        next.bold = true;
    } else if (tag.starts_with("color=")) {
        next.color = Color::Parse(tag.substr(6));
        if (!next.color) return false;
    } else if (const auto scale = tag.starts_with("size=") ? ParseScale(tag.substr(5), fontSize) : std::nullopt) {
        next.scale = *scale;
    } else {
        return false;
    }
    open.push_back(next);
    return true;
}

}  // namespace

std::vector<MarkupSpan> ParseMarkup(std::string_view text, float fontSize) {
    std::vector<MarkupSpan> spans;
    std::vector<Emphasis> open(1);
    size_t start = 0;
    for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
        const size_t end = text.find('>', at);
        if (end == text.npos) break;
        const Emphasis before = open.back();
        if (!ApplyTag(text.substr(at + 1, end - at - 1), fontSize, open)) continue;
        if (at > start) spans.push_back({text.substr(start, at - start), before});
        start = end + 1;
    }
    if (start < text.size()) spans.push_back({text.substr(start), open.back()});
    return spans;
}

}  // namespace engine
