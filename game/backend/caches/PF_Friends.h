// The backend's calls about friends. Nothing of their answers is kept.
#pragma once

#include "game/backend/PlayFabManager.h"

namespace game {

class PF_Friends final : public BackendService {
public:
    void Init();

    // Reserved: not used yet.
    void SearchFriendsWithPlayFabId(const std::string& playFabId);
    void AddFriendWithPlayFabId(const std::string& playFabId);
    void RemoveFriendWithPlayFabId(const std::string& playFabId);
    void GetUserData(const std::string& playFabId);
};

}  // namespace game
