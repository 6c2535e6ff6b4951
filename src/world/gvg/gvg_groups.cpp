/*
 * Shows the state of strongholds and bosses by hanging buildings, HUDs, order marks and battle
 * marks on the points of the map. A group finds the point for an index, asks the scene's config
 * for the template or material, and clones it the first time it is needed. The clones are kept in
 * deques by point number and reused, so later calls mostly switch them on or off or hand them new
 * values. Ids can be rotated, and the names of the points and the ids given to HUDs and orders
 * follow the rotated value.
 */
#include "world/gvg/gvg_groups.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"

namespace Game::Logic::Gvg {

using Common::GameDebugLog;
using core::FormatText;
using engine::SceneObject;
using engine::Transform;

namespace {

/// A copy over a point, upright in the world.
SceneObject& Put(const SceneObject& original, Transform& point, engine::Vector3 offset) {
  SceneObject& made = engine::Scene::Clone(original, &point.object());
  made.SetActive(true);
  // Set in world space once the copy hangs below the point, so a turned point does not tilt what
  // stands over it.
  made.transform().SetPosition(point.position() + offset);
  made.transform().SetRotation({});
  return made;
}

/// The reference stays good while a script of what is put there asks for further slots.
template <class T>
engine::Ptr<T>& Slot(std::deque<engine::Ptr<T>>& slots, int index) {
  // The index must not be negative, since the cast would make it huge; callers have looked up the
  // point first. Asking for 4 in a deque of two grows it to five, with null in the new slots.
  // Growing a deque at its end leaves references to its elements valid, which a vector would not.
  const auto place = static_cast<std::size_t>(index);
  if (place >= slots.size()) slots.resize(place + 1);
  return slots[place];
}

void LogPoint(int index) {
  GameDebugLog::LogError(FormatText("[GVG] No point config: {0}", {index}));
}

}  // namespace

void RotatedId::Rotate(int offset, int length) {
  // Counts from the configured id and not from the last result, so repeated calls do not add up.
  // With configured 3 and length 4, offset 1 gives 3 % 4 + 1 = 4, and offset 2 gives 4 % 4 + 1 =
  // 1. The sum is 64-bit so that a large offset cannot overflow, and a length of 0 counts as 1 to
  // avoid dividing by zero.
  const auto sum = std::int64_t{offset} + configured - 1;
  rotated = static_cast<int>(sum % std::max(length, 1)) + 1;
}

// --- Orders ----------------------------------------------------------------------------------------------------------

GvgPointOrder* GvgOrders::Find(int index) const {
  return index >= 0 && index < count() ? orders_[static_cast<std::size_t>(index)].get() : nullptr;
}

GvgPointOrder* GvgOrders::Make(const IGvgSceneConfig& config, Transform& point, int index, engine::Vector3 offset) {
  engine::Ptr<GvgPointOrder>& order = Slot(orders_, index);
  // An order that exists is returned as it is; the offset and the collider settings matter only
  // when it is made.
  if (order || !config.OrderTemplate()) return order.get();
  order = Put(config.OrderTemplate()->object(), point, offset).Get<GvgPointOrder>();
  // The scene's OnClick finds its target with a physics ray, so an order needs a collider to be
  // hit.
  auto& touched = order->touched().Add<engine::Collider>();
  touched.center = config.OrderColliderOffset();
  touched.size = config.OrderColliderSize();
  order->SetDynamicBatchParent(config.HudBatchRoot());
  return order.get();
}

// --- Strongholds -----------------------------------------------------------------------------------------------------

void GvgGroup::RotateGroup(int offset, int length) {
  id.Rotate(offset, length);
  // The counter also moves past empty entries, so each name keeps the point's own number: the
  // third point of group 4 becomes "4_2". A building that already stands takes over the new name
  // at the next SetBuilding.
  for (int i = 0; const auto& point : m_Objs) {
    if (point) point->name = FormatText("{0}_{1}", {GroupId(), i});
    ++i;
  }
}

Transform* GvgGroup::GetTransform(int index) const {
  const bool isKnown = index >= 0 && index < static_cast<int>(m_Objs.size()) && m_Objs[static_cast<std::size_t>(index)];
  if (!isKnown) LogPoint(index);
  return isKnown ? &m_Objs[static_cast<std::size_t>(index)]->transform() : nullptr;
}
engine::Vector3 GvgGroup::GetPosition(int index) const {
  const Transform* const point = GetTransform(index);
  return point ? point->position() : engine::Vector3();
}

void GvgGroup::SetPoint(const IGvgSceneConfig& config, int index, int brokenState, int occupyState, int deployState,
                        int rebuildState, const std::string& name) {
  // Point, building type and material are all checked before anything changes, so a failed call
  // leaves building and HUD as they were.
  Transform* const point = GetTransform(index);
  if (!point) return;
  const int buildingType = config.GetBuildingType(index);
  if (buildingType < 1) return GameDebugLog::LogError(FormatText("[GVG] No point building: {0}", {index}));
  engine::Material* const material = config.GetBuildingMaterial(occupyState);
  if (!material) return GameDebugLog::LogError(FormatText("[GVG] No building material: {0}", {occupyState}));
  // The path is a pattern filled with the building type first and the broken state second, so each
  // pair can lead to an asset of its own.
  point->object().GetOrAdd<GvgPoint>().SetBuilding(FormatText(config.BuildingPath(), {buildingType, brokenState}),
                                                   material);
  SetHud(config, index, occupyState, deployState, rebuildState, name);
}

void GvgGroup::SetHud(const IGvgSceneConfig& config, int index, int occupyState, int deployState, int rebuildState,
                      const std::string& name) {
  engine::Ptr<GvgPointHud>& hud = Slot(huds_, index);
  // A negative deployState asks for no HUD at all. Otherwise the occupying camp decides which
  // template is used.
  GvgPointHud* const original = deployState < 0 ? nullptr : config.GetHudTemplate(occupyState);
  // A camp without a template leaves the HUD that hangs there untouched.
  if (deployState >= 0 && !original) return;
  // With a negative deployState the original is null, so this also takes down a HUD that is no
  // longer wanted. A HUD from the same template stays and only gets new values below.
  if (hud && hud->TemplateId.get() != original) {  // another camp's, or none
    hud->DestroyDynamicBatchObjs();
    hud->object().Destroy();
    hud = nullptr;
  }
  if (!original) return;
  if (!hud) {
    Transform* const point = GetTransform(index);
    if (!point) return;  // a script of its building has destroyed it
    hud = Put(original->object(), *point, config.HudPosOffset()).Get<GvgPointHud>();
    hud->SetDynamicBatchParent(config.HudBatchRoot());
    hud->TemplateId = original;
  }
  hud->SetDeployment(GroupId(), index, deployState, rebuildState, name, config.Timeline());
}

void GvgGroup::SetOrder(const IGvgSceneConfig& config, int index, bool enabled) {
  Transform* const point = GetTransform(index);
  // Switching an order off also goes through Make, so the mark is created then if it was missing.
  GvgPointOrder* const order = point ? orders_.Make(config, *point, index, config.HudPosOffset()) : nullptr;
  if (order) order->SetOrder(GroupId(), index, enabled);
}
void GvgGroup::ClearOrders() {
  for (int i = 0; i < orders_.count(); ++i) {
    // Find makes nothing and logs nothing, so points that never had an order are passed over
    // quietly.
    if (GvgPointOrder* const order = orders_.Find(i)) order->SetOrder(GroupId(), i, false);
  }
}

void GvgGroup::SetBattleMark(const IGvgSceneConfig& config, int index, int battleState) {
  Transform* const point = GetTransform(index);
  if (!point) return;
  engine::Ptr<SceneObject>& mark = Slot(battleMarks_, index);
  // The mark is only hidden, so the same state can show it again without a new clone.
  if (battleState <= 0) {
    if (mark) mark->SetActive(false);
    return;
  }
  const std::string name = std::to_string(battleState);
  // The object's name records the state that it was made for. A mark named "2" is kept for state
  // 2, but for state 3 it is destroyed and cloned anew from the template of camp 3.
  if (mark && mark->name != name) {
    mark->Destroy();
    mark = nullptr;
  }
  const SceneObject* const original = mark ? nullptr : config.GetBattleMarkTemplate(battleState);
  if (original) mark = &Put(*original, *point, config.HudPosOffset());
  if (!mark) return;
  mark->name = name;
  mark->SetActive(true);
}
void GvgGroup::ClearBattleMarks() {
  for (const auto& mark : battleMarks_) {
    if (mark) mark->SetActive(false);
  }
}

// --- Bosses ----------------------------------------------------------------------------------------------------------

void GvgBossGroup::SetGroup(const std::vector<int>& activeStates) {
  for (int i = 0; const auto& shown : m_ActiveObjs) {
    // The list {0, 2} shows the first and third and hides the second; an empty list hides them
    // all, and duplicates change nothing.
    if (shown) shown->SetActive(std::ranges::count(activeStates, i) > 0);
    ++i;
  }
}
void GvgBossGroup::SetOrder(const IGvgSceneConfig& config, int index, bool enabled) {
  if (index < 0 || index >= static_cast<int>(m_Points.size()) || !m_Points[static_cast<std::size_t>(index)]) {
    return LogPoint(index);
  }
  Transform& point = *m_Points[static_cast<std::size_t>(index)];
  GvgPointOrder* const order = orders_.Make(config, point, index, config.HudBossPosOffset());
  if (order) order->SetBossOrder(index, enabled);
}
void GvgBossGroup::ClearOrders() {
  for (int i = 0; i < orders_.count(); ++i) {
    if (GvgPointOrder* const order = orders_.Find(i)) order->SetBossOrder(i, false);
  }
}

}  // namespace Game::Logic::Gvg
