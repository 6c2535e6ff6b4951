/*
 * Passes a grey switch on to the widgets and icons of an object and of those below it.
 */
#include "ui/widgets/gray_group.h"

#include "engine/ui/widget.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"
#include "ui/widgets/ui_texture_icon.h"

namespace Game::Common {

void GrayGroup::SetIsGray(bool isGray) {
  if (isGray == isGray_) return;
  isGray_ = isGray;
  // The setter's type also settles which component type is searched for.
  const auto change = [&]<class T>(void (T::*setGrey)(bool)) {
    for (T* const each : object().GetAllBelow<T>(true)) {
      if (!each->object().template Get<IgnoreGrayGroup>()) (each->*setGrey)(isGray);
    }
  };
  change(&engine::UI::Widget::SetGrey);
  change(&UITextureIcon::SetGrayColor);  // their widgets may lie elsewhere
  change(&UIRenderTextureAtlasIcon::SetGrayColor);
}

}  // namespace Game::Common
