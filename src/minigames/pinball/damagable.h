#pragma once

#include "engine/scene/component.h"

namespace Game::Logic {

/// Something on the pinball table that has hit points.
class Damagable : public engine::Component {
 public:
  int typeID = 0;  // of an object: its row in the tables of losses; of a ball: its column
  float hpMax = 2, hp = 2;

  /// Whether nothing is left.
  bool ApplyDamage(float damage) {
    hp -= damage;
    return isDead();
  }
  bool WillDieIfApplyDamage(float damage) const { return hp - damage <= 0; }
  bool isDead() const { return hp <= 0; }
  bool isHalfHP() const { return hp <= hpMax * 0.5f; }

  static void Fields(auto& self, auto&& field) {
    field("typeID", self.typeID);
    field("hpMax", self.hpMax);
    field("hp", self.hp);
  }
};

}  // namespace Game::Logic
