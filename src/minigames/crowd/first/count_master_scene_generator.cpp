/*
 * Builds the road generator on first use, looks for the camera target below the road's root, and
 * empties the three frame delegates on destruction before the base class does its own part.
 */
#include "minigames/crowd/first/count_master_scene_generator.h"

namespace Game::Logic::CountMaster {

OfflineBattle::SceneGenerator& CountMasterSceneGenerator::generator() {
  if (!generator_) generator_ = std::make_unique<OfflineBattle::SceneGenerator>(*this);
  return *generator_;
}

engine::Transform* CountMasterSceneGenerator::GetCameraTarget() {
  const engine::Transform* const land = generator().GetSceneGenRootTrans();
  return land ? land->Find("CountCameraTarget") : nullptr;
}

void CountMasterSceneGenerator::OnDestroy() {
  m_Update = m_FixUpdate = m_LateTick = nullptr;
  MonoSingleton::OnDestroy();
}

}  // namespace Game::Logic::CountMaster
