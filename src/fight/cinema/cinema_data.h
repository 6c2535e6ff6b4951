#pragma once

#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Camera;
class Director;
class VideoPlayer;
}  // namespace engine
namespace Game::Common {
class TimerTaskInfo;
}

namespace Game::Logic::Cinema {

/// Ties a cut-scene together: all its timelines, what they hide, how loud they may be, and perhaps a film before it
/// all.
class CinemaData final : public engine::Component {
 public:
  engine::Event<CinemaData&> played, paused;
  engine::Event<CinemaData&> stopped;  // for each timeline that ends, and when it goes: there may be several

  engine::Ptr<engine::Director> director;  // none: the one on this object
  float currentTime() const;               // seconds
  bool playOnCreate() const;

  void Play();
  void Pause();
  void Stop();
  /// Jumps to a moment, in seconds.
  void Skip(float time);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("languageDirector", self.languageDirector_);
    field("VideoPreloadTime", self.videoPreloadTime_);
    field("_videoPlayer", self.videoPlayer_);
    field("videoCamera", self.videoCamera_);
    field("director", self.director);
    field("musicTrackName", self.musicTrackName_);
    field("soundTrackName", self.soundTrackName_);
    field("hideNodeNames", self.hideNodeNames_);
  }

 private:
  template <class Call>
  void ForEachDirector(Call&& call);
  void FollowSettings(engine::Director& each) const;

  // The film, in the player's language.
  void InitCGTimeLine();
  void OnTimelineLoaded(const std::string& path, engine::Object* asset);
  void OnVideoLoaded(const std::string& path, engine::Object* asset);
  void OnVideoPlayerPrepareCompleted(engine::VideoPlayer& player);
  void OnPlayVideo();
  void CancelStart();

  void OnRootPlayed();
  /// Hides what is there already of the objects that would be in the way.
  void HideNodes(bool log);
  void ShowHidden();
  void OnPlayed(engine::Director& each);
  void OnPaused(engine::Director& each);
  void OnStopped(engine::Director& each);

  engine::Ptr<engine::Director> languageDirector_;
  float videoPreloadTime_ = 0;  // seconds from the film's preparation to its timeline
  engine::Ptr<engine::VideoPlayer> videoPlayer_;
  engine::Ptr<engine::Camera> videoCamera_;
  std::string musicTrackName_ = "Music", soundTrackName_ = "Sound";
  std::vector<std::string> hideNodeNames_;

  std::vector<engine::Ptr<engine::Director>> childDirectorList_;
  std::vector<engine::Ptr<engine::SceneObject>> hideObjes_;
  engine::Ptr<Common::TimerTaskInfo> start_;  // of the film's timeline
};

}  // namespace Game::Logic::Cinema
