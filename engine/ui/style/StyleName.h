// The name of a style ("primary") or of a state (":pressed"), looked up once and then a number.
#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

class StyleName {
public:
    StyleName(std::string_view text);
    StyleName(const char* text) : StyleName(std::string_view(text)) {}

    int Number() const { return number; }
    bool operator==(const StyleName&) const = default;

private:
    uint16_t number;
};

/// The states that the engine's widgets give their elements.
namespace state {
inline const StyleName pressed = ":pressed";
inline const StyleName disabled = ":disabled";
inline const StyleName on = ":on";
inline const StyleName focus = ":focus";
inline const StyleName empty = ":empty";
inline const StyleName moving = ":moving";
inline const StyleName loading = ":loading";
inline const StyleName low = ":low";
}  // namespace state

}  // namespace engine
