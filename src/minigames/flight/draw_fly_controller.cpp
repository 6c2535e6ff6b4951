/*
 * Runs the shared side of the flight game: effects, tweened ways and the list of things that wait
 * for the start. Effects are remembered in two lists, one for particle instances and one for
 * effect controllers, so that ClearEffects can end them when the controller goes. Run, Move and
 * MoveWithEase share the single runAction, which is read when a way ends and not when it starts.
 * Things add themselves through AddTrigger, and SetTrigger later sets them off together.
 */
#include "minigames/flight/draw_fly_controller.h"

#include <algorithm>

#include "common/settings/layer_define.h"
#include "engine/animation/tween.h"
#include "entity/attachment.h"
#include "minigames/pointing.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::DrawFly {

using Common::ParticleInstance;
using Common::ParticleManager;

namespace {

/// Returns those on the children themselves, in a list of its own: removing them changes the children.
template <class T>
std::vector<engine::Ptr<T>> OnChildren(const engine::SceneObject& parent) {
  std::vector<engine::Ptr<T>> found;
  for (std::size_t i = 0; i < parent.transform().childCount(); ++i) {
    if (T* const each = parent.transform().child(i).object().Get<T>()) found.emplace_back(each);
  }
  return found;
}

}  // namespace

// --- Effects -------------------------------------------------------------------------------------------------------

void DrawFlyController::PlayEffect(const std::string& effectName, SceneObject* parent) {
  // Without a parent the row is not even looked up, so the one test below covers both a missing
  // parent and an unknown name.
  const auto row = parent ? script::FindRow<Config::ConfEffect>(effectName) : nullptr;
  if (!row) return;
  ParticleInstance* const effect = ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(effectName), Common::EParticleType::Player,
      Common::LayerDefine::PlayerLayer);
  if (!effect) return;
  effect->SetDuration(row->remove_time());
  engine::Transform& place = effect->transform();
  place.SetParent(&parent->transform(), false);
  place.localPosition = Entity::Attachment::Of(*row).offset;
  place.localRotation = {};
  place.localScale = engine::kOne;
  // An instance that comes back while still listed would otherwise be listed twice, and
  // ClearEffects would end it twice.
  std::erase(particles_, engine::Ptr(effect));  // from when it was played before
  particles_.emplace_back(effect);
}

void DrawFlyController::PlayEffectController(DrawFlyEffect& effect, SceneObject* parent) {
  // The controller's own object is handed over as well as the parent; a null result is not
  // remembered.
  if (EffectController* const playing = parent ? Play(effect, *parent, &object()) : nullptr) {
    effects_.emplace_back(playing);
  }
}

void DrawFlyController::RemoveEffect(const std::string&, SceneObject* parent) {
  if (!parent) return;
  for (const auto& effect : OnChildren<ParticleInstance>(*parent)) {
    // Forgotten before it is ended, so that a later ClearEffects does not end it again.
    std::erase(particles_, effect);
    ParticleManager::End(effect);
  }
}
void DrawFlyController::RemoveEffectController(const std::string&, SceneObject* parent) {
  if (!parent) return;
  for (const auto& effect : OnChildren<EffectController>(*parent)) {
    std::erase(effects_, effect);
    effect->Stop();
    effect->object().Destroy();
  }
}

void DrawFlyController::ClearEffects() {
  // The exchange empties the member before the loop starts, so the loop runs over a list that
  // nobody else can change.
  for (const auto& effect : std::exchange(particles_, {})) ParticleManager::End(effect);
  for (const auto& effect : std::exchange(effects_, {})) {
    if (effect) effect->object().Destroy();
  }
}

void DrawFlyController::OnDestroy() {
  runAction = nullptr;
  ClearEffects();
}

// --- Ways ----------------------------------------------------------------------------------------------------------

std::function<void()> DrawFlyController::WhenDone() {
  // Holds a Ptr and tests it at the end of the way, since the controller may be gone before the
  // tween is done.
  return [self = engine::Ptr(this)] {
    if (self) self->runAction();
  };
}

void DrawFlyController::Run(Transform* thing, const std::vector<Vector3>& points, float speed,
                            engine::Delegate<> action) {
  if (!thing || points.empty()) return;
  runAction = std::move(action);
  // The starting place counts as the first point, so the first leg adds to the time. From (0, 0,
  // 0) through (3, 4, 0) to (3, 10, 0) is 5 + 6 = 11 units, which takes 5.5 seconds at speed 2. A
  // speed of zero or less gives 0 seconds.
  std::vector<Vector3> way{thing->localPosition};
  way.insert(way.end(), points.begin(), points.end());
  const float seconds = speed > 0 ? engine::Tweens::Length(way) / speed : 0;
  engine::Tweens::Run(*thing, {.seconds = seconds, .whenDone = WhenDone()},
                      engine::Tweens::Along(thing->localPosition, points));
}

void DrawFlyController::Move(Transform* thing, Vector3 end, float time, engine::Delegate<> action) {
  MoveWithEase(thing, end, time, engine::Tween().ease, std::move(action));
}
void DrawFlyController::MoveWithEase(Transform* thing, Vector3 end, float time, int ease, engine::Delegate<> action) {
  if (!thing) return;
  runAction = std::move(action);
  engine::Tweens::To(*thing, thing->localPosition, end, {.seconds = time, .ease = ease, .whenDone = WhenDone()});
}

// --- Levels --------------------------------------------------------------------------------------------------------

void DrawFlyController::AddTrigger(DrawFlyTrapObject* move) {
  // A thing listed twice would be set off twice, and an obstacle would then get two tweens.
  if (std::ranges::find(moveList, engine::Ptr(move)) == moveList.end()) moveList.emplace_back(move);
}
void DrawFlyController::SetTrigger() {
  // Goes over a copy, so that a thing may change moveList while it is set off. The list itself is
  // kept: a second call sets everything off again unless ClearTrigger came between.
  for (const auto& thing : std::vector(moveList)) {
    if (thing) thing->SetTrigger();
  }
}

bool DrawFlyController::IsBlock(engine::Camera* cam, Vector3 screenPos, const std::string& tag) {
  return cam && IsTagBelow(*cam, {screenPos.x, screenPos.y}, tag);
}
bool DrawFlyController::IsEventUI(Vector3 screenPos) {
  return IsOverInterface({screenPos.x, screenPos.y});
}

}  // namespace Game::Logic::DrawFly
