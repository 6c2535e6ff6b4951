#pragma once

#include <vector>

#include "engine/ui/custom_depth_mgr.h"
#include "engine/ui/widget.h"

namespace engine {
class ParticleSystem;
class Renderer;
}  // namespace engine
namespace engine::UI {

class Root;

/// Shows the renderers below it, such as particles, between the widgets of its panel, and clips them with it. Their
/// shaders hide what lies outside of "_Area": least and largest x and y in the world, relative to the root.
class UIParticleWidget final : public Widget, public IUICustomDepth {
 public:
  bool m_AjustScale = false;  // smaller on screens narrower than the design
  bool m_ClipInSelf = false;  // its own rectangle clips as well

  /// Looks for renderers anew, such as after an effect was loaded.
  void InitParticleSystem();
  void Clear();
  const std::vector<Ptr<Renderer>>& renderers() const { return renders_; }

  int GetDepth() override { return depth(); }
  void UpdataRenderQueue() override;

  /// Returns the area of a panel and all those that it is attached to.
  static Vector4 GetClipAreaOfPanelInHierachy(const Panel& panel, const Root* root);
  static Vector4 GetClipAreaOfPanel(const Panel& panel, const Root* root);
  /// Turns a rectangle in the space of a transform, in units, into what the shaders take.
  static Vector4 Dimention2Screen(const Transform& transform, const Root* root, Vector4 sides);

  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
  void MarkAsChanged() override;
  Material* material() const override;

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("m_AjustScale", self.m_AjustScale);
    field("m_ClipInSelf", self.m_ClipInSelf);
  }

 private:
  void Collect();
  void Register();
  void Clip();

  std::vector<Ptr<ParticleSystem>> particles_;
  std::vector<Ptr<Renderer>> renders_;
  float lastScale_ = 1;
  bool markParticleChange_ = false, started_ = false;
};

/// The render queue for something of that depth that has no draw call of its own.
int FindRenderQueue(const Panel& panel, int depth);

}  // namespace engine::UI
