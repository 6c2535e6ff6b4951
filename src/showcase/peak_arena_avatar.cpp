/*
 * Puts a row of actors on the places of a scene, and looks after that scene's buttons for adding
 * somebody. ShowAvatars empties actors_ and fills it again from model ids; disabling or destroying
 * the component empties it too. The scene hides its buttons at first, until ShowAddBtnActive sets
 * them, and sends clicks to its script.
 */
#include "showcase/peak_arena_avatar.h"

#include "script/behaviour/lua_behaviour.h"

namespace Game::Common {

using Logic::Entity::ActorInstance;

void PeakArenaAvatar::ShowAvatars(const std::vector<int>& avatars, bool isHighQuality) {
  // The old row goes before the scene is looked for, so it is gone even when there is none.
  RemoveActors(actors_);
  const AvatarScene* const scene = avatarScene();
  if (!scene) return;
  for (int pos = 0; pos < std::ssize(scene->avatarPos); ++pos) {
    engine::Transform* const place = scene->PlaceOf(pos);
    if (!place) continue;
    // With two ids and five places, places 0 and 1 are switched on and 2 to 4 off. Ids beyond the
    // last place are not shown.
    const bool isTaken = pos < std::ssize(avatars);
    place->object().SetActive(isTaken);
    if (!isTaken) continue;
    ActorInstance* const actor = CreateActor(avatars[static_cast<std::size_t>(pos)], {defaultAnimationName_},
                                             place->object().layer, isHighQuality, true);
    // The place stays on, but empty. The others keep their numbers, as the names below follow the
    // place and not the count of actors.
    if (!actor) continue;
    actors_.emplace_back(actor);
    actor->object().name = "avatar" + std::to_string(pos);
    actor->transform().SetPosition(place->position());
    actor->transform().localScale = place->localScale;
    actor->transform().localRotation = place->rotation();
    // The callback has its own copy of the name, since it may run after this method has returned.
    actor->AddLoadedCallBack([animation = defaultAnimationName_](ActorInstance& loaded) {
      loaded.PlayAnimation({.name = animation, .restart = true, .clearQueue = false}, {});
    });
  }
}

void PeakArenaAvatar::OnDisable() {
  SceneAvatar::OnDisable();
  RemoveActors(actors_);
}
void PeakArenaAvatar::OnDestroy() {
  SceneAvatar::OnDestroy();
  RemoveActors(actors_);
}

void RenderTextureAvatarSceneForPeakArena::OnCreate() {
  AvatarScene::OnCreate();
  // Goes through a copy, so that a change to btnAddList while a button is switched off cannot
  // upset the loop.
  for (const auto& button : std::vector(btnAddList)) {
    if (button) button->SetActive(false);
  }
  onPressDown.Add([](SceneObject&, Vector3) {});  // clicks need a press
  onClick.Add(engine::Event<SceneObject&>::Handler::While(this, [this](SceneObject& clicked) {
    if (_LuaBehaviour) _LuaBehaviour->OnClicked(clicked);
  }));
}

void RenderTextureAvatarSceneForPeakArena::ShowAddBtnActive(const std::vector<bool>& addBtnVisibleList) {
  // Stops at the end of the shorter list; buttons without a value stay as they are.
  for (std::size_t i = 0; i < btnAddList.size() && i < addBtnVisibleList.size(); ++i) {
    if (btnAddList[i]) btnAddList[i]->SetActive(addBtnVisibleList[i]);
  }
}

}  // namespace Game::Common
