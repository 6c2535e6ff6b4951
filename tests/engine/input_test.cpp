/*
 * Checks how events that pile up between two frames are dealt out, so that the game misses none
 * and sees them in order. The tests queue events through the player or SDL itself, let frames pass
 * and then read the static state of Input. What would blur together in one frame is expected to
 * wait for a later one, so the number of frames is part of what is checked. Since that state is
 * shared, the tests that set isWriting leave it false.
 */
#include "engine/device/input.h"

#include "tests/support/player.h"
#include "tests/support/world.h"

namespace engine {
namespace {

using Phase = Input::Touch::Phase;

struct InputQueue : support::World {
  // Sets the size of the screen on which the positions in these tests lie.
  InputQueue() { Screen::SetResolution(200, 100, false); }
  static std::vector<Phase> Phases() {
    std::vector<Phase> phases;
    for (const Input::Touch& touch : Input::touches) phases.push_back(touch.phase);
    return phases;
  }

  support::Player player;
};

TEST_F(InputQueue, AClickBetweenTwoFramesIsHeardAsPressAndRelease) {
  player.Click(30, 20);
  player.Click(50, 20);
  // Four events take four frames: press and release at 30, then press and release at 50. If a
  // press shared a frame with its release, the touch would begin and end unseen.
  for (const float x : {30.0f, 50.0f}) {
    Frames(1);
    EXPECT_EQ(Phases(), std::vector{Phase::Began});
    EXPECT_EQ(Input::mousePosition, (Vector3{x, 20, 0}));
    EXPECT_TRUE(Input::Pressed(Input::kLeftMouseButton) && Input::Held(Input::kLeftMouseButton));
    Frames(1);
    EXPECT_EQ(Phases(), std::vector{Phase::Ended});
    EXPECT_TRUE(Input::Released(Input::kLeftMouseButton) && !Input::Held(Input::kLeftMouseButton));
  }
  Frames(1);
  EXPECT_TRUE(Input::touches.empty());
}

TEST_F(InputQueue, AMouseThatIsReleasedWhileItMovesHoldsNothing) {
  player.Press(30, 20);
  Frames(2);
  player.Release(50, 20);
  player.Move(90, 20);
  Frames(1);
  EXPECT_EQ(Phases(), std::vector{Phase::Ended});
  // The later move waits a frame; otherwise the touch would seem to end at 90, where the button
  // was no longer down.
  EXPECT_EQ(Input::mousePosition, (Vector3{50, 20, 0}));
  Frames(1);
  EXPECT_TRUE(Input::touches.empty());
  EXPECT_EQ(Input::mousePosition, (Vector3{90, 20, 0}));
}

TEST_F(InputQueue, AQuickSwipeIsHeardFromItsBeginningToItsEnd) {
  player.Press(30, 20);
  player.Move(90, 20);
  player.Release(150, 20);
  // Press, move and release get a frame each, so the path goes through 90 and does not jump from
  // 30 to 150.
  for (const float x : {30.0f, 90.0f, 150.0f}) {
    Frames(1);
    EXPECT_EQ(Input::mousePosition, (Vector3{x, 20, 0}));
  }
  EXPECT_EQ(Phases(), std::vector{Phase::Ended});
}

TEST_F(InputQueue, FingersAreFollowedApart) {
  player.Finger(SDL_FINGERDOWN, 1, 10, 20);
  player.Finger(SDL_FINGERDOWN, 2, 100, 50);
  player.Finger(SDL_FINGERMOTION, 1, 20, 20);
  Frames(1);
  EXPECT_EQ(Phases(), (std::vector{Phase::Began, Phase::Began}));
  // The motion to 20 was queued already but waits, so the finger is seen where it first touched.
  // SDL gives finger positions as fractions of the window, hence the tolerance.
  EXPECT_NEAR(Input::touches[0].position.x, 10, 0.01);
  player.Finger(SDL_FINGERMOTION, 1, 30, 20);
  player.Finger(SDL_FINGERUP, 2, 100, 50);
  Frames(1);
  // Events of different fingers may share a frame, and finger 1 reports one move for all its
  // motions.
  EXPECT_EQ(Phases(), (std::vector{Phase::Moved, Phase::Ended}));
  player.Finger(SDL_FINGERDOWN, 1, 5, 5);  // its end was lost
  Frames(1);
  // A second beginning cancels the old touch first and starts the new one a frame later, so no
  // touch begins twice.
  EXPECT_EQ(Phases(), std::vector{Phase::Canceled});
  Frames(1);
  EXPECT_EQ(Phases(), std::vector{Phase::Began});
}

TEST_F(InputQueue, AnotherWindowTakesTouchesAndKeysAway) {
  player.Key(SDLK_UP, true);
  player.Press(30, 20);
  player.Leave();
  Frames(1);
  EXPECT_EQ(Phases(), std::vector{Phase::Began});
  Frames(1);
  // The press is still heard before the loss of focus cancels it, though both were queued for the
  // same frame.
  EXPECT_EQ(Phases(), std::vector{Phase::Canceled});
  EXPECT_TRUE(Input::held.empty() && Input::pressed.empty());
  // This release belongs to a touch and a button already given up, so it must not be heard.
  player.Release(50, 20);
  Frames(1);
  EXPECT_TRUE(Input::touches.empty() && Input::released.empty());
}

TEST_F(InputQueue, KeysTextAndWheelLastOneFrame) {
  player.Key(SDLK_AC_BACK, true);
  player.Key(SDLK_UP, true);
  player.Key(SDLK_UP, true);  // repeated by the system
  player.Key(SDLK_F1 + 6, true);
  player.Type("gr\xC3\xBC");
  player.Key(0x117, true);  // a letter that has the number of the End key here
  player.Type("n");
  player.Turn(2);
  Frames(1);
  // The back key counts as Escape, F7 comes out as 288, and the letter 0x117 is not taken for a
  // key of the engine.
  EXPECT_EQ(Input::pressed, (std::set<int>{Input::kEscape, Input::kUpArrow, 288}));
  // The second press without a release is a repetition; it does not count as pressed anew.
  EXPECT_EQ(Input::repeated, std::set<int>{Input::kUpArrow});
  EXPECT_EQ(Input::typed, "gr\xC3\xBCn");
  EXPECT_EQ(Input::wheel, 2);
  EXPECT_EQ(Input::Axis("Vertical"), 1);
  player.Key(SDLK_AC_BACK, false);
  Frames(1);
  EXPECT_TRUE(Input::pressed.empty() && Input::typed.empty() && Input::wheel == 0);
  // Up was never released, so it is still held, while what lasts one frame is gone.
  EXPECT_TRUE(Input::Released(Input::kEscape) && Input::Held(Input::kUpArrow));

  SDL_SetClipboardText("a gift code");
  player.Key(SDLK_v, true);
  Frames(1);
  // A key alone types nothing: text comes from text events, or from the clipboard with Ctrl.
  EXPECT_EQ(Input::typed, "");
  player.Key(SDLK_v, true, KMOD_LCTRL);
  Frames(1);
  EXPECT_EQ(Input::typed, "a gift code");
}

/// Russian letters, for one: the system sends them with Ctrl as well.
TEST_F(InputQueue, KeysOfOtherAlphabetsActByTheirPlaces) {
  SDL_SetClipboardText("a gift code");
  // The key gives the Cyrillic letter U+043C but lies where V does, so with Ctrl it pastes. The
  // letter that follows as text must not be typed too.
  player.Key(0x43C, true, KMOD_LCTRL, SDL_SCANCODE_V);
  player.Type("\xD0\xBC");
  Frames(1);
  EXPECT_EQ(Input::typed, "a gift code");
  // Without Ctrl the key does both: its letter is typed, and its place, that of W, drives upwards.
  player.Key(0x446, true, KMOD_NONE, SDL_SCANCODE_W);
  player.Type("\xD1\x86");
  Frames(1);
  EXPECT_EQ(Input::typed, "\xD1\x86");
  EXPECT_EQ(Input::Axis("Vertical"), 1);
}

/// Else whoever writes Chinese would choose words where they want to drive.
TEST_F(InputQueue, TheInputMethodOfTheSystemHasTheKeysOnlyWhileSomebodyWrites) {
  // Goes both ways, since the input method has to be switched off again as well as on.
  for (const bool isWriting : {false, true, false}) {
    Input::isWriting = isWriting;
    Frames(1);
    EXPECT_EQ(SDL_IsTextInputActive() == SDL_TRUE, isWriting);
  }
}

TEST_F(InputQueue, WhatIsStillComposedTakesThePlaceOfWhatWasBefore) {
  SDL_Event event{.type = SDL_TEXTEDITING};
  for (const std::string text : {"n", "ni"}) {
    text.copy(event.edit.text, text.size());
    event.edit.start = static_cast<int>(text.size());  // many systems tell where the caret is
    SDL_PushEvent(&event);
    Frames(1);
    // Each event brings the whole composition, so the second gives "ni" and not "nni".
    EXPECT_EQ(Input::composition, text);
  }
  const std::string text(40, 'n');
  event.type = SDL_TEXTEDITING_EXT;
  // The extended event carries a pointer that its receiver frees with SDL_free, so the text has to
  // come from SDL's own allocator.
  event.editExt.text = SDL_strdup(text.c_str());
  SDL_PushEvent(&event);
  Frames(1);
  EXPECT_EQ(Input::composition, text);
}

TEST_F(InputQueue, WhatAKeyMakesTheInputMethodAcceptStandsBeforeThatKey) {
  Frames(1);
  for (const auto& [key, letter] : {std::pair{SDLK_SPACE, " "}, {SDLK_RETURN, ""}}) {
    // The accepted text arrives after the key that caused it, and only the open composition tells
    // that the two belong together.
    Input::composition = "요";
    player.Key(key, true);
    if (*letter) player.Type(letter);
    player.Type("요");
    player.Key(key, false);
    Frames(1);
    EXPECT_EQ(Input::typed, "요" + std::string(letter));
    // Space counts in the same frame, but Return waits until the accepted text has been seen.
    EXPECT_EQ(Input::Pressed(key), key == SDLK_SPACE) << "the text is sent before it is whole";
    Frames(1);
  }
  EXPECT_TRUE(Input::typed.empty());
}

TEST_F(InputQueue, WhatWasComposedWhenSomebodyStoppedToWriteDoesNotComeAgain) {
  Input::isWriting = true;
  Frames(1);
  Input::composition = "요";
  Frames(1);
  for (const bool isWriting : {false, true}) {
    Input::isWriting = isWriting;
    // The system delivers the abandoned composition just as writing starts again; this one is
    // dropped.
    if (isWriting) player.Type("요");
    Frames(1);
    EXPECT_EQ(Input::typed, "");
  }
  // The same text once more is newly written, so only the leftover may be swallowed.
  player.Type("요");
  Frames(1);
  EXPECT_EQ(Input::typed, "요");
  Input::isWriting = false;
}

TEST_F(InputQueue, WhoeverTypesFastAndPressesReturnLosesNoLetter) {
  player.Type("h");
  player.Key(SDLK_i, true);
  player.Type("i");
  player.Key(SDLK_RETURN, true);
  Frames(1);
  EXPECT_EQ(Input::typed, "hi");
  // Return is held back a frame, so whoever reads the text on Return finds both letters in it.
  EXPECT_FALSE(Input::Pressed(Input::kReturn));
  Frames(1);
  EXPECT_TRUE(Input::Pressed(Input::kReturn) && Input::typed.empty());
}

TEST_F(InputQueue, KeysThatEditAreHeardOneByOneHoweverLongAFrameTakes) {
  for (const SDL_Keycode key : {SDLK_LEFT, SDLK_BACKSPACE, SDLK_BACKSPACE}) {
    player.Key(key, true);
    player.Key(key, false);
  }
  player.Type("x");
  // Pressed keys form a set, so two Backspaces in one frame would delete only once. Each gets its
  // own frame, and the x typed after them is not heard before the last one.
  for (const int key : {Input::kLeftArrow, Input::kBackspace, Input::kBackspace}) {
    EXPECT_EQ(Input::typed, "");
    Frames(1);
    EXPECT_EQ(Input::pressed, std::set<int>{key});
  }
  EXPECT_EQ(Input::typed, "x");
}

}  // namespace
}  // namespace engine
