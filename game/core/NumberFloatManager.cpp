#include "game/core/NumberFloatManager.h"

#include "engine/object/Object.h"
#include "game/records/CustomData.h"

namespace game {

REGISTER_COMPONENT(NumberFormat);

void NumberFormat::Started() {
    TextTarget* label = Owner().Get<TextTarget>();
    const std::optional<int> number = label ? custom::WholeNumber(label->ShownText()) : std::nullopt;
    if (!number) return LOG_ERROR(Owner().Path(), " shows no whole number.");
    label->ShowText(NumberFloatManager::NumberFix(*number));
}

}  // namespace game
