#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

namespace Game::Common {

/// Finds and changes scene objects in trees. Without an object most do nothing, or find nothing.
class ObjectCommon {
 public:
  /// Finds an object by a path below it, "a/b"; or by a name: direct children first, then each one's subtree in the
  /// same way.
  static engine::SceneObject* GetChild(engine::SceneObject* go, std::string_view name, bool includeSelf = false);
  static engine::SceneObject* GetDirectChild(engine::SceneObject* go, std::string_view name);
  /// Returns the nearest ancestor of that name.
  static engine::SceneObject* GetParentGameObject(engine::SceneObject* childObj, std::string_view name);

  template <class T>
  static T* GetChildComponent(engine::SceneObject* go, std::string_view name) {
    engine::SceneObject* const child = GetChild(go, name);
    return child ? child->Get<T>() : nullptr;
  }
  template <class T>
  static T* AddChildComponent(engine::SceneObject* go, std::string_view name) {
    engine::SceneObject* const child = GetChild(go, name);
    return child ? &child->GetOrAdd<T>() : nullptr;
  }
  template <class T>
  static T* GetComponentAddIfNotExist(engine::SceneObject* go) {
    return go ? &go->GetOrAdd<T>() : nullptr;
  }

  static void SetObjActive(engine::SceneObject* go, bool active);
  /// Changes every descendant first, then the object.
  static void SetActive(engine::SceneObject* gobj, bool active);
  static void SetChildrenActive(engine::SceneObject* gobj, bool active);
  static void SetObjLayer(engine::Transform* tran, int layer, bool recursively);
  static bool SetObjAllChildLayer(engine::SceneObject* parentObj, int layer);
  static void SetObjectAndChildrenLayer(engine::SceneObject* gObj, int layer) { SetObjAllChildLayer(gObj, layer); }
  /// Moves only those that are on `fromLayer`.
  static void SetObjectAndChildrenLayerEx(engine::SceneObject* gObj, int fromLayer, int toLayer);

  /// Destroys them at once.
  static void DestoryChildren(engine::SceneObject& gobj);
  /// Makes an active copy with a scale of 1.
  static engine::SceneObject& Instantiate(const engine::SceneObject& go, engine::SceneObject* parent);
  template <class T>
  static T* Instantiate(const T& component, engine::SceneObject* parent) {
    return Instantiate(component.object(), parent).template Get<T>();
  }
};

/// Collects components of trees: of each object the first one, parents before their children.
class FinderUtil {
 public:
  template <class T>
  static std::vector<T*> GetAllComponents(engine::SceneObject& go) {
    std::vector<T*> components;
    GetChildComponent(go.transform(), components);
    return components;
  }
  template <class T>
  static std::vector<T*> GetAllComponents(const std::vector<engine::SceneObject*>& gos) {
    std::vector<T*> components;
    for (engine::SceneObject* go : gos) GetChildComponent(go->transform(), components);
    return components;
  }
  template <class T>
  static void GetChildComponent(engine::Transform& trans, std::vector<T*>& components) {
    if (T* const found = trans.object().Get<T>()) components.push_back(found);
    for (std::size_t i = 0; i < trans.childCount(); ++i) GetChildComponent(trans.child(i), components);
  }
};

}  // namespace Game::Common
