/*
 * Binds the classes that scripts need to run the first crowd runner themselves: the model pool and
 * its items, the door or trap, the road generator and the static helpers. Each gets a full dotted
 * name in Lua and a list of the members that scripts may use.
 */
#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "entity/character_entity.h"
#include "minigames/crowd/first/ccm_pool.h"
#include "minigames/crowd/first/cm_trap_or_door.h"
#include "minigames/crowd/first/count_master_scene_generator.h"
#include "minigames/crowd/first/util_object.h"
#include "script/host/binding.h"

namespace script {

void ExposeFirstCrowdRunner(lua_State* lua) {
  using namespace Game::Logic::CountMaster;
  using engine::Component;
  using I = CCMPoolItem;
  Class<I>(lua, "Game.Logic.CountMaster.CCMPoolItem").Fields<&I::m_Obj, &I::m_index>();
  using P = CCMPool;
  // m_ObjectList is a method bound as a property. It returns a copy of the list, so adding to or
  // removing from the result leaves the pool alone, though the items in it are shared.
  Class<P>(lua, "Game.Logic.CountMaster.CCMPool")
      .Fields<&P::m_Obj, &P::m_useCount, &P::m_name>()
      .Properties<&P::m_ObjectList>()
      .Methods<&P::GetCCMPool, &P::Add, &P::GetObject, &P::ReBackAllItem, &P::ReBackItem, &P::Release>();
  using D = CMTrapOrDoor;
  // The four fields and SetDefault come from the base class Organ; the other methods are the
  // class's own.
  Class<D, Component>(lua, "Game.Logic.CountMaster.CMTrapOrDoor")
      .Fields<&D::m_boxColider, &D::m_Object, &D::m_AfterHidenObject, &D::m_currentAnimation>()
      .Methods<&D::SetDefault, &D::SimulationTriggerEnter, &D::GetPositionList, &D::HindenItemEff>();
  using G = CountMasterSceneGenerator;
  // OnLateUpdate is not listed with the other two frame callbacks; scripts take part in the late
  // step through m_LateTick.
  Class<G, Component>(lua, "Game.Logic.CountMaster.CountMasterSceneGenerator")
      .Singleton()
      .Fields<&G::m_Update, &G::m_FixUpdate, &G::m_LateTick, &G::m_pos>()
      .Methods<&G::GetStartPosition, &G::SetStartPosition, &G::IsCanGeneratorConn, &G::InitSceneGenRoot,
               &G::BeginProcess, &G::ResetBegin, &G::ShowConn, &G::GenNext, &G::ClearScene, &G::GetCameraTarget,
               &G::OnUpdate, &G::OnFixedUpdate>();
  using U = UtilObject;
  // The first list has the angle helper and the methods for scene objects, the second those for
  // entities and the update flag.
  Class<U>(lua, "Game.Logic.CountMaster.UtilObject")
      .Methods<&U::ConvertRotationToList, &U::SetGameObjectPostionByPos, &U::SetGameObjectLocalPostionByPos,
               &U::SetGameObjectPostion, &U::SetGameObjectScale, &U::SetGameObjectEulerAngles,
               &U::ChangeGameObjectPostion, &U::GetGameObjectCMTrapOrDoorInChildern, &U::CreateObject>()
      .Methods<&U::SetEntityPostionByObject, &U::SetEntityPostionAndDirt, &U::SetEntityDirt, &U::SetEntityPostion,
               &U::SetEntityRunStatusById, &U::SetEntityRunStatus, &U::SetEntityAutoMoveStatus,
               &U::SetEntitybtsetcurrentRun, &U::SetEntitybtsetcurrentBattle, &U::SetEntityCurrentID, &U::SetUpdateFlag,
               &U::SetEntityPostionByEntityId, &U::SetEntityPostionAndRunToTarget, &U::SetEntityMoveDir>();
}

}  // namespace script
