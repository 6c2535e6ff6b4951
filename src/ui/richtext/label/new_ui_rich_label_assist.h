#pragma once

#include "engine/ui/atlas.h"
#include "engine/ui/widget.h"
#include "ui/richtext/label/rich_text.h"

/// Draws the pictures in the text of a rich label, on an object "Assist" below it. Texts name pictures of its atlas.
class NewUIRichLabelAssist final : public engine::UI::Widget {
 public:
  using FaceSyn = RichText::FaceSyn;

  engine::UI::Atlas* atlas() const { return mAtlas_.get(); }
  void SetAtlas(engine::Ptr<engine::UI::Atlas> atlas) { Set(mAtlas_, std::move(atlas)); }
  int FaceWidth = 80, FaceHeight = 80;  // free for whoever wants to know
  const std::vector<FaceSyn>& Faces() const { return faces_; }
  void SetFaces(std::vector<FaceSyn> faces);

  const engine::Texture* mainTexture() const override;
  void OnFill(engine::UI::Shape& shape) override;

  static void Fields(auto& self, auto&& field) {
    Widget::Fields(self, field);
    field("mAtlas", self.mAtlas_);
    field("faceWidth", self.FaceWidth);
    field("faceHeight", self.FaceHeight);
  }

 private:
  engine::Ptr<engine::UI::Atlas> mAtlas_;
  std::vector<FaceSyn> faces_;
};
