#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "common/buff_operate_type.h"
#include "entity/buff/buff_effects.h"
#include "entity/buff/buff_info.h"
#include "entity/fsm/character_state_id.h"

namespace PBProto {
enum class EBuffEffect : std::int32_t;
}

namespace Game::Logic::Buff {

/// The buffs of one character, and what they do to it as players see it: states, size, effects, materials. The server,
/// or the local service, decides which there are. Every change pushes BuffChanged with the character's id, the
/// buff's and an EBuffOperateType. Times are in seconds.
class BuffManager final : public Common::PooledClassObject {
 public:
  using CharacterEntity = Entity::CharacterEntity;
  using EBuffEffect = PBProto::EBuffEffect;
  using StateID = Entity::FSM::CharacterStateID;

  /// Takes the character's present size as its own.
  void Init(CharacterEntity& character);

  /// Adds a buff. One that is there already is renewed and stays what it was.
  void InsertBuff(int attackerId, int buffEntityId, int templateId, float leftTime, int count);
  void UpdateBuff(int attackerId, int buffEntityId, float leftTime, int count);
  void DeleteBuff(int buffEntityId);
  void ClearAllBuffs();
  /// Forgets all, gives the model back as it was, and tells nobody.
  void Clear();
  void OnRelease() override { Clear(); }

  BuffInfo* GetBuffInfo(int buffEntityId) const;  // null when there is none
  void Foreach(const std::function<void(BuffInfo&)>& callback) const;

  bool IsInBuffState(EBuffEffect effect) const { return states_.contains(effect); }
  bool CanMove() const;
  bool CanRotation() const { return true; }
  bool IsControlled() const;
  bool IsAbNormal() const;
  CharacterEntity* GetTauntAttacker() const;
  /// Returns the state of the strongest effect that holds the character, if any does.
  std::optional<StateID> ControlState() const;
  /// Forces the character into that state. False when there is none, and for the dead.
  bool ChangeControlledCharacterState();

 private:
  using ConfBuff = Config::ConfBuff;

  void Renew(BuffInfo& buff, int attackerId, float leftTime, int count);
  void Announce(int buffEntityId, EBuffOperateType type) const;
  void CountRage(int templateId, int count) const;

  void CountStates(const BuffInfo& buff, const ConfBuff& row);
  void BeginState(EBuffEffect effect, const ConfBuff& row);
  void UncountStates(const ConfBuff& row);

  void RefreshScale(const ConfBuff& row);
  /// Returns the product of what buffs of this kind say, once for each stack.
  float ScaleBy(EBuffEffect effect, const std::string& effectName) const;
  void RestoreScale();

  /// Shows and hides parts of the model, and replaces materials and animations, until the buff ends.
  void SwitchModel(const BuffInfo& buff, const ConfBuff& row, bool begin);

  engine::Ptr<CharacterEntity> character_;
  std::map<int, Common::Pooled<BuffInfo>> buffs_;  // by their own ids
  std::map<EBuffEffect, int> states_;              // how many times each is given
  BuffEffects effects_;
  int tauntAttackerId_ = 0;
  float originalScale_ = 0;
};

}  // namespace Game::Logic::Buff
