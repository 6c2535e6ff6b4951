/*
 * Shows one raid figure at a time: the panel passes a parameter to its stage, which clears the
 * chunks, picks the one at roadId and has it create the figure. The figure stands until OnFinish
 * makes it play its stored animation and sounds. RefreshChunks calls OnFinish at once, or with
 * goNext leaves it to the animation event receiver. The loaded callback goes from panel to stage
 * to chunk and must be set before Init, which passes a copy to the new figure.
 */
#include "world/raid/unlimited_raid.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/animation/animation.h"
#include "render/post/dof_controller.h"
#include "render/sound/sound_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

namespace Game::Logic::UnlimitedRaid {

using Common::Sound::SoundManager;
using Config::ConfModel;
using Entity::ActorInstance;

namespace {

constexpr const char* kStand = "stand";

script::Row<ConfModel> FindModel(const ActorInstance& actor) {
  return script::FindRow<ConfModel>(actor.templateId());
}

}  // namespace

// --- A piece of the road ---------------------------------------------------------------------------------------------

void UnlimitedRaidChunk::Init(int heroTemplateId, const std::string& animationName) {
  // Stored before the figure is made; PlayAnimation reads it later, when called with an empty
  // name.
  animation_ = animationName;
  CreateHero(heroTemplateId);
}
void UnlimitedRaidChunk::CreateHero(int heroTemplateId) {
  // Comes before the checks, so the old figure and its sounds go even when the id is 0 or there is
  // no spawn point.
  Dispose();
  if (heroTemplateId <= 0 || !m_EnemeySpawnPoint || !Common::IActorManager::current) return;
  const auto made = Common::IActorManager::current->CreateActorInstance(heroTemplateId, {},
                                                                        Common::LayerDefine::AvatarLayer, true, false);
  actor_ = dynamic_cast<ActorInstance*>(made.get());
  if (!actor_) return;
  actor_->transform().SetPosition(m_EnemeySpawnPoint->position());
  actor_->transform().SetRotation(m_EnemeySpawnPoint->rotation());
  PlayAnimation(kStand);
  // The delegate is copied, so setting another one later does not change what this figure calls.
  actor_->AddLoadedCallBack([onLoaded = onLoaded_](ActorInstance&) { onLoaded(); });
}

void UnlimitedRaidChunk::PlayAnimation(const std::string& animationName) {
  if (!actor_) return;
  if (!animationName.empty()) return actor_->PlayAnimation(kStand);
  // Runs at the end of the animation, so the figure is tested again in case it has gone. An
  // animation that did not finish brings back no stand. The model row's own stand name wins; a
  // missing row or an empty name falls back to kStand.
  const auto stand = [actor = actor_](const std::string&, const std::string&, bool isFinished) {
    if (!actor || !isFinished) return;
    const auto row = FindModel(*actor);
    actor->PlayAnimation(row && !row->stand().empty() ? row->stand() : kStand);
  };
  actor_->PlayAnimation({.name = animation_, .onEnd = Entity::OnAnimationEnd(stand)}, {});
}

void UnlimitedRaidChunk::PlayVoiceAndSoundEffect() {
  // Must come first: sounds_ is the only record of what was begun, and it is refilled below. It
  // also leaves the list empty for the early return.
  StopVoiceAndSoundEffect();
  const auto row = actor_ ? FindModel(*actor_) : nullptr;
  auto& sounds = SoundManager::GetInstance();
  const auto voices = row ? sounds.GetHeroVoices(row) : std::nullopt;
  if (!voices || voices->empty()) return;
  // The noise depends on the voice: if the first voice is empty, show_sound is not played either.
  // Voice "a" with show_sound "b" gives {a, b}, begun in that order.
  if (const std::string& voice = voices->front(); !voice.empty()) {
    sounds_ = {voice};
    if (!row->show_sound().empty()) sounds_.push_back(row->show_sound());
  }
  for (const std::string& sound : sounds_) sounds.PlaySound(sound);
}

void UnlimitedRaidChunk::StopVoiceAndSoundEffect() {
  // The exchange empties the list before the loop, so a second call finds nothing to stop.
  for (const std::string& sound : std::exchange(sounds_, {})) {
    if (auto* const sounds = SoundManager::Find()) sounds->StopSound(sound);
  }
}

void UnlimitedRaidChunk::SetHeroActive(bool value) {
  if (m_EnemeySpawnPoint) m_EnemeySpawnPoint->object().SetActive(value);
}

void UnlimitedRaidChunk::Dispose() {
  StopVoiceAndSoundEffect();
  // actor_ is already null when the manager removes the figure, so actor() does not return it
  // during the removal.
  Common::IActorManager::Remove(std::exchange(actor_, nullptr));
}

// --- The stage -------------------------------------------------------------------------------------------------------

void UnlimitedRaidAvatarScene::OnCreate() {
  AvatarScene::OnCreate();
  // Makes the stage the receiver of the animation's events, through which OnFinish can follow a
  // flight.
  if (animationEventCallback) animationEventCallback->eventReceiver = this;
  // Read before a flight has moved the eye, because RefreshChunks puts it back to this place.
  if (cameraTransform) cameraPlace_ = cameraTransform->localPosition;
}

void UnlimitedRaidAvatarScene::RefreshChunks(const UnlimtedRaidParam& currentParam, bool goNext) {
  if (camAnimation && camAnimation->isPlaying()) {  // the player has left in the middle of a flight
    camAnimation->Rewind();
    camAnimation->Evaluate(0);
    camAnimation->Stop();
  }
  if (cameraTransform) cameraTransform->localPosition = cameraPlace_;
  // Walks a copy, so that a change to Chunks during a removal cannot upset the loop. All chunks
  // are cleared, whichever was current.
  for (const auto& chunk : std::vector(Chunks)) {
    if (chunk) chunk->Dispose();
  }
  // With three chunks, roadId 0 to 2 is known, while -1 or 3 leaves current_ null. By then the old
  // figures are gone, so the stage stays empty and OnFinish does nothing.
  const bool isKnown = currentParam.roadId >= 0 && currentParam.roadId < static_cast<int>(Chunks.size());
  current_ = isKnown ? Chunks[static_cast<std::size_t>(currentParam.roadId)] : nullptr;
  if (!current_) return Common::GameDebugLog::LogError("the road has no piece " + std::to_string(currentParam.roadId));
  current_->SetAddLoadedCallBack(onLoaded_);
  current_->Init(currentParam.heroId, currentParam.animationName);
  if (!goNext) OnFinish();
}

void UnlimitedRaidAvatarScene::GoNextChunk() {
  if (camAnimation) camAnimation->Play(camAnimationName);
  // The lens is optional: only an Animation on the same object as the DOFController is played, and
  // the camera flies without it.
  const auto* const lens = object().GetBelow<DOFController>(true);
  if (engine::Animation* const focus = lens ? lens->object().Get<engine::Animation>() : nullptr) focus->Play();
}

void UnlimitedRaidAvatarScene::OnFinish() {
  if (!current_) return;
  current_->PlayAnimation("");
  current_->PlayVoiceAndSoundEffect();
}

void UnlimitedRaidAvatarScene::StopVoiceAndSoundEffect() {
  for (const auto& chunk : Chunks) {
    if (chunk) chunk->StopVoiceAndSoundEffect();
  }
}

}  // namespace Game::Logic::UnlimitedRaid

