#include "engine/device/event_queue.h"

#include <SDL.h>

#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

using Touch = Input::Touch;
constexpr int kMouse = -1;  // its finger
bool isCommand = false;     // the last key: the system may also send a letter for it

/// Letters that are not Latin are known by their places, so that Ctrl+V pastes and WASD steers there, too.
SDL_Keycode Latin(const SDL_Keysym& key) {
  const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
  return isLetter && key.sym > 0xff && key.sym < SDLK_SCANCODE_MASK ? 'a' + key.scancode - SDL_SCANCODE_A : key.sym;
}
int KeyOf(const SDL_Keysym& pressed) {
  static const std::map<SDL_Keycode, int> kCodes = {{SDLK_AC_BACK, Input::kEscape},
                                                    {SDLK_DELETE, Input::kDelete},
                                                    {SDLK_KP_0, Input::kKeypad0},
                                                    {SDLK_KP_PERIOD, 266},
                                                    {SDLK_KP_DIVIDE, 267},
                                                    {SDLK_KP_MULTIPLY, 268},
                                                    {SDLK_KP_MINUS, Input::kKeypadMinus},
                                                    {SDLK_KP_PLUS, Input::kKeypadPlus},
                                                    {SDLK_KP_ENTER, Input::kKeypadEnter},
                                                    {SDLK_UP, Input::kUpArrow},
                                                    {SDLK_DOWN, Input::kDownArrow},
                                                    {SDLK_RIGHT, Input::kRightArrow},
                                                    {SDLK_LEFT, Input::kLeftArrow},
                                                    {SDLK_INSERT, 277},
                                                    {SDLK_HOME, Input::kHome},
                                                    {SDLK_END, Input::kEnd},
                                                    {SDLK_PAGEUP, 280},
                                                    {SDLK_PAGEDOWN, 281},
                                                    {SDLK_CAPSLOCK, 301},
                                                    {SDLK_RSHIFT, Input::kRightShift},
                                                    {SDLK_LSHIFT, Input::kLeftShift},
                                                    {SDLK_RCTRL, Input::kRightControl},
                                                    {SDLK_LCTRL, Input::kLeftControl},
                                                    {SDLK_RALT, Input::kRightAlt},
                                                    {SDLK_LALT, Input::kLeftAlt}};
  const SDL_Keycode key = Latin(pressed);
  if (const auto found = kCodes.find(key); found != kCodes.end()) return found->second;
  if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return Input::kKeypad0 + 1 + key - SDLK_KP_1;
  if (key >= SDLK_F1 && key <= SDLK_F12) return Input::kF1 + key - SDLK_F1;
  // Some letters, which are heard as text, have the numbers of other keys here.
  const bool isTaken = key >= Input::kKeypad0 && key <= Input::kMiddleMouseButton;
  return key < SDLK_SCANCODE_MASK && !isTaken ? key : 0;
}

void SetKey(int key, bool down) {
  if (key == 0) return;
  if (down && Input::held.insert(key).second) Input::pressed.insert(key);  // the system repeats what is held
  if (!down && Input::held.erase(key) > 0) Input::released.insert(key);
}

/// Whether a field of text does more with it than write.
bool Edits(int key) {
  return (key > 0 && key < ' ') || key == Input::kDelete || (key >= Input::kKeypadEnter && key <= Input::kEnd);
}
/// Whether what was typed before it is to be heard first: fields hear each key once in a frame, and then all letters.
bool Waits(int key) {
  const auto isDone = [](int other) { return Edits(other) && !Input::Held(other); };
  return Edits(key) && (!Input::typed.empty() || std::ranges::any_of(Input::pressed, isDone));
}

/// Some keyboards write with Ctrl and Alt together.
bool IsCommand(const SDL_Keysym& key) {
  return key.mod & KMOD_CTRL && !(key.mod & (KMOD_ALT | KMOD_MODE)) && key.sym < SDLK_SCANCODE_MASK;
}
bool Pastes(const SDL_Keysym& key) {
  return (Latin(key) == SDLK_v && key.mod & (KMOD_CTRL | KMOD_GUI)) || (key.sym == SDLK_INSERT && key.mod & KMOD_SHIFT);
}
void Paste() {
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  if (text) Input::typed += text.get();
}

