/*
 * Keeps at most one hero view for each place beside the table, along with the effects started on
 * them. ShowHero fills a place, PlayEffect needs a hero standing there, and the effects are listed
 * apart from the heroes, so each kind is cleared by its own call. OnDestroy clears both.
 */
#include "minigames/pinball/pinball_hero.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "entity/view/actor_manager.h"
#include "minigames/pinball/pin_ball_actor.h"
#include "render/effects/particle_manager.h"

namespace Game::Logic {

using Entity::ActorInstance;
using Entity::ActorManager;

void PinballHero::ShowHero(int modelId, float modelScale, int pos, const std::string& stand) {
  const std::size_t index = static_cast<std::size_t>(pos);
  if (index >= posList.size() || !posList[index]) {
    return Common::GameDebugLog::LogError("pos is error " + std::to_string(pos));
  }
  engine::Ptr<ActorInstance>& hero = heroes_[pos];
  // The same model stays untouched, so a new scale or stand animation has no effect on it.
  if (hero && hero->templateId() == modelId) return;
  Common::IActorManager::Remove(hero);
  const auto view =
      ActorManager::GetInstance().CreateActorInstance(modelId, {stand}, Common::LayerDefine::PlayerLayer, false, false);
  // When no view comes, the place keeps an empty entry, which is why PlayEffect checks the pointer
  // as well as the key.
  hero = dynamic_cast<ActorInstance*>(view.get());
  if (!hero) return;
  hero->AddLoadedCallBack([](ActorInstance& loaded) { loaded.SetSpringBonesEnable(true); });
  hero->transform().SetPosition(posList[index]->position());
  hero->transform().SetRotation(posList[index]->rotation());
  hero->SetScale(modelScale);
  hero->PlayAnimation(stand);
}

void PinballHero::PlayEffect(int pos, const std::string& name) {
  const auto hero = heroes_.find(pos);
  if (hero == heroes_.end() || !hero->second) return;
  if (auto* const effect = PlayEffectOn(*hero->second, name)) effects_.emplace_back(effect);
}

void PinballHero::ClearEffects() {
  // The member is emptied before the effects end, so none of them is ended twice by a later call.
  for (const auto& effect : std::exchange(effects_, {})) Common::ParticleManager::End(effect);
}

void PinballHero::RemoveHero() {
  for (const auto& [pos, hero] : std::exchange(heroes_, {})) Common::IActorManager::Remove(hero);
}

void PinballHero::OnDestroy() {
  ClearEffects();
  RemoveHero();
}

}  // namespace Game::Logic
