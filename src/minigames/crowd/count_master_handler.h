#pragma once

#include <memory>
#include <string>

#include "engine/delegate.h"
#include "script/config/lua_row.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine
namespace Game::Config {
class ConfMonsterFormation;
}
namespace Game::Pool {
class GameObjectPool;
}

namespace Game::Logic::CountMasterNew {

class CountMasterHandler {
 public:
  using Loaded = engine::Delegate<engine::SceneObject*>;

  /// Asks for the monsters of a formation around the anchor. Returns how many; entries without a place are left out.
  static int CreateMonster(const Config::ConfMonsterFormation& formation, const engine::Transform* anchor);
  /// Loads the asset itself, and no copy. Null when there is none.
  static void CreateObject(const std::string& path, Loaded callback);
};

class CMGameObjectLoader {
 public:
  /// Loads a copy into the scene: at once when the package has it.
  static void CreateObject(const std::string& path, CountMasterHandler::Loaded callback);
  /// Makes an empty pool that belongs to the caller, and that nobody else cleans up.
  static std::unique_ptr<Pool::GameObjectPool> CreateGameObjectPool();
};

}  // namespace Game::Logic::CountMasterNew
