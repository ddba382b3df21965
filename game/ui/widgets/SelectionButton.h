// One item of a picker: its picture and name, both found by its id. Each kind announces its choice by its own event:
//
//     SELECTION_BUTTON(TruckSelectionButton);                                     // header
//     REGISTER_COMPONENT(TruckSelectionButton);                                   // source
//     void TruckSelectionButton::Announce() const { UIInitialize::TruckSelected.Raise(ItemId); }
#pragma once

#include "engine/ui/Ui.h"

namespace game {

using namespace engine;

class SelectionButton : public Widget {
public:
    void Set(const std::string& itemId);
    virtual void Announce() const = 0;

    std::string ItemId;

protected:
    Ref<Image> image;
    Ref<Text> nameText;
    FIELDS(SelectionButton, image, nameText)
};

#define SELECTION_BUTTON(Class)                  \
    class Class final : public SelectionButton { \
        void Announce() const override;          \
    }

}  // namespace game
