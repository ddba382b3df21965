// All plants of a landscape as cards. The graphics chip holds them, and turns to the eye those that a view shows: see
// TurnCard in shaders/Model.glsl.
#pragma once

#include "engine/render/gl/Gl.h"
#include "engine/render/landscape/Grove.h"

namespace engine {

class PlantCards {
public:
    static constexpr int TexelsAcross = 2048;

    /// Room for the cards of a tile, for as long as it is there.
    class Bed {
    public:
        Bed(PlantCards& cards, std::span<const PlantCard> planted);
        Bed(const Bed&) = delete;
        ~Bed();

        uint32_t FirstClump() const { return first; }

    private:
        PlantCards& all;
        uint32_t first = 0, count;  // clumps
    };

    /// They are drawn next. Only then does the chip get those that it lacks, or a frame would wait when land comes.
    void Show(std::span<const float> clumps);
    /// For drawing passes.
    void Bind(int unit) const;

private:
    static constexpr size_t ClumpsInRow = TexelsAcross * sizeof(Vec4) / sizeof(PlantCard) / Grove::InClump;
    static constexpr size_t RowsInField = 64, ClumpsInField = RowsInField * ClumpsInRow;
    enum class Row : uint8_t { Missing, Wanted, Held };  // by the chip

    void Grow();
    bool IsHeld() const;
    auto At(size_t clump) const { return fields[clump / ClumpsInField].get() + clump % ClumpsInField * Grove::InClump; }

    std::vector<std::unique_ptr<PlantCard[]>> fields;  // one by one, or all plants would have to move for a new tile
    std::vector<bool> taken;                           // clumps
    mutable std::vector<Row> rows;
    mutable bool isBehind = false;
    mutable gl::Texture texture;
};

}  // namespace engine
