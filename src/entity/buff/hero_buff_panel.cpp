#include "entity/buff/hero_buff_panel.h"

#include "common/events/client_event_manager.h"
#include "entity/buff/buff_manager.h"
#include "entity/buff/c_buff_icon_panel.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::HeadInfo {

void HeroBuffPanel::RegisterEventsWithEntityId(int entityId, const std::vector<int>& specificBuffTemplateIdList) {
  UnregisterEvents();
  entity_ = Entity::EntityManager::GetInstance().GetEntity<Entity::CharacterEntity>(entityId);
  if (entity_) {
    specificBuffTemplateIds_ = {specificBuffTemplateIdList.begin(), specificBuffTemplateIdList.end()};
    Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEBuffChanged,
                                                            engine::Bind<&HeroBuffPanel::OnBuffChangedEvent>(this));
  }
  if (buffIconPanel_) buffIconPanel_->Clear();
}

void HeroBuffPanel::UnregisterEvents() {
  Common::ClientEventManager::GetInstance().UnRegisterEvent(Common::GEBuffChanged,
                                                            engine::Bind<&HeroBuffPanel::OnBuffChangedEvent>(this));
  entity_ = nullptr;
  specificBuffTemplateIds_.clear();
}

void HeroBuffPanel::OnBuffChangedEvent(const Common::ClientEvent& event) {
  if (!entity_ || !buffIconPanel_ || event.GetParameter<int>(0) != entity_->entityId()) return;
  const auto* const buff = entity_->buffMgr()->GetBuffInfo(event.GetParameter<int>(1));
  if (!buff || !(buffDisplayType_ >> static_cast<int>(buff->buffType()) & 1)) return;
  if (!specificBuffTemplateIds_.empty() && !specificBuffTemplateIds_.contains(buff->templateId())) return;
  const auto row = script::FindRow<Config::ConfBuff>(buff->templateId());
  const auto operation = event.GetParameter<EBuffOperateType>(2);
  if (!row || operation == EBuffOperateType::REFRESH) return;
  for (const int id : row->performid()) {
    const auto perform = script::FindRow<Config::ConfBuffPerform>(id, false);
    if (!perform || perform->icon().empty()) continue;
    operation == EBuffOperateType::ADD ? buffIconPanel_->AddBuff(*buff, id) : buffIconPanel_->RemoveBuff(*buff, id);
  }
}

}  // namespace Game::Logic::HeadInfo
