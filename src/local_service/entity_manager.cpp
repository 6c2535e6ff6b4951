/*
 * Keeps the fighters of a fight in two lists: entities_, which the update walks, and added_, where
 * those who arrive during the update wait so that the walk is not disturbed. Two more lists merely
 * refer to fighters: waiting_ for those to be announced, removed_ for the dead who are to go.
 * UpdateFrame ties them together in a fixed order: take positions from the figures, announce,
 * update, remove the dead, let the newcomers in. A death therefore only queues a fighter, and the
 * lists change afterwards.
 */
#include "local_service/entity_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "entity/entity_manager.h"
#include "local_service/fight_msg_handler.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_instance.h"
#include "local_service/scene_msg_handler.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

namespace Game::LocalService {

using Common::MathUtils;
using Common::Net::NetManager;
using engine::Vector3;

namespace {

// Members must call this as LocalService::Find, since inside the class the bare name means the
// member template.
CCharacter* Find(const std::vector<Pooled<CCharacter>>& list, int entityId) {
  const auto found = std::find_if(list.begin(), list.end(), [&](const auto& entity) { return entity->id == entityId; });
  return found == list.end() ? nullptr : found->get();
}

}  // namespace

CEntityManager::CEntityManager() = default;
CEntityManager::~CEntityManager() {
  const FightWork work;  // what leaves looks for others here
  // Emptied by hand, while the manager and all its lists still exist for the fighters that look
  // into them as they go.
  added_.clear();
  entities_.clear();
}

// --- Coming and going -------------------------------------------------------------------------------------------

CCharacter* CEntityManager::AddEntity(Pooled<CCharacter> character) {
  if (LocalService::Find(entities_, character->id)) {
    Common::GameDebugLog::LogError("entity.id is exist." + std::to_string(character->id));
    return nullptr;
  }
  // Taken before the move, which hands the fighter over to the list.
  CCharacter* const added = character.get();
  (isUpdating_ ? added_ : entities_).push_back(std::move(character));
  // The client does not hear of the fighter now, but at the next SyncEntityToClient.
  waiting_.push_back(added);
  return added;
}

void CEntityManager::RemoveEntity(CCharacter& character) {
  const FightWork work;  // what leaves looks for others here
  // Read first, like the id below, because the fighter may no longer exist once it is erased from
  // its list.
  const bool isCountMaster = character.fight->IsCountMaster();
  PBProto::DeleteEntity_S2C message;
  message.entity_id.push_back(character.id);
  for (auto* const list : {&entities_, &added_}) {
    std::erase_if(*list, [&](const auto& entity) { return entity.get() == &character; });
  }
  NetManager::GetInstance().SendToClient(PBProto::ID_DELETE_ENTITY, std::move(message));
  if (isCountMaster) DealHpReduceHero();
}

// Only queues the fighter; RemoveDead decides when it goes. One that is reborn by itself is never
// queued and stays in its list. A fighter that dies, is revived and dies again before RemoveDead
// has looked is still listed, and a second entry would have it removed twice.
void CEntityManager::OnCharacterDieEvent(CCharacter& character, bool) {
  const engine::Ptr<CCharacter> dead(&character);
  const bool isListed = std::find(removed_.begin(), removed_.end(), dead) != removed_.end();  // it had been revived
  if (!character.autoReborn && !isListed) removed_.push_back(dead);
}

void CEntityManager::KillAll(bool addAction) {
  // Walks a copy of the list of the living, so a death that changes the lists does not disturb the
  // loop.
  for (CCharacter* const character : GetAllEntity()) {
    character->Kill();
    if (!addAction) continue;
    character->fight->actions.AddAction(0, character->id, PBProto::EFightActionType::FIGHT_ACTION_DEAD, 1);
  }
}

void CEntityManager::Clear() {
  KillAll(false);
  // Takes the whole list out first, so that nothing queued during the removals can alter what is
  // being walked.
  const auto leaving = std::exchange(removed_, {});
  std::for_each(leaving.rbegin(), leaving.rend(), [this](const auto& dead) { RemoveEntity(*dead); });
  // Those who wait for their rebirth, and newcomers, go without a word.
  added_.clear();
  entities_.clear();
  waiting_.clear();
}

void CEntityManager::UpdateFrame(float deltaTime) {
  isUpdating_ = true;
  // Positions come first, so the updates below work with where the figures stand now. Announcing
  // comes before updating, so a newcomer is announced before its first OnUpdate.
  FollowFigures();
  SyncEntityToClient();
  // By index and with the size read anew each time, so a change of the list during an update
  // leaves no dangling iterator.
  for (std::size_t i = 0; i < entities_.size(); ++i) entities_[i]->OnUpdate(deltaTime);
  isUpdating_ = false;
  // Runs with the flag already cleared: a fighter who appears because of a removal goes straight
  // into the main list.
  RemoveDead();
  // Takes newcomers from the back, one at a time, so each report counts only those already in. If
  // one hero has 10 points and newcomers with 2 and 3 wait in that order, the first report says 13
  // with 3 added, the second 15 with 2 added.
  while (!added_.empty()) {
    const CCharacter& character = *entities_.emplace_back(std::move(added_.back()));
    added_.pop_back();
    if (character.fight->IsCountMaster()) AddWithDic(character);
  }
}

/// Removes those whose time has come, the latest first. They leave the list before the client hears of any.
void CEntityManager::RemoveDead() {
  std::vector<engine::Ptr<CCharacter>> leaving;
  // Backwards, so that erasing an entry does not shift those still to be visited.
  for (std::size_t i = removed_.size(); i-- > 0;) {
    // A copy, not a reference, because the entry itself is erased below.
    const engine::Ptr<CCharacter> character = removed_[i];
    if (character->IsDeath() && !character->IsCanRemoved()) continue;
    removed_.erase(removed_.begin() + static_cast<std::ptrdiff_t>(i));
    if (character->IsDeath()) leaving.push_back(character);  // else it has been revived
  }
  for (const auto& character : leaving) RemoveEntity(*character);
}

// A fighter without a figure keeps the position and direction it had.
void CEntityManager::FollowFigures() const {
  const auto* const figures = Logic::Entity::EntityManager::Find();
  if (!figures) return;
  for (const auto& entity : entities_) {
    const Logic::Entity::EntityBase* const figure = figures->GetEntity(entity->id);
    if (!figure) continue;
    entity->position = figure->position;
    entity->forward = figure->direction();
  }
}

void CEntityManager::SyncEntityToClient() {
  while (!waiting_.empty()) {  // the client may cause more
    const engine::Ptr<CCharacter> character = waiting_.front();
    // Taken off the list before it is announced, so that a call leading back here cannot announce
    // it twice.
    waiting_.erase(waiting_.begin());
    // One that has gone or died in the meantime is never announced.
    if (!character || character->IsDeath()) continue;
    PBProto::PBEntity entity;
    character->FillPBEntity(entity);
    CSceneMsgHandler::AddEntity(std::move(entity));
    CFightMsgHandler::FightSkillListNotify(*character);
  }
}

// --- Questions --------------------------------------------------------------------------------------------------

CCharacter* CEntityManager::GetEntity(int entityId) const {
  CCharacter* const known = LocalService::Find(entities_, entityId);
  return known ? known : LocalService::Find(added_, entityId);
}

// The result is a snapshot of pointers that own nothing; do not keep it beyond a removal.
CEntityManager::Characters CEntityManager::GetAllEntity() const {
  Characters living;
  for (const auto& character : entities_) {
    if (!character->IsDeath()) living.push_back(character.get());
  }
  return living;
}

CEntityManager::Characters CEntityManager::GetAllEntityByGroup(EFightGroup group) const {
  Characters members;
  for (const auto* list : {&entities_, &added_}) {
    for (const auto& character : *list) {
      if (!character->IsDeath() && character->fightGroup == group) members.push_back(character.get());
    }
  }
  return members;
}

// The filter shared by the area queries. It gives the test each fighter's own radius, or 0 if
// bodies do not count. Points and fighters outside fight mode are left out even when the dead are
// wanted.
template <class InArea>
CEntityManager::Characters CEntityManager::Find(bool isAddRadius, bool includeDeath, InArea&& inArea) const {
  Characters found;
  for (const auto& character : entities_) {
    if (character->IsDeath() && !includeDeath) continue;
    if (character->creatureType == Common::ECreatureType::Point || !character->IsInFightMode()) continue;
    if (inArea(isAddRadius ? character->radius : 0, character->position)) found.push_back(character.get());
  }
  return found;
}

CEntityManager::Characters CEntityManager::GetEntityInRect(Vector3 startPos, Vector3 forward, float width, float height,
                                                           bool isAddRadius, bool includeDeath) const {
  return Find(isAddRadius, includeDeath, [&](float radius, Vector3 position) {
    // Both sides grow by the fighter's radius: with a width of 2 and a radius of 0.5 the test uses
    // 2.5.
    return MathUtils::IsInRect(startPos, forward, width + radius, height + radius, position);
  });
}
CEntityManager::Characters CEntityManager::GetEntityInSector(Vector3 startPos, Vector3 forward, float radius,
                                                             float angle, bool isAddRadius, bool includeDeath) const {
  return Find(isAddRadius, includeDeath, [&](float ownRadius, Vector3 position) {
    // Only the reach grows by the fighter's radius; the angle stays as given.
    return MathUtils::IsInSector(startPos, forward, radius + ownRadius, angle, position);
  });
}

// For a fighter with a figure this lasts until the next UpdateFrame, when FollowFigures overwrites
// it.
void CEntityManager::SyncCharacterPosition(int entityId, Vector3 position, float angle) {
  CCharacter* const character = GetEntity(entityId);
  if (!character) return;
  character->position = position;
  character->forward = MathUtils::AngleToVector3(angle);
}

}  // namespace Game::LocalService
