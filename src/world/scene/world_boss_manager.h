#pragma once

#include <string>

#include "common/events/delegates.h"
#include "common/log/singleton.h"
#include "engine/scene/scene_object.h"
#include "entity/actor_instance.h"

namespace Game::Common {

/// Shows the world's boss in its scene: one at a time, with an effect around it. Main thread only.
class WorldBossManager : public Singleton<WorldBossManager> {
 public:
  static constexpr const char* StandAnimationClipName = "stand";
  static constexpr const char* DisplayEffectPath = "SceneRoot/SceneEffect/fx_boss_juntuan_tz_lod";

  /// Hands over from the player's camera to the scene's own.
  void InitCamera();
  /// Removes all entities, and keeps the last boss's model for the next show.
  void GetAvaterModelFromPool();
  /// Does nothing when that boss is shown already. With `first` it plays `animationClip` before it stands.
  void CreateBoss(int modelId, const std::string& animationClip, bool first, VoidDelegate callBack);
  void DestroyBoss();
  void SetDisplayEffectActive(bool bActive);
  void PlayStandAnimation();

  // The scene's camera; nothing happens without one.
  void SetToFirstFrame();
  void SetToLastFrame();
  void PlayeAnimation();
  void CameraSetActive(bool state);

 private:
  using ActorInstance = Logic::Entity::ActorInstance;

  void RemoveActor();
  void ReturnHeldModel();

  engine::Ptr<ActorInstance> actorInstance_;
  engine::Ptr<engine::SceneObject> displayEffect_;
  engine::Ptr<engine::SceneObject> heldModel_;  // from the pool of heroes' models
  std::string heldName_;                        // under which it goes back there
  int bossModelId_ = 0;                         // of the last one
};

struct WorldBossUtil {
  /// Asks the scripts, which know it.
  static int GetFeatureId();
};

}  // namespace Game::Common
