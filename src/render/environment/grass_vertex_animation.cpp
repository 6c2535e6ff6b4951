/*
 * Something that enters the trigger starts Bend, a routine that goes on frame by frame: from the
 * resting values that OnStart read to random ones and back. It changes the renderer's own
 * material, so other grass with the shared one is not bent along.
 */
#include "render/environment/grass_vertex_animation.h"

#include "engine/random.h"

using engine::Lerp;
using engine::Random;
using engine::Vector4;

void GrassVertexAnimation::OnStart() {
  render_ = object().Get<engine::Renderer>();
  sharedmaterial_ = render_ ? render_->sharedMaterial() : nullptr;
  if (!sharedmaterial_) return;
  if (renderq != 0) sharedmaterial_->queue = sharedmaterial_->drawnAt() + renderq;
  sharestr_ = sharedmaterial_->Get<Vector4>("_Wight").x;
  sharespeed_ = sharedmaterial_->Get<Vector4>("_Speed").x;
}

void GrassVertexAnimation::OnContact(const engine::Contact& contact) {
  if (!contact.trigger || contact.phase != engine::Contact::Phase::Enter || !sharedmaterial_) return;
  str_ = Random::Range(minstrength, maxstrength);
  movespeed_ = Random::Range(minspeed, maxspeed);
  timer_ = 0;
  StartRoutine(Bend());
}

engine::Routine GrassVertexAnimation::Bend() {
  const auto set = [this](const char* name, float value) {
    if (engine::Material* const own = render_->material()) own->Set(name, value);
  };
  const auto tick = [this](float length) {
    timer_ += engine::Clock::delta();
    return timer_ / length;
  };
  set("_Speed", movespeed_);
  while (timer_ < starttime) {
    set("_Wight", Lerp(sharestr_, str_, tick(starttime)));
    co_await engine::NextFrame();
  }
  timer_ = 0;
  while (timer_ < endtime) {
    // Kept, since tick also moves the timer: a second call would count the frame twice.
    const float risen = tick(endtime);
    set("_Wight", Lerp(str_, sharestr_, risen));
    set("_Speed", Lerp(movespeed_, sharespeed_, risen));
    co_await engine::NextFrame();
  }
  // Back to the shared material, which still has the resting values.
  render_->SetSharedMaterial(sharedmaterial_.get());
}
