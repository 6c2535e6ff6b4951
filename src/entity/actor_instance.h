#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "common/pools/component_pool.h"
#include "common/pools/pool_manager.h"
#include "common/pools/pooled.h"
#include "entity/actor_kinds.h"
#include "entity/animation_parameter.h"
#include "entity/i_actor_badge.h"
#include "entity/i_actor_manager.h"

class FightObjectBehaviour;
class RolePet;
struct BindNode;
namespace engine {
class Animation;
class AnimationClip;
class Animator;
class NavAgent;
class NavObstacle;
}  // namespace engine
namespace Game::Common {
enum class EPriorityLevel : std::uint8_t;
}
namespace Game::Logic::OfflineBattle {
class NavAgentCustom;
}

namespace Game::Logic::Entity {

class AnimationControl;
class EffectControl;
struct Attachment;
struct CurrentAnimation;

/// The view of an entity, or of nobody: stands where the entity is and holds its model, which may still be loading, and
/// perhaps a pet that the model rides on. Requests made meanwhile are carried out once it is there. Operations on
/// something that is not there do nothing.
class ActorInstance : public Common::PooledComponent, public Common::IActorInstance {
 public:
  using Transform = engine::Transform;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using LoadedCallBack = engine::Delegate<ActorInstance&>;
  using EventAction = engine::Delegate<>;

  ActorInstance();
  ~ActorInstance() override;

  // Its life; for the manager.
  virtual void InitInstance(int templateId, bool isVisible, const std::vector<std::string>& forcePreloadAnimation,
                            bool actorInstanceSys, Common::EPriorityLevel level, bool highQuality, bool useHDModel);
  /// Lets go of everything, ready for its next use.
  virtual void Clear(bool cache);
  void OnUpdate() override;
  /// Makes every Ptr to it read as missing from now on, also those of loads that it asked for.
  void LeaveUsers() { Retire(); }

  // What it shows.
  int entityId = 0;  // 0 while it belongs to none
  Common::ECreatureType creatureType = Common::ECreatureType::Hero;
  Pool::EPoolType poolType = Pool::EPoolType::Hero;  // where the model comes from, and returns to
  int templateId() const { return templateId_; }     // a ConfModel id
  void SetTemplateId(int id) { templateId_ = id; }   // of a model that is still to be made
  virtual EActorType GetInstanceType() const { return EActorType::Type_Count; }
  engine::SceneObject* GetActorObj() const { return actorObj_.get(); }  // the model; null until it is loaded
  Transform* GetActorTransform() const { return actorObj_ ? &actorObj_->transform() : nullptr; }
  FightObjectBehaviour* fightObjectBehaviour() const { return behaviour_.get(); }
  FightObjectBehaviour* petBehaviour() const;
  bool havePet = false;

  // Whether it shows.
  void SetVisible(bool visible) override { visible ? Show() : Hide(); }
  bool isVisible() const { return isVisible_; }  // is to be; it shows once everything is loaded
  virtual void Show();
  virtual void Hide();
  void CheckShow();
  bool isWaitAnimationLoadToShow = false;
  bool IsActive() const;
  bool IsShowAvatar() const { return static_cast<bool>(actorObj_); }
  bool IsReady() const { return actorObj_ && IsModelAndAnmationLoaded(); }
  bool IsModelAndAnmationLoaded() const;
  /// Calls once, when model and animations are there; at once if they are.
  void AddLoadedCallBack(LoadedCallBack callBack);
  engine::Event<ActorInstance&> m_OnResourceLoadCompleted;  // forgets its handlers when it is raised

  // Where it is.
  Transform& rootTrans() override { return transform(); }
  void SetScale(float scale) { transform().localScale = engine::kOne * scale; }
  void SetScale(Vector3 scale) { transform().localScale = scale; }
  void SetActorLocalPosition(Vector3 position);
  Vector3 GetActorLocalPosition() const { return actorObj_ ? actorObj_->transform().localPosition : Vector3(); }
  void SetActorLocalRotation(Quaternion rotation);
  enum class Space : int { World = 0, Self = 1 };
  /// Turns the model by so many degrees, about an axis of the world or of the model itself.
  void RotateActor(Vector3 axis, float angle, Space relativeTo);
  void Reset();
  static void Reset(Transform& transform);
  virtual void SetAngle(Vector3 /*direction*/) {}
  virtual void AngleRotation(Vector3 /*targetDirection*/, float /*radians*/) {}
  /// Returns where it is then.
  virtual Vector3 MoveTo(Vector3 pos, bool /*isUseCharacterController*/) { return pos; }

