#pragma once

#include <vector>

#include "engine/scene/scene_object.h"
#include "minigames/bridge/cell.h"

namespace Game::Logic::BuildBridge {

class Bridge;

/// Where beams meet. An anchor belongs to the level and stays whatever happens; any other point goes with its last
/// beam.
class SnapPoint final : public engine::Component {
 public:
  Cell pos;
  bool isAnchor = false;
  bool isCanConnectRope = false;
  std::vector<engine::Ptr<Bridge>> bridgeList;  // that end here; none for anchors

  void Init() { pos = Cell::Of(transform().localPosition); }
  void InitAt(Cell cell) { pos = cell; }
  void AddBridge(Bridge* beam);
  void RemoveBridge(const Bridge* beam);
  /// Removes the point with all its beams, whose coins come back.
  void Remove();
  void Recover();

  void Run();
  void ResetToSetup();

  void OnCreate() override { Init(); }

  static void Fields(auto& self, auto&& field) {
    field("isAnchor", self.isAnchor);
    field("isCanConnectRope", self.isCanConnectRope);
  }
};

}  // namespace Game::Logic::BuildBridge
