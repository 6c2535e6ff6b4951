#pragma once

#include <functional>
#include <string>

namespace engine {
class SceneObject;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::OfflineBattle {

/// What the idle battle asks of the battle AI and of the story. Each is set by who builds it; without them fighters
/// decide nothing, and no scene is played.
struct IdleSurroundings {
  using Hero = Entity::CharacterEntity;

  // The battle AI.
  static inline std::function<void(bool paused)> pauseMinds = [](bool) {};
  static inline std::function<void(bool on)> setUpdateFlag = [](bool) {};
  /// What the hero does from now on: "Battle" or "RunNextStage".
  static inline std::function<void(Hero&, const std::string& tree)> changeTree = [](Hero&, const std::string&) {};

  // A scene of the story that interrupts the battle.
  static inline std::function<bool()> isCinemaDue = [] { return false; };
  static inline std::function<void(engine::SceneObject& piece, Hero* leader, int heroCount)> prepareCinema =
      [](engine::SceneObject&, Hero*, int) {};
  static inline std::function<void(std::function<void()> onEnd)> playCinema = [](std::function<void()>) {};
};

}  // namespace Game::Logic::OfflineBattle
