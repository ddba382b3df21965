// On whatever hides all else while something loads: for whoever brings the packs, and may let the player leave.
#include "engine/device/kits/Kits.h"
#include "engine/object/Object.h"

namespace game {

using namespace engine;

namespace {

class WaitingCover final : public Component {
    void Enabled() override { Count(1); }
    void Disabled() override { Count(-1); }

    static void Count(int change) {
        count += change;
        Service<Kits>().packs->NotePlayerWaits(count > 0);
    }

    static inline int count = 0;  // several may lie over each other
};

REGISTER_COMPONENT(WaitingCover);

}  // namespace
}  // namespace game
