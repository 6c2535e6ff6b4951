#include "engine/audio/microphone.h"

#include <SDL.h>

#include <algorithm>

#include "engine/audio/audio.h"
#include "engine/clock.h"

namespace engine {
namespace {

constexpr const char* kStandIn = "Stand-in";

SDL_AudioDeviceID recorder = 0;
bool listens = false;  // to the stand-in
double since = 0;      // when that began, in seconds
Ptr<AudioClip> target;
int position = 0;

bool HasAudio() {
  return Audio::available() && SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
}

/// The sample of the stand-in's first channel that sounds at the target's `index`; silence behind its end.
float StandInSample(int index) {
  const AudioClip* const sound = Microphone::standIn.get();
  if (!sound || !target) return 0;
  const std::int64_t moment = std::int64_t{index} * sound->frequency() / target->frequency();
  return moment < sound->samples() ? sound->data()[static_cast<std::size_t>(moment * sound->channels())] : 0;
}

/// What the microphone has heard since it was last asked.
std::vector<float> Hear() {
  std::vector<float> fresh;
  if (recorder) {
    fresh.resize(SDL_GetQueuedAudioSize(recorder) / sizeof(float));
    fresh.resize(SDL_DequeueAudio(recorder, fresh.data(), static_cast<Uint32>(fresh.size() * sizeof(float))) /
                 sizeof(float));
  } else if (listens) {
    const double heard = (Clock::preciseRealTime() - since) * target->frequency();
    const int end = static_cast<int>(std::min(heard, static_cast<double>(target->samples())));
    for (int i = position; i < end; ++i) fresh.push_back(StandInSample(i));
  }
  return fresh;
}

}  // namespace

std::vector<std::string> Microphone::devices() {
  std::vector<std::string> names;
  for (int i = 0; HasAudio() && i < SDL_GetNumAudioDevices(1); ++i) names.emplace_back(SDL_GetAudioDeviceName(i, 1));
  if (names.empty() && standIn) names.emplace_back(kStandIn);
  return names;
}

std::unique_ptr<AudioClip> Microphone::Start(const std::string& device, int seconds, int frequency) {
  End();
  SDL_AudioSpec wanted{};
  wanted.freq = frequency;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 1;
  wanted.samples = 1024;
  if (HasAudio() && device != kStandIn)
    recorder = SDL_OpenAudioDevice(device.empty() ? nullptr : device.c_str(), 1, &wanted, nullptr, 0);
  listens = !recorder && standIn;
  if (!recorder && !listens) return nullptr;
  auto clip = AudioClip::Create("Microphone", std::clamp(seconds, 0, 3600) * frequency, 1, frequency);
  target = clip.get();
  position = 0;
  since = Clock::preciseRealTime();
  if (recorder) SDL_PauseAudioDevice(recorder, 0);
  return clip;
}

int Microphone::Position() {
  if (!target) return position;
  const std::vector<float> fresh = Hear();
  if (!fresh.empty()) target->SetData(fresh, position);
  return position = std::min(position + static_cast<int>(fresh.size()), target->samples());
}

void Microphone::End() {
  Position();
  if (recorder) SDL_CloseAudioDevice(std::exchange(recorder, 0));
  listens = false;
  target = nullptr;
}

}  // namespace engine
