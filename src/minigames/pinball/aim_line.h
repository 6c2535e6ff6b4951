#pragma once

#include <optional>
#include <vector>

#include "engine/physics/physics_2d.h"

namespace engine {
class Renderer;
class Material;
}  // namespace engine

namespace Game::Logic {

class PinballObject;

/// Shows where a ball would fly: straight stretches, each of a whole number of dots, with a mark where it turns.
class AimLine final : public engine::Component {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;

  std::vector<engine::Ptr<engine::Transform>> lineT;  // a stretch each, which runs along its own y
  std::vector<engine::Ptr<engine::Renderer>> lineR;   // their dots; its local scale x is the room of one
  std::vector<engine::Ptr<engine::Transform>> turnPoint;
  std::uint32_t hitLayer = ~0u;  // a bit for each layer that it may bounce off
  float castLen = 20;            // for editors
  // Of the last layout, to be looked at.
  float hitLen = 0;   // from the last stretch's beginning to where it turned
  float lineLen = 0;  // that was asked for
  std::vector<engine::Ptr<engine::Collider2D>> hitListOfFrame, hitListOfFrame_Remove;  // null ends each sweep

  /// Shows at most `maxSeg` stretches, `length` units together.
  void SetPosRotLength(int maxSeg, Vector3 start, Vector3 direction, float length, float ballRadius, float damage);
  /// Returns the first thing that a ball bounces off.
  std::optional<engine::RayHit2D> Cast(Vector2 start, Vector2 direction, float ballRadius, float length,
                                       const engine::Collider2D* ignored, float damage);
  /// Returns whether balls bounce off it: not off grass, nor off what the hit destroys.
  static bool NeedReflect(const PinballObject& object, float damage);
  static void SetLine(engine::Transform& stretch, engine::Renderer& dots, Vector3 start, engine::Quaternion rotation,
                      float length);
  static void SetTilling(engine::Material& material, float x, float y);

  static void Fields(auto& self, auto&& field) {
    field("lineT", self.lineT);
    field("lineR", self.lineR);
    field("turnPoint", self.turnPoint);
    field("hitLayer", self.hitLayer);
    field("castLen", self.castLen);
  }

 private:
  void Hide(std::size_t from);
};

}  // namespace Game::Logic
