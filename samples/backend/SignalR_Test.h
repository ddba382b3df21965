// A panel for trying the hub's channel. Players never reach it.
#pragma once

#include "engine/ui/Ui.h"
#include "engine/ui/widgets/TextField.h"
#include "game/backend/caches/PF_SignalR.h"

namespace game {

class SignalR_Test final : public Component {
public:
    static inline InstanceRef<SignalR_Test> Instance;

    /// Connects to the deployment's own hub; then lines can be sent.
    void NewStartTest();
    /// Asks the backend for a hub.
    void SignalRConnectionTest();

private:
    void Created() override { Instance.LastWins(this); }
    void Enabled() override;
    Routine StartChannel();
    void Send();
    void ShowTranscript();

    Ref<Text> ReceivedText;
    Ref<TextField> MessageInput;
    Ref<Button> SendButton, startButton, connectionButton;
    FIELDS(SignalR_Test, ReceivedText, MessageInput, SendButton, startButton, connectionButton)

    bool hasStarted = false;
};

}  // namespace game
