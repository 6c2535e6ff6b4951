#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/rect.h"
#include "engine/scene/routine.h"
#include "world/gvg/gvg_groups.h"

namespace Game::Common {
class UIFollowTarget;
}
namespace Game::Logic::Entity {
class ActorInstance;
}

namespace Game::Logic::Gvg {

/// The map of a guild's war, seen from above. Fingers move it; scripts say who holds which stronghold, who marches, and
/// what the clock shows. Groups and camps are named by their ids, points by their numbers in the group.
class GvgScene final : public engine::Component, public IGvgSceneConfig {
 public:
  using Ints = std::vector<int>;
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;

  engine::Ptr<script::LuaBehaviour> m_LuaBehaviour;  // hears what is touched
  engine::Ptr<engine::Camera> m_Camera;              // looks down; orthographic
  float m_SwipeSpeed = 0.03f;                        // units for a pixel
  float m_PinchSpeed = 0.06f;
  float m_CameraMinSize = 8, m_CameraMaxSize = 20;
  engine::Rect m_MapRect;  // what may be seen, along the world's x and z
  std::string m_BuildingPath;
  std::vector<GvgGroup> m_Groups;
  Ints m_BuildingTypes;  // of the points, in every group
  std::vector<GvgCamp> m_Camps;
  Vector3 m_HudPosOffset, m_HudBossPosOffset;  // x and y in the world, z towards where the camera looks
  engine::Ptr<engine::Transform> m_HudBatchRoot;
  engine::Ptr<GvgPointOrder> m_OrderTemplate;
  engine::Ptr<engine::SceneObject> m_Fog;
  GvgBossGroup m_BossGroup;
  Vector3 m_OrderColliderOffset, m_OrderColliderSize;
  float m_ActorRadius = 0.5f, m_ActorHeight = 1, m_ActorSpeed = 1;
  float m_ActorCreateRandomTime = 10;  // seconds within which those who march set out

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  // --- Strongholds -------------------------------------------------------------------------------------------------

  /// All points of a group, from the first on. Lists may be shorter: without a name a point shows its number, and
  /// without a deployment it has no sign.
  void SetGroup(int groupId, const Ints& brokenStates, const Ints& occupyStates, const Ints& deployStates,
                const Ints& rebuildStates, const std::vector<std::string>& names);
  void SetPoint(int groupId, int index, int brokenState, int occupyState, int deployState, int rebuildState,
                const std::string& name);
  void SetBossGroup(const Ints& activeStates) { m_BossGroup.SetGroup(activeStates); }
  void SetOrders(int groupId, const Ints& addIndexs, const Ints& delIndexs);
  void SetBossOrders(const Ints& addIndexs, const Ints& delIndexs);
  void ClearAllOrders();
  void SetBattleMark(int groupId, int index, int battleState);
  void ClearAllBattleMarks();
  /// Shifts ids: from now on they are those of the groups and camps that are so many places further.
  void RotateGroup(int offset);

  // --- The camera --------------------------------------------------------------------------------------------------

  void LookAtPoint(int groupId, int index);
  void MoveCameraDelta(float x, float z);
  void SetCameraEnabled(bool enabled);
  /// Puts the camera exactly there, whatever the map's limits are.
  void SetCameraFocusState(Vector3 position, float size);
  Vector3 CameraPosition() const;
  float CameraSize() const { return m_Camera ? m_Camera->orthographicSize : 0; }
  void SetCameraSize(float size);
  void SetFogEnabled(bool enabled);

  /// Keeps something of the interface over a point. False when there is none.
  bool FollowPoint(int groupId, int index, Common::UIFollowTarget* follower);
  // Where the interface shows it; zero without an interface.
  Vector3 GetPointPositionForUI(int groupId, int index) const;
  Vector3 TranslateWorldPositionForUI(Vector3 position) const;

  // --- Who marches -------------------------------------------------------------------------------------------------

  /// One figure for each place that all lists have: from its own point to the same destination, where an event tells
  /// its score id.
  void CreateActorInstances(const Ints& scoreIdList, const Ints& campIdList, const Ints& srcGroupList,
                            const Ints& srcIndexList, int dstGroupId, int dstIndex);
  void ClearActorInstances();
  std::size_t actorCount() const { return actors_.size(); }

