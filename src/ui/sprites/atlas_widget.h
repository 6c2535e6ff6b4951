#pragma once

#include <initializer_list>
#include <string>

#include "engine/ui/atlas.h"
#include "engine/ui/widget.h"

namespace Game::UI {

/// A corner of what a widget draws: where it is, and what it shows of the texture.
struct Corner {
  engine::Vector2 at, uv;
};
inline void AddCorners(engine::UI::Shape& shape, std::initializer_list<Corner> corners, engine::Color32 color) {
  for (const Corner& corner : corners) {
    shape.points.push_back({corner.at.x, corner.at.y, 0});
    shape.uvs.push_back(corner.uv);
    shape.colors.push_back(color);
  }
}

/// Returns where a picture lies in its texture: left, bottom, right, top, from 0 to 1 and upwards. `trim` takes pixels
/// off its sides, in the same order.
inline engine::Vector4 UvOf(const engine::UI::SpriteData& sprite, const engine::Texture& texture,
                            engine::Vector4 trim = {}) {
  const auto width = static_cast<float>(texture.width()), height = static_cast<float>(texture.height());
  const auto x = static_cast<float>(sprite.x), y = static_cast<float>(sprite.y);
  const float right = x + static_cast<float>(sprite.width), bottom = y + static_cast<float>(sprite.height);
  return {(x + trim.x) / width, 1 - (bottom - trim.y) / height, (right - trim.z) / width, 1 - (y + trim.w) / height};
}

/// What widgets have in common that draw a picture of an atlas in a way of their own.
template <class Base>
class AtlasWidget : public Base {
 public:
  engine::UI::Atlas* atlas() const { return atlas_.get(); }
  void SetAtlas(engine::Ptr<engine::UI::Atlas> atlas) { this->Set(atlas_, std::move(atlas)); }
  const std::string& spriteName() const { return spriteName_; }
  void SetSpriteName(std::string name) { this->Set(spriteName_, std::move(name)); }
  /// Null when there is none of that name.
  const engine::UI::SpriteData* GetAtlasSprite() const { return atlas_ ? atlas_->Find(spriteName_) : nullptr; }
  bool isValid() const { return GetAtlasSprite() != nullptr; }
  const engine::Texture* mainTexture() const override { return atlas_ ? atlas_->texture.get() : nullptr; }

  static void Fields(auto& self, auto&& field) {
    Base::Fields(self, field);
    field("mAtlas", self.atlas_);
    field("mSpriteName", self.spriteName_);
  }

 protected:
  /// Rounds a size to an even one, which keeps both sides on whole pixels.
  static int Even(int size) { return size + (size & 1); }

 private:
  engine::Ptr<engine::UI::Atlas> atlas_;
  std::string spriteName_;
};

/// One that takes the first picture when no name is given, and is never smaller than the picture's border.
template <class Base>
class BorderedAtlasWidget : public AtlasWidget<Base> {
 public:
  void SetAtlas(engine::Ptr<engine::UI::Atlas> atlas) {
    const bool first = atlas && this->spriteName().empty() && !atlas->sprites.empty();
    if (first) this->SetSpriteName(atlas->sprites.front().name);
    AtlasWidget<Base>::SetAtlas(std::move(atlas));
  }
  engine::Vector4 border() const { return this->isValid() ? this->GetAtlasSprite()->border : engine::Vector4(); }
  int minWidth() const override {
    return this->isValid() ? static_cast<int>(border().x + border().z) : Base::minWidth();
  }
  int minHeight() const override {
    return this->isValid() ? static_cast<int>(border().y + border().w) : Base::minHeight();
  }
  void MakePixelPerfect() override {
    const engine::UI::SpriteData* const sprite = this->GetAtlasSprite();
    if (!sprite) return;
    Base::MakePixelPerfect();
    const auto size = [&](int pixels) {
      return this->Even(static_cast<int>(std::nearbyint(this->atlas()->pixelSize * static_cast<float>(pixels))));
    };
    this->SetWidth(size(sprite->width));
    this->SetHeight(size(sprite->height));
  }
};

}  // namespace Game::UI
