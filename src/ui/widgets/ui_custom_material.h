#pragma once

#include <string>
#include <vector>

#include "engine/ui/custom_depth_mgr.h"
#include "engine/ui/widget.h"

/// Draws the renderers of another object, such as a model, at this widget's place between those of its panel.
class UICustomMaterial final : public engine::UI::Widget, public engine::UI::IUICustomDepth {
 public:
  /// Gives its renderers materials of their own.
  void SetCustomObject(engine::SceneObject* obj);
  const std::string& Layer() const { return layer_; }
  void SetLayer(const std::string& name);
  static void SetLayer(engine::Transform& transform, int layer) { transform.object().SetLayerOfAll(layer); }

  int GetDepth() override { return depth(); }
  void UpdataRenderQueue() override { UpdataMaterial(); }
  void UpdataMaterial();
  engine::Material* material() const override { return materials_.empty() ? nullptr : materials_.front().get(); }

  void OnStart() override;
  void OnEnable() override;
  void OnUpdate() override { Register(); }  // the panel may be another one
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("mObj", self.target_);
    field("m_layer", self.layer_);
  }

 private:
  void Register();
  int layerNumber() const;

  engine::Ptr<engine::SceneObject> target_;  // none: its own object
  std::string layer_;                        // none: "UI"
  std::vector<engine::Ptr<engine::Material>> materials_;
  bool started_ = false;
};
