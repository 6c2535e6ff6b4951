#pragma once

#include <functional>

#include "engine/scene/routine.h"
#include "messaging/audio/mirl_audio_data.h"
#include "messaging/records.h"

namespace com::zemo::mirl {

/// Fetches a voice message that was received. `done` gets it on a worker; it is not called when the message cannot be
/// had.
engine::Routine DownloadVoice(FileInfo file, std::function<void(MirlAudioData)> done);

}  // namespace com::zemo::mirl
