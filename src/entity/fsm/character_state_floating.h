#pragma once

#include <cstdint>

#include "entity/fsm/character_state.h"

namespace PBProto {
enum class EBuffEffect : std::int32_t;
}

// In the air. The character's model rises and falls; where it stands on the ground does not change.
namespace Game::Logic::Entity::FSM {

class CharacterStateFloating : public CharacterState {
 public:
  enum class FloatingState : int { None = 0, Rise = 1, Floating = 2, Fall = 3 };
  using CharacterState::CharacterState;

  void OnEnter(ID preState) override;
  /// Puts it back on the ground at once.
  void OnExit(ID nextState, bool force) override;
  Next Update(float deltaTime) override;

 protected:
  using EBuffEffect = PBProto::EBuffEffect;

  /// Returns how high it is at present.
  float Height() const;
  /// Reads what is missing from a row of ConfCommonParam: "height,rise,fall", or "height,spin,rise,fall".
  void ReadParameters(int rowId, bool spins);

  EBuffEffect buffEffect_{};  // that holds it up; none: it falls as soon as it has risen
  FloatingState floatingState_ = FloatingState::None;
  float floatingHeight_ = 0;             // of the top
  float rotationSpeed_ = 0;              // degrees a second
  float riseSpeed_ = 0, fallSpeed_ = 0;  // units a second

 private:
  void SetHeight(float height);
};

/// Held by a buff, and spun around.
class CharacterStateAirFloating final : public CharacterStateFloating {
 public:
  explicit CharacterStateAirFloating(CharacterStateManager& manager)
      : CharacterStateFloating(manager, ID::AIR_FLOATING) {}
  void OnEnter(ID preState) override;
};

/// Held in a bubble.
class CharacterStateBubbleFloating final : public CharacterStateFloating {
 public:
  explicit CharacterStateBubbleFloating(CharacterStateManager& manager)
      : CharacterStateFloating(manager, ID::BUBBLE_FLOATING) {}
  void OnEnter(ID preState) override;
};

/// Thrown up by a blow.
class CharacterStateHitFloating final : public CharacterStateFloating {
 public:
  static constexpr float MAX_FLOATING_HEIGHT = 5;

  explicit CharacterStateHitFloating(CharacterStateManager& manager)
      : CharacterStateFloating(manager, ID::HIT_FLOATING) {}
  void OnEnter(ID preState) override;
  /// Throws it up from where it is now. Speeds are in units a second.
  void SetHitFloating(float height, float riseSpeed, float fallSpeed);
};

}  // namespace Game::Logic::Entity::FSM
