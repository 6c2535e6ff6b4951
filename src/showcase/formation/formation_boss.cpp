/*
 * Puts a single boss on the enemy side and lets it run through its skill animations, each with its
 * effects. The config rows fill bossAnimations_, which keeps the order, and bossEffects_, which is
 * keyed by animation name. Once the figure has loaded, the first animation is played and the
 * others are queued; the end of one attaches the effects of the next. While boss_ is set further
 * calls do nothing, until RemoveAll empties it.
 */
#include "common/settings/layer_define.h"
#include "entity/view/actor_effect.h"
#include "script/config/boss_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "showcase/formation/hero_formation_avatar.h"

using namespace Game::Common;
using Game::Logic::Entity::ActorInstance;

// The boss on the board, who shows what it can do.

void HeroFormationAvatar::ShowBossAvator(int modelId, int formationPos, float modelScale, int bossId) {
  if (boss_) return;
  bossAnimations_.clear();
  bossEffects_.clear();
  if (const auto row = bossId > 0 ? script::FindRow<Game::Config::ConfBoss>(bossId) : nullptr) {
    for (const auto& skill : row->formation_skillanimation()) {
      const auto shown =
          skill ? script::FindRow<Game::Config::ConfSkillAnimation>(skill->skillanimation_id()) : nullptr;
      if (!shown) continue;
      bossAnimations_.push_back(shown->skill_action());
      bossEffects_[shown->skill_action()] = shown->effect();
    }
  }
  // At least one name is needed, since the loaded callback reads names[0].
  if (bossAnimations_.empty()) bossAnimations_.push_back(defaultAnimationName_);
  ActorInstance* const boss = CreateActor(modelId, bossAnimations_, LayerDefine::AvatarLayer, false, false);
  if (!boss) return;
  // Set before the callback is added, because AttachBossEffects does nothing while boss_ is null.
  boss_ = boss;
  boss->object().name = "boss";
  ShowAvatarAtFormationPos(*boss, formationPos, true, -1, modelScale);

  const auto onEnd = [this](const std::string&, const std::string& name, bool isFinished) {
    // With animations a, b, c the end of a attaches the effects of b, and the end of c attaches
    // nothing. An animation that was cut short does not count.
    const auto ended = std::ranges::find(bossAnimations_, name);
    if (!isFinished || ended == bossAnimations_.end() || ended + 1 == bossAnimations_.end()) return;
    AttachBossEffects(bossEffects_[*(ended + 1)]);
  };
  boss->AddLoadedCallBack(ActorInstance::LoadedCallBack::While(this, [this, onEnd](ActorInstance& loaded) {
    using OnEnd = Game::Logic::Entity::OnAnimationEnd;
    const std::vector<std::string> names = bossAnimations_;
    loaded.PlayAnimation({.name = names[0], .onEnd = OnEnd::While(this, onEnd)}, {});
    AttachBossEffects(bossEffects_[names[0]]);
    for (std::size_t i = 1; i < names.size(); ++i) {
      loaded.QueueAnimation({.name = names[i], .onEnd = OnEnd::While(this, onEnd)});
    }
  }));
}

void HeroFormationAvatar::ShowBossAvator(const FormationHero& formation, int bossId) {
  if (boss_) return;
  ShowBossAvator(formation.modelId, formation.pos, formation.scale > 0 ? formation.scale : 1, bossId);
  if (boss_) ShowHeroSubScript(*boss_, formation, true);
}

void HeroFormationAvatar::AttachBossEffects(const std::vector<std::string>& names) {
  // Goes through a copy, as `names` refers to an entry of bossEffects_ that a call in the loop
  // could clear. boss_ is checked again in each round for the same reason.
  for (const std::string& name : std::vector(names)) {
    if (!boss_) return;
    ParticleInstance* const effect = AttachActorEffect(*boss_, name, EParticleType::Other, LayerDefine::FightEffect);
    if (effect) effect->SetScale(1);
  }
}
