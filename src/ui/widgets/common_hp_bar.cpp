/*
 * Splits one bar between health and shield, and keeps a pool of particle controllers for buffs.
 * UpdateValue scales the two shares and hands the health to SetValue, which also drives the glow.
 * Buff effects are cloned from a template, found again by name and switched off when they end, so
 * an inactive object marks a free entry in buffs_. Only OnDestroy destroys the clones.
 */
#include "ui/widgets/common_hp_bar.h"

#include "engine/scene/scene.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "engine/ui/ui_particle_widget.h"
#include "ui/effects/ui_particle_controller.h"
#include "ui/widgets/ui_tiled_sprite_adapter.h"

void CommonHpBar::UpdateValue(float hpValue, float shieldValue) {
  const float all = hpValue + shieldValue;
  // Health 0.9 with shield 0.3 makes 1.2, so they shrink to 0.75 and 0.25. The shield bar then
  // reaches 1 behind health at 0.75, and the glow stays off.
  if (all > 1) hpValue /= all, shieldValue /= all;
  SetValue(hpValue, true);
  if (m_ShieldBar) {
    shieldValue += hpValue;  // it lies behind the health
    m_ShieldBar->SetValue(shieldValue);
  }
  if (m_TweenHpBar) m_TweenHpBar->SetValue(std::max(hpValue, shieldValue));
}

void CommonHpBar::SetValue(float value, bool highlight) {
  if (m_Bar) m_Bar->SetValue(value);
  if (!m_ParticleController) return;
  if (value >= 1 && highlight) {
    m_ParticleController->Play();
  } else {
    m_ParticleController->Stop();
  }
}
void CommonHpBar::SetForegroundSpriteName(const std::string& spriteName) {
  if (m_Foreground) m_Foreground->SetSpriteName(spriteName);
}
void CommonHpBar::AdaptForegroundWidth(int multiple) {
  if (m_ForegroundAdapter) m_ForegroundAdapter->AdaptWidth(multiple);
}

// The result points into buffs_ and holds only until that vector changes.
CommonHpBar::Buff* CommonHpBar::Find(const std::string& effectName) {
  std::erase_if(buffs_, [](const Buff& buff) { return !buff.controller; });
  const auto found = std::ranges::find(buffs_, effectName, &Buff::effectName);
  return found == buffs_.end() ? nullptr : &*found;
}

void CommonHpBar::SetBuffPerformUIEffect(const std::string& effectName, EBuffOperateType operateType, int depth) {
  if (!m_buffPerformUIParticleController) return;
  if (operateType == EBuffOperateType::REMOVE) {
    const Buff* const buff = Find(effectName);
    if (!buff || !buff->controller->object().activeSelf()) return;
    const engine::Ptr<UIParticleController> controller = buff->controller;
    controller->Stop();
    controller->object().SetActive(false);
  } else if (operateType == EBuffOperateType::ADD) {
    UIParticleController* const controller = CreateParticleControllerForBuffUIEffect(effectName);
    if (!controller) return;
    if (auto* const widget = controller->object().Get<engine::UI::UIParticleWidget>()) widget->SetDepth(depth);
    controller->Play(effectName);
  }
}

void CommonHpBar::EndBuffEffects() {
  for (const Buff& buff : buffs_) {
    if (buff.controller) buff.controller->object().SetActive(false);
  }
}

UIParticleController* CommonHpBar::CreateParticleControllerForBuffUIEffect(const std::string& effectName) {
  if (!m_buffPerformUIParticleController) return nullptr;
  Buff* buff = Find(effectName);
  if (!buff) {
    // Find has just dropped the entries whose controller is gone, so none is tested for null here.
    const auto isFree = [](const Buff& each) { return !each.controller->object().activeSelf(); };
    const auto free = std::ranges::find_if(buffs_, isFree);
    if (free != buffs_.end()) buff = &*free;
  }
  if (!buff) {
    engine::SceneObject& original = m_buffPerformUIParticleController->object();
    engine::Transform* const parent = original.transform().parent();
    engine::SceneObject& made = engine::Scene::Clone(original, parent ? &parent->object() : nullptr);
    buff = &buffs_.emplace_back(Buff{effectName, made.Get<UIParticleController>()});
  }
  // A reused entry still carries the name of its former effect; without this line Find would miss
  // the new one.
  buff->effectName = effectName;
  UIParticleController* const controller = buff->controller.get();
  // Being active is what keeps the entry from being taken for another effect.
  controller->object().SetActive(true);
  return controller;
}

void CommonHpBar::OnDestroy() {
  // The member is emptied first, so the loop runs over a list that nothing else can reach.
  for (const Buff& buff : std::exchange(buffs_, {})) {
    if (buff.controller) buff.controller->object().Destroy();
  }
}
