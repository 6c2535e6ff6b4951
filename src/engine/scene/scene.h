#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine {

/// All objects that live, and their part of each frame. Main thread only.
class Scene {
 public:
  /// Active, at the origin of its parent.
  static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
  /// A deep copy of an object or a template, with components, their listed fields and own active flags; references
  /// inside it point into the copy. Keeps the local placement. Named "<name> (copy)" until the caller says otherwise.
  static SceneObject& Clone(const SceneObject& original, SceneObject* parent = nullptr);

  static const std::vector<std::unique_ptr<SceneObject>>& roots();
  /// The first active object of that name or slash path from the top, or null.
  static SceneObject* Find(std::string_view nameOrPath);
  /// An active T that is not about to be destroyed, or null.
  template <class T>
  static T* FindComponent() {
    return static_cast<T*>(FindComponent(CastTo<T>()));
  }

  /// Destroys what does not survive scene loads.
  static void Unload();
  /// Destroys everything; the end of the program, or of a test.
  static void Clear();

  /// The scene's part of a frame, for the loop: starts, fixed steps, updates, late updates and GUI, then destructions.
  static void Run(int fixedSteps);
  static void DestroyPending();
  /// Calls every component on an active object, in order of creation.
  static void Tell(std::string_view what, const std::function<void(Component&)>& tell);

 private:
  static void* FindComponent(Cast& cast);
  friend class Component;
  friend class SceneObject;
  friend class Transform;

  static void Join(Component& component);
  static void Leave(Component& component);
  /// Throws std::length_error when the object would lie too deep with that parent.
  static void LimitDepth(const SceneObject& object, const Transform* parent);
  static void Insert(std::unique_ptr<SceneObject> object, SceneObject* parent);
  static std::unique_ptr<SceneObject> Copy(const SceneObject& original, Copies& copies);
};

}  // namespace engine
