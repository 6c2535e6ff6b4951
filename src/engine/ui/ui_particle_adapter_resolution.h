#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace engine {
class ParticleSystem;
class Renderer;
}  // namespace engine
namespace engine::UI {

/// Particles between the widgets of a panel, in the older way: smaller on screens narrower than 16:9, and clipped by
/// "_MyClip" of their materials.
class UIParticleBase : public Widget {
 public:
  /// Sets a render queue instead of the one that belongs to its depth.
  void SetFixedDepth(int depth) {
    isFixedDepth_ = true;
    fixedDepth_ = depth;
  }
  void CloseFixedDepth() { isFixedDepth_ = false; }

  void OnEnable() override {
    Widget::OnEnable();
    clipped_ = false;
  }
  void OnUpdate() override;
  void MarkAsChanged() override {
    changed_ = true;
    Widget::MarkAsChanged();
  }

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("mIsFixedDepth", self.isFixedDepth_);
    field("mFixedDepth", self.fixedDepth_);
  }

 protected:
  /// Notes what the systems begin with.
  void Use(std::vector<ParticleSystem*> systems, std::vector<Renderer*> renderers);
  /// Left, top, right and bottom as the camera of the interface sees them.
  Vector4 GetClipRange();
  void SetClip();

  int fixedDepth_ = 0;
  bool isFixedDepth_ = false;
  bool isClip_ = false;

 private:
  struct ParticleInfo {
    Ptr<ParticleSystem> system;
    float startSize, startLife, startDelay;
  };

  std::vector<ParticleInfo> particles_;
  std::vector<Ptr<Renderer>> renders_;
  Vector3 leftTop_, rightBottom_;
  float oldScale_ = 0;
  bool changed_ = true;
  bool clipped_ = false;  // since the last change
};

/// Takes all particles and trails below its object, and clips them when asked to.
class UIParticleSystem final : public UIParticleBase {
 public:
  UIParticleSystem() { fixedDepth_ = 3000; }
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    UIParticleBase::Fields(self, field);
    field("mIsClip", self.isClip_);
  }
};

/// Takes its own particles and trails as well, but not those of others like it. Always clips them. Measures of widgets
/// leave it out.
class UIParticleAdapterResolution final : public UIParticleBase {
 public:
  UIParticleAdapterResolution() { isClip_ = true; }
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { UIParticleBase::Fields(self, field); }
};

/// Writes the clip area of the panel beside it into "_Area" of all particles and trails below, whenever the panel
/// moves.
class UIParticleSystemClipper final : public Component {
 public:
  void OnCreate() override;
  void OnUpdate() override;
  Vector4 GetClipArea() const;
  void Clip();

  static void Fields(auto&, auto&&) {}

 private:
  Ptr<Panel> panel_;
  Vector3 position_;  // of the panel at the last clip
};

}  // namespace engine::UI
