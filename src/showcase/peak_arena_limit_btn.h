#pragma once

#include "engine/scene/scene_object.h"

namespace script {
class LuaBehaviour;
}

/// Holds a button's click back until the player no longer waits for the peak arena.
class PeakArenaLimitBtn final : public engine::Component {
 public:
  engine::Ptr<script::LuaBehaviour> _luaBehaviour;  // who hears of the click
  engine::Ptr<engine::SceneObject> _go;             // the last one

  void OnClicked(engine::SceneObject& go);
  static bool CheckIsAvailableToInvite();
  void UnRegisterEvent();

  void OnDestroy() override { UnRegisterEvent(); }

  static void Fields(auto& self, auto&& field) {
    field("_luaBehaviour", self._luaBehaviour);
    field("_go", self._go);
  }

 private:
  void OnSureCallBack();
  void PassOn();
};