  // What it bumps into, and how it walks.
  virtual void AddCharacterControllerComponent() {}
  virtual void SetControllerBound(float /*radius*/, float /*height*/) {}
  virtual void SetBoxCollider(Vector3 /*center*/, Vector3 /*size*/) {}
  virtual bool isGround() { return true; }
  void InitNavMeshAgent(float radius, float height, float speed);
  engine::NavAgent* navMeshAgent() const;
  void SetNavMeshAgentEnabled(bool enabled);
  engine::NavObstacle* navMeshObstacle() const;
  /// Says whether others walk around it.
  void SetNavMeshObstacleEnabled(bool enabled);
  void WarpToPosition(Vector3 position);
  OfflineBattle::NavAgentCustom* navAgentCustom() const;  // notices where no ground leads on
  bool lastFrameOnOffMeshLink = false;                    // for who leads it

  // Its bones, by name, by the place in EBindNode, or by the hash of a bind node's name. Mostly the view's own place
  // stands in for a bone that does not exist.
  static Transform* GetBoneByName(Transform* root, const std::string& boneName, bool returnRootIfBoneNotExist);
  Transform* GetBoneByName(const std::string& boneName, bool returnRootIfBoneNotExist, bool isPet);
  Transform* GetBoneByIndex(int index, bool returnRootIfBoneNotExist, bool isPet);
  Transform* GetBoneByNameHash(int nameHash, bool isPet);
  BindNode* GetBindNode(int nameHash, bool isPet);

  // What is attached to it.
  void AttachChild(engine::SceneObject& child, const Attachment& how);
  static void AttachChild(Transform* parent, Transform* child, float scale);
  void SetActiveChild(const std::string& childName, bool active);
  virtual void InitBindEffect() {}
  /// Shows all effects that belong to the model, but for these.
  virtual void SetBindEffectState(const std::vector<std::string>& /*bindEffectExclusions*/) {}
  virtual void BindSignatureEffect(int /*signatureLevel*/) {}
  virtual int GetSignatureLevel() const { return -1; }
  virtual void ClearSignatureEffect() {}
  void SetUseHighQualityBindEffect(bool high) { useHighQualityBindEffect_ = high; }
  void SetSpringBonesEnable(bool value);
  void SetAnimationEventAction(int animationEventID, EventAction action);
  void RemoveAnimationEventAction(int animationEventID, const EventAction& action);
  /// Texts and marks over a figure in a showcase.
  engine::Ptr<IActorBadge> subScript;
  void ClearSubScript();

  // Its animations, which the pet follows.
  void PlayAnimation(const std::string& name) override { PlayAnimation({.name = name}, {}); }
  void PlayAnimationByClipName(const std::string& name) { PlayAnimation(name); }
  /// Without a request for the pet, it plays what the sheet says.
  virtual void PlayAnimation(const AnimationParameter& param, const AnimationParameter& petParam);
  void QueueAnimation(const std::string& name) { QueueAnimation(QueueAnimationParameter{.name = name}); }
  virtual void QueueAnimation(const QueueAnimationParameter& param);
  /// Plays the present one from the start, or "stand".
  void PlayAnimationWhenShow();
  void StopAnimation();
  void Pause(bool pause);
  float animationSpeed() const { return animationSpeed_; }
  void SetAnimationSpeed(float speed);
  virtual bool IsPlaying(const std::string& /*aniName*/) const { return false; }
  virtual bool isPlaying() const { return false; }
  bool IsAnimationInValid() const { return !mAnimation; }
  CurrentAnimation* GetCurrentAnimation() const;
  engine::AnimationClip* GetCurrentAnimationClip() const;
  /// Loads it now; the view waits for it.
  void LoadAnimation(const std::string& name);
  void LoadAnimation(const std::vector<std::string>& names);
  /// Loads it in the background, before it is needed.
  void AsyncLoadAnimation(const std::string& name);
  std::vector<std::string> m_PreLoadAnimations;  // asked for before the model is there
  /// Returns what the pet plays meanwhile; empty when nothing.
  std::string GetPetAniName(const std::string& aniName) const;
  /// Whether it moves the pet.
  bool IsUsePetAnimation(const std::string& clipName) const;
  /// Runs in game time for 0, and above 0 in real time at that speed.
  virtual void SimulateTimeScale(float simulateTimeScale);
  /// Figures move whether somebody sees them or not.
  void ResetAnimationCullType() {}
  /// Whether its renderers keep up while no camera sees them.
  void FixAnimation(bool state);
  bool isNeedFixAnimation = false;  // when it shows

