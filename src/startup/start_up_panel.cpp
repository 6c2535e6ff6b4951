/*
 * Shows the notices of the start. Opening sets the title, empties the tip line and then
 * subscribes, so a tip has to be sent after opening. The bar stays hidden until progress arrives.
 */
#include "startup/start_up_panel.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "startup/inner_text.h"

namespace Game::Common {

void CStartUpPanel::OpenPanel() {
  const std::string title = InnerText::GetText(InnerTextDefine::GameName);
  if (title_ && !title.empty()) title_->SetText(title);
  UpdateTips("");
  StartUpAdvanced.Hear<&CStartUpPanel::UpdateProgress>(this);
  StartUpTip.Hear<&CStartUpPanel::UpdateTips>(this);
}

void CStartUpPanel::UpdateTips(const std::string& text) {
  GameDebugLog::Log("UpdateTips->" + text);
  if (m_Tips) m_Tips->SetText(text);
}
void CStartUpPanel::UpdateProgress(float value) {
  const int percent = static_cast<int>(value * 100);
  // Cut down to whole percent: 0.25 gives 25%, while 0.004 gives 0 and an empty label.
  if (m_Precent) m_Precent->SetText(percent < 1 ? "" : std::to_string(percent) + "%");
  if (m_Progress) m_Progress->SetValue(value);
  ShowBar(true);
}
void CStartUpPanel::ShowBar(bool show) {
  if (m_Progress) m_Progress->object().SetActive(show);
}

}  // namespace Game::Common
