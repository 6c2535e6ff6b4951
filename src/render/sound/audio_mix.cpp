/*
 * Finds the mixer group for a type of sound. Init pairs the list `group` with kOrder by position,
 * so both must keep the same order, and lookups then read the finished map.
 */
#include "render/sound/audio_mix.h"

#include <array>

#include "common/log/game_debug_log.h"

namespace Game::Common::Sound {
namespace {

using Type = AudioMixGroupType;
constexpr std::array kOrder{Type::Master, Type::Bgm, Type::Dialog, Type::Hurt,      Type::Normal,
                            Type::Skill,  Type::UI,  Type::Voice,  Type::AmbientIn, Type::AmbientOut};

}  // namespace

void AudioMix::Init() {
  // A list of another length is refused whole, and lookups give null.
  if (group.size() != kOrder.size()) return GameDebugLog::LogError("AudioMix init error");
  for (std::size_t i = 0; i < kOrder.size(); ++i) groups_[kOrder[i]] = group[i];
}

engine::AudioGroup* AudioMix::GetAudioMixGroupType(AudioMixGroupType type) const {
  const auto found = groups_.find(type);
  return found == groups_.end() ? nullptr : found->second.get();
}

}  // namespace Game::Common::Sound
