// The embedded game backend, as its client sees it: one connection, JSON in and JSON out.
//
// It stands where a hosted service would and behaves like one. It owns prices, limits, clocks and ownership, and
// believes nothing that a request says. Calls run in the order in which they were sent, each in one transaction, and
// are answered only after that lies on the disk: no power cut takes back what the player was told, and nothing is half
// done.
//
//     server.Send("GetStore", R"({"StoreId":"store_horn","Version":"main"})", [](const std::string& reply) { ... });
//     server.Pump();  // once, at the start of each frame
//
// A reply is {"Body": {...}} or {"Error": {...}}; records/calls/Wire.h has the records. The connection keeps the
// session of its latest log-in, so no body says who is calling.
//
// Inside: this class queues, Backend gives each call its transaction, storage/ keeps players in SQLite and a
// sound copy beside them, and rules/ holds what the calls and the cloud functions do. content/catalogue makes the
// Content that they all read.
#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace server {

using UtcClock = std::function<std::chrono::sys_time<std::chrono::milliseconds>()>;

/// A failure on demand. The call that it strikes changes nothing.
struct Fault {
    enum Kind {
        Transport,  // Error with the code Unavailable
        Execution,  // breaks off between the last write and the commit: FunctionError, or the code Internal
        Context,    // refused: the envelope's Error, or the code NotAllowed
        Silence,    // no answer at all
    };

    std::string name;  // of a call or a cloud function
    Kind kind = Transport;
    int nth = 1;  // counted from when the fault was added; 0 strikes every time
};

struct Options {
    std::string content;           // the text of the baked asset "backend/content"
    std::string databasePath;      // empty: in memory
    UtcClock clock;                // asked inside Send; unset: the system's
    std::optional<uint64_t> seed;  // of draws and player ids; unset: unpredictable
    int delayFrames = 0;           // pumps that an answer waits beyond the first
    bool worker = false;           // work on a thread of its own; without, inside Pump, so that runs repeat exactly
    std::string storeKey;          // checks receipts (StoreReceipts.h); empty: there is no store
    std::map<std::string, std::string> followPages;  // by the name of the SocialMediaType; only https counts
    std::vector<Fault> faults;
};

class Server {
public:
    using Handler = std::function<void(const std::string& reply)>;

    explicit Server(Options options);
    /// Runs what is still queued, without answering.
    ~Server();

    /// Returns at once; the handler runs in a later Pump.
    void Send(std::string call, std::string body, Handler handler);
    /// Hands over the answers that are ready. What their handlers send is answered by a later Pump.
    void Pump();
    /// Whether every call has been run and answered.
    bool IsIdle() const;
    /// Waits until all that was sent is stored: for when the app may be ended without notice.
    void Flush();

    void AddFault(Fault fault);

private:
    class Queue;
    std::unique_ptr<Queue> queue;
};

}  // namespace server
