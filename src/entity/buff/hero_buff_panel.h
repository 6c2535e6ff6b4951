#pragma once

#include <set>
#include <vector>

#include "common/buff_operate_type.h"
#include "engine/scene/component.h"

class CBuffIconPanel;
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::HeadInfo {

/// Shows the buffs of one hero in a panel; perhaps only those of some kinds or some ids.
class HeroBuffPanel final : public engine::Component {
 public:
  /// Listens to these buffs of an entity; an empty list means all.
  void RegisterEventsWithEntityId(int entityId, const std::vector<int>& specificBuffTemplateIdList);
  void UnregisterEvents();
  void OnDestroy() override { UnregisterEvents(); }

  static void Fields(auto& self, auto&& field) {
    field("m_BuffIconPanel", self.buffIconPanel_);
    field("m_BuffDisplayType", self.buffDisplayType_);
  }

 private:
  void OnBuffChangedEvent(int entityId, int buffId, EBuffOperateType operation);

  engine::Ptr<CBuffIconPanel> buffIconPanel_;
  int buffDisplayType_ = 0;  // a bit for each EBuffType that it shows
  engine::Ptr<Entity::CharacterEntity> entity_;
  std::set<int> specificBuffTemplateIds_;
};

}  // namespace Game::Logic::HeadInfo
