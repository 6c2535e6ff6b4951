#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene/routine.h"
#include "ui/ui_panel_base.h"

class UIHeadDynamicInfo;
namespace engine::UI {
class Sprite;
}

/// Shows the texts that float over fighters. Later ones push earlier ones of the same fighter up.
class CHeadNamePanel final : public Game::Common::UIPanelBase {
 public:
  static constexpr int MAX_SCENECOUNT = 30;         // no more are made
  static constexpr int MAX_REMOVECOUNT = 60;        // no more wait
  static constexpr int INIT_REMOVE_COUNT = 10;      // one more is made in advance
  static constexpr int MAX_UIPANELCHILDCOUNT = 2;   // of a container that takes another text
  static constexpr int s_MaxDynamicDepth = 10'000;  // then depths begin again

  const std::vector<engine::Ptr<UIHeadDynamicInfo>>& shownTexts() const { return active_; }  // the oldest first

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_Window", self.window_);
    field("m_HeadDynTemObj", self.template_);
    field("namePanels", self.namePanels_);
    field("UnSeenNode", self.unseenNode_);
    field("m_SpriteAtals", self.spriteAtlas_);
  }

 protected:
  void OnPanelStart() override;
  void OnRemove() override;
  void OnShow() override;
  void OnClose() override;
  void OnRegisterEvent() override;

 private:
  void OnFloatText(int entityId, int kind, const std::string& words, int shield);
  UIHeadDynamicInfo* Take();
  UIHeadDynamicInfo* Make(engine::SceneObject& parent);
  engine::SceneObject* FindContainer() const;
  int NextDepth(int entityId);
  void Release(UIHeadDynamicInfo& text);
  void ReleaseAll();
  engine::Routine CheckEnds();

  engine::Ptr<engine::SceneObject> window_, template_;
  std::vector<engine::Ptr<engine::Transform>> namePanels_;  // texts are spread over them
  engine::Ptr<engine::Transform> unseenNode_;               // where idle texts are
  engine::Ptr<engine::UI::Sprite> spriteAtlas_;
  bool isEnabled_ = false;
  std::vector<engine::Ptr<UIHeadDynamicInfo>> active_, idle_;
  std::unordered_map<int, int> depths_;  // the next one of each fighter
  engine::RoutineHandle check_{};
};
