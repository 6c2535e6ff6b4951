#pragma once

#include <string>

#include "engine/scene/scene_object.h"

/// Counts the number that the label beside it shows, from 0 to a target.
template <class Number>
class ScoreEffectOf : public engine::Component {
 public:
  enum class EaseType { EaseInQuad = 0, EaseOutQuad = 1, Linear = 21 };

  Number targetValue = 100;
  float duration = 1;  // seconds
  std::string prefix;  // before the number
  EaseType easeType = EaseType::Linear;
  float curValue = 0;   // a target of this value is shown at once
  float delayTime = 0;  // seconds before it counts

  void SetTargetValue(Number target);
  void SetTargetValueImmediately(Number target);

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("targetValue", self.targetValue);
    field("duration", self.duration);
    field("prefix", self.prefix);
    field("easeType", self.easeType);
    field("curValue", self.curValue);
    field("delayTime", self.delayTime);
  }

 private:
  void Finish();
  void Show(const std::string& text);

  bool counts_ = false;
  float elapsed_ = 0, waited_ = 0;  // seconds
};

/// In whole numbers.
class ScoreEffect final : public ScoreEffectOf<int> {};
/// With three decimals on the way, which has no prefix.
class FloatScoreEffect final : public ScoreEffectOf<float> {};
