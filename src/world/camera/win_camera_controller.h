#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "engine/animation/animation.h"
#include "engine/graphics/light.h"
#include "world/camera/win_pos.h"

namespace Game::Common {

class IActorInstance;

/// The show after a victory: the heroes stand in the scene, the one with the most damage in front, and the player's
/// camera flies past them. Its component lies on a template and is kept between shows; all else is static. Main thread
/// only.
class WinCameraController final : public engine::Component {
 public:
  using Callback = std::function<void()>;

  struct HeroData {
    int heroId = 0;
    float radius = 0;
    float dps = 0;  // damage a second
    int modelId = 0;
  };

  static constexpr const char* cameraPrefabPath = "Camera/camera_shengli";
  static constexpr const char* winPosPrefabPath = "Camera/shengliweizhi";
  static constexpr const char* showAnimation = "stand";

  // Of the template.
  engine::Ptr<engine::Animation> anim;              // has the clip "shengli"
  engine::Ptr<engine::Transform> attachTargetNode;  // what the player's camera hangs on
  float faceInOutTime = 0.5f;                       // seconds

  /// Takes those of that group that are shown now.
  static void InitHeroes(EFightGroup fightGroup);
  static void AddHero(int heroId, int modelId, float radius);
  /// Notes what a hero has done, if it is there.
  static void UpdateDps(int heroId, float dps);
  static void ClearHeroes() { heroes_.clear(); }

  /// Removes all entities. `onComplete` is called at once when there can be no show; after it, if the player is still
  /// in the battle.
  static void Play(Callback onComplete);
  /// Lets the scene's light shine on players again.
  static void ClearLight();
  /// Ends a show without its callback. The player's camera stays where it is.
  static void Clear();

  void OnUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("anim", self.anim);
    field("attachTargetNode", self.attachTargetNode);
    field("faceInOutTime", self.faceInOutTime);
  }

 private:
  static bool Prepare(const Callback& onComplete);
  static void CreateShowHeros(const std::vector<engine::Ptr<engine::Transform>>& positions);
  static engine::Vector3 GetHeroPosistion(std::size_t index,
                                          const std::vector<engine::Ptr<engine::Transform>>& positions, float radius);
  static void DetachCamera();
  static void RemoveActors();

  void Begin(WinPos& places, engine::Transform& pose, const Callback& onComplete);
  engine::Routine PlayShow();
  void ShowHeroes();
  void AttachCamera();
  float StartFlight();
  void FadeGround(float seconds);
  void Finish();
  /// Ends the show without calling anybody.
  void EndShow();
  void PrepareLight();
  void RestoreLight();

  static inline std::vector<HeroData> heroes_;
  static inline std::vector<engine::Ptr<IActorInstance>> actors_;  // in the order of their places
  static inline engine::Ptr<WinCameraController> instance_;

  bool isPrepared_ = false;
  engine::Ptr<WinPos> places_;
  engine::Ptr<engine::Transform> victoryPose_;
  Callback onComplete_;
  engine::Ptr<engine::Light> light_, playerLight_;  // the scene's, and its copy for players alone
};

}  // namespace Game::Common
