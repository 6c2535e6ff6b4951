/*
 * Runs two light effects around a rectangle by chained tweens, or around a circle by turning them
 * in OnUpdate. Play creates the effects if the first is absent and sets both off; in a rectangle,
 * the end of one tween starts the next side through Run. CheckProgress watches for lights that
 * stand still and calls Play again. UnLoad lets both go, after which OnUpdate creates them anew.
 * UIResidentParticle is separate and just hangs one effect below its object.
 */
#include "ui/effects/ui_fluxay_particle_controller.h"

#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/ui/tweens.h"
#include "render/effects/particle_manager.h"
#include "ui/effects/ui_effect.h"

using namespace Game::Common;
using engine::Vector3;

std::string UIFluxayParticleController::EffectName() const {
  return m_EffectName.empty() ? "" : core::FormatText(GlobalDefine::UI_PARTICLE_PATH, {m_EffectName});
}

Vector3 UIFluxayParticleController::Begin(std::size_t light) const {
  const bool inRect = m_PlayMode == EPlayMode::Rect;
  const Vector3 upperLeft{inRect ? -m_rectWidth / 2 : 0, inRect ? m_rectHeight / 2 : m_circleRadius, 0};
  // The second light starts opposite the first: a rectangle of 4 by 2 gives (-2, 1) and (2, -1)
  // around the centre.
  return centerPos + (light == 0 ? upperLeft : -upperLeft);
}
Vector3 UIFluxayParticleController::Next(std::size_t light) {
  if (m_PlayMode == EPlayMode::Circle) return centerPos;
  constexpr float kCorners[][2] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}};  // clockwise from the upper left
  int& corner = lights_[light].corner;
  // Corners count from 1 to 4, and the second light is two corners ahead. At corner 1 the first
  // light gets index 0, the upper left, and the second gets index 2, the lower right.
  const auto& at = kCorners[(static_cast<std::size_t>(corner) - 1 + 2 * light) % 4];
  // Steps 1, 2, 3, 4 and back to 1.
  corner = corner % 4 + 1;
  return centerPos + Vector3{at[0] * m_rectWidth / 2, at[1] * m_rectHeight / 2, 0};
}
float UIFluxayParticleController::Duration() const {
  if (m_rectSpeed <= 0) return 0;
  // Run asks after Next has moved the corner on, so an odd corner means a horizontal side. Play
  // runs the first light before the second, which can share the result because opposite sides are
  // equally long. With width 4, height 2 and speed 0.5, the sides take 8 and 4 seconds.
  return (lights_[0].corner % 2 == 1 ? m_rectWidth : m_rectHeight) / m_rectSpeed;
}

void UIFluxayParticleController::Create() {
  const std::string path = EffectName();
  if (path.empty()) return;
  for (std::size_t i = 0; i < lights_.size(); ++i) {
    Light& light = lights_[i];
    light.effect = ParticleManager::GetInstance().GetParticleInstance(path, EParticleType::UI, LayerDefine::UILayer);
    if (!light.effect) continue;
    // Stays inactive until the loaded callback below has set its layers and the particle widget.
    light.effect->object().SetActive(false);
    Game::UI::HangBelow(*light.effect, transform(), Begin(i), LayerDefine::UILayer);
    light.effect->SetDuration(9999999);
    // The end of either effect drops both lights, so they are created again together and stay in
    // step.
    light.effect->OnParticleEnd.Add(
        engine::Event<ParticleInstance&>::Handler::While(this, [this](ParticleInstance&) { UnLoad(false); }));
    light.effect->AddLoadedCallBack(
        engine::Event<ParticleInstance&>::Handler::While(this, [this](ParticleInstance& effect) {
          effect.object().SetLayerOfAll(LayerDefine::UILayer);
          Game::UI::ShowBetweenWidgets(object());
          effect.object().SetActive(true);
        }));
  }
}

void UIFluxayParticleController::Play() {
  if (!lights_[0].effect) Create();
  if (m_PlayMode == EPlayMode::Rect) timer_ = Duration();
  for (std::size_t i = 0; i < lights_.size(); ++i) {
    if (!lights_[i].effect) continue;
    if (m_PlayMode == EPlayMode::Rect) {
      Run(i, Begin(i));
    } else {
      lights_[i].effect->cacheTransform().localPosition = Begin(i);
    }
  }
}

void UIFluxayParticleController::Run(std::size_t index, Vector3 from) {
  Light& light = lights_[index];
  if (!light.effect) return;
  // Moves the corner on, so it must come before Duration() is asked.
  light.cached = Next(index);
  auto& tween = engine::UI::Tweener::Begin<engine::UI::TweenPosition>(light.effect->object(), Duration());
  tween.from = from;
  tween.to = light.cached;
  // A restart from Play can come while an older handler still waits. Without this, a reused tween
  // would run two chains, and the corner would move on twice per side.
  tween.ClearOnFinished();
  tween.AddOnFinishedOnce(engine::Event<>::Handler::While(this, [this, index] { Run(index, lights_[index].cached); }));
  tween.ResetToBeginning();
}

void UIFluxayParticleController::OnCreate() {
  Play();
  for (Light& light : lights_) {
    if (light.effect) light.seen = light.effect->cacheTransform().localPosition;
  }
}

void UIFluxayParticleController::OnUpdate() {
  if (!lights_[0].effect) return Play();
  if (m_PlayMode == EPlayMode::Rect) return CheckProgress();
  const engine::Quaternion turn = engine::Quaternion::AngleAxis(m_angleSpeed, engine::kForward);
  for (Light& light : lights_) {
    if (!light.effect) continue;
    Vector3& at = light.effect->cacheTransform().localPosition;
    // Turns the offset from the centre and not the position itself, so the distance to the centre
    // stays the same.
    at = centerPos + turn * (at - centerPos);
  }
}

/// A light that has not moved since the last corner starts both anew.
void UIFluxayParticleController::CheckProgress() {
  timer_ -= engine::Clock::delta();
  if (timer_ > 0) return;
  timer_ = Duration();
  bool stalled = false;
  for (Light& light : lights_) {
    if (!light.effect) continue;
    const Vector3 at = light.effect->cacheTransform().localPosition;
    // The exchange stores the new place while comparing it with the old one. `|=` doesn't
    // short-circuit, so the second light's place is stored even when the first has stalled. The
    // limit is squared, about 0.03 units.
    stalled |= (at - std::exchange(light.seen, at)).SquaredLength() < 0.001f;
  }
  if (stalled) Play();
}

void UIFluxayParticleController::UnLoad(bool isCache) {
  for (Light& light : lights_) {
    // The slot is emptied before the effect is let go, so a nested call finds nothing to release
    // twice.
    const engine::Ptr<ParticleInstance> effect = std::exchange(light.effect, nullptr);
    if (!effect) continue;
    effect->ClearCallback();
    if (isCache) ParticleManager::GetInstance().AddToCache(effect.get());
  }
}

// Uses the name as the whole path, unlike the controller above, and keeps no pointer to the
// effect.
void UIResidentParticle::OnStart() {
  if (m_effectName.empty()) return;
  ParticleInstance* const effect =
      ParticleManager::GetInstance().GetParticleInstance(m_effectName, EParticleType::UI, LayerDefine::UILayer);
  if (!effect) return;
  Game::UI::HangBelow(*effect, transform(), {}, LayerDefine::UILayer);
  effect->AddLoadedCallBack(engine::Event<ParticleInstance&>::Handler::While(
      this, [this](ParticleInstance&) { Game::UI::ShowBetweenWidgets(object()); }));
}
