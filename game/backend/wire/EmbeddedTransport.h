// Carries the calls to the backend that runs inside the game.
#pragma once

#include "game/backend/wire/BackendClient.h"
#include "server/Server.h"

namespace game {

class EmbeddedTransport : public Transport {
public:
    /// Also tells the stand-in of the app store how to sign receipts that this backend believes.
    explicit EmbeddedTransport(const server::Options& options);

    /// The baked content, the engine's clock, and the players in the engine's save folder.
    static server::Options UsualOptions();

    void Send(std::string call, std::string body, Handler handler) override {
        server.Send(std::move(call), std::move(body), std::move(handler));
    }
    void Pump() override { server.Pump(); }
    void Flush() override { server.Flush(); }

    server::Server server;
};

}  // namespace game
