#include "client/framework_steps.h"

#include "client/game_framework.h"
#include "client/net_handler_register.h"
#include "common/log/game_debug_log.h"
#include "common/pools/class_obj_pool.h"
#include "common/pools/mono_pool_manager.h"
#include "common/pools/pool_manager.h"
#include "common/state/fps_statics.h"
#include "common/state/frame_sync_mgr.h"
#include "common/state/input_manager.h"
#include "common/state/manager_steps.h"
#include "common/state/present_map.h"
#include "common/time/client_time.h"
#include "common/time/timer_manager.h"
#include "core/module.h"
#include "engine/clock.h"
#include "entity/control/custom_manager.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet_manager.h"
#include "entity/view/actor_manager.h"
#include "fight/action_report_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "fight/freeze_frame_manager.h"
#include "idle/offline_battle_logic.h"
#include "local_service/service_framework.h"
#include "messaging/chat/chat_manager.h"
#include "messaging/chat/voice_manager.h"
#include "net/net_manager.h"
#include "platform/input_mapping.h"
#include "render/effects/particle_manager.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/material_load_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/updates/update_conf_data_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/host/game_control.h"
#include "script/host/lua_instance.h"
#include "showcase/avatar_scene_manager.h"
#include "showcase/peak_arena_utils.h"
#include "startup/lua_ctrl.h"
#include "startup/service_manager.h"
#include "ui/game_ui_manager.h"
#include "ui/richtext/bracket/custom_label_manager.h"
#include "ui/ui_config.h"
#include "ui/wait_load_ui_manager.h"
#include "ui/widgets/atlas_manager.h"
#include "ui/widgets/lang_manager.h"
#include "ui/widgets/message_code_manager.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

