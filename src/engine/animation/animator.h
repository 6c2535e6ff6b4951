#pragma once

#include <cstdint>
#include <limits>
#include <map>

#include "engine/animation/animation.h"
#include "engine/animation/animator_controller.h"

namespace engine {

/// Plays clips as the states of a machine: one of them is always on, also after its end. Without a controller its clips
/// are the states of a single layer. States are named "run" or "Base.run", or by the hash of either.
class Animator final : public ClipPlayer {
 public:
  Ptr<AnimatorController> controller;  // may be changed at any time

  Animator() : ClipPlayer(Wrap::ClampForever) {}

  static std::int32_t HashOf(std::string_view name);

  using ClipPlayer::Play;
  /// Plays from a share of the state's length; without one a state that is on goes on. Layer -1: the first that has the
  /// state.
  void Play(std::string_view state, int layer, float normalizedTime = kGoOn);
  void Play(std::int32_t hash, int layer = -1, float normalizedTime = kGoOn);
  int layerCount() const;
  std::int32_t currentHash(int layer = 0) const;  // of the full name; 0 without a state
  bool IsCurrent(std::string_view state, int layer = 0) const;

  // Names that the controller does not have are kept all the same. Flags are 0 and 1.
  float Get(const std::string& parameter) const;
  void Set(const std::string& parameter, float value) { parameters_[parameter] = value; }
  void SetTrigger(const std::string& parameter) { Set(parameter, 1); }
  void ResetTrigger(const std::string& parameter) { Set(parameter, 0); }

  static void Fields(auto& self, auto&& field) {
    ClipPlayer::Fields(self, field);
    field("controller", self.controller);
  }

 private:
  static constexpr float kGoOn = -std::numeric_limits<float>::infinity();

  /// Takes over the states of a new controller.
  void Adopt();
  void Decide() override;
  float WeightOf(int layer) const override;
  std::string FullName(const AnimationState& state) const;
  AnimationState* FindIn(int layer, std::string_view name) const;
  bool Holds(const AnimatorController::Transition& transition, const AnimationState& from) const;
  bool Follow(const std::vector<AnimatorController::Transition>& transitions, AnimationState& from);
  void Weigh(AnimationState& state) const;

  std::map<std::string, float> parameters_;
  Ptr<AnimatorController> adopted_;
};

}  // namespace engine
