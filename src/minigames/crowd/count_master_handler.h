#pragma once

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

namespace Game::Logic::CountMasterNew {

class CountMasterHandler {
 public:
  using Loaded = engine::Delegate<engine::SceneObject*>;

  /// Asks for the monsters of a formation around the anchor. Returns how many; entries without a place are left out.
  static int CreateMonster(const Config::ConfMonsterFormation& formation, const engine::Transform* anchor);
  /// Loads the asset itself, and no copy. Null when there is none.
  static void CreateObject(const std::string& path, Loaded callback);
};

/// The same for a copy in the scene: at once when the package has it.
class CMGameObjectLoader {
 public:
  static void CreateObject(const std::string& path, CountMasterHandler::Loaded callback);
};

}  // namespace Game::Logic::CountMasterNew
