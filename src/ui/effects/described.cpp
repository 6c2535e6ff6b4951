#include "assets/class.h"
#include "engine/audio/audio.h"
#include "engine/scene/operations.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_mesh.h"
#include "script/behaviour/lua_behaviour.h"
#include "ui/effects/camera_adjustors.h"
#include "ui/effects/data_components.h"
#include "ui/effects/path_animation.h"
#include "ui/effects/score_effect.h"
#include "ui/effects/special_tweens.h"
#include "ui/effects/ui_anchor_ani.h"
#include "ui/effects/ui_animation_effects.h"
#include "ui/effects/ui_fluxay_particle_controller.h"
#include "ui/effects/ui_mask_panel.h"
#include "ui/effects/ui_particle_controller.h"
#include "ui/widgets/button_interval.h"
#include "ui/widgets/claim_reward_animation_item.h"
#include "ui/widgets/claim_reward_animation_panel.h"
#include "ui/widgets/click_ui_effect_panel.h"
#include "ui/widgets/common_hp_bar.h"
#include "ui/widgets/ui_custom_material.h"
#include "ui/widgets/ui_label_count_down.h"
#include "ui/widgets/ui_label_on_click_event.h"
#include "ui/widgets/ui_loop_texture.h"
#include "ui/widgets/ui_progress_bar_ex.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"
#include "ui/widgets/ui_sprite_atlas.h"
#include "ui/widgets/ui_tiled_sprite_adapter.h"
#include "ui/widgets/ui_timer.h"
#include "ui/widgets/ui_timer_float.h"
#include "ui/widgets/ui_toggle_color.h"

namespace assets {

void DescribeWidgetEffects() {
  engine::Operations::Add<&UIToggleColor::Switch>();
  Classes::Add<engine::UI::TextMesh, UITimer, UITimerFloat, UIToggleColor, UIProgressBarEx,
               Game::Common::UILabelCountDown>();
  Classes::Add<TweenPath, TweenCameraView, TweenClipValue, TweenUILabelValue, UIAnchorAni>();
  Classes::Add<ScoreEffect, FloatScoreEffect, PathAnimation>();
  Classes::Add<UIAnimationEffects, UISceneCameraAdjustor, UICameraPersAdjustor, UITiledSpriteAdapter>();
  Classes::Add<CustomAnimationCurve, ExUIDynamicSprite, UITemplateRef, UIMaskPanel>();
  Classes::Add<UIParticleController, UIFluxayParticleController, UIResidentParticle>();
  Classes::Add<CommonHpBar, ButtonInterval, UILoopTexture, UICustomMaterial, ClickUIEffectPanel>();
  Classes::Add<UILabelOnClickEvent, UISpriteAtlas, UITooltip>();
  Classes::Add<ClaimRewardAnimationPanel, ClaimRewardAnimationItem, ClaimRewardAnimationTarget>();
}

}  // namespace assets
