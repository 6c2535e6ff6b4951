/*
 * Fills a buff from its ConfBuff row and resets it on its return to the pool.
 */
#include "entity/buff/buff_info.h"

#include "local_service/rules/buff_info.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Buff {

void BuffInfo::Init(int templateId, int entityId) {
  templateId_ = templateId;
  entityId_ = entityId;
  const auto row = script::FindRow<Config::ConfBuff>(templateId, false);
  // Without a row the ids are set all the same, and the rest keeps its defaults.
  if (!row) return;
  buffType_ = static_cast<EBuffType>(row->effect_type());
  isForever_ = row->keep_time() <= 0;
  sort_ = row->icon_sort();
}

void BuffInfo::OnRelease() {
  templateId_ = entityId_ = count = attackerId = sort_ = 0;
  leftTime = 0;
  buffType_ = {};
  isForever_ = false;
  effects_.clear();
}

}  // namespace Game::Logic::Buff
