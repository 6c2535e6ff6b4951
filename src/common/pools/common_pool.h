#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/physics/body.h"
#include "engine/scene/scene_object.h"

/// How scripts show many copies of one template.
namespace CommonPool {

/// A copy and the number that gives it back.
class CommonPoolItem : public engine::Object {
 public:
  engine::Ptr<engine::SceneObject> m_Obj;
  int m_index = -1;  // -1 while it is free
};

/// The copies of one template. A free one is handed out again before a new one is made.
class CommonPool : public engine::Object {
 public:
  static std::shared_ptr<CommonPool> GetCommonPool() { return std::make_shared<CommonPool>(); }

  std::vector<std::shared_ptr<CommonPoolItem>> m_ObjectList;  // in the order of their creation
  engine::Ptr<engine::SceneObject> m_Obj;                     // the template
  std::string m_name;                                         // the path of its asset
  int m_useCount = 0;                                         // handed out
  int index = 0;                                              // the number of the next one

  void Add(engine::SceneObject* obj, const std::string& _name);
  /// Returns an active copy; the caller places it. Null when there is no template, or its asset is not loaded.
  std::shared_ptr<CommonPoolItem> GetObject();
  /// Takes a copy back. Nothing happens for a number that none was handed out under.
  void ReBackItem(int key);
  void ReBackAllItem();
  /// Forgets the template and the copies; who placed the copies destroys them.
  void Release();

 private:
  std::shared_ptr<CommonPoolItem> Find(int key) const;
};

/// What scripts do with the copies. A missing object is ignored.
class CommonPoolHandler : public engine::Object {
 public:
  using Object = engine::Object;
  using Transform = engine::Transform;
  using SceneObject = engine::SceneObject;
  using Vector3 = engine::Vector3;

  std::uint32_t m_LoaderId = 0;  // for scripts

  /// Loads an asset, which can then be a template.
  static void CreateObject(const std::string& _path, std::function<void(engine::Object*)> callback);

  static void SetTransformParent(Transform* obj, Transform* parent);
  static void SetTransformLocalPostion(Transform* obj, float x, float y, float z);
  static void SetTransformLocalScale(Transform* obj, float x, float y, float z);
  static void SetTransformEulerAngles(Transform* obj, float x, float y, float z);
  static void SetTransformPostionByTarget(Transform* obj, Transform* tranget);
  static void SetGameObjectParent(SceneObject* obj, SceneObject* parent);
  static void SetGameObjectPostion(SceneObject* obj, float x, float y, float z);
  static void SetGameObjectScale(SceneObject* obj, float x, float y, float z);
  static void SetGameObjectEulerAngles(SceneObject* obj, float x, float y, float z);
  static void SetGameObjectPostionByTarget(SceneObject* obj, SceneObject* tranget);

  /// Returns the cosine and the sine of an angle in degrees.
  static std::vector<float> ConvertRotationToList(float rotation);
  /// Turns a point of the object's own space into one in the world.
  static std::vector<float> ChangeTransformPostion(Transform& obj, float x, float y, float z);
  /// Turns it around the vertical axis, in degrees.
  static Vector3 ApplyRotationVector(Vector3 vec, float angle);
  /// Returns the point at that distance around the origin, on the ground.
  static std::vector<float> GetPositionListAround(float angle, float distance);

  /// Lets it, a scene object or its transform, leap so many times on the spot.
  static void LocalJumpTo(Object* obj, float randomHeight, float duration, int num);
  static void LocalSlideTo(Object* obj, float x, float y, float z, float duration);
  static void ScaleTo(Object* obj, float endvalue, float duration);

  static void AddRigidbodyForce(engine::Body* rigidbody, float x, float y, float z, engine::ForceMode type);
  static void SetRigidbodyTarget(engine::Body* rigidbody, float x, float y, float z);
  static void SetRigidbodyVelocity(engine::Body* rigidbody, float x, float y, float z);
};

}  // namespace CommonPool
