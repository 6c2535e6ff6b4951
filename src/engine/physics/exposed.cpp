#include "engine/navigation/navigation.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/joint_2d.h"
#include "engine/physics/physics.h"
#include "engine/physics/physics_2d.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace engine;

void ExposeSolids(lua_State* lua) {
  Enumeration<ForceMode>(lua, "Engine.ForceMode");
  Class<Bounds>(lua, "Engine.Bounds").Fields();
  Class<Collider, Component>(lua, "Engine.Collider")
      .Fields<&Collider::center, &Collider::size, &Collider::trigger, &Collider::friction, &Collider::bounce>()
      .Properties<&Collider::bounds>();
  Class<Body, Component>(lua, "Engine.Body")
      .Fields<&Body::mass, &Body::gravity, &Body::kinematic, &Body::freezePosition, &Body::freezeRotation,
              &Body::velocity, &Body::spin>()
      .Method<WithDefaults<&Body::AddForce, ForceMode::Force>{}>("AddForce")
      .Methods<&Body::MovePosition>()
      .Properties<&Body::asleep>();
  Class<CharacterController, Component>(lua, "Engine.CharacterController")
      .Fields<&CharacterController::radius, &CharacterController::height, &CharacterController::center>()
      .Methods<&CharacterController::Move>()
      .Properties<&CharacterController::isGrounded>();
  Class<RayHit>(lua, "Engine.RayHit").Fields<&RayHit::collider, &RayHit::point, &RayHit::normal, &RayHit::distance>();
  Class<Physics>(lua, "Engine.Physics")
      .Fields<&Physics::gravity>()
      .Method<WithDefaults<&Physics::Cast, 1e5f, Physics::kUsualLayers>{}>("Raycast")
      .Method<WithDefaults<&Physics::CastAll, 1e5f, Physics::kUsualLayers>{}>("RaycastAll")
      .Method<WithDefaults<&Physics::OverlapBall, Physics::kUsualLayers>{}>("OverlapSphere")
      .Method<WithDefaults<&Physics::IgnoreLayers, true>{}>("IgnoreLayerCollision");
}

void ExposeFlatSolids(lua_State* lua) {
  Class<Collider2D, Component>(lua, "Engine.Collider2D")
      .Fields<&Collider2D::offset, &Collider2D::size, &Collider2D::radius, &Collider2D::points, &Collider2D::trigger>();
  Class<Body2D, Component>(lua, "Engine.Body2D")
      .Fields<&Body2D::mass, &Body2D::gravityScale, &Body2D::simulated, &Body2D::kinematic, &Body2D::velocity,
              &Body2D::spin>()
      .Method<WithDefaults<&Body2D::AddForce, ForceMode::Force>{}>("AddForce")
      .Properties<&Body2D::asleep>();
  Class<Joint2D, Component>(lua, "Engine.Joint2D").Fields<&Joint2D::connected>();
  Class<RayHit2D>(lua, "Engine.RayHit2D")
      .Fields<&RayHit2D::collider, &RayHit2D::point, &RayHit2D::normal, &RayHit2D::center, &RayHit2D::distance>();
  Class<Physics2D>(lua, "Engine.Physics2D")
      .Fields<&Physics2D::gravity>()
      .Method<WithDefaults<&Physics2D::Cast, 1e5f, Physics2D::kUsualLayers>{}>("Raycast")
      .Method<WithDefaults<&Physics2D::CastAll, 1e5f, Physics2D::kUsualLayers>{}>("RaycastAll")
      .Method<WithDefaults<&Physics2D::SweepCircle, 1e5f, Physics2D::kUsualLayers>{}>("CircleCast")
      .Method<WithDefaults<&Physics2D::IgnoreLayers, true>{}>("IgnoreLayerCollision");
}

void ExposeWalkers(lua_State* lua) {
  Class<NavObstacle, Component>(lua, "Engine.NavObstacle").Fields<&NavObstacle::radius, &NavObstacle::height>();
  Class<NavAgent, Component>(lua, "Engine.NavAgent")
      .Fields<&NavAgent::speed, &NavAgent::stopped, &NavAgent::velocity>()
      .Methods<&NavAgent::SetDestination, &NavAgent::ResetPath, &NavAgent::Advance>()
      .Properties<&NavAgent::hasPath, &NavAgent::remainingDistance>();
}

}  // namespace

void ExposePhysics(lua_State* lua) {
  ExposeSolids(lua);
  ExposeFlatSolids(lua);
  ExposeWalkers(lua);
}

}  // namespace script
