/*
 * Registers the rich label, its assist and its click handler as asset classes, and three setters
 * of the label as operations.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "ui/richtext/label/event_on_click.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/richtext/label/new_ui_rich_label_assist.h"

namespace assets {

void DescribeRichLabel() {
  engine::Operations::Add<&NewUIRichLabel::SetCurrentProgress, &NewUIRichLabel::SetCurrentPercent,
                          &NewUIRichLabel::SetCurrentSelection>();
  Classes::Add<NewUIRichLabel, NewUIRichLabelAssist, EventOnClick>();
}

}  // namespace assets
