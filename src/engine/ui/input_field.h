#pragma once

#include "engine/delegate.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_handler.h"

namespace engine::UI {

/// A text that the player types into a label.
class InputField : public Component, public TouchHandler {
 public:
  enum class InputType { Standard, AutoCorrect, Password };
  enum class Validation { None, Integer, Float, Alphanumeric, Username, Name, Filename };

  Ptr<Label> label;
  InputType inputType = InputType::Standard;
  Validation validation = Validation::None;
  int characterLimit = 0;   // 0: none
  bool multiLine = false;   // the return key begins a line instead of submitting
  std::string defaultText;  // seen while there is none
  Color activeTextColor{1, 1, 1, 1}, caretColor{1, 1, 1, 0.8f};
  Event<> onSubmit, onChange;
  /// May change or refuse (0) a character that is typed at that byte.
  std::function<char32_t(const std::string& text, std::size_t at, char32_t typed)> onValidate;

  const std::string& value() const { return value_; }
  void SetValue(std::string value);
  bool isSelected() const { return selected_; }
  void SetIsSelected(bool selected);

  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnPress(bool pressed) override;
  void OnSelect(bool selected) override;
  void OnKey(int key) override;
  void OnInput(const std::string& typed) override;
  void Submit();

  static void Fields(auto& self, auto&& field) {
    field("label", self.label);
    field("value", self.value_);
    field("inputType", self.inputType);
    field("validation", self.validation);
    field("characterLimit", self.characterLimit);
    field("multiLine", self.multiLine);
    field("defaultText", self.defaultText);
    field("activeTextColor", self.activeTextColor);
    field("caretColor", self.caretColor);
    field("onSubmit", self.onSubmit);
    field("onChange", self.onChange);
  }

 private:
  char32_t Validate(std::size_t at, char32_t typed) const;
  bool Insert(std::string_view typed);
  void Show();
  /// Chooses what is seen of the text.
  std::string Seen();
  void DrawCaret(Shape& shape) const;

  std::string value_;
  std::string composed_;        // seen at the caret, but still with the system's input method
  std::size_t caret_ = 0;       // bytes before it
  std::size_t first_ = 0;       // bytes of a long text that are out of sight before it begins
  std::size_t seenBefore_ = 0;  // bytes before the caret of what is seen
  bool selected_ = false, blinked_ = false;
  std::optional<Color> usualColor_;
};

}  // namespace engine::UI
