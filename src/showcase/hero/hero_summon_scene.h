#pragma once

#include <map>

#include "common/time/timer_manager.h"
#include "engine/animation/animation.h"
#include "render/effects/effect_controller.h"
#include "showcase/avatar_scene.h"

/// Where somebody appears who was called: a background for their race, and a light as rare as they are.
class AvatarHeroSummonScene final : public AvatarScene {
 public:
  using Action = engine::Delegate<>;

  float delayShowEffectTime = 0;  // seconds from the background to the light
  // Of five stars; five on weaker devices, else four; four on weaker devices; and, last, of an outfit.
  std::vector<Ptr<EffectController>> _showEffectList;
  Ptr<engine::Animation> cameraAnimation;
  Ptr<SceneObject> inEffectObj;

  /// Changes the background, and calls back once, with the light. A newer call takes the place of one that waits.
  void SetSceneBgByRace(int race, int star, Action callBack, bool isHeroOutFit);
  void SetInEffectActive(bool bActive);
  /// Plays a clip of the folder Camera.
  void PlayCameraAnimation(const std::string& name);
  /// Moves the eye back to where it was at first.
  void ResetCamera();

  void OnCreate() override;
  void OnDisable() override { HideShowEffects(); }

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("delayShowEffectTime", self.delayShowEffectTime);
    field("_showEffectList", self._showEffectList);
    field("cameraAnimation", self.cameraAnimation);
    field("inEffectObj", self.inEffectObj);
  }

 private:
  EffectController* ChooseEffect(int star, bool isHeroOutFit) const;
  void OnBackgroundLoaded(const std::string& path, engine::Object* asset);
  void PlayShowEffect();
  void HideShowEffects();
  void Reveal();

  std::map<std::string, Ptr<SceneObject>> backgrounds_;  // by path
  std::string background_;                               // the one that is wanted
  Ptr<EffectController> effect_;                         // the light that comes next; perhaps none
  Action callBack_;
  Game::Common::TimerManager::Info timer_;
  Vector3 cameraPosition_;
  engine::Quaternion cameraRotation_;
};
