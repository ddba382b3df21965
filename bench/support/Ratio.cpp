#include "bench/support/Ratio.h"

#include <cstdio>
#include <map>
#include <vector>

namespace bench {
namespace {

std::vector<std::pair<std::string, std::string>>& Ratios() {
    static std::vector<std::pair<std::string, std::string>> ratios;
    return ratios;
}

class RatioReporter : public benchmark::ConsoleReporter {
public:
    RatioReporter() : ConsoleReporter(OO_None) {}

    void ReportRuns(const std::vector<Run>& runs) override {
        ConsoleReporter::ReportRuns(runs);
        for (const Run& run : runs) seconds[run.run_name.function_name] = run.cpu_accumulated_time / run.iterations;
    }

    void Finalize() override {
        for (const auto& [ours, bare] : Ratios())
            if (seconds.contains(ours) && seconds.contains(bare))
                std::printf("%s / %s = %.2f\n", ours.c_str(), bare.c_str(), seconds[ours] / seconds[bare]);
    }

private:
    std::map<std::string, double> seconds;
};

}  // namespace

bool AddRatio(std::string ours, std::string bare) {
    Ratios().emplace_back(std::move(ours), std::move(bare));
    return true;
}

}  // namespace bench

int main(int count, char** arguments) {
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 2;
    bench::RatioReporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
}
