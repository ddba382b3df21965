#include "engine/render/landscape/PlantCards.h"

#include <algorithm>

namespace engine {

PlantCards::Bed::Bed(PlantCards& cards, std::span<const PlantCard> planted)
    : all(cards), count(uint32_t(planted.size() / Grove::InClump)) {
    const auto find = [this] { return std::search_n(all.taken.begin(), all.taken.end(), count, false); };
    while (find() == all.taken.end()) all.Grow();
    first = uint32_t(find() - all.taken.begin());
    std::fill_n(all.taken.begin() + first, count, true);
    for (uint32_t clump = 0; clump < count; ++clump) {
        std::copy_n(&planted[clump * Grove::InClump], Grove::InClump, all.At(first + clump));
        all.rows[(first + clump) / ClumpsInRow] = Row::Missing;
    }
}

PlantCards::Bed::~Bed() { std::fill_n(all.taken.begin() + first, count, false); }

void PlantCards::Grow() {
    fields.push_back(std::make_unique<PlantCard[]>(ClumpsInField * Grove::InClump));
    rows.resize(fields.size() * RowsInField, Row::Missing);
    taken.resize(fields.size() * ClumpsInField);
}

bool PlantCards::IsHeld() const { return texture.Exists() && texture.Size().y == int(rows.size()); }

void PlantCards::Show(std::span<const float> clumps) {
    if (!IsHeld()) std::ranges::replace(rows, Row::Held, Row::Missing);
    for (const float clump : clumps) {
        Row& row = rows[size_t(clump) / ClumpsInRow];
        if (row != Row::Missing) continue;
        row = Row::Wanted;
        isBehind = true;
    }
}

void PlantCards::Bind(int unit) const {
    if (!IsHeld()) texture.Allocate({TexelsAcross, int(rows.size())}, gl::Texture::Format::Floats);
    if (std::exchange(isBehind, false)) {
        for (auto first = rows.begin(); (first = std::ranges::find(first, rows.end(), Row::Wanted)) != rows.end();) {
            const size_t place = size_t(first - rows.begin());
            const auto fieldEnd = first + std::ptrdiff_t(RowsInField - place % RowsInField);
            const auto end = std::find_if(first, fieldEnd, [](Row row) { return row != Row::Wanted; });
            texture.Update({0, place}, {TexelsAcross, end - first}, At(place * ClumpsInRow));
            std::fill(first, end, Row::Held);
            first = end;
        }
    }
    texture.Bind(unit);
}

}  // namespace engine
