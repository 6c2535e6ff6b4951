#pragma once

#include <functional>
#include <string>

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Label;
class Sprite;
}  // namespace engine::UI
namespace Game::Config {
class ConfHeadInfo;
}
class FloatTextAnimController;

/// A text that pops up over a fighter: a number, perhaps a word, an icon and a shield. It stays where it appeared, and
/// makes room for later ones.
class UIHeadDynamicInfo final : public engine::Component {
 public:
  /// Styled by the ConfHeadInfo row of `headType`. An icon takes its picture from the atlas of `spriteAtlas`.
  void Init(int headType, const std::string& text, int shieldValue, const engine::UI::Sprite* spriteAtlas);
  void SetDepth(int depth);
  /// Moves up if the other one covers it. False when it does not move.
  bool PushUp(UIHeadDynamicInfo& pusher);
  /// Moves to the side if the other one, over a neighbour, is so near that the two would read as one.
  void StepAside(UIHeadDynamicInfo& neighbour);
  /// Tells whoever waits for its end. True when it has ended.
  bool EndCheck();
  void Release();
  /// Returns the height of its upper edge, in its own space.
  float DynamicPosY();

  int entityId = 0;
  std::function<void(UIHeadDynamicInfo&)> DelegateDestoryHandler;  // called at its end

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_IconSprite", self.iconSprite_);
    field("m_IconAbsorb", self.iconAbsorb_);
    field("m_Label", self.label_);
    field("m_HeadInfoTypeLable", self.typeLabel_);
    field("m_MidGameObj", self.middle_);
    field("m_FloatTextAnimController", self.animController_);
    field("m_PushUpTransform", self.pushUpTransform_);
    field("m_MaxPushUpValue", self.maxPushUpValue_);
    field("m_PerPushUpRate", self.perPushUpRate_);
  }

 private:
  using ConfHeadInfo = Game::Config::ConfHeadInfo;

  void ShowTexts(const ConfHeadInfo& row, const std::string& text);
  void ShowIcon(const ConfHeadInfo& row, const engine::UI::Sprite* spriteAtlas);
  void ShowShield(const ConfHeadInfo& row, int shieldValue);
  void Place();
  void SetPushUp(float value);

  engine::Ptr<engine::UI::Sprite> iconSprite_, iconAbsorb_;
  engine::Ptr<engine::UI::Label> label_, typeLabel_;
  engine::Ptr<engine::SceneObject> middle_;  // moves with the animation, and carries the icon
  engine::Ptr<FloatTextAnimController> animController_;
  engine::Ptr<engine::Transform> pushUpTransform_;
  float maxPushUpValue_ = 50;
  float perPushUpRate_ = 0.5f;  // of what is covered
  float pushUpValue_ = 0;
  int defaultFontSize_ = 16, defaultTypeFontSize_ = 16;
};
