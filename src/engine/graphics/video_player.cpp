#include "engine/graphics/video_player.h"

#include "engine/animation/animation.h"
#include "engine/scene/scene.h"

namespace engine {

void VideoPlayer::OnStart() {
  if (playOnAwake) Play();
}
void VideoPlayer::OnEnable() {
  if (started() && playOnAwake) Play();  // it was away
}

void VideoPlayer::Prepare() {
  if (film_ || !clip || !clip->film) return;
  StopRoutine(building_);
  building_ = StartRoutine(Build());
}

Routine VideoPlayer::Build() {
  co_await NextFrame();
  film_ = &Scene::Clone(*clip->film);
  eye_ = film_->GetBelow<Camera>(true);
  if (eye_ && targetCamera) eye_->SetEnabled(false);
  Move(playing_);
  prepareCompleted(*this);
}

void VideoPlayer::Play() {
  playing_ = true;
  film_ ? Move(true) : Prepare();
}
void VideoPlayer::Pause() {
  playing_ = false;
  Move(false);
}
void VideoPlayer::Stop() {
  playing_ = false;
  StopRoutine(building_);
  if (film_) film_->Destroy();
  film_ = nullptr;
}

void VideoPlayer::Move(bool moves) {
  if (!film_) return;
  for (ClipPlayer* const player : film_->GetAllBelow<ClipPlayer>(true)) player->SetEnabled(moves);
}

void VideoPlayer::OnLateUpdate() {
  if (!eye_ || !targetCamera) return;
  targetCamera->transform().SetPosition(eye_->transform().position());
  targetCamera->transform().SetRotation(eye_->transform().rotation());
  targetCamera->fieldOfView = eye_->fieldOfView;
}

}  // namespace engine
