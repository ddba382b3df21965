// The real backend, with an ear on the wire and a hand that can cut it.
#pragma once

#include "game/backend/wire/EmbeddedTransport.h"

namespace stories {

enum class Mishap {
    LostCall,   // it never reaches the backend, and the game hears that it failed
    LostReply,  // the backend carries it out, and the game hears that it failed
    Refusal,    // the backend says no
    Silence,    // it never reaches the backend, and the game hears nothing
};

/// Calls go by their own name, or that of their cloud function; a write also as "UpdateUserData GameProfile".
class Wiretap : public game::EmbeddedTransport, public engine::Tracked {
public:
    Wiretap() : EmbeddedTransport(UsualOptions()) {}

    static constexpr std::string_view AnyCall = "*";

    static std::string NameOfCall(const std::string& call, const std::string& body);
    static bool IsCalled(std::string_view fullName, std::string_view name);

    void Send(std::string call, std::string body, Handler handler) override;

    std::vector<std::pair<std::string, Mishap>> mishaps;  // each waits for the next call of its name
    std::vector<std::string> calls;
    bool isCut = false;  // nothing gets through any more
};

/// Makes it the player's device: a guest in one of the situations of server/script/Profiles.h. Before the game starts.
void BecomeProfile(std::string_view name);

}  // namespace stories
