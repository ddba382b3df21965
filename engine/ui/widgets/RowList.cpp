#include "engine/ui/widgets/RowList.h"

#include "engine/ui/UIGroup.h"
#include "engine/ui/screens/ScreenBuilder.h"
#include "engine/ui/screens/ScreenNode.h"
#include "engine/ui/widgets/Image.h"

namespace engine {

REGISTER_COMPONENT(RowList);

void RowList::Resize(int count) {
    const ScreenNode* source = OwnElement().Source();
    if (!source || !source->rowTemplate)
        throw InputError(source ? source->place : Owner().Path(), ": a list needs a <template>");

    EndPopIn();
    if (destroysAtFill)
        for (const Ref<Object>& row : rows) Destroy(row);
    std::erase(rows, nullptr);
    for (const Ref<Object>& row : rows)
        row->ForEachInChildren<Image>([](Image& image) { image.StopWaiting(); }, Among::All);

    shown = std::max(count, 0);
    while (int(rows.size()) < shown) rows.push_back(BuildNode(*source->rowTemplate, &Owner()));
    for (int i = 0; i < int(rows.size()); ++i) rows[i]->SetActive(i < shown);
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
