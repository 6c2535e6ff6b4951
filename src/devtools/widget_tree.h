#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/math.h"

namespace engine {
class SceneObject;
}

/// What the game shows, by names: "menu_panel/bottom/heroes" is below the panel "menu_panel". Where brothers share
/// a name, "item[1]" is the second.
namespace Game::Utility::WidgetTree {

/// Writes a line for everything visible that has words or can be touched: its path, "*" when it can be touched, its
/// words.
std::string Describe();

/// These throw std::invalid_argument when there is no such object.
engine::SceneObject& Find(std::string_view path);
/// Returns all that is written on it.
std::string WordsOf(std::string_view path);
/// Types a text into the input field there.
void Write(std::string_view path, const std::string& text);
/// Touches it with a finger, as a player does; `done` is called when what follows is drawn. Throws when something
/// else lies over it.
void Click(std::string_view path, std::function<void()> done);

}  // namespace Game::Utility::WidgetTree
