#include "engine/ui/widgets/Dropdown.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/RowList.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

REGISTER_COMPONENT(Dropdown);

void Dropdown::Created() {
    Button::Created();
    SetSilently(index);
}

void Dropdown::Enabled() {
    Listen<&Dropdown::Open>(onClick);
    Listen<&Dropdown::Close>(sheet->onClick);
}

void Dropdown::Destroyed() {
    if (sheet) Destroy(sheet->Owner());
}

void Dropdown::Frame() {
    if (IsOpen()) IsInteractable() ? PlaceList() : Close();
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
    options = std::move(texts);
    SetSilently(index);
    if (IsOpen()) FillList();
}

void Dropdown::SetIndex(int value) {
    const int before = index;
    SetSilently(value);
    if (index != before) changed.Raise(int(index));
}

void Dropdown::SetSilently(int value) {
    index = std::clamp(value, 0, std::max(int(options.size()) - 1, 0));
    caption->SetText(options.empty() ? "" : options[index]);
}

void Dropdown::Open() {
    const Canvas* canvas = OwnElement().OwnCanvas();
    if (!canvas || options.empty()) return;
    sheet->Owner().SetParent(&canvas->Owner(), Keep::LocalPose);
    sheet->Owner().SetSiblingIndex(canvas->Owner().ChildCount());
    sheet->Owner().SetActive(true);
    OwnElement().Set(state::focus);
    FillList();
    PlaceList();
    listView->ScrollTo(list->At<Element>(index));
}

void Dropdown::Close() {
    if (sheet) sheet->Owner().SetActive(false);
    if (IsAlive()) OwnElement().Set(state::focus, false);
}

void Dropdown::FillList() {
    list->Fill<Button>(options, [this](Button& row, const std::string& option, int position) {
        list->At<Text>(position).SetText(option);
        row.OwnElement().Set(state::on, position == index);
        row.onClick.Replace([this, position] {
            Close();
            SetIndex(position);
        });
    });
}

// Below the field where there is room, else moved up until it fits.
void Dropdown::PlaceList() {
    const Area field = OwnElement().AreaOnCanvas();
    listBox->SetWidth(Length::Units(field.size.x));
    listBox->LayoutNow();
    const Vec2 canvas = sheet->OwnElement().Size();
    const Sides& margin = listBox->CurrentStyle().box.margin;
    const float top = std::min(field.High().y + margin.top, canvas.y - listBox->Size().y - margin.bottom);
    const float x = sheet->OwnElement().IsMirrored() ? canvas.x - field.Centre().x : field.Centre().x;
    listBox->SetAnchor(Length::Units(x), Length::Units(top + listBox->Size().y / 2));
}

}  // namespace engine
