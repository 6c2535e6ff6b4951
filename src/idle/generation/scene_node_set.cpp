/*
 * Draws an item with a chance in proportion to its weight. Draw throws a number between 0 and the
 * sum of the weights, and IndexAt walks along the weights until their running sum reaches it. The
 * bodies are compiled here for the two types named at the end; a further type needs its own line
 * there.
 */
#include "idle/generation/scene_node_set.h"

#include <algorithm>
#include <numeric>

#include "engine/random.h"
#include "idle/generation/scene_node.h"

namespace Game::Logic::OfflineBattle {

template <class T>
float WeightedSet<T>::WeightSum() const {
  return std::accumulate(weights.begin(), weights.end(), 0.0f);
}
template <class T>
void WeightedSet<T>::AddNode() {
  items.emplace_back();
  weights.push_back(1);
}
template <class T>
void WeightedSet<T>::DelNode(int idx) {
  if (idx < 0 || idx >= static_cast<int>(items.size())) return;
  items.erase(items.begin() + idx);
  if (idx < static_cast<int>(weights.size())) weights.erase(weights.begin() + idx);
}
template <class T>
bool WeightedSet<T>::Contain(const T* item) const {
  return std::ranges::any_of(items, [item](const auto& each) { return each.get() == item; });
}

template <class T>
T* WeightedSet<T>::Draw(bool skipEmpty) const {
  if (items.empty()) return nullptr;
  const std::size_t index = IndexAt(engine::Random::Range(0.0f, WeightSum()), skipEmpty);
  // Without weights the index wraps round to the largest size_t, and with more weights than items
  // it can lie past the end. Both give null.
  return index < items.size() ? items[index].get() : nullptr;
}
template <class T>
std::size_t WeightedSet<T>::IndexAt(float randf, bool skipEmpty) const {
  float sum = 0;
  for (std::size_t i = 0; i < weights.size(); ++i) {
    // A throw of exactly 0 would otherwise stop at a leading weight of 0.
    if (skipEmpty && weights[i] <= 0) continue;
    sum += weights[i];
    // With weights 1, 2, 1 a throw of 2.5 passes the sum 1 and stops at 3, which is index 1.
    if (randf <= sum) return i;
  }
  return weights.size() - 1;
}

template class WeightedSet<SceneNode>;
template class WeightedSet<engine::SceneObject>;

}  // namespace Game::Logic::OfflineBattle
