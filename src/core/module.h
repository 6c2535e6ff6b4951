#pragma once

#include <initializer_list>
#include <span>

struct lua_State;

namespace script {
struct RowType;
}

namespace core {

/// All that the client needs to know of a folder. The folder's module.cpp defines it under the folder's name, and the
/// build finds it there: a new folder changes nothing elsewhere.
///
///   // src/minigames/marbles/module.cpp, if a game of marbles needed all of it
///   extern const core::Module minigames_marbles_module{.expose = {script::ExposeMarbles},
///                                                      .describe = {assets::DescribeMarbles},
///                                                      .sheets = {Game::Config::TypesOf<ConfMarbleLevel>},
///                                                      .start = Game::Common::Create<MarbleGame>,
///                                                      .tick = Game::Common::Tick<MarbleGame>,
///                                                      .clear = Game::Common::Clear<MarbleGame>};
///
/// Each folder comes after its parent and after those of lower layers, which CMakeLists.txt lists. What needs a place
/// between the client's own managers stands in client/framework_steps.cpp instead.
struct Module {
  using Sheets = std::span<const script::RowType* const>;

  std::initializer_list<void (*)(lua_State*)> expose = {};  // show classes to a new interpreter, bases first
  std::initializer_list<void (*)()> describe = {};          // make classes known to texts
  std::initializer_list<Sheets (*)()> sheets = {};          // the classes of rows
  void (*start)() = nullptr;                                // whenever the game starts, also anew
  void (*tick)(float deltaTime) = nullptr;                  // every frame
  void (*clear)() = nullptr;                                // when a scene starts loading, at each start and at quit
};

struct NamedModule {
  const char* folder;  // below src/
  const Module& module;
};
/// Made by the build.
std::span<const NamedModule> Modules();

}  // namespace core
