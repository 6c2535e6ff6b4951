/*
 * Opens, hides and disposes of the town's scene through the AvatarSceneManager, and passes clicks
 * on its buildings to the script. StaticShow remembers the path that the other static calls use,
 * so it has to come first. Once the scene is open, OnShown picks the town or the wild and now and
 * then unloads unused assets, timed by lastSweep_, which all instances share.
 */
#include "showcase/main_interface.h"

#include "common/events/client_event_manager.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "render/sound/ui_play_sound.h"
#include "resources/assets/asset_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/avatar_scene_manager.h"

using namespace Game::Common;

void MainInterface::StaticShow(const std::string& sceneAvatarPath, int subSceneType) {
  avatarSceneId = sceneAvatarPath;
  AvatarSceneManager::GetInstance().OpenAvatarScene(avatarSceneId, true, 1, [subSceneType] { OnShown(subSceneType); });
}
void MainInterface::StaticHide() {
  AvatarSceneManager::GetInstance().CloseAvatarScene(avatarSceneId);
}
void MainInterface::StaticDestroy() {
  AvatarSceneManager::GetInstance().DisposeScene(avatarSceneId);
}

void MainInterface::OnShown(int subSceneType) {
  AvatarScene* const scene = AvatarSceneManager::GetInstance().GetAvatarScene(avatarSceneId);
  // A missing scene, or one of another class, fails the cast and is passed over.
  if (auto* const town = dynamic_cast<MainInterface*>(scene)) town->SetSubScene(subSceneType);
  // lastSweep_ stays as it is here, so a later showing can still sweep.
  if (presentMap.isLoading) return;
  const float now = engine::Clock::realTime();
  // After a sweep at 100 seconds, a showing at 160 does nothing and one at 161 sweeps.
  if (now - lastSweep_ <= kSweepInterval) return;
  AssetManager::GetInstance().UnloadUnusedAssets(true);
  lastSweep_ = now;
}

void MainInterface::OnCreate() {
  AvatarScene::OnCreate();
  luaBehaviour_ = object().Get<script::LuaBehaviour>();
  if (luaBehaviour_) luaBehaviour_->IsOnClickPassGameObject = true;
  onPressDown.Add([](SceneObject&, Vector3) {});  // clicks need a press
  onClick.Add(engine::Bind<&MainInterface::ProcessClick>(this));
  // The first scene only starts the clock; later ones leave the running time alone.
  if (lastSweep_ <= 0) lastSweep_ = engine::Clock::realTime();
}

void MainInterface::SetSubScene(int subSceneType) {
  // A value other than 0 or 1 gets the main camera, but hides both scenes.
  SetCamera(subSceneType == 1 ? m_WildCamera.get() : m_MainCamera.get());
  if (m_MainScene) m_MainScene->SetActive(subSceneType == 0);
  if (m_WildScene) m_WildScene->SetActive(subSceneType == 1);
}

void MainInterface::ProcessClick(SceneObject& clicked) {
  // Without a script the event is not pushed either; the sound does not depend on it.
  if (luaBehaviour_) {
    luaBehaviour_->OnClicked(clicked);
    ClientEventManager::GetInstance().PushEvent(GEOnClickSceneZC, {clicked.name});
  }
  if (auto* const sound = clicked.Get<UIPlaySound>()) sound->OnClick();
}
