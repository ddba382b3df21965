// A test with an engine whose pixels are canvas units, and fingers to work its screens.
#pragma once

#include "engine/device/Input.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Ui.h"
#include "tests/support/TestEngine.h"

namespace engine {

class UiTest : public testing::Test {
protected:
    /// On a canvas of its own, laid out.
    Object& Show(std::string_view xml) {
        root = Service<Screens>().Build(Concat("<canvas>", xml, "</canvas>"));
        engine.RunFrames(2);
        return *root;
    }

    template <class T = Element>
    T& Find(std::string_view id) {
        Object* object = root->FindBelow(id);
        ASSERT(object && object->GetInChildren<T>(Among::All), "no such element: ", id);
        return *object->GetInChildren<T>(Among::All);
    }
    Vec2 Centre(std::string_view id) { return Find(id).CentreOnScreen(); }

    void Down(Vec2 at, int finger = 0) {
        Service<Input>().TouchDown(at, finger);
        engine.RunFrames();
    }
    void Move(Vec2 to, int finger = 0) {
        Service<Input>().TouchMove(to, finger);
        engine.RunFrames();
    }
    void Up(int finger = 0) {
        Service<Input>().TouchUp(finger);
        engine.RunFrames();
    }
    void Tap(Vec2 at) {
        Down(at);
        Up();
    }
    void Tap(std::string_view id) { Tap(Centre(id)); }
    void Swipe(Vec2 from, Vec2 way, int frames) {
        Down(from);
        for (int frame = 1; frame <= frames; ++frame) Move(from + way * (float(frame) / float(frames)));
        Up();
    }

    void Press(Key key) {
        Service<Input>().KeyDown(key);
        Service<Input>().KeyUp(key);
        engine.RunFrames(2);
    }

    std::vector<std::string> heard;
    TestEngine engine{{.width = 1920, .height = 1080}};
    Ref<Object> root;
};

}  // namespace engine
