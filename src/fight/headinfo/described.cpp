/*
 * Makes the components of the head displays known to the asset code in one call: first the
 * classes, then the methods that can be run as operations.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "engine/ui/label.h"
#include "engine/ui/play_tween.h"
#include "engine/ui/slider.h"
#include "engine/ui/sprite.h"
#include "entity/buff/c_buff_icon_panel.h"
#include "fight/headinfo/c_boss_head_panel.h"
#include "fight/headinfo/c_head_name_panel.h"
#include "fight/headinfo/float_text_anim_controller.h"
#include "fight/headinfo/head_bubbles.h"
#include "fight/headinfo/hero_bubble_loading.h"
#include "fight/headinfo/ui_head_dynamic_info.h"
#include "fight/headinfo/ui_head_info.h"
#include "fight/headinfo/ui_head_panel.h"
#include "ui/widgets/common_hp_bar.h"
#include "ui/widgets/ui_texture_icon.h"
#include "ui/widgets/ui_timer.h"

namespace assets {

void DescribeHeadInfo() {
  Classes::Add<UIHeadPanel, UIHeadInfo, CHeadNamePanel, UIHeadDynamicInfo, FloatTextAnimController, CBossHeadPanel>();
  Classes::Add<HeroBubbleItem, HeroBubbleLoading, CountMasterBubble, HeroBubblePanel, UIHeadAssistTipItem>();
  // These are the handlers for the end of a tween. They are registered one by one, apart from
  // their classes, so adding a class above does not add its methods here.
  engine::Operations::Add<&UIHeadInfo::OnSpritePlayTweenFinish, &UIHeadInfo::OnLabelPlayTweenFinish,
                          &HeroBubbleItem::OnTweenFinish, &UIHeadAssistTipItem::OnTweenFinish>();
}

}  // namespace assets