  /// Advances with each frame.
  void SetTimeline(std::shared_ptr<GvgTimeline> timeline) { timeline_ = std::move(timeline); }

  // IGvgSceneConfig
  const std::string& BuildingPath() const override { return m_BuildingPath; }
  Vector3 HudPosOffset() const override { return Lift(m_HudPosOffset); }
  Vector3 HudBossPosOffset() const override { return Lift(m_HudBossPosOffset); }
  engine::Transform* HudBatchRoot() const override { return m_HudBatchRoot.get(); }
  GvgPointOrder* OrderTemplate() const override { return m_OrderTemplate.get(); }
  std::shared_ptr<GvgTimeline> Timeline() const override { return timeline_; }
  int GetBuildingType(int index) const override;
  engine::Material* GetBuildingMaterial(int occupyState) const override;
  GvgPointHud* GetHudTemplate(int occupyState) const override;
  int GetActorModelId(int occupyState) const override;
  engine::SceneObject* GetBattleMarkTemplate(int battleState) const override;
  Vector3 OrderColliderOffset() const override { return m_OrderColliderOffset; }
  Vector3 OrderColliderSize() const override { return m_OrderColliderSize; }

  static void Fields(auto& self, auto&& field) {
    field("m_LuaBehaviour", self.m_LuaBehaviour);
    field("m_Camera", self.m_Camera);
    field("m_SwipeSpeed", self.m_SwipeSpeed);
    field("m_PinchSpeed", self.m_PinchSpeed);
    field("m_CameraMinSize", self.m_CameraMinSize);
    field("m_CameraMaxSize", self.m_CameraMaxSize);
    field("m_MapRect", self.m_MapRect);
    field("m_BuildingPath", self.m_BuildingPath);
    field("m_Groups", self.m_Groups);
    field("m_BuildingTypes", self.m_BuildingTypes);
    field("m_Camps", self.m_Camps);
    field("m_HudPosOffset", self.m_HudPosOffset);
    field("m_HudBossPosOffset", self.m_HudBossPosOffset);
    field("m_HudBatchRoot", self.m_HudBatchRoot);
    field("m_OrderTemplate", self.m_OrderTemplate);
    field("m_Fog", self.m_Fog);
    field("m_BossGroup", self.m_BossGroup);
    field("m_OrderColliderOffset", self.m_OrderColliderOffset);
    field("m_OrderColliderSize", self.m_OrderColliderSize);
    field("m_ActorRadius", self.m_ActorRadius);
    field("m_ActorHeight", self.m_ActorHeight);
    field("m_ActorSpeed", self.m_ActorSpeed);
    field("m_ActorCreateRandomTime", self.m_ActorCreateRandomTime);
  }

 private:
  struct GvgActorInfo {
    engine::Ptr<Entity::ActorInstance> actorInstance;
    int scoreId;
  };

  /// Null, with an error, for an unknown id.
  GvgGroup* FindGroup(int groupId) const;
  const GvgCamp* FindCamp(int state) const;
  Vector3 Lift(Vector3 offset) const;
  void KeepBetweenBars();  // the camera, for panels end there as well; it sees no farther than the map
  void OnViewChanged();
  float aspect() const;  // of what it sees
  bool isCameraEnabled() const { return m_Camera && m_Camera->enabled(); }
  void MoveCameraTo(Vector3 ground);

  void OnClick(Vector2 point);
  void OnDrag(Vector2 way) {
    if (isCameraEnabled()) MoveCameraDelta(-m_SwipeSpeed * way.x, -m_SwipeSpeed * way.y);
  }
  void OnPinch(float amount) {
    if (isCameraEnabled()) SetCameraSize(CameraSize() - m_PinchSpeed * amount);
  }
  void ListenToFingers(bool listen);

  float Pace() const;  // of those who march
  engine::Routine SetOut(int modelId, int scoreId, Vector3 from, Vector3 to);
  void Advance();
  void CheckArrivals();

  float farthest_ = 0;          // the largest size of the camera on a map without end
  float wantedSize_ = 0;        // of the camera, also while the window is too wide for it
  float sine_ = 1;              // of the camera's pitch
  Vector3 fromCameraToGround_;  // to the middle of what it sees
  std::vector<GvgActorInfo> actors_;
  std::shared_ptr<GvgTimeline> timeline_;
};

}  // namespace Game::Logic::Gvg
