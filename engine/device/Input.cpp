#include "engine/device/Input.h"

#include <algorithm>

#include "engine/device/Window.h"

namespace engine {
namespace {

using What = InputEvent::Kind;

constexpr float AxisPerPixel = 0.1f;
constexpr float AxisPerNotch = 0.1f;
constexpr float PinchPerNotch = 40;

}  // namespace

Input::Input() {
    for (size_t key = 1; key < size_t(Key::Count); ++key) {
        const std::string name(NameOf(Key(key)));
        labels[key] = name.starts_with("Digit") ? name.substr(name.size() - 1) : name;
    }
    for (const auto& [key, label] : {std::pair(Key::Minus, "-"),
                                     {Key::Plus, "+"},
                                     {Key::Comma, ","},
                                     {Key::Period, "."},
                                     {Key::Escape, "Esc"},
                                     {Key::Control, "Ctrl"}})
        SetLabel(key, label);
}

void Input::Tap(Vec2 at, int id) {
    TouchDown(at, id);
    TouchUp(id);
}

const Touch* Input::FindTouch(int id) const {
    const auto touch = std::ranges::find(touches, id, &Touch::id);
    return touch != touches.end() ? &*touch : nullptr;
}

float Input::Pinch() const {
    if (touches.size() < 2) return wheel * PinchPerNotch;
    const Vec2 apart = touches[1].position - touches[0].position;
    return glm::length(apart) - glm::length(apart - touches[1].movement + touches[0].movement);
}

float Input::Axis(std::string_view name) const {
    if (name == "Mouse X") return pointer.movement.x * AxisPerPixel;
    if (name == "Mouse Y") return -pointer.movement.y * AxisPerPixel;
    ASSERT(name == "Mouse ScrollWheel", "there is no axis ", name);
    return wheel * AxisPerNotch;
}

void Input::Run(Stage stage) {
    if (stage != Stage::Input) return;
    if (Window* window = ExistingService<Window>()) window->FeedEvents(*this);

    ForgetLastFrame();
    auto next = waiting.begin();
    while (next != waiting.end() && Take(*next)) ++next;
    waiting.erase(waiting.begin(), next);
    FollowFirstTouch();
}

void Input::ForgetLastFrame() {
    std::erase_if(touches, [](const Touch& touch) { return touch.HasEnded(); });
    for (Touch& touch : touches) touch = {touch.id, touch.position, Vec2(0), TouchPhase::Stationary};
    pointer = {.position = pointer.position};
    pressed = released = typed = {};
    text.clear();
    edited.reset();
    hasEndedEdit = false;
    entryPlaces.clear();
    wheel = 0;
}

bool Input::Take(const InputEvent& event) {
    switch (event.kind) {
        case What::TouchDown:
        case What::TouchMove:
        case What::TouchUp:
        case What::TouchLost: return TakeTouch(event);
        case What::KeyDown:
        case What::KeyUp: return TakeKey(event);
        case What::FocusLost: return EndEverything();
        case What::MouseMove:
            pointer.movement += event.position - std::exchange(pointer.position, event.position);
            break;
        case What::Wheel: wheel += event.value; break;
        case What::Text: text += event.text; break;
        case What::Edit: edited = {.text = event.text, .caret = event.id}; break;
        case What::EditEnd: hasEndedEdit = true; break;
        case What::Tilt: tilt = event.value; break;
    }
    return true;
}

bool Input::TakeTouch(const InputEvent& event) {
    const auto touch = std::ranges::find(touches, event.id, &Touch::id);
    if (touch == touches.end()) {
        if (event.kind != What::TouchDown) return true;
        touches.push_back({event.id, event.position});
        usesKeyboard = event.id == MouseTouch;
        return true;
    }
    // A touch is seen where it began, and its end is seen before its id comes again.
    if (touch->phase == TouchPhase::Began || touch->HasEnded()) return false;

    if (event.kind == What::TouchUp) {
        touch->phase = TouchPhase::Ended;
    } else if (event.kind == What::TouchLost) {
        touch->phase = TouchPhase::Cancelled;
    } else if (event.position != touch->position) {
        touch->movement += event.position - std::exchange(touch->position, event.position);
        touch->phase = TouchPhase::Moved;
    }
    return true;
}

bool Input::TakeKey(const InputEvent& event) {
    const size_t key = size_t(event.key);
    const bool down = event.kind == What::KeyDown;
    // A held key repeats faster than slow frames come. Repeats that waited their turn would hold up all other input.
    const bool repeats = down && held[key];
    if (!repeats && (pressed[key] || released[key])) return false;
    typed[key] = typed[key] || down;
    if (held[key] != down) (down ? pressed : released).set(key);
    held[key] = down;
    // A phone's back key arrives as Escape.
    usesKeyboard |= down && event.key != Key::Escape && event.key < Key::PadSouth;
    return true;
}

bool Input::EndEverything() {
    if (pressed.any() || std::ranges::count(touches, TouchPhase::Began, &Touch::phase) > 0) return false;
    for (Touch& touch : touches)
        if (!touch.HasEnded()) touch.phase = TouchPhase::Cancelled;
    released |= std::exchange(held, {});
    return true;
}

void Input::FollowFirstTouch() {
    if (touches.empty()) return;
    const Touch& first = touches.front();
    pointer = {first.phase == TouchPhase::Began, !first.HasEnded(), first.HasEnded(), first.position, first.movement};
}

}  // namespace engine
