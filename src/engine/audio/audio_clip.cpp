#include "engine/audio/audio_clip.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace engine {
namespace {

constexpr float kLongest = 600;  // seconds: what a text may ask for

/// A tone that sounds along with a note: how much higher and how loud it is, and how many seconds it takes to fade to a
/// third. A ratio of 0 is noise.
struct Partial {
  float ratio, volume, fade;
};
constexpr Partial kWood[] = {{1, 0.7f, 0.035f}, {2.57f, 0.3f, 0.015f}, {4.95f, 0.12f, 0.008f}, {0, 0.15f, 0.003f}};
constexpr Partial kKnock[] = {{1, 0.8f, 0.06f}, {1.6f, 0.4f, 0.04f}, {2.9f, 0.15f, 0.015f}, {0, 0.25f, 0.008f}};
constexpr Partial kString[] = {{1, 0.6f, 0.5f},       {2, 0.35f, 0.3f},      {3, 0.2f, 0.2f},
                               {4.01f, 0.12f, 0.12f}, {5.02f, 0.07f, 0.08f}, {0, 0.06f, 0.004f}};
constexpr Partial kBowl[] = {{1, 0.6f, 0.6f}, {2.76f, 0.35f, 0.35f}, {5.4f, 0.15f, 0.15f}, {8.9f, 0.05f, 0.05f}};
constexpr Partial kReed[] = {{1, 0.6f, 60}, {3, 0.25f, 60}, {5, 0.1f, 60}, {7, 0.04f, 60}};
constexpr Partial kMatch[] = {{0, 0.5f, 0.12f}, {0, 0.5f, 0.02f}};
constexpr Partial kDrum[] = {{1, 0.9f, 0.12f}, {1.59f, 0.35f, 0.07f}, {2.14f, 0.2f, 0.05f}, {0, 0.2f, 0.01f}};
constexpr std::span<const Partial> kInstruments[] = {kWood, kKnock, kString, kBowl, kReed, kMatch, kDrum};

void Add(std::vector<float>& data, float frequency, const AudioClip::Note& note) {
  const auto moment = [&](float time) {
    return static_cast<std::size_t>(std::clamp(time, 0.0f, kLongest) * frequency);
  };
  const std::size_t first = moment(note.at);
  const bool held = note.instrument == AudioClip::Instrument::Reed;  // it sounds as long as somebody blows
  const float soft = held ? 0.04f : 0.001f, release = 0.05f;
  const float room = static_cast<float>(data.size()) / frequency - note.at - release;  // what rings on would be cut off
  const float seconds = std::min(note.seconds > 0 ? note.seconds : held ? 0.4f : kLongest, room);
  for (const Partial& partial : kInstruments[static_cast<std::size_t>(note.instrument)]) {
    const float end = std::min(seconds + release, partial.fade * 7);  // a thousandth is left
    const std::size_t last = std::min(data.size(), first + moment(end));
    if (note.pitch * partial.ratio > frequency / 2) continue;
    const float step = 6.2831853f * note.pitch * partial.ratio / frequency,
                decay = std::exp(-1 / (partial.fade * frequency));
    float volume = note.volume * partial.volume;
    std::uint32_t noise = 1;
    for (std::size_t i = first; i < last; ++i, volume *= decay) {
      const auto n = static_cast<float>(i - first);
      noise = noise * 1664525u + 1013904223u;
      const float wave = partial.ratio > 0 ? std::sin(std::fmod(step * n, 6.2831853f))
                                           : static_cast<float>(static_cast<std::int32_t>(noise)) / 2147483648.0f;
      const float time = n / frequency;
      data[i] +=
          wave * volume * std::min(time / soft, 1.0f) * std::clamp((seconds + release - time) / release, 0.0f, 1.0f);
    }
  }
}

}  // namespace

std::unique_ptr<AudioClip> AudioClip::Create(std::string name, int samples, int channels, int frequency) {
  auto clip = std::make_unique<AudioClip>();
  clip->name = std::move(name);
  clip->channels_ = std::max(channels, 1);
  clip->frequency_ = std::max(frequency, 1);
  clip->made_ = true;
  clip->data_.resize(static_cast<std::size_t>(std::max(samples, 0)) * static_cast<std::size_t>(clip->channels_));
  return clip;
}

void AudioClip::PlayNotes() const {
  if (std::exchange(made_, true)) return;
  const auto frequency = static_cast<float>(frequency_);
  data_.assign(static_cast<std::size_t>(std::clamp(seconds, 0.0f, kLongest) * frequency), 0);
  for (const Note& note : notes) Add(data_, frequency, note);
  for (float& sample : data_) sample = std::tanh(sample);  // loud places stay round
}

const std::vector<float>& AudioClip::data() const {
  PlayNotes();
  return data_;
}
int AudioClip::samples() const {
  return made_ ? static_cast<int>(data_.size()) / channels_
               : static_cast<int>(std::clamp(seconds, 0.0f, kLongest) * static_cast<float>(frequency_));
}
float AudioClip::length() const {
  return static_cast<float>(samples()) / static_cast<float>(frequency_);
}

bool AudioClip::SetData(const std::vector<float>& data, int firstSample) {
  PlayNotes();
  const std::size_t first = static_cast<std::size_t>(std::max(firstSample, 0)) * static_cast<std::size_t>(channels_);
  if (firstSample < 0 || first >= data_.size()) return false;
  std::copy_n(data.begin(), std::min(data.size(), data_.size() - first),
              data_.begin() + static_cast<std::ptrdiff_t>(first));
  return true;
}

}  // namespace engine
