#include "engine/ui/widgets/RowList.h"

#include "engine/ui/UIGroup.h"
#include "engine/ui/screens/ScreenBuilder.h"
#include "engine/ui/screens/ScreenNode.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Toggle.h"

namespace engine {

REGISTER_COMPONENT(RowList);

void RowList::Resize(int count) {
    const ScreenNode* source = OwnElement().Source();
    if (!source || !source->rowTemplate)
        throw InputError(source ? source->place : Owner().Path(), ": a list needs a <template>");

    EndPopIn();
    std::erase(rows, nullptr);
    for (const Ref<Object>& row : rows)
        row->ForEachInChildren<Image>([](Image& image) { image.StopWaiting(); }, Among::All);

    shown = std::max(count, 0);
    while (int(rows.size()) < shown) AddRow(*source->rowTemplate);
    for (int i = 0; i < int(rows.size()); ++i) rows[i]->SetActive(i < shown);
}

void RowList::AddRow(const ScreenNode& rowTemplate) {
    Object& row = BuildNode(rowTemplate, &Owner());
    rows.push_back(row);
    const auto indexOf = [this, self = Ref(row)] { return int(std::ranges::find(rows, self) - rows.begin()); };
    const auto pick = [this, indexOf] {
        Reveal(indexOf());
        picked.Raise(indexOf());
    };
    if (Toggle* toggle = row.Get<Toggle>())
        toggle->changed.Add(*this, [pick](bool on) {
            if (on) pick();
        });
    for (Button* button : row.GetAllInChildren<Button>(Among::All)) {
        if (&button->Owner() == &row) {
            button->onClick.Add(*this, pick);
        } else {
            button->onClick.Add(*this, [this, indexOf, id = button->Owner().name] { pressed.Raise(indexOf(), id); });
        }
    }
}

void RowList::Choose(int index) {
    if (Toggle* toggle = index >= 0 && index < shown ? rows[index]->Get<Toggle>() : nullptr) toggle->SetOn(true);
}

int RowList::Chosen() const {
    for (int i = 0; i < shown; ++i)
        if (const Toggle* toggle = rows[i]->Get<Toggle>(); toggle && toggle->IsOn()) return i;
    return -1;
}

void RowList::ClearChoice() {
    for (const Ref<Object>& row : rows)
        if (Toggle* toggle = row ? row->Get<Toggle>() : nullptr) toggle->SetSilently(false);
}

void RowList::Reveal(int index) {
    if (ScrollView* view = Owner().GetInParents<ScrollView>()) view->Reveal(*RowObject(index).Get<Element>());
}

void RowList::PopIn(float secondsEach, float secondsApart) {
    popping = true;
    for (int i = 0; i < shown; ++i) {
        UIGroup& group = rows[i]->GetOrAdd<UIGroup>();
        HideGroup(group);
        engine::PopIn(group, secondsEach, {.delay = float(i) * secondsApart});
    }
}

void RowList::EndPopIn() {
    if (!std::exchange(popping, false)) return;
    for (const Ref<Object>& row : rows)
        if (row) ShowGroup(row->Get<UIGroup>());
}

}  // namespace engine
