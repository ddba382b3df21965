// The names of the 32 layers, and which of them meet.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace engine {

/// One bit for each layer.
using LayerMask = uint32_t;

inline constexpr LayerMask AllLayers = ~0u;

template <class... Numbers>
constexpr LayerMask MaskOf(Numbers... layers) {
    return (0u | ... | (1u << layers));
}

struct LayerRow {
    int number;
    std::string_view name;
    LayerMask collidesWith = AllLayers;  // two layers meet, as solids or as triggers, if both rows agree
};

/// The rows must last for the rest of the run. Without a table only "Default" has a name, and all layers meet.
void UseLayerTable(std::span<const LayerRow> rows);

bool LayersMeet(int a, int b);
/// -1 if no layer has that name.
int LayerNamed(std::string_view name);

/// A search by text: for set-up. An unknown name is logged and adds nothing.
LayerMask Layers(std::string_view name);

template <class... Names>
LayerMask Layers(std::string_view first, std::string_view second, Names... rest) {
    return Layers(first) | Layers(second, rest...);
}

}  // namespace engine