/// Takes a text out of what waits to be heard. False when it is not there.
bool TakeText(std::string text) {
  const auto isOther = [](void* wanted, SDL_Event* event) {
    if (event->type != SDL_TEXTINPUT || *static_cast<std::string*>(wanted) != event->text.text) return 1;
    static_cast<std::string*>(wanted)->clear();
    return 0;
  };
  if (text.empty()) return false;
  SDL_FilterEvents(isOther, &text);
  return text.empty();
}

/// False when it has to wait for the next frame.
bool TakeKey(const SDL_Keysym& pressed, bool down) {
  const int key = KeyOf(pressed);
  if (down) {
    // Korean input methods accept what was composed at a space or the return key, and send it behind that key.
    if (TakeText(Input::composition)) Input::typed += std::exchange(Input::composition, "");
    if (Waits(key)) return false;
    if (Input::Held(key)) Input::repeated.insert(key);
    if (Pastes(pressed)) Paste();
  }
  SetKey(key, down);
  isCommand = down && IsCommand(pressed);
  return true;
}

/// False when this must wait until the present state of the finger was heard.
bool SetTouch(int finger, Vector2 position, Touch::Phase phase) {
  const auto found = std::ranges::find(Input::touches, finger, &Touch::finger);
  if (phase == Touch::Phase::Began) {
    if (found == Input::touches.end()) {
      if (Input::multiTouch || Input::touches.empty()) Input::touches.push_back({finger, position, phase});
      return true;
    }
    if (found->phase < Touch::Phase::Ended) found->phase = Touch::Phase::Canceled;  // nobody has said that it ended
    return false;
  }
  if (found == Input::touches.end()) return true;
  if (found->phase >= Touch::Phase::Ended) return false;  // the mouse moves on without its button
  if (found->phase == Touch::Phase::Began) return false;  // nobody has heard yet where
  if (found->phase == Touch::Phase::Moved && phase == Touch::Phase::Ended) return false;  // nor how far it has come
  found->position = position;
  found->phase = phase;
  return true;
}

/// Turns pixels of the window, whose rows begin at the top, into a place on the screen.
Vector2 OnScreen(std::uint32_t windowId, int x, int y) {
  int width = Screen::width, height = Screen::height;
  if (SDL_Window* const window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
  return {static_cast<float>(x * Screen::width) / static_cast<float>(width),
          static_cast<float>((height - 1 - y) * Screen::height) / static_cast<float>(height)};
}

bool TakeMouse(const SDL_Event& event) {
  if (event.type == SDL_MOUSEWHEEL) {
    Input::wheel += event.wheel.preciseY;
    return true;
  }
  const bool moved = event.type == SDL_MOUSEMOTION;
  if ((moved ? event.motion.which : event.button.which) == SDL_TOUCH_MOUSEID) return true;  // heard as a finger
  const Vector2 at = moved ? OnScreen(event.motion.windowID, event.motion.x, event.motion.y)
                           : OnScreen(event.button.windowID, event.button.x, event.button.y);
  const bool down = event.type == SDL_MOUSEBUTTONDOWN;
  if (!moved && event.button.button != SDL_BUTTON_LEFT) {
    SetKey(event.button.button == SDL_BUTTON_RIGHT ? Input::kRightMouseButton : Input::kMiddleMouseButton, down);
  } else if (!SetTouch(kMouse, at, moved ? Touch::Phase::Moved : down ? Touch::Phase::Began : Touch::Phase::Ended)) {
    return false;
  }
  Input::mousePosition = {at.x, at.y, 0};
  return true;
}

/// Their end goes to somebody else.
void ForgetHeld() {
  for (const int key : std::set<int>(Input::held)) SetKey(key, false);
  for (Touch& touch : Input::touches) {
    if (touch.phase < Touch::Phase::Ended) touch.phase = Touch::Phase::Canceled;
  }
}

/// False when it has to wait until all touches were heard to begin.
bool TakeWindow(const SDL_WindowEvent& event) {
  if (event.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
    FollowWindow(event.data1, event.data2);
  }
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) {
    if (std::ranges::find(Input::touches, Touch::Phase::Began, &Touch::phase) != Input::touches.end()) return false;
    ForgetHeld();
  }
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST || event.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
    Application::Focus(event.event == SDL_WINDOWEVENT_FOCUS_GAINED);
  }
  if (event.event == SDL_WINDOWEVENT_MINIMIZED || event.event == SDL_WINDOWEVENT_RESTORED) {
    Application::Pause(event.event == SDL_WINDOWEVENT_MINIMIZED);
  }
  return true;
}

