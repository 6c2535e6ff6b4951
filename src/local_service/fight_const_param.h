#pragma once

#include <array>

namespace Game::LocalService {

/// The numbers that balance fights, from ConfCommonParam and ConfRace; 0 until they are loaded.
class FightConstParam {
 public:
  /// Loads them, or loads them anew. What is missing or no number is logged and stays as it was.
  static void Init();

  static inline float intervalCoeff = 0;    // space between two bodies, as a part of their radii
  static inline int maxRage = 0;            // of every fighter
  static inline float addRageInterval = 0;  // seconds between two regenerations of rage
  static inline int killAddRage = 0;        // for the attacker
  static inline float k1 = 0, k2 = 0, k3 = 0, k4 = 0;
  static inline float attackTargetUpdateInterval = 0;  // seconds before the battle AI may change its target again
  static inline float attackPosUpdateInterval = 0;
  static inline float hitMax = 0, hitMin = 0;      // limits of the rates of hits, ...
  static inline float critiMax = 0, critiMin = 0;  // ... critical hits ...
  static inline float blockMax = 0, blockMin = 0;  // ... and blocks
  static inline float blockCoeff = 0;              // part of the damage that gets through a block
  static inline float gsAttackCoeff = 0, gsHpCoeff = 0;

  /// [attacker's race][target's race]: added to the factor of damage.
  static inline std::array<std::array<float, 5>, 5> raceCoeff{};
};

}  // namespace Game::LocalService
