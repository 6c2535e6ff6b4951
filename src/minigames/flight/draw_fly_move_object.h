/*
 * Describes obstacles that move or turn by a tween, and the place where a fight happens. Both
 * obstacles keep their settings in one Motion and differ in the tween that SetTween adds and in
 * the names under which the settings are stored. The fight object adds no behaviour of its own,
 * only data on top of what it inherits.
 */
#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/tweener.h"
#include "minigames/flight/draw_fly_trap_object.h"

namespace Game::Logic::DrawFly {

/// How an obstacle moves or turns.
struct Motion {
  // Positions for a moving obstacle, angles for a turning one.
  engine::Vector3 from, to;
  engine::UI::Tweener::Style style = engine::UI::Tweener::Style::Once;
  // Two keys with slope 1 on both sides make a straight line: after a quarter of the duration, a
  // quarter of the way is done.
  engine::Curve curve{{0, 0, 1, 1}, {1, 1, 1, 1}};
  float duration = 1, delay = 0;  // seconds

  void GiveTo(engine::UI::Tweener& tween) const;
};

/// Begins at once, or when the flight begins.
class DrawFlyObstacle : public DrawFlyTrapObject {
 public:
  Motion motion;
  bool ignoreTimeScale = true;  // for scripts
  bool isAutoTrigger = true;

  virtual void SetTween() = 0;
  // Final, so the signal and the automatic start both go through SetTween; a new kind of obstacle
  // overrides that alone.
  void SetTrigger() final { SetTween(); }
  void OnStart() final;
};

/// Moves from one place to another.
class DrawFlyMoveObject final : public DrawFlyObstacle {
 public:
  void SetTween() override;

  // The names are flat although the values lie inside motion. Renaming one here changes what the
  // stored data must call it, and the script binding has its own copy of the names.
  static void Fields(auto& self, auto&& field) {
    DrawFlyTrapObject::Fields(self, field);
    field("moveFrom", self.motion.from);
    field("moveTo", self.motion.to);
    field("moveStyle", self.motion.style);
    field("moveCurve", self.motion.curve);
    field("moveDuration", self.motion.duration);
    field("moveDelay", self.motion.delay);
    field("ignoreTimeScale", self.ignoreTimeScale);
    field("isAutoTrigger", self.isAutoTrigger);
  }
};

/// Turns; in degrees about the axes.
class DrawFlyRotateObject final : public DrawFlyObstacle {
 public:
  void SetTween() override;

  static void Fields(auto& self, auto&& field) {
    DrawFlyTrapObject::Fields(self, field);
    field("rotateFrom", self.motion.from);
    field("rotateTo", self.motion.to);
    field("rotateStyle", self.motion.style);
    field("rotateCurve", self.motion.curve);
    field("rotateDuration", self.motion.duration);
    field("rotateDelay", self.motion.delay);
    field("ignoreTimeScale", self.ignoreTimeScale);
    field("isAutoTrigger", self.isAutoTrigger);
  }
};

/// Where the hero meets a rival; scripts play the meeting.
class DrawFlyFightObject final : public DrawFlyTrapObject {
 public:
  engine::Ptr<engine::Transform> heroPos, enemyPos;
  float heroflySpeed = 1, enemyFlySpeed = 1;  // units a second
  engine::Ptr<engine::SceneObject> fighter;
  std::vector<engine::Vector3> heroFlyPoints, enemyFlyPoints;

  static void Fields(auto& self, auto&& field) {
    DrawFlyTrapObject::Fields(self, field);
    field("heroPos", self.heroPos);
    field("enemyPos", self.enemyPos);
    field("heroflySpeed", self.heroflySpeed);
    field("enemyFlySpeed", self.enemyFlySpeed);
    field("fighter", self.fighter);
    field("heroFlyPoints", self.heroFlyPoints);
    field("enemyFlyPoints", self.enemyFlyPoints);
  }
};

}  // namespace Game::Logic::DrawFly
