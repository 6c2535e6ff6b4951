/*
 * Holds a fighter's id and totals as a plain value, all zero by default, which can be compared.
 * The message type is only declared, which spares includers the protocol header.
 */
#pragma once

#include <cstdint>

namespace PBProto {
struct ActorState;
}

namespace Game::Logic::Fight {

/// What a fighter has done so far.
struct ActorDamageState {
  static constexpr bool kWhole = true;

  std::int32_t ActorId = 0;
  std::int64_t TotalDamageDps = 0;
  std::int64_t TotalCureDps = 0;
  std::int64_t TotalDamageTakenDps = 0;
  std::int32_t TotalKillCount = 0;

  ActorDamageState() = default;
  explicit ActorDamageState(const PBProto::ActorState& state);

  friend bool operator==(const ActorDamageState&, const ActorDamageState&) = default;
};

}  // namespace Game::Logic::Fight
