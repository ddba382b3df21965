#include "game/backend/SignalR_Test.h"

#include "game/cloudfunctions/PF_Azure.h"

namespace game {

REGISTER_COMPONENT(SignalR_Test);

namespace {

PF_SignalR& Channel() { return *PlayFabManager::Instance->pfSignalR; }

}  // namespace

void SignalR_Test::Enabled() {
    Listen<&SignalR_Test::NewStartTest>(startButton->onClick);
    Listen<&SignalR_Test::SignalRConnectionTest>(connectionButton->onClick);
    Listen<&SignalR_Test::Send>(SendButton->onClick);
    Listen<&SignalR_Test::ShowTranscript>(Channel().transcriptChanged);
}

void SignalR_Test::NewStartTest() { Start(StartChannel()); }

void SignalR_Test::SignalRConnectionTest() { PF_Azure::SignalRConnection(); }

Routine SignalR_Test::StartChannel() {
    co_await Channel().NewStart();
    hasStarted = true;
}

void SignalR_Test::Send() {
    if (hasStarted) Channel().SendMessage(MessageInput->Value());
}

void SignalR_Test::ShowTranscript() { ReceivedText->SetText(Channel().transcript); }

}  // namespace game
