#pragma once

#include <functional>

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Fight {

/// Some bosses die at length: a timeline takes the place of the boss while the replay stands still. False for all who
/// simply die. `die` is called when the timeline cannot be had.
bool PlayBossDeath(Entity::CharacterEntity& boss, std::function<void()> die);

}  // namespace Game::Logic::Fight
