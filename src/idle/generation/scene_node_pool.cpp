/*
 * Keeps pieces that were taken off the land, grouped by template, and gives back the last one
 * first. Push unhooks a piece from its start point and its parent point before it switches it off.
 * Pop just switches it on: the piece still hangs under the pool's own object, and the caller has
 * to place and link it.
 */
#include "idle/generation/scene_node_pool.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "idle/generation/connect_point.h"
#include "idle/generation/start_point.h"

namespace Game::Logic::OfflineBattle {

void SceneNodePool::Push(SceneNode& node) {
  if (!node.tmpl) {
    Common::GameDebugLog::LogError("the piece " + node.object().name + " has no template any more");
    if (node.startPoint) node.startPoint->RemoveSceneNode(node);
    return node.object().Destroy();
  }
  // The key is a bare address, which a new template may get once the old one is gone. Dropping
  // dead groups keeps their copies from being handed out for the newcomer.
  std::erase_if(pool_, [](const auto& group) { return !group.second.tmpl; });
  GroupOfPool& group = pool_[node.tmpl.get()];
  group.tmpl = node.tmpl.get();
  // A piece that lay on the stack twice would be returned by two calls of Pop.
  if (std::ranges::find(group.snStack, engine::Ptr(&node)) != group.snStack.end()) return;
  group.snStack.emplace_back(&node);

  // This clears the parent link as well, so the block below matters for a piece without a start
  // point.
  if (node.startPoint) node.startPoint->RemoveSceneNode(node);
  if (node.parentCP) {
    if (node.parentCP->childNode.get() == &node) node.parentCP->childNode = nullptr;
    node.SetParentCP(nullptr, nullptr);
  }
  node.transform().SetParent(&GetPoolTransform(), false);
  node.object().SetActive(false);
}

SceneNode* SceneNodePool::Pop(const SceneNode& tmpl) {
  const auto found = pool_.find(&tmpl);
  if (found == pool_.end() || !found->second.tmpl) return nullptr;
  NodeList& stack = found->second.snStack;
  while (!stack.empty()) {
    const engine::Ptr<SceneNode> node = std::move(stack.back());
    stack.pop_back();
    if (!node) continue;
    node->object().SetActive(true);
    return node.get();
  }
  return nullptr;
}

void SceneNodePool::Clear() {
  pool_.clear();
  if (poolTransform_) poolTransform_->object().Destroy();
  poolTransform_ = nullptr;
}

engine::Transform& SceneNodePool::GetPoolTransform() {
  if (!poolTransform_) poolTransform_ = &engine::Scene::Create("SceneNodePool").transform();
  return *poolTransform_;
}

}  // namespace Game::Logic::OfflineBattle
