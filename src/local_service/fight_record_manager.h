#pragma once

#include <map>

namespace PBProto {
struct FightRecordDataNotify_S2C;
}

namespace Game::LocalService {

enum class EFightRecordType { DAMAGE = 1, CURE = 2, HURT = 4 };

struct CFightRecordData {
  float damage = 0;  // dealt
  float hurt = 0;    // taken
  float cure = 0;    // given

  void Clear() { *this = {}; }
};

/// Sums up what the recorded fighters do.
class CFightRecordManager {
 public:
  /// Those of the present fight.
  static CFightRecordManager& GetInstance();
  void StartRecord(int entityId) { records_.try_emplace(entityId); }
  void StopRecord(int entityId) { records_.erase(entityId); }
  void StopAll() { records_.clear(); }
  const CFightRecordData* GetFightRecord(int entityId) const;
  void AddFightRecord(int entityId, EFightRecordType type, float value);
  PBProto::FightRecordDataNotify_S2C DataToPB() const;

 private:
  std::map<int, CFightRecordData> records_;  // by entity id
};

}  // namespace Game::LocalService
