#include "ui/sprites/polygon_clip.h"

#include "engine/ui/lumo_ex_tools.h"

using namespace Game::UI;

using engine::Vector2;
using engine::Vector4;

void UIWidgetPolygonClip::Draw(engine::UI::Shape& shape, Vector4 uv, engine::Color32 color) const {
  if (sides_ < 3 || sidesToDraw_ < 3) return;
  const Vector4 at = drawnSides();
  const auto middle = [](Vector4 area) { return Vector2{(area.x + area.z) / 2, (area.y + area.w) / 2}; };
  const Vector2 place = middle(at), picture = middle(uv);
  const auto rim = [&](int corner) {
    const float angle = phase_ + 360.0f / static_cast<float>(sides_) * static_cast<float>(corner);
    const float x = std::sin(angle * engine::kDegreesToRadians), y = std::cos(angle * engine::kDegreesToRadians);
    return Corner{{place.x + (at.z - place.x) * x, place.y + (at.w - place.y) * y},
                  {picture.x + (uv.z - picture.x) * x, picture.y + (uv.w - picture.y) * y}};
  };
  const Corner center{place, picture};
  const int wedges = std::min(sides_, sidesToDraw_);
  for (int i = 0; i < wedges; i += 2) {  // two in each quad
    AddCorners(shape, {center, rim(i), rim(i + 1), i + 1 < wedges ? rim(i + 2) : center}, color);
  }
}

void UISpritePolygonClip::OnFill(engine::UI::Shape& shape) {
  const engine::UI::SpriteData* const sprite = GetAtlasSprite();
  if (sprite && mainTexture()) Draw(shape, UvOf(*sprite, *mainTexture()), DrawnColor());
}

engine::Material* UITexturePolygonClip::material() const {
  if (material_) return material_.get();
  if (shader_) {
    if (!own_ || own_->shader != shader_) own_ = std::make_unique<engine::Material>(shader_.get());
    return own_.get();
  }
  static engine::Material usual(nullptr);
  if (!usual.shader) usual.shader = engine::UI::LumoExTools::LoadShader("Unlit/Transparent Colored");
  return &usual;
}
void UITexturePolygonClip::SetShader(engine::Shader* shader) {
  if (!shader || shader == this->shader()) return;
  material_ = nullptr;
  shader_ = shader;
  MarkAsChanged();
}
const engine::Texture* UITexturePolygonClip::mainTexture() const {
  if (texture_ || !material_) return texture_.get();
  return material_->Get<engine::Ptr<const engine::Texture>>("_MainTex").get();
}
bool UITexturePolygonClip::premultipliedAlpha() const {
  return shader() && shader()->name.find("Premultiplied") != std::string::npos;
}

void UITexturePolygonClip::OnFill(engine::UI::Shape& shape) {
  if (!mainTexture()) return;
  const engine::Color straight{color().r, color().g, color().b, drawnAlpha()};
  Draw(shape, {uvRect_.x, uvRect_.y, uvRect_.x + uvRect_.z, uvRect_.y + uvRect_.w},
       premultipliedAlpha() ? DrawnColor() : engine::ToBytes(straight));
}
void UITexturePolygonClip::MakePixelPerfect() {
  if (const engine::Texture* const texture = mainTexture()) {
    SetWidth(texture->width() + (texture->width() & 1));
    SetHeight(texture->height() + (texture->height() & 1));
  }
  UIWidgetPolygonClip::MakePixelPerfect();
}
