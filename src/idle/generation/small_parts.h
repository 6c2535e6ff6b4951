#pragma once

#include "engine/math.h"
#include "engine/scene/component.h"

// What pieces of land are decorated with, and the marker of the place where the land goes on.
namespace Game::Logic::OfflineBattle {

class GameObjectSet;

/// Fills a grid with decorations.
class AreaFill final : public engine::Component {
 public:
  engine::Ptr<GameObjectSet> initSet;
  bool worldSpace = false;
  engine::Vector3 origin, gap, num;

  void Spawn();
  void OnStart() override { Spawn(); }

  static void Fields(auto& self, auto&& field) {
    field("initSet", self.initSet);
    field("worldSpace", self.worldSpace);
    field("origin", self.origin);
    field("gap", self.gap);
    field("num", self.num);
  }
};

/// No two decorations look alike.
class RandomYRotateScale final : public engine::Component {
 public:
  float angleYMin = 0, angleYMax = 0, scaleMin = 0, scaleMax = 0;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("angleYMin", self.angleYMin);
    field("angleYMax", self.angleYMax);
    field("scaleMin", self.scaleMin);
    field("scaleMax", self.scaleMax);
  }
};

/// Hides an object, usually its own, after a while.
class DelayHide final : public engine::Component {
 public:
  float delayTime = 2;  // seconds
  engine::Ptr<engine::SceneObject> goToControl;
  bool showOnDisable = false;  // the other object comes back when this one goes

  void FromNow();
  engine::SceneObject* GetControlTarget() const;

  void OnEnable() override { FromNow(); }
  void OnUpdate() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("delayTime", self.delayTime);
    field("goToControl", self.goToControl);
    field("showOnDisable", self.showOnDisable);
  }

 private:
  double startTime_ = 0;  // game time
};

/// Stands where the next piece of land will grow, and shows why one could not.
class Selector final : public engine::Component {
 public:
  engine::Ptr<DelayHide> PS_Collid, PS_CollidBound, PS_NoCandidate;

  void SetActive(bool bActive, const engine::Transform* tAttach);
  void ActiveCollidEffect(bool b) { Activate(PS_Collid, b); }
  void ActiveCollidBoundEffect(bool b) { Activate(PS_CollidBound, b); }
  void ActiveNoCandidateEffect(bool b) { Activate(PS_NoCandidate, b); }
  void HideAllEffect();
  void OnStart() override { HideAllEffect(); }

  static void Fields(auto& self, auto&& field) {
    field("PS_Collid", self.PS_Collid);
    field("PS_CollidBound", self.PS_CollidBound);
    field("PS_NoCandidate", self.PS_NoCandidate);
  }

 private:
  static void Activate(const engine::Ptr<DelayHide>& effect, bool active);
};

}  // namespace Game::Logic::OfflineBattle
