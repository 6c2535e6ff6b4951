#pragma once

#include "engine/animation/tween.h"
#include "showcase/pulled_eye.h"
#include "showcase/scene_avatar.h"

class CurveWrapper;
namespace engine::UI {
class NodeObjectContainer;
}
namespace script {
class LuaBehaviour;
}

/// A map as long as a journey: a finger pulls it, its places are tapped, and a way is drawn from each to the next. They
/// are named by their numbers.
class MapScene : public AvatarScene {
 public:
  using Action = engine::Delegate<>;

  Ptr<SceneObject> m_DragObj;  // what a finger pulls
  Ptr<script::LuaBehaviour> m_LuaBehaviour;
  float m_MoveDelta = 0.025f;                                  // how far the eye goes for a pixel
  float m_MoveMin = 0, m_MoveMax = 117;                        // its way along x, in the world
  Ptr<engine::UI::NodeObjectContainer> m_NodeObjectContainer;  // has the places
  bool isDraggable = false;                                    // scripts allow it

  /// Draws the way from that place to the next. `OnFinished` is called at its end; nothing happens for a place that the
  /// map does not have.
  void MoveToNextMap(int mapId, Action OnFinished);
  /// Takes the colours of a place, which nobody has reached yet.
  void SetItemGray(int mapId, bool value);
  static void SetGray(engine::Renderer& mr, bool bGray);

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("m_DragObj", self.m_DragObj);
    field("m_LuaBehaviour", self.m_LuaBehaviour);
    field("m_MoveDelta", self.m_MoveDelta);
    field("m_MoveMin", self.m_MoveMin);
    field("m_MoveMax", self.m_MoveMax);
    field("m_NodeObjectContainer", self.m_NodeObjectContainer);
  }

 protected:
  void LookAt(int mapId);

 private:
  void ProcessPressDown(SceneObject& pressed, Vector3 point);
  void ProcessPressUp(SceneObject&, Vector3) { isPressed_ = false; }
  void ProcessMove(SceneObject& under, Vector3 point);
  void ProcessClick(SceneObject& clicked);
  Transform* FindItem(int mapId) const;
  void DrawWay(float share, float eye);

  PulledEye eye_;
  bool isPressed_ = false;
  engine::TweenHandle moving_ = 0;
  Ptr<CurveWrapper> way_;  // that is drawn
  Action onMoveFinished_;
};

/// Where the heroes' road leads.
class GuajiWorldMapScene final : public MapScene {
 public:
  /// Looks at the place `mapId`, and tells the script of the two others.
  void OnShow(int mapId, int siteId, int nextSiteId);

  static void Fields(auto& self, auto&& field) { MapScene::Fields(self, field); }
};
class GuajiWorldMapAvatar final : public SceneAvatar {
 public:
  void OnShow(int mapId, int siteId, int nextSiteId);

  static void Fields(auto& self, auto&& field) { SceneAvatar::Fields(self, field); }
};

/// The bay, with its treasures.
class TreasureBayMapScene final : public MapScene {
 public:
  void OnShow(int siteId);

  static void Fields(auto& self, auto&& field) { MapScene::Fields(self, field); }
};
class TreasureBayMapAvatar final : public SceneAvatar {
 public:
  void OnShow(int siteId);

  static void Fields(auto& self, auto&& field) { SceneAvatar::Fields(self, field); }
};
