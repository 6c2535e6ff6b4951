#pragma once

#include <string>
#include <vector>

#include "entity/view/animation_event_callback.h"
#include "showcase/hero/hero_common_avatar.h"

namespace engine {
class Animation;
}

/// The endless raid: a road on which somebody waits behind each gate.
namespace Game::Logic::UnlimitedRaid {

/// Who is to be seen, and where.
struct UnlimtedRaidParam {
  int roadId = 0;  // the piece of the road
  int heroId = 0;  // a ConfModel id; 0 or less: nobody
  std::string animationName;

  static void Fields(auto& self, auto&& field) {
    field("roadId", self.roadId);
    field("heroId", self.heroId);
    field("animationName", self.animationName);
  }
};

/// A piece of the road, and who waits there.
class UnlimitedRaidChunk final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> m_EnemeySpawnPoint;

  /// Called when the next figure is there.
  void SetAddLoadedCallBack(engine::Delegate<> callBack) { onLoaded_ = std::move(callBack); }
  /// Shows somebody else, who comes for that animation.
  void Init(int heroTemplateId, const std::string& animationName);
  /// Shows nobody for 0 or less.
  void CreateHero(int heroTemplateId);
  /// Without a name, the figure steps forward: it plays the animation that it came for, and stands then. With one it
  /// only stands.
  void PlayAnimation(const std::string& animationName);
  /// Plays its first voice, and its noise.
  void PlayVoiceAndSoundEffect();
  void StopVoiceAndSoundEffect();
  void SetHeroActive(bool value);
  Entity::ActorInstance* actor() const { return actor_.get(); }

  void Dispose();
  void OnDestroy() override { Dispose(); }

  static void Fields(auto& self, auto&& field) { field("m_EnemeySpawnPoint", self.m_EnemeySpawnPoint); }

 private:
  engine::Ptr<Entity::ActorInstance> actor_;
  std::string animation_;
  engine::Delegate<> onLoaded_;
  std::vector<std::string> sounds_;  // that it has begun
};

/// The stage with the road. Its eye flies from one gate to the next, which looks the same.
class UnlimitedRaidAvatarScene final : public AvatarScene, public IAnimationEventReceiver {
 public:
  float time = 2;  // seconds; only scripts read it
  std::vector<Ptr<UnlimitedRaidChunk>> Chunks;
  Ptr<engine::Animation> camAnimation;
  std::string camAnimationName = "sce_endless1";
  Ptr<Transform> cameraTransform;
  Ptr<AnimationEventCallback> animationEventCallback;

  void SetAddLoadedCallBack(engine::Delegate<> callBack) { onLoaded_ = std::move(callBack); }
  /// With `goNext` whoever waits steps forward when the flight is over.
  void RefreshChunks(const UnlimtedRaidParam& currentParam, bool goNext);
  void GoNextChunk();
  void StopVoiceAndSoundEffect();

  void OnCreate() override;
  void OnStart() override {}  // of the flight, too
  void OnFinish() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("time", self.time);
    field("Chunks", self.Chunks);
    field("camAnimation", self.camAnimation);
    field("camAnimationName", self.camAnimationName);
    field("cameraTransform", self.cameraTransform);
    field("animationEventCallback", self.animationEventCallback);
  }

 private:
  Vector3 cameraPlace_;  // local, from which each flight begins
  Ptr<UnlimitedRaidChunk> current_;
  engine::Delegate<> onLoaded_;
};

}  // namespace Game::Logic::UnlimitedRaid

/// Ties the panel of the endless raid to its road.
class UnlimitedSceneAvatar final : public HeroCommonAvatar {
 public:
  using Param = Game::Logic::UnlimitedRaid::UnlimtedRaidParam;

  /// Something turns while the figure is fetched.
  void RefreshChunks(const Param& currentParam, bool goNext);
  static bool CheckChunkIsInPack(const Param& currentParam);
  void GoNextChunk();
  void StopVoiceAndSoundEffect();

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }
};
