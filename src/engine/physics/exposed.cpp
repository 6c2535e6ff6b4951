#include "engine/navigation/navigation.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/joint_2d.h"
#include "engine/physics/physics.h"
#include "engine/physics/physics_2d.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {
namespace {

using namespace engine;

void ExposeSolids(lua_State* lua) {
  Enumeration<ForceMode>(lua, "Engine.ForceMode",
                         {{"Force", ForceMode::Force},
                          {"Impulse", ForceMode::Impulse},
                          {"VelocityChange", ForceMode::VelocityChange},
                          {"Acceleration", ForceMode::Acceleration}});
  Class<Bounds>(lua, "Engine.Bounds").Fields();
  Class<Collider, Component>(lua, "Engine.Collider")
      .Field<&Collider::center>("center")
      .Field<&Collider::size>("size")
      .Field<&Collider::trigger>("trigger")
      .Field<&Collider::friction>("friction")
      .Field<&Collider::bounce>("bounce")
      .Property<&Collider::bounds>("bounds");
  Class<Body, Component>(lua, "Engine.Body")
      .Field<&Body::mass>("mass")
      .Field<&Body::gravity>("gravity")
      .Field<&Body::kinematic>("kinematic")
      .Field<&Body::freezePosition>("freezePosition")
      .Field<&Body::freezeRotation>("freezeRotation")
      .Field<&Body::velocity>("velocity")
      .Field<&Body::spin>("spin")
      .Method<WithDefaults<&Body::AddForce, ForceMode::Force>{}>("AddForce")
      .Method<&Body::MovePosition>("MovePosition")
      .Property<&Body::asleep>("asleep");
  Class<CharacterController, Component>(lua, "Engine.CharacterController")
      .Field<&CharacterController::radius>("radius")
      .Field<&CharacterController::height>("height")
      .Field<&CharacterController::center>("center")
      .Method<&CharacterController::Move>("Move")
      .Property<&CharacterController::isGrounded>("isGrounded");
  Class<RayHit>(lua, "Engine.RayHit")
      .Field<&RayHit::collider>("collider")
      .Field<&RayHit::point>("point")
      .Field<&RayHit::normal>("normal")
      .Field<&RayHit::distance>("distance");
  Class<Physics>(lua, "Engine.Physics")
      .Field<&Physics::gravity>("gravity")
      .Method<WithDefaults<&Physics::Cast, 1e5f, Physics::kUsualLayers>{}>("Raycast")
      .Method<WithDefaults<&Physics::CastAll, 1e5f, Physics::kUsualLayers>{}>("RaycastAll")
      .Method<WithDefaults<&Physics::OverlapBall, Physics::kUsualLayers>{}>("OverlapSphere")
      .Method<WithDefaults<&Physics::IgnoreLayers, true>{}>("IgnoreLayerCollision");
}

void ExposeFlatSolids(lua_State* lua) {
  Class<Collider2D, Component>(lua, "Engine.Collider2D")
      .Field<&Collider2D::offset>("offset")
      .Field<&Collider2D::size>("size")
      .Field<&Collider2D::radius>("radius")
      .Field<&Collider2D::points>("points")
      .Field<&Collider2D::trigger>("trigger");
  Class<Body2D, Component>(lua, "Engine.Body2D")
      .Field<&Body2D::mass>("mass")
      .Field<&Body2D::gravityScale>("gravityScale")
      .Field<&Body2D::simulated>("simulated")
      .Field<&Body2D::kinematic>("kinematic")
      .Field<&Body2D::velocity>("velocity")
      .Field<&Body2D::spin>("spin")
      .Method<WithDefaults<&Body2D::AddForce, ForceMode::Force>{}>("AddForce")
      .Property<&Body2D::asleep>("asleep");
  Class<Joint2D, Component>(lua, "Engine.Joint2D").Field<&Joint2D::connected>("connected");
  Class<RayHit2D>(lua, "Engine.RayHit2D")
      .Field<&RayHit2D::collider>("collider")
      .Field<&RayHit2D::point>("point")
      .Field<&RayHit2D::normal>("normal")
      .Field<&RayHit2D::center>("center")
      .Field<&RayHit2D::distance>("distance");
  Class<Physics2D>(lua, "Engine.Physics2D")
      .Field<&Physics2D::gravity>("gravity")
      .Method<WithDefaults<&Physics2D::Cast, 1e5f, Physics2D::kUsualLayers>{}>("Raycast")
      .Method<WithDefaults<&Physics2D::CastAll, 1e5f, Physics2D::kUsualLayers>{}>("RaycastAll")
      .Method<WithDefaults<&Physics2D::SweepCircle, 1e5f, Physics2D::kUsualLayers>{}>("CircleCast")
      .Method<WithDefaults<&Physics2D::IgnoreLayers, true>{}>("IgnoreLayerCollision");
}

void ExposeWalkers(lua_State* lua) {
  Class<NavAgent, Component>(lua, "Engine.NavAgent")
      .Field<&NavAgent::speed>("speed")
      .Field<&NavAgent::stopped>("stopped")
      .Field<&NavAgent::velocity>("velocity")
      .Method<&NavAgent::SetDestination>("SetDestination")
      .Method<&NavAgent::ResetPath>("ResetPath")
      .Method<&NavAgent::Warp>("Warp")
      .Property<&NavAgent::hasPath>("hasPath")
      .Property<&NavAgent::remainingDistance>("remainingDistance");
}

}  // namespace

void ExposePhysics(lua_State* lua) {
  ExposeSolids(lua);
  ExposeFlatSolids(lua);
  ExposeWalkers(lua);
}

}  // namespace script
