// Work that waits, written top to bottom as a coroutine.
//
//     Routine Gate::OpenFor(float seconds) {
//         co_await RotateLocalTo(*bar, {0, 0, 80}, 1);
//         co_await Seconds(seconds);
//     }
//
// Nothing runs until the routine is started or awaited. Its first part runs inside that call; after that it resumes
// once a frame, in order of start. Take parameters by value: a reference would not outlive the first wait.
#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/object/Ref.h"

namespace engine {

class Component;
struct RunningRoutine;

/// The base of everything a routine can wait for. A new kind of wait needs only IsOver, which is asked once a frame.
class Wait {
public:
    enum class Moment { Frame, PhysicsStep, EndOfFrame };

    virtual bool IsOver() = 0;

    bool await_ready() { return IsOver(); }
    void await_suspend(std::coroutine_handle<> waiting) { Suspend(waiting, Moment::Frame); }
    void await_resume() {}

protected:
    ~Wait() = default;
    void Suspend(std::coroutine_handle<> waiting, Moment moment);
    static bool IsInStartingCall();
};

struct TaskPromiseBase {
    struct BackToCaller {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) noexcept {
            return ended.promise().caller;
        }
        void await_resume() noexcept {}
    };

    std::suspend_always initial_suspend() { return {}; }
    BackToCaller final_suspend() noexcept { return {}; }
    void unhandled_exception() { exception = std::current_exception(); }

    std::coroutine_handle<> caller = std::noop_coroutine();
    std::exception_ptr exception;
};

template <class T>
struct TaskResult {
    void return_value(T result) { value = std::move(result); }
    T Take() { return std::move(*value); }

    std::optional<T> value;
};

template <>
struct TaskResult<void> {
    void return_void() {}
    void Take() {}
};

/// A routine that gives a result to the routine that awaits it.
template <class T>
class [[nodiscard]] Task {
public:
    struct promise_type : TaskPromiseBase, TaskResult<T> {
        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };

    /// Empty: awaiting or starting it does nothing.
    Task()
        requires std::is_void_v<T>
    = default;
    Task(Task&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~Task() {
        if (coroutine) coroutine.destroy();
    }

    explicit operator bool() const { return bool(coroutine); }

    bool await_ready() const { return !coroutine; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller) {
        coroutine.promise().caller = caller;
        return coroutine;
    }
    T await_resume() {
        if constexpr (std::is_void_v<T>)
            if (!coroutine) return;
        if (coroutine.promise().exception) std::rethrow_exception(coroutine.promise().exception);
        return coroutine.promise().Take();
    }

private:
    friend class Routines;
    explicit Task(std::coroutine_handle<promise_type> coroutine) : coroutine(coroutine) {}

    std::coroutine_handle<promise_type> coroutine;
};

using Routine = Task<void>;

/// A started routine. Stopping an ended or empty one is harmless; awaiting it waits for its end.
class RoutineHandle final : public Wait {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(RunningRoutine* routine);

    bool IsRunning() const;
    void Stop();
    bool IsOver() override { return !IsRunning(); }

private:
    RunningRoutine* routine = nullptr;
    Life life;
};

/// Components use their own Start. Without an owner the routine lasts until its end or the engine's.
RoutineHandle StartRoutine(Routine routine, Component* owner = nullptr);

/// Keeps a coroutine lambda, and so its captures, for as long as it runs.
template <std::invocable Function>
Routine AsRoutine(Function function) {
    co_await function();
}

/// Game time. Like all waits on time it lasts until the next frame at least.
class Seconds final : public Wait {
public:
    explicit Seconds(float seconds);
    bool await_ready() { return false; }
    bool IsOver() override;

private:
    double end;
};

/// Not slowed by pause or time scale.
class RealSeconds final : public Wait {
public:
    explicit RealSeconds(float seconds);
    bool await_ready() { return false; }
    bool IsOver() override;

private:
    double end;
};

class Frames final : public Wait {
public:
    explicit Frames(int count);
    bool IsOver() override;

private:
    int64_t last;
};

inline Frames NextFrame() { return Frames(1); }

template <Wait::Moment moment>
class NextMoment final : public Wait {
public:
    bool await_ready() { return false; }
    void await_suspend(std::coroutine_handle<> waiting) { Suspend(waiting, moment); }
    bool IsOver() override { return true; }
};

/// Resumes after the components' Physics, before the simulation.
using NextPhysicsStep = NextMoment<Wait::Moment::PhysicsStep>;
/// Resumes after drawing.
using EndOfFrame = NextMoment<Wait::Moment::EndOfFrame>;

/// Reached inside the starting call, the condition is first tested in the next frame; reached later, at once.
template <class Condition>
class Until final : public Wait {
public:
    explicit Until(Condition condition) : condition(std::move(condition)) {}
    bool await_ready() { return !IsInStartingCall() && IsOver(); }
    bool IsOver() override { return bool(condition()); }

private:
    Condition condition;
};

/// An answer that comes later. Copies share it: one side gives it, the other awaits it.
template <class T>
class Reply final : public Wait {
public:
    void Give(T answer) const { *value = std::move(answer); }
    bool IsOver() override { return value->has_value(); }
    T await_resume() { return **value; }

private:
    std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
};

}  // namespace engine
