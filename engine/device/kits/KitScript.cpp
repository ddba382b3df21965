#include "engine/device/kits/KitScript.h"

#include <algorithm>

namespace engine {

KitRule KitScript::Note(const std::string& call, const std::string& details) {
    constexpr size_t MostCalls = 1000;
    if (calls.size() == MostCalls) calls.erase(calls.begin(), calls.begin() + MostCalls / 2);
    calls.push_back(details.empty() ? call : Concat(call, " ", details));

    const auto rule = std::ranges::find_if(rules, [&](const KitRule& it) { return it.call == call && it.times != 0; });
    if (rule == rules.end()) return {call};
    if (rule->times > 0) --rule->times;
    return *rule;
}

void KitScript::Answer(const std::string& call, const std::string& details, Responder responder) {
    const KitRule rule = Note(call, details);
    const auto open = std::make_shared<Responder>(std::move(responder));
    const auto answerAfter = [&](float seconds, KitAnswer answer, std::string error) {
        Later(seconds, [=] {
            if (const Responder first = std::exchange(*open, nullptr)) first(answer, error);
        });
    };
    if (rule.answer == KitAnswer::Twice) {
        answerAfter(rule.delay, KitAnswer::Success, "");
        answerAfter(rule.delay, KitAnswer::Success, "");
    } else if (rule.answer != KitAnswer::Silence) {
        answerAfter(rule.delay, rule.answer, rule.answer == KitAnswer::Failure ? rule.error : "");
    }
    answerAfter(TimeLimit, KitAnswer::Failure, TimedOut);
}

void KitScript::Later(float seconds, std::function<void()> operation) {
    const double due = Time::RealNow() + seconds;
    waiting.insert(std::ranges::upper_bound(waiting, due, {}, &Waiting::due),
                   {due, Time::FrameCount(), std::move(operation)});
}

void KitScript::Run(Stage stage) {
    if (stage != Stage::Arrivals) return;
    while (!waiting.empty() && waiting.front().due <= Time::RealNow() && waiting.front().frame < Time::FrameCount()) {
        const std::function<void()> operation = std::move(waiting.front().operation);
        waiting.erase(waiting.begin());
        operation();
    }
}

}  // namespace engine
