/*
 * Grades the device, reads from a config sheet what each quality level allows, and switches
 * rendering, shadows, frame rate and loading to the level in force. Init caches the three levels,
 * lets a script correct the hardware grade and ends in SetQuality, which copies the level's values
 * to mCurrentQualityInfo and then runs the switches in the order of their table. Resolution is
 * handled apart from that: changeResolutionLevel computes a size and marks it as pending, and
 * setResolution applies it once.
 */
#include "render/quality/game_quality.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "core/enum_names.h"
#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/device/platform.h"
#include "engine/device/quality.h"
#include "engine/graphics/shader.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "render/lighting/hux_light_manager.h"
#include "render/lighting/shadow_manager.h"
#include "render/lighting/texture_loader.h"
#include "render/post/pp_controller.h"
#include "render/quality/game_quality_setting.h"
#include "render/quality/graphic_quality.h"
#include "render/quality/hux_quality.h"
#include "render/quality/lod.h"
#include "render/shadow/shadow_render.h"
#include "resources/assets/asset_manager.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/host/call.h"

using engine::Screen;
using Game::Common::AssetManager;
using Game::Common::GameDebugLog;
using Setting = GameQualitySetting;

namespace {

// Without a row for the level the defaults of GameQualityInfo stay, apart from the level itself
// and the player's saved choice of resolution.
GameQualityInfo ReadInfo(QualityLevelType level) {
  GameQualityInfo info;
  info.QualitySettingsLevel = level;
  // The setting says whether to keep the picture sharp, so it is the opposite of ChangeResolution.
  if (Setting::HaveResolutionClarity()) info.ChangeResolution = !Setting::GetResolutionClarity();
  script::Row<Game::Config::ConfQualityInfo> row;
  engine::Guard("reading what a quality level allows", [&] {
    row = script::LuaDataManager::GetInstance().GetEntitySheetById<Game::Config::ConfQualityInfo>(
        static_cast<int>(level), false);
  });
  if (!row) return info;
  info.StaticObjectLayerClipDistance = row->static_object_layer_clip_distance();
  info.DynamicObjectLayerClipDistance = row->dynamic_object_layer_clip_distance();
  info.StaticEffectLayerCullDistance = row->static_effect_layer_cull_distance();
  info.PlayerLayerCullDistance = row->player_layer_cull_distance();
  info.MonsterLayerCullDistance = row->monster_layer_cull_distance();
  // Whoever gets no shadow map on this machine keeps a round shadow.
  info.ShadowQuality = static_cast<QualityLevelType>(std::min(row->shadow_quality(), engine::Quality::most));
  info.ShaderLod = row->shader_lod();
  info.ScreenBloom = row->screen_bloom();
  info.DepthOfField = row->depth_of_field();
  info.DistortEffect = row->distort_effect();
  info.AntiAliasing = row->anti_aliasing();
  info.ScreenScale = row->screen_scale();
  info.MaxResolution = row->max_resolution();
  info.MaxPPI = row->max_ppi();
  info.LoadCountPerTick = row->load_count_per_tick();
  return info;
}

// --- What a new level switches --------------------------------------------------------------------------------

void SwitchSceneDetails() {
  LODCtrl::SetActive(GameQualityBase::mQualityLevel >= QualityLevelType::Medium);
}
void LoadRelief() {
  // Lower levels do nothing here, so this does not take back what High has restored.
  if (GameQualityBase::mQualityLevel == QualityLevelType::High) TextureLoader::RestoreTextureNormal();
}
void SwitchEngineSettings() {
  const QualityLevelType level = GameQualityBase::mCurrentQualityInfo.QualitySettingsLevel;
  GameDebugLog::Log("setQualitySetting level:" + core::EnumName(level));
  // The engine's levels are addressed with the enum's own number, 1 to 3.
  engine::Quality::index = static_cast<int>(level);
}
void SetFrameRate() {
  // Low and Medium stay at 30 whatever mEnableHiFPS says. High either waits for the vertical sync
  // with a target of -1, or runs without it at 60.
  engine::Clock::targetFrameRate = 30;
  if (GameQualityBase::mQualityLevel < QualityLevelType::High) return;
  engine::Quality::verticalSyncs = GameQuality::mEnableHiFPS ? 1 : 0;
  engine::Clock::targetFrameRate = GameQuality::mEnableHiFPS ? -1 : 60;
}
void DropUnusedAssets() {
  if (auto* const assets = AssetManager::Find()) assets->UnloadUnusedAssets(false);
}

void SwitchRoundShadows() {
  using namespace Game::Logic::Entity;
  ShadowManager::Manager().ShowShadow(true);
  const auto* const entities = EntityManager::Find();
  // The level can be set before there is an entity manager; then there are no characters to go
  // through.
  if (!entities) return;
  for (CharacterEntity* const each : entities->characters()) {
    if (!each->IsDead()) each->OnBlackShadow(Game::Common::GlobalDefine::BALCK_SHADOW_NAME);
  }
}

void SwitchPostProcessing() {
  PPController::EnableAll(GameQuality::CanEnablePP(), false);
}

/// In this order.
constexpr void (*kSwitches[])() = {
    SwitchSceneDetails,
    LoadRelief,
    SwitchEngineSettings,
    SwitchPostProcessing,
    AutoHideByQuality::CheckAll,
    SwitchRoundShadows,
    GameQuality::setHuxLightQuality,
    SetFrameRate,
    GraphicQuality::ChangeGraphicQuality,
    DropUnusedAssets,
};

}  // namespace

