#pragma once

#include <limits>
#include <string>

#include "engine/physics/joint.h"
#include "minigames/bridge/cell.h"

class EffectController;
namespace engine {
class Renderer;
}

namespace Game::Logic::BuildBridge {

/// A beam between two points. While one builds it stands still; in a test run its bar hangs on two end pieces, which
/// turn about the points, and a hinge that has to hold more than it can breaks. Its colour shows how much that is.
class Bridge final : public engine::Component {
 public:
  using Part = engine::Ptr<engine::SceneObject>;

  float maxLength = 2, cost = 1;  // cells; coins for each
  // What a hinge holds; a rope (kind 3) that is not tied to two points for ropes holds the second.
  float maxForce = std::numeric_limits<float>::infinity(), underForce = 0;
  float offset = 0.03f;  // by which the bar is shorter than the way between its points
  int type = 0;          // the number of its template
  Part beam, bar;        // the bar, one unit long; and another part for scripts
  Part startJointGo, endJointGo;
  engine::Color lightColor{0, 1, 0, 1}, normalColor{1, 0.92156863f, 0.015686275f, 1}, forceColor{1, 0, 0, 1};
  float normalThreshold = 50, forceThreshold = 100;  // of the load, for the second and the third colour
  engine::Ptr<engine::Renderer> colorRender;
  std::string buildSoundName, destroySoundName;  // ConfSoundInfo ids
  engine::Ptr<EffectController> removeControl;
  int solver = 20;  // rounds in which the physics library solves all joints
  bool isUseSpring = true;
  float spring = 100, damper = 100;

  // The ends.
  void SetStartPos(Cell cell);
  void SetEndPos(Cell cell);
  Cell GetStartPos() const { return startPosition_; }
  Cell GetEndPos() const { return endPosition_; }
  void SetStartJoint(engine::SceneObject* point);
  void SetEndJoint(engine::SceneObject* point);
  /// Puts the beam between two cells, with its end pieces on them, turned by so many degrees.
  void Place(Cell start, Cell end, float angle);

  void SetCost(int coins) { curCost_ = coins; }
  int GetCurCost() const { return curCost_; }
  void SetCanPlace(bool can);
  bool IsCanPlace() const { return isCanPlace_; }

  // The test run.
  void Run();
  float GetCurMaxForce() const;
  void AddJoints();
  void AddFixedJoint();
  void AddStartHingeJoint();
  void AddEndHingeJoint();
  void UpdateForce();
  void UpdatePos();
  void ChangeColor();
  void Break(float force);
  bool isBreak() const { return isBreak_; }
  void ResetToSetup();
  void Reset();
  void SetKinnematicState(bool isKinematic);

  // Taken away, it stays in the scene for whoever wants it back. Those without "One" move coins as well.
  void RemoveOne(const engine::SceneObject* except);
  void Remove();
  void RecoverOne();
  void Recover();

  void PlayBuildSound();
  void PlayDestroySound();
  void PlayRemoveEffect() { PlayEffect(removeControl.get()); }
  void PlayEffect(EffectController* effect);

  void OnStart() override;
  void OnFixedUpdate() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("maxLength", self.maxLength);
    field("cost", self.cost);
    field("maxForce", self.maxForce);
    field("underForce", self.underForce);
    field("offset", self.offset);
    field("type", self.type);
    field("beam", self.beam);
    field("bar", self.bar);
    field("startJointGo", self.startJointGo);
    field("endJointGo", self.endJointGo);
    field("lightColor", self.lightColor);
    field("normalColor", self.normalColor);
    field("forceColor", self.forceColor);
    field("normalThreshold", self.normalThreshold);
    field("forceThreshold", self.forceThreshold);
    field("colorRender", self.colorRender);
    field("buildSoundName", self.buildSoundName);
    field("destroySoundName", self.destroySoundName);
    field("removeControl", self.removeControl);
    field("solver", self.solver);
    field("isUseSpring", self.isUseSpring);
    field("spring", self.spring);
    field("damper", self.damper);
  }

 private:
  using Hinge = engine::Ptr<engine::HingeJoint>;

  Hinge AddHinge(const Part& end, const Part& point);
  void Weld(engine::Ptr<engine::FixedJoint>& weld, const Part& end);
  void Show(engine::Color color);

  Cell startPosition_, endPosition_;
  Part startPoint_, endPoint_;
  Hinge startJoint_, endJoint_;
  engine::Ptr<engine::FixedJoint> startWeld_, endWeld_;
  int curCost_ = 0;  // coins paid for it
  bool isRuning_ = false, isBreak_ = false, isCanPlace_ = true;
  float curMaxForce_ = 0;
};

/// Tells a beam that a joint of this object broke by itself.
class BreakJoint final : public engine::Component, public engine::JointListener {
 public:
  engine::Ptr<Bridge> bridge;

  void OnJointBreak(float force) override {
    if (bridge) bridge->Break(force);
  }

  static void Fields(auto& self, auto&& field) { field("bridge", self.bridge); }
};

}  // namespace Game::Logic::BuildBridge
