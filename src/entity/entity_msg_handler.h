#pragma once

namespace Game::Logic::Entity {

/// The server says who stands on the map, and how they change.
class EntityMsgHandler {
 public:
  static void Register();
};

}  // namespace Game::Logic::Entity