GameQualityInfo& GameQuality::InfoOf(QualityLevelType level) {
  // Levels count from 1 and slots from 0, so the level must be 1 to 3; check others with IsLevel
  // first. A slot is read at its first use and kept until Reset.
  auto& info = infos_[static_cast<int>(level) - 1];
  if (!info) info = ReadInfo(level);
  return *info;
}

bool GameQuality::IsLevel(QualityLevelType level, const char* user) {
  const bool valid = level >= QualityLevelType::Low && level <= QualityLevelType::High;
  if (!valid)
    GameDebugLog::LogError(std::string(user) + ": no quality level " + std::to_string(static_cast<int>(level)));
  return valid;
}

void GameQuality::Init() {
  if (inited_) return;
  changeResolution_ = false;
  for (const auto level : {QualityLevelType::High, QualityLevelType::Medium, QualityLevelType::Low}) InfoOf(level);
  // Taken before any change of resolution, since changeResolutionLevel scales from this size and
  // not from the current one.
  OriginScreenWidth = Screen::width;
  OriginScreenHeight = Screen::height;
  const bool saved = Setting::HaveQualitySetting();
  mQualityLevel =
      saved ? static_cast<QualityLevelType>(std::clamp(Setting::GetQualitySetting(), 1, 3)) : mHardWareLevel;

  // HuxQuality counts its grades from 0, the levels here start at 1.
  mHardWareLevel = static_cast<QualityLevelType>(static_cast<int>(HuxQuality::GetHardwareQuality()) + 1);
  GameDebugLog::Log("HuxQuality.GetHardwareQuality: " + core::EnumName(mHardWareLevel));
  // Set before the script runs, so that it finds the device's own grade in force. A saved choice
  // of the player outranks both grades.
  if (!saved) mQualityLevel = mHardWareLevel;
  if (script::HasFunction("HardwareQuality.Init")) script::Call("HardwareQuality:Init");
  if (!saved) mQualityLevel = mHardWareLevel;  // as the script left it
  // Must come before SetQuality, whose switches read the flag in SetFrameRate.
  if (Setting::HaveHiFPS()) mEnableHiFPS = Setting::GetHiFPS();

  GameDebugLog::Log(
      core::FormatText("GameQuality.Init: quality={0}, hardware={1}, cpu={2}, gpu={3}, memory={4}, resolution={5}, "
                       "ppi={6}, screenInches={7}, enableHiFPS={8}, saved={9}",
                       {core::EnumName(mQualityLevel), core::EnumName(mHardWareLevel), core::EnumName(mCpuQuality),
                        core::EnumName(mGpuQuality), core::EnumName(mMemoryQuality), mResolutionLevel, PPI,
                        ScreenInches, mEnableHiFPS, saved}));
  SetQuality(mQualityLevel);
  PaceLoading();
  // Set last, so hasBegun turns true only after the level has been applied.
  inited_ = true;
}

