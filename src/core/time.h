#pragma once

#include <chrono>
#include <cstdint>

namespace core {

/// An instant in UTC with a resolution of 100 ns.
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
using Time = std::chrono::sys_time<Ticks>;

}  // namespace core
