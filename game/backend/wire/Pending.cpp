#include "game/backend/wire/Pending.h"

#include "engine/assets/Preferences.h"
#include "engine/object/Json.h"
#include "game/backend/caches/PF_Authentication.h"

namespace game {
namespace {

template <class Message>
struct Shelf;

template <>
struct Shelf<MissionCompletedDataRequest> {
    static constexpr const char* name = "PendingDelivery ";
    static constexpr auto id = &MissionCompletedDataRequest::MissionId;
};

template <>
struct Shelf<ViolationCheck> {
    static constexpr const char* name = "PendingFines ";
    static constexpr auto id = &ViolationCheck::OrderId;
};

template <class Message>
std::string KeyOf() {
    return Shelf<Message>::name + GetPfAuthentication().PlayFabId;
}

template <class Message>
void Store(const List<Message>& messages) {
    Preferences& preferences = Service<Preferences>();
    messages.empty() ? preferences.Delete(KeyOf<Message>()) : preferences.SetText(KeyOf<Message>(), ToJson(messages));
}

}  // namespace

template <class Message>
List<Message> Pending<Message>::All() {
    const std::string kept = Service<Preferences>().GetText(KeyOf<Message>());
    List<Message> messages;
    if (kept.empty() || FromJson(kept, messages)) return messages;
    // Earlier versions kept a single delivery.
    Message only;
    return FromJson(kept, only) ? List<Message>{only} : List<Message>();
}

template <class Message>
bool Pending<Message>::Has(std::string_view id) {
    return std::ranges::any_of(All(), [=](const Message& message) { return message.*Shelf<Message>::id == id; });
}

template <class Message>
void Pending<Message>::Keep(const Message& message) {
    List<Message> messages = All();
    if (Has(message.*Shelf<Message>::id)) return;
    messages.push_back(message);
    Store(messages);
}

template <class Message>
bool Pending<Message>::Forget(std::string_view id) {
    List<Message> messages = All();
    const bool wasThere =
        std::erase_if(messages, [=](const Message& message) { return message.*Shelf<Message>::id == id; }) > 0;
    if (wasThere) Store(messages);
    return wasThere;
}

template struct Pending<MissionCompletedDataRequest>;
template struct Pending<ViolationCheck>;

}  // namespace game
