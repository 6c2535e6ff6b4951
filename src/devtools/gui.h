#pragma once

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
/// For what is off.
constexpr engine::Color Dim(engine::Color color) {
  return {color.r / 2, color.g / 2, color.b / 2, 1};
}

/// The ground of a window: what lies behind it hears no touches.
void Box(engine::Rect at);
/// From the upper left corner on, as many lines as there is room for.
void Label(engine::Rect at, const std::string& text, engine::Color color = kWhite);
/// True in the frame in which it is clicked.
bool Button(engine::Rect at, const std::string& text, engine::Color color = kWhite);
/// Something to take hold of; returns how far it was dragged in this frame.
engine::Vector2 Handle(engine::Rect at, const std::string& text);
/// Lets somebody change the text. True in the frame in which they end a text of one line with Return.
bool Edit(engine::Rect at, std::string& text, bool multiLine = false);
/// How far down somebody has scrolled in there in this frame, by finger or wheel.
float Scrolled(engine::Rect at);

}  // namespace Game::Utility::Gui
