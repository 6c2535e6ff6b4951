#pragma once

#include <map>
#include <vector>

#include "common/buff_operate_type.h"
#include "common/entity_kinds.h"
#include "ui/ui_panel_base.h"

namespace engine {
class Camera;
}

class UIHeadInfo;

/// Gives every fighter what follows its head, and tells each what concerns it. Idle ones wait for the next fighter.
class UIHeadPanel final : public Game::Common::UIPanelBase {
 public:
  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_HeadTempletes", self.templates_);
  }

 protected:
  void OnShow() override;
  void OnRegisterEvent() override;

 private:
  void OnAdd(int id, std::optional<Game::Common::EFightGroup>, engine::Camera* camera);
  void OnUpdateInfo(int id, std::optional<Game::Common::EFightGroup> group, engine::Camera* camera);
  void OnHide(int entityId);
  void OnReveal(int entityId);
  void OnAsk(int entityId);
  void OnRemoveAll();
  void OnBuffChanged(int entityId, int buffId, EBuffOperateType operation);

  UIHeadInfo* Find(int entityId) const;
  /// Returns an idle one, or a new one; null for fighters without.
  UIHeadInfo* GetHeadTemplete(int entityId);
  void Release(int entityId);
  void Add2Cache(UIHeadInfo& info);

  std::vector<engine::Ptr<UIHeadInfo>> templates_;            // see HeadInfoMgr::GetHeadInfoIndex
  std::map<int, engine::Ptr<UIHeadInfo>> infos_;              // by fighter
  std::map<int, std::vector<engine::Ptr<UIHeadInfo>>> idle_;  // by template
  int made_ = 0;
};
