// Turns a player's folder into texts for tests/saves, and such texts into a folder that the game can be started on.
#include <iostream>

#include "tests/saves/SaveTexts.h"

int main(int count, char** words) try {
    const std::string task = count == 4 ? words[1] : "";
    if (task == "keep") return server::KeepSave(words[2], words[3]), 0;
    if (task == "restore") return server::RestoreSave(words[2], words[3]), 0;
    std::cerr << "saves keep FOLDER tests/saves/NAME\nsaves restore tests/saves/NAME FOLDER\n";
    return 2;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
