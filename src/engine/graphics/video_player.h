#pragma once

#include <string>

#include "engine/graphics/camera.h"

namespace engine {

/// A film, as people write it: a scene with a camera, which is played instead of being recorded.
class VideoClip final : public Object {
 public:
  std::string name;
  Ptr<SceneObject> film;

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("film", self.film);
  }
};

/// Plays a film into a camera's picture, again and again. The film's scene exists from Prepare to Stop.
class VideoPlayer final : public Component {
 public:
  Ptr<VideoClip> clip;
  Ptr<Camera> targetCamera;  // takes the place of the film's camera; none: that one shows it
  bool playOnAwake = true;
  Event<VideoPlayer&> prepareCompleted;

  /// Builds the scene in the next frame, then raises prepareCompleted. Nothing without a clip.
  void Prepare();
  void Play();
  /// The picture stands still.
  void Pause();
  void Stop();
  bool isPrepared() const { return static_cast<bool>(film_); }
  bool isPlaying() const { return playing_ && film_; }

  void OnStart() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override { Stop(); }

  static void Fields(auto& self, auto&& field) {
    field("clip", self.clip);
    field("targetCamera", self.targetCamera);
    field("playOnAwake", self.playOnAwake);
  }

 private:
  Routine Build();
  /// Lets the film's own movements go on, or stops them.
  void Move(bool moves);

  Ptr<SceneObject> film_;
  Ptr<Camera> eye_;  // of the film
  RoutineHandle building_ = 0;
  bool playing_ = false;
};

}  // namespace engine
