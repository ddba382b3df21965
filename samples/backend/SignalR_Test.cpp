#include "samples/backend/SignalR_Test.h"

#include "game/cloudfunctions/PF_Azure.h"

namespace game {

REGISTER_COMPONENT(SignalR_Test);

void SignalR_Test::Enabled() {
    Listen<&SignalR_Test::NewStartTest>(startButton->onClick);
    Listen<&SignalR_Test::SignalRConnectionTest>(connectionButton->onClick);
    Listen<&SignalR_Test::Send>(SendButton->onClick);
    Listen<&SignalR_Test::ShowTranscript>(GetPfSignalR().transcriptChanged);
}

void SignalR_Test::NewStartTest() { Start(StartChannel()); }

void SignalR_Test::SignalRConnectionTest() { PF_Azure::SignalRConnection(); }

Routine SignalR_Test::StartChannel() {
    co_await GetPfSignalR().NewStart();
    hasStarted = true;
}

void SignalR_Test::Send() {
    if (hasStarted) GetPfSignalR().SendMessage(MessageInput->Value());
}

void SignalR_Test::ShowTranscript() { ReceivedText->SetText(GetPfSignalR().transcript); }

}  // namespace game
