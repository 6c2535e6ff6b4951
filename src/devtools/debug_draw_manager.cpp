/*
 * Keeps a list of debug shapes and shows them as line renderers in the scene. The Add methods only
 * append to shapes_; drawing happens in OnUpdate, which first ages and drops shapes and then lets
 * Draw create or refresh the scene object of each one left. OutlineOf turns a type and its
 * parameters into points without touching the scene. A shape owns its scene object, so whatever
 * takes a shape off the list destroys that object first.
 */
#include "devtools/debug_draw_manager.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/clock.h"
#include "engine/graphics/ribbon.h"
#include "engine/scene/scene.h"
#include "entity/entity_base.h"

namespace Game::Utility {

using engine::Vector3;

namespace {

constexpr float kHeight = 0.1f, kWidth = 0.05f;  // above the ground; of a line
constexpr int kLayer = 28;
constexpr float kPointsPerUnit = 36, kMostPoints = 3600;  // of a circle
constexpr int kArc = 6;                                   // parts of a sector's
constexpr engine::Color kGreen{0, 1, 0, 1}, kRed{1, 0, 0, 1}, kWhite{1, 1, 1, 1};

/// Returns the direction on the ground, of length 1; `otherwise` for what has no direction there.
Vector3 Heading(Vector3 forward, Vector3 otherwise) {
  // Leaves the height out: (3, 7, 4) has length 5 on the ground and gives (0.6, 0, 0.8). A vector
  // straight up has length 0 there and would divide by it.
  const float length = std::hypot(forward.x, forward.z);
  return length > 0 ? Vector3{forward.x / length, 0, forward.z / length} : otherwise;
}

std::vector<Vector3> Circle(const DrawParams& p) {
  // Larger circles get more points: radius 2 gives 72, and the limit is reached at radius 100.
  // Radius 0 gives none, and since the loop does not run then, nothing is divided by a count of 0.
  const int count = static_cast<int>(engine::Within(p.radius * kPointsPerUnit, 0, kMostPoints));
  std::vector<Vector3> points;
  for (int i = 0; i < count; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(count);
    points.push_back(p.position + Vector3{std::cos(angle) * p.radius, kHeight, std::sin(angle) * p.radius});
  }
  return points;
}

std::vector<Vector3> Sector(const DrawParams& p) {
  const Vector3 middle = p.position + Vector3{0, kHeight, 0}, heading = Heading(p.forward, {1, 0, 0});
  // Measured from the x axis towards z, to fit the cosine for x and the sine for z below.
  const float center = std::atan2(heading.z, heading.x), wide = p.angle * std::numbers::pi_v<float> / 180;
  std::vector<Vector3> points{middle};
  // Includes both ends, so six parts need seven points. With 90 degrees they run from 45 before
  // the center to 45 after it, and the fourth lies on the center itself.
  for (int i = 0; i <= kArc; ++i) {
    const float angle = center + wide * (static_cast<float>(i) / kArc - 0.5f);
    points.push_back(middle + Vector3{std::cos(angle) * p.radius, 0, std::sin(angle) * p.radius});
  }
  // Returns to the start, as Draw closes only circles by itself.
  points.push_back(middle);
  return points;
}

std::vector<Vector3> Rectangle(const DrawParams& p) {
  const Vector3 heading = Heading(p.forward, {0, 0, 1});
  // The side is the heading turned by a quarter and half the width long. With size x = 2, z = 5
  // and heading (0, 0, 1), the corners lie at x -1 and 1, and z goes from 0 to 5 ahead of the
  // position. size.y plays no part.
  const Vector3 side = Vector3{heading.z, 0, -heading.x} * (p.size.x / 2), length = heading * p.size.z;
  const Vector3 begin = p.position + Vector3{0, kHeight, 0};
  return {begin - side, begin - side + length, begin + side + length, begin + side, begin - side};
}

/// Draws all twelve edges in one stroke.
std::vector<Vector3> Cube(const DrawParams& p) {
  constexpr int kCorners[] = {0, 1, 2, 3, 0, 4, 5, 6, 7, 4, 6, 2, 5, 1, 3, 7};  // 0 to 3 above, 4 to 7 below them
  std::vector<Vector3> points;
  for (const int corner : kCorners) {
    // The remainder by 4 picks the same upright edge above and below. Corner 5 is at x 1, y -1, z
    // 1, which for a size of (2, 2, 2) lies (1, -1, 1) from the middle.
    const float x = corner % 4 == 1 || corner % 4 == 2 ? 1 : -1, z = corner % 4 < 2 ? 1 : -1, y = corner < 4 ? 1 : -1;
    points.push_back(p.position + Vector3{x * p.size.x, y * p.size.y, z * p.size.z} * 0.5f);
  }
  return points;
}

}  // namespace

std::vector<Vector3> OutlineOf(EDebugDrawType type, const DrawParams& params) {
  switch (type) {
    case EDebugDrawType::Line:
      return {params.startPos, params.endPos};
    case EDebugDrawType::Circle:
      return Circle(params);
    case EDebugDrawType::Sector:
      return Sector(params);
    case EDebugDrawType::Rectangle:
      return Rectangle(params);
    case EDebugDrawType::Cube:
      return Cube(params);
    default:
      // A shape of type None stays on the list but has no points.
      return {};
  }
}

// A std::list keeps the returned reference valid while other shapes come and go. It ends when this
// shape runs out, is removed or is cleared.
DebugDrawBounds& DebugDrawManager::AddDebugDraw(DebugDrawBounds shape) {
  return shapes_.emplace_back(std::move(shape));
}
void DebugDrawManager::RemoveDebugDraw(const DebugDrawBounds& shape) {
  // Has to come before the removal, after which the reference points to nothing.
  if (shape.drawn) shape.drawn->Destroy();
  // Compares addresses, so the caller must pass the reference from AddDebugDraw; a copy matches no
  // shape.
  shapes_.remove_if([&](const DebugDrawBounds& each) { return &each == &shape; });
}

void DebugDrawManager::AddDebugDrawLine(float lifeTime, Vector3 from, Vector3 to) {
  AddDebugDraw({EDebugDrawType::Line, lifeTime, kGreen, {.startPos = from, .endPos = to}});
}
void DebugDrawManager::AddDebugDrawCube(float lifeTime, Vector3 position, Vector3 size) {
  AddDebugDraw({EDebugDrawType::Cube, lifeTime, kWhite, {.position = position, .size = size}});
}
void DebugDrawManager::AddDebugDrawCircle(EntityBase& entity, float radius, float lifeTime, engine::Color color,
                                          bool isActionBounds) {
  // Sets no position, because the shape follows the entity and Draw fills it in each time.
  AddDebugDraw({EDebugDrawType::Circle, lifeTime, color, {.radius = radius}, &entity, true, isActionBounds});
}

void DebugDrawManager::AddDebugDrawSector(EntityBase& entity, float lifeTime, float radius, float angle,
                                          Vector3 targetPos, bool isActionBounds) {
  // Position and direction are taken once, in AddAt. The shape does not follow, so it stays in
  // place when the character walks on.
  AddAt(entity, targetPos,
        {EDebugDrawType::Sector,
         lifeTime,
         isActionBounds ? kWhite : kRed,
         {.radius = radius, .angle = angle},
         {},
         false,
         isActionBounds});
}
void DebugDrawManager::AddDebugDrawRectangle(EntityBase& entity, float lifeTime, Vector3 size, Vector3 targetPos,
                                             bool isActionBounds) {
  AddAt(
      entity, targetPos,
      {EDebugDrawType::Rectangle, lifeTime, isActionBounds ? kWhite : kRed, {.size = size}, {}, false, isActionBounds});
}
void DebugDrawManager::AddAt(EntityBase& entity, Vector3 targetPos, DebugDrawBounds shape) {
  shape.params.position = entity.position;
  // A target at, right above or right below the character gives no direction on the ground, so the
  // character's own is used.
  shape.params.forward = Heading(targetPos - entity.position, entity.direction());
  AddDebugDraw(std::move(shape));
}

void DebugDrawManager::OnUpdate() {
  const float seconds = engine::Clock::delta();
  std::erase_if(shapes_, [&](DebugDrawBounds& shape) {
    // kForever is tested first, since -1 would otherwise be raised to 0 and end the shape at once.
    // The limit at 0 makes the exact comparison work: 0.01 left and 0.016 passed give 0. A shape
    // added with lifeTime 0 goes before it is ever drawn.
    const bool isOver = shape.lifeTime != kForever && (shape.lifeTime = std::max(shape.lifeTime - seconds, 0.0f)) == 0;
    // Followers that have lost their entity must be gone before the loop below, where Draw reads
    // the entity's position.
    const bool isAlone = shape.follows && !shape.entity;
    if ((isOver || isAlone) && shape.drawn) shape.drawn->Destroy();
    return isOver || isAlone;
  });
  for (DebugDrawBounds& shape : shapes_) Draw(shape);
}

void DebugDrawManager::Draw(DebugDrawBounds& shape) {
  const bool isSeen = shape.isActionBounds ? actionBoundsEnable_ : enable_;
  // Switching off hides the object but keeps it for later. The lifetime runs on meanwhile, as
  // OnUpdate does not ask whether a shape is seen.
  if (shape.drawn) shape.drawn->SetActive(isSeen);
  if (!isSeen) return;
  if (!shape.drawn) {
    shape.drawn = &engine::Scene::Create("LineRenderer");
    shape.drawn->layer = kLayer;
    auto& line = shape.drawn->Add<engine::LineRenderer>();
    line.castShadows = line.receiveShadows = false;
    line.startWidth = line.endWidth = kWidth;
    line.startColor = line.endColor = shape.color;
    // Circle leaves out the closing point. Sectors and rectangles repeat their first, and a line
    // must stay open.
    line.loop = shape.drawType == EDebugDrawType::Circle;
    // All lines share this one material, which is static because they keep using it after this
    // call. The color is set on each line instead.
    static engine::Material light;
    light.shader = engine::Shader::Find("Effect/Ribbon");
    light.Set("_Light", 1.0f);
    line.SetSharedMaterial(&light);
  }
  // Overwrites the position at each visible update, so for a shape that follows, a caller's change
  // to it does not last.
  if (shape.follows) shape.params.position = shape.entity->position;
  // Worked out anew each time, which is how changed parameters and moving entities show.
  shape.drawn->Get<engine::LineRenderer>()->points = OutlineOf(shape.drawType, shape.params);
}

void DebugDrawManager::Clear() {
  for (const DebugDrawBounds& shape : shapes_) {
    if (shape.drawn) shape.drawn->Destroy();
  }
  shapes_.clear();
}
void DebugDrawManager::OnDestroy() {
  // The scene objects are not members, so they have to be destroyed here explicitly.
  Clear();
  MonoSingleton::OnDestroy();
}

}  // namespace Game::Utility
