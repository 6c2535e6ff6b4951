#pragma once

#include <utility>
#include <vector>

#include "common/pools/pooled.h"
#include "entity/skill/stop_action_params.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Skill {

/// One thing that a skill shows: an animation, an effect, a sound. It waits for its delay, does its work in DelayStart,
/// and may begin anywhere in its own time. Once initialised it can be started again and again. Times are in seconds.
class ActionBase : public Common::PooledClassObject {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  /// Sounds and the like have no character.
  bool Init(float delayTime, CharacterEntity* character);
  /// Begins as if it had begun `cutTime` ago.
  virtual void Start(int targetId, float cutTime);
  virtual void Start(int targetId) { Start(targetId, 0); }
  virtual void Update(float deltaTime);
  virtual void Pause() { isPaused_ = true; }
  virtual void Resume() { isPaused_ = false; }
  virtual void DelayStart() { isStarted_ = true; }
  virtual void Finish(StopActionParams param = {});
  virtual bool IsValid() const { return true; }
  virtual void OnFreezeFrame() {}
  virtual void OnUnfreezeFrame() {}
  void OnRelease() override { character_ = nullptr; }

  bool isFinisheded() const { return isFinished_; }

 protected:
  engine::Ptr<CharacterEntity> character_;
  int targetId_ = 0;
  float delaySeconds_ = 0;
  float passTime_ = 0;
  float cutTime_ = 0;  // how far into its own time it begins
  bool isFinished_ = false;

 private:
  bool isStarted_ = true;  // false only while it waits
  bool isPaused_ = false;
};

using Actions = std::vector<Common::Pooled<ActionBase>>;

/// Takes one of the kind T, initialises it and appends it.
template <class T, class... Args>
void AddAction(Actions& actions, Args&&... args) {
  Common::Pooled<T> action = Common::TakePooled<T>();
  action->Init(std::forward<Args>(args)...);
  actions.push_back(std::move(action));
}

}  // namespace Game::Logic::Skill
