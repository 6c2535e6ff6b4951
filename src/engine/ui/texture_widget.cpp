#include "engine/ui/texture_widget.h"

namespace engine::UI {

void TextureWidget::SetShader(Shader* shader) {
  if (!shader || shader == this->shader()) return;
  own_ = std::make_unique<Material>(*material());
  own_->shader = shader;
  SetMaterial(own_.get());
}

Material* TextureWidget::material() const {
  if (material_) return material_.get();
  static Material usual(nullptr), grey(nullptr);
  if (!usual.shader) {
    for (Material* each : {&usual, &grey}) {
      each->shader = Shader::Find("Interface/Premultiplied");
      each->Set("_Straight", 1.0f);
    }
    grey.Set("_Grey", 1.0f);
  }
  return greyShader_ ? &grey : &usual;
}
const Texture* TextureWidget::mainTexture() const {
  if (texture_ || !material_) return texture_.get();
  return material_->Get<Ptr<const Texture>>("_MainTex").get();
}

void TextureWidget::OnFill(Shape& shape) {
  const Texture* const texture = mainTexture();
  if (!texture) return;
  const Vector4 outer{uvRect_.x, uvRect_.y, uvRect_.x + uvRect_.z, uvRect_.y + uvRect_.w};
  const auto width = static_cast<float>(texture->width()), height = static_cast<float>(texture->height());
  Fill(shape, outer,
       {outer.x + border_.x / width, outer.y + border_.y / height, outer.z - border_.z / width,
        outer.w - border_.w / height});
}

void TextureWidget::MakePixelPerfect() {
  const Texture* const texture = mainTexture();
  if (!texture || type() == Type::Tiled) return;
  SetWidth(texture->width() + (texture->width() & 1));
  SetHeight(texture->height() + (texture->height() & 1));
}

}  // namespace engine::UI
