/*
 * Sorts touches on the guild's stage by what they hit. Presses and moves on dragObj go to eye_,
 * which moves the camera within moveMin and moveMax; clicks on other things go to the script and
 * then out as an event.
 */
#include "showcase/guild_scene.h"

#include "common/events/client_event_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/avatar_scene_click_check.h"

void GuildScene::OnCreate() {
  AvatarScene::OnCreate();
  clickCheck_ = &object().GetOrAdd<AvatarSceneClickCheck>();
  onPressDown.Add(engine::Bind<&GuildScene::ProcessPressDown>(this));
  onMove.Add(engine::Bind<&GuildScene::ProcessMove>(this));
  onClick.Add(engine::Bind<&GuildScene::ProcessClick>(this));
}

void GuildScene::ProcessPressDown(SceneObject& pressed, Vector3) {
  if (&pressed == dragObj.get()) eye_.Begin();
}
void GuildScene::ProcessMove(SceneObject& under, Vector3) {
  if (&under == dragObj.get() && avatarCamera()) eye_.Drag(*avatarCamera(), moveDelta, moveMin, moveMax);
}

void GuildScene::ProcessClick(SceneObject& clicked) {
  // Without a script the event is not sent either.
  if (&clicked == dragObj.get() || !luaBehaviour) return;
  if (clickCheck_ && !clickCheck_->CheckSceneBuildIsAvailableToInvite(clicked)) return;
  // Copied first, so that the event does not depend on the object outliving the script's handler.
  const std::string name = clicked.name;
  luaBehaviour->OnClicked(clicked);
  Game::Common::ClientEventManager::GetInstance().PushEvent(Game::Common::GEOnClickSceneZC, {name});
}
