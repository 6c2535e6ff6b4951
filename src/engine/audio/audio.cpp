/*
 * Mixes the playing sources into stereo samples for the real time a frame took, and queues them
 * for the device. StepAll lets the sources add themselves, moves their times on, adds the fading
 * ends of stopped ones and hands the sum to Audio::Play, which limits it and watches how much is
 * waiting. Handlers of finished sources are called last, when the list of sources is no longer
 * walked, since they may change it.
 */
#include "engine/audio/audio.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>

#include "engine/clock.h"

namespace engine {
namespace {

constexpr unsigned kBytesASecond = Audio::kFrequency * 2 * sizeof(float);
constexpr unsigned kLead = kBytesASecond / 12;  // played before the next frame has to be there
constexpr unsigned kMost = kBytesASecond / 4;   // more than that would be heard too late

/// Takes everything back for a moment when too much sounds at once: cut off at full scale, it would crackle.
void Limit(std::vector<float>& stereo) {
  constexpr float kRecovery = 4.0f / Audio::kFrequency;  // of the full volume, a moment
  static float share = 1;
  float loudest = 1;
  for (const float sample : stereo) loudest = std::max(loudest, std::abs(sample));
  const std::size_t moments = stereo.size() / 2;
  const float before = share;
  // Goes down at once but recovers slowly: a peak of 2 halves the volume, and from there the way
  // back to full takes an eighth of a second.
  share = std::min(1 / loudest, before + kRecovery * static_cast<float>(moments));
  // Down within a millisecond, up over the whole block. Peaks during the short way down are left
  // to the clamp below.
  const std::size_t way = share < before ? std::min<std::size_t>(moments, Audio::kFrequency / 1000) : moments;
  for (std::size_t i = 0; i < stereo.size(); ++i) {
    const float passed = i / 2 < way ? static_cast<float>(i / 2) / static_cast<float>(way) : 1;
    stereo[i] = std::clamp(stereo[i] * Lerp(before, share, passed), -1.0f, 1.0f);
  }
}

}  // namespace

float AudioGroup::factor() const {
  float factor = 1;
  const AudioGroup* group = this;
  // The limit on depth ends the walk when groups are parents of each other in a circle. Two groups
  // at -20 decibels give 0.1 * 0.1 = 0.01.
  for (int depth = 0; group && depth < 16; ++depth, group = group->parent.get()) {
    factor *= group->decibels <= -80 ? 0 : std::pow(10.0f, group->decibels / 20);
  }
  return factor;
}

void AudioSource::OnEnable() {
  Moved::OnEnable();
  if (started() && playOnStart) Play();  // it was away
}
void AudioSource::OnDisable() {
  Moved::OnDisable();
  Stop();
}
void AudioSource::Play() {
  // Leaves time_ alone: a source that is already playing goes on from where it is, and Stop is
  // what takes it back to 0.
  playing_ = clip && activeAndEnabled();
}
void AudioSource::Stop() {
  if (playing_ && time_ > 0 && clip && Audio::heard()) {  // broken off in the middle, it would click
    constexpr std::size_t kMoments = Audio::kFrequency / 100;
    std::vector<float> rest(kMoments * 2);
    // Has to come before the state is reset below, as it reads the time and loudness the sound was
    // broken off at.
    AddTo(rest);
    Audio::endings_.resize(std::max(Audio::endings_.size(), rest.size()));
    for (std::size_t i = 0; i < rest.size(); ++i) {
      // Fades the next hundredth of a second to nothing. It is added to what is there, so several
      // sources stopped together fade together.
      Audio::endings_[i] += rest[i] * (1 - static_cast<float>(i / 2) / kMoments);
    }
  }
  playing_ = paused_ = false;
  time_ = 0;
  // Without this the next Play would glide from the old loudness instead of starting at its own.
  loudness_.reset();
}

float AudioSource::Loudness() const {
  if (mute) return 0;
  float loudness = std::clamp(volume, 0.0f, 1.0f) * (group ? group->factor() : 1);
  if (spatial > 0 && !AudioListener::all().empty()) {
    const float distance = Distance(transform().position(), AudioListener::all().front()->transform().position());
    // Kept above 0 for the division. From 5 to 25, a distance of 10 leaves (25 - 10) / 20 = 0.75,
    // and with spatial at 0.5 it is 0.875.
    const float range = std::max(maxDistance - minDistance, 1e-3f);
    loudness *= Lerp(1, Clamp01((maxDistance - distance) / range), spatial);
  }
  return loudness;
}

void AudioSource::AddTo(std::vector<float>& stereo) {
  const float wanted = Loudness(), loudness = wanted > 0 ? wanted : 0;  // a NaN would spread to all that is heard
  // The loudness of the block before, from which this one glides to the new, as a jump would
  // click. The first block has none and starts at its own.
  const float before = std::exchange(loudness_, loudness).value_or(loudness);
  const std::vector<float>& data = clip->data();
  const auto channels = static_cast<std::size_t>(clip->channels()), length = data.size() / channels;
  if ((loudness == 0 && before == 0) || length == 0) return;
  double at = time_ * clip->frequency();
  // In samples of the clip for one of the output: a clip of half the frequency at pitch 1 moves by
  // 0.5, so every second value is blended from two neighbours.
  const double step = static_cast<double>(pitch) * clip->frequency() / Audio::kFrequency;
  for (std::size_t i = 0; i + 1 < stereo.size(); i += 2, at += step) {
    if (loop) at = std::fmod(at, static_cast<double>(length));
    // Put this way round, a NaN leaves here too, before it is made an index.
    if (!(at >= 0 && at < static_cast<double>(length))) return;
    // After the last sample comes the first when looping, so the seam is smooth; otherwise the
    // last stands for its own neighbour.
    const auto now = static_cast<std::size_t>(at), next = now + 1 < length ? now + 1 : loop ? 0 : now;
    const float part = static_cast<float>(at - static_cast<double>(now));
    const float share = Lerp(before, loudness, static_cast<float>(i) / static_cast<float>(stereo.size()));
    for (std::size_t side = 0; side < 2; ++side) {
      // A clip with one channel goes to both sides; of more than two, only the first two are
      // heard.
      const std::size_t channel = std::min(side, channels - 1);
      const float a = data[now * channels + channel], b = data[next * channels + channel];
      stereo[i + side] += (a + (b - a) * part) * share;
    }
  }
}

bool AudioSource::isDrowned() const {
  return std::ranges::any_of(all(), [this](const AudioSource* other) {
    const bool isSame = other != this && other->playing_ && other->clip == clip && other->time_ == time_;
    if (!isSame || other->pitch != pitch) return false;
    const float own = Loudness(), its = other->Loudness();
    // Of equally loud ones the lowest address wins, so that exactly one is left; otherwise they
    // would silence each other.
    return its > own || (its == own && other < this);
  });
}

bool AudioSource::Advance(double seconds) {
  const double length = clip->length();
  time_ += seconds * pitch;
  if (time_ >= 0 && time_ < length) return false;
  if (!loop || length <= 0 || !std::isfinite(time_)) return true;
  time_ = std::fmod(time_, length);
  // Playing backwards leaves a negative remainder: -0.5 in a clip of 2 seconds becomes 1.5.
  if (time_ < 0) time_ += length;
  return false;
}

void AudioSource::StepAll() {
  static double rest = 0;  // of a sample
  static std::vector<float> stereo;
  // Only whole samples are mixed and the rest is carried over: 735.6 gives 735, and the next 735.6
  // makes 736.2 and gives 736.
  const double samples = double{Clock::unscaledDelta()} * Audio::kFrequency + rest, whole = std::floor(samples);
  rest = samples - whole;
  const double seconds = whole / Audio::kFrequency;  // or each frame would begin a part of a sample aside, which rasps
  const bool heard = Audio::heard();
  // Unheard, the block stays empty, yet the times below move on and sources still finish.
  stereo.assign(heard ? static_cast<std::size_t>(whole) * 2 : 0, 0);
  std::vector<Ptr<AudioSource>> ended;
  for (AudioSource* source : all()) {
    // AddTo and Advance read the clip without asking, so a source that has lost it must not go on
    // playing.
    if (!source->clip) source->Stop();
    if (source->playing_ && heard && !source->isDrowned()) source->AddTo(stereo);
  }
  // A loop of its own, because isDrowned compares times: moved on in the first loop, a source
  // would no longer match its twin further down the list.
  for (AudioSource* source : all()) {
    if (source->playing_ && source->Advance(seconds)) ended.emplace_back(source);
  }
  // A short frame takes only part of the endings; the remainder stays for the next block.
  const std::size_t now = std::min(stereo.size(), Audio::endings_.size());
  for (std::size_t i = 0; i < now; ++i) stereo[i] += Audio::endings_[i];
  Audio::endings_.erase(Audio::endings_.begin(), Audio::endings_.begin() + static_cast<std::ptrdiff_t>(now));
  if (heard) Audio::Play(stereo);
  for (const Ptr<AudioSource>& source : ended) {
    if (!source) continue;  // an earlier handler has destroyed it
    source->Stop();
    source->finished();
  }
}

bool Audio::available() {  // asking the library would print what it misses
  std::error_code ignored;
  const char* const session = std::getenv("XDG_RUNTIME_DIR");
  return std::getenv("SDL_AUDIODRIVER") || std::getenv("PULSE_SERVER") ||
         std::filesystem::exists("/dev/snd/timer", ignored) ||
         (session && std::filesystem::exists(std::string(session) + "/pulse/native", ignored));
}

bool Audio::Open() {
  if (device_) return true;
  if (!available() || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  SDL_AudioSpec wanted{};
  wanted.freq = kFrequency;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  // SDL opens a device paused; until this, what is queued would not sound.
  if (device_) SDL_PauseAudioDevice(device_, 0);
  return device_ != 0;
}

void Audio::Play(std::vector<float>& stereo) {
  Limit(stereo);
  if (tap) tap(stereo);
  if (!device_) return;
  static std::vector<float> skipped;  // how it would have gone on where something is left out
  const std::size_t moments = std::min<std::size_t>(stereo.size(), kFrequency / 100 * 2);
  const unsigned waiting = SDL_GetQueuedAudioSize(device_);
  if (waiting > kMost) {
    // Only the first block left out is remembered, since its beginning is what would have followed
    // the sound already queued.
    if (skipped.empty()) skipped.assign(stereo.begin(), stereo.begin() + static_cast<std::ptrdiff_t>(moments));
    return;
  }
  if (waiting == 0) {  // a late frame: begin again with the usual lead
    static const std::vector<float> silence(kLead / sizeof(float));
    SDL_QueueAudio(device_, silence.data(), kLead);
    // What was queued last is silence, so the block rises from 0.
    skipped.assign(moments, 0);
  }
  // With nothing skipped the way is 0 and the block goes out as it is.
  const std::size_t way = std::min(skipped.size(), moments);  // one goes over into the other, or it would click
  for (std::size_t i = 0; i < way; ++i) {
    stereo[i] = Lerp(skipped[i], stereo[i], static_cast<float>(i) / static_cast<float>(way));
  }
  skipped.clear();
  SDL_QueueAudio(device_, stereo.data(), static_cast<unsigned>(stereo.size() * sizeof(float)));
}

}  // namespace engine
