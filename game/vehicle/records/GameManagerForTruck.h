// Outlives scenes, and holds a truck's controller and the catalogue that trailer spawn points choose from.
#pragma once

#include "game/vehicle/trailer/TrailerData.h"

namespace game {

class MTC_CarControllerV3;
class TrailerTruck;

class GameManagerForTruck final : public Component {
public:
    static inline InstanceRef<GameManagerForTruck> _instance;

    Ref<MTC_CarControllerV3> m_truck;
    Ref<TrailerTruck> m_ConnectedTrailer;
    TrailerData m_trailerData;
    FIELDS(GameManagerForTruck, m_ConnectedTrailer, m_trailerData)

private:
    void Created() override;
    void Frame() override;
};

}  // namespace game
