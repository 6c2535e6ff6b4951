/*
 * Turns requests for animations by name into playback on a model and tells requesters how theirs
 * ended. PlayAnimation replaces the present request, QueueAnimation lines one up behind it, and
 * LoadAnimation finds or loads the clip. Start begins playback, either from PlayAnimation or from
 * the load callback when the clip arrives late. OnUpdate notices the end and takes the next
 * request from the queue. Callbacks that report an end may call back in or release the control, so
 * state is settled before them and checked after them. InitAnimationInfo must come before any
 * loading, since paths and clip names are built from its values.
 */
#include "entity/view/animation_control.h"

#include <algorithm>
#include <cmath>

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/state/frame_sync_mgr.h"
#include "engine/animation/animation.h"
#include "resources/assets/asset_manager.h"

namespace Game::Logic::Entity {

using Common::AssetManager;
using Common::EPriorityLevel;
using Common::GameDebugLog;
using Common::GlobalDefine;
using Common::LoaderStatus;

// --- The animations that it knows -----------------------------------------------------------------------------

void AnimationControl::InitAnimationInfo(const std::string& modelName, const std::string& animPath) {
  modelName_ = modelName;
  // No separator is put in between, so animPath has to bring its own: "model\" and "wolf" give
  // "model/wolf@", and "run" is appended later.
  loadPath_ = animPath + modelName + "@";
  std::ranges::replace(loadPath_, '\\', '/');
}

AnimationInfo* AnimationControl::GetAnimationInfo(const std::string& name) const {
  const int hash = Common::NameHash(name);
  const auto found = std::ranges::find(infos_, hash, [](const auto& info) { return info->hashCode(); });
  return found == infos_.end() ? nullptr : found->get();
}
AnimationInfo& AnimationControl::Register(const std::string& name, const std::string& assetPath) {
  AnimationInfo& info = *infos_.emplace_back(Common::TakePooled<AnimationInfo>());
  info.name = name;
  info.clipName = modelName_ + "@" + name;
  info.assetPath = assetPath;
  return info;
}

AnimationInfo* AnimationControl::LoadAnimation(const std::string& name) {
  if (name.empty()) return nullptr;
  // Three sources in order: an entry already known, a clip that the model brings along, or a new
  // entry to be loaded. One exists after this line, so info below is not null.
  if (!GetAnimationInfo(name) && !InitAnimationClip(name)) Register(name, loadPath_ + name);
  AnimationInfo* const info = GetAnimationInfo(name);
  // An entry whose load ended without a clip passes this test, so the next request tries the load
  // again.
  if (info->clip || info->status == LoaderStatus::Loading) return info;
  // Set before LoadAsync: if the callback ran within that call, its Done would otherwise be
  // overwritten.
  info->status = LoaderStatus::Loading;
  AssetManager::GetInstance().LoadAsync(info->assetPath, engine::Bind<&AnimationControl::OnLoadAnimationComplete>(this),
                                        nullptr, EPriorityLevel::Urgent);
  return info;
}
void AnimationControl::OnLoadAnimationComplete(const std::string& resoureName, engine::Object* asset) {
  const auto found = std::ranges::find(infos_, resoureName, [](const auto& info) { return info->assetPath; });
  if (found == infos_.end()) return;  // of another model
  AnimationInfo& info = **found;
  info.status = LoaderStatus::Done;
  // Set after a failed load too, or one missing clip would hold back onAllAnimationLoaded_ for
  // good.
  info.isResolved = true;
  info.clip = dynamic_cast<engine::AnimationClip*>(asset);
  if (info.clip && m_ActorInstance) m_ActorInstance->AddAnimationClip(*info.clip, info.clipName);
  if (info.clip && current_.info.get() == &info) {
    // The waiting request can start now. Start would move startTick_ to the present, but
    // UpdateCurAnimState counts from the request: asked for at 1000 and loaded at 1300, it stays
    // 1000.
    const std::uint64_t asked = startTick_;
    Start();
    startTick_ = asked;
  }
  CheckAllAnimationsLoaded();
}

void AnimationControl::AsyncLoadAnimation(const std::string& name) {
  const std::string path = loadPath_ + name;
  if (!IsInit() || name.empty() || GetAnimationInfo(name) || std::ranges::find(preloads_, path) != preloads_.end()) {
    return;
  }
  // Kept out of infos_ until the clip arrives, so IsAllAnimationLoaded does not wait for it. A
  // LoadAnimation of the same name meanwhile can still start its own urgent load.
  preloads_.push_back(path);
  AssetManager::GetInstance().LoadAsync(path, engine::Bind<&AnimationControl::OnAsynLoadAnimationComplete>(this),
                                        nullptr, EPriorityLevel::Low);
}
void AnimationControl::OnAsynLoadAnimationComplete(const std::string& resoureName, engine::Object* asset) {
  if (std::erase(preloads_, resoureName) == 0) return;  // of another model
  if (auto* const clip = dynamic_cast<engine::AnimationClip*>(asset)) {
    // Cuts the prefix off again: "model/wolf@run" becomes "run".
    AddAnimation(resoureName.substr(loadPath_.size()), *clip);
  }
}

void AnimationControl::AddAnimation(const std::string& name, engine::AnimationClip& clip) {
  if (!m_ActorInstance || GetAnimationInfo(name)) return;
  AnimationInfo& info = Register(name, "");
  info.clip = &clip;
  info.status = LoaderStatus::Done;
  info.isResolved = true;
  m_ActorInstance->AddAnimationClip(clip, info.clipName);
}
bool AnimationControl::InitAnimationClip(const std::string& name) {
  if (name.empty()) GameDebugLog::LogError(modelName_ + " contains clip is null");
  if (name.empty() || !m_ActorInstance) return false;
  engine::AnimationClip* const clip = m_ActorInstance->GetAnimationClip(modelName_ + "@" + name);
  if (clip) AddAnimation(name, *clip);
  return clip != nullptr;
}

bool AnimationControl::IsAllAnimationLoaded() const {
  // True for an empty list as well, so a callback set before any animation is known runs at once.
  return std::ranges::all_of(infos_, [](const auto& info) { return info->isResolved; });
}
void AnimationControl::SetAllAnimationLoadedCallback(engine::Delegate<> callback) {
  onAllAnimationLoaded_ = std::move(callback);
  CheckAllAnimationsLoaded();
}
void AnimationControl::CheckAllAnimationsLoaded() {
  // The member is emptied before the call, so the callback runs once and may set a new one from
  // inside.
  if (IsAllAnimationLoaded()) std::exchange(onAllAnimationLoaded_, nullptr)();
}

// --- What it plays --------------------------------------------------------------------------------------------

void AnimationControl::CarryOut() {
  // Taken out first, because PlayAnimation may clear the queue. Queued anew with the model there,
  // the requests now get their clips loaded.
  const auto next = std::exchange(queue_, {});
  const engine::Ptr self(this);  // who is told of an end may let the view go
  PlayAnimation(AnimationParameter(current_.param));
  for (const QueueAnimationParameter& each : next) {
    if (self) QueueAnimation(each);
  }
}

void AnimationControl::PlayAnimation(AnimationParameter param) {
  // A request made from inside a callback of MakeWay is turned down at once. Otherwise two
  // requesters who answer each loss with a new request would displace each other without end.
  if (isMakingWay_) {
    if (param.onEnd != current_.param.onEnd) MakeWay({std::move(param)});  // else he goes on waiting
    return;
  }
  std::vector<AnimationParameter> leaving;
  if (param.clearQueue) leaving = TakeQueue();
  // When the same animation is already on, only the request is exchanged and the clip runs on. A
  // hold, a restart or a failed clip rules that out.
  const bool goesOn = IsInit() && !isHeld_ && current_.IsValid() && !param.restart &&
                      current_.info->hashCode() == Common::NameHash(param.name);
  const AnimationParameter last = std::exchange(current_.param, std::move(param));
  if (last.onEnd != current_.param.onEnd) leaving.push_back(last);  // who asks anew goes on waiting
  if (IsInit() && !goesOn) {
    current_.info = LoadAnimation(current_.param.name);
    if (current_.info) Start();
  }
  // Told last, so that the callbacks find the new request in place.
  MakeWay(std::move(leaving));
}

void AnimationControl::MakeWay(std::vector<AnimationParameter> requests) {
  if (requests.empty()) return;
  const engine::Ptr self(this);
  const std::string modelName = modelName_;  // who is told may let the view go
  // The former value is restored, not false, so a nested call does not lift the ban while the
  // outer loop still runs.
  const bool wasMakingWay = std::exchange(isMakingWay_, true);
  for (AnimationParameter& request : requests) request.End(modelName, false);
  if (self) isMakingWay_ = wasMakingWay;
}
std::vector<AnimationParameter> AnimationControl::TakeQueue() {
  std::vector<AnimationParameter> requests;
  std::ranges::transform(std::exchange(queue_, {}), std::back_inserter(requests), AnimationParameter::From);
  return requests;
}

void AnimationControl::Start() {
  isHeld_ = false;
  // A fresh control has nothing to blend from. The 0 is stored in the request, so it still holds
  // if Start runs again once the clip is loaded.
  if (std::exchange(isFirstPlay_, false)) current_.param.transitionSeconds = 0;
  startTick_ = Common::FrameSyncMgr::GetInstance().frameTick;
  // Cleared before the clip test, or OnUpdate could take the previous clip's loop for the present
  // one's.
  state_ = nullptr;
  if (!current_.info->clip) return;  // it starts when its clip is there
  if (const engine::Animation* const player = this->player()) state_ = player->Find(current_.info->clipName);
  if (current_.param.transitionSeconds > GlobalDefine::ANIMATION_CROSS_MIN) {
    m_ActorInstance->CrossFade(current_);
  } else {
    m_ActorInstance->PlayAnimation(current_);
  }
}

void AnimationControl::QueueAnimation(const QueueAnimationParameter& param) {
  constexpr std::size_t kMost = 16;
  if (!IsInit()) return queue_.push_back(param);
  const bool isAwaited = static_cast<bool>(current_.param.onEnd);  // then its end is told first, even without a clip
  // While held, OnUpdate takes nothing from the queue, so the request plays at once.
  if (isHeld_ || (!current_.IsValid() && !isAwaited)) return PlayAnimation(AnimationParameter::From(param));
  LoadAnimation(param.name);
  // Only the last one waiting is compared: behind "run", "jump", a new "jump" replaces the old,
  // but a new "run" is appended.
  if (!queue_.empty() && param.removeDuplicate && queue_.back().name == param.name) {
    MakeWay({AnimationParameter::From(std::exchange(queue_.back(), param))});
  } else if (queue_.size() >= kMost) {
    GameDebugLog::LogError("Queue animations's count should be less than 16 : " + param.name);
    MakeWay({AnimationParameter::From(param)});
  } else {
    queue_.push_back(param);
  }
}

void AnimationControl::OnUpdate(float simulateTimeScale) {
  if (!IsInit() || isHeld_) return;
  if (engine::Animation* const player = this->player()) player->simulateTimeScale = simulateTimeScale;
  if (current_.info && state_ && state_->clip && state_->loop()) return;  // it has no end
  // Waits while the clip loads or runs. A request with no clip to wait for goes on to its end, so
  // a failed load does not block the queue.
  if (current_.IsValid() && (!current_.info->clip || !HasEnded())) return;
  current_.param.End(modelName_, true);
  if (!IsInit() || queue_.empty()) return;  // who was told may have let the view go, or its model
  const AnimationParameter next = AnimationParameter::From(queue_.front());
  // Removed before PlayAnimation, which may clear the queue or call back into it.
  queue_.pop_front();
  PlayAnimation(next);
}

engine::Animation* AnimationControl::player() const {
  return isPetControl ? m_ActorInstance->mAnimationPet() : m_ActorInstance->mAnimation.get();
}

bool AnimationControl::HasEnded() {
  const engine::Animation* const player = this->player();
  const engine::AnimationState* const state = player ? player->Find(current_.info->clipName) : nullptr;
  if (!state) {
    GameDebugLog::LogError("not find clip or clip is not legcy, name= " + current_.info->clipName);
    // Without info the request is no longer valid, so the error is not logged again with each
    // update.
    current_.info = nullptr;
    return true;
  }
  const bool isOver = !player->IsPlaying(state->name);
  if (current_.param.playSeconds <= 0) return isOver && !state->loop();
  // With playSeconds set, the request never ends by itself; it stays until another takes its
  // place.
  RepeatClip(*state, isOver || state->normalizedTime() > GlobalDefine::ANIMATION_CHANGE_INTERNAL);
  return false;
}

/// Repeats a clip until it has played for long enough; then it holds.
void AnimationControl::RepeatClip(const engine::AnimationState& state, bool isOver) {
  // With 2.5 seconds asked for and a clip of 1, the rest goes 2.5, 1.5, 0.5: it plays three times,
  // then holds. The rest stays above 0, which keeps HasEnded on this path.
  if (!isOver || state.loop() || current_.param.playSeconds <= state.length()) return;
  current_.param.playSeconds -= state.length();
  m_ActorInstance->PlayAnimation(current_);
}

bool AnimationControl::UpdateCurAnimState() {
  isHeld_ = false;
  if (!current_.info || !current_.info->clip || !m_ActorInstance) return false;
  const std::string& name = current_.info->clipName;
  engine::Animation* const player = this->player();
  engine::AnimationState* const state = player ? player->Find(name) : nullptr;
  if (!state) return true;
  const std::uint64_t now = Common::FrameSyncMgr::GetInstance().frameTick;
  const std::uint64_t begin = startTick_ <= now ? startTick_ : 0;  // the clock begins anew with each fight
  const float seconds = static_cast<float>(now - begin) * 0.001f;
  const float length = state->length();
  if (state->loop()) {
    player->Play(name);
    // Five seconds after the request, a looping clip of 2 stands at 1, one that does not loop at
    // its end, 2. fmod by a zero length would give NaN.
    state->time = length > 0 ? std::fmod(seconds, length) : 0;
  } else {
    state->time = std::min(seconds, length);
  }
  return true;
}

// --- Its life -------------------------------------------------------------------------------------------------

void AnimationControl::ChangePlayModelAnimationClear() {
  infos_.clear();
  // Loads still on their way find no entry when they arrive and are dropped.
  preloads_.clear();
  current_.info = nullptr;
}

// Runs on taking from the pool and on release, so no request, clip or callback of a former view
// carries over.
void AnimationControl::Reset() {
  ChangePlayModelAnimationClear();
  current_.Clear();
  queue_.clear();
  onAllAnimationLoaded_ = nullptr;
  modelName_.clear();
  loadPath_.clear();
  startTick_ = 0;
  isFirstPlay_ = true;
  isPetControl = isMakingWay_ = isHeld_ = false;
}

void AnimationControl::OnRelease() {
  Reset();
  OnEnd();
}

}  // namespace Game::Logic::Entity
