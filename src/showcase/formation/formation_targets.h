#pragma once

#include <map>

#include "showcase/formation/formation_info.h"

class AvatarScene;

/// Finds whom somebody on a board attacks first: the nearest of the others; thieves begin with the row at the back.
/// `isAttacker` says that they stand on the player's side.
class FormationTargets {
 public:
  explicit FormationTargets(const AvatarScene& scene) : scene_(scene) {}

  /// Returns whom a hero attacks: one of `others`, or null.
  const FormationHero* FindAttackFormationHero(const FormationHero& hero, const FormationHeroes& others,
                                               bool isAttacker) const;
  /// Counts the heroes that attack each place of the others. Places that nobody attacks are not in it.
  std::map<int, int> Count(const FormationHeroes& heroes, const FormationHeroes& others, bool isAttacker) const;

 private:
  const AvatarScene& scene_;
};
