/*
 * Moves named clips on in time and shows them on an object through a Mixer. StepAll takes the
 * players through Evaluate, which lets Decide choose, has ShowLayer advance and mix the states
 * layer by layer, and last starts the next queued name when nothing plays. Play and CrossFade show
 * nothing themselves; they set the weights, fades and current_ that the next Evaluate uses. A
 * state's time runs on without wrapping, and shownTime folds it into the clip.
 */
#include "engine/animation/animation.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/director.h"
#include "engine/scene/operations.h"

namespace engine {

bool AnimationState::Advance(float seconds, SceneObject& object) {
  constexpr double kFastest = 1e6, kMostRounds = 100;  // seconds of the clip in one frame; rounds of which events tell
  const double from = time, all = length();
  time += Within(static_cast<double>(seconds) * speed, -kFastest, kFastest);
  // Only Wrap::Once comes to an end here; ClampForever goes on counting, which keeps its state
  // playing on the last frame.
  const bool over = wrap == Wrap::Once && (speed < 0 ? time <= 0 : time >= all);
  // When time stands still or runs backwards no events are told, so Evaluate(0) is silent.
  if (!clip || time <= from) return over;
  for (const AnimationClip::Event& event : clip->events) {
    // Passed from its own time on, up to but without the new one; at the end also what lies there.
    double times = from <= event.time && (event.time < time || over);
    // Counts how often the event, repeated each period, lies from the old time up to the new one.
    // With a length of 2, an event at 0.5 and a step from 1.9 to 4.6 it is 3 - 1 = 2: at 2.5 and
    // 4.5.
    const auto passes = [&](double first, double period) {
      return std::ceil((time - first) / period) - std::ceil((from - first) / period);
    };
    if (wrap == Wrap::Loop && all > 0) times = passes(event.time, all);
    if (wrap == Wrap::PingPong && all > 0) {
      const bool isAtAnEnd = event.time <= 0 || event.time >= all;  // where it turns
      // Forth and back take 2 * all. An event at 0.5 in a clip of length 2 is met at 0.5 and, on
      // the way back, at 3.5, which is -0.5 plus the period of 4.
      times = passes(event.time, 2 * all) + (isAtAnEnd ? 0 : passes(-event.time, 2 * all));
    }
    for (times = std::min(times, kMostRounds); times > 0; --times) {
      const std::string& name = event.operation;
      Systems::Tell<ClipListener>(object, [name](ClipListener& to) { to.OnClipEvent(name); });
      Systems::Later(object, [&object, name, number = core::ToValue(event.number)] {
        Operations::Send(object, name, {&number, 1});
      });
    }
  }
  return over;
}

float AnimationState::shownTime() const {
  const double all = length();
  if (wrap == Wrap::Once || wrap == Wrap::ClampForever || all <= 0) {
    return static_cast<float>(Within(time, 0, std::max(all, 0.0)));
  }
  // With a length of 2 and a time of 3.5, rounds is 1 and rest 1.5: a loop shows 1.5, while
  // PingPong runs back and shows 0.5. Because of floor, times below 0 fold in the same way.
  const double rounds = std::floor(time / all), rest = time - rounds * all;
  return static_cast<float>(wrap == Wrap::PingPong && std::fmod(rounds, 2.0) != 0 ? all - rest : rest);
}

void AnimationState::Bind(Mixer& mixer, const SceneObject& object) {
  // Curves are bound again only when the clip has changed. ShowLayer stops and passes over states
  // without a clip before it comes here, so a clip is there to bind.
  if (bound_ == clip) return;
  bound_ = clip;
  channels_ = mixer.Bind(*clip, object);
  for (Part& part : parts_) {
    if (part.clip) part.channels = mixer.Bind(*part.clip, object);
  }
}

void AnimationState::AddTo(Mixer& mixer) const {
  const float weight = std::min(weight_, 1.0f);
  if (weight <= 0) return;
  if (parts_.empty()) return mixer.Add(channels_, shownTime(), weight);
  // The parts share one progress, not one time: at a share of 0.5 a clip of 1 second shows 0.5 and
  // one of 2 seconds shows 1, so their cycles stay in step.
  const float share = length() > 0 ? shownTime() / length() : 0;
  for (const Part& part : parts_) {
    if (part.clip) mixer.Add(part.channels, share * part.clip->length, weight * part.weight);
  }
}

void ClipPlayer::StepAll() {
  for (ClipPlayer* player : all()) {
    const bool isSimulated = player->simulateTimeScale > 0;
    const float seconds = isSimulated || player->unscaled ? Clock::unscaledDelta() : Clock::delta();
    player->Evaluate(isSimulated ? seconds * player->simulateTimeScale : seconds);
  }
  Director::StepTimelines();
}

void ClipPlayer::OnCreate() {
  for (const Ptr<AnimationClip>& clip : clips) {
    if (clip) Add(*clip);
  }
}
void ClipPlayer::OnStart() {
  if (playAutomatically && !isPlaying()) Play();
}

AnimationState& ClipPlayer::AddState(std::string name, AnimationClip* clip, int layer) {
  AnimationState& state = *states_.emplace_back(std::make_unique<AnimationState>());
  state.name = std::move(name);
  state.clip = clip;
  // Clips to be played once take the player's own ending: Once for Animation, ClampForever for
  // Animator.
  if (clip) state.wrap = clip->wrap == Wrap::Once ? atEnd_ : clip->wrap;
  state.layer = layer;
  return state;
}
bool ClipPlayer::Add(AnimationClip& clip, std::string name) {
  if (name.empty()) name = clip.name;
  if (Find(name)) return false;
  AddState(std::move(name), &clip, 0);
  return true;
}
bool ClipPlayer::Remove(std::string_view name) {
  return std::erase_if(states_, [&](const auto& state) { return state->name == name; }) > 0;
}
bool ClipPlayer::Remove(const AnimationClip& clip) {
  return std::erase_if(states_, [&](const auto& state) { return state->clip.get() == &clip; }) > 0;
}
AnimationState* ClipPlayer::Find(std::string_view name) const {
  const auto found = std::ranges::find_if(states_, [&](const auto& state) { return state->name == name; });
  return found == states_.end() ? nullptr : found->get();
}
void ClipPlayer::SetDefaultClip(AnimationClip& clip) {
  const auto has = [&](const auto& state) { return state->clip.get() == &clip; };
  if (std::ranges::none_of(states_, has)) AddState(clip.name, &clip, 0);
  const auto found = std::ranges::find_if(states_, has);
  std::rotate(states_.begin(), found, found + 1);
}

AnimationState* ClipPlayer::current(int layer) const {
  const auto at = static_cast<std::size_t>(layer);
  return at < current_.size() ? current_[at].get() : nullptr;
}

void ClipPlayer::Play(std::string_view name, PlayMode mode) {
  AnimationState* const next = name.empty() && !states_.empty() ? states_.front().get() : Find(name);
  if (!next) return;
  for (const auto& state : states_) {
    if (mode == PlayMode::StopAll && state.get() != next) state->Stop();
  }
  CrossFade(*next, 0);
}
void ClipPlayer::CrossFade(std::string_view name, float seconds) {
  if (AnimationState* const next = Find(name)) CrossFade(*next, seconds);
}
void ClipPlayer::CrossFade(AnimationState& next, float seconds) {
  const auto shares = [&](const auto& state) { return state->layer == next.layer; };
  // With nothing playing in the layer there is nothing to fade from, so the state comes in at full
  // weight at once.
  const bool cut = seconds <= 0 ||
                   std::ranges::none_of(states_, [&](const auto& state) { return shares(state) && state->playing_; });
  for (const auto& state : states_) {
    if (state.get() == &next || !shares(state)) continue;
    if (cut || state->weight_ <= 0) state->Stop();
    // Fades start from the present weight, so one that is interrupted doesn't jump: 0.5 over 0.25
    // seconds gives -2 per second.
    state->fade_ = cut ? 0 : -state->weight_ / seconds;
  }
  if (!next.playing_) next.weight_ = 0;
  if (cut) next.weight_ = 1;
  next.fade_ = cut ? 0 : (1 - next.weight_) / seconds;
  next.playing_ = true;
  const auto at = static_cast<std::size_t>(std::max(next.layer, 0));
  if (current_.size() <= at) current_.resize(at + 1);
  current_[at] = &next;
}

void ClipPlayer::Stop() {
  for (const auto& state : states_) state->Stop();
  queue_.clear();
}
void ClipPlayer::Stop(std::string_view name) {
  if (AnimationState* const state = Find(name)) state->Stop();
}
void ClipPlayer::Rewind(std::string_view name) {
  for (const auto& state : states_) {
    if (name.empty() || state->name == name) state->time = 0;
  }
}
bool ClipPlayer::isPlaying() const {
  return std::ranges::any_of(states_, [](const auto& state) { return state->playing_; });
}
bool ClipPlayer::IsPlaying(std::string_view name) const {
  const AnimationState* const state = Find(name);
  return state && state->playing_;
}

void ClipPlayer::Evaluate(float seconds) {
  Decide();
  for (std::size_t layer = 0; layer < current_.size(); ++layer) ShowLayer(static_cast<int>(layer), seconds);
  // A queued name waits until no layer plays. It leaves the queue before Play, so an unknown name
  // is dropped rather than tried again.
  if (queue_.empty() || isPlaying()) return;
  const std::string next = std::move(queue_.front());
  queue_.erase(queue_.begin());
  Play(next);
}

void ClipPlayer::ShowLayer(int layer, float seconds) {
  AnimationState* only = nullptr;
  int count = 0;
  for (const auto& state : states_) {
    if (state->layer != layer) continue;
    if (!state->clip) state->Stop();
    if (!state->playing_) continue;
    state->over_ = state->Advance(seconds * speed, object());
    state->weight_ += state->fade_ * seconds;
    if (state->weight_ >= 1 && state->fade_ > 0) state->weight_ = 1, state->fade_ = 0;
    if (state->weight_ <= 0 && state->fade_ < 0) state->over_ = true;
    state->Bind(mixer_, object());
    only = state.get();
    ++count;
  }
  if (count == 0) return;
  const float weight = WeightOf(layer);
  if (count == 1 && only->weight_ >= 1 && only->parts_.empty() && weight >= 1) {
    mixer_.Show(only->channels_, only->shownTime());
    if (only->over_) only->Stop();
    return;
  }
  for (const auto& state : states_) {
    if (state->layer == layer && state->playing_) state->AddTo(mixer_);
  }
  mixer_.Apply(weight);
  // Stopping comes after Apply because AddTo is only called for playing states: one stopped
  // earlier would be left out of its last step.
  for (const auto& state : states_) {
    if (state->layer == layer && state->over_) state->Stop();
  }
}

}  // namespace engine
