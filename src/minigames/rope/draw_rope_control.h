#pragma once

#include <string>
#include <vector>

#include "core/value.h"
#include "engine/physics/rope.h"
#include "engine/scene/component.h"

class EffectController;
namespace engine {
class Camera;
}

namespace Game::Logic::DrawRope {

class DrawRopeTrapObject;

/// Turns a line that the player has drawn into a rope with both ends on a hook, and pulls it in until it is as short as
/// it may be. Event 1708 says what the rope touches, and where it is cut; 1709 that it is short. Scripts draw the line
/// and decide who has won.
class DrawRopeControl final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Transform = engine::Transform;
  using Hooks = std::vector<engine::Ptr<Transform>>;

  /// The line as the rope was made of it.
  struct ControlPoint {
    Vector3 position;  // in this object's space
    std::string name;

    static void Fields(auto& self, auto&& field) {
      field("position", self.position);
      field("name", self.name);
    }
  };

  static inline engine::Ptr<DrawRopeControl> instance;

  engine::Ptr<engine::Rope> rope;
  engine::Ptr<engine::Material> material;
  std::vector<engine::Ptr<engine::Material>> deadMaterial;  // for scripts
  engine::Ptr<engine::Camera> camera;
  float speed = 1;      // units a second at which it is pulled in
  float tearSpeed = 1;  // the same once it is cut
  float minLength = 1;
  float resolution = 0.5f;
  float uvAnchor = 0.5f;
  float endGameTime = 8, winDelay = 1, loseDelay = 1;  // seconds, for scripts
  engine::Ptr<EffectController> ropeEffect;            // for scripts
  bool changeLengthByScale = false;

  std::vector<ControlPoint> blueprint;
  float minRopeLength = 1;  // how short it is to become
  bool isChangeLength = false;
  float curspeed = 1;
  Hooks trans;                                                       // of the last rope
  std::vector<engine::Ptr<engine::SceneObject>> goList, normalList;  // what has cut it, and what it has touched
  engine::Delegate<> runAction;                                      // see Move

  /// Lays the rope along world points. Nothing happens without any, and while this is hidden.
  void DrawRope(std::vector<Vector3> points, Hooks hooks);
  void Attach(const Hooks& targets);
  void DisAttach();
  void SetMinLength(float min) { minRopeLength = std::max(min, minLength); }
  void ChangeLength(bool change) { isChangeLength = change; }
  /// Clears all for another try.
  void Reset();
  void ChangeMaterial(engine::Material* to);
  /// Moves a thing in the space of its parent; `action` runs when the one that was moved last arrives.
  void Move(Transform* thing, Vector3 end, float time, int ease, engine::Delegate<> action);
  /// Runs that action.
  void OnComplete() { runAction(); }
  /// Returns the element nearest to the middle of the bounds, and where it is; -1 when all are far away.
  int CheckTearPoint(const engine::Bounds& bounds, Vector3& dir) const;
  void OnTouched(const std::vector<engine::Rope::Touch>& touches);

  bool IsEventUI(Vector3 screenPos) const;
  static bool IsBlock(engine::Camera* cam, Vector3 screenPos, const std::string& tag);
  /// Returns where the ray meets something of the layer; the origin where it does not.
  Vector3 ScreenToRealWord(Vector3 screenPos, const std::string& layerName, float distance) const;
  /// Returns where the ray meets the level ground of that height.
  Vector3 ScreenToWord(Vector3 screenPos, float groundHeight) const;
  /// Corners count as inside.
  static bool IsPointInPolygon(Vector2 point, const std::vector<Vector2>& polygon);
  static bool CheckInRope(Vector2 point, Vector2 left, Vector2 top, Vector2 down, Vector2 right);
  static float GetTriangleArea(Vector2 a, Vector2 b, Vector2 c);

  void OnCreate() override { instance = this; }
  void OnStart() override;
  void OnFixedUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("rope", self.rope);
    field("material", self.material);
    field("deadMaterial", self.deadMaterial);
    field("camera", self.camera);
    field("speed", self.speed);
    field("tearSpeed", self.tearSpeed);
    field("minLength", self.minLength);
    field("resolution", self.resolution);
    field("uvAnchor", self.uvAnchor);
    field("endGameTime", self.endGameTime);
    field("winDelay", self.winDelay);
    field("loseDelay", self.loseDelay);
    field("ropeEffect", self.ropeEffect);
    field("changeLengthByScale", self.changeLengthByScale);
  }

 private:
  /// What holds a weight of the rope.
  struct Attachment {
    int weight = -1;
    engine::Ptr<Transform> target;
  };

  struct News {
    engine::Ptr<DrawRopeTrapObject> trap;
    core::List says;  // the arguments of event 1708
  };

  engine::Routine Build(std::vector<Vector3> points, Hooks hooks);
  void Notice(const engine::Rope::Touch& touch, std::vector<News>& news);
  void Hold(Attachment& attachment);
  void ShowRope(bool shown);
  float length() const;

  std::vector<Attachment> attachments_ = std::vector<Attachment>(2);  // the beginning and the end
  bool isBuilt_ = false;
  engine::RoutineHandle building_ = 0;
};

}  // namespace Game::Logic::DrawRope
