#pragma once

#include "engine/delegate.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "engine/ui/touch_handler.h"

namespace engine::UI {

/// Unfolds a list to choose from when it is clicked.
class PopupList final : public Component, public TouchHandler {
 public:
  enum class Position { Auto, Above, Below };

  std::vector<std::string> items;
  Ptr<Atlas> atlas;
  std::string backgroundSprite, highlightSprite;
  Ptr<Font> font;
  int fontSize = 24;
  Color textColor{1, 1, 1, 1}, backgroundColor{1, 1, 1, 1}, highlightColor{1, 1, 1, 0.3f};
  Vector2 padding{12, 6};
  Position position = Position::Auto;
  Ptr<Label> label;          // shows the chosen item
  bool isLocalized = false;  // whether items are keys of texts
  Event<> onChange;

  const std::string& value() const { return value_; }
  void SetValue(std::string value);
  bool isOpen() const { return !!list_; }
  void Show();
  void Close();
  /// The one whose onChange is running, or null.
  static PopupList* current() { return current_; }

  void OnCreate() override;
  void OnStart() override;
  void OnClick() override;
  void OnSelect(bool selected) override;
  void OnDisable() override { Close(); }

  static void Fields(auto& self, auto&& field) {
    field("items", self.items);
    field("value", self.value_);
    field("atlas", self.atlas);
    field("backgroundSprite", self.backgroundSprite);
    field("highlightSprite", self.highlightSprite);
    field("font", self.font);
    field("fontSize", self.fontSize);
    field("textColor", self.textColor);
    field("backgroundColor", self.backgroundColor);
    field("highlightColor", self.highlightColor);
    field("padding", self.padding);
    field("position", self.position);
    field("label", self.label);
    field("isLocalized", self.isLocalized);
    field("onChange", self.onChange);
  }

 private:
  void AddItem(const std::string& item, Vector4 sides);

  static inline PopupList* current_ = nullptr;

  std::string value_;
  Ptr<SceneObject> list_;
};

}  // namespace engine::UI
