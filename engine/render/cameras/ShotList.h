// Plays the virtual cameras on its children one after another, from the first whenever it is enabled.
#pragma once

#include "engine/render/cameras/Cutter.h"

namespace engine {

/// Children without targets of their own get the list's.
class ShotList : public VirtualCamera {
public:
    struct Entry {
        Ref<VirtualCamera> camera;
        float hold = 1;     // seconds, counted from the start of its blend; may change while it runs
        CameraBlend blend;  // into it
        FIELDS(Entry, camera, hold, blend)
    };

    Shot Take() override;
    VirtualCamera* LiveChild() override;
    int LiveIndex() const { return index; }

    std::vector<Entry> shots;
    bool loop = false;  // else the last one stays
    MORE_FIELDS(ShotList, VirtualCamera, shots, loop)

private:
    void Enabled() override;

    Cutter cutter;
    int index = 0;
    float held = 0;
};

}  // namespace engine
