#pragma once

#include <optional>
#include <string>
#include <vector>

#include "common/events/delegates.h"
#include "exploration/map_effects.h"
#include "exploration/map_game.h"

namespace Game::Logic::Exploration {

/// The player's token on a map: a figure that stands on a cell, walks along a path, or jumps to its end. It tells when
/// it has stopped, and when it leaves the screen or comes back.
class JourneyPlayer final : public engine::Object {
 public:
  using Vector3 = engine::Vector3;
  using Places = std::vector<Vector3>;
  enum PlayerState { Idle = 1, Animation = 2, PlayEffect = 4 };

  JourneyPlayer(const MapGame& game, const Walker& walker, Vector3 place);
  ~JourneyPlayer() override { Leave(); }
  /// Takes its figure and its effects away, for good.
  void Leave();

  void UpdateFrame(float deltaTime);

  /// Walks along the path, after the step that is under way; with an index above 0 it is there at once. Nothing happens
  /// when there is no such place on the path.
  void SetTarget(Places path, int targetIndex);
  /// Puts it there, whatever it was doing.
  void SetPosition(Vector3 place);
  /// Returns where it stands, or will stand after the present step.
  Vector3 GetPosition() const;
  Vector3 GetWorldPosition() const;  // of the figure
  bool IsMoving() const { return canMove_; }
  /// Returns where it has been since somebody cleared the list.
  const Places& GetWalkList() const { return walkList_; }
  void ClearWalkList() { walkList_.clear(); }
  Entity::ActorInstance* GetActor() const { return actor_.get(); }

  /// Plays an animation, an effect, or both, once. `onEnd` is called when all that plays is over, or when the next
  /// change begins.
  void ChangePlayerState(const std::string& animationName, const std::string& effectName, Common::VoidDelegate onEnd);
  bool IsIdleState() const { return state_ == Idle; }

  /// Tells whether the screen shows it: in any case while it does not, and otherwise when that is new.
  void UpdatePlayerView(bool forceUpdate);
  bool IsPlayerOutOfView() const { return ViewportPlace().has_value(); }

  void ShowParticle(bool show);
  void PlayFlyEffect();
  void StopFlyEffect();
  /// Lists the ids of the cells on a path, for logs.
  std::string OutputPathArrayLog(const Places& path) const;

 private:
  void Walk(Places path);
  void Jump(const Places& path, std::size_t target);
  void GoOn();
  void Stop();
  void HeadFor(Vector3 place);
  void EndPart(PlayerState part);
  /// Returns where it is on the screen, when that is outside.
  std::optional<Vector3> ViewportPlace() const;
  void OnCameraMoved() { UpdatePlayerView(false); }

  const MapGame& game_;
  const Walker walker_;
  engine::Ptr<Entity::ActorInstance> actor_;

  Places path_;
  std::size_t index_ = 0;          // in the path, of the place that it walks to
  std::optional<Vector3> target_;  // that place
  bool isPathNew_ = false;         // begins after the present step
  Vector3 start_;                  // of the step
  float moveTime_ = 0;             // seconds since then
  bool canMove_ = false;
  Places walkList_;

  int state_ = Idle;
  int animation_ = 0, effect_ = 0;  // how many there were: what ends late does not count
  Effect stateEffect_, standEffect_, flyEffect_;
  Common::VoidDelegate onStateEnd_;

  bool wasOutOfView_ = false;
  std::optional<Vector3> lastViewport_;  // where it was last seen to be outside
};

}  // namespace Game::Logic::Exploration
