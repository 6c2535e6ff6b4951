#pragma once

#include <string>
#include <utility>

#include "engine/delegate.h"

namespace Game::Logic::Entity {

/// The model's name, the animation's, and whether it ran to its end.
using OnAnimationEnd = engine::Delegate<const std::string&, const std::string&, bool>;

/// A request to play an animation after the present one. One without a name asks for nothing.
struct QueueAnimationParameter {
  std::string name;
  float transitionSeconds = 0.15f;
  float speed = 1;
  bool removeDuplicate = true;  // takes the place of the last one in the queue when that has the same name
  float playSeconds = 0;
  float startTime = 0;
  bool isPet = false;
  OnAnimationEnd onEnd = nullptr;

  bool IsNull() const { return name.empty(); }
  QueueAnimationParameter ClonePetAniParam(const std::string& petAniName) const {
    QueueAnimationParameter pet = *this;
    pet.name = petAniName;
    pet.isPet = true;
    return pet;
  }
};

/// A request to play an animation now.
struct AnimationParameter {
  std::string name;
  float transitionSeconds = 0.15f;
  float speed = 1;         // for who made it
  bool restart = false;    // also when it plays already
  bool clearQueue = true;  // forgets what was to follow
  float playSeconds = 0;   // above 0: repeats one that does not loop for so long
  float startTime = 0;     // seconds into the clip
  bool isPet = false;
  OnAnimationEnd onEnd = nullptr;  // called at most once

  /// Makes a request of a queued one whose turn has come.
  static AnimationParameter From(const QueueAnimationParameter& next) {
    return {next.name,        next.transitionSeconds, next.speed, true,      false,
            next.playSeconds, next.startTime,         next.isPet, next.onEnd};
  }

  bool IsNull() const { return name.empty(); }
  void End(const std::string& modelName, bool isFinished) {
    std::exchange(onEnd, nullptr)(modelName, name, isFinished);
  }
  AnimationParameter ClonePetAniParam(const std::string& petAniName) const {
    AnimationParameter pet = *this;
    pet.name = petAniName;
    pet.isPet = true;
    return pet;
  }
  std::string ToString() const;
};

}  // namespace Game::Logic::Entity
