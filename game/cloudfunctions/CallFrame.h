// What all cloud functions share: the request, the three ways to fail, the balances and the busy overlay.
//
//   the call fails            PlayFab.OnPlayFabError
//   the function can't run    PlayFab.OnPlayFabFunctionError; likewise for an answer without sense
//   the backend refuses       PlayFab.OnPlayFabFunctionContextError
//   success                   the reply's balances are cached, the wrapper's own steps run, the overlay closes
//
// After a failure the overlay is closed and no cache has changed; after one on the wire they are read anew (CatchUp.h).
// Calls are answered in the order of sending. Only those that repeat freely are sent again.
#pragma once

#include "game/backend/BackendClient.h"
#include "game/backend/PF_Inventory.h"
#include "game/cloudfunctions/Wrapper.h"
#include "game/core/events/PlayFab.h"
#include "game/records/OrderedCall.h"

namespace game {

enum class BeforeSending { Nothing, CloseOverlay, CoverScreen };

struct CloudFunction {
    std::string name;
    BeforeSending before = BeforeSending::Nothing;
    bool leavesOverlayOpen = false;
    std::function<void()> afterClosing;  // on success
    std::function<void(const AzureFunctionError&)> afterRefusal;
    /// Sent again after a lost reply it costs nothing. So that is done a few times, before the player hears of a
    /// failure. After that the balances must not yet show that it was paid.
    bool repeatsFreely = false;
    /// Nobody waits for it: it is sent again until it is answered. Such calls may overlap, so each is an order of its
    /// own.
    bool untilAnswered = false;
};

namespace frame {

void Begin(const CloudFunction& function);
void FailTransport(const Shared<wire::TransportError>& error, const CloudFunction& function);
void FailExecution(const std::optional<wire::ExecutionError>& error, const CloudFunction& function);
void FailContext(const Shared<AzureFunctionError>& error, const CloudFunction& function);
void Finish(const CloudFunction& function);
/// Under which the backend knows an order that repeats freely; empty for any other.
std::string OpenOrder(const CloudFunction& function);
void CloseOrder(const CloudFunction& function);
void Send(const CloudFunction& function, std::function<void(ErrorHandler)> send);

}  // namespace frame

template <class Response, class Request>
void Execute(CloudFunction function, Request request,
             std::type_identity_t<std::function<void(const Shared<Response>&)>> succeed) {
    using Outcome = wire::FunctionOutcome<Response>;
    const auto answered = [function, succeed = std::move(succeed)](Outcome& outcome) {
        frame::CloseOrder(function);
        const auto& envelope = outcome.FunctionResult;
        if (outcome.FunctionError || !envelope) return frame::FailExecution(outcome.FunctionError, function);
        if (envelope->Error) return frame::FailContext(envelope->Error, function);
        if (!envelope->FunctionArgument) return frame::FailExecution({}, function);

        if constexpr (std::is_base_of_v<AzureResponse, Response>) {
            GetPfInventory().MapVirtualCurrency(envelope->FunctionArgument->inventoryVirtualCurrency);
        }
        succeed(envelope->FunctionArgument);
        frame::Finish(function);
    };
    const wire::OrderedCall<Request> call{{function.name, std::move(request)}, frame::OpenOrder(function)};
    frame::Begin(function);
    frame::Send(function, [call, answered](ErrorHandler onError) {
        Backend().Call<Outcome>("ExecuteFunction", call, answered, std::move(onError));
    });
}

/// Raises PlayFab.OnVirtualCurrencyChanged. Where a wrapper doesn't and the balances have changed, the frame does.
inline void AnnounceBalances() { GetPfInventory().AnnounceBalances(); }

const String& SelectedTruckId();
const std::string& SessionTicket();

}  // namespace game
