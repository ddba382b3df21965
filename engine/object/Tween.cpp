#include "engine/object/Tween.h"

#include <algorithm>

#include "engine/object/Recycled.h"
#include "engine/object/Schedulers.h"

namespace engine {

struct TweenState {
    enum class Status { Playing, Resting, Gone };

    /// A tween at its place in a sequence.
    struct Part {
        float start;
        std::shared_ptr<TweenState> tween;
        std::function<void()> onDone;
        bool isDone = false;
    };

    bool IsPresent() const { return status != Status::Gone && target.life.IsAlive(); }
    double Length() const { return loops == Tween::Endless ? INFINITY : double(seconds) * std::max(loops, 1); }

    /// Shows the moment so many seconds after the delay.
    void Show(double time, bool withCallbacks);
    void ShowShare(float share, bool withCallbacks);
    void ShowStart();
    void AddPart(Part part, float length);

    TweenTarget target;
    std::string_view property;
    float seconds;
    std::unique_ptr<Motion> motion;  // none for a sequence
    std::vector<Part> parts;
    float lastAppendedAt = 0;

    float delay = 0;
    Ease ease = Ease::OutQuad;
    Curve curve;
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;
    bool relative = false;
    bool ignoreTimeScale = false;
    bool keepOverScenes = false;
    bool keepWhenDone = false;
    std::function<void()> onStep;
    std::function<void()> onDone;

    Status status = Status::Playing;
    double elapsed = 0;  // the delay included
    int64_t shownLoop = 0;
    bool hasBegun = false;
    bool isAtStart = true;
    bool backwards = false;
    bool completed = false;
};

using Status = TweenState::Status;

void TweenState::Show(double time, bool withCallbacks) {
    if (!target.life.IsAlive()) return;
    if (!std::exchange(hasBegun, true) && motion) motion->Begin(relative);

    const bool isAtEnd = time >= Length() - ClockTolerance || seconds <= 0;
    const int64_t loop = isAtEnd ? std::max(loops, 1) - 1 : int64_t(time / seconds);
    if (loop > std::exchange(shownLoop, loop) && loopKind == LoopKind::Restart && !motion) {
        ShowShare(1, withCallbacks);
        ShowStart();
    }
    const float share = isAtEnd ? 1 : float(time / seconds - double(loop));
    ShowShare(loopKind == LoopKind::YoYo && loop % 2 ? 1 - share : share, withCallbacks);
    if (withCallbacks && onStep) onStep();
}

void TweenState::ShowShare(float share, bool withCallbacks) {
    isAtStart = false;
    const float eased = curve.keys.empty() ? Eased(ease, share) : curve.Evaluate(share);
    if (motion) return motion->Apply(eased);

    const double time = double(eased) * seconds;
    for (Part& part : std::views::reverse(parts)) {
        if (time >= part.start - ClockTolerance) continue;
        part.isDone = false;
        part.tween->ShowStart();
    }
    for (Part& part : parts) {
        const double inside = time - part.start;
        const bool isPast = inside >= part.tween->Length() - ClockTolerance;
        if (inside < -ClockTolerance || (isPast && part.isDone)) continue;
        part.isDone = isPast;
        part.tween->Show(std::max(inside, 0.0), withCallbacks);
        if (isPast && withCallbacks && part.onDone && part.tween->target.life.IsAlive()) part.onDone();
        if (withCallbacks && !IsPresent()) return;
    }
}

void TweenState::ShowStart() {
    if (isAtStart || !target.life.IsAlive()) return;
    if (motion) motion->Apply(0);
    for (Part& part : std::views::reverse(parts)) {
        part.isDone = false;
        part.tween->ShowStart();
    }
    isAtStart = true;
}

void TweenState::AddPart(Part part, float length) {
    seconds = std::max(seconds, part.start + length);
    parts.insert(std::ranges::upper_bound(parts, part.start, {}, &Part::start), std::move(part));
}

class Tweens final : public System {
public:
    void Add(const std::shared_ptr<TweenState>& tween) { all.push_back(tween); }

