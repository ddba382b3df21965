#include "engine/physics/Layers.h"

#include "engine/object/Log.h"

namespace engine {
namespace {

std::span<const LayerRow> table;
std::array<LayerMask, 32> avoided;

}  // namespace

void UseLayerTable(std::span<const LayerRow> rows) {
    table = rows;
    avoided.fill(0);
    for (const LayerRow& row : rows) avoided.at(row.number) = ~row.collidesWith;
}

bool LayersMeet(int a, int b) { return !(avoided[a] & MaskOf(b)) && !(avoided[b] & MaskOf(a)); }

int LayerNamed(std::string_view name) {
    const auto row = std::ranges::find(table, name, &LayerRow::name);
    if (row != table.end()) return row->number;
    return name == "Default" ? 0 : -1;
}

LayerMask Layers(std::string_view name) {
    const int number = LayerNamed(name);
    if (number >= 0) return MaskOf(number);
    LOG_ERROR("There is no layer \"", name, "\"");
    return 0;
}

}  // namespace engine
