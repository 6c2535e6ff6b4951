#pragma once

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Label;
class Slider;
}  // namespace engine::UI
namespace Game::Common {
class UIRenderTextureAtlasIcon;
}
namespace Game::Logic::Buff {
class BuffInfo;
}

/// One buff as an icon, with what has passed of its time and how many of it there are.
class CBuffIconItem final : public engine::Component {
 public:
  using BuffInfo = Game::Logic::Buff::BuffInfo;

  void OnInitItem(const BuffInfo& buffInfo, int performId);
  void Clear() { buffInfo_ = nullptr; }
  void OnClick();
  /// Shows a number, from 2 on.
  void SetBuffCount(int count);
  const BuffInfo* buffInfo() const { return buffInfo_.get(); }  // null while it waits for another one
  int performId() const { return performId_; }

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Icon", self.icon_);
    field("m_CdSlider", self.cdSlider_);
    field("m_BuffCount", self.buffCount_);
  }

 private:
  engine::Ptr<Game::Common::UIRenderTextureAtlasIcon> icon_;
  engine::Ptr<engine::UI::Slider> cdSlider_;
  engine::Ptr<engine::UI::Label> buffCount_;
  engine::Ptr<const BuffInfo> buffInfo_;
  int performId_ = 0;
  int lastBuffCount_ = 0;
};
