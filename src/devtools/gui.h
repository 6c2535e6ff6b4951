#pragma once

#include <optional>
#include <string>

#include "engine/math.h"
#include "engine/rect.h"

/// Windows for who makes the game, over everything else. A component names what is in them anew in each OnGui:
///
///   Gui::Label({10, 10, 200, 30}, "42 heroes");
///   if (Gui::Button({10, 50, 200, 30}, "One more")) AddHero();
///
/// Rectangles begin at their upper left corner, and are measured from that of the screen, which is 600 high. Nothing
/// is there before the interface is.
namespace Game::Utility::Gui {

constexpr float kHeight = 600;
float Width();

constexpr engine::Color kWhite{1, 1, 1, 1}, kYellow{1, 0.92156863f, 0.015686275f, 1}, kRed{1, 0, 0, 1},
    kGreen{0, 1, 0, 1};
/// Returns the colour of what is off.
constexpr engine::Color Dim(engine::Color color) {
  return {color.r / 2, color.g / 2, color.b / 2, 1};
}

/// Draws the ground of a window. What lies behind it hears no touches, unless somebody wants that.
void Box(engine::Rect at, bool blocksTouches = true);
/// Writes from the upper left corner on, as many lines as there is room for.
void Label(engine::Rect at, const std::string& text, engine::Color color = kWhite);
/// True in the frame in which it is clicked.
bool Button(engine::Rect at, const std::string& text, engine::Color color = kWhite);
/// Draws something to take hold of; returns how far it was dragged in this frame.
engine::Vector2 Handle(engine::Rect at, const std::string& text);
/// Lets somebody change the text. True in the frame in which they end a text of one line with Return.
bool Edit(engine::Rect at, std::string& text, bool multiLine = false);
/// Lets the next text that is named take what is typed.
void Focus();
/// Returns how far down somebody has scrolled in there in this frame, by finger or wheel.
float Scrolled(engine::Rect at);

/// Controls one behind the other and line by line, as texts are written, in an area that scrolls:
///
///   Gui::Page page(area, scroll_);
///   page.Label("Speed " + std::to_string(speed));
///   if (page.Button("+")) ++speed;
///   if (page.Button("-")) --speed;
class Page {
 public:
  /// `scroll` is how far down it shows its contents.
  Page(engine::Rect area, float& scroll) : area_(area), scroll_(scroll) {}
  Page(const Page&) = delete;
  ~Page();

  /// Writes a line of its own.
  void Label(const std::string& text, engine::Color color = kWhite);
  bool Button(const std::string& text, engine::Color color = kWhite, float height = 60);
  /// Draws a button that is bright while it is on. True in the frame in which it changes.
  bool Toggle(const std::string& text, bool& on);
  void Edit(std::string& text, float height);
  void NextLine();
  /// Takes room for something in the present line; empty where it is not seen.
  std::optional<engine::Rect> Place(float width, float height);

 private:
  const engine::Rect area_;
  float& scroll_;
  float x_ = 0, y_ = 0, height_ = 0;  // of the present line
};

}  // namespace Game::Utility::Gui
