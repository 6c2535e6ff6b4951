/*
 * Counts how many buffs hold a fighter under each effect, so that two overlapping freezes need two
 * removals before it can act. Adding and removing change the map, and the queries only read it.
 */
#include "local_service/rules/formula_state.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "net/proto/enumerations.h"

namespace Game::LocalService {

using enum PBProto::EBuffEffect;

namespace {

bool Counts(PBProto::EBuffEffect effect) {
  return effect > BUFF_EFFECT_NONE && effect < BUFF_EFFECT_END;
}

}  // namespace

void CFormulaState::AddBuffState(EBuffEffect effect) {
  if (Counts(effect)) ++counts_[effect];
}

void CFormulaState::RemoveBuffState(EBuffEffect effect) {
  const auto found = counts_.find(effect);
  if (!Counts(effect) || found == counts_.end()) return;
  if (found->second < 1) {
    // A removal without a matching add leaves the count at 0. At -1, the next add would only bring
    // it back to 0 and its effect would not show.
    Common::GameDebugLog::LogError("buff state error " + core::EnumName<1, 199>(effect) +
                                   " state:" + std::to_string(found->second));
    return;
  }
  // An entry that falls to 0 stays in the map, which is why IsInBuffState and IsFree look at the
  // number and not just for the key.
  --found->second;
}

bool CFormulaState::IsInBuffState(EBuffEffect effect) const {
  const auto found = counts_.find(effect);
  return found != counts_.end() && found->second > 0;
}

bool CFormulaState::IsControlled() const {
  constexpr EBuffEffect kControls[] = {BUFF_EFFECT_GIDDY,  BUFF_EFFECT_FROZEN,    BUFF_EFFECT_PETRIFY,
                                       BUFF_EFFECT_SILENT, BUFF_EFFECT_CONFUSION, BUFF_EFFECT_SHEEP};
  return std::any_of(std::begin(kControls), std::end(kControls), [this](auto effect) { return IsInBuffState(effect); });
}
bool CFormulaState::IsAbNormal() const {
  return IsInBuffState(BUFF_EFFECT_POISONING) || IsInBuffState(BUFF_EFFECT_BLOOD) || IsInBuffState(BUFF_EFFECT_BAKE);
}
bool CFormulaState::IsFree() const {
  return std::all_of(counts_.begin(), counts_.end(), [](const auto& entry) { return entry.second == 0; });
}

}  // namespace Game::LocalService
