// Holds the player's rig still for as long as anybody wants it held.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace engine {
class Body;
}

namespace game {

class MTC_CarControllerV3;

/// Pause, map, ticket and ferry may all hold it at once. The first stores its speed, and the last gives it back.
class RigHold {
public:
    /// `isNeeded` says whether the holder's screen, cover or sequence is still going on. A second call changes nothing.
    void Hold(std::string_view holder, std::function<bool()> isNeeded);
    /// Does nothing for one who doesn't hold it.
    void Release(std::string_view holder);
    /// For a rig that was put elsewhere meanwhile: it will be let go at rest.
    void ForgetSpeed();
    /// At the end of a drive.
    void ReleaseAll();

    /// Each frame. One who still holds it ten seconds after the need has ended is logged as an error, and dropped.
    void DropForgottenHolders();

    bool IsHeld() const { return !holders.empty(); }
    bool IsHeldBy(std::string_view holder) const;
    std::vector<std::string> Holders() const;

    Vec3 savedVelocity{0}, savedVelocityTrailer{0};

private:
    struct Holder {
        std::string name;
        std::function<bool()> isNeeded;
        float idleSeconds = 0;
    };

    void LetGo();

    std::vector<Holder> holders;
    Ref<MTC_CarControllerV3> truck;
    Ref<Body> trailer;
};

}  // namespace game
