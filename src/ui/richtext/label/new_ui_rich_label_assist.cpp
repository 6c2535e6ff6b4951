/*
 * Keeps the pictures a label found in its text and draws them as quads from an atlas.
 */
#include "ui/richtext/label/new_ui_rich_label_assist.h"

void NewUIRichLabelAssist::SetFaces(std::vector<FaceSyn> faces) {
  // The label calls this whenever it is filled, so one without pictures must not cause a redraw.
  if (faces.empty() && faces_.empty()) return;
  faces_ = std::move(faces);
  MarkAsChanged();
}

const engine::Texture* NewUIRichLabelAssist::mainTexture() const {
  return mAtlas_ ? mAtlas_->texture.get() : nullptr;
}

void NewUIRichLabelAssist::OnFill(engine::UI::Shape& shape) {
  const engine::Texture* const texture = mainTexture();
  // A texture also proves that mAtlas_ is set, which the loop relies on.
  if (!texture) return;
  const auto width = static_cast<float>(texture->width()), height = static_cast<float>(texture->height());
  for (const FaceSyn& face : faces_) {
    const engine::UI::SpriteData* const sprite = mAtlas_->Find(face.faceName);
    if (!sprite) continue;
    const auto left = static_cast<float>(sprite->x), top = static_cast<float>(sprite->y);
    const float right = left + static_cast<float>(sprite->width), bottom = top + static_cast<float>(sprite->height);
    // Sprites count from the top, uvs from the bottom: y 0 and height 32 of 256 give 0.875 to 1.
    shape.AddQuad(face.sides, {left / width, 1 - bottom / height, right / width, 1 - top / height}, DrawnColor());
  }
}
