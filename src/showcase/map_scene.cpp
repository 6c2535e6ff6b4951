/*
 * Runs a map that a finger pulls sideways, with places to tap and ways drawn between them. Touches
 * go through PulledEye to the camera, LookAt jumps to a place, and MoveToNextMap runs a tween
 * whose steps are drawn by DrawWay. Pulling and drawing both write the camera's x, so ProcessMove
 * holds back while moving_ runs. The two avatars at the end hand OnShow to their scenes, which
 * tell the script and then look at the place.
 */
#include "showcase/map_scene.h"

#include "engine/animation/ease.h"
#include "engine/graphics/renderer.h"
#include "engine/ui/lumo_ex_tools.h"
#include "render/effects/curve_wrapper.h"
#include "script/behaviour/lua_behaviour.h"

void MapScene::OnCreate() {
  AvatarScene::OnCreate();
  onPressDown.Add(engine::Bind<&MapScene::ProcessPressDown>(this));
  onPressUp.Add(engine::Bind<&MapScene::ProcessPressUp>(this));
  onMove.Add(engine::Bind<&MapScene::ProcessMove>(this));
  onClick.Add(engine::Bind<&MapScene::ProcessClick>(this));
}

// --- Touches --------------------------------------------------------------------------------------------------------

void MapScene::ProcessPressDown(SceneObject& pressed, Vector3) {
  isPressed_ = true;
  // Any press sets isPressed_, but only one on the drag object gives the pull its starting point.
  if (&pressed == m_DragObj.get()) eye_.Begin();
}
void MapScene::ProcessMove(SceneObject& under, Vector3) {
  if (!isPressed_ || &under != m_DragObj.get() || !isDraggable || !avatarCamera()) return;
  if (engine::Tweens::IsRunning(moving_)) return eye_.Begin();  // once the way is drawn, it pulls from where it is
  eye_.Drag(*avatarCamera(), m_MoveDelta, m_MoveMin, m_MoveMax);
}
void MapScene::ProcessClick(SceneObject& clicked) {
  // The drag object is no place, so a click on it does not reach the script.
  if (&clicked != m_DragObj.get() && m_LuaBehaviour) m_LuaBehaviour->OnClicked(clicked);
}

// --- Places ---------------------------------------------------------------------------------------------------------

engine::Transform* MapScene::FindItem(int mapId) const {
  // Place 12 is the child named "12". Callers have to expect null, for a missing container as for
  // a missing place.
  return m_NodeObjectContainer ? m_NodeObjectContainer->transform().Find(std::to_string(mapId)) : nullptr;
}

void MapScene::LookAt(int mapId) {
  const Transform* const item = FindItem(mapId);
  if (!item || !avatarCamera()) return;
  Vector3 position = avatarCamera()->transform().position();
  // The inner max keeps the upper limit from falling below the lower one, for which std::clamp is
  // undefined. With limits of 0 and 117, a place at x = 130 puts the camera at 117; its y and z
  // stay.
  position.x = std::clamp(item->position().x, m_MoveMin, std::max(m_MoveMin, m_MoveMax));
  avatarCamera()->transform().SetPosition(position);
}

void MapScene::SetItemGray(int mapId, bool value) {
  const Transform* const item = FindItem(mapId);
  const Transform* const background = item ? item->Find("Building_background") : nullptr;
  if (!background) return;
  // Goes through the components by cast, so that renderers of every derived class are found, and
  // more than one if there are.
  for (const auto& component : background->object().components()) {
    if (auto* const renderer = dynamic_cast<engine::Renderer*>(component.get())) SetGray(*renderer, value);
  }
}
void MapScene::SetGray(engine::Renderer& mr, bool bGray) {
  if (engine::Material* const material = mr.material()) material->Enable("_Gray", bGray);
}

// --- Ways -----------------------------------------------------------------------------------------------------------

void MapScene::MoveToNextMap(int mapId, Action OnFinished) {
  static constexpr float kSeconds = 2;
  const Transform* const item = FindItem(mapId);
  CurveWrapper* const way = item ? item->object().GetBelow<CurveWrapper>(true) : nullptr;
  // A place without a curve ends here, before the callback is stored, so OnFinished is not called.
  if (!way) return;
  if (way_) way_->SetClip(1);  // the last one may be half drawn
  way_ = way;
  way_->SetClip(0);
  // This replaces the callback of a way that is still being drawn, which is then never called.
  onMoveFinished_ = std::move(OnFinished);
  engine::Tweens::Kill(moving_);  // one way at a time
  const auto finish = [this] {
    moving_ = 0;
    // The handle and the callback are cleared before the call, so that the callback may itself
    // start the next way: nothing here overwrites what it stores.
    const Action finished = std::exchange(onMoveFinished_, nullptr);
    finished();
  };
  // Taken once, before the first step: DrawWay moves the camera, and its blend needs the same
  // start each time.
  const float eye = avatarCamera() ? avatarCamera()->transform().position().x : 0;
  moving_ = engine::Tweens::Run(*this, {.seconds = kSeconds, .ease = engine::Ease::kUsual, .whenDone = finish},
                                [this, eye](float share) { DrawWay(share, eye); });
}

/// The eye catches up with its end and goes along, but never back. `eye` is where it was before.
void MapScene::DrawWay(float share, float eye) {
  static constexpr float kCaughtUp = 0.5f;  // of the way
  if (!way_) return;
  way_->SetClip(share);
  if (!avatarCamera() || !way_->math) return;
  const float x = way_->CalcPositionByDistRatio(share).x;
  Vector3 position = avatarCamera()->transform().position();
  // An end of the way outside the limits leaves the eye where it is, instead of moving it to the
  // limit.
  if (x < m_MoveMin || x > m_MoveMax || x <= position.x) return;
  // Starting at 10, with the end of the way at 30 and a share of 0.25, the eye goes to 10 + 20 *
  // 0.5 = 20. From a share of 0.5 on it is at the end itself.
  position.x = eye + (x - eye) * std::min(share / kCaughtUp, 1.0f);
  avatarCamera()->transform().SetPosition(position);
}

// --- The two maps ---------------------------------------------------------------------------------------------------

void GuajiWorldMapScene::OnShow(int mapId, int siteId, int nextSiteId) {
  // The script hears of the sites even if the map lacks the place and LookAt does nothing.
  if (m_LuaBehaviour) m_LuaBehaviour->CallFunction<void>("OnShow", siteId, nextSiteId);
  LookAt(mapId);
}
void GuajiWorldMapAvatar::OnShow(int mapId, int siteId, int nextSiteId) {
  // Nothing is kept for later: without a scene of this type the call has no effect.
  if (auto* const scene = avatarScene<GuajiWorldMapScene>()) scene->OnShow(mapId, siteId, nextSiteId);
}

void TreasureBayMapScene::OnShow(int siteId) {
  if (m_LuaBehaviour) m_LuaBehaviour->CallFunction<void>("OnShow", siteId);
  // Here the site's number is also the name of its place.
  LookAt(siteId);
}
void TreasureBayMapAvatar::OnShow(int siteId) {
  if (auto* const scene = avatarScene<TreasureBayMapScene>()) scene->OnShow(siteId);
}
