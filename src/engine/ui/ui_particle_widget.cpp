/*
 * Places renderers that are not widgets between the draw calls of a panel and hands their shaders
 * a clip area. Collect gathers them, Register enters the widget in the panel's customDepth, and
 * each update rescales when needed and writes the area again. That area starts as one rectangle
 * for each linked panel, which Dimention2Screen turns into shader units before they are
 * intersected.
 */
#include "engine/ui/ui_particle_widget.h"

#include <limits>

#include "engine/device/screen.h"
#include "engine/graphics/particle_system.h"
#include "engine/ui/draw_call.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"

namespace engine::UI {
namespace {

// Without overlap the least value exceeds the largest, as 0 to 1 and 2 to 3 give 2 to 1, and no
// point fits between them.
Vector4 Intersect(Vector4 a, Vector4 b) {
  return {std::max(a.x, b.x), std::max(a.y, b.y), std::min(a.z, b.z), std::min(a.w, b.w)};
}
float ScreenAspect() {
  return static_cast<float>(Screen::width) / static_cast<float>(std::max(Screen::height, 1));
}

}  // namespace

// Relies on draw calls in order of rising depth. With depths 0 to 5 in queue 3000 and 10 to 15 in
// 3002, depth 7 passes the first, stops at the second and gets 3001. A depth before all calls gets
// one less than the starting queue.
int FindRenderQueue(const Panel& panel, int depth) {
  int queue = panel.startingRenderQueue(), offset = -1;
  for (const DrawCall* call : panel.drawCalls()) {
    if (depth < call->depthStart()) break;
    if (call->depthEnd() < depth) offset = 1;
    queue = call->renderQueue();
  }
  return queue + offset;
}

void UIParticleWidget::Collect() {
  particles_.clear();
  renders_.clear();
  // What lies below another such widget is that one's, but what lies deeper again is not.
  for (Renderer* renderer : object().GetAllBelow<Renderer>(true)) {
    if (dynamic_cast<DrawCall*>(renderer)) continue;
    const auto* const other = renderer->object().Get<UIParticleWidget>();
    if (other && other != this) continue;
    // Get yields one renderer for an object, so a second one on the same object is left out.
    if (renderer != renderer->object().Get<Renderer>()) continue;
    renders_.emplace_back(renderer);
    if (auto* const particles = renderer->object().Get<ParticleSystem>()) particles_.emplace_back(particles);
  }
  lastScale_ = 1;
  // The mark makes the next update apply the scale even if it equals lastScale_.
  MarkAsChanged();
}
void UIParticleWidget::InitParticleSystem() {
  RemoveFromPanel();
  Collect();
}
void UIParticleWidget::Clear() {
  RemoveFromPanel();
  particles_.clear();
  renders_.clear();
}

void UIParticleWidget::OnCreate() {
  Collect();
}
void UIParticleWidget::OnStart() {
  started_ = true;
  Register();
}
void UIParticleWidget::OnEnable() {
  Widget::OnEnable();
  if (started_) Register();
}
void UIParticleWidget::OnDisable() {
  if (panel()) panel()->customDepth.RemoveDepth(*this);
  Widget::OnDisable();
}
void UIParticleWidget::Register() {
  if (panel() && !panel()->customDepth.IsCustomWidget(*this)) panel()->customDepth.RegisterDepth(*this, *this);
}

void UIParticleWidget::MarkAsChanged() {
  markParticleChange_ = true;
  Widget::MarkAsChanged();
}
Material* UIParticleWidget::material() const {
  for (const Ptr<Renderer>& renderer : renders_) {
    if (Material* const material = renderer ? renderer->material() : nullptr) return material;
  }
  return nullptr;
}

void UIParticleWidget::UpdataRenderQueue() {
  if (renders_.empty() || !panel()) return;
  const int queue = drawCall() ? drawCall()->renderQueue() : FindRenderQueue(*panel(), depth());
  // Destroyed renderers go first, so the loop need not check for them.
  std::erase_if(renders_, [](const Ptr<Renderer>& renderer) { return !renderer; });
  for (const Ptr<Renderer>& renderer : renders_) {
    if (Material* const material = renderer->material()) material->queue = queue;
  }
}

void UIParticleWidget::OnUpdate() {
  Register();  // the panel may be another one
  const Root* const root = Root::current();
  // Without a root the design is 0 and the scale stays 1. A design of 1280 by 720 on a 4:3 screen
  // gives 1.333 / 1.778 = 0.75.
  const float design = root ? static_cast<float>(root->manualWidth) / static_cast<float>(root->manualHeight) : 0;
  const float scale = design > ScreenAspect() ? ScreenAspect() / design : 1;
  if (scale != lastScale_ || markParticleChange_) {
    if (m_AjustScale) transform().localScale = kOne * scale;
    lastScale_ = scale;
  }
  // The area depends on positions, so it is written at each update and not only after a mark.
  Clip();
  markParticleChange_ = false;
}

void UIParticleWidget::Clip() {
  if (particles_.empty() || !panel()) return;
  const Root* const root = Root::current();
  Vector4 area = GetClipAreaOfPanelInHierachy(*panel(), root);
  if (m_ClipInSelf) area = Intersect(area, Dimention2Screen(transform(), root, drawnSides()));
  std::erase_if(renders_, [](const Ptr<Renderer>& renderer) { return !renderer; });
  for (const Ptr<Renderer>& renderer : renders_) {
    Material* const material = renderer->material();
    if (material && material->HasProperty("_Area")) material->Set("_Area", area);
  }
}

Vector4 UIParticleWidget::Dimention2Screen(const Transform& transform, const Root* root, Vector4 sides) {
  const Vector3 at = transform.position() - (root ? root->transform().position() : Vector3());
  const auto width = static_cast<float>(root ? root->manualWidth : 1280);
  const auto height = static_cast<float>(root ? root->manualHeight : 720);
  // Half the visible height in design units. For 1280 by 720 it is 360 at 16:9, but 1280 / 1.333 /
  // 2 = 480 at 4:3, where the width decides; a side at 240 then lies 0.5 from the centre.
  const float half = (ScreenAspect() >= width / height ? height : width / ScreenAspect()) / 2;
  return {at.x + sides.x / half, at.y + sides.y / half, at.x + sides.z / half, at.y + sides.w / half};
}
Vector4 UIParticleWidget::GetClipAreaOfPanel(const Panel& panel, const Root* root) {
  constexpr float kInfinite = std::numeric_limits<float>::infinity();
  // An endless area changes nothing when it is intersected with others.
  if (panel.clipping != Panel::Clipping::Soft) return {-kInfinite, -kInfinite, kInfinite, kInfinite};
  return Dimention2Screen(panel.transform(), root, panel.sides());
}
Vector4 UIParticleWidget::GetClipAreaOfPanelInHierachy(const Panel& panel, const Root* root) {
  Vector4 area = GetClipAreaOfPanel(panel, root);
  const Panel* at = &panel;
  for (int links = 0; links < 32 && at->targetPanel && at->targetPanel.get() != at; ++links) {  // they may be a circle
    at = at->targetPanel.get();
    area = Intersect(area, GetClipAreaOfPanel(*at, root));
  }
  return area;
}

}  // namespace engine::UI
