// Benchmarks are told as ratios against a simpler way, measured in the same run.
#pragma once

#include <string>

#include <benchmark/benchmark.h>

namespace bench {

/// After the run, prints the processor time of one benchmark divided by that of another.
bool AddRatio(std::string ours, std::string bare);

}  // namespace bench

#define RATIO(ours, bare) [[maybe_unused]] static const bool ratio##ours##bare = ::bench::AddRatio(#ours, #bare)
