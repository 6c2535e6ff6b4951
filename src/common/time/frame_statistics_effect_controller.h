#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// An effect that a frame showed.
struct FrameEffectInfo {
  int frameCount = 0;      // the frame
  std::string effectPath;  // of its asset
  int particleCount = 0;

  static void Fields(auto& self, auto&& field) {
    field("frameCount", self.frameCount);
    field("effectPath", self.effectPath);
    field("particleCount", self.particleCount);
  }
};

/// All effects of one frame.
struct FrameList {
  int frameCount = 0;
  int totalParticleCount = 0;
  std::vector<FrameEffectInfo> frameList;

  static void Fields(auto& self, auto&& field) {
    field("frameCount", self.frameCount);
    field("totalParticleCount", self.totalParticleCount);
    field("frameList", self.frameList);
  }
};

/// Counts the particles of each frame while somebody reports them.
class FrameStatisticsEffectController : public MonoSingleton<FrameStatisticsEffectController> {
 public:
  std::vector<FrameList> effectFrameList;  // in the order in which the frames were first reported

  void AddFrameEffectInfo(const FrameEffectInfo& effectInfo) {
    auto frame = std::ranges::find(effectFrameList, effectInfo.frameCount, &FrameList::frameCount);
    if (frame == effectFrameList.end()) frame = effectFrameList.insert(frame, {effectInfo.frameCount, 0, {}});
    frame->totalParticleCount += effectInfo.particleCount;
    frame->frameList.push_back(effectInfo);
  }
  void Clear() { effectFrameList.clear(); }

  static void Fields(auto& self, auto&& field) { field("effectFrameList", self.effectFrameList); }
};

}  // namespace Game::Common
