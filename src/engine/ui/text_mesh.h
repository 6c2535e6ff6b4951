#pragma once

#include <memory>
#include <string>

#include "engine/graphics/renderer.h"
#include "engine/ui/font.h"

namespace engine::UI {

/// A text in the world, without panel and widget: over a head, or on a sign. Its middle is where its object is.
class TextMesh final : public Renderer {
 public:
  const std::string& text() const { return text_; }
  void SetText(std::string text);
  Font* font() const { return font_.get(); }
  void SetFont(Ptr<Font> font);
  float size() const { return size_; }  // of the letters, in units of the world
  void SetSize(float size);
  Color color() const { return color_; }
  void SetColor(Color color);

  void OnCreate() override;
  void OnEnable() override;
  void OnWillDraw(const Camera& camera, const Matrix& place) override;

  static void Fields(auto& self, auto&& field) {
    Renderer::Fields(self, field);
    field("text", self.text_);
    field("font", self.font_);
    field("size", self.size_);
    field("color", self.color_);
    field("shadow", self.shadow_);
    field("shadowOffset", self.shadowOffset_);
  }

 private:
  /// The letters, for all texts that look the same: the device draws those at one go.
  struct Shape;

  std::shared_ptr<Shape> FindShape() const;
  void Fill();

  std::string text_;
  Ptr<Font> font_;
  float size_ = 1;
  Color color_{1, 1, 1, 1};
  Color shadow_{0, 0, 0, 0};  // the same letters behind the text
  Vector2 shadowOffset_;      // from the text, in units of the world
  std::shared_ptr<Shape> shape_;
  bool created_ = false;
};

}  // namespace engine::UI
