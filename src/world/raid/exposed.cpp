/*
 * Binds the raid's parameter, chunk, stage and panel to Lua. The first three go by their full
 * namespace, the panel by its bare name, and these strings are what scripts depend on.
 */
#include "engine/animation/animation.h"
#include "script/host/binding.h"
#include "world/raid/unlimited_raid.h"

namespace script {

void ExposeRaids(lua_State* lua) {
  using namespace Game::Logic::UnlimitedRaid;
  // Lists no member here, unlike the stage below; the parameter names its three in its own Fields
  // function.
  Class<UnlimtedRaidParam>(lua, "Game.Logic.UnlimitedRaid.UnlimtedRaidParam").Fields();
  using C = UnlimitedRaidChunk;
  Class<C, engine::Component>(lua, "Game.Logic.UnlimitedRaid.UnlimitedRaidChunk")
      .Methods<&C::Init, &C::CreateHero, &C::PlayAnimation, &C::PlayVoiceAndSoundEffect, &C::StopVoiceAndSoundEffect,
               &C::SetHeroActive, &C::SetAddLoadedCallBack, &C::Dispose>();
  using S = UnlimitedRaidAvatarScene;
  // OnFinish is bound too, so a script can make the figure step forward without a flight.
  Class<S, AvatarScene>(lua, "Game.Logic.UnlimitedRaid.UnlimitedRaidAvatarScene")
      .Methods<&S::SetAddLoadedCallBack, &S::RefreshChunks, &S::GoNextChunk, &S::OnFinish, &S::OnStart,
               &S::StopVoiceAndSoundEffect>()
      .Fields<&S::time, &S::Chunks, &S::camAnimation, &S::camAnimationName, &S::cameraTransform,
              &S::animationEventCallback>();
  using U = UnlimitedSceneAvatar;
  Class<U, HeroCommonAvatar>(lua, "UnlimitedSceneAvatar")
      .Methods<&U::RefreshChunks, &U::CheckChunkIsInPack, &U::GoNextChunk, &U::StopVoiceAndSoundEffect>();
}

}  // namespace script
