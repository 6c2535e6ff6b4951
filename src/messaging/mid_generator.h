#pragma once

#include <cstdint>

namespace com::zemo::mirl {

/// Numbers for messages: the milliseconds since 1970 and a counter of 16 bits. Any thread.
class MidGenerator {
 public:
  static std::int64_t Gen();
};

}  // namespace com::zemo::mirl
