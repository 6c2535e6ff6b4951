#pragma once

#include "common/entity_kinds.h"
#include "showcase/hero/hero_common_avatar.h"

class HeroSummonRaceAvatarScene;

/// Lies over the wheel of races, and passes on what fingers and scripts do to it.
class HeroSummonRaceAvatar final : public HeroCommonAvatar {
 public:
  using ERaceType = Game::Common::ERaceType;

  void OnDragEvent(SceneObject& go, engine::Vector2 delta);
  void OnDragStartEvent(SceneObject& /*go*/) {}
  void OnDragEndEvent(SceneObject& go);
  void OnClickEvent(SceneObject& /*go*/) {}
  void OnClickLeft(bool left);
  ERaceType GetRaceType();
  void SetRace(ERaceType raceType);
  void SetCurrentRace(ERaceType raceType);
  void SetSummonPart(ERaceType raceType);
  void SetExchangePart(ERaceType raceType);
  void PlaySummonCamera();
  void StopSummonCamera();
  void ShowAvatarOnSceneByTemplateId(int templateId, bool bLeftHero, const std::string& animation);
  /// Shows both heroes. The second id may be 0: then it is still open.
  void ShowExchangeHero(int heroTemplateId, int heroExchangeTemplateId);
  void SetExchangeObjectVisible(bool bVisible);
  void SetLockEnable(bool bEnable);
  void SetLockEffectEnable(bool bEnable);
  void PlayLockAnimation(const std::string& animation);
  void HideAvatar() override;

  void OnCreate() override;
  /// Opens the stage, too: it is not wanted before.
  void ShowAvatarScene() override { LoadAvatarScene(); }

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }

 protected:
  void OnCreateAvatarScene() override {}  // heroes who were asked for before that are not shown

 private:
  HeroSummonRaceAvatarScene* scene() const;
  void TakeTouches(bool take);
};
