/*
 * Builds coloured log lines and passes them through LogError or Log, so the switch and the mask
 * still apply.
 */
#include "common/log/game_debug_log.h"

#include <cmath>
#include <cstdio>
#include <string>

namespace Game::Common {

void GameDebugLog::LogByColor(std::string_view message, engine::Color color, LogTypeFlag logFlag) {
  // Clamping keeps each channel to two hex digits: 0.5 gives 127.5, rounded to 128, written as 80.
  const auto channel = [](float value) { return static_cast<unsigned>(std::lround(engine::Clamp01(value) * 255)); };
  char code[16];
  std::snprintf(code, sizeof code, "%02X%02X%02X", channel(color.r), channel(color.g), channel(color.b));
  const std::string text = "<color=#" + std::string(code) + ">" + std::string(message) + "</color>";
  if (logFlag == LogTypeFlag::Error) LogError(text);
  if (logFlag == LogTypeFlag::Log) Log(text);
}

}  // namespace Game::Common
