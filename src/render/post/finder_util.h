/*
 * Gathers components by walking down the transforms recursively; both GetAllComponents overloads
 * end in GetChildComponent, which appends to one shared list.
 */
#pragma once

#include <span>
#include <vector>

#include "engine/scene/scene_object.h"

/// Collects components of a kind from objects and all below them: the object first, then depth first.
class FinderUtil {
 public:
  template <class T>
  static std::vector<T*> GetAllComponents(std::span<engine::SceneObject* const> objects) {
    std::vector<T*> found;
    // A null object adds nothing. If the span holds an object and also one below it, the lower
    // one's components are listed twice.
    for (engine::SceneObject* const object : objects) GetChildComponent(object ? &object->transform() : nullptr, found);
    return found;
  }
  template <class T>
  static std::vector<T*> GetAllComponents(engine::SceneObject& object) {
    engine::SceneObject* const one = &object;
    return GetAllComponents<T>(std::span(&one, 1));
  }
  template <class T>
  static void GetChildComponent(const engine::Transform* transform, std::vector<T*>& list) {
    if (!transform) return;
    if (T* const own = transform->object().Get<T>()) list.push_back(own);
    for (std::size_t i = 0; i < transform->childCount(); ++i) GetChildComponent(&transform->child(i), list);
  }
};
