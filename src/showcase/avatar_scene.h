#pragma once

#include <vector>

#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

/// The root of a stage: a small scene of its own far below the land, with places for heroes, and an eye. The
/// AvatarSceneManager opens it by its path and tells it what is touched.
class AvatarScene : public engine::Component {
 public:
  template <class T>
  using Ptr = engine::Ptr<T>;
  using SceneObject = engine::SceneObject;
  using Transform = engine::Transform;
  using Vector3 = engine::Vector3;
  using Touched = engine::Event<SceneObject&, Vector3>;  // what, and where in the world

  std::vector<Ptr<Transform>> avatarPos, enemyPos;  // where somebody stands, by their place in the formation
  Ptr<SceneObject> cloudEffect;
  Vector3 posOffset;

  Touched onPressDown;  // without a handler nothing is clicked either
  Touched onPressUp, onMove;
  engine::Event<SceneObject&> onClick;
  engine::Event<bool> onFocusChanged;  // whether touches go to the stage, and not to the interface

  void OnCreate() override;
  virtual void Show() { object().SetActive(true); }
  virtual void Hide() { object().SetActive(false); }
  virtual void Dispose() { object().Destroy(); }

  engine::Camera* avatarCamera() const { return camera_.get(); }
  /// Null once it is disposed of.
  SceneObject* cacheGameObject() const { return object().doomed() ? nullptr : &object(); }
  /// Null for a place that the stage does not have.
  Transform* PlaceOf(int pos, bool isEnemy = false) const;

  /// Returns the point of the interface that covers a point of the stage.
  Vector3 TranslateWorldPositionForUI(Vector3 worldPosition) const;
  /// Returns that point at a depth below the eye of the interface instead of 0.
  Vector3 ToInterface(Vector3 worldPosition, float depth) const;
  /// Returns the point of the stage, so far from its eye, that a point of the interface covers.
  Vector3 FromInterface(Vector3 uiPosition, float depth) const;
  /// Returns where the mouse is on a computer, else the first finger.
  static engine::Vector2 GetCurrentScreenPoint();

  static void Fields(auto& self, auto&& field) {
    field("avatarPos", self.avatarPos);
    field("enemyPos", self.enemyPos);
    field("cloudEffect", self.cloudEffect);
    field("posOffset", self.posOffset);
  }

 protected:
  void SetCamera(engine::Camera* camera) { camera_ = camera; }

 private:
  Ptr<engine::Camera> camera_;
};
