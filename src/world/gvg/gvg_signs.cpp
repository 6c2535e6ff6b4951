/*
 * Fills the signs over strongholds and hands their parts to a shared root. A display takes its
 * state in one call: it switches its slots, writes its label, starts its repair timers and last
 * tells its script. A mark goes through one template method for ordinary and boss orders, which
 * differ only in name and script function. Pointers are tested before use, so a sign that lacks a
 * part still does the rest.
 */
#include "world/gvg/gvg_signs.h"

#include "common/events/client_event_manager.h"
#include "core/format_text.h"
#include "engine/ui/text_mesh.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/widgets/ui_timer.h"
#include "world/gvg/gvg_timeline.h"

namespace Game::Logic::Gvg {

void GvgSign::SetDynamicBatchParent(engine::Transform* parent) {
  for (const auto& part : m_DynamicBatchObjs) {
    if (part) part->transform().SetParent(parent);
  }
}
void GvgSign::DestroyDynamicBatchObjs() {
  for (const auto& part : m_DynamicBatchObjs) {
    if (part) part->Destroy();
  }
}

// --- Displays --------------------------------------------------------------------------------------------------------

void GvgPointHud::SetDeployment(int group, int index, int deployState, int rebuildState, const std::string& name,
                                const std::shared_ptr<GvgTimeline>& timeline) {
  // The first `deployState` slots are shown: with 2 of three slots, the third is hidden. Zero
  // hides them all. An empty slot still counts as a place.
  for (int i = 0; const auto& slot : m_Deployments) {
    if (slot) slot->SetActive(i < deployState);
    ++i;
  }
  if (m_Index) m_Index->SetText(name);
  const bool isBroken = rebuildState > 0;
  if (m_RebuildTimer1) m_RebuildTimer1->object().SetActive(isBroken);
  if (m_ClockObj) m_ClockObj->SetActive(isBroken);
  if (isBroken) {
    // The timers' param gets only a bare pointer to the clock, so this member must hold the clock
    // for as long as they run.
    timeline_ = timeline;
    auto param = std::make_shared<TimerParam>();
    param->TimerType = ETimerType::ETT_HMS;
    param->ForceMMSS = true;
    param->FormatStr = "{0}";
    param->CustomTimer = timeline.get();
    // The cast cannot wrap round, since only values above zero get here.
    param->LifeTime = static_cast<std::uint32_t>(rebuildState);
    Common::VoidDelegate atEnd;
    if (!timeline) {
      atEnd = [group, index] {
        Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnGvgRebuildingTimeUp, {group, index});
      };
    }
    // Both timers share one param, but only the first gets the callback, so one repair does not
    // announce its end twice.
    if (m_RebuildTimer1) m_RebuildTimer1->StartTimer(param, atEnd, nullptr);
    if (m_RebuildTimer2) m_RebuildTimer2->StartTimer(param, nullptr, nullptr);
  }
  if (m_LuaBehaviour) m_LuaBehaviour->CallFunction<void>("SetDeployment", group, index);
}

// --- Orders ----------------------------------------------------------------------------------------------------------

template <class... Place>
void GvgPointOrder::Set(bool enabled, const std::string& name, const char* operation, Place... place) {
  // The script hears of the hiding before the object is switched off. A hidden mark keeps its last
  // name, as name and place are set only on showing.
  if (!enabled && m_LuaBehaviour) m_LuaBehaviour->CallFunction("SetHiden");
  if (m_OrderObj) m_OrderObj->SetActive(enabled);
  if (!enabled) return;
  touched().name = name;
  if (m_LuaBehaviour) m_LuaBehaviour->CallFunction<void>(operation, place...);
}

void GvgPointOrder::SetOrder(int group, int index, bool enabled) {
  Set(enabled, core::FormatText("Order{0}_{1}", {group, index}), "SetOrder", group, index);
}
void GvgPointOrder::SetBossOrder(int index, bool enabled) {
  // Bosses are counted from one in the name and for the script: index 0 becomes "BossOrder1".
  // Ordinary orders keep their index, as in "Order2_3".
  Set(enabled, core::FormatText("BossOrder{0}", {index + 1}), "SetBossOrder", index + 1);
}

}  // namespace Game::Logic::Gvg
