/*
 * Fades the model's renderers by writing alpha into their material colour. Enter notes the state
 * and the time, OnUpdate derives alpha from the time passed, and Show applies it to parts gathered
 * on first use.
 */
#include "entity/view/wing_fade.h"

#include "common/settings/global_define.h"
#include "engine/clock.h"

void WingFade::OnCreate() {
  if (!fightObject) fightObject = object().Get<FightObjectBehaviour>();
}

void WingFade::Enter(FadeState state) {
  // Asking again for the running fade does not restart its clock.
  if (fadeState_ == state) return;
  fadeState_ = state;
  enterStateTime_ = engine::Clock::time();
}

void WingFade::OnUpdate() {
  if (fadeState_ == FadeState::None) return;
  const bool isIn = fadeState_ == FadeState::In;
  const float time = engine::Clock::time() - enterStateTime_;
  if (time < (isIn ? fadeInDelay : fadeOutDelay)) return;
  const float duration = isIn ? fadeInDuration : fadeOutDuration;
  // The delay is not subtracted: with a delay of 1 and a duration of 4, fading in starts at 0.25.
  // The 2 gives alpha 2 or -1, past either end.
  const float share = duration > 0 ? time / duration : 2;  // without a duration it is over
  alpha_ = isIn ? share : 1 - share;
  Show();
  if (alpha_ > 1 || alpha_ < 0) fadeState_ = FadeState::None;
}

void WingFade::Show() {
  if (parts_.empty() && fightObject) {
    for (const RenderNode& node : fightObject->renderNodeArray) {
      if (node.nodeRenderer) parts_.push_back(node.nodeRenderer);
    }
  }
  const engine::ShaderName colorName(Game::Common::GlobalDefine::COLOR_SHADER);
  for (const auto& part : parts_) {
    engine::Material* const material = part ? part->material() : nullptr;
    if (!material) continue;
    auto color = material->Get<engine::Vector4>(colorName);
    color.w = alpha_;
    material->Set(colorName, color);
    // Fully faded parts are switched off, and come back once alpha rises above zero.
    part->object().SetActive(alpha_ > 0);
  }
}
