#pragma once

#include <string>
#include <vector>

#include "ui/sprites/atlas_widget.h"

/// Several pictures side by side or below each other, in their own sizes. The widget is as large as they are.
class UISprites final : public engine::UI::Widget {
 public:
  enum class DirectType { Horizontal, Vertical };

  engine::UI::Atlas* atlas() const { return atlas_.get(); }
  /// Counts from the next change on.
  void SetAtlas(engine::Ptr<engine::UI::Atlas> atlas) { atlas_ = std::move(atlas); }
  const std::vector<std::string>& spriteNames() const { return names_; }
  void SetSpriteNames(std::vector<std::string> names) { Set(names_, std::move(names)); }
  DirectType type() const { return type_; }
  void SetType(DirectType type) { Set(type_, type); }

  const engine::Texture* mainTexture() const override { return atlas_ ? atlas_->texture.get() : nullptr; }
  void OnFill(engine::UI::Shape& shape) override;

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("uAtlas", self.atlas_);
    field("uNames", self.names_);
    field("dType", self.type_);
  }

 private:
  engine::Ptr<engine::UI::Atlas> atlas_;
  std::vector<std::string> names_{""};
  DirectType type_ = DirectType::Horizontal;
};