namespace Game::Common {
namespace {

/// Timers go on while the game's time stands still.
template <class T>
void TickUnscaled(float) {
  Tick<T>(engine::Clock::unscaledDelta());
}

void ClearEffects() {
  if (auto* const particles = ParticleManager::Find()) particles->ClearAll();
}
void UpdateScripts(float) {
  if (script::LuaInstance::HasInstance()) script::LuaInstance::Instance().Update();
}
void ClearScripts() {
  if (script::LuaInstance::HasInstance()) script::LuaInstance::Instance().Clear();
}
void DisposeSheets() {
  if (auto* const sheets = script::LuaDataManager::Find()) sheets->Dispose();
}

void ForgetAssets() {
  if (auto* const assets = AssetManager::Find()) assets->Destroy();
}

void DestroyAssets() {
  ForgetAssets();
  Destroy<AssetManager>();
}

/// Their scripts end with the interpreter.
void ClearStages() {
  if (auto* const stages = AvatarSceneManager::Find()) stages->ClearAllScenes();
}

void UpdateHands(float) {
  if (auto* const customs = CustomManager::Find()) customs->OnUpdate();
}
void PlaceCamera() {
  TPCamera::GetInstance().InitCameraState();
}
void QuietCamera() {
  if (auto* const camera = TPCamera::Find()) camera->RegisterEvent(false);
}

void StartLocalService() {
  LocalService::ServiceFramework::GetInstance().InitData();
}
void UpdateLocalService(float deltaTime) {
  const auto* const framework = GameFramework::Find();
  auto* const service = LocalService::ServiceFramework::Find();
  if (framework && framework->enableLocalService() && service) service->OnUpdate(deltaTime);
}
void UpdateReplay(float deltaTime) {
  const bool hasFights = presentMap.isFight || presentMap.IsLocalService() || presentMap.IsTowerDefense();
  if (hasFights) Tick<Logic::Fight::ActionReportManager>(deltaTime);
}

void InitLogSys() {
  GameDebugLog::logTypeFlag = static_cast<int>(LogTypeFlag::Error) | static_cast<int>(LogTypeFlag::Exception);
}

constexpr FrameworkStep kBaseSystems[] = {
    {"ServiceManager.CreateInstance();", Create<ServiceManager>},
    {"NetManager.CreateInstance();", Create<Net::NetManager>},
    {"InputManager.CreateInstance();", Create<InputManager>},
    {"GooglePlayInputMappingManager.CreateInstance();", Create<GooglePlayInputMappingManager>},
    {"TimerManager.CreateInstance();", Create<TimerManager>},
    {"ClientTime.CreateInstance();", Create<ClientTime>},
    {"NetHandlerRegister.RegisterHandler();", Net::NetHandlerRegister::RegisterHandler},
    {"InitLogSys();", InitLogSys},
};

constexpr FrameworkStep kCoreSystems[] = {
    {"GameQuality", GameQuality::Init},
    {"AssetManager", Create<AssetManager>},
    {"LangManager", Create<LangManager>},
    {"UIConfig", Create<UIConfig>},
    {"FrameSyncMgr", Create<FrameSyncMgr>},
    {"FPSStatics", Create<FPSStatics>},
    {"CustomManager", Create<CustomManager>},
    {"AtlasManager", Create<AtlasManager>},
    {"CustomLabelManager", Create<CustomLabelManager>},
    {"OfflineBattleLogic", Create<Logic::OfflineBattle::OfflineBattleLogic>},
    {"AvatarSceneManager", Create<AvatarSceneManager>},
    {"PoolManager", Create<Pool::PoolManager>},
    {"VoiceManager", Create<Logic::Chat::VoiceManager>},
    {"ActorManager", Create<Logic::Entity::ActorManager>},
    {"SoundManager", Create<Sound::SoundManager>},
    {"ActionReportManager", Create<Logic::Fight::ActionReportManager>},
    {"ParticleManager", Create<ParticleManager>},
    {"MessageCodeManager", Create<MessageCodeManager>},
    {"ServiceFramework", StartLocalService},
    {"ChatManager", Create<Logic::Chat::ChatManager>},
    {"TPCamera", PlaceCamera},
};

constexpr FrameworkTick kFrameTicks[] = {
    {"FrameSyncMgr", Tick<FrameSyncMgr>},
    {"FPSStatics", Tick<FPSStatics>},
    {"AssetManager", Tick<AssetManager>},
    {"NetManager", Tick<Net::NetManager>},
    {"PoolManager", Tick<Pool::PoolManager>},
    {"TimerManager", TickUnscaled<TimerManager>},
    {"MonoPoolManager", Tick<MonoPoolManager>},
    {"EntityManager", Tick<Logic::Entity::EntityManager>},
    {"AtlasManager", Tick<AtlasManager>},
    {"ClientTime", Tick<ClientTime>},
    {"LuaDataManager", Tick<script::LuaDataManager>},
    {"GameUIManager", Tick<GameUIManager>},
    {"BehaviourTreeManager", Tick<Logic::TreeAI::BehaviourTreeManager>},
    {"FreezeFrameManager", Tick<Logic::Fight::FreezeFrameManager>},
    {"BundleBrokenManager", Tick<BundleBrokenManager>},
    {"CustomManager", UpdateHands},
    {"ClassObjPoolBase", [](float) { ClassObjPoolBase::OnUpdate(); }},
    {"LuaInstance", UpdateScripts},
    {"ServiceFramework", UpdateLocalService},
    {"ActionReportManager", UpdateReplay},
};

constexpr FrameworkStep kCachesToClear[] = {
    {"BulletManager", Clear<Logic::Entity::BulletManager>},
    {"PoolManager", Clear<Pool::PoolManager>},
    {"MonoPoolManager", Clear<MonoPoolManager>},
    {"ParticleManager", ClearEffects},
    {"MaterialLoadManager", Clear<Logic::Loader::MaterialLoadManager>},
    {"UIConfig", Clear<UIConfig>},
    {"WaitLoadUIManager", Clear<WaitLoadUIManager>},
    {"LuaDataManager", DisposeSheets},
};

constexpr FrameworkStep kLogicToClear[] = {
    {"GameControl", [] { script::GameControl::GetInstance().Dispose(); }},
    {"AssetManager", ForgetAssets},
    {"TimerManager", Clear<TimerManager>},
    {"EntityManager", Clear<Logic::Entity::EntityManager>},
    {"MapManager", Clear<MapManager>},
    {"AtlasManager", Clear<AtlasManager>},
    {"ClientTime", Clear<ClientTime>},
    {"GameUIManager", Clear<GameUIManager>},
    {"ParticleManager", Clear<ParticleManager>},
    {"LangManager", Destroy<LangManager>},
    {"NetManager", Clear<Net::NetManager>},
    {"GameQuality", GameQuality::Clear},
    {"PeakArenaUtils", ClientCode::GameLogic::PeakArena::PeakArenaUtils::ClearCache},
    {"AvatarSceneManager", ClearStages},
    {"TPCamera", QuietCamera},
    {"LuaInstance", ClearScripts},
    {"UpdateConfDataManager", Destroy<UpdateConfDataManager>},  // an update may bring another sheet
};

constexpr FrameworkStep kSystemsToDestroy[] = {
    {"ActorManager", Destroy<Logic::Entity::ActorManager>},
    {"NetManager", Destroy<Net::NetManager>},  //
    {"PoolManager", Destroy<Pool::PoolManager>},
    {"EntityManager", Destroy<Logic::Entity::EntityManager>},
    {"BehaviourTreeManager", Destroy<Logic::TreeAI::BehaviourTreeManager>},
    {"FrameSyncMgr", Destroy<FrameSyncMgr>},
    {"ParticleManager", Destroy<ParticleManager>},
    {"FPSStatics", Destroy<FPSStatics>},
    {"BundleBrokenManager", Destroy<BundleBrokenManager>},
    {"AssetManager", DestroyAssets},
    {"AutoLoadManager", Destroy<AutoLoadManager>},  // before the stores close
};

/// The table, and behind it what the modules ask for.
template <const auto& table, auto wish>
auto WithModules() {
  static const std::vector steps = [] {
    std::vector all(std::begin(table), std::end(table));
    for (const auto& [folder, module] : core::Modules()) {
      if (module.*wish) all.push_back({folder, module.*wish});
    }
    return all;
  }();
  return std::span(steps);
}

}  // namespace

std::span<const FrameworkStep> BaseSystems() {
  return kBaseSystems;
}
std::span<const FrameworkStep> CoreSystems() {
  return WithModules<kCoreSystems, &core::Module::start>();
}
std::span<const FrameworkTick> FrameTicks() {
  return WithModules<kFrameTicks, &core::Module::tick>();
}
std::span<const FrameworkStep> CachesToClear() {
  return WithModules<kCachesToClear, &core::Module::clear>();
}
std::span<const FrameworkStep> LogicToClear() {
  return kLogicToClear;
}
std::span<const FrameworkStep> SystemsToDestroy() {
  return kSystemsToDestroy;
}

}  // namespace Game::Common
