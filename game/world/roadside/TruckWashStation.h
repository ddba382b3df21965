// A truck wash: holds the truck, foams it, rinses it, and has the backend charge for that.
#pragma once

#include "engine/object/Object.h"
#include "engine/physics/Layers.h"
#include "records/Record.h"

namespace game {

/// The foam of one wash. It sets its bubbles where the nozzles' rays meet the rig; each new one takes the oldest.
class BubbleForWash final : public Component {
public:
    explicit BubbleForWash(const Object& nozzles);

    /// From the last bubble to the first.
    Routine Rinse();

    std::vector<Ref<Object>> bubbles, raycastPoints;
    Ref<Object> bubbleParticles;

private:
    void Created() override;
    void Destroyed() override { Destroy(bubbleGroup); }
    Routine Foam();

    Ref<Object> bubbleGroup;
    RoutineHandle wash;
};

class TruckWashStation final : public Component {
public:
    /// The player's, in one of them.
    static bool HoldsTruck();
    bool IsWashing() const { return washing.IsRunning(); }

    Ref<Object> moveTransform;  // the gantry
    FIELDS(TruckWashStation, moveTransform)

private:
    void Enabled() override;
    void Disabled() override;
    void EnteredWashArea();
    Routine Wash();
    Routine MoveGantry();
    void Charge() const;
    void TidyUp();

    Ref<BubbleForWash> bubbleForWash;
    Ref<Object> waterRootPrefab;
    Vec3 tmpMoveTransformLocalPosition{0};
    RoutineHandle washing;
};

}  // namespace game
