#include "engine/ui/UIGroup.h"

#include "engine/object/Recycled.h"

namespace engine {

REGISTER_COMPONENT(UIGroup);

class GroupOperation final : public Motion, public Recycled {
public:
    static constexpr float SmallScale = 0.7f;

    struct Flags {
        std::optional<bool> interactable;
        std::optional<bool> blocksInput;
    };
    struct Plan {
        float opacity;
        Flags atStart;
        Flags atEnd;
        std::optional<float> scale;
    };

    GroupOperation(UIGroup& group, const Plan& plan, const Curve* curve)
        : group(group), plan(plan), number(++group.newestOperation) {
        if (curve) this->curve = *curve;
        if (plan.scale == 1.0f) {
            SetScale(SmallScale);
        } else if (!plan.scale && group.scaledByPopUp) {
            SetScale(1);
        }
        group.scaledByPopUp = plan.scale.has_value();
        SetFlags(plan.atStart);
    }

    static Tween Start(const Ref<UIGroup>& group, float seconds, Fade fade, const Plan& plan) {
        if (!group) {
            if (fade.onDone) fade.onDone();
            return {};
        }
        const Tween tween(*group, "group", seconds, std::make_unique<GroupOperation>(*group, plan, fade.curve));
        if (fade.onDone) tween.OnDone(std::move(fade.onDone));
        return tween.Delay(fade.delay).Eased(Ease::Linear).IgnoreTimeScale();
    }

    void Begin() override {
        fromOpacity = group.opacity;
        fromScale = group.Owner().LocalScale().x;
    }

    // The flags are set here rather than when the tween is done, so that a change of scene sets them too.
    void Apply(float share) override {
        if (group.newestOperation != number) return;
        if (share < 1) {
            group.opacity = Lerp(fromOpacity, plan.opacity, curve ? curve->Evaluate(share) : share);
            if (plan.scale) SetScale(glm::mix(fromScale, *plan.scale, Eased(Ease::OutBack, share)));
            return;
        }
        group.opacity = plan.opacity;
        if (plan.scale) SetScale(1);
        group.scaledByPopUp = false;
        SetFlags(plan.atEnd);
    }

private:
    void SetScale(float scale) { group.Owner().SetLocalScale(Vec3(scale)); }

    void SetFlags(const Flags& flags) {
        group.interactable = flags.interactable.value_or(group.interactable);
        group.blocksInput = flags.blocksInput.value_or(group.blocksInput);
    }

    UIGroup& group;
    Plan plan;
    std::optional<Curve> curve;
    int number;
    float fromOpacity = 0;
    float fromScale = 1;
};

namespace {

constexpr GroupOperation::Flags Untouched{};
constexpr GroupOperation::Flags BothOn{true, true};
constexpr GroupOperation::Flags BothOff{false, false};

}  // namespace

void ShowGroup(const Ref<UIGroup>& group) {
    if (group) GroupOperation(*group, {1, Untouched, BothOn}, nullptr).Apply(1);
}

void HideGroup(const Ref<UIGroup>& group) {
    if (group) GroupOperation(*group, {0, Untouched, BothOff}, nullptr).Apply(1);
}

void SetOpen(const Ref<UIGroup>& group, bool open) { open ? ShowGroup(group) : HideGroup(group); }

Tween FadeIn(const Ref<UIGroup>& group, float seconds, Fade fade) {
    return GroupOperation::Start(group, seconds, std::move(fade), {1, Untouched, BothOn});
}

Tween FadeOut(const Ref<UIGroup>& group, float seconds, Fade fade) {
    return GroupOperation::Start(group, seconds, std::move(fade), {0, BothOff, Untouched});
}

Tween FadeOpen(const Ref<UIGroup>& group, bool open, float seconds) {
    return open ? FadeIn(group, seconds) : FadeOut(group, seconds);
}

Tween FadeTo(const Ref<UIGroup>& group, float opacity, float seconds, Fade fade) {
    return GroupOperation::Start(group, seconds, std::move(fade), {opacity, Untouched, Untouched});
}

Tween PopIn(const Ref<UIGroup>& group, float seconds, Fade fade) {
    return GroupOperation::Start(group, seconds, std::move(fade), {1, Untouched, BothOn, 1.0f});
}

Tween PopOut(const Ref<UIGroup>& group, float seconds, Fade fade) {
    return GroupOperation::Start(group, seconds, std::move(fade), {0, Untouched, BothOff, GroupOperation::SmallScale});
}

Tween TutorialIn(const Ref<UIGroup>& group, float seconds, Fade fade) {
    return GroupOperation::Start(group, seconds, std::move(fade), {1, {.blocksInput = true}, {.interactable = true}});
}

}  // namespace engine
