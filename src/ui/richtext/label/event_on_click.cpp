/*
 * Turns a click into a link event or a plain click, by asking the label beside it what lies at the
 * last touch position.
 */
#include "ui/richtext/label/event_on_click.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/touch_camera.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/richtext/utf16.h"

void EventOnClick::OnClick() {
  const auto* const label = object().Get<NewUIRichLabel>();
  if (!label) return;
  const std::string link = label->GetEventAtPosition(engine::UI::TouchCamera::lastWorldPosition);
  if (link.empty()) return onClick(object());
  const std::u16string units = richtext::ToUtf16(link);
  const std::vector<std::u16string_view> parts = richtext::SplitAtCommas(units);
  const std::optional<int> kind = richtext::ReadNumber(parts[0]);
  const std::optional<int> id = parts.size() > 1 ? richtext::ReadNumber(parts[1]) : std::nullopt;
  // A link whose first two parts are not both numbers calls nothing, not even onClick.
  if (kind && id) ExUIRichCommon::LinkClickHandler(*kind, *id);
}
