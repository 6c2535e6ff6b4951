/*
 * Runs the growing land for a walking player on its own. InitScene grows twice at the start; after
 * that each update looks for the player, chooses the nearest spot, and grows there once the player
 * is close enough. The methods share nearest_: ShowConn sets it, and GenNext, NavTo and NoGrow act
 * on it, so ShowConn has to run before them.
 */
#include "idle/generation/scene_gen_logic.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/scene_object.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "idle/generation/small_parts.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::OfflineBattle {

using GenResult = ConnectPoint::GenResult;

void SceneGenLogic::InitScene() {
  if (sceneGenRoot) {
    sceneGenRoot->object().KeepAcrossLoads();
    sceneGenRoot->MergeInitSPIntoActualSP();  // it may not have started yet
  }
  object().KeepAcrossLoads();
  // While no player is set, ShowConn picks the first start point without a connect point, so
  // GenNext goes through GenOne in both rounds.
  for (int i = 0; i < 2; ++i) {
    ShowConn();
    GenNext();
  }
}
void SceneGenLogic::OnUpdate() {
  FindPlayer();
  ShowConn();
  AutoGen();
}

void SceneGenLogic::FindPlayer() {
  if (player_ || !Entity::EntityManager::HasInstance()) return;
  const auto& entities = Entity::EntityManager::GetInstance();
  Entity::CharacterEntity* found = entities.GetEntity<Entity::CharacterEntity>(1000);
  if (!found || found->IsDead()) found = entities.GetEntity<Entity::CharacterEntity>(1001);
  // Without a transform there is nothing for the camera to follow, so player_ stays empty and the
  // next update looks again.
  if (!found || !found->tran()) return;
  player_ = found;
  Common::TPCamera::GetInstance().SetTarget(found->tran());
}

void SceneGenLogic::ShowConn() {
  if (!sceneGenRoot) {
    if (selector) selector->SetActive(false, nullptr);
    return;
  }
  if (!player_) {
    if (!sceneGenRoot->initStartPoints.empty()) nearest_ = GrowthSpot::First(*sceneGenRoot);
    return;
  }
  // The former spot is kept for comparison, so that the effects are hidden only when the spot
  // changes, not on each update.
  const GrowthSpot former = std::exchange(nearest_, GrowthSpot::Nearest(*sceneGenRoot, player_->position));
  if (!selector) return;
  selector->SetActive(nearest_.place() != nullptr, nearest_.place());
  if (former != nearest_) selector->HideAllEffect();
}

void SceneGenLogic::AutoGen() {
  if (!player_ || !nearest_.connect) return;
  const engine::Vector3 spot = nearest_.connect->transform().position();
  // At 40 or more the player only runs closer; nothing grows yet.
  if (engine::Distance(player_->position, spot) >= 40) return NavTo();
  GenNext();
  // The point just used is no longer the open end, so the spot is chosen anew before the player is
  // sent on.
  ShowConn();
  NavTo();
  // The position was read before the growth, so the bounds centre on the point used in this round,
  // not on the new nearest one.
  if (nearest_.start) nearest_.start->growBounds.center = spot;
}

void SceneGenLogic::GenNext() {
  if (!sceneGenRoot || !nearest_.start) return;
  const std::size_t before = sceneGenRoot->actualStartPoints.size();
  GenOne_NoXMinus();
  // The clamp matters because a negative count would turn into a huge size and no piece would ever
  // be dropped.
  nearest_.Complete(*sceneGenRoot, before, static_cast<std::size_t>(std::max(MaxSceneNodeCount, 0)));
  // Builds again after Complete, which may have added pieces and dropped old ones since Show.
  if (navMeshSurface) navMeshSurface->Build();
}

void SceneGenLogic::GenOne_NoXMinus() {
  if (!nearest_.connect) return GenOne();
  if (!sceneGenRoot || !nearest_.start || nearest_.FacesBack(0.0001f)) return;
  // A failed step and a piece taken back each cost one try: with failMax 3 there are at most three
  // steps.
  for (int i = nearest_.start->failMax; i > 0; --i) {
    if (Step() == GenResult::OK && !nearest_.TakeBackIfItTurns()) break;
  }
  Show();
}
void SceneGenLogic::GenOne() {
  if (sceneGenRoot && nearest_.start && Step() == GenResult::OK) Show();
}
GenResult SceneGenLogic::Step() {
  GenResult result;
  sceneGenRoot->GenOneStep(*nearest_.start, nearest_.connect.get(), result);
  if (result != GenResult::OK) Common::GameDebugLog::Log("GenOne failed:" + core::EnumName(result));
  return result;
}
void SceneGenLogic::Show() {
  if (navMeshSurface) navMeshSurface->Build();
  if (selector) selector->HideAllEffect();
}

void SceneGenLogic::NavTo() {
  const engine::Transform* const place = nearest_.place();
  if (player_ && place) player_->RunTo(place->position());
}

void SceneGenLogic::NoGrow() {
  if (!sceneGenRoot || !nearest_.start || !nearest_.connect) return;
  nearest_.connect->canGrow = false;
  // Nearest searches this list, so the point must leave it or the next ShowConn could choose it
  // again.
  std::erase(nearest_.start->unconnectedPointList, nearest_.connect);
  Show();
}

}  // namespace Game::Logic::OfflineBattle
