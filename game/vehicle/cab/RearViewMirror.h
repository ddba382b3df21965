// Beside a mirror's camera: shows its picture on the glass while it runs, and plain glass while it is switched off.
#pragma once

#include "engine/render/MeshRenderer.h"
#include "records/Record.h"

namespace game {

class RearViewMirror final : public Component {
public:
    void SetGlass(const Object& part);
    /// The picture is square, and each pane of the glass shows a part of it.
    void Resize(int pixels);

private:
    void Enabled() override { ShowPicture(true); }
    void Disabled() override { ShowPicture(false); }
    void ShowPicture(bool shown);

    Ref<MeshRenderer> glass;
    Handle<Material> plain, picture;
};

}  // namespace game
