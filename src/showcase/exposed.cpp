/*
 * Binds the stages, the avatars shown on them and the stage manager to Lua. Each Class gives the
 * C++ type, its base and the name that scripts use, followed by the members they may reach under
 * it. The three functions share nothing but the Lua state they are given.
 */
#include "engine/graphics/renderer.h"
#include "engine/ui/texture_widget.h"
#include "script/host/binding.h"
#include "showcase/avatar_render_texture.h"
#include "showcase/avatar_scene_manager.h"
#include "showcase/hero_sub_script.h"
#include "showcase/main_interface.h"
#include "showcase/map_scene.h"
#include "showcase/peak_arena_avatar.h"
#include "showcase/scene_avatar.h"

namespace script {

using namespace Game::Common;

void ExposeMapsOnShow(lua_State* lua) {
  using M = MapScene;
  Class<M, AvatarScene>(lua, "MapScene")
      .Fields<&M::isDraggable>()
      .Methods<&M::MoveToNextMap, &M::SetItemGray, &M::SetGray>();
  // Each kind of map lists just its own OnShow; moving and greying are bound once, at MapScene,
  // which it names as its base.
  Class<GuajiWorldMapScene, M>(lua, "GuajiWorldMapScene").Methods<&GuajiWorldMapScene::OnShow>();
  Class<GuajiWorldMapAvatar, SceneAvatar>(lua, "GuajiWorldMapAvatar").Methods<&GuajiWorldMapAvatar::OnShow>();
  Class<TreasureBayMapScene, M>(lua, "TreasureBayMapScene").Methods<&TreasureBayMapScene::OnShow>();
  Class<TreasureBayMapAvatar, SceneAvatar>(lua, "TreasureBayMapAvatar").Methods<&TreasureBayMapAvatar::OnShow>();
}

void ExposePictures(lua_State* lua) {
  using R = AvatarRenderTexture;
  // Default arguments are not part of a C++ member pointer, so WithDefaults states the values for
  // the last parameters here. Scripts may leave out the last three of ShowAvatars and the last
  // four of ShowAvatar.
  Class<R, SceneAvatar>(lua, "Game.Common.AvatarRenderTexture")
      .Fields<&R::m_Texture, &R::m_CanRotate, &R::noIndirectLight, &R::headName, &R::camHeadoffset>()
      .Method<WithDefaults<&R::ShowAvatars, Empty{}, false, false>{}>("ShowAvatars")
      .Method<WithDefaults<&R::ShowAvatar, Empty{}, Empty{}, false, false>{}>("ShowAvatar")
      .Method<WithDefaults<&R::PlayAnimation, Empty{}>{}>("PlayAnimation");
}

void ExposeShowcase(lua_State* lua) {
  using engine::Component;
  using S = AvatarScene;
  // The manager reads posOffset once, when it places a new stage, so a script that sets it later
  // does not move the stage by that.
  Class<S, Component>(lua, "AvatarScene")
      .Properties<&S::avatarCamera, &S::cacheGameObject>()
      .Fields<&S::avatarPos, &S::enemyPos, &S::cloudEffect, &S::posOffset>()
      .Event<&S::onPressDown>("onPressDown")
      .Event<&S::onPressUp>("onPressUp")
      .Event<&S::onMove>("onMove")
      .Event<&S::onClick>("onClick")
      .Event<&S::onFocusChanged>("onFocusChanged")
      .Methods<&S::TranslateWorldPositionForUI, &S::Show, &S::Hide, &S::Dispose>();
  using M = AvatarSceneManager;
  // The defaults true, 0 and Empty repeat those in the declaration of OpenAvatarScene; a change
  // there has to be made here as well. ReturnToLast, OpeningOf, MoveBack and fingerChanges are not
  // bound, so the order of stages is changed from here just by opening, closing and disposing.
  Class<M, Component>(lua, "AvatarSceneManager")
      .Singleton()
      .Fields<&M::passThroughUI, &M::isDebug>()
      .Properties<&M::currentAvatarScene>()
      .Method<WithDefaults<&M::OpenAvatarScene, true, 0, Empty{}>{}>("OpenAvatarScene")
      .Methods<&M::CloseAvatarScene, &M::GetAvatarScene, &M::DisposeScene, &M::CloseAllAvatarScenes, &M::ClearAllScenes,
               &M::GetCurrentScenePath, &M::GetCurrentHit>();
  using A = SceneAvatar;
  Class<A, Component>(lua, "SceneAvatar")
      .Fields<&A::avatarScenePrefabPath, &A::bManager, &A::loadingTemplate, &A::loadingX, &A::loadingY,
              &A::autoSetLoadingPos, &A::avtarScale, &A::ShowTest, &A::avatarShowSound, &A::avatarSoundName,
              &A::customScale, &A::OnLoadAvatarSceneComplete, &A::loadingUI>()
      .Methods<&A::DisposeAvatarScene, &A::ShowAvatarScene, &A::HideAvatarScene, &A::CreateLoadingUI,
               &A::DestroyLoadingUI>();
  using T = MainInterface;
  // avatarSceneId is static, so a pair of lambdas stands in for the member pointer that the other
  // fields use.
  Class<T, S>(lua, "MainInterface")
      .Property<[] { return OrNil(T::avatarSceneId); }, [](const std::string& path) { T::avatarSceneId = path; }>(
          "avatarSceneId")
      .Fields<&T::m_MainScene, &T::m_WildScene, &T::m_MainCamera, &T::m_WildCamera>()
      .Methods<&T::StaticShow, &T::StaticHide, &T::StaticDestroy>();
  using P = RenderTextureAvatarSceneForPeakArena;
  Class<P, S>(lua, "Game.Common.RenderTextureAvatarSceneForPeakArena")
      .Fields<&P::btnAddList>()
      .Methods<&P::ShowAddBtnActive>();
  Class<PeakArenaAvatar, A>(lua, "Game.Common.PeakArenaAvatar")
      .Method<WithDefaults<&PeakArenaAvatar::ShowAvatars, true>{}>("ShowAvatars");
  using B = HeroSubScript;
  // CreateLoding is spelled as in the C++ class, and scripts have to call it by that spelling.
  Class<B, Game::Logic::Entity::IActorBadge>(lua, "Game.Common.HeroSubScript")
      .Method<WithDefaults<&B::CreateLoding, nullptr>{}>("CreateLoding")
      .Methods<&B::Init, &B::HideAllContents, &B::ShowLoading, &B::CheckHasLoading, &B::DestroyLoading>();
}

}  // namespace script