void GameQuality::SetQuality(QualityLevelType level) {
  if (!IsLevel(level, "SetQuality")) return;
  mQualityLevel = level;
  // A reference into the cache: the two values changed below are remembered for this level too.
  GameQualityInfo& info = InfoOf(level);
  // Read again each time, because the player may have changed the setting since the level was
  // cached.
  if (Setting::HaveResolutionClarity()) {
    info.ChangeResolution = !Setting::GetResolutionClarity();
    info.ScreenResolution = std::max(Screen::width, Screen::height);
  }
  // Copied before the loop, as SwitchEngineSettings takes its level from here.
  mCurrentQualityInfo = info;
  // Also needed before the loop: setHuxLightQuality is one of the switches and returns early
  // without it.
  switched_ = true;
  for (auto* change : kSwitches) engine::Guard("changing the quality", change);
}

void GameQuality::SaveQualitySetting(QualityLevelType level, bool force) {
  if (!IsLevel(level, "SaveQualitySetting") || (!force && level == mQualityLevel)) return;
  Setting::SetQualitySetting(static_cast<int>(level));
  // Carries the present choice over to the new level, because SetQuality reads this setting back:
  // a ChangeResolution of true is saved as false and comes back as true.
  Setting::SetResolutionClarity(!mCurrentQualityInfo.ChangeResolution);
  SetQuality(level);
}

void GameQuality::SetEnableHiFPS(bool on) {
  mEnableHiFPS = on;
  // Shows at once, though on High alone; the saved value is read by the next Init.
  SetFrameRate();
  Setting::SetHiFPS(on);
}

void GameQuality::SetHarewareQuality(QualityLevelType cpu, QualityLevelType gpu, QualityLevelType memory,
                                     QualityLevelType hardware) {
  // Just the hardware level is checked, since it picks a slot in the cache. If it is refused, the
  // other three grades are dropped with it.
  if (!IsLevel(hardware, "SetHarewareQuality")) return;
  mCpuQuality = cpu;
  mGpuQuality = gpu;
  mMemoryQuality = memory;
  mHardWareLevel = hardware;
  // Changes no level in force: Init picks up the new grade if its script calls this, while later
  // calls leave mQualityLevel as it is.
  mResolutionLevel = InfoOf(hardware).ScreenScale;
}

void GameQuality::SetScreenInfo(float screenInches, int ppi) {
  ScreenInches = screenInches;
  PPI = ppi;
}

void GameQuality::PaceLoading() {
  // Goes by what the device can do and not by the level that the player has chosen.
  const int count = InfoOf(mHardWareLevel).LoadCountPerTick;
  GameDebugLog::Log("LoadCountPerTick:" + std::to_string(count));
  // Entities get 1 to 5 per tick, while assets have just a lower limit: a count of 8 gives 5 and
  // 8, a count of 0 gives 1 and 1.
  Game::Logic::Entity::EntityManager::LoadCountPerTick = std::clamp(count, 1, 5);
  AssetManager::MAX_ASSET_REQUET_PER_FRAME = std::max(count, 1);
}

// --- Resolution -----------------------------------------------------------------------------------------------

