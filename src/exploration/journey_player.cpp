/*
 * Moves the player's figure along a path and plays its animations and effects. SetTarget leads to
 * Walk or Jump; after Walk, UpdateFrame carries the figure towards target_, GoOn picks the next
 * place, and Stop ends the walk and tells the game. Drawing a path, ending an effect or sending a
 * notice can call back into this object or take the figure away. The methods therefore settle
 * their state before such calls and check canMove_, isPathNew_ or actor_ after them.
 */
#include "exploration/journey_player.h"

#include "common/events/notices.h"
#include "common/math_utils.h"
#include "common/settings/layer_define.h"
#include "engine/graphics/camera.h"
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "exploration/map_logic.h"
#include "exploration/progress.h"
#include "render/effects/follow_target.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/sound/sound_manager.h"
#include "script/config/effect_sheets.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Exploration {

using Common::LayerDefine;
using Common::MathUtils;
using Entity::AnimationParameter;

namespace {

AnimationParameter Loop(const std::string& name) {
  return {.name = name, .transitionSeconds = 0};
}

}  // namespace

// Without an actor manager, or when the actor is of another type, actor_ stays empty. The token
// then has no effects and hears no camera notices, but start_ still gives its place.
JourneyPlayer::JourneyPlayer(const MapGame& game, const Walker& walker, Vector3 place)
    : game_(game), walker_(walker), start_(place) {
  if (Common::IActorManager::current) {
    const auto made = Common::IActorManager::current->CreateActorInstance(walker.model, {walker.stand, walker.run},
                                                                          LayerDefine::PlayerLayer, false, false);
    actor_ = dynamic_cast<Entity::ActorInstance*>(made.get());
  }
  if (!actor_) return;
  actor_->transform().SetPosition(place);
  actor_->transform().SetRotation({});
  actor_->SetScale(walker.scale);
  actor_->PlayAnimation(Loop(walker.stand), {});
  standEffect_ = PlayOn(CommonDefine::PlayerStandParticleName, *actor_);
  Common::SceneCameraMoved.Hear<&JourneyPlayer::OnCameraMoved>(this);
}

void JourneyPlayer::Leave() {
  Retire();
  onStateEnd_ = nullptr;  // its effect does not end, the map does
  for (Effect* const effect : {&standEffect_, &stateEffect_, &flyEffect_}) End(*effect);
  // Leave can run by hand and again from the destructor. The exchange empties actor_ first, so the
  // figure is handed over once.
  Common::IActorManager::Remove(std::exchange(actor_, nullptr));
}

// --- Walking ---------------------------------------------------------------------------------------------------------

engine::Vector3 JourneyPlayer::GetWorldPosition() const {
  return actor_ ? actor_->transform().position() : start_;
}
engine::Vector3 JourneyPlayer::GetPosition() const {
  return target_ ? *target_ : GetWorldPosition();
}

void JourneyPlayer::SetPosition(Vector3 place) {
  // Only a walk that is broken off reports a stop; moving a standing token does not. Stop comes
  // last because its listeners may begin a new walk, which the resets above would undo.
  const bool wasWalking = canMove_;
  canMove_ = isPathNew_ = false;
  target_.reset();
  path_.clear();
  moveTime_ = 0;
  start_ = place;
  if (actor_) actor_->transform().SetPosition(place);
  if (wasWalking) Stop();
}

void JourneyPlayer::SetTarget(Places path, int targetIndex) {
  // Also refuses an empty path, so Walk can rely on path_[0]. Of three places, index 0 walks and 1
  // or 2 jumps.
  if (targetIndex < 0 || targetIndex >= static_cast<int>(path.size())) return;
  if (targetIndex == 0) {
    Walk(std::move(path));
  } else {
    Jump(path, static_cast<std::size_t>(targetIndex));
  }
}

void JourneyPlayer::Walk(Places path) {
  StopFlyEffect();
  ShowParticle(false);
  path_ = std::move(path);
  // Set before the path is drawn, so that a SetPosition from a listener shows as false below.
  canMove_ = true;
  game_.logic().DrawPath(path_, 0);
  if (!canMove_) return;  // whoever heard that a mark ends has put it elsewhere
  if (target_) {
    // The step under way is finished first. If it heads for place 2 of the old path, GoOn then
    // takes place 0 of the new one instead of 3.
    isPathNew_ = true;
    return;
  }
  index_ = 0;
  moveTime_ = 0;
  start_ = GetWorldPosition();
  HeadFor(path_[0]);
  if (actor_) actor_->PlayAnimation(Loop(walker_.run), {});
}