  engine::Ptr<engine::Animation> mAnimation;
  engine::Ptr<engine::Animator> mAnimator;
  engine::Animation* mAnimationPet() const;
  /// Returns the last request, whether or not it has begun.
  const AnimationParameter& lastRequest(bool ofPet) const { return players_[ofPet].now; }
  void SetLastRequest(bool ofPet, const AnimationParameter& request) { players_[ofPet].now = request; }

  // The clips themselves, by their own names.
  /// Returns false when there is one of that name.
  bool AddAnimationClip(engine::AnimationClip& clip, const std::string& name);
  engine::AnimationClip* GetAnimationClip(const std::string& clipName) const;
  bool RemoveAnimationClip(const std::string& name);
  bool RemoveAnimationClip(const engine::AnimationClip& clip);

  // For the controls of its animations.
  void PlayAnimation(const CurrentAnimation& animation);
  void CrossFade(const CurrentAnimation& animation);
  void OnAllAnimationLoaded();

  /// Called when it is its turn to make the model, which is loaded.
  virtual void CreateInstanceActor() = 0;
  virtual void CreateAvatarObj() { isCreateAvatar_ = true; }
  /// `onDone` is not called when the model has been replaced meanwhile.
  void CreatePetObj(engine::Delegate<> onDone);
  void ClearPetObj();

 protected:
  /// What is asked of the model's animations, or of the pet's.
  struct Player {
    Common::Pooled<AnimationControl> control;
    AnimationParameter now;  // the last request

    void Play(const AnimationParameter& request);
    void Queue(const QueueAnimationParameter& request);
  };
  enum Whose { Models, Pets };

  /// Carries out what was asked of the model, which is there. Its animations may still load.
  void OnModelLoaded();
  /// Shows the model and tells who waits, once the clips are there that it knows now.
  void AwaitAnimations();
  /// Whether the model has one.
  void PreparePet();
  void ReleaseControls();

  engine::Ptr<engine::SceneObject> actorObj_, petObj_;
  engine::Ptr<FightObjectBehaviour> behaviour_;
  engine::Ptr<RolePet> pet_;
  std::array<Player, 2> players_;  // by Whose
  Common::Pooled<EffectControl> effectControl_;
  int templateId_ = 0;
  std::string modelFolder_;    // "figure/wolf"
  std::string modelPathName_;  // the clips' names begin with it
  EResourceState resourceState_ = EResourceState::NONE;
  bool isVisible_ = true;
  bool isCreateAvatar_ = false;  // the model was asked for
  bool useHDModel_ = false, useHighQualityBindEffect_ = false;
  float simulateTimeScale_ = 0;

 private:
  void OnResourceLoadCompleted();
  FightObjectBehaviour* ModelOf(bool isPet) const;
  engine::Animation* PlayerOf(const std::string& clipName) const;
  void StartClip(const CurrentAnimation& animation, float transitionSeconds);
  void AttachToNode(engine::SceneObject& child, const Attachment& how);

  float animationSpeed_ = 1;
  engine::Ptr<engine::NavAgent> navMeshAgent_;
  engine::Ptr<engine::NavObstacle> navMeshObstacle_;
};

/// Makes the views of entities and takes them back.
class IActorSource {
 public:
  virtual ~IActorSource() = default;
  /// Null when there can be none.
  virtual ActorInstance* CreateActorInstance(int modelId, const std::vector<std::string>& forcePreloadAnimation,
                                             bool actorInstanceSys, Common::EPriorityLevel level) = 0;
  /// Returns it to its pool with `cache`, else destroys it.
  virtual void RemoveInstance(ActorInstance& actorInstance, bool cache) = 0;

  /// Whoever manages the views. While nobody does, entities live and fight unseen.
  static inline engine::Ptr<IActorSource> current;
};

}  // namespace Game::Logic::Entity
