// Rows made from the <template> of its element, and used again at every fill.
#pragma once

#include <ranges>

#include "engine/ui/Element.h"

namespace engine {

///     list->Fill<MissionRow>(missions, [](MissionRow& row, const Mission& mission) { row.Show(mission); });
class RowList : public Widget {
public:
    /// Shows the first `count` rows, makes those that are lacking and hides the rest. Pictures that the rows still
    /// wait for, and a running PopIn, are dropped.
    void Resize(int count);
    int Count() const { return shown; }
    Object& RowObject(int index) const { return *rows.at(index); }

    template <class Row>
    Row& At(int index) const {
        Row* row = RowObject(index).GetInChildren<Row>(Among::All);
        ASSERT(row, "the template of ", Owner().Path(), " lacks the class of its rows");
        return *row;
    }

    /// `fill` takes the row and the item, and may take the index too.
    template <class Row, std::ranges::sized_range Items>
    void Fill(Items&& items, const auto& fill) {
        Resize(int(std::ranges::size(items)));
        int index = 0;
        for (auto&& item : items) {
            if constexpr (requires { fill(At<Row>(index), item, index); }) {
                fill(At<Row>(index), item, index);
            } else {
                fill(At<Row>(index), item);
            }
            ++index;
        }
    }

    /// Lets the shown rows appear one after another.
    void PopIn(float secondsEach = 0.5f, float secondsApart = 0.1f);

    bool destroysAtFill = false;  // every fill makes new rows
    FIELDS(RowList, destroysAtFill)

private:
    void EndPopIn();

    std::vector<Ref<Object>> rows;
    int shown = 0;
    bool popping = false;
};

}  // namespace engine
