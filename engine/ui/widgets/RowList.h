// Rows made from the <template> of its element, and used again at every fill.
#pragma once

#include <ranges>

#include "engine/ui/Element.h"

namespace engine {

struct ScreenNode;

/// Rows outlive a fill, so a fill only shows things and adds no handlers. Those belong to the list:
///
///     Listen<&Offers::Choose>(list->picked);
///     list->Fill<MissionRow>(missions, &Mission::id, [](MissionRow& row, const Mission& mission) { … });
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

    /// for (MissionRow& row : list->Rows<MissionRow>()) …
    template <class Row>
    auto Rows() const {
        return std::views::iota(0, shown) | std::views::transform([this](int index) -> Row& { return At<Row>(index); });
    }

    /// `fill` takes the row and the item, and may take the index too. No row is chosen afterwards, unless it says so.
    template <class Row, std::ranges::sized_range Items>
    void Fill(Items&& items, const auto& fill) {
        Resize(int(std::ranges::size(items)));
        ClearChoice();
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

    /// The same, and each row's object is named by `idOf` its item.
    template <class Row, std::ranges::sized_range Items>
    void Fill(Items&& items, const auto& idOf, const auto& fill) {
        Fill<Row>(items, fill);
        int index = 0;
        for (auto&& item : items) RowObject(index++).name = std::invoke(idOf, item);
    }

    /// As if that row, a toggle, had been tapped. An index beyond the rows changes nothing.
    void Choose(int index);
    /// -1 while no row is on.
    int Chosen() const;
    void ClearChoice();
    /// Scrolls it into view, as every row is that gets picked.
    void Reveal(int index);

    /// A row that is a button was tapped, or one that is a toggle was turned on.
    WidgetEvent<int> picked{"picked"};
    /// A button inside a row was tapped: the row's index and the button's id.
    WidgetEvent<int, std::string> pressed{"pressed"};

    /// Lets the shown rows appear one after another.
    void PopIn(float secondsEach = 0.5f, float secondsApart = 0.1f);

private:
    void AddRow(const ScreenNode& rowTemplate);
    void EndPopIn();

    std::vector<Ref<Object>> rows;
    int shown = 0;
    bool popping = false;
};

}  // namespace engine
