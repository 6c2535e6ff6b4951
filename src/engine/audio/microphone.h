#pragma once

#include <string>
#include <vector>

#include "engine/audio/audio_clip.h"

namespace engine {

/// Records sound into clips, one at a time. Main thread only.
class Microphone {
 public:
  static std::vector<std::string> devices();  // the first is the default; perhaps none
  /// An empty name means the default. Null when that device cannot record.
  static std::unique_ptr<AudioClip> Start(const std::string& device, int seconds, int frequency);
  /// Samples recorded so far; when the clip is full, its length. Writes them into the clip.
  static int Position();
  static void End();

  /// What is heard, from its beginning, where the machine has no microphone; without one there is none.
  static inline Ptr<AudioClip> standIn;
};

}  // namespace engine
