#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "core/value.h"
#include "entity/actor_instance.h"
#include "entity/view/model_download.h"

struct BindEffectNode;
namespace engine {
class CharacterController;
class Collider;
}  // namespace engine
namespace Game::Common {
class ParticleInstance;
}
namespace Game::Config {
class ConfModel;
}

namespace Game::Logic::Entity {

class ActorResData;

/// A view with a model from the sheet ConfModel. What must be loaded is loaded; then the entity manager lets it make
/// the model, so that few are made in one frame.
class CharacterInstance final : public ActorInstance {
 public:
  Common::EFightGroup group = Common::EFightGroup::NONE;
  float characterRadius = 0;

  CharacterInstance();
  ~CharacterInstance() override;

  void InitInstance(int templateId, bool isVisible, const std::vector<std::string>& forcePreloadAnimation,
                    bool actorInstanceSys, Common::EPriorityLevel level, bool highQuality, bool useHDModel) override;
  void Clear(bool cache) override;
  EActorType GetInstanceType() const override { return EActorType::Character_Type; }
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void CreateInstanceActor() override;
  /// Takes another model, and plays that animation with it. Nothing for an id that no row has.
  void ChangeAvatorObj(int templateId, const std::vector<std::string>& forcePreloadAnimation,
                       const std::string& playanimation);

  void Show() override;
  void Hide() override;
  void SimulateTimeScale(float simulateTimeScale) override;
  bool IsPlaying(const std::string& aniName) const override;
  bool isPlaying() const override;

  // Its body.
  engine::CharacterController* controller();
  void AddCharacterControllerComponent() override;
  void EnableCharacterController(bool enabled);
  void SetControllerBound(float radius, float height) override;
  bool isGround() override;
  engine::Collider& boxCollider();
  void SetBoxCollider(Vector3 center, Vector3 size) override;
  void SetAngle(Vector3 direction) override;
  void AngleRotation(Vector3 targetDirection, float radians) override;
  Vector3 MoveTo(Vector3 pos, bool isUseCharacterController) override;
  /// Returns what it touched, as engine::CharacterController::Sides.
  int Move(Vector3 motion, bool isUseCharacterController);

  // Effects that belong to the model.
  void InitBindEffect() override;
  void AddBindEffect(bool isHighEff);
  void SetBindEffectState(const std::vector<std::string>& bindEffectExclusions) override;
  void DisposeBindEffect();
  const std::vector<engine::Ptr<engine::SceneObject>>& bindEffects() const { return bindEffects_; }

  // The effect of the hero's signature weapon, by its level.
  void BindSignatureEffect(int signatureLevel) override;
  int GetSignatureLevel() const override { return signatureLevel_; }
  void ClearSignatureEffect() override;
  /// Adds it among the model's effects, whatever the level.
  void AddSignatureBindEffect(bool isHighEff, int effectindex);
  void SimulateSignatureTimeScale(float simulateTimeScale);

  /// Shows the ring under its feet, in the colour of its side.
  void InitBottomEffect();
  void DisposeBottomEffect();
  std::string GetBottomEffectAssetPath() const;

  void CreateAvatarObj() override;
  /// Logs that the events of clips arrive.
  void testAnimationEvent();

 private:
  using Row = Config::ConfModel;
  using SceneObject = engine::SceneObject;

  void TakeNames(const Row& row);
  /// Takes the model from its pool, or else loads it.
  void FindModel();
  void LoadActorAssets();
  void LoadCompleteCallback(const std::vector<std::string>& assetNames,
                            const std::vector<engine::Ptr<engine::Object>>& assets, const core::Value& args);
  void StopLoading();
  void ResetActor();
  void InitActorObj();
  void InitAnimation();
  void DisposeActorObj(bool cache);
  void DisposeAsset() { assetNames_.clear(), assets_.clear(); }
  /// Calls back with the effect's template, perhaps at once; never when the model is gone by then.
  void FindEffect(const BindEffectNode& node, std::function<void(SceneObject& source, Transform& bindNode)> onFound);
  SceneObject& BindEffect(SceneObject& source, Transform& bindNode);
  void Unbind(engine::Ptr<SceneObject> effect);
  void DisposeSignatureBindEffect();

  std::string modelName_;
  Vector3 initScale_ = engine::kOne;  // the template's, as is the next
  int initLayer_ = 0;
  Common::Pooled<ActorResData> resData_;
  std::uint32_t loaderId_ = 0;
  std::vector<std::string> assetNames_;
  std::vector<engine::Ptr<engine::Object>> assets_;
  ModelDownload download_;
  bool actorInstanceSys_ = true;
  Common::EPriorityLevel resLevel_{};

  bool hasBindEffects_ = false;
  std::vector<engine::Ptr<engine::SceneObject>> bindEffects_;
  std::set<std::string> bindEffectExclusions_;  // by name
  engine::Ptr<engine::SceneObject> signatureEffect_;
  int signatureLevel_ = -1;
  engine::Ptr<Common::ParticleInstance> bottomEffect_;
  engine::Ptr<engine::CharacterController> controller_;
  engine::Ptr<engine::Collider> boxCollider_;
};

}  // namespace Game::Logic::Entity
