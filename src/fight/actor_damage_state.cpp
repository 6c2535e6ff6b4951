/*
 * Copies one fighter's id and totals from a report's actor state into the form that events carry.
 */
#include "fight/actor_damage_state.h"

#include "net/proto/fight_report_messages.h"

Game::Logic::Fight::ActorDamageState::ActorDamageState(const PBProto::ActorState& state)
    : ActorId(state.actor_id),
      TotalDamageDps(state.totalDamageDps),
      TotalCureDps(state.totalCureDps),
      TotalDamageTakenDps(state.totalDamageTakenDps),
      TotalKillCount(state.kill_count) {}
