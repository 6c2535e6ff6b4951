/*
 * Adds the Play and Stop methods of a sprite class to the engine's operations, and four component
 * classes to the assets.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "ui/richtext/bracket/ex_ui_draggable_panel.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"

namespace assets {

void DescribeMarkedTexts() {
  engine::Operations::Add<&UIExFrameASprite::Play, &UIExFrameASprite::Stop>();
  Classes::Add<ExUIRichLabel, UIExFrameASprite, ExUIDraggablePanel, ExUIDragPanelContents>();
}

}  // namespace assets
