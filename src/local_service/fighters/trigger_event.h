#pragma once

#include <cstdint>

namespace PBProto {
enum class ESkillSlot : std::int32_t;
}

namespace Game::LocalService {

class CCharacter;
using PBProto::ESkillSlot;

enum class EDamageType : int {
  NORMAL_HIT = 0,
  DOT = 1,
  CONTROLL = 2,
  CRITI_HIT = 3,
  BLOCK = 4,
  RESIST = 5,
  DODGE = 6,
  CURE = 7,
  SHARE_HURT = 8,
  SHARE_CURE = 9,
};

/// Somebody was hurt, dodged or is about to die; counts during the call.
struct CTriggerEvent {
  CCharacter* attacker;
  CCharacter* target;
  EDamageType damageType;
  ESkillSlot slot;  // of the skill that caused it
};

}  // namespace Game::LocalService
