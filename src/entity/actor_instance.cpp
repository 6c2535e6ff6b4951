#include "entity/actor_instance.h"

#include "engine/navigation/navigation.h"

namespace Game::Logic::Entity {

void ActorInstance::InitNavMeshAgent(float radius, float height, float speed) {
  auto& obstacle = object().GetOrAdd<engine::NavObstacle>();
  obstacle.SetEnabled(false);
  obstacle.radius = radius;
  obstacle.height = height;
  navMeshObstacle_ = &obstacle;

  auto& agent = object().GetOrAdd<engine::NavAgent>();
  agent.angularSpeed = 360;
  agent.speed = speed;
  agent.radius = radius;
  agent.height = height;
  agent.autoBraking = true;
  agent.stoppingDistance = 0.1f;
  agent.acceleration = 10000;
  agent.autoTraverseLinks = false;
  agent.SetEnabled(true);
  navMeshAgent_ = &agent;
}

engine::NavAgent* ActorInstance::navMeshAgent() const {
  return navMeshAgent_.get();
}
void ActorInstance::SetNavMeshAgentEnabled(bool enabled) {
  if (navMeshAgent_) navMeshAgent_->SetEnabled(enabled);
}
void ActorInstance::SetNavMeshObstacleEnabled(bool enabled) {
  if (navMeshObstacle_) navMeshObstacle_->SetEnabled(enabled);
}
void ActorInstance::WarpToPosition(engine::Vector3 position) {
  if (navMeshAgent_) navMeshAgent_->Warp(position);
}

}  // namespace Game::Logic::Entity
