/*
 * Carries out one order at a time: an intent with a place, and delegates for its success and its
 * end before that. The walk itself is left to AStarController, whose arrival comes back here and
 * ends the order. Pausing stops the walk but keeps the order, which Resume or the end of a scene
 * load can start again. End is where an order is closed and its delegate chosen.
 */
#include "entity/control/ai_controller.h"

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "core/enum_names.h"
#include "core/format_text.h"
#include "engine/vector_text.h"

namespace Game::Logic::Entity {
namespace {

int PresentMap() {
  return Common::presentMap.sceneId;
}

}  // namespace

// An intent belongs to the map it was made on, unless m_MapId is set afterwards, as
// DoActionByMapId does.
CMoveAIIntent::CMoveAIIntent(std::shared_ptr<void> userData) : m_MapId(PresentMap()), userData(std::move(userData)) {}

std::string CMoveAIIntent::ToString() const {
  return core::FormatText("[CMoveAIIntent-> mapID = {0},pos = {1},moveType = {2}]",
                          {m_MapId, engine::VectorText(m_Pos), core::EnumName(m_MoveType)});
}

void AIController::Init() {
  Common::SceneLoadEnded.Hear<&AIController::OnLoadSceneEnd>(this);
}
void AIController::UnInit() {
  isPaused_ = false;
}

bool AIController::DoAction(Intent intent, VoidDelegate onDone, VoidDelegate onBreak) {
  if (!intent) return false;
  SetTarAIIntent(intent);
  // The broken order's onBreak may have given an order of its own, which then stands, and this one
  // is refused.
  if (order_.intent != intent) return false;
  order_.onDone = std::move(onDone);
  order_.onBreak = std::move(onBreak);
  // While paused it returns false, yet the order is kept for ResumeAIIntent.
  if (isPaused_) return false;
  const bool walks = DoAction(intent->m_MapId, intent->m_Pos, intent->m_MoveType);
  // A walk that did not start is forgotten without onBreak; the return value tells the caller.
  if (!walks && order_.intent == intent) order_ = {};
  return walks;
}

bool AIController::DoAction(int mapId, Vector3 pos, EMoveToWorkType actionType) {
  if (mapId == PresentMap()) return DoAIInten(pos, actionType);
  ClearAIIntent();
  return false;
}

bool AIController::DoActionByMapId(int mapId, Vector3 pos) {
  auto intent = std::make_shared<CMoveAIIntent>();
  intent->m_MapId = mapId;
  intent->m_Pos = pos;
  intent->m_MoveType = EMoveToWorkType::EMTWT_None;
  intent->m_IsBigWorldPatrol = true;
  return DoAction(std::move(intent), {}, {});
}

bool AIController::DoAIInten(Vector3 pos, EMoveToWorkType actionType) {
  // AStarController takes Undefine for no walk at all, so its arrival would never be noticed.
  if (actionType == EMoveToWorkType::Undefine) return false;
  const bool isAttack = actionType == EMoveToWorkType::EMTWT_Attack;
  AStarController::MoveArrived onArrived = engine::Bind<&AIController::OnArrived>(this);
  if (isAttack) onArrived = engine::Bind<&AIController::StopToAttack>(this);
  return AStarController::GetInstance().MoveToPosByAI(pos, std::move(onArrived), actionType);
}

void AIController::SetTarAIIntent(Intent intent) {
  // order_ is emptied before onBreak runs, so a new order given there is not overwritten by the
  // next line.
  if (order_.intent) std::exchange(order_, {}).onBreak();
  if (!order_.intent) order_.intent = std::move(intent);
}

void AIController::StopAIIntent() {
  // Drops the arrival delegate first, so the order ends with onBreak alone.
  AStarController::GetInstance().StopPath();
  OnMoveStop();
  isPaused_ = false;
}

void AIController::PauseAIIntent() {
  isPaused_ = true;
  AStarController::GetInstance().StopPath();
}
void AIController::ResumeAIIntent() {
  if (!std::exchange(isPaused_, false) || !order_.intent) return;
  DoAction(order_.intent->m_MapId, order_.intent->m_Pos, order_.intent->m_MoveType);
}

bool AIController::IsAIIntentRunning() const {
  return order_.intent && AStarController::GetInstance().IsRunning();
}

void AIController::End(VoidDelegate Order::*answer) {
  // The order is taken out before anybody is told, so a listener can already give the next one. A
  // null answer ends it silently.
  const Order ended = std::exchange(order_, {});
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEAutoFindWayChange);
  if (answer) (ended.*answer)();
}
void AIController::OnMoveStop() {
  End(&Order::onBreak);
}
void AIController::StopToAttack() {
  if (!order_.intent) Common::GameDebugLog::Log("TargetAIIntent is null");
  OnArrived();
}
void AIController::OnArrived() {
  End(&Order::onDone);
}
void AIController::ClearAIIntent() {
  End(nullptr);
}

void AIController::OnLoadSceneEnd() {
  if (!order_.intent) return;
  // An order for another map is broken; one for this map sets out again with its delegates
  // unchanged.
  if (order_.intent->m_MapId != PresentMap()) return OnMoveStop();
  if (!isPaused_) DoAIInten(order_.intent->m_Pos, order_.intent->m_MoveType);
}

}  // namespace Game::Logic::Entity
