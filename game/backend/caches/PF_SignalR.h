// An experimental chat over a realtime hub. Only its test panel uses it.
#pragma once

#include "game/backend/PlayFabManager.h"

namespace game {

struct Message {
    std::string UserName;
    std::string Text;
};

/// The connection to the deployment's own hub. Without an address and a token in the deployment there is none.
class SignalRConnector final : public Tracked {
public:
    Routine InitAsync();
    void SendMessageAsync(const Message& message);

    Event<Message> OnMessageReceived{"OnMessageReceived"};

private:
    void Receive(const std::string& method, const std::string& userName, const std::string& text);
};

class PF_SignalR final : public BackendService {
public:
    void Init() { initialized = true; }

    /// To the hub that the backend has named, if it has.
    void Connect(const std::string& address, const std::string& accessToken);
    /// To the deployment's own; then the test panel can send.
    Routine NewStart();
    void SendMessage(const std::string& text);
    void UpdateReceivedMessages(const Message& message);

    std::string transcript;  // the received lines
    Event<> transcriptChanged{"transcriptChanged"};

private:
    std::unique_ptr<SignalRConnector> connector;
};

}  // namespace game
