/*
 * Extends the normal opening with grids of cells and markers under both formations. AddEntity
 * sorts the fighters by side, and StartMove begins a routine that clones the effects invisibly and
 * fades them in. When the move is complete they fade out and are destroyed, and death effects are
 * preloaded. On weak hardware the cloning is spread over several frames, so fighters may vanish in
 * between and are checked again before use.
 */
#include "fight/start/challenge_fight_start_controller.h"

#include "common/log/game_debug_log.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene.h"
#include "entity/character_entity.h"
#include "render/effects/particle_res_mgr.h"
#include "render/quality/game_quality.h"

using namespace Game::Common;
using engine::Ease;
using engine::Ptr;
using engine::Tweens;
using engine::Vector3;

namespace {

constexpr int kCells = 16;

// Takes alpha as 0 to 255 and stores it as 0 to 1, so 87 becomes about 0.34. A material without
// the tint property is left alone.
void SetTintAlpha(engine::Renderer& renderer, float alpha) {
  static const engine::ShaderName kTint("_TintColor");
  engine::Material* const material = renderer.material();
  if (!material || !material->HasProperty(kTint)) return;
  engine::Vector4 color = material->Get<engine::Vector4>(kTint);
  color.w = alpha / 255;
  material->Set(kTint, color);
}

}  // namespace

FightStartController& ChallengeFightStartController::Make() {
  return Load(20, "hangup_battle_start_camera");
}

bool ChallengeFightStartController::AddEntity(CharacterEntity* entity) {
  // Whoever is not an attacker counts as an enemy. Fighters that the normal opening refuses are in
  // neither list.
  if (!NormalFightStartController::AddEntity(entity)) return false;
  (entity->fightGroup == EFightGroup::ATTACKER ? heroes_ : enemies_).push_back(entity);
  return true;
}

void ChallengeFightStartController::StartMove() {
  NormalFightStartController::StartMove();
  // Replaces a routine that may still run. The new one waits a frame before it touches any effect,
  // so the old one is stopped by then.
  engine::Routines::Stop(std::exchange(formations_, StartRoutine(ShowFormations())));
}

// --- The grids -------------------------------------------------------------------------------------------------------

engine::Routine ChallengeFightStartController::ShowFormations() {
  co_await engine::NextFrame();
  const bool isWeak = GameQuality::IsHardWareLowQuality();
  DestroyEffects();
  if (isWeak) co_await engine::NextFrame();

  // Drops fighters that are gone since they were added; front() below relies on it.
  std::erase_if(heroes_, [](const auto& hero) { return !hero; });
  std::erase_if(enemies_, [](const auto& enemy) { return !enemy; });
  if (heroes_.empty()) GameDebugLog::LogError("[ChallengeFightStartController] No First Hero");
  // Just above the ground of the first hero: 2.1 if he stands at 2, and 0.1 without heroes.
  const float height = (heroes_.empty() ? 0 : heroes_.front()->position.y) + 0.1f;

  Renderers cells, ownMarkers, markers;
  co_await ShowGrid(cells, kOwnCell, false, height, isWeak);
  for (const auto& hero : heroes_) {
    if (hero) AddEffect(kOwnMarker, hero->position + effectOffset_ + Vector3{0, 0.1f, 0}, ownMarkers);
  }
  // The own markers begin to glow while the enemy's side is still being built; the cells of both
  // sides wait for the fade further down.
  Fade(ownMarkers, 0, 100, effectFadeInTime_);
  co_await ShowGrid(cells, kEnemyCell, true, height, isWeak);
  for (std::size_t i = 0; i < enemies_.size(); ++i) {
    const auto enemy = enemies_[i];
    if (!enemy) continue;
    const bool isElite = enemy->creatureType() == ECreatureType::Monster_Elite;
    const Vector3 place{enemy->position.x + effectOffset_.x, enemy->position.y + effectOffset_.y + height,
                        enemy->position.z + effectOffset_.z};
    AddEffect(isElite ? kEliteMarker : kEnemyMarker, place, markers);
    if (isWeak && i >= 2 && i % 2 == 0) co_await engine::NextFrame();
  }
  Fade(cells, 0, normalEndAlpha_, effectFadeInTime_);
  if (isWeak) co_await engine::NextFrame();
  Fade(markers, 0, specularEndAlpha_, effectFadeInTime_);
}

