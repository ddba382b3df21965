#include "stories/Hand.h"

#include "engine/device/Device.h"
#include "engine/object/Strings.h"

/// Has the page's driver take a step of tests/browser/chromium.js, and waits for its end (stories/browser/robot.js).
extern "C" void RobotAsksFor(const char* step);

namespace stories {

using namespace engine;

namespace {
constexpr float PointsPerInch = 96;
}

void Hand::Resize(glm::ivec2 pixels) {
    const glm::ivec2 points(glm::round(Vec2(pixels) * PointsPerInch / Service<Device>().dotsPerInch));
    RobotAsksFor(Concat("resize ", points.x, " ", points.y).c_str());
}

void Hand::Feed(InputEvent event) {
    using enum InputEvent::Kind;
    const Vec2 point = event.position * PointsPerInch / Service<Device>().dotsPerInch;
    const std::string at = Concat(" ", point.x, " ", point.y), finger = Concat(" ", event.id);
    const auto ask = [](const std::string& step) { RobotAsksFor(step.c_str()); };
    switch (event.kind) {
        case TouchDown: return ask(Concat("down", finger, at));
        case TouchMove: return ask(Concat("move", finger, at));
        case TouchUp: return ask(Concat("up", finger));
        case MouseMove: return ask(Concat("point", at));
        case Wheel: return ask(Concat("scroll ", event.value));
        case KeyDown: return ask(Concat("press ", NameOf(event.key)));
        case KeyUp: return ask(Concat("release ", NameOf(event.key)));
        case Text: return ask(Concat("type ", event.text));
        default: return Service<Input>().Feed(std::move(event));  // what no driver can do
    }
}

}  // namespace stories
