#include "engine/audio/microphone.h"

#include <SDL.h>

#include <algorithm>

#include "engine/audio/audio.h"

namespace engine {
namespace {

SDL_AudioDeviceID recorder = 0;
Ptr<AudioClip> target;
int position = 0;

bool HasAudio() {
  return Audio::available() && SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
}

}  // namespace

std::vector<std::string> Microphone::devices() {
  std::vector<std::string> names;
  for (int i = 0; HasAudio() && i < SDL_GetNumAudioDevices(1); ++i) names.emplace_back(SDL_GetAudioDeviceName(i, 1));
  return names;
}

std::unique_ptr<AudioClip> Microphone::Start(const std::string& device, int seconds, int frequency) {
  End();
  SDL_AudioSpec wanted{};
  wanted.freq = frequency;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 1;
  wanted.samples = 1024;
  if (HasAudio()) recorder = SDL_OpenAudioDevice(device.empty() ? nullptr : device.c_str(), 1, &wanted, nullptr, 0);
  if (!recorder) return nullptr;
  auto clip = AudioClip::Create("Microphone", std::clamp(seconds, 0, 3600) * frequency, 1, frequency);
  target = clip.get();
  position = 0;
  SDL_PauseAudioDevice(recorder, 0);
  return clip;
}

int Microphone::Position() {
  if (!recorder || !target) return position;
  std::vector<float> fresh(SDL_GetQueuedAudioSize(recorder) / sizeof(float));
  fresh.resize(SDL_DequeueAudio(recorder, fresh.data(), static_cast<Uint32>(fresh.size() * sizeof(float))) /
               sizeof(float));
  if (!fresh.empty()) target->SetData(fresh, position);
  return position = std::min(position + static_cast<int>(fresh.size()), target->samples());
}

void Microphone::End() {
  Position();
  if (recorder) SDL_CloseAudioDevice(std::exchange(recorder, 0));
  target = nullptr;
}

}  // namespace engine
