#pragma once

#include <map>
#include <string>

#include "engine/animation/tween.h"
#include "render/effects/particle_instance.h"
#include "showcase/formation/formation_info.h"

class AvatarScene;

/// Lines that stay: from all who would attack somebody who is being moved, from them to whom they would attack, and
/// arrows that scripts ask for.
class LinkLines {
 public:
  /// Somebody on the place `pos`, one of `heroes`, as if they fought there already.
  struct Moved {
    const AvatarScene& scene;
    engine::SceneObject& figure;
    int pos;
    bool isSelf;  // on the player's side
    FormationHeroes heroes, others;
  };

  explicit LinkLines(engine::Object& owner) : owner_(owner) {}
  ~LinkLines() { ClearAttackLinkEffects(), ClearArrows(); }

  /// Draws the lines anew, but for those that are still right.
  void Show(const Moved& moved);
  /// Lets them flash once more, those of the others a second later.
  void FadeOut();
  void ClearAttackLinkEffects();
  void ClearOutgoing();

  void ShowArrow(int hero, const std::string& effect, engine::Vector3 from, engine::Vector3 to);
  void ClearArrows();

 private:
  using Line = engine::Ptr<Game::Common::ParticleInstance>;
  using Lines = std::map<int, Line>;

  static Line Take(Lines& lines, int key, bool isAttacker);
  static void GiveBack(Lines& lines);
  static void Keep(Lines& lines, const std::vector<int>& wanted);
  void Flash(Lines& lines);

  engine::Object& owner_;
  Lines incoming_;  // by the attacker's place
  Lines outgoing_;  // one at most, by the target's place
  Lines arrows_;    // by hero
  std::vector<Line> flashing_;
  engine::TweenHandle fading_ = 0;
};