void JourneyPlayer::Jump(const Places& path, std::size_t target) {
  // The walk list gets the goal of the broken step and then the path up to and including the
  // target: index 2 adds three places. This must come before SetPosition, which forgets target_.
  if (target_) walkList_.push_back(*target_);
  walkList_.insert(walkList_.end(), path.begin(), path.begin() + static_cast<std::ptrdiff_t>(target) + 1);
  // Keeps SetPosition from calling Stop, which would report the stop twice; this method calls it
  // itself at the end.
  canMove_ = false;
  SetPosition(path[target]);
  if (actor_) actor_->transform().SetRotation({});
  PlayFlyEffect();
  Stop();
}

void JourneyPlayer::HeadFor(Vector3 place) {
  target_ = place;
  if (actor_) actor_->transform().SetForward(place - GetWorldPosition());
}

void JourneyPlayer::UpdateFrame(float deltaTime) {
  if (!canMove_ || !target_) return;
  // Ends the walk at the goal of the present step, with the usual notice.
  if (!actor_) return SetPosition(*target_);  // somebody has taken the figure away
  if (MathUtils::IsEquals(GetWorldPosition(), *target_)) return GoOn();
  moveTime_ += deltaTime;
  // Speed counts steps per second, whatever their length: at speed 2, after 0.25 seconds, share is
  // 0.5 and the figure is halfway. At 1 it is set exactly on the target, and the next frame finds
  // it there and goes on.
  const float share = engine::Clamp01(moveTime_ * walker_.speed);
  actor_->transform().SetPosition(share == 1 ? *target_ : engine::Lerp(start_, *target_, share));
}

/// The step is over: the next one begins, or the walk ends.
void JourneyPlayer::GoOn() {
  start_ = GetWorldPosition();
  walkList_.push_back(start_);
  moveTime_ = 0;
  index_ = std::exchange(isPathNew_, false) ? 0 : index_ + 1;
  if (index_ < path_.size()) {
    // target_ still holds the place just reached. A path set by a listener meanwhile is therefore
    // marked as new, and the next frame begins it at its first place.
    game_.logic().DrawPath(path_, static_cast<int>(index_));
    if (canMove_ && !isPathNew_) HeadFor(path_[index_]);  // else whoever heard that a mark ends has sent it elsewhere
    return;
  }
  canMove_ = false;
  // Cleared before Stop, or a walk begun by a listener would wait for a step that is already over.
  target_.reset();
  path_.clear();
  Stop();
}

/// Whoever hears of it may send the token on.
void JourneyPlayer::Stop() {
  if (actor_) actor_->PlayAnimation(Loop(walker_.stand), {});
  ShowParticle(true);
  game_.logic().DrawPath({}, 0);
  if (game_.logic().player() == this) game_.events.walkToStop.Push();  // else somebody has left the map meanwhile
}

std::string JourneyPlayer::OutputPathArrayLog(const Places& path) const {
  std::string text = path.empty() ? "" : "\n";
  for (const Vector3 place : path) {
    const Location cell = game_.logic().CellAt(place);
    // Cells without node data are left out. Nodes 12 and 7 give a line break and "12 7 ", an empty
    // path gives an empty text.
    if (const auto node = game_.progress().GetNodeData(cell.x, cell.z)) text += std::to_string(node->Id) + " ";
  }
  return text;
}

// --- What it plays ---------------------------------------------------------------------------------------------------

