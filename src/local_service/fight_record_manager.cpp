/*
 * Keeps running sums of damage, hurt and cure by entity id and turns them into a message. Sums
 * grow only for fighters whose recording has been started; values for others are dropped.
 */
#include "local_service/fight_record_manager.h"

#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/truncate.h"
#include "net/proto/battle_messages.h"

namespace Game::LocalService {

const CFightRecordData* CFightRecordManager::GetFightRecord(int entityId) const {
  const auto found = records_.find(entityId);
  // The pointer leads into the map and holds until that record is stopped or all are.
  return found == records_.end() ? nullptr : &found->second;
}

void CFightRecordManager::AddFightRecord(int entityId, EFightRecordType type, float value) {
  const auto found = records_.find(entityId);
  if (found == records_.end()) return;
  CFightRecordData& record = found->second;
  if (type == EFightRecordType::DAMAGE) record.damage += value;
  if (type == EFightRecordType::HURT) record.hurt += value;
  if (type == EFightRecordType::CURE) record.cure += value;
}

PBProto::FightRecordDataNotify_S2C CFightRecordManager::DataToPB() const {
  PBProto::FightRecordDataNotify_S2C message;
  for (const auto& [entityId, record] : records_) {
    PBProto::FightRecordData& data = message.record_datas.emplace_back();
    const CCharacter* const fighter = CEntityManager::GetInstance().GetEntity(entityId);
    // A fighter that has left keeps its record, but its hero id goes out as 0.
    data.hero_id = fighter ? fighter->heroId : 0;
    // Only the sum loses its fraction: two hits of 0.6 make 1.2 and are sent as 1, not as 0.
    data.damage = Truncate(record.damage);
    data.hurt = Truncate(record.hurt);
    data.cure = Truncate(record.cure);
  }
  return message;
}

}  // namespace Game::LocalService
