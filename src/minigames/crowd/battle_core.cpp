#include "minigames/crowd/battle_core.h"

#include "common/events/client_event_manager.h"
#include "common/state/quality_levels.h"
#include "engine/scene/graveyard.h"
#include "entity/character_entity.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::Logic::CountMasterNew {

using Common::ClientEventManager;

std::unique_ptr<ICore> BattleFactory::GetFactor(int sceneType) {
  const bool isRun = sceneType == static_cast<int>(Common::ESceneType::SCENE_TYPE_COUNT_MASTER);
  return isRun ? std::make_unique<CountMasterBattleCore>() : nullptr;
}

void BattleCore::BattleCoreStart(int sceneId, int configid, int needPassPoint) {
  confScene_ = script::FindRow<Config::ConfScene>(sceneId);
  if (!confScene_) return;
  if (currentSceneType_ != confScene_->scene_type()) DropCore();
  if (!battleCore_) {
    currentSceneType_ = confScene_->scene_type();
    battleCore_ = BattleFactory::GetFactor(currentSceneType_);
  }
  if (!battleCore_) return;
  Tell([&](ICore& core) { core.Init(configid, needPassPoint); });
  Init();
}

void BattleCore::DropCore() {
  if (!battleCore_) return;
  std::unique_ptr<ICore> core = std::move(battleCore_);
  core->Shutdown();
  engine::Graveyard::Bury(std::move(core));  // it may be the one that asks for this
}

void BattleCore::Destory() {
  MonoSingleton::OnDestroy();
  Listen(false);
  DropCore();
  currentSceneType_ = 0;
}

// --- Events --------------------------------------------------------------------------------------------------------

void BattleCore::Init() {
  Listen(true);
}

void BattleCore::Listen(bool on) {
  using Handler = ClientEventManager::EventDelegate;
  const std::pair<int, Handler> handlers[] = {
      {Common::GEOnBeforeLoadSceneEnd, engine::Bind<&BattleCore::OnBeforeLoadSceneEnd>(this)},
      {Common::GELoadSceneResFinished, engine::Bind<&BattleCore::OnLoadSceneResFinished>(this)},
      {Common::GEEntityDeath, engine::Bind<&BattleCore::OnEntityDeath>(this)},
      {Common::GEFightDisableOfflineUpdate, engine::Bind<&BattleCore::OnDisableUpdate>(this)},
      {Common::GEFightStartOffline, engine::Bind<&BattleCore::OnFightStart>(this)},  // on weak devices only
  };
  if (!on && !ClientEventManager::HasInstance()) return;
  for (const auto& [event, handler] : handlers) {
    ClientEventManager::GetInstance().UnRegisterEvent(event, handler);
    const bool counts = event != Common::GEFightStartOffline || QualityLevels::IsHardWareLowQuality();
    if (on && counts) ClientEventManager::GetInstance().RegisterEvent(event, handler);
  }
}

void BattleCore::OnBeforeLoadSceneEnd(const ClientEvent& event) {
  Tell([&](ICore& core) { core.OnBeforeLoadSceneEnd(event); });
}
void BattleCore::OnLoadSceneResFinished(const ClientEvent& event) {
  Tell([&](ICore& core) { core.OnLoadSceneResFinished(event); });
}
void BattleCore::OnEntityDeath(const ClientEvent& event) {
  Tell([&](ICore& core) { core.OnEntityDeath(event); });
}
void BattleCore::OnDisableUpdate(const ClientEvent& event) {
  Tell([&](ICore& core) { core.OnDisableUpdate(event); });
}
void BattleCore::OnFightStart(const ClientEvent& event) {
  Tell([&](ICore& core) { core.OnDisableUpdate(event); });
}

// --- What is forwarded ---------------------------------------------------------------------------------------------

void BattleCore::OnUpdate() {
  Tell([](ICore& core) { core.Tick(); });
}
void BattleCore::OnFixedUpdate() {
  Tell([](ICore& core) { core.FixedTick(); });
}
void BattleCore::OnLateUpdate() {
  Tell([](ICore& core) { core.LateTick(); });
}
void BattleCore::InitAfterPanelShow() {
  Tell([](ICore& core) { core.InitAfterPanelShow(); });
}
void BattleCore::Pasuse() {
  Tell([](ICore& core) { core.Pause(); });
}
void BattleCore::Resume() {
  Tell([](ICore& core) { core.Resume(); });
}
void BattleCore::MoveActor(float x, float y, float z) {
  Tell([&](ICore& core) { core.MoveActor(x, y, z); });
}
ICore::Heroes BattleCore::GetHeroList() const {
  return battleCore_ ? battleCore_->GetHeroList() : ICore::Heroes();
}
engine::SceneObject* BattleCore::GetMonsterRoot() const {
  return battleCore_ ? battleCore_->GetMonsterRoot() : nullptr;
}
int BattleCore::GetMoveDistance() const {
  return battleCore_ ? static_cast<int>(battleCore_->GetMoveDistance()) : 0;
}
int BattleCore::GetHeroListHp() const {
  constexpr float kMost = 2147483520;  // the largest that an int can be
  return battleCore_ ? static_cast<int>(engine::Within(battleCore_->GetHeroListHp(), 0, kMost)) : 0;
}

}  // namespace Game::Logic::CountMasterNew
