#include "entity/actor_instance.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_sheep_state.h"
#include "entity/entity_kinds.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/i_battle_agent.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_manager.h"
#include "fight/ai/battle_agent.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/scene_messages.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;
namespace Skill = Game::Logic::Skill;

namespace script {
namespace {

using C = CharacterEntity;
using ID = C::ID;
using Slot = C::ESkillSlot;
using Character = Class<C, EntityBase>;

constexpr auto kStates = [](const C& character) { return &character.characterStateManager(); };
constexpr auto kSheep = [](const C& character) { return character.sheepState.get(); };
constexpr auto kBattleAgent = [](const C& character) {
  return dynamic_cast<Game::Logic::TreeAI::BattleAgent*>(character.battleAgent());
};

void ExposeMotion(Character& character) {
  character
      .Methods<&C::ChangeEntity, &C::SetPositionRaw, &C::WarpToPosition, &C::LookAtPoint, &C::LookAtTarget,
               &C::SynModelDirection, &C::IsChangingDirection, &C::RandomMove, &C::CanMove, &C::CanRotation,
               &C::SetSpeed, &C::GetCurrentSpeed, &C::SendRunProtocolToServer, &C::SendMoveProtocolToServer,
               &C::SendStandProtocolToServer, &C::SendStopProtocolToServer, &C::SetCurrentStateId, &C::SetMode,
               &C::IsInFightMode, &C::IsEnemy, &C::IsTeammate, &C::IsSelf, &C::AddEnmey, &C::RemoveEnemy,
               &C::GetHeadInfoViewPortPos, &C::IsHaveBattleAgent>()
      .Fields<&C::speedModifer, &C::attackPos, &C::fightGroup, &C::isLeader, &C::isClone, &C::isOutfitClone,
              &C::isShowDebugPosition, &C::isShowActionNum, &C::RemoveShow>()
      .Properties<&C::stoppingDistance, &C::enemyList, &C::tran, &C::pivotTran, &C::occupation, &C::signatureLevel,
                  &C::heroOutfitId, &C::skillMgr, &C::heroId, &C::assistId, &C::slotId, &C::stage, &C::deleteTime>()
      .Property<kStates>("characterStateManager")
      .Property<kSheep>("sheepState")
      .Property<kBattleAgent>("battleAgent")
      .Property<&C::runSpeed, &C::SetRunSpeed>("runSpeed")
      .Property<&C::modes, &C::SetModes>("modes");
}

void ExposeValues(Character& character) {
  character
      .Methods<&C::UpdateHp, &C::UpdateMaxHp, &C::UpdateShield, &C::IsRageFull, &C::OnCastSkillSuccess,
               &C::OnCastActiveSkill, &C::IsInCommonCD, &C::InterruptSkill, &C::InitSkillManager, &C::SetDeath,
               &C::Relive, &C::PushAction, &C::ClearAction, &C::GetSkill, &C::GetSkillMaxRange, &C::SetSignature>()
      .Fields<&C::hp, &C::maxHp, &C::shieldValue, &C::level, &C::attack, &C::deathReason>()
      .Properties<&C::buffMgr, &C::hpPercent, &C::shieldPrecent, &C::rageBuffId, &C::maxBuffRage, &C::rageLimitBuffId,
                  &C::maxBuffRageLimit>()
      .Property<&C::rage, &C::SetRage>("rage")
      .Property<&C::maxRage, &C::SetMaxRage>("maxRage")
      .Property<&C::buffRage, &C::SetBuffRage>("buffRage")
      .Property<&C::buffRageLimit, &C::SetBuffRageLimit>("buffRageLimit")
      .Method<Overload<void(const std::vector<int>&)>(&C::InitSkill)>("InitSkill")
      .Method<Overload<Skill::SkillBase*(int)>(&C::AddSkill), Overload<Skill::SkillBase*(int, Slot)>(&C::AddSkill)>(
          "AddSkill")
      .Method<Overload<bool(int)>(&C::IsCanUseSkill)>("IsCanUseSkill")
      .Method<Overload<bool(int, int)>(&C::CastSkill)>("CastSkill")
      .Event<&C::OnHPChangeEvent>("OnHPChangeEvent")
      .Event<&C::OnExpChangeEvent>("OnExpChangeEvent")
      .Event<&C::OnRageChangeEvent>("OnRageChangeEvent")
      .Event<&C::OnBuffRageChangeEvent>("OnBuffRageChangeEvent")
      .Event<&C::OnEnterFightStateEvent>("OnEnterFightStateEvent")
      .Event<&C::OnOutFightStateEvent>("OnOutFightStateEvent")
      .Event<&C::OnDeathEvent>("OnDeathEvent")
      .Event<&C::OnReliveEvent>("OnReliveEvent")
      .Event<&C::OnCastSkillEvent>("OnCastSkillEvent");
}

void ExposeView(Character& character) {
  character
      .Methods<&C::IsModelReady, &C::IsModelShow, &C::ShowActor, &C::HideActor, &C::OnFreezeFrame, &C::OnUnfreezeFrame,
               &C::GetUseStateID, &C::GetAnimationName, &C::PauseAnimation, &C::PlayAnimationWhenShow,
               &C::IsAnimationPlaying, &C::SwitchBuffAniState, &C::AddPreloadAnimation>()
      .Properties<&C::simulateTimeScale>()
      .Method<Overload<void()>(&C::PlayAnimation), Overload<void(ID, bool, float)>(&C::PlayAnimation),
              Overload<void(const std::string&)>(&C::PlayAnimation),
              Overload<void(const AnimationParameter&, const AnimationParameter&)>(&C::PlayAnimation)>("PlayAnimation")
      .Method<Overload<void()>(&C::QueueAnimation), Overload<void(ID)>(&C::QueueAnimation),
              Overload<void(const std::string&)>(&C::QueueAnimation),
              Overload<void(const QueueAnimationParameter&)>(&C::QueueAnimation)>("QueueAnimation");
}

void ExposeSkillManager(lua_State* lua) {
  using M = Skill::SkillManager;
  constexpr auto kSkills = [](const M& manager) {
    std::map<int, Skill::SkillBase*> skills;
    for (const auto& [id, skill] : manager.GetSkillDict()) skills.emplace(id, skill.get());
    return skills;
  };
  Class<M>(lua, "Game.Logic.Skill.SkillManager")
      .Methods<&M::AddSkill, &M::OnCastSkillSuccess, &M::SetWaitCastPassiveSkill, &M::ChangeSkillCDTime,
               &M::GetSkillCDEndTime, &M::GetSkillCommonCDLeftSeconds, &M::SetWarningSkill, &M::OnEntityModelChanged,
               &M::SelectAttackTarget, &M::SearchTargetsInSkillAttackRange, &M::Clear>()
      .Properties<&M::commonCDEndTime>()
      .Method<Overload<Skill::SkillBase*(int) const>(&M::GetSkill)>("GetSkill")
      .Method<Overload<bool(int, int)>(&M::CastSkill)>("CastSkill")
      .Method<kSkills>("GetSkillDict");
}

}  // namespace

void ExposeCharacters(lua_State* lua) {
  Class<PBProto::FightAction>(lua, "PBProto.FightAction").Constructor<>();
  ExposeSkillManager(lua);
  Character character(lua, "Game.Logic.Entity.CharacterEntity");
  ExposeMotion(character);
  ExposeValues(character);
  ExposeView(character);
}

}  // namespace script
