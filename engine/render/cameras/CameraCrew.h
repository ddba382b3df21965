// The virtual cameras and blenders that are enabled. Only this folder sees it.
#pragma once

#include "engine/object/Engine.h"
#include "engine/render/cameras/CameraBlender.h"

namespace engine {

class CameraCrew final : public System {
public:
    std::vector<VirtualCamera*> cameras;  // in the order of enabling
    std::vector<CameraBlender*> blenders;

private:
    void Run(Stage stage) override {
        if (stage != Stage::Cameras) return;
        for (CameraBlender* blender : blenders) blender->Update();
    }
};

}  // namespace engine
