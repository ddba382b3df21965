// The mixing desk is a program of its own beside the page (browser/sound).
#include "engine/device/browser/Host.h"
#include "engine/sound/DeskDevice.h"

namespace engine {
namespace {

bool areSounding = false;

class Speakers final : public DeskDevice {
public:
    ~Speakers() override { HostSilence(); }

    void SetPaused(bool) override {}  // the page sees to that: while it is hidden, the game may not run at all
    bool IsLost() const override { return !areSounding; }

private:
    void Send(Bytes orders) override { HostSendOrders(orders.data(), int(orders.size())); }
};

}  // namespace

const double SecondsBetweenSearches = 0;

std::unique_ptr<SoundDevice> OpenSpeakers() { return areSounding ? std::make_unique<Speakers>() : nullptr; }

}  // namespace engine

/// Called by browser/page/worker.js.
extern "C" [[clang::export_name("SetSounding")]] void SetSounding(bool sounding) { engine::areSounding = sounding; }
