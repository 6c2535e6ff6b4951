#pragma once

#include <functional>
#include <string>

#include "common/log/singleton.h"
#include "engine/delegate.h"

namespace engine {
class SceneObject;
}

namespace Game::Logic::Cinema {

class CinemaData;

/// Plays one cut-scene at a time: in place of the player's picture, with a panel for what is said.
class CinemaManager final : public Common::Singleton<CinemaManager> {
 public:
  using VoidDelegate = engine::Delegate<>;

  /// `onLoad` comes before the first picture, `onFinish` once after the last, also when there is nothing to show, or
  /// not soon enough. A second cut-scene is refused, and nobody is called.
  void PlayCinema(const std::string& cinemaPath, VoidDelegate onFinish, VoidDelegate onLoad);
  /// Returns true from the request to the end.
  bool isPlaying() const { return isPlaying_; }

 protected:
  void UnInit() override;

 private:
  void OnLoaded(const std::string& path, engine::Object* asset, const VoidDelegate& onLoad);
  void OnStopped(CinemaData& cinemaData);
  void OnSkipCinema();
  void LetGo();
  void End();

  bool isPlaying_ = false;
  int number_ = 0;  // of the cut-scene that plays, or played last
  VoidDelegate onFinish_;
  engine::Ptr<engine::SceneObject> cinemaObject_;
  engine::Ptr<CinemaData> currentCinema_;
};

}  // namespace Game::Logic::Cinema
