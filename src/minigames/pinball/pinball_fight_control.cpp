/*
 * Directs the figures, the camera and the backdrop of the show. CreateActor places a figure and
 * keeps it in actors_, but it only gets frames once RegisterEntity has put it into moving_;
 * Dismiss takes it out of both. MoveCamera merely stores a climb, which OnLateUpdate carries out
 * frame by frame and reports when done. OnStart has to run first, as it fetches the camera and the
 * place from which the door is moved.
 */
#include "minigames/pinball/pinball_fight_control.h"

#include <algorithm>

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/layer_define.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "entity/view/actor_manager.h"
#include "minigames/pinball/pinball_manager.h"
#include "render/effects/effect_controller.h"

namespace Game::Logic {
namespace {

engine::Vector3 PlaceOf(const engine::Ptr<engine::Transform>& part) {
  return part ? part->position() : engine::Vector3();
}

}  // namespace

void PinballFightControl::OnStart() {
  if (PinballManager::instance) cam_ = PinballManager::instance->cam;
  doorPlace_ = PlaceOf(exitEffect);
}

void PinballFightControl::OnDestroy() {
  while (!actors_.empty()) Dismiss(*actors_.back());
  scenes_.clear();
}

void PinballFightControl::OnUpdate() {
  for (const auto& actor : std::vector(moving_)) {  // scripts may end some, or all of this, when one arrives
    if (actor) actor->UpdateFrame(engine::Clock::delta());
  }
}
void PinballFightControl::OnLateUpdate() {
  if (!climb_ || !cam_) return;
  engine::Transform& eye = cam_->transform();
  // The arrival is checked before the next move, so the event comes in the frame after the camera
  // got there. The climb is dropped first, so that a listener can start another with MoveCamera
  // without losing it here.
  if (Common::MathUtils::IsEquals(eye.position(), climb_->to)) {
    climb_.reset();
    return Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnPinballMoveCamFinish);
  }
  climb_->seconds += engine::Clock::delta();
  // The share grows with time whatever the distance: at a cameraMoveSpeed of 2, a climb of any
  // height takes half a second.
  eye.SetPosition(engine::Lerp(climb_->from, climb_->to, climb_->seconds * cameraMoveSpeed));
}

void PinballFightControl::MoveCamera(int type) {
  if (!cam_) return;
  const Vector3 from = cam_->transform().position();
  // Starts from where the camera is now, so finished climbs add up. A call during a climb replaces
  // it, and only the new one is reported.
  climb_ = Climb{from, from + engine::kUp * (type == 1 ? cameraMoveHeight : height)};
}

void PinballFightControl::SetDoorPosition(int floor) {
  // Counted from the place noted in OnStart, not from the present one, so repeated calls don't add
  // up. Floor 1 gives the original place, floor 3 lies two heights above it.
  if (exitEffect) exitEffect->SetPosition(doorPlace_ + engine::kUp * (height * static_cast<float>(floor - 1)));
}
void PinballFightControl::ShowHeroEnterEffect() {
  if (heroEnterEffect) heroEnterEffect->Play();
}
void PinballFightControl::ShowHeroExitEffect() {
  if (heroExitEffect) heroExitEffect->Play();
}

// Clones a scene when it is first asked for and keeps it; later calls only switch. A bad id
// returns before the switch, so the scene on show stays.
void PinballFightControl::CreateScene(int id) {
  const std::size_t index = static_cast<std::size_t>(id);
  if (!scenes_[id]) {
    if (index >= scenePrefabs.size() || !scenePrefabs[index]) {
      return Common::GameDebugLog::LogError("the pinball show has no scene " + std::to_string(id));
    }
    engine::SceneObject& scene = engine::Scene::Clone(*scenePrefabs[index], sceneRoot.get());
    scene.transform().localPosition = {};
    scene.transform().localRotation = {};
    scenes_[id] = &scene;
  }
  for (const auto& [other, each] : std::map(scenes_)) {  // scripts on them may end all of this
    if (each) each->SetActive(other == id);
  }
}

// --- Figures -----------------------------------------------------------------------------------------------------

std::shared_ptr<PinBallActor> PinballFightControl::CreateActor(int id, int type, float modelHeight, int modelId,
                                                               float modelScale, int floor, int pos, float rotation,
                                                               const std::string& stand, const std::string& run,
                                                               float speed) {
  constexpr int kEntrance = -1;
  // The cast to int matters: compared with an unsigned size, the -1 of the entrance would count as
  // a huge number and be refused.
  if (pos < kEntrance || pos >= static_cast<int>(monsterPosList.size())) {
    Common::GameDebugLog::LogError("pos is error " + std::to_string(pos));
    return nullptr;
  }
  auto& views = Entity::ActorManager::GetInstance();
  const auto view = views.CreateActorInstance(modelId, {stand, run}, Common::LayerDefine::PlayerLayer, false, false);
  auto* const actor = dynamic_cast<Entity::ActorInstance*>(view.get());
  if (!actor) return nullptr;
  // The floor raises only the numbered places; a figure at the entrance starts there whatever its
  // floor.
  const Vector3 place = pos == kEntrance
                            ? GetEnterPosition()
                            : GetPositionByIndex(pos) + engine::kUp * (height * static_cast<float>(floor - 1));
  actor->transform().SetPosition(place);
  actor->transform().SetEulerAngles({0, rotation, 0});
  actor->SetScale(modelScale);
  // The figure gets its height as shown: a model height of 2 at scale 1.5 makes 3.
  return actors_.emplace_back(
      std::make_shared<PinBallActor>(id, type, modelHeight * modelScale, actor, stand, run, speed));
}

void PinballFightControl::RegisterEntity(PinBallActor* actor) {
  // A second entry would give the figure two updates a frame, and it would walk twice as fast.
  if (actor && std::ranges::find(moving_, engine::Ptr(actor)) == moving_.end()) moving_.emplace_back(actor);
}
void PinballFightControl::RemoveEntity(PinBallActor* actor) {
  std::erase(moving_, engine::Ptr(actor));
}

// Dropping the shared pointer comes last, since it destroys the figure unless a script still holds
// it. Callers must not use the reference afterwards.
void PinballFightControl::Dismiss(PinBallActor& actor) {
  RemoveEntity(&actor);
  actor.Leave();
  std::erase_if(actors_, [&](const auto& each) { return each.get() == &actor; });
}

void PinballFightControl::Clear() {
  // The list is taken out first because Dismiss erases from moving_, which would upset a loop over
  // it. Figures that were not registered stay in actors_ until they are dismissed or the stage
  // ends.
  for (const auto& actor : std::exchange(moving_, {})) {
    if (actor) Dismiss(*actor);
  }
}

// --- Places ------------------------------------------------------------------------------------------------------

engine::Vector3 PinballFightControl::GetPositionByIndex(int index) const {
  // A negative index turns into a huge one here, so the single comparison below catches it too.
  const std::size_t place = static_cast<std::size_t>(index);
  if (place < monsterPosList.size()) return PlaceOf(monsterPosList[place]);
  Common::GameDebugLog::LogError("pos is error " + std::to_string(index));
  return {};
}
engine::Vector3 PinballFightControl::GetEnterPosition() const {
  return PlaceOf(enterPos);
}
engine::Vector3 PinballFightControl::GetExitPosPosition() const {
  return PlaceOf(exitPos);
}
engine::Vector3 PinballFightControl::GetFlyPosition(int type) const {
  return PlaceOf(type == PinBallActor::kHero ? flyPos : monsterflyPos);
}

}  // namespace Game::Logic
