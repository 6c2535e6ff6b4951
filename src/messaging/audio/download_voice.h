#pragma once

#include <functional>
#include <optional>

#include "engine/scene/routine.h"
#include "messaging/audio/mirl_audio_data.h"
#include "messaging/records.h"

namespace com::zemo::mirl {

/// Fetches a voice message that was received. `done` gets it on a worker, or nothing when it cannot be had.
engine::Routine DownloadVoice(FileInfo file, std::function<void(std::optional<MirlAudioData>)> done);

}  // namespace com::zemo::mirl
