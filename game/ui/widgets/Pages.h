// One place that shows one of several things: the pages of a tab bar, or a list in each of its states.
#pragma once

#include "engine/ui/Switcher.h"
#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/Toggle.h"

namespace game {

using namespace engine;

/// Fades between the groups with the id `pages`, in the order of the toggles in `tabs`.
class TabBar : public Component {
public:
    int Open() const { return tabs->Chosen(); }
    /// As if that tab had been tapped.
    void Open(int index) { tabs->Choose(index); }

    WidgetEvent<int> opened{"opened"};

private:
    void Enabled() override;
    void Switch(int index);

    Ref<ToggleGroup> tabs;
    std::vector<Ref<UIGroup>> pages;
    FIELDS(TabBar, tabs, pages)

    Switcher switcher;
};

/// A list that shows placeholders until its first fill, and a helpful note while it has no rows.
class ListView : public Component {
public:
    void ShowLoading();

    /// As RowList::Fill.
    template <class Row>
    void Fill(auto&& items, const auto&... how) {
        rows->Fill<Row>(items, how...);
        Show(false);
    }

    Ref<RowList> rows;

private:
    void Created() override { ShowLoading(); }
    void Show(bool loading);

    Ref<Object> whileLoading;
    Ref<Object> whileEmpty;
    FIELDS(ListView, rows, whileLoading, whileEmpty)
};

}  // namespace game
