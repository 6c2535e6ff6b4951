/*
 * Applies the font and the translated words of one language to three lists of texts. OnCreate
 * subscribes to language changes and then applies the current language at once; both ways lead to
 * OnLanguageChanged, which stores the id for all instances and fills each list that has entries.
 * Labels and world texts share the plain font, and distance field texts use the "_SDF" one.
 */
#include "ui/widgets/ui_internationalized_text.h"

#include "common/common_utils.h"
#include "common/events/notices.h"
#include "common/settings/player_prefs_ex.h"
#include "engine/ui/label.h"
#include "engine/ui/right_to_left.h"
#include "engine/ui/text_mesh.h"
#include "resources/assets/asset_manager.h"
#include "script/config/language_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/widgets/lang_manager.h"

using namespace Game::Common;
using engine::UI::Typeface;

namespace {

/// Empty when the language has no fonts of its own.
std::string FontPath(int languageId, const char* variant) {
  // A row with the folder "Fonts" and the font "abc" gives "Fonts/abc", or "Fonts/abc_SDF" for
  // that variant.
  const auto row = script::FindRow<Game::Config::ConfLanguage>(languageId, false);
  if (!row || row->fonts().empty()) return {};
  return row->path_fonts() + "/" + row->fonts() + variant;
}
Typeface* Load(const std::string& path) {
  return path.empty() ? nullptr : AssetManager::GetInstance().Load<Typeface>(path);
}
void LoadLater(const std::string& path, std::function<void(Typeface*)> onComplete) {
  // With no path, onComplete runs with null before this returns; otherwise it runs when the asset
  // manager answers, with null if the asset is not a typeface.
  if (path.empty()) return onComplete(nullptr);
  AssetManager::GetInstance().LoadAsync(
      path, [onComplete = std::move(onComplete)](const std::string&, engine::Object* asset) {
        onComplete(dynamic_cast<Typeface*>(asset));
      });
}

}  // namespace

Typeface* UIInternationalizedText::GetLanguageFont(int languageId) {
  return Load(FontPath(languageId, ""));
}
Typeface* UIInternationalizedText::GetTesseraFontAsset(int languageId) {
  return Load(FontPath(languageId, "_SDF"));
}
void UIInternationalizedText::GetLanguageFontAsync(int languageId, std::function<void(Typeface*)> onComplete) {
  LoadLater(FontPath(languageId, ""), std::move(onComplete));
}
void UIInternationalizedText::GetTesseraFontAssetAsync(int languageId, std::function<void(Typeface*)> onComplete) {
  LoadLater(FontPath(languageId, "_SDF"), std::move(onComplete));
}

int UIInternationalizedText::GetLanguageId(const std::string& language) {
  // Once an id is known, `language` is ignored; only OnLanguageChanged replaces the id. An id
  // below 1 is looked up again on the next call.
  if (languageId_ < 1) languageId_ = CommonUtils::GetLanguageId(language);
  return languageId_;
}

void UIInternationalizedText::OnCreate() {
  LanguageChanged.Hear<&UIInternationalizedText::OnChangeLanguage>(this);
  OnLanguageChanged(GetLanguageId(PlayerPrefsEx::language()));
}
void UIInternationalizedText::OnLanguageChanged(int languageId) {
  languageId_ = languageId;
  if (!labels_.empty()) FillLabels(GetLanguageFont(languageId));
  if (!meshes_.empty()) FillMeshes(meshes_, GetLanguageFont(languageId));
  if (!fieldTexts_.empty()) FillMeshes(fieldTexts_, GetTesseraFontAsset(languageId));
}

void UIInternationalizedText::FillLabels(Typeface* typeface) {
  constexpr std::string_view kAdapts = "lth";  // the font that takes its letters from the language
  // Loops over a copy, so labels_ may change while the texts are being set.
  for (const InternationLabel& entry : std::vector(labels_)) {
    if (!entry.label) continue;
    Font* const font = entry.label->font();
    // Only this font is switched, by changing the font object itself; labels with other fonts keep
    // them. The label is marked as changed even when its words stay.
    if (font && typeface && font->name == kAdapts) font->SetFirstTypeface(*typeface);
    entry.label->MarkAsChanged();
    if (entry.isTranslated()) entry.label->SetText(LangManager::GetInstance().GetLangValue(entry.intKey));
  }
}
void UIInternationalizedText::FillMeshes(const std::vector<InternationTextMesh>& texts, Typeface* typeface) {
  for (const InternationTextMesh& entry : texts) {
    if (!entry.label) continue;
    // Without a typeface the old font stays, but the words are still translated.
    if (typeface) entry.label->SetFont(&typeface->font());
    if (!entry.isTranslated()) continue;
    const std::string text = LangManager::GetInstance().GetLangValue(entry.intKey);
    entry.label->SetText(engine::UI::RightToLeft::isOn ? engine::UI::RightToLeft::Reorder(text) : text);
  }
}
