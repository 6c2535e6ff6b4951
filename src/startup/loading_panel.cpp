/*
 * Runs the loading screen by clock and notices, not by a measured share of the work. OnShow sends
 * the bar towards target_; from then on OnUpdate calls the script's progress function each frame
 * and lets UpdateProgress judge the bar. When SceneLoadEnded arrives, OnSceneLoaded fills the bar
 * and sets isLoaded_, which the next UpdateProgress turns into ClosePanel and its notices. OnClose
 * undoes what OnShow and RandomImage set up.
 */
#include "startup/loading_panel.h"

#include <cstdio>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "core/parse.h"
#include "core/utf8.h"
#include "engine/clock.h"
#include "engine/random.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/texture_widget.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

/// A parameter of the game; `otherwise` when it is missing or no number.
float Parameter(int id, float otherwise) {
  // The row keeps its number as text, so a missing row and a text that does not parse both end in
  // `otherwise`.
  const auto row = script::FindRow<Config::ConfCommonParam>(id);
  return row ? core::TryParseNumber<float>(row->param1()).value_or(otherwise) : otherwise;
}

/// A random row of a data module, but never the last of several; null when it has none.
script::DataHandle RandomRow(const std::string& module) {
  const script::DataHandle sheet = script::LuaDataManager::GetInstance().LoadLuaData(module);
  const std::vector<int> keys = sheet ? sheet->GetIntKeys() : std::vector<int>();
  if (keys.empty()) return nullptr;
  // The clock is scaled up before the cast so that fractions of a second change the seed too; a
  // plain cast would give the same seed for a whole second.
  engine::Random::Seed(static_cast<std::uint64_t>(engine::Clock::preciseRealTime() * 1e7));
  // Five keys give a count of 4. A single key would give 0, which is raised to 1 so that the range
  // for Random is not empty.
  const int count = std::max(static_cast<int>(keys.size()) - 1, 1);
  return sheet->GetValue<script::LuaDataInfo>(keys[static_cast<std::size_t>(MathUtils::Random(0, count))]);
}

}  // namespace

void CLoadingPanel::OnPanelStart() {
  SceneLoadEnded.Hear<&CLoadingPanel::OnSceneLoaded>(this);
  UpdateLoadingTips.Hear<&CLoadingPanel::OnUpdateTips>(this);
  SceneLoadStarted.Hear<&CLoadingPanel::OnStartLoadingScene>(this);
  duration_ = Parameter(GlobalDefine::LOADING_TARGET_TIME_CONFIG_ID, 2);
  // The sheet holds percentages: 95 becomes a target of 0.95, and a speed of 1 becomes 0.01 per
  // second.
  target_ = Parameter(GlobalDefine::LOADING_TARGET_CONFIG_ID, 95) * 0.01f;
  secondSpeed_ = Parameter(GlobalDefine::LOADING_SPEED_PER_SECONDS_CONFIG_ID, 1) * 0.01f;
}

void CLoadingPanel::OnShow() {
  startTime_ = engine::Clock::realTime();
  isShowing_ = true;
  // The panel can be shown again, so both marks of the previous load have to go before the first
  // UpdateProgress.
  isSecond_ = isLoaded_ = false;
  if (m_BG) m_BG->object().SetActive(true);
  if (m_Tips) m_Tips->SetText("");
  // With a target of 0.95 and 2 seconds the bar moves 0.475 per second. The lower limit of 0.01
  // keeps a duration of 0 from dividing by zero.
  m_Progress->speed = target_ / std::max(duration_, 0.01f);
  m_Progress->SetValue(target_);
  m_Progress->Reset();
  // Missing parameters, or a value that is not a function, give null, so both functions are
  // optional.
  const auto argument = [this](int index) {
    const core::Value value = panelParams ? panelParams->Get(index) : core::Value();
    return value.kind() == core::Value::Kind::Function ? value.function() : nullptr;
  };
  getProgress_ = argument(1);
  // Called last, when the bar and getProgress_ are already set for this showing.
  if (const core::Function onShow = argument(0)) onShow->Call({});
}

void CLoadingPanel::OnUpdate() {
  // Without a progress function UpdateProgress is not reached from here either, so the bar gets no
  // second stage and ClosePanel is not called by the frame.
  if (!isShowing_ || !getProgress_) return;
  getProgress_->Call({});
  UpdateProgress();
}

