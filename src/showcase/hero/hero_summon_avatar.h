#pragma once

#include "showcase/hero/hero_common_avatar.h"

/// Shows who was called.
class HeroSummonAvatar final : public HeroCommonAvatar {
 public:
  void SetHeroRace(int race, int star, Action callBack, bool isHeroOutFit);
  void PlayCameraAnimation(const std::string& name);
  void SetInEffectActive(bool bActive);
  /// Changes nothing: backgrounds stay for the next one.
  void RemoveBackGround(bool /*state*/) {}
  void StopAudio();

  /// Shows the hero on the first place, and then it stands. A voice is chosen at random.
  void ShowAvatarByTemplateId(int templateId, const std::string& animation, Action showEndAction, int layer, int pos,
                              bool playAudio) override;
  /// Makes the figure as fine as the device's level allows, whatever was asked for.
  ActorInstance* GetActorInstance(int templateId, const Names& preloadAnimation, int avatarLayer, bool highQuality,
                                  bool useHDModel) override;

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }

 private:
  Names Voices() const;

  int templateId_ = 0;  // of the last one
};
