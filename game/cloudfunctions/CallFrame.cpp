#include "game/cloudfunctions/CallFrame.h"

#include "game/backend/CatchUp.h"
#include "game/backend/PF_Authentication.h"
#include "game/backend/PF_Profile.h"
#include "game/backend/SendAgain.h"
#include "game/cloudfunctions/PF_Azure.h"

namespace game {

using namespace Vant::Events;

void frame::Begin(const CloudFunction& function) {
    if (function.before == BeforeSending::CloseOverlay) PlayFab::WaitingProcessClose.Raise(true);
    if (function.before == BeforeSending::CoverScreen) PlayFab::WaitingProcessFull.Raise();
}

void frame::FailTransport(const Shared<wire::TransportError>& error, const CloudFunction& function) {
    error->Code == "Unreadable" ? FailExecution(wire::ExecutionError{error->Code, error->Message}, function)
                                : ReportError(error);
    if (!function.repeatsFreely) CatchUpWithBackend();
}

void frame::FailExecution(const std::optional<wire::ExecutionError>& error, const CloudFunction& function) {
    const auto reported =
        New<wire::ExecutionError>(error.value_or(wire::ExecutionError{"NoResult", "The function returned nothing."}));
    LOG_WARNING(function.name, " failed: ", reported->Name, " ", reported->Message);
    PlayFab::WaitingProcessClose.Raise(false);
    PlayFab::OnPlayFabFunctionError.Raise(reported);
}

void frame::FailContext(const Shared<AzureFunctionError>& error, const CloudFunction& function) {
    LOG_WARNING(function.name, " was refused: ", NameOf(error->ErrorType), " ", error->Message);
    PlayFab::OnPlayFabFunctionContextError.Raise(error);
    if (function.afterRefusal) function.afterRefusal(*error);
}

void frame::Finish(const CloudFunction& function) {
    LOG_TRACE(function.name, " succeeded");
    GetPfInventory().AnnounceBalancesIfChanged();
    if (!function.leavesOverlayOpen) PlayFab::WaitingProcessClose.Raise(false);
    if (function.afterClosing) function.afterClosing();
}

void frame::Send(const CloudFunction& function, std::function<void(ErrorHandler)> send) {
    const auto failed = [function](Shared<wire::TransportError> error) { FailTransport(error, function); };
    if (!function.repeatsFreely && !function.untilAnswered) return send(failed);
    SendAgainIfLost(std::move(send), failed, function.untilAnswered ? Patience::Endless : Patience::Some);
}

std::string frame::OpenOrder(const CloudFunction& function) {
    if (function.untilAnswered) return NewOrderId();
    if (!function.repeatsFreely) return {};
    PF_Azure::Order& order = PlayFabManager::Instance->pfAzure->orders[function.name];
    if (!std::exchange(order.isOpen, true)) order.id = NewOrderId();
    return order.id;
}

void frame::CloseOrder(const CloudFunction& function) {
    if (!function.repeatsFreely) return;
    PF_Azure::Order& order = PlayFabManager::Instance->pfAzure->orders[function.name];
    order.isOpen = order.isPaid = false;
}

void RefuseLocally(const char* whatIsMissing) {
    PlayFab::WaitingProcessClose.Raise(false);
    frame::FailContext(New<AzureFunctionError>(AzureFunctionErrorType::NULL_ERROR, whatIsMissing), {"A request"});
}

const String& SelectedTruckId() { return GetPfProfile().profileGeneral->SelectedTruckInstanceId; }

const std::string& SessionTicket() { return GetPfAuthentication().AuthenticationContext.ClientSessionTicket; }

void PF_Azure::ProfileMissionData() { Azure_Profile::ProfileMissionDataClass::Run(GetPfProfile().RoadOfOffers()); }

}  // namespace game
