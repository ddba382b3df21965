#include "game/ui/widgets/SelectionButton.h"

#include "game/ui/UIManager.h"

namespace game {

void SelectionButton::Set(const std::string& itemId) {
    Owner().name = ItemId = itemId;
    UIManager::Instance->SetImageSpriteAsync(itemId, *image);
    nameText->SetKey(itemId);
}

}  // namespace game
