#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Game::Common::SPhysics {
class Base3DCollider;
}

namespace Game::Logic::DrawRope {

class DrawRopeTrapObject;

/// What scripts need to know of a level.
class DrawRopeLevelControl final : public engine::Component {
 public:
  using Region = engine::Ptr<Common::SPhysics::Base3DCollider>;

  engine::Ptr<engine::SceneObject> tipNode;
  engine::Ptr<engine::Transform> ropeNode, ropeStartNode, ropeEndNode;
  Region endBox;                                        // whoever is pulled there is caught
  Region dangerEndBox;                                  // the same for the dangerous one
  std::vector<engine::Ptr<engine::Transform>> runNode;  // where thieves run to
  std::vector<engine::Ptr<DrawRopeTrapObject>> traps;   // all that are active when the level appears

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("tipNode", self.tipNode);
    field("ropeNode", self.ropeNode);
    field("ropeStartNode", self.ropeStartNode);
    field("ropeEndNode", self.ropeEndNode);
    field("endBox", self.endBox);
    field("dangerEndBox", self.dangerEndBox);
    field("runNode", self.runNode);
  }

 private:
  bool IsShown(const engine::Transform& trap) const;
};

}  // namespace Game::Logic::DrawRope
