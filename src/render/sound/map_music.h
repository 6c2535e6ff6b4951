#pragma once

#include <map>
#include <string>

#include "common/log/singleton.h"
#include "script/config/lua_row.h"

namespace Game::Config {
class ConfScene;
}

namespace Game::Common::Sound {

/// Knows which music a map has and which one plays. Main thread only.
class MapMusic final : public Singleton<MapMusic> {
 public:
  /// Plays what the map's row names; nothing without a row.
  void Play(const script::Row<Config::ConfScene>& map, bool force);
  /// Several names, separated by commas, take turns. The music that plays goes on unless `force` is set. `beside` is a
  /// second sound, which begins with it.
  void Play(const std::string& names, const std::string& beside, bool force);
  /// Also what others have begun.
  void Stop();
  /// Notes that all sounds have been stopped.
  void Forget() { playing_.clear(); }

 private:
  std::map<std::string, int> turns_;  // how often each list was started
  std::string playing_;
};

}  // namespace Game::Common::Sound
