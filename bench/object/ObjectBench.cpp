#include <nlohmann/json.hpp>

#include "bench/support/Ratio.h"
#include "engine/object/Engine.h"
#include "engine/object/Json.h"
#include "engine/object/Object.h"

namespace engine {
namespace {

struct Counter : Component {
    void Frame() override { ++count; }
    virtual void Hear(int step) { count += step; }

    int count = 0;
};

void VirtualCall(benchmark::State& state) {
    Counter counter;
    for (Counter* receiver = &counter; auto _ : state) {
        benchmark::DoNotOptimize(receiver);
        receiver->Hear(1);
    }
}

void Raise(benchmark::State& state, int handlers) {
    Event<int> event;
    std::vector<Counter> counters(handlers);
    for (Counter& counter : counters) event.Add<&Counter::Hear>(&counter);
    for (Event<int>* raised = &event; auto _ : state) {
        benchmark::DoNotOptimize(raised);
        raised->Raise(1);
    }
}

void RaiseToNobody(benchmark::State& state) { Raise(state, 0); }
void RaiseToOne(benchmark::State& state) { Raise(state, 1); }
void RaiseToFive(benchmark::State& state) { Raise(state, 5); }

std::vector<Counter*> TenThousandCounters() {
    std::vector<Counter*> counters(10000);
    for (Counter*& counter : counters) counter = &Object::Create("counter").Add<Counter>();
    return counters;
}

void FrameOfComponents(benchmark::State& state) {
    Engine engine;
    TenThousandCounters();
    for (auto _ : state) engine.RunFrame(Time::PhysicsStep);
}

void BareLoop(benchmark::State& state) {
    const Engine engine;
    const std::vector<Counter*> counters = TenThousandCounters();
    for (auto _ : state)
        for (Counter* counter : counters) counter->Frame();
}

struct Row {
    std::string id = "truck_0123";
    int price = 125000;
    float fuel = 0.75f;
    bool owned = true;
    FIELDS(Row, id, price, fuel, owned)
};

void ReadRecords(benchmark::State& state) {
    const std::string text = ToJson(std::vector<Row>(100000));
    for (auto _ : state) {
        std::vector<Row> rows;
        benchmark::DoNotOptimize(FromJson(text, rows));
    }
}

void BareJson(benchmark::State& state) {
    const std::string text = ToJson(std::vector<Row>(100000));
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(text));
}

BENCHMARK(VirtualCall);
BENCHMARK(RaiseToNobody);
BENCHMARK(RaiseToOne);
BENCHMARK(RaiseToFive);
BENCHMARK(FrameOfComponents);
BENCHMARK(BareLoop);
BENCHMARK(ReadRecords);
BENCHMARK(BareJson);
RATIO(RaiseToNobody, VirtualCall);
RATIO(RaiseToOne, VirtualCall);
RATIO(RaiseToFive, VirtualCall);
RATIO(FrameOfComponents, BareLoop);
RATIO(ReadRecords, BareJson);

}  // namespace
}  // namespace engine
