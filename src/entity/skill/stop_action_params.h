#pragma once

namespace Game::Logic::Skill {

/// What the end of a skill's action cuts short. By default everything that plays may play on.
struct StopActionParams {
  bool stopEffect = false;
  bool stopAudio = false;
  bool clear = false;  // also ends effects that are left from earlier starts
};

}  // namespace Game::Logic::Skill
