#pragma once

#include <array>
#include <memory>
#include <optional>

#include "common/log/singleton.h"
#include "entity/control/custom_event.h"

namespace Game::Common {

class JoystickInput;
class KeyInput;
class MouseInput;

/// All that the player's hands do: fingers at any time, keys and ground points where a scene wants them.
class CustomManager final : public Singleton<CustomManager> {
 public:
  using CustomEventHandle = CustomEvent::CustomEventHandle;
  enum class EInputState { Enable, Disable, Unknown };

  CustomManager();
  ~CustomManager() override;

  std::unique_ptr<JoystickInput> joystickInput;
  std::unique_ptr<KeyInput> keyInput;      // null until somebody wants keys
  std::unique_ptr<MouseInput> mouseInput;  // null until somebody wants ground points

  void OnUpdate();
  /// Switches the ways to steer on and off. Off, the joystick is let go and fingers move nothing.
  void SetActiveState(EInputState state);
  /// Returns -1 without a joystick.
  int JoystickIndex() const;
  void SetJoystickIndex(int index);

  // Bindings of keys. Events outside the list are ignored.
  /// Replaces the binding, with its key.
  void SetCustomEvent(ECustomEvent eventId, CustomEventHandle customDownEvent);
  void SetCustomMoveEvent(ECustomEvent eventId, CustomEventHandle start, CustomEventHandle move, CustomEventHandle end);
  /// Changes the key of something that is bound.
  void SetCustomKey(ECustomEvent eventId, int ctrl, int alt, int shift, int key);
  void InitDefaultCustom();
  /// Reads the keys. Whoever wants them calls it once a frame.
  void PollKeys();
  /// Whether a movement key is down.
  bool IsMoveing() const;

 protected:
  void Init() override;

 private:
  CustomEvent* Bind(ECustomEvent eventId);

  std::array<std::optional<CustomEvent>, static_cast<std::size_t>(ECustomEvent::Undefine)> customEventArray_;
};

}  // namespace Game::Common
