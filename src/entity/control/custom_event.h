#pragma once

#include <cstdint>

#include "engine/delegate.h"

namespace Game::Common {

/// What keys can be bound to. The four Move events last while their key is held; all others happen once.
enum class ECustomEvent {
  Zero,
  One,
  Two,
  Three,
  Four,
  Five,
  Six,
  Seven,
  Eight,
  Nine,
  UniqueZero,
  UniqueOne,
  UniqueTwo,
  UniqueThree,
  MoveUp,
  MoveDown,
  MoveLeft,
  MoveRight,
  SpeedUp,
  SpeedDown,
  Escape,
  LogShow,
  PackShow,
  RideMount,
  ShowEntity,
  PickItem,
  TabKey,
  TestKey,
  XPKey,
  Undefine
};

/// A key, and the keys that must be held with it; 0 for none.
struct SCustom {
  std::int16_t Key = 0, Ctrl = 0, Alt = 0, Shift = 0;
};

/// One binding of a key.
class CustomEvent {
 public:
  using CustomEventHandle = engine::Delegate<ECustomEvent>;
  enum class EKeyState { State_Down = 1, State_Up = 2 };

  void SetCustomEvent(ECustomEvent eventId, CustomEventHandle customDownEvent);
  void SetCustomMoveEvent(ECustomEvent eventId, CustomEventHandle start, CustomEventHandle move, CustomEventHandle end);
  void SetCustomKey(int ctrl, int alt, int shift, int key);
  const SCustom& customCode() const { return code_; }

  /// Takes the keys that are held; call it once a frame. The first three are the modifier keys, 0 for each that is not
  /// held. A start finds its own binding up, and so does an end: the first key of several starts a movement, and the
  /// last one ends it.
  void KeysDown(int ctrl, int alt, int shift);
  EKeyState KeyState() const { return keyState_; }

 private:
  bool isMovement() const { return eventId_ >= ECustomEvent::MoveUp && eventId_ <= ECustomEvent::MoveRight; }
  void FollowHeldKey();

  CustomEventHandle onStart_, onMove_, onEnd_, onDown_;
  ECustomEvent eventId_ = ECustomEvent::Undefine;
  SCustom code_;
  EKeyState keyState_ = EKeyState::State_Up;
};

}  // namespace Game::Common
