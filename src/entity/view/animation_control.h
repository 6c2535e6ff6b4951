#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "common/pools/pooled.h"
#include "entity/view/animation_info.h"
#include "entity/view/control_base.h"

namespace engine {
class Animation;
class AnimationState;
}  // namespace engine

namespace Game::Logic::Entity {

/// What a model is asked to do now. Its clip may still be on the way.
struct CurrentAnimation {
  AnimationParameter param;
  engine::Ptr<AnimationInfo> info;

  bool IsValid() const { return info && (info->clip || info->status == Common::LoaderStatus::Loading); }
  bool IsLooping() const { return info && info->clip && info->clip->wrap == engine::Wrap::Loop; }
  void Clear() { *this = {}; }
};

/// Plays a model's animations, or its pet's, by their names: loads their clips when they are needed, lets one follow
/// the other, and tells who asked when one has ended or had to make way. Holds requests until the model is there.
class AnimationControl final : public ControlBase {
 public:
  bool isPetControl = false;

  /// Clips are named "modelName@animation" and lie in `animPath`.
  void InitAnimationInfo(const std::string& modelName, const std::string& animPath);
  /// Whether the model is there.
  bool IsInit() const { return m_ActorInstance && m_ActorInstance->mAnimation; }
  /// Begins with what was asked for before the model was there.
  void CarryOut();

  void PlayAnimation(AnimationParameter param);
  /// Plays it at once when nothing plays. At most 16 wait.
  void QueueAnimation(const QueueAnimationParameter& param);
  void ClearQueue() { MakeWay(TakeQueue()); }
  /// Nothing ends and nothing follows until the next request, or until it is shown again.
  void Hold() { isHeld_ = true; }
  using ControlBase::OnUpdate;
  /// Moves on. Above 0, the clip goes on in real time at that speed.
  void OnUpdate(float simulateTimeScale);
  /// Puts the clip where it would be if it had been seen since it was asked for. False without a clip.
  bool UpdateCurAnimState();
  CurrentAnimation& GetCurrentAnimation() { return current_; }

  /// Null for an empty name. The clip is urgent, unless it is there.
  AnimationInfo* LoadAnimation(const std::string& name);
  /// Loads it without haste; it is known when it is there.
  void AsyncLoadAnimation(const std::string& name);
  /// Finds a clip that the model brings along.
  bool InitAnimationClip(const std::string& name);
  void AddAnimation(const std::string& name, engine::AnimationClip& clip);
  AnimationInfo* GetAnimationInfo(const std::string& name) const;
  /// Whether the load of every known one has ended.
  bool IsAllAnimationLoaded() const;
  /// Calls once, when that is so.
  void SetAllAnimationLoadedCallback(engine::Delegate<> callback);

  /// Forgets the clips of the present model, whose place another one takes. The present request stays until the next
  /// one.
  void ChangePlayModelAnimationClear();

  void OnUse() override { Reset(); }
  void OnRelease() override;

 private:
  void OnLoadAnimationComplete(const std::string& resoureName, engine::Object* asset);
  void OnAsynLoadAnimationComplete(const std::string& resoureName, engine::Object* asset);
  void CheckAllAnimationsLoaded();
  /// The only way out for requests that have not run to their end: who made them hears that. What he asks for meanwhile
  /// does not take the place back.
  void MakeWay(std::vector<AnimationParameter> requests);
  std::vector<AnimationParameter> TakeQueue();
  AnimationInfo& Register(const std::string& name, const std::string& assetPath);
  void Start();
  engine::Animation* player() const;
  bool HasEnded();
  void RepeatClip(const engine::AnimationState& state, bool isOver);
  void Reset();

  std::vector<Common::Pooled<AnimationInfo>> infos_;
  std::vector<std::string> preloads_;  // asset paths on their way without haste
  CurrentAnimation current_;
  engine::Ptr<const engine::AnimationState> state_;  // of the present clip in its player, once that has started
  std::deque<QueueAnimationParameter> queue_;
  std::string modelName_, loadPath_;
  std::uint64_t startTick_ = 0;  // of the logic clock, when the present one was asked for
  bool isFirstPlay_ = true;
  engine::Delegate<> onAllAnimationLoaded_;
  bool isMakingWay_ = false, isHeld_ = false;
};

}  // namespace Game::Logic::Entity
