#pragma once

#include <string>
#include <vector>

#include "engine/audio/audio_clip.h"

namespace engine {

/// Records sound into clips, one at a time.
class Microphone {
 public:
  static std::vector<std::string> devices();  // the first is the default; perhaps none
  /// An empty name means the default. Null when that device cannot record.
  static std::unique_ptr<AudioClip> Start(const std::string& device, int seconds, int frequency);
  /// Samples recorded so far; when the clip is full, its length. Writes them into the clip.
  static int Position();
  static void End();
};

}  // namespace engine
