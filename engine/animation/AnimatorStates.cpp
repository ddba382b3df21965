#include "engine/animation/AnimatorStates.h"

#include "engine/object/Json.h"

namespace engine {
namespace {

template <class Item>
int IndexOf(const std::vector<Item>& items, std::string_view name) {
    const auto item = std::ranges::find(items, name, &Item::name);
    return item != items.end() ? int(item - items.begin()) : -1;
}

template <class Item>
int Require(const std::vector<Item>& items, const std::string& name) {
    const int index = IndexOf(items, name);
    if (index < 0) throw InputError("it has nothing called \"", name, "\"");
    return index;
}

}  // namespace

int AnimatorStates::FindParameter(std::string_view name) const { return IndexOf(parameters, name); }

void AnimatorStates::Encode(ByteWriter& writer) const { writer.Write(ToJson(*this)); }

AnimatorStates AnimatorStates::Decode(ByteReader& reader) {
    AnimatorStates states;
    if (const ReadResult read = FromJson(reader.Get<std::string>(), states); !read) throw InputError(read.error);
    return states;
}

void AnimatorStates::Prepare() {
    for (Layer& layer : layers) {
        if (layer.states.empty()) throw InputError("one of its layers has no state");
        for (State& state : layer.states) {
            if (!state.blendX.empty()) state.x = Require(parameters, state.blendX);
            if (!state.blendY.empty()) state.y = Require(parameters, state.blendY);
            for (Motion& motion : state.motions) motion.loaded = Handle<AnimationClip>(motion.clip);
        }
        for (Transition& transition : layer.transitions) {
            if (!transition.from.empty()) transition.fromIndex = Require(layer.states, transition.from);
            transition.toIndex = Require(layer.states, transition.to);
            for (Condition& condition : transition.conditions)
                condition.index = Require(parameters, condition.parameter);
        }
    }
}

void AnimatorStates::Finish() const {
    for (const Layer& layer : layers)
        for (const State& state : layer.states)
            for (const Motion& motion : state.motions)
                if (!motion.loaded) throw InputError("its clip \"", motion.clip, "\" is missing");
}

}  // namespace engine
