/*
 * Lists the row classes that say which sounds exist and how they play.
 */
#include "script/config/sound_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> SoundSheets() {
  return TypesOf<ConfAudio, ConfSoundInfo>();
}

}  // namespace Game::Config
