#pragma once

#include "engine/scene/component.h"

namespace script {
class LuaBehaviour;
}

namespace Game::Common {

/// The panel of the update: its script leads the way, this component keeps download and import moving.
class CUpdatePanel final : public engine::Component {
 public:
  engine::Ptr<script::LuaBehaviour> m_LuaBehaviour;

  /// Tells the script to begin.
  void OnShow();

  void OnFixedUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) { field("m_LuaBehaviour", self.m_LuaBehaviour); }
};

}  // namespace Game::Common
