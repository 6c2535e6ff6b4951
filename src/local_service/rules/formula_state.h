#pragma once

#include <array>
#include <cstdint>
#include <map>

namespace PBProto {
enum class EBuffEffect : std::int32_t;
}

namespace Game::LocalService {

/// Protections that serve once.
enum class EDenyDamageType { DEATH = 0, CRITI = 1, STUN = 2, HIT = 3 };

/// The effects that a fighter is under, each counted, so that overlapping buffs end cleanly; and its protections.
class CFormulaState {
 public:
  using EBuffEffect = PBProto::EBuffEffect;

  void SetDenyDamageState(EDenyDamageType type, bool value) { denied_[static_cast<std::size_t>(type)] = value; }
  bool GetDenyDamageState(EDenyDamageType type) const { return denied_[static_cast<std::size_t>(type)]; }

  /// Effects outside 1 to 199 do not count.
  void AddBuffState(EBuffEffect effect);
  void RemoveBuffState(EBuffEffect effect);
  bool IsInBuffState(EBuffEffect effect) const;
  bool IsControlled() const;
  bool IsAbNormal() const;
  /// Whether it is under no effect at all.
  bool IsFree() const;

  void Clear() { *this = CFormulaState(); }

 private:
  std::array<bool, 4> denied_{};
  std::map<EBuffEffect, int> counts_;
};

}  // namespace Game::LocalService
