/*
 * Splits the link under the last touch at its commas and raises EventHandler with the leading
 * number and all parts.
 */
#include "ui/widgets/ui_label_on_click_event.h"

#include "core/parse.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_camera.h"

void UILabelOnClickEvent::OnClick() {
  const auto* const label = object().Get<engine::UI::Label>();
  const std::string link = label ? label->UrlAt(engine::UI::TouchCamera::lastWorldPosition) : "";
  std::vector<std::string> parts;
  std::istringstream rest(link);
  for (std::string part; std::getline(rest, part, ',');) parts.push_back(part);
  // getline yields no empty part after a last comma; this adds it, so "7," has two parts and
  // counts as an event.
  if (link.ends_with(',')) parts.emplace_back();
  if (parts.size() < 2 || parts[0].empty()) return;
  try {
    const int id = core::ParseNumber<int>(parts[0]);
    if (id >= 0) EventHandler(id, parts);
  } catch (const std::exception& failure) {
    engine::Log::Error(parts[0] + "convert to int32 faild! " + failure.what());
  }
}
