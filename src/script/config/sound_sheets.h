#pragma once

#include "script/config/sheet_row.h"

/// Sounds and timelines.
namespace Game::Config {

/// How one sound plays.
class ConfSoundInfo : public PBSEntitySheet {
 public:
  Column<int, "audio_type"> audio_type{this};                    // sound category
  Column<int, "audio_play_times"> audio_play_times{this};        // how many times the sound is played
  Column<float, "interval"> interval{this};                      // pause between two plays
  Column<float, "audio_delay"> audio_delay{this};                // delay before the sound starts
  Column<float, "fadein"> fadein{this};                          // fade-in time when the sound starts
  Column<float, "fadeout"> fadeout{this};                        // fade-out time before the sound's last play ends
  Column<float, "pause_fadein"> pause_fadein{this};              // fade-in time when the sound resumes after a pause
  Column<float, "pause_fadeout"> pause_fadeout{this};            // fade-out time when the sound is paused
  Column<float, "volume"> volume{this};                          // volume of the sound
  Column<float, "end_volume_percent"> end_volume_percent{this};  // volume at the end of the fade-out, as a percentage
  Column<std::string, "path"> path{this};
  Column<float, "breakfadeout"> breakfadeout{this};  // fade-out time when the sound is broken off
};

/// One interface sound.
class ConfAudio : public PBIEntitySheet {
 public:
  Column<std::string, "type"> type{this};
  Column<std::string, "audio_name"> audio_name{this};  // name of the ConfSoundInfo row played for this interface sound
};

/// One cinema timeline.
class ConfTimeline : public PBIEntitySheet {
 public:
  Column<std::string, "path"> path{this};  // asset path of the cinema timeline
};

}  // namespace Game::Config
