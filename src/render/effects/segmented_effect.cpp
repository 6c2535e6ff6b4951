/*
 * Shows a list of effects one after another by switching their objects on and off. ResetToStart
 * shares out the total time and starts from the first item; OnUpdate moves on and disables the
 * component after the last.
 */
#include "render/effects/segmented_effect.h"

#include "common/log/game_debug_log.h"
#include "common/objects/object_common.h"
#include "engine/clock.h"

using Game::Common::ObjectCommon;

void SegmentedEffect::ResetToStart(float duration) {
  SegmentedEffectItem* stretched = nullptr;
  for (SegmentedEffectItem& item : effects) {
    if (item.loop && !stretched) {
      stretched = &item;
    } else {
      if (item.loop) Game::Common::GameDebugLog::LogError("仅支持一个循环特效 " + object().name);
      duration -= item.duration;
    }
    ObjectCommon::SetObjActive(item.effectObject.get(), &item == &effects.front());
  }
  // Of 10 seconds, items of 2 and 3 leave 5 to the first loop; if they need more than the total,
  // it gets 0. A further loop keeps its own duration.
  if (stretched) stretched->duration = std::max(duration, 0.0f);
  passTime_ = 0;
  activeIndex_ = 0;
  SetEnabled(true);
}

void SegmentedEffect::OnUpdate() {
  passTime_ += engine::Clock::delta();
  if (activeIndex_ >= effects.size()) return SetEnabled(false);
  const SegmentedEffectItem& current = effects[activeIndex_];
  if (passTime_ < current.duration) return;
  ObjectCommon::SetObjActive(current.effectObject.get(), false);
  // The rest carries over: at 1.05 of 1 second the next item starts with 0.05.
  passTime_ -= current.duration;
  if (++activeIndex_ >= effects.size()) return SetEnabled(false);
  ObjectCommon::SetObjActive(effects[activeIndex_].effectObject.get(), true);
}
