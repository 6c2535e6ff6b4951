/*
 * Reads colours from a script table on demand and keeps the results. ColorOf and TextOf look in
 * their arrays first and search the table only for an entry that still has its start value; Table
 * loads the script module at the first request.
 */
#include "ui/ui_config.h"

#include "common/log/game_debug_log.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {
namespace {

constexpr const char* kModule = "GameLogic/GlobalControl/UIConfig";
// In the order of the enum Quality, whose values index this array.
constexpr const char* kKeys[] = {"Gray", "White", "Green", "Blue", "Purple", "Orange", "Red", "Violet", "LightGreen"};
constexpr engine::Color kWhite{1, 1, 1, 1};

}  // namespace

void UIConfig::Clear() {
  data_ = nullptr;
  isLoaded_ = false;
}
std::shared_ptr<script::LuaDataInfo> UIConfig::Table() {
  // The flag is set before loading, so a failed load is not repeated at each request; Clear
  // permits another try.
  if (!std::exchange(isLoaded_, true)) {
    engine::Guard("loading the colours of qualities",
                  [this] { data_ = script::LuaDataManager::GetInstance().LoadLuaData(kModule, false); });
  }
  return data_ ? data_->GetValue<script::LuaDataInfo>("QualityColor") : nullptr;
}

engine::Color UIConfig::GetQualityColor(const std::string& color) {
  const auto table = Table();
  if (!table) return kWhite;
  const auto parts = table->GetValue<script::LuaDataInfo>(color.c_str());
  if (!parts || parts->GetCount() != 4) {
    GameDebugLog::LogError("The color must has (r,g,b,a) component");
    return kWhite;
  }
  // The script counts from 1, and components are scaled from 255 to 1: 51 gives 0.2.
  const auto part = [&](int index) { return static_cast<float>(parts->GetValue<int>(index)) / 255; };
  return {part(1), part(2), part(3), part(4)};
}
std::string UIConfig::GetQualityColorString(const std::string& color) {
  const auto table = Table();
  return table ? table->GetValue<std::string>(color.c_str()) : std::string();
}

engine::Color UIConfig::ColorOf(Quality quality) {
  engine::Color& color = colors_[quality];
  // White stands for "not read yet", so an entry that is really white is looked up each time.
  if (color == kWhite) color = GetQualityColor(kKeys[quality]);
  return color;
}
const std::string& UIConfig::TextOf(Quality quality) {
  std::string& text = texts_[quality];
  if (text.empty()) text = GetQualityColorString(std::string(kKeys[quality]) + "16");
  return text;
}

}  // namespace Game::Common
