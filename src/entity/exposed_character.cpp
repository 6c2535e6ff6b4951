/*
 * Binds characters, their state machine, skills and buffs to Lua. Scripts see one flat character
 * class, although animations, rage and skills are parts of their own in C++; the OfPart wrappers
 * fetch the part and forward the call. ExposeCharacters is the way in: it registers the helper
 * classes, then passes one binding object through five functions, which add a section each. Where
 * a script may name a skill by its slot, IdOf translates the number first.
 */
#include "common/buff_operate_type.h"
#include "engine/scene/scene_object.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/character_rage.h"
#include "entity/character_sheep_state.h"
#include "entity/character_skills.h"
#include "entity/entity_kinds.h"
#include "entity/exposed_part.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/character_state_preview_animation.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_manager.h"
#include "fight/ai/battle_agent.h"
#include "local_service/rules/buff_info.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/scene_messages.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;
namespace Buff = Game::Logic::Buff;
namespace Skill = Game::Logic::Skill;

namespace script {
namespace {

using A = CharacterAnimations;
using C = CharacterEntity;
using R = CharacterRage;
using S = CharacterSkills;
using ID = C::ID;
using Slot = C::ESkillSlot;
using Character = Class<C, EntityBase>;

// Makes an operation of the animations callable on the character itself: the part is fetched
// through C::animations and the operation then runs on it. A new operation of the part needs one
// more line in ExposeView and no forwarding method in CharacterEntity.
template <auto operation>
constexpr auto Animations = OfPart<&C::animations, operation>;
// The same for rage, where it serves getters and setters alike.
template <auto operation>
constexpr auto Rage = OfPart<&C::rage, operation>;
// The same for skills. Calls whose skill number must be translated first are written as lambdas
// instead.
template <auto operation>
constexpr auto Skills = OfPart<&C::skills, operation>;

// The kind is fixed at compile time, so a single C++ method stands behind four script names, and
// scripts never pass a kind themselves.
template <MoveReports::Kind kind>
constexpr auto Report = [](C& character) { character.Report(kind); };

// Hands out the address, so that scripts work on the character's own state machine and not on a
// copy.
constexpr auto kStates = [](const C& character) { return &character.characterStateManager(); };
// The character keeps ownership; a script gets a plain pointer, or nil while there is no such
// state.
constexpr auto kSheep = [](const C& character) { return character.sheepState.get(); };
/// Nil ends it; a character has no other than its own.
constexpr auto kSetSheep = [](C& character, const CharacterSheepState* sheep) {
  // Goes through OnExit, so that the state can undo what it did, where merely dropping the pointer
  // would leave that out. Assigning anything but nil has no effect, and neither has nil without a
  // state.
  if (!sheep && character.sheepState) character.sheepState->OnExit();
};

void ExposeStates(lua_State* lua) {
  using M = FSM::CharacterStateManager;
  using Preview = FSM::CharacterStatePreviewAnimation;
  Class<M>(lua, "Game.Logic.Entity.FSM.CharacterStateManager")
      .Methods<&M::SetCurrentID, &M::GetCurrentID, &M::GetCurrentState>();
  Class<Preview>(lua, "Game.Logic.Entity.FSM.CharacterStatePreviewAnimation").Methods<&Preview::PlayAnimation>();
}

// Binds movement, stance and identity. Writes to runSpeed and modes run through SetRunSpeed and
// SetModes; the latter is also what the server's mode message calls, so both ways have the same
// effects.
void ExposeMotion(Character& character) {
  character
      .Methods<&C::ChangeEntity, &C::SetPositionRaw, &C::WarpToPosition, &C::LookAtPoint, &C::LookAtTarget,
               &C::SynModelDirection, &C::IsChangingDirection, &C::RandomMove, &C::CanMove, &C::CanRotation,
               &C::SetSpeed, &C::GetCurrentSpeed, &C::SetCurrentStateId, &C::SetMode, &C::IsInFightMode, &C::IsEnemy,
               &C::IsTeammate, &C::IsSelf, &C::AddEnmey, &C::RemoveEnemy, &C::GetHeadInfoViewPortPos,
               &C::IsHaveBattleAgent>()
      .Method<Report<MoveReports::Run>>("SendRunProtocolToServer")
      .Method<Report<MoveReports::Move>>("SendMoveProtocolToServer")
      .Method<Report<MoveReports::Stand>>("SendStandProtocolToServer")
      .Method<Report<MoveReports::Stop>>("SendStopProtocolToServer")
      .Fields<&C::speedModifer, &C::attackPos, &C::fightGroup, &C::isLeader, &C::isClone, &C::isOutfitClone,
              &C::isShowDebugPosition, &C::isShowActionNum, &C::RemoveShow>()
      .Properties<&C::stoppingDistance, &C::enemyList, &C::tran, &C::pivotTran, &C::occupation, &C::signatureLevel,
                  &C::heroOutfitId, &C::heroId, &C::assistId, &C::slotId, &C::stage, &C::deleteTime, &C::battleAgent>()
      .Property<kStates>("characterStateManager")
      .Property<kSheep, kSetSheep>("sheepState")
      .Property<&C::runSpeed, &C::SetRunSpeed>("runSpeed")
      .Property<&C::modes, &C::SetModes>("modes");
}

// Binds health, shield, death and the events that scripts can listen to. OnCastSkillEvent can also
// be raised from a script, through OnCastActiveSkill in ExposeSkills.
void ExposeValues(Character& character) {
  character
      .Methods<&C::UpdateHp, &C::UpdateMaxHp, &C::UpdateShield, &C::SetDeath, &C::Relive, &C::PushAction,
               &C::ClearAction, &C::SetSignature>()
      .Fields<&C::hp, &C::maxHp, &C::shieldValue, &C::level, &C::attack, &C::deathReason>()
      .Properties<&C::buffMgr, &C::hpPercent, &C::shieldPrecent>()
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

// Spreads three counters over flat properties: the character's own rage, the gathered one and the
// hindering one. The last two are structs in C++, and each gives a buff id, a maximum and a count.
// Their buff id and maximum can only be read here, while the count is written through SetGathered
// or SetHindering. The maximum of the character's own rage can be written as well.
void ExposeRage(Character& character) {
  character.Method<Rage<&R::IsFull>>("IsRageFull")
      .Property<Rage<&R::now>, Rage<&R::Set>>("rage")
      .Property<Rage<&R::most>, Rage<&R::SetMost>>("maxRage")
      .Property<[](const C& c) { return c.rage().gathered().buffId; }>("rageBuffId")
      .Property<[](const C& c) { return c.rage().gathered().most; }>("maxBuffRage")
      .Property<[](const C& c) { return c.rage().gathered().count; }, Rage<&R::SetGathered>>("buffRage")
      .Property<[](const C& c) { return c.rage().hindering().buffId; }>("rageLimitBuffId")
      .Property<[](const C& c) { return c.rage().hindering().most; }>("maxBuffRageLimit")
      .Property<[](const C& c) { return c.rage().hindering().count; }, Rage<&R::SetHindering>>("buffRageLimit");
}

/// Returns the id of the skill that a script names by its id or by its slot: no id is as small, and 0 names none.
int IdOf(const Skill::SkillManager* skills, int idOrSlot) {
  // Tries the number as a slot first and falls back to the number itself. If slot 2 holds skill
  // 1200, both 2 and 1200 give 1200; an empty slot 3 gives 3 back. Without a manager, or for 0,
  // the number also passes unchanged, so callers need no check of their own.
  const auto* const skill = skills && idOrSlot != 0 ? skills->GetSkill(Slot{idOrSlot}) : nullptr;
  return skill ? skill->id() : idOrSlot;
}

// Binds the skills under script names that often differ from the C++ ones: InitSkill is AddAll,
// and GetSkill is FindOrAdd, unlike the GetSkill of the skill manager, which looks up an existing
// skill. Of the calls here, IsCanUseSkill and CastSkill translate slots; the others pass their
// numbers on as they come. OnCastSkillSuccess ignores its argument and tells whether there is a
// manager.
void ExposeSkills(Character& character) {
  using Skill::SkillBase;
  character.Property<Skills<&S::manager>>("skillMgr")
      .Method<Skills<Overload<void()>(&S::Begin)>>("InitSkillManager")
      .Method<Skills<&S::AddAll>>("InitSkill")
      .Method<Skills<Overload<SkillBase*(int)>(&S::Add)>, Skills<Overload<SkillBase*(int, Slot)>(&S::Add)>>("AddSkill")
      .Method<Skills<&S::FindOrAdd>>("GetSkill")
      .Method<[](C& c, int skill) { return c.skills().IsReady(IdOf(c.skills().manager(), skill)); }>("IsCanUseSkill")
      .Method<Skills<&S::IsCoolingDown>>("IsInCommonCD")
      .Method<[](C& c, int skill, int targetId) {
        // The manager may still be null here. IdOf allows for that and leaves the number alone, so
        // the decision is left to Cast.
        return c.skills().Cast(IdOf(c.skills().manager(), skill), targetId);
      }>("CastSkill")
      .Method<Skills<&S::Interrupt>>("InterruptSkill")
      .Method<[](C& c, int) { return c.skills().manager() != nullptr; }>("OnCastSkillSuccess")
      .Method<[](C& c, int skillId) { c.OnCastSkillEvent(skillId); }>("OnCastActiveSkill")
      .Method<[](C&, Slot, int) { return 0.0f; }>("GetSkillMaxRange");
}

// Binds the model's visibility, freezing and animations. PlayAnimation and QueueAnimation each
// gather four C++ overloads under one script name, chosen by the arguments: none, a state, a text
// or parameter objects. The aliases spell out const references because Overload has to match the
// declared signatures exactly.
void ExposeView(Character& character) {
  using Text = const std::string&;
  using Now = const AnimationParameter&;
  using Next = const QueueAnimationParameter&;
  character
      .Methods<&C::IsModelReady, &C::IsModelShow, &C::ShowActor, &C::HideActor, &C::OnFreezeFrame,
               &C::OnUnfreezeFrame>()
      .Properties<&C::simulateTimeScale>()
      .Method<&A::InBattle>("GetUseStateID")
      .Method<[](const C& c, ID state) { return OrNil(c.animations().NameOf(state)); }>("GetAnimationName")
      .Method<Animations<Overload<void()>(&A::Play)>, Animations<Overload<void(ID, bool, float)>(&A::Play)>,
              Animations<Overload<void(Text)>(&A::Play)>, Animations<Overload<void(Now, Now)>(&A::Play)>>(
          "PlayAnimation")
      .Method<Animations<Overload<void()>(&A::Queue)>, Animations<Overload<void(ID)>(&A::Queue)>,
              Animations<Overload<void(Text)>(&A::Queue)>, Animations<Overload<void(Next)>(&A::Queue)>>(
          "QueueAnimation")
      .Method<Animations<&A::Pause>>("PauseAnimation")
      .Method<Animations<&A::PlayWhenShown>>("PlayAnimationWhenShow")
      .Method<Animations<&A::IsPlaying>>("IsAnimationPlaying")
      .Method<[](C& c, bool replace, const std::optional<std::map<ID, std::string>>& byState) {
        // Replaces only if a table is given: true with nil becomes false with an empty map, so a
        // forgotten table can't wipe out the animation names.
        c.animations().Replace(replace && byState, byState.value_or(std::map<ID, std::string>()));
      }>("SwitchBuffAniState")
      .Method<Animations<&A::Preload>>("AddPreloadAnimation");
}

void ExposeSkillManager(lua_State* lua) {
  using B = Skill::SkillBase;
  // Scripts can read a skill but not change it, as getters alone are bound. IsInterrupted is bound
  // among them, so it is read like a value and not called.
  Class<B>(lua, "Game.Logic.Skill.SkillBase")
      .Properties<&B::id, &B::slot, &B::order, &B::isCasting, &B::distance, &B::isCostRage, &B::costRage, &B::character,
                  &B::targetId, &B::IsInterrupted, &B::skillType, &B::skillTargetType, &B::attackRuleType,
                  &B::firstAttackRuleType, &B::canFreezeFrame>();

  using M = Skill::SkillManager;
  // The manager's dictionary holds smart pointers, so plain ones are copied into a new map. Each
  // call builds a snapshot: a script may change its table without touching the manager, but must
  // ask again to see skills added later.
  constexpr auto kSkills = [](const M& manager) {
    std::map<int, Skill::SkillBase*> skills;
    for (const auto& [id, skill] : manager.GetSkillDict()) skills.emplace(id, skill.get());
    return skills;
  };
  // GetSkill and CastSkill use the same IdOf as the character's calls, so a slot number means the
  // same skill on both objects.
  Class<M>(lua, "Game.Logic.Skill.SkillManager")
      .Methods<&M::AddSkill, &M::OnCastSkillSuccess, &M::SetWaitCastPassiveSkill, &M::ChangeSkillCDTime,
               &M::GetSkillCDEndTime, &M::GetSkillCommonCDLeftSeconds, &M::SetWarningSkill, &M::OnEntityModelChanged,
               &M::SelectAttackTarget, &M::SearchTargetsInSkillAttackRange, &M::Clear>()
      .Properties<&M::commonCDEndTime>()
      .Method<[](const M& manager, int skill) { return manager.GetSkill(IdOf(&manager, skill)); }>("GetSkill")
      .Method<[](M& manager, int skill, int targetId) { return manager.CastSkill(IdOf(&manager, skill), targetId); }>(
          "CastSkill")
      .Method<kSkills>("GetSkillDict");
}

// Binds the buffs and their enumerations. Scripts come to the buff manager of a character through
// its buffMgr property, which ExposeValues binds.
void ExposeBuffs(lua_State* lua) {
  Enumeration<EBuffOperateType>(lua, "EBuffOperateType");
  Enumeration<PBProto::EBuffEffect, 0, 201>(lua, "PBProto.EBuffEffect");
  Enumeration<Game::LocalService::EBuffType>(lua, "Game.LocalService.EBuffType");
  using B = Buff::BuffInfo;
  Class<B>(lua, "Game.Logic.Buff.BuffInfo")
      .Fields<&B::count, &B::attackerId, &B::leftTime, &B::startTime>()
      .Properties<&B::templateId, &B::entityId, &B::endTime, &B::buffType, &B::isForever, &B::sort>();
  using M = Buff::BuffManager;
  Class<M>(lua, "Game.Logic.Buff.BuffManager")
      .Methods<&M::InsertBuff, &M::UpdateBuff, &M::DeleteBuff, &M::ClearAllBuffs, &M::GetBuffInfo, &M::Foreach,
               &M::IsInBuffState, &M::CanMove, &M::CanRotation, &M::IsControlled, &M::IsAbNormal, &M::GetTauntAttacker,
               &M::ChangeControlledCharacterState>();
}

}  // namespace

void ExposeCharacters(lua_State* lua) {
  // No field is bound, so scripts can receive such an action and pass it on, but not look into it.
  Class<PBProto::FightAction>(lua, "PBProto.FightAction").Fields();
  ExposeSkillManager(lua);
  ExposeBuffs(lua);
  ExposeStates(lua);
  // Names EntityBase as its base, so what is bound there holds for characters too and isn't
  // repeated. The five calls below fill this one object; ExposeLooks opens the same script class
  // once more for the visual side.
  Character character(lua, "Game.Logic.Entity.CharacterEntity");
  ExposeMotion(character);
  ExposeValues(character);
  ExposeRage(character);
  ExposeSkills(character);
  ExposeView(character);
}

}  // namespace script
