#pragma once

#include <SDL.h>

#include <cstdlib>
#include <string_view>

#include "engine/device/screen.h"
#include "engine/graphics/window.h"

namespace support {

/// A player at a window that nobody sees. What they do goes through the window system's queue and is heard in the next
/// frame; a press and its end in one go are heard in two frames. Points are pixels from the lower left, as the game has
/// them.
class Player {
 public:
  Player() {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    engine::Screen::fullScreen = false;
    engine::OpenWindow("test");
  }
  Player(const Player&) = delete;
  ~Player() {
    engine::CloseWindow();
    unsetenv("SDL_VIDEODRIVER");  // clients that a test starts have no window
  }

  void Press(float x, float y) { Button(SDL_MOUSEBUTTONDOWN, x, y); }
  void Release(float x, float y) { Button(SDL_MOUSEBUTTONUP, x, y); }
  void Click(float x, float y) { Press(x, y), Release(x, y); }
  void Move(float x, float y) {
    SDL_Event event{.type = SDL_MOUSEMOTION};
    event.motion.x = static_cast<int>(x);
    event.motion.y = Row(y);
    SDL_PushEvent(&event);
  }
  void Turn(float notches) {
    SDL_Event event{.type = SDL_MOUSEWHEEL};
    event.wheel.preciseY = notches;
    SDL_PushEvent(&event);
  }
  /// For another window.
  void Leave() {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
  }
  void Finger(Uint32 type, int finger, float x, float y) {  // SDL_FINGERDOWN, SDL_FINGERMOTION, SDL_FINGERUP
    SDL_Event event{.type = type};
    event.tfinger.fingerId = finger;
    event.tfinger.x = x / static_cast<float>(engine::Screen::width);
    event.tfinger.y = 1 - y / static_cast<float>(engine::Screen::height);
    SDL_PushEvent(&event);
  }
  void Key(SDL_Keycode key, bool down, Uint16 modifiers = KMOD_NONE, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
    SDL_Event event{.type = static_cast<Uint32>(down ? SDL_KEYDOWN : SDL_KEYUP)};
    event.key.keysym.sym = key;
    event.key.keysym.scancode = place;
    event.key.keysym.mod = modifiers;
    SDL_PushEvent(&event);
  }
  void Type(std::string_view text) {
    SDL_Event event{.type = SDL_TEXTINPUT};
    text.copy(event.text.text, sizeof event.text.text - 1);
    SDL_PushEvent(&event);
  }

 private:
  static int Row(float y) { return engine::Screen::height - 1 - static_cast<int>(y); }
  static void Button(Uint32 type, float x, float y) {
    SDL_Event event{.type = type};
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = static_cast<int>(x);
    event.button.y = Row(y);
    SDL_PushEvent(&event);
  }
};

}  // namespace support
