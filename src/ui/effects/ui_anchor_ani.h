#pragma once

#include "engine/scene/scene_object.h"

namespace engine::UI {
class Widget;
}

/// Lets a widget fly to the place that its anchors give it, and fade in on the way. It can also fly out again.
class UIAnchorAni final : public engine::Component {
 public:
  enum class EAniType { EaseFunAni, CustomCurve };  // only the first one moves
  enum class EMoveStrength { Light, Heavy };
  enum class EAnchorAniState { Idle, Moving, ReverseMoving, Dead };

  static constexpr float LightMoveOffect = 75, HeavyMoveOffect = 185;  // units
  static constexpr float LigthMoveStrength = 9.5f, HeavyMoveStrength = 5.5f;

  EAniType mAnimStyle = EAniType::EaseFunAni;
  EMoveStrength mMoveStrength = EMoveStrength::Light;
  bool mAutoPlay = true;

  void Play();
  void PlayReverse();
  void ResetState();
  void SetTargetPos(engine::Vector3 place);
  /// Goes on from where its state says.
  void Refresh();
  void RefreshPos() { transform().localPosition = target_ + offset_; }
  bool IsPlaying() const { return state_ == EAnchorAniState::Moving || state_ == EAnchorAniState::ReverseMoving; }
  bool IsInit() const { return isInit_; }

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override { ResetState(); }

  static void Fields(auto& self, auto&& field) {
    field("mAnimStyle", self.mAnimStyle);
    field("animationOffect", self.direction_);
    field("mMoveStrength", self.mMoveStrength);
    field("mAutoPlay", self.mAutoPlay);
  }

 private:
  void Begin();
  void Listen(bool listen);

  engine::Ptr<engine::UI::Widget> widget_;
  engine::Vector3 direction_;           // from where it comes
  engine::Vector3 offset_;              // the same in units
  engine::Vector3 target_, startedAt_;  // the anchored place, and where a way back ends
  EAnchorAniState state_ = EAnchorAniState::Idle;
  float strength_ = 8;
  float threshold_ = 0;  // the squared distance that counts as there
  bool isInit_ = false;  // it has a target
};
