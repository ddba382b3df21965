// A player's folder as texts, and back. The folders beside this file are the saves of earlier builds.
//
//   players.sql       the player's rows, without the seeded others; `rich` keeps the jobs of two cities only
//   preferences.txt   preferences.bin, a line for each value
//   device-id         by which the backend knows the device
//   *.hex             the protected store, and the device's key for it: made for this save, they open nothing else
//
// No save is ever changed or removed, since players' devices are full of its like. A build that stores something new
// adds one. In a new FOLDER, play until it is stored:
//
//     XDG_STATE_HOME=FOLDER/state RIGWAY_SAVES=FOLDER ./play --profile company
//     ninja -C build/release saves && build/release/bin/saves keep FOLDER tests/saves/NAME
//
// `saves restore tests/saves/NAME FOLDER` turns a save back into such a folder, on which the game can be started.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace server {

/// Texts, whole numbers and others, by their keys.
using PreferenceValues = std::map<std::string, std::variant<std::string, int32_t, float>>;

std::vector<std::filesystem::path> OldSaves();

PreferenceValues PreferencesIn(const std::filesystem::path& folder);

void KeepSave(const std::filesystem::path& folder, const std::filesystem::path& texts);
void RestoreSave(const std::filesystem::path& texts, const std::filesystem::path& folder);

}  // namespace server
