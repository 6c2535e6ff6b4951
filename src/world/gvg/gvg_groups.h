#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/graphics/shader.h"
#include "world/gvg/gvg_point.h"
#include "world/gvg/gvg_signs.h"
#include "world/gvg/i_gvg_scene_config.h"

namespace Game::Logic::Gvg {

/// An id of the scene, which answers to the next one when the map is turned so that each guild sees itself in the same
/// corner.
struct RotatedId {
  int configured = 0;
  int rotated = -1;

  int value() const { return rotated >= 1 ? rotated : configured; }
  /// Turns on by `offset` among so many, which have the ids from 1 on.
  void Rotate(int offset, int length);
};

/// One side of a war.
struct GvgCamp {
  RotatedId id;
  engine::Ptr<engine::Material> m_BuildingMaterial;
  int m_ActorModelId = 0;  // who marches for it; 0 or less: nobody
  engine::Ptr<GvgPointHud> m_HudTemplate;
  engine::Ptr<engine::SceneObject> m_BattleMarkTemplate;

  int CampId() const { return id.value(); }
  void RotateCamp(int offset, int length) { id.Rotate(offset, length); }

  static void Fields(auto& self, auto&& field) {
    field("m_CampId", self.id.configured);
    field("m_BuildingMaterial", self.m_BuildingMaterial);
    field("m_ActorModelId", self.m_ActorModelId);
    field("m_HudTemplate", self.m_HudTemplate);
    field("m_BattleMarkTemplate", self.m_BattleMarkTemplate);
  }
};

/// The marks over some points, which are made when they are first needed.
class GvgOrders {
 public:
  /// Null when there is no template.
  GvgPointOrder* Make(const IGvgSceneConfig& config, engine::Transform& point, int index, engine::Vector3 offset);
  /// Null for a point without one.
  GvgPointOrder* Find(int index) const;
  int count() const { return static_cast<int>(orders_.size()); }

 private:
  std::deque<engine::Ptr<GvgPointOrder>> orders_;  // by the points' numbers
};

/// Strongholds that lie together, by the numbers of their points from 0 on. What is shown of each is made when it is
/// first needed. A number that there is not is logged, and nothing happens.
class GvgGroup {
 public:
  RotatedId id;
  std::vector<engine::Ptr<engine::SceneObject>> m_Objs;  // the points

  int GroupId() const { return id.value(); }
  void RotateGroup(int offset, int length);
  /// Null, with an error, for an unknown point.
  engine::Transform* GetTransform(int index) const;
  engine::Vector3 GetPosition(int index) const;

  void SetPoint(const IGvgSceneConfig& config, int index, int brokenState, int occupyState, int deployState,
                int rebuildState, const std::string& name);
  void SetOrder(const IGvgSceneConfig& config, int index, bool enabled);
  void ClearOrders();
  void SetBattleMark(const IGvgSceneConfig& config, int index, int battleState);
  void ClearBattleMarks();

  static void Fields(auto& self, auto&& field) {
    field("m_GroupId", self.id.configured);
    field("m_Objs", self.m_Objs);
  }

 private:
  void SetHud(const IGvgSceneConfig& config, int index, int occupyState, int deployState, int rebuildState,
              const std::string& name);

  std::deque<engine::Ptr<GvgPointHud>> huds_;
  std::deque<engine::Ptr<engine::SceneObject>> battleMarks_;
  GvgOrders orders_;
};

/// The points in the middle, where the strongest wait.
class GvgBossGroup {
 public:
  std::vector<engine::Ptr<engine::Transform>> m_Points;
  std::vector<engine::Ptr<engine::SceneObject>> m_ActiveObjs;  // one for each point

  /// Shows those whose numbers are listed.
  void SetGroup(const std::vector<int>& activeStates);
  void SetOrder(const IGvgSceneConfig& config, int index, bool enabled);
  void ClearOrders();

  static void Fields(auto& self, auto&& field) {
    field("m_Points", self.m_Points);
    field("m_ActiveObjs", self.m_ActiveObjs);
  }

 private:
  GvgOrders orders_;
};

}  // namespace Game::Logic::Gvg
