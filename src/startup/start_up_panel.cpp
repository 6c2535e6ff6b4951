#include "startup/start_up_panel.h"

#include "common/log/game_debug_log.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"

namespace Game::Common {

void CStartUpPanel::OpenPanel() {
  UpdateTips("");
  RegisterEvent(EUIEventType::Event_Always, GEStartUIProcess, engine::Bind<&CStartUpPanel::OnProcess>(this));
  RegisterEvent(EUIEventType::Event_Always, GEStartUITips, engine::Bind<&CStartUpPanel::OnTips>(this));
}

void CStartUpPanel::UpdateTips(const std::string& text) {
  GameDebugLog::Log("UpdateTips->" + text);
  if (m_Tips) m_Tips->SetText(text);
}
void CStartUpPanel::UpdateProgress(float value) {
  const int percent = static_cast<int>(value * 100);
  if (m_Precent) m_Precent->SetText(percent < 1 ? "" : std::to_string(percent) + "%");
  if (m_Progress) m_Progress->SetValue(value);
  ShowBar(true);
}
/// The bar belongs to what was told before.
void CStartUpPanel::OnTips(const ClientEvent& event) {
  ShowBar(false);
  if (m_Precent) m_Precent->SetText("");
  UpdateTips(event.GetParameter<std::string>(0));
}
void CStartUpPanel::ShowBar(bool show) {
  if (m_Progress) m_Progress->object().SetActive(show);
}

}  // namespace Game::Common
