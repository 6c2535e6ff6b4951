/*
 * Hands out numbered copies of a template and gives scripts helpers to place, animate and push
 * them. Add must set the template before GetObject can make a copy. GetObject reuses a free item
 * or clones the template, and the number it assigns is the key that ReBackItem later looks up. The
 * helpers for scene objects reduce them to transforms and pass them to the transform versions,
 * which skip null.
 */
#include "common/pools/common_pool.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "common/objects/game_object_ex.h"
#include "engine/animation/tween.h"
#include "resources/assets/asset_manager.h"

namespace CommonPool {

using engine::Ease;
using engine::Tweens;
using engine::Vector3;

// The template itself is switched off, so GetObject has to activate the copies it returns.
void CommonPool::Add(engine::SceneObject* obj, const std::string& _name) {
  m_Obj = obj;
  m_name = _name;
  if (obj) obj->SetActive(false);
}

/// Null when there is none. Scripts on the copies may change the list whenever one appears or goes, and leave gaps.
std::shared_ptr<CommonPoolItem> CommonPool::Find(int key) const {
  for (const auto& item : m_ObjectList) {
    if (item && item->m_index == key) return item;
  }
  return nullptr;
}

std::shared_ptr<CommonPoolItem> CommonPool::GetObject() {
  // A scene load takes parked copies with it.
  std::erase_if(m_ObjectList, [](const auto& item) { return !item || (item->m_index == -1 && !item->m_Obj); });
  // Free items all carry -1, so this finds the one created first.
  std::shared_ptr<CommonPoolItem> item = Find(-1);
  if (!item) {
    engine::SceneObject* const copy = Game::Common::GameObjectEx::CreateInstance(m_Obj.get(), m_name);
    if (!copy) return nullptr;
    // The item joins the list only once a copy exists, so a failed clone leaves nothing behind.
    item = m_ObjectList.emplace_back(std::make_shared<CommonPoolItem>());
    item->m_Obj = copy;
  }
  // The number is set before SetActive, so a script that wakes up and asks for a copy itself
  // cannot be given this one. Each use gets a new number: a copy returned as 0 may come out again
  // as 3, and a late ReBackItem(0) then finds nothing.
  item->m_index = index++;
  ++m_useCount;
  item->m_Obj->SetActive(true);
  return item;
}

void CommonPool::ReBackItem(int key) {
  // Holding the shared_ptr keeps the item alive if scripts change the list during SetActive.
  const std::shared_ptr<CommonPoolItem> item = Find(key);
  // The key -1 would match a free item and lower m_useCount for a copy that was not out.
  if (key == -1 || !item) return;
  if (item->m_Obj) item->m_Obj->SetActive(false);
  item->m_index = -1;
  --m_useCount;
}

void CommonPool::ReBackAllItem() {
  // The loop walks a copy of the list, because SetActive can run scripts that add to the original
  // and would invalidate its iterators.
  for (const auto& item : std::vector(m_ObjectList)) {
    if (!item) continue;
    if (item->m_Obj) item->m_Obj->SetActive(false);
    item->m_index = -1;
  }
  // Those that scripts have asked for meanwhile stay out, under their numbers.
  const auto isOut = [](const auto& item) { return item && item->m_index != -1; };
  m_useCount = static_cast<int>(std::ranges::count_if(m_ObjectList, isOut));
  // Numbers restart only when no copy is out; otherwise a new copy could get a number that is
  // still in use.
  if (m_useCount == 0) index = 0;
}

void CommonPool::Release() {
  m_ObjectList.clear();
  m_Obj = nullptr;
  m_name.clear();
  m_useCount = index = 0;
}

void CommonPoolHandler::CreateObject(const std::string& _path, std::function<void(engine::Object*)> callback) {
  using namespace Game::Common;
  // The wrapper drops the path argument and tolerates an empty callback. The asset is passed on as
  // it comes, so the callback has to cope with whatever the loader delivers.
  AssetManager::GetInstance().LoadAsync(
      _path,
      [callback = std::move(callback)](const std::string&, engine::Object* asset) {
        if (callback) callback(asset);
      },
      {}, EPriorityLevel::Medium, true);
}

void CommonPoolHandler::SetTransformParent(Transform* obj, Transform* parent) {
  if (obj) obj->SetParent(parent);
}
void CommonPoolHandler::SetTransformLocalPostion(Transform* obj, float x, float y, float z) {
  if (obj) obj->localPosition = {x, y, z};
}
void CommonPoolHandler::SetTransformLocalScale(Transform* obj, float x, float y, float z) {
  if (obj) obj->localScale = {x, y, z};
}
void CommonPoolHandler::SetTransformEulerAngles(Transform* obj, float x, float y, float z) {
  if (obj) obj->SetEulerAngles({x, y, z});
}
// Copies the world position, unlike SetTransformLocalPostion, which works relative to the parent.
void CommonPoolHandler::SetTransformPostionByTarget(Transform* obj, Transform* tranget) {
  if (obj && tranget) obj->SetPosition(tranget->position());
}

namespace {

/// Returns the transform of what scripts hand over: a scene object or its transform.
engine::Transform* Of(engine::Object* object) {
  // Null passes through both casts and comes back as null, which the callers skip; only an
  // existing object of another type throws.
  if (auto* const whole = dynamic_cast<engine::SceneObject*>(object)) return &whole->transform();
  auto* const transform = dynamic_cast<engine::Transform*>(object);
  if (object && !transform) throw std::invalid_argument("this is neither a scene object nor a transform");
  return transform;
}

}  // namespace

void CommonPoolHandler::SetGameObjectParent(SceneObject* obj, SceneObject* parent) {
  SetTransformParent(Of(obj), Of(parent));
}
void CommonPoolHandler::SetGameObjectPostion(SceneObject* obj, float x, float y, float z) {
  SetTransformLocalPostion(Of(obj), x, y, z);
}
void CommonPoolHandler::SetGameObjectScale(SceneObject* obj, float x, float y, float z) {
  SetTransformLocalScale(Of(obj), x, y, z);
}
void CommonPoolHandler::SetGameObjectEulerAngles(SceneObject* obj, float x, float y, float z) {
  SetTransformEulerAngles(Of(obj), x, y, z);
}
void CommonPoolHandler::SetGameObjectPostionByTarget(SceneObject* obj, SceneObject* tranget) {
  SetTransformPostionByTarget(Of(obj), Of(tranget));
}

// An angle of 0 gives {1, 0}, and 90 gives about {0, 1}.
std::vector<float> CommonPoolHandler::ConvertRotationToList(float rotation) {
  const double radians = rotation * std::numbers::pi / 180;
  return {static_cast<float>(std::cos(radians)), static_cast<float>(std::sin(radians))};
}
std::vector<float> CommonPoolHandler::ChangeTransformPostion(Transform& obj, float x, float y, float z) {
  const Vector3 point = obj.ToWorld({x, y, z});
  return {point.x, point.y, point.z};
}
Vector3 CommonPoolHandler::ApplyRotationVector(Vector3 vec, float angle) {
  return engine::Quaternion::Euler({0, angle, 0}) * vec;
}
// Turns the unit vector along x and then stretches it, so angle 0 and distance 5 give {5, 0, 0}.
// The height stays 0.
std::vector<float> CommonPoolHandler::GetPositionListAround(float angle, float distance) {
  const Vector3 point = ApplyRotationVector({1, 0, 0}, angle) * distance;
  return {point.x, point.y, point.z};
}

// Start and end are the same local position, read at the time of the call, so the object lands
// where it stood.
void CommonPoolHandler::LocalJumpTo(Object* obj, float randomHeight, float duration, int num) {
  Transform* const at = Of(obj);
  if (!at) return;
  Tweens::Run(*at, {.seconds = duration, .ease = Ease::kUsual},
              Tweens::Jump(at->localPosition, at->localPosition, randomHeight, num));
}
void CommonPoolHandler::LocalSlideTo(Object* obj, float x, float y, float z, float duration) {
  Transform* const at = Of(obj);
  if (at) Tweens::To(*at, at->localPosition, {x, y, z}, {.seconds = duration, .ease = Ease::kUsual});
}
// One factor serves all three axes, so an uneven scale becomes even by the end.
void CommonPoolHandler::ScaleTo(Object* obj, float endvalue, float duration) {
  Transform* const at = Of(obj);
  if (at) Tweens::To(*at, at->localScale, engine::kOne * endvalue, {.seconds = duration, .ease = Ease::kUsual});
}

void CommonPoolHandler::AddRigidbodyForce(engine::Body* rigidbody, float x, float y, float z, engine::ForceMode type) {
  if (rigidbody) rigidbody->AddForce({x, y, z}, type);
}
void CommonPoolHandler::SetRigidbodyTarget(engine::Body* rigidbody, float x, float y, float z) {
  if (rigidbody) rigidbody->MovePosition({x, y, z});
}
void CommonPoolHandler::SetRigidbodyVelocity(engine::Body* rigidbody, float x, float y, float z) {
  if (rigidbody) rigidbody->velocity = {x, y, z};
}

}  // namespace CommonPool
