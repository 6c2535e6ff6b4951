/*
 * Registers the effect components with Classes, and those of their methods that are to be
 * reachable as operations with Operations. Types and methods are separate lists: a type that
 * stands in the first has no operations until its methods are named in the second. Everything is
 * passed as template arguments, so a renamed method must be changed here, too, before the code
 * builds.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "render/effects/camera_gyro_controller.h"
#include "render/effects/curve_wrapper.h"
#include "render/effects/effect_controller.h"
#include "render/effects/effect_ctrl.h"
#include "render/effects/fan_range.h"
#include "render/effects/follow_camera.h"
#include "render/effects/laser_effect.h"
#include "render/effects/laser_effect_controller.h"
#include "render/effects/lightening_script.h"
#include "render/effects/line_wave.h"
#include "render/effects/line_wave_collider.h"
#include "render/effects/material_fade.h"
#include "render/effects/random_component.h"
#include "render/effects/rim_high_light.h"
#include "render/effects/segmented_effect.h"
#include "render/effects/shader_timer.h"
#include "render/effects/shaken_camera.h"
#include "render/effects/sprite_sheet.h"
#include "render/effects/tail.h"
#include "render/sound/ui_play_sound.h"

namespace assets {

void DescribeEffects() {
  Classes::Add<EffectController, EffectCtrl, EffectCurve, LighteningScript, LaserEffect, LaserEffectController>();
  Classes::Add<UIPlaySound>();
  Classes::Add<Tail, LineWave, LineWaveCollider, SegmentLineWave, SegmentedEffect, FanRange, CurveWrapper>();
  Classes::Add<MaterialFadeData, AddMaterialFade, MaterialFade, RimHighLightData, RimHighLight>();
  Classes::Add<SpriteSheet, ShaderTimer, RandomComponent, RandomRotation, RotateBetter, RotateThis>();
  Classes::Add<ShakenCamera, ShakenCameraSkill, CameraGyroController, FollowCamera, FollowCamera_TP>();
  using engine::Operations;
  using Effect = EffectController;
  // Play is overloaded, and a bare address would not say which one is meant. The cast picks the
  // one without parameters, not the one that takes the start, pace and cut time.
  Operations::Add<static_cast<void (Effect::*)()>(&Effect::Play), &Effect::Stop, &Effect::Pause, &Effect::Resume>();
  using Beam = LaserEffectController;
  // LaserEffect and LaserEffectController are different types; only Destroy comes from the former.
  Operations::Add<&LaserEffect::Destroy, &Beam::Play, &Beam::Stop, &Beam::Reset, &Beam::Replay, &Beam::SetAlive,
                  &EffectCtrl::PlayRandomAudio>();
  // The cast again selects the Play that takes no arguments.
  Operations::Add<static_cast<void (UIPlaySound::*)()>(&UIPlaySound::Play), &UIPlaySound::Stop, &ShakenCamera::play,
                  &ShakenCamera::stop, &SpriteSheet::ResetPlay>();
}

}  // namespace assets
