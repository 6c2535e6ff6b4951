#include "assets/class.h"
#include "engine/scene/operations.h"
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

namespace assets {

void DescribeWidgetEffects() {
  Classes::Add<TweenPath, TweenCameraView, TweenClipValue, TweenUILabelValue, UIAnchorAni>();
  Classes::Add<ScoreEffect, FloatScoreEffect, PathAnimation>();
  engine::Operations::Add<&UIAnimationEffects::PlayOpenUIEffect, &UIAnimationEffects::PlayCloseUIEffect>();
  engine::Operations::Add<&UIAnchorAni::Play, &UIAnchorAni::PlayReverse,
                          static_cast<void (UIParticleController::*)()>(&UIParticleController::Play),
                          &UIParticleController::Stop>();
  Classes::Add<UIAnimationEffects, UISceneCameraAdjustor, UICameraPersAdjustor>();
  Classes::Add<CustomAnimationCurve, ExUIDynamicSprite, UITemplateRef, UIMaskPanel>();
  Classes::Add<UIParticleController, UIFluxayParticleController, UIResidentParticle>();
}

}  // namespace assets
