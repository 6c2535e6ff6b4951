#pragma once

#include <map>
#include <optional>
#include <string>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// Where a part of the interface is that a step of the tutorial points at.
struct NodePathData {
  int id = 0;
  std::optional<std::string> node_path;  // inside the panel, such as "window/start"
  std::optional<std::string> node_name, panel_name;

  static void Fields(auto& self, auto&& field) {
    field("id", self.id);
    field("node_path", self.node_path);
    field("node_name", self.node_name);
    field("panel_name", self.panel_name);
  }
};

/// The parts of the interface that the tutorial's scripts find by number.
class GuideManager : public MonoSingleton<GuideManager> {
 public:
  bool bInGuide = false;  // for scripts: the tutorial runs

  /// Throws std::invalid_argument for a number that is taken.
  void AddNode(const NodePathData& node);
  bool CheckNodeSaved(int id) const { return nodes_.contains(id); }
  /// Returns one without texts when there is none.
  NodePathData GetNodePathData(int id) const;

 private:
  std::map<int, NodePathData> nodes_;
};

/// Tells the GuideManager of the parts of its panel, when it is first seen.
class GuideNodes : public engine::Component {
 public:
  struct NodeData {
    int id = 0;
    engine::Ptr<engine::SceneObject> obj;  // none: the sheet ConfUIPanelNode says where it is

    static void Fields(auto& self, auto&& field) {
      field("id", self.id);
      field("obj", self.obj);
    }
  };
  std::vector<NodeData> nodes;

  void OnStart() override;

  static void Fields(auto& self, auto&& field) { field("nodes", self.nodes); }
};

}  // namespace Game::Common
