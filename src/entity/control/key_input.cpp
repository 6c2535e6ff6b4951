/*
 * Binds itself to the key table and joins the four movement keys into one direction with a single
 * start and a single end. It reads no keys itself: its handlers run while CustomManager polls.
 */
#include "entity/control/key_input.h"

#include "core/debug_build.h"
#include "entity/control/custom_manager.h"

namespace Game::Common {

void KeyInput::OnInit() {
  auto& keys = CustomManager::GetInstance();
  // Empty handlers still make a binding, without which SetCustomKey would ignore the event. This
  // replaces earlier bindings and their keys, so keys are set afterwards.
  for (int id = 0; id < static_cast<int>(ECustomEvent::Undefine); ++id) {
    keys.SetCustomEvent(static_cast<ECustomEvent>(id), {});
  }
  for (const auto id :
       {ECustomEvent::MoveUp, ECustomEvent::MoveDown, ECustomEvent::MoveLeft, ECustomEvent::MoveRight}) {
    keys.SetCustomMoveEvent(id, engine::Bind<&KeyInput::MoveStartInput>(this),
                            engine::Bind<&KeyInput::MoveKeyDownInput>(this),
                            engine::Bind<&KeyInput::MoveEndInput>(this));
  }
  keys.SetCustomEvent(ECustomEvent::SpeedUp, engine::Bind<&KeyInput::SpeedUpInput>(this));
  keys.SetCustomEvent(ECustomEvent::SpeedDown, engine::Bind<&KeyInput::SpeedDownInput>(this));
}

void KeyInput::MoveStartInput(ECustomEvent) {
  // The key that starts is not down yet, so any key found here is another one: with up held,
  // pressing right starts nothing.
  if (active && !CustomManager::GetInstance().IsMoveing()) OnMoveDirectionStartEvent();
}

// Adds a unit for its key to the shared direction. From zero, up and right in one frame report {0,
// 0, 1} and then {1, 0, 1}, unless the receiver resets it between them.
void KeyInput::MoveKeyDownInput(ECustomEvent eventId) {
  if (!active) return;
  switch (eventId) {
    case ECustomEvent::MoveUp:
      DesiredDir.z += 1;
      break;
    case ECustomEvent::MoveDown:
      DesiredDir.z -= 1;
      break;
    case ECustomEvent::MoveLeft:
      DesiredDir.x -= 1;
      break;
    default:
      DesiredDir.x += 1;
  }
  OnMoveDirectionEvent(DesiredDir);
}

void KeyInput::MoveEndInput(ECustomEvent) {
  // The released key is up already, so this holds only when the last one is let go.
  if (active && !CustomManager::GetInstance().IsMoveing()) OnMoveDirectionEndEvent();
}

void KeyInput::ChangeSpeed(float step) {
  if (core::kDebugBuild && active) OnSpeedModifer(step);
}

}  // namespace Game::Common
