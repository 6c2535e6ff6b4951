/*
 * Draws the tabs of the open debugger other than the log, each by a method that DrawTab picks from
 * debugType_. The methods keep hardly any state: they read the current values from the engine and
 * the game's managers on each pass, show them as text and let buttons write straight back. Except
 * for the command tab, which lays out its own rectangles, they place their controls through the
 * one Page that DrawTab makes. Managers that may not exist are asked for by pointer and checked
 * before use.
 */
#include <malloc.h>

#include <cmath>

#include "common/events/client_event_manager.h"
#include "common/files/down_load_file_record.h"
#include "common/log/game_debug_log.h"
#include "common/log/performance_analysis_manager.h"
#include "common/settings/player_prefs_ex.h"
#include "common/state/frame_sync_mgr.h"
#include "core/format_text.h"
#include "core/parse.h"
#include "devtools/debug_draw_manager.h"
#include "devtools/debugger.h"
#include "devtools/gm_command.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/device/device.h"
#include "engine/device/gyroscope.h"
#include "engine/device/input.h"
#include "engine/device/platform.h"
#include "engine/device/quality.h"
#include "engine/device/screen.h"
#include "engine/files/settings_store.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/physics/physics.h"
#include "engine/ui/touch_camera.h"
#include "entity/skill/bullet.h"
#include "fight/action_report_manager.h"
#include "fight/freeze_frame_manager.h"
#include "platform/plugin_tool.h"
#include "platform/sdk.h"
#include "render/lighting/hux_light_manager.h"
#include "render/lighting/hux_soft_shadow_param.h"
#include "render/post/pp_controller.h"
#include "render/quality/game_quality.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "script/host/call.h"
#include "script/host/lua_instance.h"
#include "showcase/avatar_scene.h"
#include "showcase/avatar_scene_manager.h"
#include "ui/game_ui_manager.h"
#include "ui/safe_area_adapter_config.h"

