#include "game/core/Deployment.h"

#include "engine/assets/Files.h"
#include "engine/object/Json.h"

namespace game {

Deployment::Deployment() {
    const std::filesystem::path file = Engine::Current().settings.assetFolder / "deployment.json";
    if (!std::filesystem::exists(file)) return;
    const ReadResult read = SetFields(FieldsOf(*this), ReadFile(file));
    if (!read) throw InputError(file.string(), ": ", read.error);
}

}  // namespace game
