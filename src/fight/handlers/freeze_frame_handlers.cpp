/*
 * Starts a freeze frame from a report entry and chooses who moves on during it: the attacker and,
 * for a linking effect, the particles that join a chain of fighters. All configuration is checked
 * before the freeze begins, so a refused entry leaves time untouched. The freeze must start before
 * anything is added, because the manager takes behaviours only for the freeze that runs at
 * present.
 */
#include "common/settings/layer_define.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "fight/freeze_frame_manager.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {
namespace {

using Entity::CharacterEntity;

/// Lets each be followed by the one that is nearest to it among those behind.
void OrderByNearest(std::vector<CharacterEntity*>& chain) {
  // The first fighter stays where it is, and the last needs no choice. On a line, 0, 9, 2, 5
  // becomes 0, 2, 9, 5 and then 0, 2, 5, 9. Adding 2 to i, rather than taking 2 from the unsigned
  // size, keeps short chains from wrapping around.
  for (std::size_t i = 0; i + 2 < chain.size(); ++i) {
    const auto distance = [from = chain[i]->position](const CharacterEntity* to) {
      const engine::Vector3 way = to->position - from;
      // The squared distance gives the same order as the distance and saves the root.
      return Dot(way, way);
    };
    const auto next = chain.begin() + static_cast<std::ptrdiff_t>(i) + 1;
    std::iter_swap(next, std::ranges::min_element(next, chain.end(), {}, distance));
  }
}

/// action, then those whom its effect links
class FreezeFrameActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    const int actionId = GetIntParam(0);
    if (paramCount() < 2 || actionId <= 0) return false;
    const auto row = script::FindRow<Config::ConfAction>(actionId);
    // The action must both ask for a freeze and give it a time above 0.
    if (!row || row->is_stop_tick_show() == 0 || row->stop_tick_show_time() <= 0) return false;
    CharacterEntity* const character = attacker();
    if (!character || character->IsDead()) return false;
    const auto animation = script::FindRow<Config::ConfActionStopTickAnimation>(row->stop_tick_show_animationid());
    if (!animation) return false;

    auto& freeze = Fight::FreezeFrameManager::GetInstance();
    freeze.FreezeFrame(row->stop_tick_show_time());
    // The attacker has to be added, or it would stand still with the rest.
    freeze.AddFreezeFrameBehaviour(character);
    constexpr int kLinked = 1;
    // Only the first effect of the row is used for the links.
    if (animation->effect_type() == kLinked && !animation->effect().empty()) HandleLinkEffect(animation->effect()[0]);
    return true;
  }

 private:
  void HandleLinkEffect(const std::string& effect) const {
    std::vector<CharacterEntity*> chain;
    for (const int id : GetIntParams(1)) {
      // Ids without a character are left out, so the chain closes over the gap.
      if (CharacterEntity* const character = FindCharacter(id)) chain.push_back(character);
    }
    OrderByNearest(chain);
    const std::string name = Common::ParticleResMgr::GetEffectLodName(effect);
    // Each link runs from a fighter to the next, so four fighters get three links, and fewer than
    // two get none.
    for (std::size_t i = 1; i < chain.size(); ++i) {
      Common::ParticleInstance* const link = Common::ParticleManager::GetInstance().GetParticleInstance(
          name, Common::EParticleType::FreezeFrameSkill, Common::LayerDefine::FightEffect);
      // Without an instance only this link is missing; the others are still placed.
      if (!link) continue;
      chain[i - 1]->effects().Place(effect, link, chain[i]->entityId());
      Fight::FreezeFrameManager::GetInstance().AddFreezeFrameBehaviour(link);
    }
  }
};

}  // namespace

std::span<const HandlerEntry> FreezeFrameHandlers() {
  static constexpr HandlerEntry kHandlers[] = {
      Plays<FreezeFrameActionHandler>(PBProto::EFightActionType::FIGHT_STOP_TICK_SHOW)};
  return kHandlers;
}

}  // namespace Game::Logic::Skill
