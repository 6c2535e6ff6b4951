/*
 * Owns the ways of input and the table of key bindings, which has one optional place for each
 * event before Undefine. Binding comes first and the key second, since a key is only taken by a
 * place that is bound. PollKeys then reads the modifiers once and offers them to each binding,
 * whose handlers run inside that call. The joystick is made at Init, while keys and mouse work
 * only after somebody has set them up.
 */
#include "entity/control/custom_manager.h"

#include "engine/device/virtual_joystick.h"
#include "entity/control/joystick_input.h"
#include "entity/control/key_input.h"
#include "entity/control/mouse_input.h"

namespace Game::Common {
namespace {

using engine::Input;

// One row of the default table; a shift of 0 means that no Shift may be held.
struct DefaultKey {
  ECustomEvent eventId;
  int key;
  int shift = 0;
};
constexpr DefaultKey kDefaultKeys[] = {
    {ECustomEvent::Zero, '0'},
    {ECustomEvent::One, '1'},
    {ECustomEvent::Two, '2'},
    {ECustomEvent::Three, '3'},
    {ECustomEvent::Four, '4'},
    {ECustomEvent::Five, '5'},
    {ECustomEvent::Six, '6'},
    {ECustomEvent::Seven, '7'},
    {ECustomEvent::Eight, '8'},
    {ECustomEvent::Nine, '9'},
    {ECustomEvent::UniqueZero, 'u'},
    {ECustomEvent::UniqueOne, 'x'},
    {ECustomEvent::UniqueTwo, 'y'},
    {ECustomEvent::UniqueThree, 'z'},
    {ECustomEvent::MoveUp, 'w'},
    {ECustomEvent::MoveDown, 's'},
    {ECustomEvent::MoveLeft, 'a'},
    {ECustomEvent::MoveRight, 'd'},
    {ECustomEvent::SpeedUp, Input::kKeypadPlus},
    {ECustomEvent::SpeedDown, Input::kKeypadMinus},
    {ECustomEvent::Escape, Input::kEscape},
    {ECustomEvent::LogShow, 'q', Input::kLeftShift},
    {ECustomEvent::PackShow, 'b', Input::kLeftShift},
    {ECustomEvent::RideMount, 'r'},
    {ECustomEvent::ShowEntity, Input::kKeypad0},
    {ECustomEvent::PickItem, 'f'},
    {ECustomEvent::TabKey, Input::kTab},
    {ECustomEvent::TestKey, 't', Input::kLeftShift},
    {ECustomEvent::XPKey, 'x'},
};

// Returns the code of the held key, or 0 for neither. With both held the first one counts, so left
// and right Shift together still match a binding that wants kLeftShift.
int FirstHeld(int one, int other) {
  return Input::Held(one) ? one : Input::Held(other) ? other : 0;
}

}  // namespace

// Constructor and destructor stand here because the unique_ptr members need the complete input
// classes, which the header only declares.
CustomManager::CustomManager() = default;
CustomManager::~CustomManager() = default;

void CustomManager::Init() {
  joystickInput = std::make_unique<JoystickInput>();
  joystickInput->OnInit();
}

void CustomManager::OnUpdate() {
  if (mouseInput) mouseInput->OnUpdate();
}

// Unknown changes nothing, and neither does a call before Init.
void CustomManager::SetActiveState(EInputState state) {
  if (state == EInputState::Unknown || !joystickInput) return;
  joystickInput->Active = state == EInputState::Enable;
  // Active is already false here, so moves that the joystick reports from now on are not passed
  // on.
  if (state == EInputState::Disable && joystickInput->virtualJoystick()) joystickInput->virtualJoystick()->ResetValue();
}

int CustomManager::JoystickIndex() const {
  const auto* joystick = joystickInput ? joystickInput->virtualJoystick() : nullptr;
  return joystick ? joystick->index : -1;
}
void CustomManager::SetJoystickIndex(int index) {
  if (joystickInput && joystickInput->virtualJoystick()) joystickInput->virtualJoystick()->index = index;
}

// Makes a fresh binding in the event's place, with key 0 and state up, so the key must be set
// again after each new binding. Undefine is 29, the size of the array, and gives null.
CustomEvent* CustomManager::Bind(ECustomEvent eventId) {
  const auto place = static_cast<std::size_t>(eventId);
  return place < customEventArray_.size() ? &customEventArray_[place].emplace() : nullptr;
}
void CustomManager::SetCustomEvent(ECustomEvent eventId, CustomEventHandle customDownEvent) {
  if (auto* binding = Bind(eventId)) binding->SetCustomEvent(eventId, std::move(customDownEvent));
}
void CustomManager::SetCustomMoveEvent(ECustomEvent eventId, CustomEventHandle start, CustomEventHandle move,
                                       CustomEventHandle end) {
  if (auto* binding = Bind(eventId)) {
    binding->SetCustomMoveEvent(eventId, std::move(start), std::move(move), std::move(end));
  }
}
void CustomManager::SetCustomKey(ECustomEvent eventId, int ctrl, int alt, int shift, int key) {
  const auto place = static_cast<std::size_t>(eventId);
  if (place >= customEventArray_.size() || !customEventArray_[place]) return;
  customEventArray_[place]->SetCustomKey(ctrl, alt, shift, key);
}
// Reaches only events that are bound by now, so it belongs after the bindings, for example after
// KeyInput::OnInit.
void CustomManager::InitDefaultCustom() {
  for (const auto& [eventId, key, shift] : kDefaultKeys) SetCustomKey(eventId, 0, 0, shift, key);
}

void CustomManager::PollKeys() {
  const int ctrl = FirstHeld(Input::kLeftControl, Input::kRightControl);
  const int alt = FirstHeld(Input::kLeftAlt, Input::kRightAlt);
  const int shift = FirstHeld(Input::kLeftShift, Input::kRightShift);
  // Goes in the order of the enum, so MoveUp is told before MoveRight in the same frame.
  for (auto& binding : customEventArray_) {
    if (binding) binding->KeysDown(ctrl, alt, shift);
  }
}

// Relies on the four Move events standing side by side in the enum, 14 to 17. During a start or
// end handler the binding that calls it does not count as down, which lets KeyInput tell the first
// and the last key.
bool CustomManager::IsMoveing() const {
  for (auto place = static_cast<std::size_t>(ECustomEvent::MoveUp);
       place <= static_cast<std::size_t>(ECustomEvent::MoveRight); ++place) {
    const auto& binding = customEventArray_[place];
    if (binding && binding->KeyState() == CustomEvent::EKeyState::State_Down) return true;
  }
  return false;
}

}  // namespace Game::Common
