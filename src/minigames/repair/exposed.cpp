/*
 * Binds the seven components of the repair game to Lua, each under its dotted name and with
 * Component as its base. The lists here are separate from the Fields functions in the classes, so
 * a new member has to be entered in each list where it is wanted.
 */
#include "engine/graphics/camera.h"
#include "minigames/collider_handler_2d.h"
#include "minigames/repair/repair_hole.h"
#include "minigames/repair/repair_parts.h"
#include "minigames/repair/repair_plate.h"
#include "minigames/repair/repair_reset_ab.h"
#include "minigames/repair/screwdriver_controller.h"
#include "script/host/binding.h"

namespace script {

void ExposeRepairGame(lua_State* lua) {
  using namespace Game::Logic::Screwdriver;
  using engine::Component;
  using C = ScrewdriverController;
  // The field instance is static, unlike the others here; OnCreate points it at the bench that was
  // created last.
  Class<C, Component>(lua, "Game.Logic.Screwdriver.ScrewdriverController")
      .Fields<&C::instance, &C::camera, &C::ignoreLayers, &C::levelRoot, &C::effectRoot, &C::keyFlyTime,
              &C::checkCollisionTime>()
      .Methods<&C::ResetLayerCollision, &C::RecoverLayerCollision, &C::GetPointClicked, &C::GetPointClickedByName,
               &C::ConvertPos, &C::ChooseAB, &C::GetAB, &C::Clear>();
  using L = RepairLevelController;
  Class<L, Component>(lua, "Game.Logic.Screwdriver.RepairLevelController")
      .Fields<&L::winTrigger, &L::keyTrigger>()
      .Methods<&L::ResetAB>();
  using H = RepairHole;
  // RepairHole::Fields leaves collisionObjs out; the list fills up during play, through
  // AddCollisionObj.
  Class<H, Component>(lua, "Game.Logic.Screwdriver.RepairHole")
      .Fields<&H::trigger, &H::isLock, &H::lockObj, &H::collisionTime, &H::collisionObjs>()
      .Methods<&H::Init, &H::UnLock, &H::AddCollisionObj, &H::RemoveCollisionObj>();
  using P = RepairPiece;
  Class<P, Component>(lua, "Game.Logic.Screwdriver.RepairPiece")
      .Fields<&P::index, &P::objs>()
      .Methods<&P::Init, &P::RemoveObj>();
  using A = RepairPlate;
  // OnCreate has already run Init. Calling it again makes the present places of plate and screws
  // the ones that GetPosOffset and RecoveJoint measure from.
  Class<A, Component>(lua, "Game.Logic.Screwdriver.RepairPlate")
      .Fields<&A::Joints, &A::limit>()
      .Methods<&A::Init, &A::CheckBody, &A::RecoveJoint, &A::RemoveJoint, &A::GetInitPos, &A::GetOffset,
               &A::GetPosOffset>();
  using R = RepairResetAB;
  // RepairResetAB itself declares only isAutoLoad, Init and Load; the rest is inherited.
  Class<R, Component>(lua, "Game.Logic.Screwdriver.RepairResetAB")
      .Fields<&R::style, &R::style_b, &R::position, &R::rotation, &R::scale, &R::isAutoLoad>()
      .Methods<&R::Init, &R::Load, &R::Show, &R::ShowB, &R::Destroy, &R::Hide>();
  using S = RepairScrewdriver;
  Class<S, Component>(lua, "Game.Logic.Screwdriver.RepairScrewdriver")
      .Fields<&S::turnOff, &S::turnOn>()
      .Methods<&S::Init, &S::SetTurnState>();
}

}  // namespace script