void CLoadingPanel::UpdateProgress() {
  const float shown = m_Progress->shownValue();
  if (isLoaded_) {
    if (shown >= 1) ClosePanel();
  } else if (shown >= target_ && !isSecond_) {
    // The second stage stops at 0.99, because a full bar is left to OnSceneLoaded. From 0.95 at
    // 0.01 per second it takes about four seconds. isSecond_ keeps this from being set again each
    // frame.
    m_Progress->speed = secondSpeed_;
    m_Progress->SetValue(0.99f);
    isSecond_ = true;
  }
}

void CLoadingPanel::OnSceneLoaded() {
  m_Progress->speed = 0;
  m_Progress->SetValue(1);
  m_Progress->OnUpdate();  // the bar is full at once
  isLoaded_ = true;
  LogTime("OnSceneLoaded Finish.");
}
// A load that begins while the panel is up takes the finished mark back, so UpdateProgress cannot
// reach ClosePanel before the next OnSceneLoaded.
void CLoadingPanel::OnStartLoadingScene() {
  isLoaded_ = false;
}
void CLoadingPanel::OnUpdateTips(const std::string& tips, bool isUnderWay) {
  if (m_Tips) m_Tips->SetText(tips);
  if (m_LoadingSprite) m_LoadingSprite->object().SetActive(isUnderWay);
}

void CLoadingPanel::ClosePanel() {
  m_Progress->Reset();
  GameUIManager::GetInstance().ShowPanel("loading_animation_panel", true);
  ClientEventManager::GetInstance().PushEvent(GELoadClosed);
  FightPrepared.Push();
}

void CLoadingPanel::OnClose() {
  // A last look at the bar: if the scene became ready after the last OnUpdate, ClosePanel still
  // sends its notices.
  UpdateProgress();
  isShowing_ = false;
  getProgress_ = nullptr;
  m_Progress->object().SetActive(true);
  if (!imagePath_.empty()) AssetManager::GetInstance().UnloadBundle(imagePath_, true);
  if (m_BG) m_BG->SetMainTexture(nullptr);
  imagePath_.clear();
  LogTime("Loading Finish.");
}

void CLoadingPanel::LogTime(const char* what) const {
  char seconds[32];
  std::snprintf(seconds, sizeof seconds, "%.3f", static_cast<double>(engine::Clock::realTime() - startTime_));
  GameDebugLog::Log(std::string(what) + " time:" + seconds);
}

void CLoadingPanel::OnValueChanged() {
  if (!m_LoadHuawenSprite || !m_Progress->foreground) return;
  const auto width = static_cast<float>(m_Progress->foreground->width());
  // The width follows the bar's value and is cut to whole units: 0.5 of 601 gives 300.
  m_LoadHuawenSprite->SetWidth(static_cast<int>(m_Progress->value() * width));
}

void CLoadingPanel::RandomDesc() {
  const script::DataHandle row = RandomRow("GameConfig/Data/ConfLoadingText");
  if (m_DescLabel) m_DescLabel->SetText(row ? row->GetValue<std::string>("desc") : "");
}
void CLoadingPanel::RandomImage() {
  const script::DataHandle row = RandomRow("GameConfig/Data/ConfLoadingImage");
  if (!row) return;
  // Kept in the member because OnClose needs the same path to unload the bundle.
  imagePath_ = row->GetValue<std::string>("image_path");
  AssetManager& assets = AssetManager::GetInstance();
  // A picture in the package is loaded at once, so it is there without delay. If that yields
  // nothing, the asynchronous load below is tried as well.
  if (DownUtils::CheckIsInPack(core::LowerCase(imagePath_))) {
    if (engine::Object* const image = assets.Load(imagePath_)) return ShowImage(image);
  }
  assets.LoadAsync(imagePath_,
                   LoadComplete::While(this, [this](const std::string&, engine::Object* image) { ShowImage(image); }));
}
void CLoadingPanel::ShowImage(engine::Object* image) {
  // An asset that is no texture becomes null in the cast and leaves the background without a
  // picture.
  if (m_BG) m_BG->SetMainTexture(dynamic_cast<engine::Texture*>(image));
}

}  // namespace Game::Common