    /// A sequence plays it from now on.
    void Release(const std::shared_ptr<TweenState>& tween) {
        const auto place = std::ranges::find(all, tween);
        if (place != all.end()) *place = nullptr;
    }

    TweenSet Select(const auto& matches) const {
        TweenSet set;
        for (const auto& tween : all)
            if (tween && tween->IsPresent() && matches(*tween)) set.tweens.push_back(Tween(tween));
        return set;
    }

    void Step() {
        for (size_t i = 0, count = all.size(); i < count; ++i)
            if (const std::shared_ptr<TweenState> tween = all[i]; tween && tween->IsPresent()) Advance(tween);

        std::ranges::sort(ended, {}, [](const Ending& ending) { return std::pair(-ending.overshoot, ending.order); });
        for (const Ending& ending : ended)
            if (ending.tween->IsPresent() && ending.tween->status == Status::Playing && HasArrived(*ending.tween))
                Complete(*ending.tween);
        ended.clear();
        std::erase_if(all, [](const auto& tween) { return !tween || !tween->IsPresent(); });
    }

    void KillForSceneChange() {
        for (const Tween& handle : Select([](const TweenState& tween) { return !tween.keepOverScenes; }).tweens) {
            TweenState& tween = *handle.state;
            const bool outlives = tween.target.object && tween.target.object->OutlivesScenes();
            if (outlives && tween.status == Status::Playing) {
                const bool toStart = tween.loops == Tween::Endless || tween.backwards;
                toStart ? tween.ShowStart() : tween.Show(tween.Length(), false);
            }
            tween.status = outlives && tween.keepWhenDone ? Status::Resting : Status::Gone;
        }
    }

    void StopAll() {
        for (const auto& tween : all)
            if (tween) tween->status = Status::Gone;
        all.clear();
    }

    static void Complete(TweenState& tween) {
        tween.status = tween.keepWhenDone ? Status::Resting : Status::Gone;
        tween.completed = true;
        if (!tween.backwards && tween.onDone) tween.onDone();
    }

private:
    struct Ending {
        std::shared_ptr<TweenState> tween;
        int64_t overshoot;  // in steps of the clocks' tolerance, so that equal times tie
        size_t order;
    };

    static double Overshoot(const TweenState& tween) {
        return tween.backwards ? tween.delay - tween.elapsed : tween.elapsed - tween.delay - tween.Length();
    }
    static bool HasArrived(const TweenState& tween) { return Overshoot(tween) >= -ClockTolerance; }

    void Advance(const std::shared_ptr<TweenState>& tween) {
        if (tween->status != Status::Playing) return;
        const float delta = tween->ignoreTimeScale ? Time::RealDelta() : Time::Delta();
        tween->elapsed += tween->backwards ? -delta : delta;

        if (tween->backwards && HasArrived(*tween)) {
            tween->ShowStart();
        } else if (tween->elapsed >= tween->delay - ClockTolerance) {
            tween->Show(std::max(0.0, tween->elapsed - tween->delay), true);
        }
        if (HasArrived(*tween))
            ended.push_back({tween, std::llround(Overshoot(*tween) / ClockTolerance), ended.size()});
    }

