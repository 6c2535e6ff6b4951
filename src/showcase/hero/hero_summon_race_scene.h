#pragma once

#include "common/entity_kinds.h"
#include "common/time/timer_manager.h"
#include "engine/animation/animation.h"
#include "render/effects/effect_controller.h"
#include "showcase/scene_avatar.h"

class UIParticleController;
namespace engine::UI {
class TweenPosition;
class TweenRotation;
}  // namespace engine::UI

/// The wheel of races: the one in front is asked next. A finger turns it, and it comes to rest at the nearest; a tap
/// turns it by one. Race 4 may be locked. Beside the wheel heroes are exchanged.
class HeroSummonRaceAvatarScene final : public AvatarScene {
 public:
  using ERaceType = Game::Common::ERaceType;
  using ActorInstance = Game::Logic::Entity::ActorInstance;

  struct NamedAngle {
    ERaceType race{};
    float angle = 0;  // degrees

    static void Fields(auto& self, auto&& field) {
      field("race", self.race);
      field("angle", self.angle);
    }
  };
  struct RaceCameraFx {
    ERaceType race{};
    Ptr<UIParticleController> eff;

    static void Fields(auto& self, auto&& field) {
      field("race", self.race);
      field("eff", self.eff);
    }
  };

  Ptr<SceneObject> exchangeObject;
  Ptr<Transform> rotateObject;  // the wheel
  Ptr<SceneObject> leftHeroObj, rightHeroObj, questionObject;
  Ptr<EffectController> exchangeEff, summonEff;
  std::vector<NamedAngle> raceAngles;
  std::vector<RaceCameraFx> cameraFxs, cameraEndFxs;
  Ptr<engine::UI::TweenRotation> summonRaceCameraTweenRotation, raceRotate;  // the latter turns the wheel
  Ptr<engine::UI::TweenPosition> summonRaceCameraTweenPosition;
  Ptr<engine::Animation> anim, cameraAnim, lockAnimation;
  Ptr<SceneObject> lockEffect;
  float summonDelayTime = 1.5f, exchangeDelayTime = 1.5f;  // seconds until a change is over

  // The wheel.
  ERaceType GetRaceType();
  void SetRace(ERaceType raceType);
  void SetCurrentRace(ERaceType raceType);
  void Drag(float way);
  void AutoRotateToNextRace();
  void ForceRotateToNextRace(bool isLeft);
  void SetLockEnable(bool bEnable);
  void SetLockEffectEnable(bool bEnable);
  void PlayLockAnimation(const std::string& animation);
  // For buttons of the template.
  void OnClickEvent();
  void OnDragStartEvent() {}
  void OnDragEndEvent() { AutoRotateToNextRace(); }

  // What is shown.
  void SetSummonPart();
  void SetExchangePart();
  void PlaySummonCamera();
  void StopSummonCamera();
  void SetExchangeObjectVisible(bool bVisible);
  void SetQuestionVisible(bool bVisible);
  virtual void ShowAvatarByTemplateId(int templateId, bool bLeftHero, const std::string& animation);
  void HideAvatar();

  void OnDestroy() override { HideAvatar(); }

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("exchangeObject", self.exchangeObject);
    field("rotateObject", self.rotateObject);
    field("leftHeroObj", self.leftHeroObj);
    field("rightHeroObj", self.rightHeroObj);
    field("exchangeEff", self.exchangeEff);
    field("summonEff", self.summonEff);
    field("raceAngles", self.raceAngles);
    field("cameraFxs", self.cameraFxs);
    field("cameraEndFxs", self.cameraEndFxs);
    field("summonRaceCameraTweenRotation", self.summonRaceCameraTweenRotation);
    field("summonRaceCameraTweenPosition", self.summonRaceCameraTweenPosition);
    field("questionObject", self.questionObject);
    field("anim", self.anim);
    field("cameraAnim", self.cameraAnim);
    field("raceRotate", self.raceRotate);
    field("lockAnimation", self.lockAnimation);
    field("lockEffect", self.lockEffect);
  }

 private:
  struct Nearest {
    ERaceType race{};
    float target = 0;  // the wheel's angle there, 360 for 0 when that is nearer
    float distance = 360;
  };

  float angle() const;  // of the wheel, from 0 to below 360
  Nearest FindNearest() const;
  float AngleOf(ERaceType race) const;
  bool IsLocked(ERaceType race) const { return isLocked_ && race == ERaceType::RACE_TYPE_4; }
  void TurnTo(float target);
  void ChangePart(bool isSummon);
  void EndShot();
  void RemoveHero(Ptr<ActorInstance>& hero);

  bool isSummon_ = true, isLocked_ = false;
  ERaceType lastRace_{};  // the last one that can be chosen
  float soundAngle_ = 0;  // of the race that clicked last
  Ptr<ActorInstance> leftHero_, rightHero_;
  Game::Common::TimerManager::Info cameraTimer_;
};
