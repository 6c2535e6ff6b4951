#pragma once

#include <memory>

#include "engine/ui/basic_sprite.h"

namespace engine::UI {

/// Shows a texture of its own, such as a large picture or what a camera sees.
class TextureWidget : public UIBasicSprite {
 public:
  void SetMainTexture(Ptr<Texture> texture) { Set(texture_, std::move(texture)); }
  const Ptr<Texture>& ownTexture() const { return texture_; }  // none: its material's
  /// The part that it shows: x, y, width and height as shares of the texture, from the lower left.
  Vector4 uvRect() const { return uvRect_; }
  void SetUvRect(Vector4 rect) { Set(uvRect_, rect); }
  /// Instead of the usual one.
  void SetMaterial(Ptr<Material> material) { Set(material_, std::move(material)); }
  Shader* shader() const { return material() ? material()->shader.get() : nullptr; }
  /// A material of its own with this shader; null keeps the one it has.
  void SetShader(Shader* shader);
  /// Whether it is drawn without colours.
  bool greyShader() const { return greyShader_; }
  void SetGreyShader(bool grey) { Set(greyShader_, grey); }

  Material* material() const override;
  const Texture* mainTexture() const override;
  Vector4 border() const override { return border_; }
  void OnFill(Shape& shape) override;
  void MakePixelPerfect() override;

  static void Fields(auto& self, auto&& field) {
    UIBasicSprite::Fields(self, field);
    field("texture", self.texture_);
    field("uvRect", self.uvRect_);
    field("border", self.border_);
    field("material", self.material_);
    field("greyShader", self.greyShader_);
  }

 private:
  Ptr<Texture> texture_;
  Vector4 uvRect_{0, 0, 1, 1};
  Vector4 border_;  // left, bottom, right, top, in pixels
  Ptr<Material> material_;
  std::unique_ptr<Material> own_;
  bool greyShader_ = false;
};

}  // namespace engine::UI