// --- The panel -------------------------------------------------------------------------------------------------------

using Game::Logic::UnlimitedRaid::UnlimitedRaidAvatarScene;

bool UnlimitedSceneAvatar::CheckChunkIsInPack(const Param& currentParam) {
  return Game::Common::DownUtils::CheckModelIsInPackById(currentParam.heroId);
}

void UnlimitedSceneAvatar::RefreshChunks(const Param& currentParam, bool goNext) {
  auto* const scene = avatarScene<UnlimitedRaidAvatarScene>();
  if (!scene) return;
  const bool isThere = CheckChunkIsInPack(currentParam);
  if (!isThere) {
    CreateLoadingUI();
    // Set before the stage refreshes, or this figure would miss it. For a model in the pack no
    // callback is set, and the stage keeps the one it had.
    scene->SetAddLoadedCallBack(engine::Delegate<>::While(this, [this] { ShowLoading(false); }));
  }
  // Hides the sign at once for a model in the pack; otherwise it stays up until the callback.
  ShowLoading(!isThere);
  scene->RefreshChunks(currentParam, goNext);
}

void UnlimitedSceneAvatar::GoNextChunk() {
  if (auto* const scene = avatarScene<UnlimitedRaidAvatarScene>()) scene->GoNextChunk();
}
void UnlimitedSceneAvatar::StopVoiceAndSoundEffect() {
  if (auto* const scene = avatarScene<UnlimitedRaidAvatarScene>()) scene->StopVoiceAndSoundEffect();
}
