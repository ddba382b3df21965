// The cover behind which scenes are swapped during a drive.
#pragma once

namespace game::Curtain {

void Draw();
/// It still takes the touches until it is removed.
void FadeOut(float seconds);
void Remove();
bool IsDrawn();

}  // namespace game::Curtain
