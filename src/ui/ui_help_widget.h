#pragma once

#include "engine/scene/component.h"

namespace script {
class LuaBehaviour;
}

namespace Game::Common {

/// A "?" button whose script explains something.
class UIHelpWidget : public engine::Component {
 public:
  int helpId = 0;  // for the script

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { field("helpId", self.helpId); }

 private:
  void OnClick();

  engine::Ptr<script::LuaBehaviour> behaviour_;
};

}  // namespace Game::Common
