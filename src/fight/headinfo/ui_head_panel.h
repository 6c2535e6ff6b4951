#pragma once

#include <map>
#include <vector>

#include "ui/ui_panel_base.h"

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
  using ClientEvent = Game::Common::ClientEvent;

  void OnAdd(const ClientEvent& event);
  void OnRemoved(const ClientEvent& event);
  void OnHide(const ClientEvent& event);
  void OnReveal(const ClientEvent& event);
  void OnAsk(const ClientEvent& event);
  void OnUpdateInfo(const ClientEvent& event);
  void OnRemoveAll(const ClientEvent& event);
  void OnBuffChanged(const ClientEvent& event);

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
