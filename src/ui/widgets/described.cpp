/*
 * Registers the widgets of the game with the engine: a few methods as operations, and the
 * component classes. DescribeGameWidgets is the one entry point and keeps no state; everything
 * goes in as template arguments, so the list is fixed when the program is built. Since
 * common_hp_bar.h only forward-declares what its fields point to, headers such as those of Slider
 * and UIParticleController are included beside those of the widgets.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_mesh.h"
#include "engine/ui/texture_widget.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/effects/ui_particle_controller.h"
#include "ui/widgets/button_interval.h"
#include "ui/widgets/claim_reward_animation_item.h"
#include "ui/widgets/claim_reward_animation_panel.h"
#include "ui/widgets/click_ui_effect_panel.h"
#include "ui/widgets/common_hp_bar.h"
#include "ui/widgets/gray_group.h"
#include "ui/widgets/guide_manager.h"
#include "ui/widgets/guide_target.h"
#include "ui/widgets/message_panel.h"
#include "ui/widgets/test_sprite_atlas.h"
#include "ui/widgets/ui_custom_material.h"
#include "ui/widgets/ui_internationalized_text.h"
#include "ui/widgets/ui_label_count_down.h"
#include "ui/widgets/ui_label_on_click_event.h"
#include "ui/widgets/ui_loop_texture.h"
#include "ui/widgets/ui_msg_item.h"
#include "ui/widgets/ui_progress_bar_ex.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"
#include "ui/widgets/ui_sprite_atlas.h"
#include "ui/widgets/ui_texture_icon.h"
#include "ui/widgets/ui_texture_specify.h"
#include "ui/widgets/ui_tiled_sprite_adapter.h"
#include "ui/widgets/ui_timer.h"
#include "ui/widgets/ui_timer_float.h"
#include "ui/widgets/ui_toggle_color.h"

namespace assets {

void DescribeGameWidgets() {
  using namespace Game::Common;
  // A pointer to a member needs the complete class, and a method that is renamed or removed stops
  // the build here.
  engine::Operations::Add<&UIToggleColor::Switch, &UILoopTexture::Play, &UILoopTexture::Stop>();
  Classes::Add<UITimer, UITimerFloat, UILabelCountDown, UILabelOnClickEvent, UIInternationalizedText>();
  Classes::Add<UIProgressBarEx, CommonHpBar, UITiledSpriteAdapter, UIToggleColor, ButtonInterval>();
  Classes::Add<UISpriteAtlas, TestSpriteAtlas, UILoopTexture, UICustomMaterial, UITooltip>();
  // IgnoreGrayGroup has no header of its own among the includes; it comes in through another of
  // them.
  Classes::Add<UIRenderTextureAtlasIcon, UITextureIcon, UITextureSpecify, UITextureMaterialSpecify, GrayGroup,
               IgnoreGrayGroup>();
  Classes::Add<ClaimRewardAnimationPanel, ClaimRewardAnimationItem, ClaimRewardAnimationTarget, ClickUIEffectPanel>();
  Classes::Add<CMessagePanel, UIMsgItem, RichUIMsgItem, GuideNodes, GuideTarget>();
}

}  // namespace assets
