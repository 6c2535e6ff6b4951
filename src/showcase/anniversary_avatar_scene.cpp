/*
 * Turns touches into clicks: a press notes the thing under the pointer and where it stands, and a
 * release tells the script behaviour of it if the same thing is found again and has hardly moved.
 * Both ends use the same search, so panel, interface and layer are checked at each. The camera is
 * published on creation and withdrawn on destruction.
 */
#include "showcase/anniversary_avatar_scene.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/device/input.h"
#include "engine/physics/physics.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/avatar_scene.h"
#include "ui/game_ui_manager.h"
#include "ui/main_mask_panel.h"
#include "world/scene/scene_cameras.h"

namespace Game::Logic::Anniversary {

using namespace Common;

void AnniversaryAvatarScene::OnCreate() {
  luaBehaviour_ = object().Get<script::LuaBehaviour>();
  if (luaBehaviour_) luaBehaviour_->IsOnClickPassGameObject = true;
  AnniversaryAvatarSceneCamera::GetInstance().AnniversaryCamera = _camera;
}

void AnniversaryAvatarScene::OnDestroy() {
  auto* const shown = AnniversaryAvatarSceneCamera::Find();
  // Another stage may have put its own camera here since, and that one must stay.
  if (shown && shown->AnniversaryCamera.get() == _camera.get()) {
    shown->AnniversaryCamera = nullptr;  // else the next stage is there already
  }
  auto* const panels = GameUIManager::Find();
  UIPanelBase* const panel = panels ? panels->GetPanel("main_mask") : nullptr;
  if (auto* const mask = dynamic_cast<CMainMaskPanel*>(panel)) mask->ClearScreenShot();
}

void AnniversaryAvatarScene::OnUpdate() {
  using Phase = engine::Input::Touch::Phase;
  if (engine::Input::touches.empty()) return;
  const Phase phase = engine::Input::touches[0].phase;
  if (phase == Phase::Began) ProcessPress(true);
  if (phase == Phase::Ended || phase == Phase::Canceled) ProcessPress(false);
}

engine::SceneObject* AnniversaryAvatarScene::Find() const {
  const bool isShown = GameUIManager::GetInstance().IsPanelVisible("anniversary_main_panel");
  if (!isShown || engine::Input::pointerOverUi()) return nullptr;
  const engine::Ray ray = _camera->ScreenToRay(AvatarScene::GetCurrentScreenPoint());
  const auto hits = engine::Physics::CastAll(ray.origin, ray.direction);
  // The nearest comes first: what stands before a thing hides it.
  if (hits.empty() || hits[0].collider->object().layer != LayerDefine::Anniversary) return nullptr;
  return &hits[0].collider->object();
}

void AnniversaryAvatarScene::ProcessPress(bool isPress) {
  if (!_camera) return GameDebugLog::LogError("Camera is null.");
  engine::SceneObject* const found = Find();
  if (isPress) {
    if (!found) return;
    // A second press on the same thing replaces the first, so the release compares with the latest
    // position.
    std::erase_if(presses_, [found](const ClickInfo& press) { return press.object.get() == found; });
    return presses_.push_back({found, found->transform().position()});
  }
  // Emptied before any test, so a release over nothing also forgets what was pressed.
  const std::vector<ClickInfo> presses = std::exchange(presses_, {});
  const auto pressed = std::ranges::find(presses, found, [](const ClickInfo& press) { return press.object.get(); });
  if (!found || pressed == presses.end()) return;
  // This measures how far the thing moved, not the finger. The distance is squared: 0.3 gives 0.09
  // and still clicks, 0.5 gives 0.25 and does not.
  if ((pressed->position - found->transform().position()).SquaredLength() >= dragThreshold) return;
  engine::Log::Info(found->name);
  if (luaBehaviour_) luaBehaviour_->OnClicked(*found);
}

}  // namespace Game::Logic::Anniversary
