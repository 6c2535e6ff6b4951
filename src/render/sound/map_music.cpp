/*
 * Picks the music to play next and swaps it for the present one through SoundManager. The
 * remembered name decides whether a request changes anything.
 */
#include "render/sound/map_music.h"

#include <sstream>

#include "render/sound/sound_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::Common::Sound {

void MapMusic::Play(const script::Row<Config::ConfScene>& map, bool force) {
  if (map) Play(map->music(), map->music1(), force);
}

void MapMusic::Play(const std::string& names, const std::string& beside, bool force) {
  if (names.empty()) return;
  std::vector<std::string> all;
  std::istringstream list(names);
  for (std::string name; std::getline(list, name, ',');) all.push_back(name);
  // The list "a,b" gives a, b, a on successive calls. The count also rises when the call then
  // returns because that piece already plays.
  const std::size_t turn = all.size() > 1 ? static_cast<std::size_t>(turns_[names]++) % all.size() : 0;
  const std::string next = all[turn];
  if (!force && next == playing_) return;
  auto& sounds = SoundManager::GetInstance();
  if (!playing_.empty()) sounds.StopSound(playing_);
  playing_ = next;
  sounds.PlaySound(next);
  if (!beside.empty()) sounds.PlaySound(beside);
}

// Without a manager there is nothing to stop.
void MapMusic::Stop() {
  if (auto* const sounds = SoundManager::Find()) sounds->StopAllSoundByType(ECustomSoundType::BackgroundMusic);
}

}  // namespace Game::Common::Sound
