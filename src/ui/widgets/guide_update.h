#pragma once

#include "common/events/delegates.h"
#include "common/log/mono_singleton.h"

namespace Game::Common {

/// Calls the tutorial's scripts every frame while they want it.
class GuideUpdate : public MonoSingleton<GuideUpdate> {
 public:
  VoidDelegate onUpdate;

  void EnterGudie(VoidDelegate cb) { onUpdate = std::move(cb); }
  void QuitGudie() { onUpdate = nullptr; }

  void OnUpdate() override { onUpdate(); }
  void OnDestroy() override {
    onUpdate = nullptr;
    MonoSingleton::OnDestroy();
  }
};

}  // namespace Game::Common
