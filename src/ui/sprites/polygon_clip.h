#pragma once

#include <memory>

#include "ui/sprites/atlas_widget.h"

/// A regular polygon as large as the widget, or a part of it like a piece of a cake.
class UIWidgetPolygonClip : public engine::UI::Widget {
 public:
  int sideCount() const { return sides_; }
  void SetSideCount(int sides) { Set(sides_, sides); }
  int sidesToDraw() const { return sidesToDraw_; }
  void SetSidesToDraw(int sides) { Set(sidesToDraw_, sides); }
  float phase() const { return phase_; }  // degrees from the top to the first corner, clockwise
  void SetPhase(float phase) { Set(phase_, phase); }

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("mSides", self.sides_);
    field("mSidesToDraw", self.sidesToDraw_);
    field("mPhase", self.phase_);
  }

 protected:
  /// Draws with this part of the texture: left, bottom, right, top.
  void Draw(engine::UI::Shape& shape, engine::Vector4 uv, engine::Color32 color) const;

 private:
  int sides_ = 6, sidesToDraw_ = 6;
  float phase_ = 0;
};

/// A picture of an atlas in a polygon.
class UISpritePolygonClip final : public Game::UI::BorderedAtlasWidget<UIWidgetPolygonClip> {
 public:
  void OnFill(engine::UI::Shape& shape) override;
};

/// A texture in a polygon.
class UITexturePolygonClip final : public UIWidgetPolygonClip {
 public:
  void SetMainTexture(engine::Ptr<engine::Texture> texture) { Set(texture_, std::move(texture)); }
  const engine::Texture* mainTexture() const override;
  /// Takes the place of the usual material, and of a shader.
  void SetMaterial(engine::Ptr<engine::Material> material) {
    if (material) shader_ = nullptr;
    Set(material_, std::move(material));
  }
  engine::Material* material() const override;
  engine::Shader* shader() const { return material()->shader.get(); }
  /// Takes the place of the usual shader, and of a material.
  void SetShader(engine::Shader* shader);
  /// Whether colours are to be multiplied by their alpha, by the name of the shader.
  bool premultipliedAlpha() const;
  /// Returns the part that it shows: x, y, width and height as shares of the texture, from the lower left.
  engine::Vector4 uvRect() const { return uvRect_; }
  void SetUvRect(engine::Vector4 rect) { Set(uvRect_, rect); }

  void OnFill(engine::UI::Shape& shape) override;
  void MakePixelPerfect() override;

  static void Fields(auto& self, auto&& field) {
    UIWidgetPolygonClip::Fields(self, field);
    field("mRect", self.uvRect_);
    field("mTexture", self.texture_);
    field("mMat", self.material_);
    field("mShader", self.shader_);
  }

 private:
  engine::Ptr<engine::Texture> texture_;
  engine::Vector4 uvRect_{0, 0, 1, 1};
  engine::Ptr<engine::Material> material_;
  engine::Ptr<engine::Shader> shader_;             // instead of the usual one; a material goes before it
  mutable std::unique_ptr<engine::Material> own_;  // with that shader
};
