// Has a mixing desk play (mixing/Desk.h), wherever that is.
#pragma once

#include "engine/sound/SoundDevice.h"
#include "engine/sound/mixing/Desk.h"

namespace engine {

class DeskDevice : public SoundDevice {
public:
    void Start(int voice, VoiceSound sound, const VoiceSettings& settings) override;
    void Adjust(int voice, const VoiceSettings& settings) override { Tell(Order::Adjust, voice, settings); }
    void Stop(int voice) override { Tell(Order::Stop, voice); }
    void RingOut(int voice) override { Tell(Order::RingOut, voice); }
    void SetReverb(const Reverb& reverb) override { Tell(Order::Echo, 0, reverb); }
    void Deliver() final;

protected:
    /// To the desk. They come in order, and a recording alone.
    virtual void Send(Bytes orders) = 0;

private:
    using Sound = std::shared_ptr<const void>;

    template <class... Values>
    void Tell(Order order, uint32_t number, const Values&... values) {
        orders.Write(order, number, values...);
    }
    void SendOrders();
    /// The number of a sound, which the desk has from then on.
    uint32_t Hand(const std::shared_ptr<const Recording>& recording);
    uint32_t Hand(const std::shared_ptr<const Loops>& loops);

    ByteWriter orders;
    std::map<std::weak_ptr<const void>, uint32_t, std::owner_less<>> known;
    uint32_t lastNumber = 0;
};

/// Mixes into memory when it is asked to, for measuring.
class OfflineDevice final : public DeskDevice {
public:
    static constexpr int SampleRate = 44100;

    /// Left and right take turns.
    void Render(std::span<float> samples) {
        Deliver();
        desk.Mix(samples);
    }

private:
    void Send(Bytes orders) override { desk.Obey(orders); }
    void SetPaused(bool) override {}

    Desk desk{SampleRate};
};

}  // namespace engine
