/*
 * Puts a process-wide counter below the clock, so 65536 numbers fit into one millisecond before
 * repeating.
 */
#include "messaging/mid_generator.h"

#include <atomic>

#include "rpc/client_engine.h"

namespace com::zemo::mirl {

std::int64_t MidGenerator::Gen() {
  static std::atomic<std::uint16_t> order = 0;
  return ClientEngine::GetCurrentMilliseconds() << 16 | static_cast<std::uint16_t>(++order);
}

}  // namespace com::zemo::mirl
