#include "engine/animation/animation.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool AnimationState::Advance(float seconds, SceneObject& object) {
  const float from = time, all = length();
  time += seconds * speed;
  const bool over = wrap == Wrap::Once && (speed < 0 ? time <= 0 : time >= all);
  if (!clip || time <= from) return over;
  for (const AnimationClip::Event& event : clip->events) {
    // Passed from its own time on, up to but without the new one; at the end also what lies there.
    float times = from <= event.time && (event.time < time || over);
    if (wrap == Wrap::Loop && all > 0) {
      times = std::ceil((time - event.time) / all) - std::ceil((from - event.time) / all);
    }
    for (; times > 0; --times) {
      Systems::Tell<ClipListener>(object, [name = event.operation](ClipListener& to) { to.OnClipEvent(name); });
    }
  }
  return over;
}

float AnimationState::shownTime() const {
  const float all = length();
  if (wrap == Wrap::Once || wrap == Wrap::ClampForever || all <= 0) return std::clamp(time, 0.0f, std::max(all, 0.0f));
  const float rounds = std::floor(time / all), rest = time - rounds * all;
  return wrap == Wrap::PingPong && std::fmod(rounds, 2.0f) != 0 ? all - rest : rest;
}

void ClipPlayer::StepAll() {
  for (ClipPlayer* player : all()) player->Evaluate(player->unscaled ? Clock::unscaledDelta() : Clock::delta());
}

void ClipPlayer::OnCreate() {
  for (const Ptr<AnimationClip>& clip : clips) {
    if (clip) Add(*clip);
  }
}
void ClipPlayer::OnStart() {
  if (playAutomatically && !isPlaying()) Play();
}

bool ClipPlayer::Add(AnimationClip& clip, std::string name) {
  if (name.empty()) name = clip.name;
  if (Find(name)) return false;
  AnimationState& state = *states_.emplace_back(std::make_unique<AnimationState>());
  state.name = std::move(name);
  state.clip = &clip;
  state.wrap = clip.wrap == Wrap::Once ? atEnd_ : clip.wrap;
  return true;
}
bool ClipPlayer::Remove(std::string_view name) {
  return std::erase_if(states_, [&](const auto& state) { return state->name == name; }) > 0;
}
AnimationState* ClipPlayer::Find(std::string_view name) const {
  const auto found =
      std::find_if(states_.begin(), states_.end(), [&](const auto& state) { return state->name == name; });
  return found == states_.end() ? nullptr : found->get();
}

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
  AnimationState* const next = name.empty() && !states_.empty() ? states_.front().get() : Find(name);
  if (!next) return;
  const bool cut = seconds <= 0 || !isPlaying();
  for (const auto& state : states_) {
    if (state.get() == next) continue;
    if (cut) state->Stop();
    state->fade_ = cut ? 0 : -state->weight_ / seconds;
  }
  if (!next->playing_) next->weight_ = 0;
  if (cut) next->weight_ = 1;
  next->fade_ = cut ? 0 : (1 - next->weight_) / seconds;
  next->playing_ = true;
  current_ = next;
}

void ClipPlayer::Stop() {
  for (const auto& state : states_) state->Stop();
  queue_.clear();
}
bool ClipPlayer::isPlaying() const {
  return std::any_of(states_.begin(), states_.end(), [](const auto& state) { return state->playing_; });
}
bool ClipPlayer::IsPlaying(std::string_view name) const {
  const AnimationState* const state = Find(name);
  return state && state->playing_;
}

void ClipPlayer::Evaluate(float seconds) {
  for (const auto& state : states_) {
    if (!state->clip) state->Stop();
    if (!state->playing_) continue;
    state->over_ = state->Advance(seconds * speed, object());
    state->weight_ += state->fade_ * seconds;
    if (state->weight_ >= 1) state->fade_ = 0;
    if (state->weight_ <= 0 && state->fade_ < 0) state->over_ = true;
    if (!std::exchange(state->bound_, true)) state->channels_ = mixer_.Bind(*state->clip, object());
    if (state->weight_ > 0) mixer_.Add(state->channels_, state->shownTime(), std::min(state->weight_, 1.0f));
  }
  mixer_.Apply();
  for (const auto& state : states_) {
    if (state->over_) state->Stop();
  }
  if (queue_.empty() || isPlaying()) return;
  const std::string next = std::move(queue_.front());
  queue_.erase(queue_.begin());
  Play(next);
}

}  // namespace engine
