/*
 * Turns colours given as bytes or as text into engine colours and sets them on widgets or as the
 * effect colour of labels. Bytes go through FromBytes, text through ParseHtml, which may yield
 * nothing; the setters then leave the old colour in place.
 */
#include "ui/widgets/ui_widget_ex.h"

#include "assets/formats.h"
#include "common/log/game_debug_log.h"
#include "engine/ui/label.h"

namespace {

engine::Color FromBytes(int r, int g, int b, int a) {
  // The cast keeps this from being an integer division: 51 gives 0.2, not 0. Nothing is clamped,
  // so 510 gives 2.
  const auto part = [](int byte) { return static_cast<float>(byte) / 255; };
  return {part(r), part(g), part(b), part(a)};
}

/// Nothing, and a line in the log, for what is no colour.
std::optional<engine::Color> ParseHtml(const std::string& text) {
  // Built once, at the first call. Keys match exactly, so "Red" is not found here and goes to
  // ReadColor as it stands.
  static const std::map<std::string_view, std::string_view> names = {
      {"aqua", "#00ffff"},   {"black", "#000000"},     {"blue", "#0000ff"},    {"brown", "#a52a2a"},
      {"cyan", "#00ffff"},   {"darkblue", "#0000a0"},  {"fuchsia", "#ff00ff"}, {"green", "#008000"},
      {"grey", "#808080"},   {"lightblue", "#add8e6"}, {"lime", "#00ff00"},    {"magenta", "#ff00ff"},
      {"maroon", "#800000"}, {"navy", "#000080"},      {"olive", "#808000"},   {"orange", "#ffa500"},
      {"purple", "#800080"}, {"red", "#ff0000"},       {"silver", "#c0c0c0"},  {"teal", "#008080"},
      {"white", "#ffffff"},  {"yellow", "#ffff00"}};
  const auto named = names.find(text);
  try {
    return assets::ReadColor(named == names.end() ? text : named->second);
  } catch (const assets::BadText&) {
    // A bad text ends here as a log entry; the exception does not reach the caller.
    Game::Common::GameDebugLog::LogError("Html Color Error: " + text);
    return std::nullopt;
  }
}

}  // namespace

void UIWidgetEx::SetColor(engine::UI::Widget& widget, int r, int g, int b, int a) {
  widget.SetColor(FromBytes(r, g, b, a));
}
void UIWidgetEx::SetColor(engine::UI::Widget& widget, const std::string& htmlColor) {
  if (const auto color = ParseHtml(htmlColor)) widget.SetColor(*color);
}
void UIWidgetEx::SetEffectColor(engine::UI::Label& label, int r, int g, int b, int a) {
  label.SetEffectColor(FromBytes(r, g, b, a));
}
void UIWidgetEx::SetEffectColor(engine::UI::Label& label, const std::string& htmlColor) {
  if (const auto color = ParseHtml(htmlColor)) label.SetEffectColor(*color);
}
