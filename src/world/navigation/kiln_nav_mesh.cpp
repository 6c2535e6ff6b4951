/*
 * Answers questions about walkable ground by taking the nearest point of the engine's navigation
 * surface and comparing it with the point asked about. Walkability also depends on the entity,
 * whose position and radius come into it; sampling uses only the point, distance and area mask.
 */
#include "common/math_utils.h"
#include "engine/navigation/navigation.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "world/navigation/i_navigator.h"

namespace Game::Common::Navigation {
namespace {

const Logic::Entity::CharacterEntity* Find(int entityId) {
  using Logic::Entity::EntityManager;
  // Asked first, so that without a manager the result is null, which IsWalkable answers with
  // false.
  if (!EntityManager::HasInstance()) return nullptr;
  return EntityManager::GetInstance().GetEntity<Logic::Entity::CharacterEntity>(entityId);
}

}  // namespace

bool KilnNavMesh::Navigator(int, Vector3) {
  return false;
}

bool KilnNavMesh::IsWalkable(int entityId, Vector3 position) {
  const auto* const entity = Find(entityId);
  if (!entity) return false;
  // Within its own radius the entity can stand without asking the mesh. With radius 0.5, a point
  // 0.4 away passes here; one 3 away needs matching ground, searched for within 2.
  if (MathUtils::Distance(entity->position, position) <= entity->radius()) return true;
  const auto ground = engine::NavSurface::Nearest(position, 4 * entity->radius());
  return ground && MathUtils::IfValueApproximate(*ground, position);
}

bool KilnNavMesh::SamplePosition(Vector3 sourcePosition, std::vector<float>& hit, float maxDistance, int areaMask) {
  hit.assign(3, 0);
  const auto ground = engine::NavSurface::Nearest(sourcePosition, maxDistance, 0, static_cast<std::uint32_t>(areaMask));
  if (!ground) return false;
  hit = {ground->x, ground->y, ground->z};
  // False here still leaves the nearest place in hit, while the return above leaves zeros.
  return MathUtils::IfValueApproximate(*ground, sourcePosition);
}

}  // namespace Game::Common::Navigation
