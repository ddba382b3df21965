// The states of an animator and the ways between them. An asset: recipes fill it in, and many animators share it.
#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/assets/Handle.h"
#include "engine/object/Fields.h"

namespace engine {

struct AnimatorStates {
    static constexpr std::string_view assetType = "animator";

    NESTED_ENUM(Test, Greater, Less, Equal, NotEqual, IsSet, IsClear);

    /// Floats, whole numbers and flags are all numbers. A trigger is cleared by the transition that it starts.
    struct Parameter {
        std::string name;
        float value = 0;
        bool isTrigger = false;
        FIELDS(Parameter, name, value, isTrigger)
    };

    struct Motion {
        std::string clip;  // its key
        Vec2 at;           // the values of the state's parameters at which it plays alone
        FIELDS(Motion, clip, at)

        Handle<AnimationClip> loaded;
    };

    /// Several motions are blended by one or two parameters, and keep in step.
    struct State {
        std::string name;
        std::vector<Motion> motions;
        std::string blendX, blendY;
        float speed = 1;
        FIELDS(State, name, motions, blendX, blendY, speed)

        int x = -1, y = -1;
    };

    struct Condition {
        std::string parameter;
        Test test = Test::IsSet;
        float value = 0;
        FIELDS(Condition, parameter, test, value)

        int index = -1;
    };

    /// The first one whose conditions all hold is taken, also in the middle of a blend.
    struct Transition {
        std::string from;  // empty: any other state
        std::string to;
        std::vector<Condition> conditions;
        float seconds = 0.2f;  // of the blend
        float afterPhase = 0;  // not before the state has played so many of its lengths
        FIELDS(Transition, from, to, conditions, seconds, afterPhase)

        int fromIndex = -1, toIndex = -1;
    };

    /// It begins in its first state. Later layers lie over earlier ones; only the first moves the figure.
    struct Layer {
        std::vector<State> states;
        std::vector<Transition> transitions;
        std::vector<std::string> mask;  // these joints with all below them; none: every joint
        float weight = 1;
        FIELDS(Layer, states, transitions, mask, weight)
    };

    /// -1 if there is none.
    int FindParameter(std::string_view name) const;

    void Encode(ByteWriter& writer) const;
    static AnimatorStates Decode(ByteReader& reader);
    /// Loads the clips and turns names into numbers. Throws an InputError for a name that is unknown.
    void Prepare();
    void Finish() const;

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    FIELDS(AnimatorStates, parameters, layers)
};

}  // namespace engine
