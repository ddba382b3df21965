// Counts what asks for memory. Programs that hold this file have an operator new of their own.
#pragma once

namespace bench {

/// How often this thread has done so since it began.
int Allocations();

}  // namespace bench
