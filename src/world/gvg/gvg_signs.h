#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

class UITimer;
namespace engine::UI {
class TextMesh;
}
namespace script {
class LuaBehaviour;
}

namespace Game::Logic::Gvg {

class GvgTimeline;

/// Something over a stronghold, made from a template. What many signs draw alike hangs below a root that they share,
/// and goes with them all the same.
class GvgSign : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::SceneObject>> m_DynamicBatchObjs;
  engine::Ptr<script::LuaBehaviour> m_LuaBehaviour;  // may be absent

  void SetDynamicBatchParent(engine::Transform* parent);
  void DestroyDynamicBatchObjs();

  static void Fields(auto& self, auto&& field) {
    field("m_DynamicBatchObjs", self.m_DynamicBatchObjs);
    field("m_LuaBehaviour", self.m_LuaBehaviour);
  }
};

/// Whose a stronghold is, who waits inside, and how long repairs take.
class GvgPointHud final : public GvgSign {
 public:
  engine::Ptr<engine::UI::TextMesh> m_Index;
  std::vector<engine::Ptr<engine::SceneObject>> m_Deployments;
  engine::Ptr<UITimer> m_RebuildTimer1, m_RebuildTimer2;
  engine::Ptr<engine::SceneObject> m_ClockObj;

  engine::Ptr<const GvgPointHud> TemplateId;  // that it was made from

  /// Repairs take `rebuildState` seconds; with a timeline they run by its clock, and otherwise an event tells their
  /// end.
  void SetDeployment(int group, int index, int deployState, int rebuildState, const std::string& name,
                     const std::shared_ptr<GvgTimeline>& timeline);

  static void Fields(auto& self, auto&& field) {
    GvgSign::Fields(self, field);
    field("m_Index", self.m_Index);
    field("m_Deployments", self.m_Deployments);
    field("m_RebuildTimer1", self.m_RebuildTimer1);
    field("m_RebuildTimer2", self.m_RebuildTimer2);
    field("m_ClockObj", self.m_ClockObj);
  }

 private:
  std::shared_ptr<GvgTimeline> timeline_;  // by which its timers run
};

/// "Here, please": a mark that one can touch.
class GvgPointOrder final : public GvgSign {
 public:
  engine::Ptr<engine::SceneObject> m_OrderObj;  // may be absent

  void SetOrder(int group, int index, bool enabled);
  void SetBossOrder(int index, bool enabled);
  /// Returns what a finger meets, while it is shown.
  engine::SceneObject& touched() const { return m_OrderObj ? *m_OrderObj : object(); }

  static void Fields(auto& self, auto&& field) {
    GvgSign::Fields(self, field);
    field("m_OrderObj", self.m_OrderObj);
  }

 private:
  template <class... Place>
  void Set(bool enabled, const std::string& name, const char* operation, Place... place);
};

}  // namespace Game::Logic::Gvg
