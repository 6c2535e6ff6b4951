#pragma once

#include <vector>

#include "local_service/pooled.h"
#include "local_service/rules/buff_info.h"

namespace Game::Config {
class ConfBuff;
}

namespace Game::LocalService {

enum class EAddBuffResult { FAILED = 0, DEFENCE = 1, SUCCESS = 2 };  // DEFENCE: resisted

struct CBuffLinkInfo {
  int entityId;        // the other fighter
  float sharePercent;  // a fraction
};

/// The buffs on one fighter, and those that it has cast.
class CBuffManager {
 public:
  explicit CBuffManager(CCharacter& character) : character_(character) {}

  /// Adds, stacks, prolongs or replaces, as the buff's row says.
  EAddBuffResult AddBuff(CCharacter& attacker, int buffId, bool ignoreDefence);
  void OnUpdate(float deltaTime);
  /// They are removed at the next update.
  void FinishAllBuffs();
  /// Hears that its caster has died: ends the buffs that it cast and that end with it.
  void OnAttackerDeath();
  /// Hears that it lives again: only what buffs still borrow from it is missing.
  void OnReborn();
  /// Gives all back without finishing them.
  void Clear();

  /// How much of the damage the shields take.
  float GetBuffShieldValue(float damage);
  /// Who shares hurt or healing with this fighter.
  std::vector<CBuffLinkInfo> GetBuffLinkInfoList(EBuffLinkType linkType) const;
  float GetCastBuffMaxLeftTime() const;  // seconds

  void AddCastBuff(CBuffInfo& buff) { castBuffs_.push_back(&buff); }
  void RemoveCastBuff(const CBuffInfo& buff) { std::erase(castBuffs_, &buff); }
  CBuffInfo* GetBuff(int rank, int level) const;
  /// The lowest level of the rank, of those up to `limitMaxLevel`.
  CBuffInfo* GetMinLevelBuff(int rank, int limitMaxLevel) const;
  CBuffInfo* GetMinLevelBuff(int rank) const;
  bool IsCanAddBuff(const Config::ConfBuff& row) const;

  const std::vector<Pooled<CBuffInfo>>& buffs() const { return buffs_; }
  const std::vector<CBuffInfo*>& castBuffs() const { return castBuffs_; }

 private:
  EAddBuffResult AddNew(CCharacter& attacker, int buffId);
  EAddBuffResult AddSceneBuff(CCharacter& attacker, int buffId);
  void UpdateBuff(CBuffInfo& buff, EBuffAddEffectType type);
  void RemoveBuff(std::size_t index);

  CCharacter& character_;
  std::vector<Pooled<CBuffInfo>> buffs_;  // in the order in which they came
  std::vector<CBuffInfo*> castBuffs_;     // on whomever; those that still run
  std::vector<CBuffInfo*> shieldBuffs_;   // in the order in which they absorb
};

}  // namespace Game::LocalService
