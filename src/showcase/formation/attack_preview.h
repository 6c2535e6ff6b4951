#pragma once

#include <array>

#include "engine/animation/tween.h"
#include "render/effects/particle_instance.h"
#include "showcase/formation/board_objects.h"

/// Makes an attack line in a side's colour, which is not shown anywhere yet; null when there can be none.
Game::Common::ParticleInstance* GetAttackTargetEffect(bool isAttacker);

/// Shows who attacks whom: a line from one to the other, and a mark around the target for a while. Blue is the player's
/// side (`isAttacker`), which begins; red are the others.
class AttackPreview {
 public:
  using Vector3 = engine::Vector3;

  /// Timers run as long as the owner lives.
  explicit AttackPreview(engine::Object& owner) : owner_(owner) {}
  ~AttackPreview() { Clear(); }

  /// A place of a stage, with somebody who is so tall in life, in metres; once for each colour.
  void Mark(engine::Transform& place, float height, bool isAttacker);
  void DrawLine(Vector3 from, Vector3 to, bool isAttacker);
  void DrawLineLater(Vector3 from, Vector3 to, bool isAttacker);
  void After(float seconds, std::function<void()> call);

  /// Removes the marks, with all that were still to come.
  void ClearMarks();
  void Clear();

 private:
  struct Marked {
    engine::Transform* place;
    BoardObjects mark;
  };

  engine::Object& owner_;
  std::array<std::vector<std::unique_ptr<Marked>>, 2> marks_;  // red, blue
  std::vector<engine::TweenHandle> timers_;
  std::vector<engine::Ptr<Game::Common::ParticleInstance>> lines_;
};
