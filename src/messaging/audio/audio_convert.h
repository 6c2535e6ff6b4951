#pragma once

#include <optional>

#include "core/bytes.h"

namespace com::zemo::mirl {

/// Voice as it travels, AMR-WB files, from and to WAV files with 16000 samples a second. Any thread.
class AudioConvert {
 public:
  /// Returns nothing when the input is no such file.
  static std::optional<core::Bytes> ConvertToAmrwb(const core::Bytes& wavBuffer);
  static std::optional<core::Bytes> ConvertToWav(const core::Bytes& amrBuffer);
};

}  // namespace com::zemo::mirl
