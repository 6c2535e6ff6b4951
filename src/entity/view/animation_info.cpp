/*
 * Gives a pooled animation entry its lookup hash, worked out when first asked for and then kept,
 * and wipes the entry for its next use.
 */
#include "entity/view/animation_info.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"

namespace Game::Logic::Entity {

int AnimationInfo::hashCode() {
  if (name.empty()) Common::GameDebugLog::LogError("name is empty.");
  if (hashCode_ == 0 && !name.empty()) hashCode_ = Common::NameHash(name);
  return hashCode_;
}

void AnimationInfo::OnUse() {
  name.clear();
  assetPath.clear();
  status = Common::LoaderStatus::None;
  clip = nullptr;
  clipName.clear();
  isResolved = false;
  // Otherwise the entry would keep its former name's hash.
  hashCode_ = 0;
}

}  // namespace Game::Logic::Entity
