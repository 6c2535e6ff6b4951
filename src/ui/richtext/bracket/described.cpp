#include "assets/class.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"

namespace assets {

void DescribeMarkedTexts() {
  Classes::Add<ExUIRichLabel, UIExFrameASprite, ExUIDraggablePanel, ExUIDragPanelContents>();
}

}  // namespace assets
