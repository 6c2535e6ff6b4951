#pragma once

#include <cstddef>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/scene_object.h"

namespace engine {

/// Puts the values of clips into the scene. What a clip moves is looked up once, when it is bound; of several clips at
/// a time, each value gets the weighted mean of those that move it.
class Mixer {
 public:
  struct Channel {
    std::size_t target;
    const Curve* curves[3];  // of a rotation; otherwise only the first
  };
  using Channels = std::vector<Channel>;

  /// Leaves out what the object does not have.
  Channels Bind(const AnimationClip& clip, const SceneObject& object);
  /// Adds a clip to the next Apply.
  void Add(const Channels& channels, float time, float weight);
  /// Writes what was added; a lower weight leaves more of what is there.
  void Apply(float weight = 1);
  /// Does what adding a single clip and applying it would do, but quicker.
  void Show(const Channels& channels, float time);

 private:
  struct Target {
    Ptr<Object> owner;
    float* number;         // or
    Quaternion* rotation;  // with the angles that no curve moves
    Vector3 rest;
    Quaternion sum;  // a number's is x
    float weight;
    Animated* animated;  // the owner, when it wants to know

    Quaternion TurnAt(const Channel& channel, float time) const;
  };
  /// Tells each owner once after its numbers were written, since these stand together.
  class Notice;

  std::vector<Target> targets_;
};

}  // namespace engine
