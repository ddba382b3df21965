// The mixing desk, for a browser's own thread for sound (browser/page/sound.js): it plays on, whatever the game does.
#include "engine/sound/mixing/Desk.h"

namespace {

using namespace engine;

std::optional<Desk> desk;
Bytes orders;
std::vector<float> mix;

}  // namespace

extern "C" {

/// Begins anew, in silence.
[[clang::export_name("Open")]] void Open(int sampleRate) { desk.emplace(sampleRate); }

/// Where the next orders go.
[[clang::export_name("Receive")]] uint8_t* Receive(int size) {
    orders.resize(size_t(size));
    return orders.data();
}

[[clang::export_name("Obey")]] void Obey() {
    desk->Obey(orders);
    orders = {};
}

/// Left and right take turns.
[[clang::export_name("Mix")]] const float* Mix(int frames) {
    mix.resize(2 * size_t(frames));
    desk->Mix(mix);
    return mix.data();
}
}
