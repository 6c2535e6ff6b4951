#pragma once

#include <list>
#include <vector>

#include "common/log/mono_singleton.h"
#include "engine/math.h"

namespace Game::Logic::Entity {
class EntityBase;
}

namespace Game::Utility {

enum class EDebugDrawType { None, Line, Circle, Sector, Rectangle, Cube };

/// What a shape is drawn from. Circles, sectors and rectangles lie a little above their position.
struct DrawParams {
  engine::Vector3 position = {};               // where sectors and rectangles begin; the middle of the others
  engine::Vector3 size = {};                   // a rectangle's is x wide and z long
  engine::Vector3 startPos = {}, endPos = {};  // of a line
  engine::Vector3 forward = {};                // horizontal
  float radius = 0;
  float angle = 0;  // degrees
};
std::vector<engine::Vector3> OutlineOf(EDebugDrawType type, const DrawParams& params);

struct DebugDrawBounds {
  EDebugDrawType drawType;
  float lifeTime;  // seconds, or DebugDrawManager::kForever
  engine::Color color;
  DrawParams params;
  engine::Ptr<Logic::Entity::EntityBase> entity = {};
  bool follows = false;  // the entity, wherever it goes
  bool isActionBounds = false;
  engine::Ptr<engine::SceneObject> drawn = {};  // made when it is first seen
};

/// Draws lines into the scene for some seconds, or for good with kForever: what is near characters, and where actions
/// hurt. Either kind is seen only while it is switched on. A shape goes with its character.
class DebugDrawManager final : public Common::MonoSingleton<DebugDrawManager> {
 public:
  using EntityBase = Logic::Entity::EntityBase;
  using Vector3 = engine::Vector3;

  static constexpr float kForever = -1;

  bool enable() const { return enable_; }
  void SetEnable(bool enable) { enable_ = enable; }
  bool actionBoundsEnable() const { return actionBoundsEnable_; }
  void SetActionBoundsEnable(bool enable) { actionBoundsEnable_ = enable; }

  /// Adds any shape. Its parameters may change as long as it lives.
  DebugDrawBounds& AddDebugDraw(DebugDrawBounds shape);
  void RemoveDebugDraw(const DebugDrawBounds& shape);
  void AddDebugDrawLine(float lifeTime, Vector3 from, Vector3 to);
  void AddDebugDrawCube(float lifeTime, Vector3 position, Vector3 size);
  void AddDebugDrawCircle(EntityBase& entity, float radius, float lifeTime, engine::Color color, bool isActionBounds);
  /// Draws a sector from the character towards the target, or where the character looks when it is there itself.
  void AddDebugDrawSector(EntityBase& entity, float lifeTime, float radius, float angle, Vector3 targetPos,
                          bool isActionBounds);
  void AddDebugDrawRectangle(EntityBase& entity, float lifeTime, Vector3 size, Vector3 targetPos, bool isActionBounds);
  void Clear();

  void OnUpdate() override;
  void OnDestroy() override;

 private:
  void AddAt(EntityBase& entity, Vector3 targetPos, DebugDrawBounds shape);
  void Draw(DebugDrawBounds& shape);

  std::list<DebugDrawBounds> shapes_;
  bool enable_ = false, actionBoundsEnable_ = false;
};

}  // namespace Game::Utility
