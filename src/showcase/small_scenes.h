#pragma once

#include "render/effects/effect_controller.h"
#include "showcase/hero/hero_common_avatar.h"

/// An artifact on its cushion.
class ArtifactEffectScene final : public AvatarScene {
 public:
  using Finished = engine::Delegate<Game::Common::ParticleInstance&>;

  /// Plays an effect on the first place. With a duration above 0 seconds it ends by itself.
  void PlayEffect(const std::string& effectName, float duration, Finished onFinish);

  static void Fields(auto& self, auto&& field) { AvatarScene::Fields(self, field); }
};

class ArtifactEffectSceneAvatar final : public HeroCommonAvatar {
 public:
  void PlayEffect(const std::string& effectName, float duration, ArtifactEffectScene::Finished onFinish);

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }
};

/// A board game: each field has a script of its own, which hears of taps.
class AvatarMonopolyScene final : public AvatarScene {
 public:
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { AvatarScene::Fields(self, field); }
};

class MonopolyAvatar final : public SceneAvatar {
 public:
  static void Fields(auto& self, auto&& field) { SceneAvatar::Fields(self, field); }
};

namespace Game::Logic::Crystal {

/// A crystal that shines while it is chosen.
class CrystalAvatarScene final : public AvatarScene {
 public:
  Ptr<SceneObject> loopEffectObj;
  Ptr<EffectController> clickEffect;

  void PlayEffect(bool isSelected);
  void PlayLoopEffect();
  void StopLoopEffect();

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("loopEffectObj", self.loopEffectObj);
    field("clickEffect", self.clickEffect);
  }
};

class CrystalSceneAvatar final : public HeroCommonAvatar {
 public:
  void PlayEffect(bool isSelected);
  void PlayLoopEffect();
  void StopLoopEffect();

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }
};

}  // namespace Game::Logic::Crystal

/// How the meshes below it may be drawn as one; for tools that prepare templates.
class CombineItem final : public engine::Component {
 public:
  enum class ShadowCastingMode { Off, On, TwoSided, ShadowsOnly };

  ShadowCastingMode shadowCastingMode = ShadowCastingMode::Off;
  bool receiveShadows = true;
  bool combineByBlock = false;
  engine::Vector3 combineBlockSize{10, 10, 10};
  float lodSize = 5;

  static void Fields(auto& self, auto&& field) {
    field("shadowCastingMode", self.shadowCastingMode);
    field("receiveShadows", self.receiveShadows);
    field("combineByBlock", self.combineByBlock);
    field("combineBlockSize", self.combineBlockSize);
    field("lodSize", self.lodSize);
  }
};
