// The mixing desk: makes one sound of all voices. It does what it is told by orders (Orders.h) and never waits for
// whoever gives them, so a long frame of the game isn't heard.
//
//   Desk       sees to the orders, and adds up the channels
//   Channel    one sound at its pace, level and side
//   Feed       where that comes from: a clip, or a running machine
//   Echo       the reverb
//
// On Linux it works on the speakers' thread, in a browser as a program of its own (browser/sound). It is made of this
// folder alone.
#pragma once

#include "engine/sound/mixing/Channel.h"
#include "engine/sound/mixing/Echo.h"

namespace engine {

class Desk {
public:
    explicit Desk(int sampleRate);

    void Obey(ByteSpan orders);
    /// Left and right take turns.
    void Mix(std::span<float> samples);

private:
    void Obey(Order order, ByteReader& orders);
    void PlayClip(uint32_t voice, ByteReader& orders);
    void RunMachine(uint32_t voice, ByteReader& orders);
    void Start(uint32_t voice, std::unique_ptr<Feed> feed, const VoiceSettings& settings, bool inTheMiddle = false);

    std::vector<Channel> channels;
    std::array<Channel*, VoiceCount> voices{};
    Echo echo;
    std::unordered_map<uint32_t, std::shared_ptr<const Recording>> clips;
    std::unordered_map<uint32_t, std::shared_ptr<Loops>> machines;
    std::vector<Frame> mix, echoing;
};

}  // namespace engine
