#pragma once

#include <map>
#include <vector>

#include "engine/physics/joint_2d.h"

namespace Game::Logic::Screwdriver {

/// A plate that hangs on screws, by a joint each. It lets go of screws that are taken out, and holds those that come
/// back to where they were.
class RepairPlate final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::Joint2D>> Joints;
  float limit = 0.02f;  // units by which a screw may miss its place, to the side and upwards

  void Init();
  /// Lets go of one joint that this screw holds, the last one.
  void CheckBody(const engine::SceneObject* screw);
  void RecoveJoint(const engine::SceneObject* screw);
  void RemoveJoint(const engine::Joint2D* joint);

  engine::Vector3 GetInitPos() const { return initPos_; }
  float GetOffset() const { return offset_; }  // between its first two screws
  float GetPosOffset() const;                  // how far it has come

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { field("limit", self.limit); }

 private:
  std::map<const engine::Joint2D*, engine::Vector3> places_;  // of each one's screw, among its neighbours
  engine::Vector3 initPos_;
  float offset_ = 0;
};

}  // namespace Game::Logic::Screwdriver
