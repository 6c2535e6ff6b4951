#pragma once

#include <string>
#include <vector>

#include "engine/bounds.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene_object.h"

namespace engine {
class AudioClip;
class AudioSource;
class Shader;
}  // namespace engine
namespace engine::UI {

class Font;

/// Odds and ends around the widgets.
class LumoExTools {
 public:
  static constexpr int mUILayer = static_cast<int>(Layer::UI);
  /// Buttons keep silent meanwhile.
  static inline bool mButtonSoundPause = false;
  static void SetButtonSoundPause(bool pause) { mButtonSoundPause = pause; }

  /// Plays it once, beside whatever else sounds; null while buttons keep silent, and without a clip.
  static AudioSource* PlaySound(AudioClip* clip, float volume, float pitch);

  static Shader* LoadShader(const std::string& path);
  /// Returns whether it is the parent itself or lies anywhere below it.
  static bool IsChild(const SceneObject* parent, const SceneObject* child);
  /// Returns the longest beginning of a text that takes up at most that many pixels in the font's usual size. Colour
  /// tags have no width.
  static std::string GetSplitAtLength(const std::string& text, Font* font, int length);
  /// Returns the bounds of all widgets below `child`, in the space of `root`, as high as whole lines.
  static Bounds CalculateRelativeWidgetBounds(const Transform& root, const SceneObject& child, int lineHeight);

  template <class T>
  static T& AddWidget(SceneObject& parent) {
    SceneObject& object = parent.AddChild(std::string(SimpleName<T>()));
    object.layer = parent.layer;
    object.transform().localScale = {100, 100, 1};
    return object.Add<T>();
  }
  /// Finds inactive ones too.
  template <class T>
  static void FindComponentsInChildren(const SceneObject& object, std::vector<T*>& list) {
    if (T* const found = object.Get<T>()) list.push_back(found);
    const Transform& transform = object.transform();
    for (std::size_t i = 0; i < transform.childCount(); ++i)
      FindComponentsInChildren(transform.child(i).object(), list);
  }
  template <class T>
  static std::vector<T*> GetComponentsInChildren(const SceneObject& object) {
    std::vector<T*> list;
    FindComponentsInChildren(object, list);
    return list;
  }
  /// Returns that of the nearest ancestor that has one, or null.
  template <class T>
  static T* FindInParent(const SceneObject& object) {
    const Transform* const above = object.transform().parent();
    return above ? above->object().GetInParents<T>() : nullptr;
  }
  /// Returns the object's own and those of all its ancestors, the nearest first.
  template <class T>
  static std::vector<T*> FindInParents(const SceneObject* object) {
    std::vector<T*> found;
    for (const Transform* at = object ? &object->transform() : nullptr; at; at = at->parent()) {
      if (T* const match = at->object().Get<T>()) found.push_back(match);
    }
    return found;
  }
};

/// Objects that scripts find by their number.
class NodeObjectContainer final : public Component {
 public:
  std::vector<Ptr<SceneObject>> nodeObjects;

  int count() const { return static_cast<int>(nodeObjects.size()); }
  /// Null outside of the list.
  SceneObject* GetNodeObject(int index) const {
    return index >= 0 && index < count() ? nodeObjects[static_cast<std::size_t>(index)].get() : nullptr;
  }

  static void Fields(auto& self, auto&& field) { field("nodeObjects", self.nodeObjects); }
};

}  // namespace engine::UI
