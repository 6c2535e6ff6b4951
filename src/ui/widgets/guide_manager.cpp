/*
 * Keeps a register of interface nodes under their numbers. When a GuideNodes component starts, it
 * hands in the numbers not yet taken, with a path built from the linked object or, without one,
 * read from a sheet row. Without a current state, or in the update state, it registers nothing.
 */
#include "ui/widgets/guide_manager.h"

#include <stdexcept>

#include "common/state/game_state_manager.h"
#include "engine/ui/root.h"
#include "script/config/lua_data_manager.h"
#include "script/config/panel_sheets.h"

namespace Game::Common {
namespace {

constexpr std::string_view kUpdateState = "StateUpdate";

NodePathData Locate(int id, const engine::SceneObject& object) {
  const auto* const root = engine::UI::Root::current();
  std::string path = object.name;
  for (const engine::Transform* at = object.transform().parent(); at; at = at->parent()) {
    if (root && at == &root->transform()) break;
    path.insert(0, at->object().name + "/");
  }
  const std::size_t slash = path.find('/');
  // "shop/window/start" gives the panel "shop", the path "window/start" and the name "start". An
  // object directly below the root is its own panel and gets an empty path.
  return {id, slash == path.npos ? "" : path.substr(slash + 1), object.name, path.substr(0, slash)};
}

}  // namespace

void GuideManager::AddNode(const NodePathData& node) {
  if (!nodes_.emplace(node.id, node).second) {
    throw std::invalid_argument("the guide has a node " + std::to_string(node.id) + " already");
  }
}
NodePathData GuideManager::GetNodePathData(int id) const {
  const auto found = nodes_.find(id);
  return found == nodes_.end() ? NodePathData() : found->second;
}

void GuideNodes::OnStart() {
  const auto& state = GameStateManager::GetInstance().CurrentState();
  if (!state || state->StateName == kUpdateState) return;
  GuideManager& guide = GuideManager::GetInstance();
  for (const NodeData& node : nodes) {
    // AddNode throws for a taken number, so the first entry stays.
    if (guide.CheckNodeSaved(node.id)) continue;
    if (node.obj) {
      guide.AddNode(Locate(node.id, *node.obj));
    } else if (const auto row = script::FindRow<Config::ConfUIPanelNode>(node.id, false)) {
      guide.AddNode({node.id, row->node_path(), row->node_name(), row->panel_name()});
    }
  }
}

}  // namespace Game::Common
