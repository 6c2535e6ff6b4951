/*
 * Fits particle effects into the interface: UIParticleBase scales them to the screen's shape,
 * gives their materials a render queue among the widgets and writes the clip range. The classes
 * derived from it choose in OnCreate which systems and renderers are theirs and hand them to Use,
 * without which the updates have nothing to work on. UIParticleSystemClipper stands apart: it
 * keeps no list and looks for its renderers anew at each clip.
 */
#include "engine/ui/ui_particle_adapter_resolution.h"

#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/particle_system.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/ui_particle_widget.h"

namespace engine::UI {

// Keeps the starting size, lifetime and delay, so that a new scale is applied to these and not to
// values scaled before.
void UIParticleBase::Use(std::vector<ParticleSystem*> systems, std::vector<Renderer*> renderers) {
  particles_.clear();
  for (ParticleSystem* system : systems) {
    particles_.push_back({system, system->startSize, system->startLifetime, system->startDelay});
  }
  renders_.assign(renderers.begin(), renderers.end());
}

void UIParticleBase::OnUpdate() {
  const float aspect = static_cast<float>(Screen::width) / static_cast<float>(std::max(Screen::height, 1));
  // A 4:3 screen gives 1.333 / 1.778 = 0.75; screens wider than 16:9 stay at 1.
  const float scale = std::min(aspect / (16.0f / 9), 1.0f);
  // With the flag tested first, it is cleared even when the scale has changed as well.
  if (std::exchange(changed_, false) || scale != oldScale_) {
    for (const ParticleInfo& info : particles_) {
      if (!info.system) continue;
      info.system->startSize = scale * info.startSize;
      info.system->startLifetime = scale * info.startLife;
      // The delay shrinks by what the lifetime loses: delay 1, lifetime 2 and scale 0.75 give 1 +
      // 1.5 - 2 = 0.5.
      info.system->startDelay = info.startDelay + scale * info.startLife - info.startLife;
      info.system->Stop(true);
      info.system->Play();
    }
    oldScale_ = scale;
    clipped_ = false;
  }
  if (!panel()) return;
  const int queue = isFixedDepth_ ? fixedDepth_ : FindRenderQueue(*panel(), depth());
  for (const Ptr<Renderer>& renderer : renders_) {
    if (Material* const material = renderer ? renderer->material() : nullptr) material->queue = queue;
  }
  // The range is written once, and again only after a change or an enable has reset clipped_.
  if (isClip_ && !std::exchange(clipped_, true)) SetClip();
}

// Needs a panel, which OnUpdate has checked. Without a camera or a parent of the panel, the
// corners found last are used again. They are divided by half the screen's size in interface
// units: with 1280 of them across, a left edge at -320 becomes -0.5.
Vector4 UIParticleBase::GetClipRange() {
  if (panel()->clipping != Panel::Clipping::Soft) return {-9999, 9999, 9999, -9999};
  const Camera* const camera = panel()->camera();
  if (camera && panel()->transform().parent()) {
    const auto corners = panel()->worldCorners();
    const auto seen = [&](Vector3 corner) { return camera->transform().ToLocal({corner.x, corner.y, 0}); };
    leftTop_ = seen(corners[1]);
    rightBottom_ = seen(corners[3]);
  }
  const float x = Root::pixelScale() * static_cast<float>(Screen::width) * 0.5f;
  const float y = Root::pixelScale() * static_cast<float>(Screen::height) * 0.5f;
  return {leftTop_.x / x, leftTop_.y / y, rightBottom_.x / x, rightBottom_.y / y};
}
void UIParticleBase::SetClip() {
  const Vector4 range = GetClipRange();
  for (const Ptr<Renderer>& renderer : renders_) {
    if (Material* const material = renderer ? renderer->material() : nullptr) material->Set("_MyClip", range);
  }
}

void UIParticleSystem::OnCreate() {
  std::vector<Renderer*> renderers;
  std::vector<ParticleSystem*> systems = object().GetAllBelow<ParticleSystem>(true);
  std::erase_if(systems, [&](const ParticleSystem* system) { return &system->object() == &object(); });
  for (TrailRenderer* trail : object().GetAllBelow<TrailRenderer>(true)) {
    if (&trail->object() != &object()) renderers.push_back(trail);
  }
  for (ParticleSystem* system : systems) {
    if (Renderer* const renderer = system->object().Get<Renderer>()) renderers.push_back(renderer);
  }
  Use(std::move(systems), std::move(renderers));
}

void UIParticleAdapterResolution::OnCreate() {
  // Only the component's own object is asked for another adapter, so what lies deeper below that
  // one is still taken.
  const auto takes = [&](const Component& component) {
    const auto* const other = component.object().Get<UIParticleAdapterResolution>();
    Renderer* const renderer = component.object().Get<Renderer>();
    return (!other || other == this) && renderer && renderer->material();
  };
  std::vector<Renderer*> renderers;
  std::vector<ParticleSystem*> systems;
  for (TrailRenderer* trail : object().GetAllBelow<TrailRenderer>(true)) {
    if (takes(*trail)) renderers.push_back(trail);
  }
  for (ParticleSystem* system : object().GetAllBelow<ParticleSystem>(true)) {
    if (!takes(*system)) continue;
    systems.push_back(system);
    renderers.push_back(system->object().Get<Renderer>());
  }
  Use(std::move(systems), std::move(renderers));
}

void UIParticleSystemClipper::OnCreate() {
  panel_ = object().Get<Panel>();
  // Creation needs both a panel on the same object and soft clipping on it.
  if (!panel_) throw std::invalid_argument("Cann't find the right UIPanel");
  if (panel_->clipping != Panel::Clipping::Soft) throw std::logic_error("Don't need to clip");
}
void UIParticleSystemClipper::OnUpdate() {
  if (!panel_) return;
  const Vector3 now = panel_->transform().position();
  // The limit is compared with a squared distance, so moves of less than about 0.00001 units are
  // ignored.
  if ((now - position_).SquaredLength() < 9.9999994e-11f) return;
  position_ = now;
  Clip();
}
Vector4 UIParticleSystemClipper::GetClipArea() const {
  return UIParticleWidget::GetClipAreaOfPanelInHierachy(*panel_, Root::current());
}
void UIParticleSystemClipper::Clip() {
  const Vector4 area = GetClipArea();
  for (ParticleSystem* system : object().GetAllBelow<ParticleSystem>(false)) {
    const Renderer* const renderer = system->object().Get<Renderer>();
    if (renderer && !renderer->sharedMaterials().empty() && renderer->sharedMaterials()[0]) {
      renderer->sharedMaterials()[0]->Set("_Area", area);
    }
  }
  for (TrailRenderer* trail : object().GetAllBelow<TrailRenderer>(false)) {
    if (trail->material()) trail->material()->Set("_Area", area);
  }
}

}  // namespace engine::UI
