// Answers one call at a time: the session, the transaction, faults on demand, and the form of every reply.
#pragma once

#include "server/Endpoint.h"
#include "server/Server.h"
#include "server/storage/SaveFile.h"

namespace server {

struct Request {
    std::string call;
    std::string body;
    DateTime now;
    std::vector<Fault> newFaults;
};

class Backend {
public:
    explicit Backend(Options options);

    /// Reads the content and opens the database, unless that is done; the first call does it otherwise.
    /// None if all is well.
    SaveTrouble Prepare();
    /// None where a fault swallows the answer.
    std::optional<std::string> Answer(const Request& request);

private:
    /// One call on its way through.
    struct Exchange {
        const Request& request;
        std::string name;  // the cloud function's, if it is one
        bool isFunction = false;
        std::optional<Fault::Kind> fault;
        std::string errorWord;
    };

    void Populate(Store& fresh);
    std::string OpenAndTransact(Exchange& exchange, const JsonDocument& body);
    std::optional<Fault::Kind> Strike(const Exchange& exchange);
    std::string Transact(Exchange& exchange, const JsonDocument& body);
    /// Gives a damaged file up.
    std::string StorageFailure(Exchange& exchange, const DatabaseError& error);
    std::string Run(const Exchange& exchange, JsonValue body);
    std::string LogIn(IdentityKind kind, JsonValue body, DateTime now);
    std::string NewPlayerId();
    Player& PlayerOfSession();

    Options options;
    Random dice;
    std::optional<Content> content;
    SaveFile store;

    struct Session {
        std::string playerId;
        std::string ticket;
    };
    Session session;
    std::unique_ptr<Player> player;  // the session's, as stored; dropped whenever that is in doubt
};

}  // namespace server
