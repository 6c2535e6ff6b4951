#pragma once

#include <cstddef>
#include <vector>

#include "engine/scene/component.h"

namespace Game::Logic::OfflineBattle {

class SceneNode;

/// Templates of which one is drawn by weight.
template <class T>
class WeightedSet : public engine::Component {
 public:
  std::vector<engine::Ptr<T>> items;
  std::vector<float> weights;  // one for each

  float WeightSum() const;
  /// An empty place, with weight 1.
  void AddNode();
  void DelNode(int idx);
  bool Contain(const T* item) const;

 protected:
  /// Null when there is none. With `skipEmpty` a weight of 0 or less is never drawn.
  T* Draw(bool skipEmpty) const;
  std::size_t IndexAt(float randf, bool skipEmpty) const;
};

/// Pieces of land that may grow at the same places.
class SceneNodeSet final : public WeightedSet<SceneNode> {
 public:
  engine::Ptr<SceneNodeSet> endSet;  // what closes the ends of these pieces

  SceneNode* RandSceneNode() const { return Draw(true); }
  std::size_t GetWeightedIndex(float randf) const { return IndexAt(randf, true); }

  static void Fields(auto& self, auto&& field) {
    field("nodes", self.items);
    field("weights", self.weights);
    field("endSet", self.endSet);
  }
};

/// Decorations.
class GameObjectSet final : public WeightedSet<engine::SceneObject> {
 public:
  engine::SceneObject* RandGO() const { return Draw(false); }
  std::size_t GetWeightedIndex(float randf) const { return IndexAt(randf, false); }

  static void Fields(auto& self, auto&& field) {
    field("objects", self.items);
    field("weights", self.weights);
  }
};

}  // namespace Game::Logic::OfflineBattle
