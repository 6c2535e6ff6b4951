#include "engine/ui/text_mesh.h"

#include <array>
#include <map>
#include <tuple>

#include "engine/ui/text_layout.h"

namespace engine::UI {
namespace {

constexpr int kPixels = 48;  // of the letters in the font's texture

/// The same for all texts with that font: the device draws them without a change in between.
Material& MaterialOf(const Font& font) {
  static auto& materials = *new std::map<const Texture*, std::unique_ptr<Material>>;  // outlive every text
  std::unique_ptr<Material>& material = materials[&font.texture()];
  if (!material) material = std::make_unique<Material>(Shader::Find("Scene/Words"));
  material->Set("_MainTex", &font.texture());
  return *material;
}

}  // namespace

void TextMesh::SetText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  Fill();
}
void TextMesh::SetFont(Ptr<Font> font) {
  font_ = std::move(font);
  Fill();
}
void TextMesh::SetSize(float size) {
  size_ = size;
  Fill();
}
void TextMesh::SetColor(Color color) {
  color_ = color;
  Fill();
}

struct TextMesh::Shape : Object {
  explicit Shape(Font& font) : font(&font) {
    Font::rebuilt.Add(Event<Font&>::Handler::While(this, [this](Font&) { isCurrent = false; }));
  }

  const Ptr<Font> font;
  Mesh mesh;
  bool isCurrent = false;  // the letters are where the font's texture has them
};

void TextMesh::OnCreate() {
  created_ = true;
}
void TextMesh::OnEnable() {
  Renderer::OnEnable();
  Fill();
}
void TextMesh::OnWillDraw(const Camera&, const Matrix&) {
  if (shape_ && !shape_->isCurrent) Fill();
}

std::shared_ptr<TextMesh::Shape> TextMesh::FindShape() const {
  using Look = std::tuple<const Font*, std::string, std::array<float, 11>>;
  static auto& shapes = *new std::map<Look, std::weak_ptr<Shape>>;  // outlives every text
  const Look look{font_.get(),
                  text_,
                  {size_, color_.r, color_.g, color_.b, color_.a, shadow_.r, shadow_.g, shadow_.b, shadow_.a,
                   shadowOffset_.x, shadowOffset_.y}};
  std::shared_ptr<Shape> shape = shapes[look].lock();
  if (shape && shape->font) return shape;
  shape = std::make_shared<Shape>(*font_);
  shapes[look] = shape;
  std::erase_if(shapes, [](const auto& each) { return each.second.expired(); });
  return shape;
}

void TextMesh::Fill() {
  if (!created_) return;
  shape_ = font_ && !text_.empty() ? FindShape() : nullptr;
  mesh = shape_ ? &shape_->mesh : nullptr;
  if (!shape_) return;
  Material& material = MaterialOf(*font_);
  if (sharedMaterial() != &material) SetSharedMaterial(&material);
  if (shape_->isCurrent) return;
  TextFormat format;
  format.font = font_.get();
  format.size = size_;
  const TextLayout layout(text_, format);
  for (const TextLayout::Letter& letter : layout.letters()) font_->Find(letter.character, kPixels);  // may move others
  font_->UseInWorld();
  shape_->isCurrent = true;

  Geometry& geometry = shape_->mesh.Change();
  geometry.Clear();
  const auto texels = static_cast<float>(font_->texture().width());
  const float unit = size_ / kPixels, top = layout.size().y / 2 - font_->line().ascent * size_;
  const auto write = [&](bool isShadow) {
    const Vector2 aside = isShadow ? shadowOffset_ : Vector2();
    for (std::size_t i = 0; i < layout.lines().size(); ++i) {
      const TextLayout::Line& line = layout.lines()[i];
      const float baseline = top - static_cast<float>(i) * layout.lineHeight();
      for (std::size_t k = line.begin; k < line.end; ++k) {
        const TextLayout::Letter& letter = layout.letters()[k];
        const Font::Glyph& glyph = font_->Find(letter.character, kPixels);
        const auto width = static_cast<float>(glyph.width), height = static_cast<float>(glyph.height);
        const TextLayout::Style& style = layout.styles()[letter.style];
        const Color tint = isShadow ? shadow_ : style.colored ? style.color : color_;
        geometry.AddQuad({letter.x - line.width / 2 + static_cast<float>(glyph.left) * unit + aside.x,
                          baseline + static_cast<float>(glyph.bottom) * unit + aside.y, width * unit, height * unit},
                         {static_cast<float>(glyph.x) / texels, static_cast<float>(glyph.y) / texels, width / texels,
                          height / texels},
                         ToBytes({tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, tint.a}));
      }
    }
  };
  if (shadow_.a > 0) write(true);
  write(false);
}

}  // namespace engine::UI
