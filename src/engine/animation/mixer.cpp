/*
 * Writes the values of clips to numbers and rotations in the scene. Bind looks up what each track
 * moves and gives clips that move the same thing one shared target. Add then sums weighted values
 * in the targets, and Apply divides, writes and clears them for the next round. Show writes a
 * single clip directly and leaves the sums alone. Channels hold indices into the targets of the
 * mixer that bound them, so they are of use only with that one.
 */
#include "engine/animation/mixer.h"

#include <utility>

namespace engine {
namespace {

struct Place {
  Object* owner = nullptr;
  float* number = nullptr;
  int axis = -1;  // of a rotation
  Animated* animated = nullptr;
};

// Splits "FloatText.m_fAlpha" at its first dot and looks for a component type called FloatText;
// the first that fits wins. A result with neither a number nor an axis means that nothing was
// found, and Bind skips the track.
Place FindPlace(const SceneObject& object, std::string_view value) {
  Transform& transform = const_cast<Transform&>(object.transform());
  const std::size_t dot = value.find('.');
  if (dot == value.npos) return {};
  const std::string_view whole = value.substr(0, dot), part = value.substr(dot + 1);
  if (whole == "position") return {&transform, FindNumber(transform.localPosition, part)};
  if (whole == "scale") return {&transform, FindNumber(transform.localScale, part)};
  if (whole == "rotation") return {&transform, nullptr, part == "x" ? 0 : part == "y" ? 1 : part == "z" ? 2 : -1};
  for (const auto& component : object.components()) {
    if (component->type().name != whole) continue;
    return {component.get(), FindNumber(component->type().fields(*component), component.get(), part), -1,
            dynamic_cast<Animated*>(component.get())};
  }
  return {};
}

}  // namespace

class Mixer::Notice {
 public:
  ~Notice() { Next(nullptr); }
  void Next(Animated* animated) {
    if (animated == last_) return;
    // The new owner is stored before the old one is told. The destructor passes null, so the last
    // owner hears of its change too.
    if (Animated* const told = std::exchange(last_, animated)) told->OnAnimated();
  }

 private:
  Animated* last_ = nullptr;
};

Mixer::Channels Mixer::Bind(const AnimationClip& clip, const SceneObject& object) {
  Channels channels;
  for (const AnimationClip::Track& track : clip.curves) {
    const Transform* const at = track.object.empty() ? &object.transform() : object.transform().Find(track.object);
    const Place place = at ? FindPlace(at->object(), track.value) : Place();
    if (!place.number && place.axis < 0) continue;
    Quaternion* const rotation = place.number ? nullptr : &static_cast<Transform*>(place.owner)->localRotation;
    std::size_t target = 0;
    // A target whose owner has become null never matches, so its old addresses are not used for
    // something new.
    while (target < targets_.size() && !(targets_[target].owner && targets_[target].number == place.number &&
                                         targets_[target].rotation == rotation)) {
      ++target;
    }
    if (target == targets_.size()) {
      // Angles without a curve keep what the object had when this target was first bound.
      const Vector3 rest = rotation ? rotation->EulerAngles() : Vector3();
      targets_.push_back({place.owner, place.number, rotation, rest, {0, 0, 0, 0}, 0, place.animated});
    }
    Channel* channel = nullptr;
    for (Channel& other : channels) channel = other.target == target ? &other : channel;
    if (!channel) channel = &channels.emplace_back(Channel{target, {}});
    // Tracks for rotation.x and rotation.y share one channel, in places 0 and 1; a plain number
    // uses place 0. The channel points at the clip's own keys, so the clip must stay alive and its
    // tracks unchanged.
    channel->curves[std::max(place.axis, 0)] = &track.keys;
  }
  return channels;
}

Quaternion Mixer::Target::TurnAt(const Channel& channel, float time) const {
  const auto angle = [&](int axis, float still) {
    return channel.curves[axis] ? Evaluate(*channel.curves[axis], time) : still;
  };
  return Quaternion::Euler({angle(0, rest.x), angle(1, rest.y), angle(2, rest.z)});
}

void Mixer::Add(const Channels& channels, float time, float weight) {
  for (const Channel& channel : channels) {
    Target& target = targets_[channel.target];
    Quaternion& sum = target.sum;
    if (target.number) {
      sum.x += Evaluate(*channel.curves[0], time) * weight;
    } else {
      const Quaternion turn = target.TurnAt(channel, time);
      // A quaternion and its negative are the same rotation, but added up they would cancel out.
      const float part = Dot(turn, sum) < 0 ? -weight : weight;  // the shorter way
      sum = {sum.x + turn.x * part, sum.y + turn.y * part, sum.z + turn.z * part, sum.w + turn.w * part};
    }
    target.weight += weight;
  }
}

void Mixer::Apply(float weight) {
  Notice notice;
  for (Target& target : targets_) {
    if (target.weight > 0 && target.owner) {
      if (target.number) {
        // Values of 2 with weight 1 and 6 with weight 3 give 20 / 4 = 5. Applied with a weight of
        // 0.5 over a current 1, that writes 3.
        const float value = target.sum.x / target.weight;
        *target.number = weight >= 1 ? value : *target.number + (value - *target.number) * weight;
      } else {
        const Quaternion turn = target.sum.Normalized();
        *target.rotation = weight >= 1 ? turn : Slerp(*target.rotation, turn, weight);
      }
      notice.Next(target.animated);
    }
    // Cleared even where nothing was written, or old sums would leak into the next Apply.
    target.sum = {0, 0, 0, 0};
    target.weight = 0;
  }
}

void Mixer::Show(const Channels& channels, float time) {
  Notice notice;
  for (const Channel& channel : channels) {
    const Target& target = targets_[channel.target];
    if (!target.owner) continue;
    if (target.number) {
      *target.number = Evaluate(*channel.curves[0], time);
    } else {
      *target.rotation = target.TurnAt(channel, time);
    }
    notice.Next(target.animated);
  }
}

}  // namespace engine
