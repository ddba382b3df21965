// The distance fog, which follows the hour of a sky, and the road's barriers, which shine at night.
#pragma once

#include "content/sky/Roadside.h"
#include "engine/render/Sky.h"
#include "records/Record.h"

namespace game {

class SceneFog final : public Component {
public:
    explicit SceneFog(Sky& sky) : sky(sky) {}

    /// Switched on, it has the density of the day and drifts from there.
    static void Switch(bool on);
    /// A metre. Thin at dawn and dusk, so that the low sun is seen.
    static float TargetDensity(const Sky& sky);
    /// At sunrise and sunset.
    void ShowBarriers(bool night) const;

private:
    void Created() override;
    void Frame() override;

    Ref<Sky> sky;
    Handle<content::Roadside> roadside;
    std::vector<Handle<Material>> barrierMat;
};

}  // namespace game
