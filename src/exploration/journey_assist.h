#pragma once

#include <climits>
#include <string>
#include <unordered_map>
#include <vector>

#include "exploration/map_effects.h"

namespace Game::Logic::Exploration {

/// A cell of a path.
struct DrawPathData {
  engine::Vector3 position;  // in the world
  int hashCode = 0;          // see GetHashCode
};

/// The marks of a map: the path ahead, cells that scripts point out, and effects that they play there. Whoever draws a
/// path again after each step changes only the marks that differ.
class JourneyAssist final : public engine::Object {
 public:
  using Places = std::vector<engine::Vector3>;
  using EndHandler = engine::Delegate<Common::ParticleInstance&>;

  ~JourneyAssist() override { Clear(); }

  /// Draws the path from the token's own cell to the end.
  void DrawPath(const std::vector<DrawPathData>& path);
  void ClearPath();
  /// Shows arrows at these places instead of those that were there.
  void DrawArrow(const Places& places);
  void ClearArrow();
  /// Plays an effect on a node. Only the first of a name there can be cleared; others end by themselves.
  void PlayEffect(int nodeId, engine::Vector3 place, const std::string& effectName, EndHandler onEnd);
  void ClearEffect(int nodeId, const std::string& effectName);
  void ClearAllEffect();
  void Clear();

  static std::string GetEffectKey(int nodeId, const std::string& effectName);

 private:
  using Marks = std::unordered_map<int, Effect>;  // by the hash of their cells
  static constexpr int kNone = INT_MAX;

  void EndAll(Marks& marks);

  std::vector<Effect> arrows_;
  Marks path_, endArrow_;
  Effect end_;
  int endCell_ = kNone;
  std::unordered_map<std::string, Effect> effects_;
};

}  // namespace Game::Logic::Exploration
