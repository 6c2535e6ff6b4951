/*
 * Runs the guild-war map: it looks up groups and camps for scripts, keeps the camera inside the
 * map, turns taps into Lua calls and marches actors between strongholds. Calls about points are
 * passed to the groups, which ask the scene back for templates and materials. Each frame moves the
 * actors first, then on every fifth frame checks for arrivals, and updates the timeline last. The
 * timeline's pace scales the marchers' waiting, walking and animation alike. OnCreate has to
 * measure the camera before the view can be moved or resized, since those steps rely on its tilt
 * and its distance to the ground.
 */
#include "world/gvg/gvg_scene.h"

#include <cmath>

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/device/screen.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/random.h"
#include "engine/ui/root.h"
#include "engine/ui/touch_camera.h"
#include "entity/control/custom_manager.h"
#include "entity/control/joystick_input.h"
#include "entity/view/actor_manager.h"
#include "resources/assets/loader_status.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/ui_follow_target.h"
#include "world/gvg/gvg_timeline.h"

namespace Game::Logic::Gvg {

using Common::CustomManager;
using Common::GameDebugLog;
using core::FormatText;
using Entity::ActorInstance;
using Entity::ActorManager;

// --- Its life --------------------------------------------------------------------------------------------------------

void GvgScene::OnCreate() {
  ListenToFingers(true);
  if (!m_Camera) return;
  Common::GameViewChanged.Hear<&GvgScene::OnViewChanged>(this);
  const engine::Transform& eye = m_Camera->transform();
  // The sine of the camera's downward pitch, used to convert between height on screen and depth on
  // the ground. The floor of 0.01 keeps the divisions by it finite.
  sine_ = std::max(std::sin(eye.eulerAngles().x * engine::kDegreesToRadians), 0.01f);  // it never looks level
  // Leads from the camera along its view to the ground at height 0. At height 10 and a pitch of 30
  // degrees the sine is 0.5, so the vector is 20 long.
  fromCameraToGround_ = eye.forward() * (eye.position().y / sine_);
  // Has to be saved first, because KeepBetweenBars overwrites m_CameraMaxSize.
  farthest_ = m_CameraMaxSize;
  KeepBetweenBars();
  // Remembers the size before it is capped, so that a later change of view can return to it.
  wantedSize_ = m_Camera->orthographicSize;
  m_Camera->orthographicSize = std::min(wantedSize_, m_CameraMaxSize);
}

void GvgScene::OnDestroy() {
  ListenToFingers(false);
  ClearActorInstances();
}

void GvgScene::ListenToFingers(bool listen) {
  const CustomManager* const controls = CustomManager::Find();
  if (!controls || !controls->joystickInput) return;
  Common::JoystickInput& fingers = *controls->joystickInput;
  // One function serves for both, so that the handlers removed are bound exactly as those that
  // were added.
  const auto change = [listen](auto& event, auto handler) { listen ? event.Add(handler) : event.Remove(handler); };
  change(fingers.OnClickHandler, engine::Bind<&GvgScene::OnClick>(this));
  change(fingers.OnSwipeHandler, engine::Bind<&GvgScene::OnDrag>(this));
  change(fingers.OnPinchHandler, engine::Bind<&GvgScene::OnPinch>(this));
}

void GvgScene::OnUpdate() {
  constexpr int kFramesBetweenLooks = 5;
  Advance();
  // Comes after Advance, so the distances checked are those after this frame's step.
  if (engine::Clock::frame() % kFramesBetweenLooks == 0) CheckArrivals();
  if (const auto timeline = timeline_) timeline->UpdateTimeline();  // which may be taken away meanwhile
}

// --- What the scene knows --------------------------------------------------------------------------------------------

GvgGroup* GvgScene::FindGroup(int groupId) const {
  // Compares the id after rotation, so the same number can mean another group once RotateGroup has
  // run.
  const auto found = std::ranges::find(m_Groups, groupId, &GvgGroup::GroupId);
  if (found != m_Groups.end()) return const_cast<GvgGroup*>(&*found);
  GameDebugLog::LogError(FormatText("[GVG] No group config: {0}", {groupId}));
  return nullptr;
}
const GvgCamp* GvgScene::FindCamp(int state) const {
  const auto found = std::ranges::find(m_Camps, state, &GvgCamp::CampId);
  if (found != m_Camps.end()) return &*found;
  GameDebugLog::LogError(FormatText("[GVG] No camp config: {0}", {state}));
  return nullptr;
}

int GvgScene::GetBuildingType(int index) const {
  if (index >= 0 && index < static_cast<int>(m_BuildingTypes.size())) {
    return m_BuildingTypes[static_cast<std::size_t>(index)];
  }
  GameDebugLog::LogError(FormatText("[GVG] No building type config: {0}", {index}));
  // Below 1, so GvgGroup::SetPoint stops before it touches the building.
  return -1;
}
engine::Material* GvgScene::GetBuildingMaterial(int occupyState) const {
  const GvgCamp* const camp = FindCamp(occupyState);
  return camp ? camp->m_BuildingMaterial.get() : nullptr;
}
GvgPointHud* GvgScene::GetHudTemplate(int occupyState) const {
  const GvgCamp* const camp = FindCamp(occupyState);
  return camp ? camp->m_HudTemplate.get() : nullptr;
}
int GvgScene::GetActorModelId(int occupyState) const {
  const GvgCamp* const camp = FindCamp(occupyState);
  // CreateActorInstances starts an actor only for an id above 0, so an unknown camp sends nobody.
  return camp ? camp->m_ActorModelId : -1;
}
engine::SceneObject* GvgScene::GetBattleMarkTemplate(int battleState) const {
  // The battle state is used as a camp id: state 2 takes its mark from the camp that currently
  // answers to 2.
  const GvgCamp* const camp = FindCamp(battleState);
  return camp ? camp->m_BattleMarkTemplate.get() : nullptr;
}

GvgScene::Vector3 GvgScene::Lift(Vector3 offset) const {
  // The x and y of the offset are world axes, but z runs along the camera's view: {0, 2, -3} is 2
  // up and 3 towards the camera. Without a camera z is dropped.
  const Vector3 flat{offset.x, offset.y, 0};
  return m_Camera ? flat + m_Camera->transform().forward() * offset.z : flat;
}

// --- Strongholds -----------------------------------------------------------------------------------------------------

void GvgScene::SetGroup(int groupId, const Ints& brokenStates, const Ints& occupyStates, const Ints& deployStates,
                        const Ints& rebuildStates, const std::vector<std::string>& names) {
  GvgGroup* const group = FindGroup(groupId);
  if (!group) return;
  const auto at = [](const Ints& list, std::size_t i) { return i < list.size() ? list[i] : -1; };
  // Broken and occupy states are both required, so the shorter list sets the count: five and three
  // entries update points 0 to 2. Missing deploy and rebuild states become -1, and a deploy state
  // of -1 means no HUD.
  for (std::size_t i = 0; i < std::min(brokenStates.size(), occupyStates.size()); ++i) {
    group->SetPoint(*this, static_cast<int>(i), brokenStates[i], occupyStates[i], at(deployStates, i),
                    at(rebuildStates, i), i < names.size() ? names[i] : std::to_string(i));
  }
}
void GvgScene::SetPoint(int groupId, int index, int brokenState, int occupyState, int deployState, int rebuildState,
                        const std::string& name) {
  GvgGroup* const group = FindGroup(groupId);
  if (!group) return;
  group->SetPoint(*this, index, brokenState, occupyState, deployState, rebuildState,
                  name.empty() ? std::to_string(index) : name);
}

void GvgScene::SetOrders(int groupId, const Ints& addIndexs, const Ints& delIndexs) {
  GvgGroup* const group = FindGroup(groupId);
  if (!group) return;
  for (const int index : addIndexs) group->SetOrder(*this, index, true);
  // Removals come second, so an index in both lists ends up switched off.
  for (const int index : delIndexs) group->SetOrder(*this, index, false);
}
void GvgScene::SetBossOrders(const Ints& addIndexs, const Ints& delIndexs) {
  for (const int index : addIndexs) m_BossGroup.SetOrder(*this, index, true);
  for (const int index : delIndexs) m_BossGroup.SetOrder(*this, index, false);
}
void GvgScene::ClearAllOrders() {
  for (GvgGroup& group : m_Groups) group.ClearOrders();
  m_BossGroup.ClearOrders();
}
void GvgScene::SetBattleMark(int groupId, int index, int battleState) {
  if (GvgGroup* const group = FindGroup(groupId)) group->SetBattleMark(*this, index, battleState);
}
void GvgScene::ClearAllBattleMarks() {
  for (GvgGroup& group : m_Groups) group.ClearBattleMarks();
}

void GvgScene::RotateGroup(int offset) {
  // Groups and camps each wrap around at their own count. The offset is measured from the
  // configured ids, so a call with 0 restores the original order.
  for (GvgGroup& group : m_Groups) group.RotateGroup(offset, static_cast<int>(m_Groups.size()));
  for (GvgCamp& camp : m_Camps) camp.RotateCamp(offset, static_cast<int>(m_Camps.size()));
}

// --- The camera ------------------------------------------------------------------------------------------------------

void GvgScene::KeepBetweenBars() {
  if (!m_Camera) return;
  const Vector2 bars = engine::UI::Root::letterbox;
  const float x = bars.x / static_cast<float>(engine::Screen::width);
  const float y = bars.y / static_cast<float>(engine::Screen::height);
  // The bars are given in pixels for both sides together, hence the half. With bars.x of 200 on a
  // screen 2000 wide, x is 0.1: the view starts at 0.05 and is 0.9 wide.
  m_Camera->viewport = {x / 2, y / 2, 1 - x, 1 - y};
  // The largest size at which the whole view still lies on the map; an orthographic size is half
  // the view's height. A map 100 wide and 80 deep, with aspect 2 and sine 0.5, gives min(50, 40) /
  // 2 = 20. It must follow the viewport, from which aspect() is measured.
  const float fits = std::min(m_MapRect.width / aspect(), m_MapRect.height * sine_) / 2;
  // Starts from farthest_ and not from the last result, so the limit can grow again when the view
  // does.
  m_CameraMaxSize = std::min(farthest_, fits);
}
void GvgScene::OnViewChanged() {
  KeepBetweenBars();
  SetCameraSize(wantedSize_);
}

float GvgScene::aspect() const {
  const engine::Rect view = m_Camera->pixels();
  // A view without height counts as square, which avoids dividing by zero.
  return view.height > 0 ? view.width / view.height : 1;
}

GvgScene::Vector3 GvgScene::CameraPosition() const {
  return m_Camera ? m_Camera->transform().position() : Vector3();
}

void GvgScene::MoveCameraTo(Vector3 ground) {
  if (!m_Camera) return;
  // The tilted view covers more ground in depth than its height on screen: size 10 with sine 0.5
  // reaches 20 to either side of the centre.
  const float halfWidth = CameraSize() * aspect(), halfDepth = CameraSize() / sine_;
  // The lower limit wins where the map is smaller than the view.
  const auto keep = [](float value, float least, float most) {
    return engine::Within(value, least, std::max(least, most));
  };
  // Keeps the edges of the view on the map: with a map from 0 to 100 and a half width of 20, the
  // centre stays within 20 and 80. The map rectangle's y stands for the world's z.
  ground.x = keep(ground.x, m_MapRect.x + halfWidth, m_MapRect.x + m_MapRect.width - halfWidth);
  ground.z = keep(ground.z, m_MapRect.y + halfDepth, m_MapRect.y + m_MapRect.height - halfDepth);
  m_Camera->transform().SetPosition(ground - fromCameraToGround_);
}
void GvgScene::MoveCameraDelta(float x, float z) {
  // The camera's position plus this vector is the ground point in the middle of the view, which is
  // what MoveCameraTo expects.
  MoveCameraTo(CameraPosition() + fromCameraToGround_ + Vector3{x, 0, z});
}
void GvgScene::LookAtPoint(int groupId, int index) {
  const GvgGroup* const group = FindGroup(groupId);
  if (const engine::Transform* const point = group ? group->GetTransform(index) : nullptr)
    MoveCameraTo(point->position());
}

void GvgScene::SetCameraEnabled(bool enabled) {
  if (m_Camera) m_Camera->SetEnabled(enabled);
}
void GvgScene::SetCameraSize(float size) {
  if (!m_Camera) return;
  // Keeps the wish unclamped: if the limit is 15 now, a wish for 20 can still be met when a change
  // of view raises it.
  wantedSize_ = size;
  m_Camera->orthographicSize = engine::Within(size, m_CameraMinSize, m_CameraMaxSize);
  OnDrag({});
}
void GvgScene::SetCameraFocusState(Vector3 position, float size) {
  if (!m_Camera) return;
  // This is the camera's own place, not the ground point that MoveCameraTo takes, and it is set
  // without being held to the map here.
  m_Camera->transform().SetPosition(position);
  SetCameraSize(size);
}
void GvgScene::SetFogEnabled(bool enabled) {
  if (m_Fog) m_Fog->SetActive(enabled);
}

void GvgScene::OnClick(Vector2 point) {
  if (!isCameraEnabled()) return;
  const engine::Ray ray = m_Camera->ScreenToRay(point);
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction);
  // Lua receives the object that carries the collider; a tap that hits nothing is dropped.
  if (hit && m_LuaBehaviour) m_LuaBehaviour->OnClicked(hit->collider->object());
}

