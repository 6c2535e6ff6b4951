#pragma once

#include <vector>

#include "entity/fight_object_behaviour.h"

/// Lets a model's parts appear and disappear, as its clips ask. Beside a FightObjectBehaviour.
class WingFade final : public engine::Component {
 public:
  enum class FadeState : int { None = 0, In = 1, Out = 2 };

  engine::Ptr<FightObjectBehaviour> fightObject;  // none: the one on the same object
  // Seconds since the fade was asked for: it begins after the delay, as far on as it would be without one.
  float fadeInDelay = 0, fadeInDuration = 0, fadeOutDelay = 0, fadeOutDuration = 0;

  void FadeInDelay() { Enter(FadeState::In); }
  void FadeOutDelay() { Enter(FadeState::Out); }
  FadeState fadeState() const { return fadeState_; }
  float alpha() const { return alpha_; }
  /// Forgets the model's parts, which have changed.
  void Clear() { parts_.clear(); }

  void OnCreate() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("fightObject", self.fightObject);
    field("fadeInDelay", self.fadeInDelay);
    field("fadeInDuration", self.fadeInDuration);
    field("fadeOutDelay", self.fadeOutDelay);
    field("fadeOutDuration", self.fadeOutDuration);
  }

 private:
  void Enter(FadeState state);
  void Show();

  FadeState fadeState_ = FadeState::None;
  float enterStateTime_ = 0;  // game time
  float alpha_ = 1;
  std::vector<engine::Ptr<engine::Renderer>> parts_;  // found when first needed
};
