// One of many options, chosen from a list that opens over everything else on the canvas.
#pragma once

#include "engine/ui/widgets/Button.h"

namespace engine {

class RowList;
class ScrollView;
class Text;

class Dropdown : public Button {
public:
    /// Keeps the index as far as the new options allow, silently.
    void SetOptions(std::vector<std::string> texts);

    int Index() const { return index; }
    /// Clamps, then raises `changed` if it differs.
    void SetIndex(int value);
    void SetSilently(int value);

    bool IsOpen() const { return sheet && sheet->Owner().IsActiveSelf(); }
    void Open();
    void Close();

    WidgetEvent<int> changed{"changed"};

private:
    void Created() override;
    void Enabled() override;
    void SwitchedOff() override { Close(); }
    void Destroyed() override;
    void Frame() override;
    void FillList();
    void PlaceList();

    std::vector<std::string> options;
    int index = 0;
    Ref<Text> caption;
    Ref<Button> sheet;  // covers the canvas while the list is open; a tap on it closes the list
    Ref<Element> listBox;
    Ref<ScrollView> listView;
    Ref<RowList> list;
    MORE_FIELDS(Dropdown, Control, options, index, caption, sheet, listBox, listView, list)
};

}  // namespace engine
