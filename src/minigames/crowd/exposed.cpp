/*
 * Binds BattleCore, the battle agent handle and two plain data types to Lua, each under its full
 * dotted name, by which scripts find them.
 */
#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "entity/character_entity.h"
#include "minigames/crowd/battle_core.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/count_master_battle_agent_handle.h"
#include "minigames/crowd/s_door_data.h"
#include "script/host/binding.h"

namespace script {

void ExposeCrowdRunner(lua_State* lua) {
  using namespace Game::Logic;
  using CountMasterNew::BattleCore;
  Class<CountMasterNew::SDoorData>(lua, "Game.Logic.CountMasterNew.SDoorData").Fields();
  using B = BattleCore;
  // The member pointers are template arguments, so renaming or removing one of these methods stops
  // the build here until the list is changed too.
  Class<B, engine::Component>(lua, "Game.Logic.CountMasterNew.BattleCore")
      .Singleton()
      .Methods<&B::BattleCoreStart, &B::InitAfterPanelShow, &B::Pasuse, &B::Resume, &B::MoveActor, &B::GetHeroList,
               &B::GetMonsterRoot, &B::GetMoveDistance, &B::GetHeroListHp, &B::Destory, &B::OnDisableUpdate,
               &B::OnFightStart, &B::OnUpdate, &B::OnFixedUpdate>();
  using H = CountMaster::CountMasterBattleAgentHandle;
  Class<CountMaster::CountSkillData>(lua, "Game.Logic.CountMaster.CountSkillData").Fields();
  // The data types call Fields without a list, while here m_skillDic is picked by hand, so a new
  // field must be added to be bound.
  Class<H>(lua, "Game.Logic.CountMaster.CountMasterBattleAgentHandle")
      .Fields<&H::m_skillDic>()
      .Methods<&H::Init, &H::IsCanUse, &H::AddSkillToDic, &H::SortByPriority, &H::SelectSkill, &H::SelectSkillSlot,
               &H::Destory>();
}

}  // namespace script