// Slots count from 1, and those without a position are left out. On weak hardware it pauses after
// the indices 2, 4 and so on up to 14, so at most seven times.
engine::Routine ChallengeFightStartController::ShowGrid(Renderers& grid, Effect cell, bool isMonsterSide, float height,
                                                        bool isWeak) {
  for (int i = 0; i < kCells; ++i) {
    const auto slot = GetFormationPosition(i + 1, isMonsterSide);
    if (!slot) continue;
    AddEffect(cell, {slot->x - effectOffset_.x, height - effectOffset_.y, slot->z - effectOffset_.z}, grid);
    if (isWeak && i >= 2 && i % 2 == 0) co_await engine::NextFrame();
  }
}

void ChallengeFightStartController::AddEffect(Effect effect, Vector3 place, Renderers& renderers) {
  const auto index = static_cast<std::size_t>(effect);
  if (index >= effects_.size() || !effects_[index]) return;
  auto& object = engine::Scene::Clone(*effects_[index]);
  object.transform().SetPosition(place);
  object.SetActive(true);
  shown_.push_back(&object);
  for (engine::Renderer* const renderer : object.GetAllBelow<engine::Renderer>(true)) {
    SetTintAlpha(*renderer, 0);
    // The caller's list serves to fade this group in, renderers_ to fade everything out together.
    renderers.push_back(renderer);
    renderers_.push_back(renderer);
  }
}

void ChallengeFightStartController::Fade(const Renderers& renderers, float from, float to, float seconds,
                                         std::function<void()> whenDone) {
  // Holds a copy of the list, because the caller's may be a local of a routine that ends before
  // the fade does. Renderers destroyed meanwhile are skipped.
  const auto step = [renderers, from, to](float t) {
    for (const auto& renderer : renderers) {
      if (renderer) SetTintAlpha(*renderer, from + (to - from) * t);
    }
  };
  // Applies the starting alpha at once rather than with the first step of the tween. From 0 to 87,
  // an eased t of 0.5 gives 43.5.
  step(0);
  Tweens::Run(*this, {.seconds = seconds, .ease = Ease::InOut(Ease::Sine), .whenDone = std::move(whenDone)}, step);
}

void ChallengeFightStartController::DestroyEffects() {
  renderers_.clear();
  for (const auto& effect : std::exchange(shown_, {})) {
    if (effect) effect->Destroy();
  }
}

// --- The end of the opening ------------------------------------------------------------------------------------------

void ChallengeFightStartController::OnMoveComplete() {
  NormalFightStartController::OnMoveComplete();
  // The effects must last until the fade is done, so they are destroyed in its callback, and
  // preloading starts only then.
  Fade(renderers_, normalEndAlpha_, 0, effectFadeOutTime_, [this] {
    DestroyEffects();
    StartRoutine(PreloadDeathEffects());
  });
}

engine::Routine ChallengeFightStartController::PreloadDeathEffects() {
  // Asks for the same effect once for each hero in the list, whether or not he is still there;
  // enemies do not count.
  for (std::size_t i = 0; i < heroes_.size(); ++i) {
    ParticleResMgr::GetInstance().PreloadParticleRes(ParticleResMgr::GetEffectLodName("Player/fx_comm_dead"),
                                                     Game::Pool::EPoolType::PreloadFightEffect);
  }
  co_await engine::NextFrame();
}

void ChallengeFightStartController::Clear() {
  NormalFightStartController::Clear();
  // Stopped before the effects are destroyed, or the routine could go on to add new ones.
  engine::Routines::Stop(std::exchange(formations_, {}));
  DestroyEffects();
  heroes_.clear();
  enemies_.clear();
}
