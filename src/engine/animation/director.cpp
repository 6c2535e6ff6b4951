/*
 * Plays timelines: each step moves a director's time on, works out which tracks are on, and lets
 * the mixer write their clips together. Play and Pause only flip a flag and tell their listeners,
 * while Stop also goes back to 0 and ends the tracks that are on. Tracks are tied to scene objects
 * by Bind, again whenever the timeline is another one. Changes of activity, calls to actions and
 * the stop at the end are put off through Systems::Later.
 */
#include "engine/animation/director.h"

#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/clock.h"

namespace engine {
namespace {

/// Once the step is over.
void SetActive(SceneObject& object, bool active) {
  if (object.activeSelf() != active) Systems::Later(object, [&object, active] { object.SetActive(active); });
}

}  // namespace

void Director::StepAll() {
  ClipPlayer::StepAll();
}
void Director::StepTimelines() {
  const std::vector<Director*> directors = all();  // what they show may disable others
  for (Director* const director : directors) {
    if (director->isPlaying_) director->Step(director->unscaled ? Clock::unscaledDelta() : Clock::delta());
  }
}

void Director::Play() {
  if (std::exchange(isPlaying_, true)) return;
  played(*this);
}
void Director::Pause() {
  if (std::exchange(isPlaying_, false)) paused(*this);
}
void Director::Stop() {
  // A director paused at 2 seconds still reports a stop; one that already stands at 0 and does not
  // play does not.
  const bool wasUnderWay = std::exchange(isPlaying_, false) || time > 0;
  time = 0;
  SwitchAllOff();
  if (wasUnderWay) stopped(*this);
}

void Director::Bind() {
  // Must come before bound_ changes, since Switch looks up the old tracks there.
  SwitchAllOff();
  bound_ = timeline;
  shown_.clear();
  mixer_ = {};
  for (std::size_t i = 0; i < timeline->tracks.size(); ++i) {
    const Timeline::Track& track = timeline->tracks[i];
    Transform* const found = track.object.empty() ? &transform() : transform().Find(track.object);
    if (!found) continue;
    shown_.push_back({i, &found->object(), track.clip ? mixer_.Bind(*track.clip, found->object()) : Mixer::Channels()});
  }
}

void Director::Step(float seconds) {
  time += seconds;
  if (!timeline || time >= timeline->length) {
    return Systems::Later(*this, [this] { Stop(); });  // handlers may do what they like
  }
  if (!(bound_ == timeline)) Bind();
  for (Shown& shown : shown_) {
    if (shown.object && shown.track < timeline->tracks.size()) Show(shown);
  }
  mixer_.Apply();
}

void Director::Show(Shown& shown) {
  const Timeline::Track& track = timeline->tracks[shown.track];
  const float end = track.end > 0 ? track.end : timeline->length;
  const bool isOn = !track.muted && time >= track.begin && time < end;
  // Asked for at each step, not just in Switch: isOn begins as false, so a track that starts later
  // would otherwise never hide its object.
  if (track.activates) SetActive(*shown.object, isOn);
  // Past its own length, a clip stays at its last values until the track ends.
  if (isOn && track.clip) mixer_.Add(shown.channels, std::min(time - track.begin, track.clip->length), 1);
  if (shown.isOn != isOn) Switch(shown, isOn);
}

void Director::Switch(Shown& shown, bool isOn) {
  shown.isOn = isOn;
  const Timeline::Track& track = bound_->tracks[shown.track];
  if (track.sound && shown.object) {
    auto& source = shown.object->GetOrAdd<AudioSource>();
    source.clip = track.sound;
    isOn ? source.Play() : source.Stop();
  }
  if (track.activates && shown.object) SetActive(*shown.object, isOn);
  if (!track.action) return;
  // With begin 0.3, no end and a length of 4, the action hears 3.7.
  const float seconds = (track.end > 0 ? track.end : bound_->length) - track.begin;
  Systems::Later(*track.action,
                 [action = track.action.get(), isOn, seconds] { isOn ? action->OnBegin(seconds) : action->OnEnd(); });
}

void Director::SwitchAllOff() {
  for (Shown& shown : shown_) {
    if (shown.isOn && bound_ && shown.track < bound_->tracks.size()) Switch(shown, false);
  }
}

}  // namespace engine
