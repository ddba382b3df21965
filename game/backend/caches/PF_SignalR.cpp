#include "game/backend/caches/PF_SignalR.h"

#include "engine/device/kits/Kits.h"
#include "game/core/Deployment.h"

namespace game {
namespace {

RealtimeHub& Hub() { return *Service<Kits>().hub; }

void Open(const std::string& address, const std::string& accessToken) {
    if (address.empty() || accessToken.empty()) return LOG_INFO("There is no hub to connect to.");
    Hub().Connect(address, [accessToken] { return accessToken; });
}

}  // namespace

Routine SignalRConnector::InitAsync() {
    Hub().received.Add<&SignalRConnector::Receive>(this);
    Hub().connectFailed.Add(*this, [](const std::string& error) { LOG_ERROR("Error ", error); });
    const Deployment& deployment = Service<Deployment>();
    Open(deployment.hubAddress.empty() ? "" : deployment.hubAddress + "/hub", deployment.hubAccessToken);
    co_await Until([] { return Hub().State() != HubState::Connecting; });
    LOG_INFO("connection ", NameOf(Hub().State()));
}

void SignalRConnector::Receive(const std::string& method, const std::string& userName, const std::string& text) {
    if (method == "ReceiveMessage") OnMessageReceived.Raise({userName, text});
}

void SignalRConnector::SendMessageAsync(const Message& message) {
    if (Hub().State() != HubState::Connected) return LOG_ERROR("Error The hub is not connected.");
    Hub().Send("SendMessage", message.UserName, message.Text);
}

void PF_SignalR::Connect(const std::string& address, const std::string& accessToken) { Open(address, accessToken); }

Routine PF_SignalR::NewStart() {
    connector = std::make_unique<SignalRConnector>();
    connector->OnMessageReceived.Add<&PF_SignalR::UpdateReceivedMessages>(this);
    return connector->InitAsync();
}

void PF_SignalR::SendMessage(const std::string& text) {
    if (connector) connector->SendMessageAsync({"Example", text});
}

void PF_SignalR::UpdateReceivedMessages(const Message& message) {
    transcript += Concat(transcript.empty() ? "" : "\n", "User:", message.UserName, " Message:", message.Text);
    transcriptChanged.Raise();
}

}  // namespace game
