#pragma once

#include <string>

#include "common/pools/class_obj_pool.h"
#include "engine/animation/clip.h"
#include "resources/assets/loader_status.h"

namespace Game::Logic::Entity {

/// An animation that a model has, or will have when it is loaded.
class AnimationInfo final : public Common::PooledClassObject {
 public:
  std::string name;       // as others ask for it: "run"
  std::string assetPath;  // empty for one that the model brings along
  Common::LoaderStatus status = Common::LoaderStatus::None;
  engine::Ptr<engine::AnimationClip> clip;
  std::string clipName;     // as its player knows it: "wolf@run"
  bool isResolved = false;  // its load has ended, with a clip or without

  /// Animations are told apart by it.
  int hashCode();
  bool IsLoaded() const { return static_cast<bool>(clip); }

  void OnUse() override;
  int GetPoolMaxCount() const override { return 100; }

 private:
  int hashCode_ = 0;  // 0 until somebody asks
};

}  // namespace Game::Logic::Entity
