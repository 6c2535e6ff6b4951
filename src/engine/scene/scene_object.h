#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"

namespace engine {

/// A thing in the scene: a name, a place and the components that make it what it is. Made by Scene::Create,
/// Scene::Clone, or as a template outside the scene.
class SceneObject final : public Object {
 public:
  ~SceneObject() override;

  /// An object of no scene: its components keep their values and never run. Its owner clones it with Scene::Clone.
  static std::unique_ptr<SceneObject> MakeTemplate(std::string name);
  /// Destroys a template: every Ptr to it is null when this returns. The memory stays until the end of the frame, since
  /// scripts on a copy may ask for this while it is made.
  static void Bury(std::unique_ptr<SceneObject> original);
  /// Adds a child, in a template or in the scene.
  SceneObject& AddChild(std::string name);

  std::string name;
  std::string tag;
  int layer = 0;  // 0 to 31

  Transform& transform() { return transform_; }
  const Transform& transform() const { return transform_; }

  /// Its own flag; the object is active while all its ancestors are, too.
  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }
  void SetActive(bool active);
  void SetLayerOfAll(int newLayer);

  /// Created and enabled before this returns when the object is active.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ComponentType::Of<T>()));
  }
  Component& Add(const ComponentType& type);

  /// The first component that is a T, or null.
  template <class T>
  T* Get() const {
    return static_cast<T*>(Find(CastTo<T>()));
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  /// This object first, then upwards.
  template <class T>
  T* GetInParents() const {
    return static_cast<T*>(FindAbove(CastTo<T>()));
  }
  /// This object first, then depth first, children in order.
  template <class T>
  std::vector<T*> GetAllBelow(bool includeInactive) const {
    std::vector<T*> found;
    Collect(CastTo<T>(), includeInactive, &found, [](void* list, void* component) {
      static_cast<std::vector<T*>*>(list)->push_back(static_cast<T*>(component));
    });
    return found;
  }
  template <class T>
  T* GetBelow(bool includeInactive) const {
    return static_cast<T*>(FindBelow(CastTo<T>(), includeInactive));
  }
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }

  /// Throws for a template: only its owner may move or destroy it.
  void RequireScene() const;
  /// Destroys it with all below it, at the end of the frame.
  void Destroy();
  /// Whether this object or an ancestor will be destroyed at the end of the frame.
  bool doomed() const;
  /// Destroys it immediately: every Ptr to it is null when this returns. The memory stays until the end of the frame,
  /// so an object may do this to itself.
  void DestroyNow();
  /// Removes one component and leaves the object, at the end of the frame.
  void Destroy(Component& component);

  /// Lets a root, and all below it, survive scene loads.
  void KeepAcrossLoads() { kept_ = true; }
  bool staysAcrossLoads() const { return kept_; }

 private:
  friend class Component;
  friend class Scene;
  friend class Transform;

  explicit SceneObject(std::string name);

  /// Adds a component without calling it.
  Component& AddSilently(const ComponentType& type);
  SceneObject* parent() const { return transform_.parent_ ? &transform_.parent_->object() : nullptr; }
  void* Find(Cast& cast) const;
  void* FindAbove(Cast& cast) const;
  void* FindBelow(Cast& cast, bool includeInactive, bool includeDoomed = true) const;
  void Collect(Cast& cast, bool includeInactive, void* list, void (*add)(void* list, void* component)) const;
  /// Reaches every child, also when the call moves or destroys some.
  template <class Call>
  void ForEachChild(Call&& call) {
    const auto& children = transform_.children_;
    for (std::size_t i = 0; i < children.size();) {
      SceneObject* const child = children[i].get();
      call(*child);
      i = i < children.size() && children[i].get() == child ? i + 1 : 0;
    }
  }
  /// Brings the components and all below in line with the active flags.
  void RefreshActive();
  void EndLife();
  void RetireAll();

  Transform transform_;
  std::vector<std::unique_ptr<Component>> components_;
  bool activeSelf_ = true;
  bool active_ = false;
  bool inScene_ = false;  // for a root; what lies below follows it
  bool kept_ = false;
  bool doomed_ = false;  // asked to go at the end of the frame
  bool ended_ = false;
};

inline Transform& Component::transform() const {
  return object_->transform();
}

}  // namespace engine
