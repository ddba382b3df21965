// Tells the analytics which buttons lead players where.
#pragma once

#include <string_view>

namespace game {

void SendEventButtonClick(std::string_view name);

}  // namespace game