void JourneyPlayer::ChangePlayerState(const std::string& animationName, const std::string& effectName,
                                      Common::VoidDelegate onEnd) {
  // What still plays belongs to the last change. Its end must not be taken for that of the new one.
  if (!animationName.empty()) ++animation_;
  // With only an animation named, an effect that still plays goes on, and the new onEnd waits for
  // it as well.
  if (!effectName.empty()) {
    // Raised before the old effect ends, so its handler finds another number and does nothing.
    ++effect_;
    End(stateEffect_);
    state_ &= ~PlayEffect;
  }
  std::exchange(onStateEnd_, std::move(onEnd))();  // whoever is called may leave the map, and take the figure along

  if (!animationName.empty() && actor_) {
    state_ |= Animation;
    // The handler remembers its number: started as 3, it is ignored once a later change has made
    // animation_ 4.
    const auto whenOver = [this, number = animation_](const std::string&, const std::string&, bool) {
      if (number == animation_) EndPart(Animation);
    };
    actor_->PlayAnimation({.name = animationName, .onEnd = Entity::OnAnimationEnd::While(this, whenOver)}, {});
    // Brings the figure back to standing after the animation.
    if (actor_) actor_->QueueAnimation(Entity::QueueAnimationParameter{.name = walker_.stand});
  }
  if (effectName.empty() || !actor_) return;
  stateEffect_ = PlayOn(effectName, *actor_);
  if (!stateEffect_) return;
  state_ |= PlayEffect;
  stateEffect_->OnParticleEnd.Add(
      engine::Delegate<Common::ParticleInstance&>::While(this, [this, number = effect_](Common::ParticleInstance&) {
        if (number == effect_) EndPart(PlayEffect);
      }));
}

void JourneyPlayer::EndPart(PlayerState part) {
  // Idle is always set, so state_ is 7 while both parts play. The animation's end leaves 5; the
  // effect's end finds 5 equal to Idle | PlayEffect, leaves 1 and calls onStateEnd_. The state is
  // settled before that call, so the handler can start the next change.
  const bool isLast = state_ == (Idle | part);
  state_ &= ~part;
  if (isLast) std::exchange(onStateEnd_, nullptr)();
}

void JourneyPlayer::ShowParticle(bool show) {
  if (!standEffect_ || !actor_) return;
  standEffect_->object().SetActive(show);
  if (!show) return;
  // When shown again, the effect follows the figure anew, with the offset from its row in the
  // sheet, or none without a row.
  const auto row = script::FindRow<Config::ConfEffect>(std::string(CommonDefine::PlayerStandParticleName));
  FollowTarget::FollowParticle(actor_->transform(), &standEffect_->transform(),
                               row ? Entity::Attachment::Of(*row).offset : Vector3(), false);
}

void JourneyPlayer::PlayFlyEffect() {
  // At most one such effect is kept at a time.
  StopFlyEffect();
  if (!actor_) return;
  const std::string name = Common::ParticleResMgr::GetEffectLodName("Player/fx_nm_chuxianjuese1");
  flyEffect_ = Common::ParticleManager::GetInstance().GetParticleInstance(name, Common::EParticleType::Static,
                                                                          LayerDefine::PlayerLayer);
  if (!flyEffect_) return;
  flyEffect_->SetDuration(2);
  actor_->AttachChild(flyEffect_->object(), {.mode = Entity::EAttachMode::Spawn});
  Common::Sound::SoundManager::GetInstance().PlaySound("hero_born");
}
void JourneyPlayer::StopFlyEffect() {
  End(flyEffect_);
}

// --- Whether it can be seen ------------------------------------------------------------------------------------------

std::optional<engine::Vector3> JourneyPlayer::ViewportPlace() const {
  const engine::Camera* const camera = Common::TPCamera::FindCamera();
  if (!actor_ || !camera) return std::nullopt;
  const Vector3 place = camera->WorldToViewport(GetWorldPosition());
  // The borders count as outside, so x = 1 is out of view. No value means inside, but also that
  // there is no figure or camera.
  const bool isInside = place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1;
  return isInside ? std::nullopt : std::optional(place);
}

void JourneyPlayer::UpdatePlayerView(bool forceUpdate) {
  // Without this check, a missing camera would look like a return to the screen.
  if (!actor_ || !Common::TPCamera::FindCamera()) return;
  const std::optional<Vector3> outside = ViewportPlace();
  const bool wasOutside = std::exchange(wasOutOfView_, outside.has_value());
  if (outside) lastViewport_ = outside;
  // Outside, each call sends the notice. Back inside, the first call sends it once more, with the
  // last place outside; later ones are silent unless forced.
  if (!outside && !wasOutside && !forceUpdate) return;
  game_.events.playerViewChanged.Push(outside.has_value(), lastViewport_);
}

}  // namespace Game::Logic::Exploration
