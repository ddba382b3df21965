// Takes the player into another cell of the map: at the start of a scene, over an edge, by tow truck or by ferry.
#pragma once

#include "game/core/Manager.h"
#include "records/Values.h"

namespace game {

class GridLoadCollider;

ENUM(JumpResult, Arrived, Failed);

/// Every way is one jump: the rig is held, the cell swapped, the rig placed, cell and pose noted in the profile
/// together, and VantScene.SceneGridCurrentActivated raised once. If the cell fails to load, the player is told and
/// stays in the old one; a drive that has none ends in the menu. Jumps run here, one after the other, whatever becomes
/// of the caller. A switch of scenes ends them as failed.
class GridLoadManager final : public ManagerOf<GridLoadManager> {
public:
    /// Stands the rig at rest on that point of the cell; without one it stays. The caller covers the screen.
    Reply<JumpResult> JumpTo(SerializeVector2Int cell, const Object* point = nullptr);
    /// The same for a journey that the profile has booked already, such as a paid tow. If the cell fails, the drive
    /// ends in the menu and the booking stands.
    Reply<JumpResult> TravelTo(SerializeVector2Int cell, const Object* point);
    /// For a scene whose truck has yet to come. Even the present cell is loaded anew. `reason` is for the log.
    Reply<JumpResult> Open(SerializeVector2Int cell, std::string reason);

    /// Brings the rig through that trigger to the opposite edge of the next cell, behind the curtain and at its speed.
    void CrossEdge(const GridLoadCollider& edge);
    /// Lets it drive on. Only the first call after its arrival counts.
    void FinishCrossing();

    bool IsJumping() const { return jumping.IsRunning() || crossing != Crossing::None; }

private:
    struct Jump {
        SerializeVector2Int cell;
        std::string reason;
        bool isOpening = false;
        bool mayTurnBack = true;  // into the old cell, if this one fails
        std::function<Routine(JumpResult)> place;
        Reply<JumpResult> result;
    };
    enum class Crossing { None, Loading, Placed, Finishing };

    void Enabled() override;
    void CallOff();

    static Jump ToPoint(SerializeVector2Int cell, const Object* point);
    Reply<JumpResult> Begin(Jump jump);
    Routine Run(Jump jump, RoutineHandle earlier);
    Task<JumpResult> SwapCell(const Jump& jump);
    void Hold(std::string_view holder);
    Routine PlaceAfterCrossing(glm::ivec2 direction, JumpResult result);
    Routine CompleteCrossing();

    RoutineHandle jumping;  // the last in line
    std::vector<Reply<JumpResult>> openResults;
    Crossing crossing = Crossing::None;
    double nextCrossing = 0;  // game time
};

}  // namespace game
