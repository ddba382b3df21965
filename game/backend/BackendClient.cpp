#include "game/backend/BackendClient.h"

#include "engine/device/Device.h"
#include "game/backend/EmbeddedTransport.h"
#include "game/core/events/PlayFab.h"

namespace game {

void ReportError(Shared<wire::TransportError> error) {
    LOG_WARNING("A backend call failed: ", error->Code, " ", error->Message, " ", error->CustomData);
    Vant::Events::PlayFab::OnPlayFabError.Raise(error);
}

void ReportUnreadable(std::string_view subject, std::string_view reason) {
    ReportError(BackendClient::Unreadable(subject, reason));
}

Shared<wire::TransportError> BackendClient::Unreadable(std::string_view subject, std::string_view reason) {
    return New<wire::TransportError>(
        wire::TransportError{.Code = "Unreadable", .Message = reason, .CustomData = subject});
}

BackendClient::BackendClient() {
    // A phone may end a paused app without notice.
    Service<Device>().paused.Add(listener, [this] { Flush(); });
}

void BackendClient::Send(std::string call, std::string body, Transport::Handler handler) {
    if (!transport) transport = std::make_unique<EmbeddedTransport>(EmbeddedTransport::UsualOptions());
    ++unanswered;
    transport->Send(std::move(call), std::move(body),
                    [this, asked = generation, handler = std::move(handler)](const std::string& reply) {
                        if (asked != generation) return;
                        --unanswered;
                        handler(reply);
                    });
}

void BackendClient::DropAnswers() {
    ++generation;
    unanswered = 0;
}

void BackendClient::Run(Stage stage) {
    if (stage == Stage::Arrivals && transport) transport->Pump();
}

void BackendClient::Flush() {
    if (transport) transport->Flush();
}

}  // namespace game
