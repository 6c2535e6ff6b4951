#pragma once

#include "minigames/pinball/damagable.h"

namespace engine {
class Collider2D;
class Material;
class Renderer;
}  // namespace engine
namespace engine::UI {
class TweenPosition;
}

namespace Game::Logic {

/// In cells of the table.
struct GridSize {
  int x = 1, y = 1;

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
  }
};

/// What balls hit on the pinball table: a monster, a block or a wall.
class PinballObject final : public Damagable {
 public:
  static constexpr int kGrass = 12;  // the type that no aim line bounces off

  struct ObjParam {
    float hpMax = 2;

    static void Fields(auto& self, auto&& field) { field("hpMax", self.hpMax); }
  };

  GridSize gridSize;
  bool randomOffset = false;               // its place varies a little
  engine::Ptr<engine::Collider2D> collid;  // a trigger when the next hit destroys the object
  engine::Ptr<engine::Renderer> mr;
  engine::Ptr<engine::UI::TweenPosition> tweenPosUpDown;  // stands still while the next one runs
  engine::Ptr<engine::UI::TweenPosition> tweenPosOnHit;   // starts back from a hit
  engine::Ptr<engine::Material> matHalfHP;                // from half its hit points on
  bool immortal = false;
  bool penetrable = false;  // an immortal one that balls pass without a sound
  int unitId = 0;           // of the layout's entry that placed it

  void OnCreate() override;

  void SetParam(float newHpMax) { hpMax = hp = newHpMax; }
  /// Shows what a hit has done to it.
  void ShowHit(float springAmount);
  void tweenPosOnHitOnFinish();

  static void Fields(auto& self, auto&& field) {
    Damagable::Fields(self, field);
    field("gridSize", self.gridSize);
    field("randomOffset", self.randomOffset);
    field("collid", self.collid);
    field("mr", self.mr);
    field("tweenPosUpDown", self.tweenPosUpDown);
    field("tweenPosOnHit", self.tweenPosOnHit);
    field("matHalfHP", self.matHalfHP);
    field("immortal", self.immortal);
    field("penetrable", self.penetrable);
    field("unitId", self.unitId);
  }
};

}  // namespace Game::Logic
