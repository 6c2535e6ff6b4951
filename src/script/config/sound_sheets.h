#pragma once

#include "script/config/sheet_row.h"

/// Sounds.
namespace Game::Config {

/// How a sound plays. The id is its name; times are in seconds; a fade of 0 or less is none.
class ConfSoundInfo : public PBSEntitySheet {
 public:
  Column<int, "audio_type"> audio_type{this};              // AudioMixGroupType
  Column<int, "audio_play_times"> audio_play_times{this};  // -1: without end
  Column<float, "interval"> interval{this};                // between two plays
  Column<float, "audio_delay"> audio_delay{this};
  Column<float, "fadein"> fadein{this};
  Column<float, "fadeout"> fadeout{this};
  Column<float, "pause_fadein"> pause_fadein{this};  // when it goes on after a pause
  Column<float, "pause_fadeout"> pause_fadeout{this};
  Column<float, "volume"> volume{this};
  Column<float, "end_volume_percent"> end_volume_percent{this};  // where fadeout ends
  Column<std::string, "path"> path{this};                        // folder of the asset; may be empty
  Column<float, "breakfadeout"> breakfadeout{this};              // when it is stopped
};

/// A sound of the interface.
class ConfAudio : public PBIEntitySheet {
 public:
  Column<std::string, "type"> type{this};
  Column<std::string, "audio_name"> audio_name{this};  // a ConfSoundInfo id; may be empty
};

}  // namespace Game::Config
