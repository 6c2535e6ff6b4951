/*
 * Passes the buff changes of one entity on to an icon panel. RegisterEventsWithEntityId picks the
 * entity and starts to listen; OnBuffChangedEvent then filters by entity, buff type and template
 * id, and adds or removes one entry for each perform row that has an icon. Unregistering stops
 * this flow but leaves the icons in the panel.
 */
#include "entity/buff/hero_buff_panel.h"

#include "common/events/notices.h"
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
    Common::BuffChanged.Hear<&HeroBuffPanel::OnBuffChangedEvent>(this);
  }
  if (buffIconPanel_) buffIconPanel_->Clear();
}

void HeroBuffPanel::UnregisterEvents() {
  Common::BuffChanged.Forget<&HeroBuffPanel::OnBuffChangedEvent>(this);
  entity_ = nullptr;
  specificBuffTemplateIds_.clear();
}

void HeroBuffPanel::OnBuffChangedEvent(int entityId, int buffId, EBuffOperateType operation) {
  if (!entity_ || !buffIconPanel_ || entityId != entity_->entityId()) return;
  // A removal needs the buff to be found here too, so it must be told before the manager lets go
  // of it.
  const auto* const buff = entity_->buffMgr()->GetBuffInfo(buffId);
  // Bit n stands for buff type n: with buffDisplayType_ 5, types 0 and 2 pass and type 1 does not.
  if (!buff || !(buffDisplayType_ >> static_cast<int>(buff->buffType()) & 1)) return;
  if (!specificBuffTemplateIds_.empty() && !specificBuffTemplateIds_.contains(buff->templateId())) return;
  const auto row = script::FindRow<Config::ConfBuff>(buff->templateId());
  if (!row || operation == EBuffOperateType::REFRESH) return;
  for (const int id : row->performid()) {
    const auto perform = script::FindRow<Config::ConfBuffPerform>(id, false);
    if (!perform || perform->icon().empty()) continue;
    operation == EBuffOperateType::ADD ? buffIconPanel_->AddBuff(*buff, id) : buffIconPanel_->RemoveBuff(*buff, id);
  }
}

}  // namespace Game::Logic::HeadInfo