namespace Game::Utility {

using Gui::Page;

namespace {

constexpr float kSmall = 30, kMiddle = 50;  // buttons
// Decimal megabytes; the integer division in DrawMemory cuts off the rest, so 1999999 bytes show
// as 1MB.
constexpr std::size_t kMegabyte = 1000000;

std::string OneDecimal(float value) {
  return core::FormatText("{0:F1}", {value});
}

using Line = std::pair<const char*, std::string>;
void List(Page& page, std::initializer_list<Line> lines) {
  for (const auto& [name, value] : lines) page.Label(name + value);
}

const char* NameOf(engine::Platform platform) {
  // Indexed by the value of the enumerator, so the names must stand in the order of
  // engine::Platform, and a platform added there needs a name here.
  constexpr const char* kNames[] = {"Android", "IPhone", "Windows", "Mac", "Linux", "Editor", "Other"};
  return kNames[static_cast<int>(platform)];
}

/// Shows buttons for one step up or down, not below `least`.
template <class T>
void Steps(Page& page, T& value, T step, T least, const std::string& caption = "") {
  // There is no upper limit. Downwards the value stops at the least one: 0.25 with a step of 0.5
  // and a least of 0 becomes 0, not -0.25. Both buttons change the caller's variable itself.
  if (page.Button("+" + caption)) value += step;
  if (page.Button("-" + caption)) value = std::max(value - step, least);
}

}  // namespace

void Debugger::DrawTab(engine::Rect at) {
  // Goes first because this tab gets the whole rectangle and no scrolling page.
  if (debugType_ == DebugType::GM) return DrawGM(at);
  // A type without an entry draws an empty page. Console has none because OnGui draws the log
  // itself and returns before it gets here.
  constexpr std::pair<DebugType, void (Debugger::*)(Page&)> kTabs[] = {
      {DebugType::Memory, &Debugger::DrawMemory},           {DebugType::System, &Debugger::DrawSystem},
      {DebugType::Screen, &Debugger::DrawScreen},           {DebugType::Quality, &Debugger::DrawQuality},
      {DebugType::Environment, &Debugger::DrawEnvironment}, {DebugType::Debug, &Debugger::DrawDebug},
      {DebugType::Performance, &Debugger::DrawPerformance}};
  Page page(at, scrollTab_);
  for (const auto& [type, draw] : kTabs) {
    if (type == debugType_) (this->*draw)(page);
  }
}

void Debugger::DrawMemory(Page& page) {
  // Large blocks that the allocator maps separately are counted in hblkhd and not in arena, so
  // they are added to the total as well as to the used part.
  const struct mallinfo2 heap = mallinfo2();
  const auto megabytes = [](std::size_t bytes) { return std::to_string(bytes / kMegabyte) + "MB"; };
  // The interpreter reports kilobytes, hence the factor: 24000 become 24576000 bytes and show as
  // 24MB. Without a result the line shows 0MB.
  const double scripts = script::Call<double>("collectgarbage", "count").value_or(0) * 1024;
  page.Label("Memory Information");
  List(page, {{"总内存：", megabytes(heap.arena + heap.hblkhd)},
              {"已占用内存：", megabytes(heap.uordblks + heap.hblkhd)},
              {"空闲中内存：", megabytes(heap.fordblks)},
              {"Lua：", megabytes(static_cast<std::size_t>(scripts))}});
  if (page.Button("卸载未使用的资源")) Common::AssetManager::GetInstance().UnloadUnusedAssets(true);
  // The button comes first in the condition so that it is drawn even when no interpreter runs.
  if (page.Button("使用GC垃圾回收") && script::RunningState()) script::RunningState()->FullGc();
}

void Debugger::DrawSystem(Page& page) {
  using engine::Device, engine::Screen;
  // Several rows below are fixed text, such as the shader level and the device type, and do not
  // follow the device. The model fills both the row for the model and the one for the name.
  const engine::Gpu::Info graphics = engine::Gpu::info();
  page.Label("System Information");
  List(page, {{"操作系统：", Device::operatingSystem()},
              {"系统内存：", std::to_string(Device::systemMemory()) + "MB"},
              {"分辨率：", std::to_string(Screen::width) + " * " + std::to_string(Screen::height)},
              {"刘海：", std::to_string(Adapt::SafeAreaAdapterConfig::SafeAreaX())},
              {"DPI：", std::to_string(std::lround(Screen::dpi))},
              {"处理器：", Common::PluginTool::SharedInstance().GetMobileCPUInfo()},
              {"处理器类型：", Device::processorType()},
              {"处理器数量：", std::to_string(Device::processorCount())},
              {"处理器频率：", std::to_string(Device::processorFrequency())},
              {"显卡：", graphics.name},
              {"显卡类型：", graphics.version},
              {"显存：", std::to_string(Device::graphicsMemory()) + "MB"},
              {"Shader Level：", "45"},
              {"显卡标识：", "0"},  // drivers here do not tell these numbers
              {"显卡供应商：", graphics.vendor},
              {"显卡供应商标识码：", "0"},
              {"设备型号：", Device::model()},
              {"设备名称：", Device::model()},
              {"设备类型：", "Handheld"},
              {"设备语言：", Device::language()},
              {"设置语言：", PlayerPrefsEx::language()},
              {"最大贴图尺寸:", std::to_string(graphics.largestTexture)},
              {"Motion Vector:", core::BoolText(false)},
              {"RGHalf RT:", core::BoolText(engine::Gpu::DrawsInto(engine::Texture::Format::RedGreen))},
              {"ASTC_RGB_4x4:", core::BoolText(false)},
              {"ASTC_RGBA_4x4:", core::BoolText(false)},
              {"平台:", NameOf(engine::platform)},
              {"多点触摸:", core::BoolText(engine::Input::multiTouch)},
              {"陀螺仪:", core::BoolText(engine::Gyroscope::supported)}});
  // Whoever has it can tell the player from others.
  if (page.Button("设备标识：" + (showsIdentifier_ ? Device::uniqueId() : "..."), Gui::kWhite, kSmall)) {
    showsIdentifier_ = !showsIdentifier_;
  }
}

void Debugger::DrawScreen(Page& page) {
  using engine::Screen;
  const std::string size = std::to_string(Screen::width) + " x " + std::to_string(Screen::height);
  page.Label("Screen Information");
  page.Label("分辨率：" + size + " DPI：" + std::to_string(std::lround(Screen::dpi)) + " 全屏： " +
             core::BoolText(Screen::fullScreen) + " 全屏模式：" +
             (Screen::fullScreen ? "FullScreenWindow" : "Windowed"));
  if (page.Button("全屏")) Screen::SetResolution(Screen::width, Screen::height, !Screen::fullScreen);
  page.Label("全部分辨率：");
  for (const Screen::Resolution& each : Screen::resolutions) {
    page.Label(std::to_string(each.width) + " x " + std::to_string(each.height) + " @ " +
               std::to_string(each.refreshRate));
  }
}

void Debugger::DrawQuality(Page& page) {
  using engine::Quality;
  const int index = Quality::index;
  page.Label("Quality Information");
  // Only the two ends get a mark: index 0 is the lowest level and kCount - 1 the highest.
  page.Label("图形质量：" + std::string(Quality::level().name) +
             (index == 0                     ? " [最低]"
              : index == Quality::kCount - 1 ? " [最高]"
                                             : ""));
  constexpr std::pair<const char*, QualityLevelType> kLevels[] = {
      {"高", QualityLevelType::High}, {"中", QualityLevelType::Medium}, {"低", QualityLevelType::Low}};
  for (const auto& [caption, level] : kLevels) {
    if (page.Button(caption)) GameQuality::SaveQualitySetting(level, true);
  }
  for (const bool on : {true, false}) {
    if (!page.Button(on ? "开MSAA" : "关MSAA")) continue;
    for (const auto& camera : engine::Camera::all()) camera->antiAliasing = on;
  }
  const bool isFast = GameQuality::GetEnableHiFPS();
  if (page.Button(isFast ? "关高刷" : "开高刷")) GameQuality::SetEnableHiFPS(!isFast);

  page.NextLine();
  PPController* const post = PPController::GetMain();
  // The layer is null when there is no controller or when the controller has none. In the second
  // case the last branch offers the button that switches effects on; without a controller neither
  // branch draws anything.
  if (PostProcessLayer* const layer = post ? post->CachePPLayer() : nullptr) {
    PostProcessVolume* const volume = post->CachePPVolume();
    // Read once before the buttons, so that caption and action rest on the same state. The volume
    // can be missing although the layer is there, which is why its buttons check it.
    const bool isOn = layer->enabled(), stops = layer->stopNaNPropagation;
    if (page.Button(isOn ? "关PPL" : "开PPL")) post->EnablePP_PPLOnly(!isOn);
    if (page.Button(stops ? "关StopNAN" : "开StopNAN")) post->Enabel_StopNAN(!stops);
    if (volume && page.Button(volume->enabled() ? "关PPV" : "开PPV")) post->EnablePP_PPVOnly(!volume->enabled());
    if (volume && page.Button(volume->isGlobal ? "关global" : "开global")) post->Enabel_IsGlobal(!volume->isGlobal);
    if (page.Button("关PP")) post->EnablePP(false, false);
  } else if (post && page.Button("开PP")) {
    post->EnablePP(true, false);
  }

  page.NextLine();
  bool& light = Logic::Skill::Bullet::sAddRandomLight;
  if (page.Button("开技能光")) light = true;
  if (page.Button("关技能光")) light = false;
  HuxLightManager* const lights = HuxLightManager::Instance.get();
  if (lights) {
    Steps(page, lights->_LightAttrPt.w, 0.5f, 0.0f, "亮度");
    Steps(page, lights->RangeScale, 0.5f, 0.0f, "范围");
    // Steps gives no sign of a change, so the value from before is kept and SetShadowMapPower is
    // called only when it differs.
    const float power = lights->ShadowMapPower;
    Steps(page, lights->ShadowMapPower, 0.5f, 0.0f, "ShadowMapPower");
    if (power != lights->ShadowMapPower) HuxSoftShadowParam::SetShadowMapPower(lights->ShadowMapPower);
  }
  // Read after the buttons, so the label has the new value. The size is two to that power: 10
  // gives 1024 and 10.5 gives 1448.
  const float power = lights ? lights->ShadowMapPower : 0;
  page.Label(std::string("技能光 ") + (light ? "开" : "关") + " 亮度倍率 " +
             OneDecimal(lights ? lights->_LightAttrPt.w : 0) + " 范围倍率 " +
             OneDecimal(lights ? lights->RangeScale : 0) + " ShadowMapSize " +
             (lights ? OneDecimal(power) + " " + std::to_string(std::lround(std::exp2(power))) : "0"));
  List(page, {{"定帧时屏蔽MSAA:", core::BoolText(Logic::Fight::FreezeFrameConfig::BlockMSAA)},
              {"定帧时屏蔽PP:", core::BoolText(Logic::Fight::FreezeFrameConfig::BlockPostProcess)}});
}

void Debugger::DrawEnvironment(Page& page) {
  using engine::Application, engine::Clock;
  page.Label("Environment Information");
  List(page, {{"项目名称：", Application::identifier},
              {"项目版本：", Application::version},
              {"公司名称：", Application::company}});
  page.Label("速度:X " + OneDecimal(Clock::timeScale));
  Steps(page, Clock::timeScale, 1.0f, 0.0f);
  page.Label("帧率:" + OneDecimal(static_cast<float>(Clock::targetFrameRate)));
  Steps(page, Clock::targetFrameRate, 1, 1);
  // Steps stops at 1, so 0 needs a button of its own. From 0 both step buttons lead to 1.
  if (page.Button("Full")) Clock::targetFrameRate = 0;
  page.Label("每帧加载资源个数:" + std::to_string(Common::AssetManager::MAX_ASSET_REQUET_PER_FRAME));
  if (script::LuaInstance::HasInstance()) {
    page.Label("AB包: " + std::to_string(script::LuaInstance::Instance().aliasIndex() + 1));
  }
  if (page.Button("退出程序", Gui::kWhite, kMiddle)) Application::RequestQuit();
  if (page.Button("清理本地缓存", Gui::kWhite, kMiddle)) engine::SettingsStore::DeleteAll();
}

void Debugger::DrawDebug(Page& page) {
  using Logic::Fight::ActionReportManager, Logic::Fight::EActionPlayMode;
  if (auto* const replay = ActionReportManager::Find()) {
    page.Label("战报播放：");
    constexpr std::pair<const char*, EActionPlayMode> kModes[] = {{"正常播放", EActionPlayMode::NORMAL},
                                                                  {"逐帧播放", EActionPlayMode::TICK}};
    for (const auto& [caption, mode] : kModes) {
      bool isOn = replay->playMode() == mode;
      // Acts only on a toggle that was switched on, so the two work as a choice: clicking the
      // active mode changes nothing.
      if (page.Toggle(caption, isOn) && isOn) replay->SetPlayMode(mode);
    }
  }
  page.Label("当前帧数：" + std::to_string(Common::FrameSyncMgr::GetInstance().logicFrameTick));
  if (page.Button("下一帧", Gui::kWhite, kSmall)) engine::Clock::timeScale = 1;
  page.NextLine();

  auto& shapes = DebugDrawManager::GetInstance();
  // Toggle writes into the variable it gets, so the state is copied here and passed on below when
  // a toggle reports a click.
  bool isOn = shapes.enable(), showsActions = shapes.actionBoundsEnable(), logs = Common::GameDebugLog::enableLog;
  if (page.Toggle("Debug信息", isOn)) shapes.SetEnable(isOn);
  if (page.Toggle("Action范围debug信息", showsActions)) shapes.SetActionBoundsEnable(showsActions);
  if (page.Toggle("DebugLog是否开启", logs)) Common::GameDebugLog::enableLog = logs;
  if (page.Button("断开连接", Gui::kWhite, kSmall)) GMClientInterface::CallCmd("disconnect");
  if (page.Button("返回到登录界面", Gui::kWhite, kSmall)) GMClientInterface::CallCmd("backtologin");
  if (const auto* const loader = Common::AutoLoadManager::Find()) {
    page.Label(core::FormatText("{0}/{1}, pending:{2}",
                                {loader->loadedCount(), loader->totalCount(), loader->GetNeedLoadCount()}));
  }

  if (AvatarSceneManager* const stages = AvatarSceneManager::Find()) {
    page.Toggle("avatar debug.", stages->isDebug);
    page.Label("avatarSceneId:" + stages->GetCurrentScenePath());
    const AvatarScene* const stage = stages->currentAvatarScene();
    if (stage) page.Label("avatarScene:" + stage->object().name);
    if (const engine::Camera* const camera = stage ? stage->avatarCamera() : nullptr) {
      // Sends a ray from the avatar camera through the pointer, to list the objects that lie under
      // it.
      const engine::Ray ray = camera->ScreenToRay({engine::Input::mousePosition.x, engine::Input::mousePosition.y});
      int index = 0;
      for (const engine::RayHit& hit : engine::Physics::CastAll(ray.origin, ray.direction)) {
        // Hits without a collider are passed over before index goes up, so the listed ones are
        // numbered 0, 1, 2 without gaps.
        if (!hit.collider) continue;
        const engine::SceneObject& object = hit.collider->object();
        page.Label(core::FormatText("{0}-name:{1}, pos:({2:F1}, {3:F1}, {4:F1}), layer:{5}",
                                    {index++, object.name, hit.point.x, hit.point.y, hit.point.z, object.layer}));
      }
    }
  }
  const auto& cameras = engine::UI::TouchCamera::all();
  // On as soon as one camera logs. A click gives all of them the same value: with one of three on,
  // it switches all three off.
  bool logsTouches = std::ranges::any_of(cameras, &engine::UI::TouchCamera::debug);
  if (page.Toggle("UICamera debug", logsTouches)) {
    for (engine::UI::TouchCamera* const each : cameras) each->debug = logsTouches;
  }

  page.Label("Lua：");
  page.Edit(runtimeScript_, 100);
  if (page.Button("观战", Gui::kWhite, kSmall)) {
    // The presets only replace the text in the field; nothing runs until the last button is
    // clicked, and then only if ExecuteLuaScript allows it.
    runtimeScript_ = "GameDataMgr.GvgReplayMgr:SlideToNextReplayAction(1)";
  }
  if (page.Button("震动", Gui::kWhite, kSmall)) runtimeScript_ = "Game.Utility.Vibrator.Vibrate(0.5, 0.5, 0.5);";
  if (page.Button("执行", Gui::kWhite, kSmall)) ExecuteLuaScript(runtimeScript_);
}

void Debugger::DrawPerformance(Page& page) {
  // Lets touches between the controls reach the game while this tab is open. Both flags are
  // cleared because DrawGM copies boxActive_ into blocksTouches_. OnGui has drawn its box by now,
  // so this counts from the next pass and lasts after a change to another tab, until DrawGM sets
  // it again.
  blocksTouches_ = boxActive_ = false;
  constexpr std::pair<const char*, const char*> kPanels[] = {{"血条", "phb_hpbar_panel"},
                                                             {"瓢字", "head_name_panel"},
                                                             {"英雄头像", "battle_hpshow_panel"},
                                                             {"击杀信息", "prompt_assist_panel"},
                                                             {"战力", "main_challenge_panel"}};
  auto& panels = Common::GameUIManager::GetInstance();
  auto& analysis = Common::PerformanceAnalysisManager::GetInstance();
  for (const bool show : {false, true}) {
    const std::string verb = show ? "打开" : "关闭";
    if (page.Button(verb + "战斗UI")) {
      for (const auto& [caption, panel] : kPanels) panels.ShowPanel(panel, show);
    }
    for (const auto& [caption, panel] : kPanels) {
      if (page.Button(verb + caption)) panels.ShowPanel(panel, show);
    }
    if (page.Button(verb + "战斗特效")) analysis.ShowBattleEffect = show;
    page.NextLine();
  }
  if (page.Button("统计粒子数量")) {
    // Cleared before counting starts, so that results of an earlier run do not mix in.
    analysis.Clear();
    analysis.StatisticsEffect = true;
  }
  if (page.Button("保存统计")) {
    analysis.StatisticsEffect = false;
    analysis.Save();
  }
  if (page.Button("写入本地文件")) Common::DownLoadFileRecord::GetInstance().Save();
  if (page.Button("分析UI堆栈")) panels.PrintStackInfo();
  auto& advertising = larkspire::LkAdvertising::Instance();
  // Both requests use testAdUnit, which scripts can reach through the fields that ExposeTools
  // lists.
  if (page.Button("广告接入测试")) advertising.LoadInterstitial("AdMob", testAdUnit);
  if (page.Button("激励广告接入")) advertising.LoadRewarded("AdMob", testAdUnit);
  if (page.Button("GetNEWToken")) {
    Common::ClientEventManager::GetInstance().PushEvent(Common::CEOnGetNewTokenMessage);
  }
}

void Debugger::DrawGM(engine::Rect at) {
  constexpr float kBox = 100, kSend = 80;
  if (Gui::Button({at.x, at.y, 120, kSmall}, "屏蔽点击", boxActive_ ? Gui::kWhite : Gui::Dim(Gui::kWhite))) {
    boxActive_ = !boxActive_;
  }
  // Copied on each pass, so the button decides while this tab is open, and its choice stays in
  // force in the other tabs except the one for performance, which clears it.
  blocksTouches_ = boxActive_;
  Gui::Edit({at.x, at.y + kSmall, at.width - kSend, kBox}, gmCommand_, true);
  if (Gui::Button({at.x + at.width - kSend, at.y + kSmall, kSend, kBox}, "执行")) {
    for (std::size_t begin = 0; begin < gmCommand_.size();) {
      // Takes one line at a time; without a further line break it reaches to the end of the text.
      // For the four characters a, CR, LF, b the ends are 1, 2 and 4: a runs, the empty piece
      // between the two break characters is skipped, and b runs.
      const std::size_t end = std::min(gmCommand_.find_first_of("\r\n", begin), gmCommand_.size());
      if (end > begin) ExecuteLine(gmCommand_.substr(begin, end - begin));
      begin = end + 1;
    }
  }
  const float top = kSmall + kBox;
  if (auto command = tools_.Draw({at.x, at.y + top, at.width, at.height - top}); command && !command->empty()) {
    // A command picked in the tool window only fills the field, where it can be edited; the button
    // above runs it in a later pass.
    gmCommand_ = std::move(*command);
  }
}

}  // namespace Game::Utility
