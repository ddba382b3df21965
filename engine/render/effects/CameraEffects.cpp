#include "engine/render/effects/CameraEffects.h"

#include "engine/assets/Assets.h"
#include "engine/object/Json.h"
#include "engine/render/Rendering.h"

namespace engine {

REGISTER_COMPONENT(PostEffects);
REGISTER_COMPONENT(BlurEffect);
REGISTER_COMPONENT(Backdrop);

void PostSettings::Encode(ByteWriter& writer) const { writer.Write(ToJson(*this)); }

PostSettings PostSettings::Decode(ByteReader& reader) {
    PostSettings settings;
    if (const ReadResult result = FromJson(reader.Get<std::string>(), settings); !result)
        throw InputError(result.error);
    return settings;
}

void PostEffects::Created() {
    if (!preset.empty()) LoadPreset(preset);
}

void PostEffects::LoadPreset(std::string_view name) {
    const Handle<PostSettings> found = Service<Assets>().LoadNow<PostSettings>(name);
    if (!found) return LOG_ERROR("There is no preset of post effects called \"", name, "\"");
    settings = *found;
}

void BlurEffect::Enabled() {
    hasStill = false;
    Service<Rendering>().Live<BlurEffect>().push_back(this);
}

void BlurEffect::Disabled() { std::erase(Service<Rendering>().Live<BlurEffect>(), this); }

}  // namespace engine