bool GvgScene::FollowPoint(int groupId, int index, Common::UIFollowTarget* follower) {
  const GvgGroup* const group = FindGroup(groupId);
  engine::Transform* const point = group ? group->GetTransform(index) : nullptr;
  if (!point || !follower) return false;
  follower->SetFollowTarget(point, m_Camera.get());
  return true;
}
GvgScene::Vector3 GvgScene::GetPointPositionForUI(int groupId, int index) const {
  const GvgGroup* const group = FindGroup(groupId);
  return group ? TranslateWorldPositionForUI(group->GetPosition(index)) : Vector3();
}
GvgScene::Vector3 GvgScene::TranslateWorldPositionForUI(Vector3 position) const {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!interface || !m_Camera) return {};
  // Goes by way of the screen: the map's camera turns the place into a screen point, and the
  // interface's camera turns that into its own world. The depth is then dropped, so the result
  // lies at z 0.
  const Vector3 place = interface->ScreenToWorld(m_Camera->WorldToScreen(position));
  return {place.x, place.y, 0};
}

// --- Who marches -----------------------------------------------------------------------------------------------------

void GvgScene::CreateActorInstances(const Ints& scoreIdList, const Ints& campIdList, const Ints& srcGroupList,
                                    const Ints& srcIndexList, int dstGroupId, int dstIndex) {
  const GvgGroup* const destination = FindGroup(dstGroupId);
  const engine::Transform* const end = destination ? destination->GetTransform(dstIndex) : nullptr;
  if (!end) return;
  // The four lists are read in parallel, one entry of each per marcher, and the shortest sets the
  // count. All marchers of a call share one destination.
  const std::size_t count = std::min({scoreIdList.size(), campIdList.size(), srcGroupList.size(), srcIndexList.size()});
  for (std::size_t i = 0; i < count; ++i) {
    const GvgGroup* const group = FindGroup(srcGroupList[i]);
    // A missing group gives model 0, so the next line does not touch the null group. One bad entry
    // skips only its own marcher.
    const int modelId = group ? GetActorModelId(campIdList[i]) : 0;
    const engine::Transform* const begin = modelId > 0 ? group->GetTransform(srcIndexList[i]) : nullptr;
    if (begin) StartRoutine(SetOut(modelId, scoreIdList[i], begin->position(), end->position()));
  }
}

