#pragma once

#include <string>
#include <vector>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// What the game tells the PC environment of its controls, to show them to the player.
struct InputAction {
  std::string label;
  int id = 0;
  std::vector<int> keyCodes, mouseActions;
};
struct InputMap {
  struct Group {
    std::string label;
    std::vector<InputAction> actions;
  };

  std::vector<Group> groups;
  bool allowMouseSensitivityAdjustment = true, invertMouseMovement = false;
};
class InputMappingProvider {
 public:
  virtual ~InputMappingProvider() = default;
  virtual InputMap OnProvideInputMap() = 0;
};

/// Stands in for the environment's own service, which asks the provider when the player wants to see the controls.
class InputMappingClient {
 public:
  static inline InputMappingProvider* provider = nullptr;

  static void RegisterInputMappingProvider(InputMappingProvider& added) { provider = &added; }
  static void UnregisterInputMappingProvider(InputMappingProvider& removed) {
    if (provider == &removed) provider = nullptr;
  }
};

/// The game is played by clicks alone.
class CustomInputMappingProvider final : public InputMappingProvider {
 public:
  InputMap OnProvideInputMap() override;
};

/// Registers the game's controls where it runs on a PC.
class GooglePlayInputMappingManager final : public MonoSingleton<GooglePlayInputMappingManager> {
 public:
  enum class InputEventIds : int { Click = 0 };

  bool isPCEnv() const;

  void OnStart() override;
  void OnDestroy() override;

 private:
  CustomInputMappingProvider provider_;
};

}  // namespace Game::Common
