#pragma once

#include <vector>

#include "ui/ui_panel_base.h"
#include "ui/widgets/msg_info.h"

namespace Game::Common {

class UIMsgItem;

/// Shows notices one after the other, a few at a time.
class CMessagePanel final : public UIPanelBase {
 public:
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_GmMessageObj", self.gmMessageObject_);
    field("m_UserItemRoot", self.userItemRoot_);
    field("m_UerMsgItemTemplate", self.template_);
  }

 protected:
  void OnPanelStart() override;
  void OnRegisterEvent() override;
  void OnShow() override;
  void OnRemove() override;

 private:
  static constexpr float kInterval = 0.2f;  // real seconds between two notices

  void SetShowUserMsgText();
  void SetShowPlayerMsgText();
  void SetShowItemMsg();
  /// Returns one that is free, made when there is none; null when that is impossible.
  UIMsgItem* FindFree();
  void Show(UIMsgItem& item, const MsgInfo& info);
  /// Ends the notice in the middle for a new one. False when it says the same: then it stays a little longer.
  bool MakeRoom(const std::string& text);

  engine::Ptr<engine::SceneObject> gmMessageObject_, userItemRoot_, template_;
  std::vector<engine::Ptr<UIMsgItem>> items_;
  MsgInfoList waiting_;
  int maxPlaying_ = 3, playing_ = 0;
  float lastPlayTime_ = -kInterval;  // real time
};

}  // namespace Game::Common