engine::Routine GvgScene::SetOut(int modelId, int scoreId, Vector3 from, Vector3 to) {
  float wait = engine::Random::Range(0.0f, m_ActorCreateRandomTime);
  // The wait runs on the timeline's pace: 2 seconds last 1 second at pace 2, and do not pass at
  // all while the pace is 0. The routine outlives the call that started it, which is why its
  // arguments are taken by value.
  co_await engine::Until{[&] { return (wait -= engine::Clock::delta() * Pace()) <= 0; }};
  ActorInstance* const actor = ActorManager::GetInstance().CreateActorInstance(
      modelId, {"run"}, true, Common::EPriorityLevel::Medium, false, false);
  if (!actor) co_return;
  actor->transform().SetPosition(from);
  actor->transform().SetForward(to - from);
  actor->InitNavMeshAgent(m_ActorRadius, m_ActorHeight, m_ActorSpeed);
  actor->SetNavMeshObstacleEnabled(false);
  actor->navMeshAgent()->SetDestination(to);
  actor->PlayAnimation("run");
  // Listed only once the destination is set, so Advance and CheckArrivals do not meet a
  // half-prepared marcher.
  actors_.push_back({actor, scoreId});
}

float GvgScene::Pace() const {
  return timeline_ ? timeline_->Pace() : 1;
}

