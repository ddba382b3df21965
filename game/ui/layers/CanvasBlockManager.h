// Swallows every touch for a moment after a click, so that nothing is tapped twice.
#pragma once

#include "engine/object/Object.h"

namespace game {

using namespace engine;

class CanvasBlockManager : public Component {
public:
    static constexpr float _blockDuration = 0.5f;
    static inline InstanceRef<CanvasBlockManager> instance;

    /// Real seconds. Blocks that overlap end with the first of them.
    void BlockCanvas(float duration = _blockDuration);
    void EnableBlockPanel() { _blockPanel->SetActive(true); }
    void DisableBlockPanel() { _blockPanel->SetActive(false); }
    bool IsBlocking() const { return _blockPanel->IsActiveSelf(); }

private:
    void Created() override;

    Ref<Object> _blockPanel;
    FIELDS(CanvasBlockManager, _blockPanel)
};

}  // namespace game