    std::vector<std::shared_ptr<TweenState>> all;  // in order of start
    std::vector<Ending> ended;
};

void StepTweens() { Service<Tweens>().Step(); }
void StopAllTweens() { Service<Tweens>().StopAll(); }
void KillTweensForSceneChange() { Service<Tweens>().KillForSceneChange(); }

TweenSet TweensOf(const Tracked& target) {
    return Service<Tweens>().Select([&](const TweenState& tween) { return tween.target.life == target.Lifetime(); });
}

void TweenSet::Kill() const { std::ranges::for_each(tweens, &Tween::Kill); }
void TweenSet::Finish() const { std::ranges::for_each(tweens, &Tween::Finish); }
void TweenSet::Rewind() const { std::ranges::for_each(tweens | std::views::reverse, &Tween::Rewind); }
void TweenSet::Restart() const {
    Rewind();
    std::ranges::for_each(tweens, &Tween::Restart);
}

Tween::Tween(TweenTarget target, std::string_view property, float seconds, std::unique_ptr<Motion> motion)
    : state(std::allocate_shared<TweenState>(RecyclingAllocator<TweenState>(), target, property,
                                             std::max(seconds, 0.0f), std::move(motion))) {
    Service<Tweens>().Add(state);
}

Tween Sequence(TweenTarget target) { return Tween(target, "", 0, nullptr).Eased(Ease::Linear); }

template <class Value>
Tween Tween::With(Value TweenState::* option, std::type_identity_t<Value> value) const {
    if (state) (*state).*option = std::move(value);
    return *this;
}

Tween Tween::Delay(float seconds) const { return With(&TweenState::delay, seconds); }
Tween Tween::Eased(Ease ease) const { return With(&TweenState::ease, ease); }
Tween Tween::Eased(Curve curve) const { return With(&TweenState::curve, std::move(curve)); }
Tween Tween::Relative() const { return With(&TweenState::relative, true); }
Tween Tween::IgnoreTimeScale() const { return With(&TweenState::ignoreTimeScale, true); }
Tween Tween::KeepOverScenes() const { return With(&TweenState::keepOverScenes, true); }
Tween Tween::KeepWhenDone() const { return With(&TweenState::keepWhenDone, true); }
Tween Tween::OnStep(std::function<void()> operation) const { return With(&TweenState::onStep, std::move(operation)); }
Tween Tween::OnDone(std::function<void()> operation) const { return With(&TweenState::onDone, std::move(operation)); }

Tween Tween::Loops(int count, LoopKind kind) const {
    return With(&TweenState::loops, count).With(&TweenState::loopKind, kind);
}

Tween Tween::Replace() const {
    if (!state) return *this;
    const auto isRival = [this](const TweenState& other) {
        return &other != state.get() && other.target.life == state->target.life && other.property == state->property;
    };
    Service<Tweens>().Select(isRival).Kill();
    return *this;
}

Tween Tween::Append(const Tween& part) const {
    return state ? With(&TweenState::lastAppendedAt, state->seconds).Join(part) : *this;
}

Tween Tween::Join(const Tween& part) const { return state ? Insert(state->lastAppendedAt, part) : *this; }

Tween Tween::Insert(float atSeconds, const Tween& part) const {
    if (!state || !part.state) return *this;
    ASSERT(!state->motion && part.state->loops != Endless, "a sequence takes tweens that end");
    Service<Tweens>().Release(part.state);
    part.state->status = Status::Resting;
    const float start = atSeconds + part.state->delay;
    state->AddPart({start, part.state, part.state->onDone}, float(part.state->Length()));
    return *this;
}

bool Tween::IsPlaying() const { return state && state->IsPresent() && state->status == Status::Playing; }

TweenEnd Tween::await_resume() const { return state && state->completed ? TweenEnd::Completed : TweenEnd::Killed; }

void Tween::Kill() const { With(&TweenState::status, Status::Gone); }

void Tween::Finish() const {
    if (!IsPlaying()) return;
    const std::shared_ptr<TweenState> tween = state;  // a callback may overwrite this handle
    tween->backwards = false;
    tween->elapsed = tween->delay + (tween->loops == Endless ? tween->seconds : tween->Length());
    tween->Show(tween->Length(), true);
    if (tween->IsPresent()) Tweens::Complete(*tween);
}

void Tween::Rewind() const {
    if (!state || !state->IsPresent()) return;
    state->ShowStart();
    state->status = Status::Resting;
    state->elapsed = 0;
    state->shownLoop = 0;
    state->backwards = state->completed = false;
}

void Tween::Restart() const {
    Rewind();
    if (state && state->IsPresent()) state->status = Status::Playing;
}

void Tween::PlayBackwards() const {
    if (!state || !state->IsPresent()) return;
    state->elapsed = std::min(state->elapsed, state->delay + state->Length());
    state->backwards = true;
    state->completed = false;
    state->status = Status::Playing;
}

}  // namespace engine