/// False when it has to wait for the next frame.
bool Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      Application::RequestQuit();
      return true;
    case SDL_WINDOWEVENT:
      return TakeWindow(event.window);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return TakeKey(event.key.keysym, event.type == SDL_KEYDOWN);
    case SDL_TEXTINPUT:
      if (!std::exchange(isCommand, false)) Input::typed += event.text.text;
      Input::composition.clear();
      return true;
    case SDL_TEXTEDITING:
      Input::composition = event.edit.text;
      return true;
    case SDL_TEXTEDITING_EXT:  // a long one
      Input::composition = event.editExt.text;
      SDL_free(event.editExt.text);
      return true;
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEWHEEL:
      return TakeMouse(event);
    case SDL_FINGERMOTION:
    case SDL_FINGERDOWN:
    case SDL_FINGERUP: {
      const Vector2 at{event.tfinger.x * static_cast<float>(Screen::width),
                       (1 - event.tfinger.y) * static_cast<float>(Screen::height)};
      return SetTouch(static_cast<int>(event.tfinger.fingerId & 0x7fffffff), at,
                      event.type == SDL_FINGERDOWN ? Touch::Phase::Began
                      : event.type == SDL_FINGERUP ? Touch::Phase::Ended
                                                   : Touch::Phase::Moved);
    }
    default:
      return true;
  }
}

/// The system's input method has the keys only while somebody writes. What was composed when they stopped, it may still
/// send when they go on.
void Pump() {
  static std::string composed;
  if (Input::isWriting == (SDL_IsTextInputActive() == SDL_TRUE)) {
    if (Input::isWriting) composed = Input::composition;
    return SDL_PumpEvents();
  }
  Input::isWriting ? SDL_StartTextInput() : SDL_StopTextInput();
  Input::composition.clear();
  SDL_PumpEvents();
  if (Input::isWriting) TakeText(composed);
}

}  // namespace

void EventQueue::Read() {
  std::erase_if(Input::touches, [](const Touch& touch) { return touch.phase >= Touch::Phase::Ended; });
  for (Touch& touch : Input::touches) touch.phase = Touch::Phase::Stationary;
  Input::pressed.clear();
  Input::released.clear();
  Input::repeated.clear();
  Input::typed.clear();
  Input::wheel = 0;
  const Vector3 before = Input::mousePosition;

  Pump();
  TakeDeviceBack();
  const auto next = [](SDL_Event& event, SDL_eventaction action) {
    return SDL_PeepEvents(&event, 1, action, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1;
  };
  for (SDL_Event event; next(event, SDL_PEEKEVENT) && Take(event);) next(event, SDL_GETEVENT);

  const bool touched =
      std::ranges::any_of(Input::touches, [](const Touch& t) { return t.phase < Touch::Phase::Ended; });
  SetKey(Input::kLeftMouseButton, touched);
  if (!Input::touches.empty()) Input::mousePosition = Input::firstTouchPosition();
  Input::mouseMoved = {Input::mousePosition.x - before.x, Input::mousePosition.y - before.y};
  SDL_ShowCursor(Input::cursorVisible);
}

}  // namespace engine
