#pragma once

#include <string>

#include "common/log/singleton.h"

namespace script {

/// Tells the scripts of the language, and that they are to end.
class GameControl : public Game::Common::Singleton<GameControl> {
 public:
  void SetLanguage(const std::string& lang);
  void Dispose();
};

}  // namespace script
