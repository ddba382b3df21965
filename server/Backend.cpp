#include "server/Backend.h"

#include "records/calls/Calls.h"
#include "server/Secrets.h"
#include "server/rules/Profile.h"
#include "server/rules/Repairs.h"

namespace server {
namespace {

constexpr size_t LargestBody = 1 << 20;

/// What the fault of that kind throws.
struct BrokenOff {};

struct LoginCall {
    BackendCall row;
    IdentityKind kind;
};

constexpr LoginCall LoginCalls[] = {{calls::LoginWithDevice, IdentityKind::Device},
                                    {calls::LoginWithSocialToken, IdentityKind::Social},
                                    {calls::LoginWithGamesCode, IdentityKind::Games}};

const LoginCall* LoginCallNamed(std::string_view name) {
    return FindIf(LoginCalls, [name](const LoginCall& each) { return each.row.name == name; });
}

BakedContent ContentOf(const Options& options) {
    auto baked = ReadTrusted<BakedContent>(options.content);
    for (const auto& rule : baked.title.SocialMediaFollow.socialMediaFollowRuleList) {
        const auto page = options.followPages.find(NameOf(rule->SocialMediaType));
        if (page != options.followPages.end() && page->second.starts_with("https://")) rule->Link = page->second;
    }
    return baked;
}

std::optional<JsonValue> Member(JsonValue object, std::string_view key) {
    for (size_t i = 0; object.IsObject() && i < object.Count(); ++i)
        if (object.KeyAt(i) == key) return object.At(i);
    return std::nullopt;
}

std::string TextIn(JsonValue body, std::string_view key) {
    const std::optional<JsonValue> text = Member(body, key);
    return text && text->Text() ? *text->Text() : "";
}

const Endpoint& Named(std::span<const Endpoint> table, std::string_view name) {
    return Found(FindIf(table, [&](const Endpoint& each) { return each.row.name == name; }), Why::Malformed);
}

/// What such a call notes by the way can be noted the next time, and needs no room to be answered.
bool IsLook(std::string_view call) { return call.starts_with("Get"); }

std::string TransportError(int status, const char* statusText, const char* code, std::string_view word) {
    return Concat(R"({"Error":)", ToJson(wire::TransportError{status, statusText, code, word}), "}");
}

std::string TransportError(Why why) {
    const std::string_view word = WordFor(why);
    switch (why) {
        case Why::Malformed: return TransportError(400, "Bad Request", "BadRequest", word);
        case Why::Session: return TransportError(401, "Unauthorized", "NoSession", word);
        case Why::Unknown: return TransportError(404, "Not Found", "NotFound", word);
        case Why::Balance: return TransportError(409, "Conflict", "NoFunds", word);
        case Why::Price: return TransportError(409, "Conflict", "WrongPrice", word);
        case Why::TooMuch: return TransportError(413, "Content Too Large", "TooMuch", word);
        case Why::Unavailable: return TransportError(503, "Service Unavailable", "Unavailable", word);
        default: return TransportError(403, "Forbidden", "NotAllowed", word);
    }
}

std::string TransportError(SaveTrouble trouble) { return Concat(R"({"Error":)", ToJson(AsError(trouble)), "}"); }

std::string FunctionResult(std::string_view argument, std::string_view error) {
    return Concat(R"({"Body":{"FunctionResult":{"FunctionArgument":)", argument, R"(,"Error":)", error, "}}}");
}

std::string ContextError(AzureFunctionErrorType type, std::string_view word) {
    return FunctionResult("null", ToJson(AzureFunctionError{type, word}));
}

std::string ExecutionError(const char* name, const char* message) {
    return Concat(R"({"Body":{"FunctionError":)", ToJson(wire::ExecutionError{name, message}), "}}");
}

std::string FunctionRefusal(Why why) {
    switch (why) {
        case Why::Malformed: return ExecutionError("BadRequest", "unknown function or unreadable parameter");
        case Why::Session: return ContextError(AzureFunctionErrorType::SESSION_ERROR, WordFor(why));
        case Why::Unknown: return ContextError(AzureFunctionErrorType::NULL_ERROR, WordFor(why));
        default: return ContextError(AzureFunctionErrorType::NOT_ALLOWED, WordFor(why));
    }
}

}  // namespace

Backend::Backend(Options options)
    : options(std::move(options)),
      dice(this->options.seed.value_or(RandomSeed())),
      store(this->options.databasePath, [this](Store& fresh) { Populate(fresh); }) {}

void Backend::Populate(Store& fresh) {
    for (const SeededPlayer& seeded : content->seededPlayers) {
        Player other(seeded.id);
        Call call{other, *content, {}, dice, fresh};
        CreateSeededPlayer(call, seeded);
        fresh.Save(other, {}, "Seeded");
    }
}

SaveTrouble Backend::Prepare() try {
    if (!content) content.emplace(ContentOf(options));
    if (!store.IsOpen()) store.Open();
    return SaveTrouble::None;
} catch (const std::exception& error) {
    LOG_ERROR("The backend cannot start: ", error.what());
    return store.TroubleBehind(error);
}

std::optional<std::string> Backend::Answer(const Request& request) {
    options.faults.insert(options.faults.end(), request.newFaults.begin(), request.newFaults.end());
    if (request.body.size() > LargestBody) return TransportError(Why::TooMuch);
    const JsonDocument body(request.body.empty() ? std::string_view("{}") : request.body);
    if (!body.error.empty()) return TransportError(Why::Malformed);

    Exchange exchange{request,
                      request.call == calls::ExecuteFunction ? TextIn(body.Root(), "FunctionName") : request.call};
    exchange.fault = Strike(exchange);
    if (exchange.fault == Fault::Silence) return std::nullopt;
    if (exchange.fault == Fault::Transport) return TransportError(Why::Unavailable);

    const auto start = std::chrono::steady_clock::now();
    std::string reply = OpenAndTransact(exchange, body);
    // Nothing has been read from the damaged file yet, so a log-in can go on with its copy.
    if (exchange.errorWord == NameOf(SaveTrouble::Damaged) && LoginCallNamed(request.call))
        reply = OpenAndTransact(exchange, body);
    const std::chrono::duration<float, std::milli> took = std::chrono::steady_clock::now() - start;
    LOG_TRACE("backend: ", exchange.name.substr(0, 64), " ", took.count(), " ms ", exchange.errorWord);
    return reply;
}

std::string Backend::OpenAndTransact(Exchange& exchange, const JsonDocument& body) {
    const SaveTrouble trouble = Prepare();
    return trouble == SaveTrouble::None ? Transact(exchange, body) : TransportError(trouble);
}

std::optional<Fault::Kind> Backend::Strike(const Exchange& exchange) {
    std::optional<Fault::Kind> struck;
    std::erase_if(options.faults, [&](Fault& fault) {
        if (fault.name != exchange.name && fault.name != exchange.request.call) return false;
        const bool isSpent = fault.nth > 0 && --fault.nth == 0;
        if (fault.nth == 0 && !struck) struck = fault.kind;
        return isSpent;
    });
    return struck;
}

std::string Backend::Transact(Exchange& exchange, const JsonDocument& body) {
    std::string failure, seen;
    try {
        if (store->Begin()) player.reset();
        // A caller without a session hears so from the wire, not from the function.
        if (exchange.request.call == calls::ExecuteFunction) exchange.isFunction = (PlayerOfSession(), true);
        Require(exchange.fault != Fault::Context, Why::State);
        const std::string reply = Run(exchange, body.Root());
        if (IsLook(exchange.name)) seen = Concat(R"({"Body":)", reply, "}");
        store->Save(*player, exchange.request.now, exchange.name);
        if (exchange.fault == Fault::Execution) throw BrokenOff();
        store->Commit();
        if (LoginCallNamed(exchange.request.call)) store.KeepCopy();
        if (player->deleted) {
            player.reset();
            store.ReplaceCopy();
        }
        return exchange.isFunction ? FunctionResult(reply, "null") : Concat(R"({"Body":)", reply, "}");
    } catch (const Refusal& refusal) {
        exchange.errorWord = WordFor(refusal.why);
        failure = exchange.isFunction ? FunctionRefusal(refusal.why) : TransportError(refusal.why);
        if (player && player->HasChanged()) player.reset();
    } catch (const BrokenOff&) {
        exchange.errorWord = "internal";
        failure = exchange.isFunction ? ExecutionError("Internal", "the function broke off")
                                      : TransportError(500, "Internal Server Error", "Internal", exchange.errorWord);
        player.reset();
    } catch (const DatabaseError& error) {
        player.reset();
        failure = error.IsFull() && !seen.empty() ? seen : StorageFailure(exchange, error);
        if (error.IsDamage()) return failure;
    } catch (const std::exception& error) {
        LOG_ERROR("The backend failed in ", exchange.name.substr(0, 64), ": ", error.what());
        exchange.errorWord = "internal";
        failure = exchange.isFunction ? ContextError(AzureFunctionErrorType::UNKNOW, exchange.errorWord)
                                      : TransportError(500, "Internal Server Error", "Internal", exchange.errorWord);
        player.reset();
    }
    store->Rollback();
    return failure;
}

std::string Backend::StorageFailure(Exchange& exchange, const DatabaseError& error) {
    LOG_ERROR("The backend cannot store ", exchange.name.substr(0, 64), ": ", error.what());
    const SaveTrouble trouble = store.TroubleBehind(error);
    exchange.errorWord = NameOf(trouble);
    if (error.IsDamage()) {
        session = {};  // what the game has in its caches is newer than the copy
        store.GiveUp();
    }
    return TransportError(trouble);
}

std::string Backend::Run(const Exchange& exchange, JsonValue body) {
    const DateTime now = exchange.request.now;
    if (const LoginCall* login = LoginCallNamed(exchange.request.call)) return LogIn(login->kind, body, now);

    static const JsonDocument noParameter("{}");
    const Endpoint& endpoint = Named(exchange.isFunction ? CloudFunctions() : Calls(), exchange.name);
    Call call{PlayerOfSession(), *content, now, dice, *store, session.ticket, options.storeKey};
    Repair(call);
    if (const std::string id = TextIn(body, "OrderId"); !id.empty()) {
        Require(id.size() <= LongestOrderId, Why::Malformed);
        call.order = Concat(endpoint.row.name, " ", id);
    }
    const JsonValue request =
        exchange.isFunction ? Member(body, "FunctionParameter").value_or(noParameter.Root()) : body;
    return endpoint.run(call, endpoint.row.kind, request);
}

std::string Backend::LogIn(IdentityKind kind, JsonValue body, DateTime now) {
    const auto request = ReadFromStranger<wire::LoginRequest>(body);
    const String& credential = kind == IdentityKind::Device   ? request.DeviceId
                               : kind == IdentityKind::Social ? request.AccessToken
                                                              : request.ServerAuthCode;
    Require(!credential.IsNullOrEmpty(), Why::Malformed);
    const std::optional<std::string> owner = store->OwnerOf(kind, credential);
    Require(owner || request.CreateAccount, Why::Unknown);

    player = owner ? store->Load(*owner) : std::make_unique<Player>(NewPlayerId());
    const Account& account = owner ? Found(player).GetAccount() : player->EditAccount();
    owner ? store.MendFromCopy(*player) : store->Link(kind, credential, *player);
    store->Save(*player, now, "Login");
    session = {player->id, RandomSecret()};
    store->StartSession(*player, session.ticket);

    wire::LoginReply reply{player->id,
                           !owner,
                           session.ticket,
                           account.displayName,
                           store->AccountIdOf(IdentityKind::Social, *player),
                           store->AccountIdOf(IdentityKind::Games, *player)};
    if (!account.email.empty()) reply.EmailList.push_back({"Primary", account.email, "Unverified"});
    if (const SaveTrouble news = store.TakeNews(); news != SaveTrouble::None) reply.Recovery = NameOf(news);
    return ToJson(reply);
}

std::string Backend::NewPlayerId() {
    while (true) {
        const uint64_t bits = dice.Bits();
        std::string id = Hexadecimal(&bits, sizeof bits);
        if (!store->NameOfPlayer(id)) return id;
    }
}

Player& Backend::PlayerOfSession() {
    if (!player && store->IsSession(session.playerId, session.ticket)) player = store->Load(session.playerId);
    return Found(player, Why::Session);
}

}  // namespace server
