/*
 * Shows the marks of a map and changes only what differs from the last drawing. Cells of a path
 * have their marks in path_, while the last cell has an effect and an arrow of its own instead.
 * Ending an effect can call listeners that come back into this object, so effects are first moved
 * out of the members and ended afterwards.
 */
#include "exploration/journey_assist.h"

#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "render/effects/particle_instance.h"

namespace Game::Logic::Exploration {

void JourneyAssist::EndAll(Marks& marks) {
  for (auto& [cell, mark] : std::exchange(marks, {})) End(mark);
}

void JourneyAssist::DrawPath(const std::vector<DrawPathData>& path) {
  if (path.empty()) return ClearPath();
  const DrawPathData end = path.back();

  Marks gone = std::exchange(path_, {}), goneArrow;
  Effect goneEnd;
  // Marks of cells that stay on the path move back; the rest remain in gone. With marks on 1, 2, 3
  // and the end at 4, the path 2, 3, 4 keeps 2 and 3 and leaves 1 to be ended. A cell without a
  // mark gives an empty node, which insert ignores.
  for (const DrawPathData& cell : path) path_.insert(gone.extract(cell.hashCode));
  for (const DrawPathData& cell : path) {
    if (cell.hashCode == end.hashCode || path_.contains(cell.hashCode)) continue;
    if (Effect mark = PlayAt(CommonDefine::PathParticleName, cell.position)) path_.emplace(cell.hashCode, mark);
  }
  if (!endArrow_.contains(end.hashCode)) {
    goneArrow = std::exchange(endArrow_, {});
    endArrow_.emplace(end.hashCode, PlayAt(CommonDefine::PathEndPointArrowParticleName, end.position));
  }
  // The exchange stores the new end and compares the old one with it, so a path that grows shorter
  // at its start leaves the end effect alone.
  if (std::exchange(endCell_, end.hashCode) != end.hashCode) {
    goneEnd = std::exchange(end_, PlayAt(CommonDefine::PathEndPointParticleName, end.position));
    // When the path is cut short, its new end may still have an ordinary mark from before.
    gone.insert(path_.extract(end.hashCode));
  }
  // Last: whoever hears of it may draw another path, or none.
  EndAll(gone);
  EndAll(goneArrow);
  End(goneEnd);
}

void JourneyAssist::ClearPath() {
  // All members are reset before the first effect ends, so a path drawn by a listener survives
  // this call.
  endCell_ = kNone;
  Marks path = std::exchange(path_, {}), arrow = std::exchange(endArrow_, {});
  Effect end = std::exchange(end_, nullptr);
  EndAll(path);
  EndAll(arrow);
  End(end);
}

void JourneyAssist::DrawArrow(const Places& places) {
  ClearArrow();
  for (const engine::Vector3 place : places) {
    if (Effect arrow = PlayAt(CommonDefine::ArrowParticleName, place)) arrows_.push_back(arrow);
  }
}
void JourneyAssist::ClearArrow() {
  for (Effect& arrow : std::exchange(arrows_, {})) End(arrow);
}

// Node 12 with the effect "glow" gives "ID_12_Name_glow".
std::string JourneyAssist::GetEffectKey(int nodeId, const std::string& effectName) {
  return core::FormatText("ID_{0}_Name_{1}", {nodeId, effectName});
}

void JourneyAssist::PlayEffect(int nodeId, engine::Vector3 place, const std::string& effectName, EndHandler onEnd) {
  const Effect effect = PlayAt(effectName, place, std::move(onEnd));
  if (!effect) return;
  Effect& known = effects_[GetEffectKey(nodeId, effectName)];
  // A new entry is empty and takes the effect; an earlier one keeps its own.
  if (!known) known = effect;
}

void JourneyAssist::ClearEffect(int nodeId, const std::string& effectName) {
  const auto found = effects_.find(GetEffectKey(nodeId, effectName));
  if (found == effects_.end()) {
    return Common::GameDebugLog::LogError(
        core::FormatText("Clear Effect not exist where nodeId = {0}, effectName = {1}", {nodeId, effectName}));
  }
  Effect effect = std::exchange(found->second, nullptr);
  // The entry goes before the effect ends, so a listener can play the same one again under this
  // key.
  effects_.erase(found);
  End(effect);
}

void JourneyAssist::ClearAllEffect() {
  for (auto& [key, effect] : std::exchange(effects_, {})) End(effect);
}

void JourneyAssist::Clear() {
  ClearArrow();
  ClearPath();
  ClearAllEffect();
}

}  // namespace Game::Logic::Exploration
