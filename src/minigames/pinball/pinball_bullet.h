#pragma once

#include <vector>

#include "engine/physics/physics_2d.h"
#include "minigames/pinball/damagable.h"

namespace Game::Logic {

/// A ball. The physics move it and let it bounce; it brakes by itself, the more the faster it still is.
class PinballBullet final : public Damagable, public engine::ContactListener2D {
 public:
  static constexpr int kSplit = 3;  // the type that flies apart into three

  struct PHASE {
    float minSpeed = 0;  // a share of the speed at launch; the phase counts above it
    float friction = 0;  // speed lost a second

    static void Fields(auto& self, auto&& field) {
      field("minSpeed", self.minSpeed);
      field("friction", self.friction);
    }
  };
  struct BulletParam {
    float atk = 1, Velocity_Min = 0, Velocity_Max = 10;
    std::vector<PHASE> phaseList;

    static void Fields(auto& self, auto&& field) {
      field("atk", self.atk);
      field("Velocity_Min", self.Velocity_Min);
      field("Velocity_Max", self.Velocity_Max);
      field("phaseList", self.phaseList);
    }
  };

  engine::Ptr<engine::Body2D> rigid;
  engine::Ptr<engine::Collider2D> circleCollider2D;
  float atk = 1;                                    // damage of a hit
  float Velocity_Min = 0, Velocity_Max = 10;        // at launch, for the weakest and the strongest pull
  std::vector<PHASE> phaseList;                     // the slowest first
  std::vector<engine::Ptr<PinballBullet>> subList;  // what flies to the left and to the right of a split ball
  PHASE phaseCur;                                   // of the last step
  float Launch_Speed = 10;

  void SetParam(const BulletParam& param);
  /// Moves its parts back into it, where they rest.
  void ResetBullet();
  void FireBullet(engine::Vector3 direction, float speed);
  float speed() const;
  float radius() const;  // in the world

  void OnFixedUpdate() override;
  void OnContact(const engine::Contact2D& contact) override;
  bool hearsAll() const override { return false; }

  static void Fields(auto& self, auto&& field) {
    Damagable::Fields(self, field);
    field("rigid", self.rigid);
    field("circleCollider2D", self.circleCollider2D);
    field("atk", self.atk);
    field("Velocity_Min", self.Velocity_Min);
    field("Velocity_Max", self.Velocity_Max);
    field("phaseList", self.phaseList);
    field("subList", self.subList);
  }

 private:
  std::vector<engine::Ptr<engine::Collider2D>> bumped_, bumpedBefore_;  // off what, in this step and in the last one
};

}  // namespace Game::Logic