void GvgScene::Advance() {
  const float pace = Pace(), seconds = engine::Clock::delta() * pace;
  for (const GvgActorInfo& each : actors_) {
    engine::NavAgent* const agent = each.actorInstance ? each.actorInstance->navMeshAgent() : nullptr;
    if (!agent) continue;
    each.actorInstance->SetAnimationSpeed(pace);
    engine::Transform& place = each.actorInstance->transform();
    // The agent is stepped with the scaled seconds and its result is written to the transform, so
    // walking keeps up with the timeline and with the animation speed set above.
    place.SetPosition(agent->Advance(seconds));
    place.SetRotation(agent->Turn(place.rotation(), seconds));
  }
}

void GvgScene::CheckArrivals() {
  constexpr float kNear = 0.1f;
  // Runs backwards, so that erasing an entry does not shift those still to be checked.
  for (std::size_t i = actors_.size(); i-- > 0;) {
    if (i >= actors_.size()) continue;  // somebody has sent them home
    // A copy, because the entry is erased before its actor and score id are used.
    const GvgActorInfo arrived = actors_[i];
    const engine::NavAgent* const agent = arrived.actorInstance ? arrived.actorInstance->navMeshAgent() : nullptr;
    // An actor or agent that is gone counts as arrived, so its event is still sent and the entry
    // does not linger. With a stopping distance of 0, anything within 0.1 of the goal is there.
    const bool isThere =
        !agent || agent->stopped || agent->remainingDistance() <= std::max(kNear, agent->stoppingDistance);
    if (!isThere) continue;
    // Erased before the event goes out, so a listener that clears or changes the list does not
    // find this marcher in it.
    actors_.erase(actors_.begin() + static_cast<std::ptrdiff_t>(i));
    if (arrived.actorInstance) ActorManager::GetInstance().RemoveInstance(*arrived.actorInstance, false);
    Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnGvgActorArrived, {arrived.scoreId});
  }
}

void GvgScene::ClearActorInstances() {
  // The list is emptied before the first removal, so whatever reads it meanwhile finds nobody. No
  // arrival events are sent for these marchers.
  for (const GvgActorInfo& each : std::exchange(actors_, {})) Common::IActorManager::Remove(each.actorInstance);
}

}  // namespace Game::Logic::Gvg
