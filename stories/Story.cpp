#include "stories/Story.h"

#include "game/backend/caches/PF_Inventory.h"

namespace stories {
namespace {

std::map<std::string, Story, std::less<>>& Stories() {
    static std::map<std::string, Story, std::less<>> stories;
    return stories;
}

}  // namespace

bool Story::Register(Story story) {
    const auto setStage = [scene = story.scene](Object& object) -> Playable& {
        return PlayableEntry::Find(scene)->addTo(object);
    };
    PlayableEntry::Register({story.name, story.purpose, setStage});
    return Stories().emplace(story.name, story).second;
}

const Story* Story::Find(std::string_view name) {
    const auto found = Stories().find(name);
    return found == Stories().end() ? nullptr : &found->second;
}

int64_t Cash() { return game::GetPfInventory().virtualCurrency->CashCount; }
int64_t Diamonds() { return game::GetPfInventory().virtualCurrency->DiamondCount; }
int64_t TruckCoins() { return game::GetPfInventory().virtualCurrency->TruckCoinCount; }

}  // namespace stories
