#pragma once

namespace Game::LocalService {

class CCharacter;

/// Where the client moves the fighters, and what it hears of their modes and rage.
class CEntityMsgHandler {
 public:
  static void Register();
  static void EntityModeChangeNotify(const CCharacter& character);
  static void EntityRageChangeNotify(const CCharacter& character);
};

}  // namespace Game::LocalService
