#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Renderer;
}
namespace engine::UI {
class Font;
class Label;
class TextMesh;
class Typeface;
}  // namespace engine::UI

/// Gives the texts of its object the font and the words of the player's language, now and whenever that changes.
class UIInternationalizedText : public engine::Component {
 public:
  using Typeface = engine::UI::Typeface;
  using Font = engine::UI::Font;

  /// A text and its ConfText id. The words only change when `isInternation` is set and there is an id.
  template <class Text>
  struct Entry {
    engine::Ptr<Text> label;
    int intKey = 0;
    bool isInternation = false;

    bool isTranslated() const { return isInternation && intKey > 0; }
    static void Fields(auto& self, auto&& field) {
      field("label", self.label);
      field("intKey", self.intKey);
      field("isInternation", self.isInternation);
    }
  };
  using InternationLabel = Entry<engine::UI::Label>;
  using InternationTextMesh = Entry<engine::UI::TextMesh>;
  using InternationTessera = InternationTextMesh;  // drawn as distance fields

  void OnLanguageChanged(int languageId);
  static int GetLanguageId(const std::string& language);
  /// Returns the typeface of a language's labels and texts in the world; null when it has none.
  static Typeface* GetLanguageFont(int languageId);
  static void GetLanguageFontAsync(int languageId, std::function<void(Typeface*)> onComplete);
  /// Returns the one for texts that are drawn as distance fields.
  static Typeface* GetTesseraFontAsset(int languageId);
  static void GetTesseraFontAssetAsync(int languageId, std::function<void(Typeface*)> onComplete);

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_internation", self.labels_);
    field("m_InternationTextMesh", self.meshes_);
    field("m_InternationTessera", self.fieldTexts_);
  }

 private:
  void OnChangeLanguage(const core::Value&, int id) { OnLanguageChanged(id); }
  void FillLabels(Typeface* typeface);
  static void FillMeshes(const std::vector<InternationTextMesh>& texts, Typeface* typeface);

  static inline int languageId_ = -1;  // of all of them; -1: not known yet

  std::vector<InternationLabel> labels_;
  std::vector<InternationTextMesh> meshes_, fieldTexts_;
};
