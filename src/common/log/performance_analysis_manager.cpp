/*
 * Clears and exports the effect statistics, which are held by FrameStatisticsEffectController and
 * not here. Save writes them as a JSON object with the single member "effectFrameList" and does
 * not reset them; that takes a call to Clear.
 */
#include "common/log/performance_analysis_manager.h"

#include "common/time/frame_statistics_effect_controller.h"
#include "core/record_value.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "rpc/json.h"

namespace Game::Common {

void PerformanceAnalysisManager::Clear() {
  FrameStatisticsEffectController::GetInstance().Clear();
}

void PerformanceAnalysisManager::Save() {
  core::Map statistics;
  statistics.Insert("effectFrameList", core::ToValue(FrameStatisticsEffectController::GetInstance().effectFrameList));
  engine::ReplaceFile(engine::Application::dataPath() + "/FrameData.txt",
                      com::zemo::common::Json::ToString(core::Value(std::move(statistics))));
}

}  // namespace Game::Common