void GameQuality::changeResolutionLevel() {
  changeResolution_ = false;
  const GameQualityInfo& info = mCurrentQualityInfo;
  // Before Init the width is 0, and the height below is divided by it.
  if (OriginScreenWidth <= 0) return;
  // Reads ScreenScale when it is called, so each branch has to set the scale first.
  const auto scaled = [] { return static_cast<int>(ScreenScale * static_cast<float>(OriginScreenWidth)); };
  // The pixel density is unknown until SetScreenInfo has told it; the sheet's scale and its widest
  // picture serve instead.
  if (PPI < 1) {
    ScreenScale = info.ScreenScale;
    targetWidth_ = std::min(scaled(), info.MaxResolution);
  } else {
    if (info.MaxPPI > 0 && info.MaxPPI < PPI) {
      // Rounded to hundredths: 300 allowed on a screen of 440 gives 0.68, which makes 1632 of a
      // width of 2400.
      ScreenScale = std::round(static_cast<float>(info.MaxPPI) / static_cast<float>(PPI) * 100) / 100;
    }
    targetWidth_ = scaled();
  }
  // Multiplied before it is divided, to keep the proportions in whole numbers: 1632 * 1080 / 2400
  // is 734.
  targetHeight_ = targetWidth_ * OriginScreenHeight / OriginScreenWidth;
  changeResolution_ = ScreenScale != 1 && engine::platform != engine::Platform::Windows;
  GameDebugLog::Log(
      core::FormatText("target wh:{0}*{1} org:{2}*{3} scale:{4} ppi:{5}",
                       {targetWidth_, targetHeight_, OriginScreenWidth, OriginScreenHeight, ScreenScale, PPI}));
}

void GameQuality::setResolution() {
  // The mark is cleared as it is read, so a second call does nothing until a new size has been
  // computed.
  if (!std::exchange(changeResolution_, false)) return;
  Screen::SetResolution(targetWidth_, targetHeight_, true);
  GameDebugLog::Log("setResolution complete : " + std::to_string(targetWidth_) + "*" + std::to_string(targetHeight_));
}

bool GameQuality::IsNeedChangeResolution() {
  // Ask this before setResolution, which looks at the pending mark but not at ChangeResolution.
  return mCurrentQualityInfo.ChangeResolution && changeResolution_;
}

int GameQuality::CompareRes(const Screen::Resolution& a, const Screen::Resolution& b) {
  // Compares the number of pixels, not the width: 1920*1080 comes before 2560*720.
  const int first = a.width * a.height, second = b.width * b.height;
  return first > second ? -1 : first < second ? 1 : 0;
}

// --- Light and shadow -----------------------------------------------------------------------------------------

void GameQuality::setHuxLightQuality() {
  // Until SetQuality has run, the light model chosen elsewhere stays.
  if (!switched_) return;
  if (mQualityLevel == QualityLevelType::Low) HuxLightManager::UseNone();
  if (mQualityLevel == QualityLevelType::Medium) HuxLightManager::UseLambert();
  if (mQualityLevel == QualityLevelType::High) HuxLightManager::UseBlinnPhone();
  // Set to false on the other levels as well, or the keyword would outlast a change away from Low.
  engine::Shader::globals.Enable("LOW", mQualityLevel == QualityLevelType::Low);
}

void GameQuality::OnEnterScene() {
  // The level is the same as before, so just these two switches are repeated for the new scene.
  LoadRelief();
  SwitchSceneDetails();
}

void GameQuality::setRealShadow() {
  const engine::Camera* const camera = GraphicQuality::mainCamera();
  auto* const shadows = camera ? camera->object().Get<ShadowRender>() : nullptr;
  if (!shadows) return;
  shadows->setShadowQuality(ShadowRender::ShadowQuality::Low, true);
  // Keeps the target that the shadows already follow, where ApplicationGraphic::EnterScene gives
  // them a new one.
  shadows->OpenShadow(shadows->_centerTarget.get(), true);
}

void GameQuality::Reset() {
  // An empty slot makes the next InfoOf read the sheet again.
  for (auto& info : infos_) info.reset();
  inited_ = switched_ = changeResolution_ = mEnableHiFPS = false;
  mQualityLevel = mHardWareLevel = QualityLevelType::High;
  mCpuQuality = mGpuQuality = mMemoryQuality = QualityLevelType::Medium;
  mCurrentQualityInfo = {};
  mResolutionLevel = 0.75f;
  PPI = 0;
  ScreenInches = ScreenScale = 1;
}
