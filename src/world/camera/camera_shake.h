#pragma once

#include <map>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Game::Config {
class ConfShock;
}

namespace Game::Common {

/// Shakes its object about the origin of its parent, where it rests.
class CameraShake final : public engine::Component {
 public:
  // For PlayShake() alone.
  float m_Duration = 0.1f;                 // seconds
  engine::Vector3 m_Strength{0, 0.3f, 0};  // largest offset along each axis
  int m_Count = 30;                        // vibrations
  bool m_IndependentUpdate = false;        // goes on while the game's time stands still
  bool m_Fadeout = true;                   // dies down
  float m_Randomness = 0;                  // degrees; 0: as far as the strength says, each time
  bool m_Snapping = false;                 // to whole units

  void PlayShake();
  /// Shakes as a row says, without its first `cutTime` seconds.
  void PlayShake(const Config::ConfShock& param, bool independentUpdate, float cutTime);
  /// Shakes, unless one of a higher priority runs; all others that run add up.
  void ShakePosition(float duration, engine::Vector3 strength, int count, float randomness, bool snapping, bool fadeout,
                     int priority, bool independentUpdate);
  bool isShaking() const { return isShaking_; }

  static void Fields(auto& self, auto&& field) {
    field("m_Duration", self.m_Duration);
    field("m_Strength", self.m_Strength);
    field("m_Count", self.m_Count);
    field("m_IndependentUpdate", self.m_IndependentUpdate);
    field("m_Fadeout", self.m_Fadeout);
  }

 private:
  /// Moves to where all that run take it together.
  void Place();

  std::map<int, engine::Vector3> offsets_;  // of those that run
  int last_ = 0;
  bool isShaking_ = false;  // none has ended since the last one began
  int priority_ = 0;
};

}  // namespace Game::Common
