/*
 * Makes the post effects known by type: their classes to the assets, and a few of their methods to
 * the engine's operations. A new effect needs its header above and its class in one of the lists.
 * Some classes come from a header with another name, so the includes don't match the lists one to
 * one.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "render/post/bloom_dual_filter.h"
#include "render/post/bloom_optimized.h"
#include "render/post/blur_optimized_fade_in.h"
#include "render/post/contrast.h"
#include "render/post/copy_frame_buffer.h"
#include "render/post/custom_projector.h"
#include "render/post/depth_ring_pass.h"
#include "render/post/distort_effect.h"
#include "render/post/distortion_shock_wave.h"
#include "render/post/dof_controller.h"
#include "render/post/flashscale.h"
#include "render/post/focus.h"
#include "render/post/god_rays.h"
#include "render/post/outlined_object_fx.h"
#include "render/post/post_rain_drop_flow.h"
#include "render/post/post_rain_drop_lens.h"
#include "render/post/post_rain_drop_over_lens.h"
#include "render/post/pp_test.h"
#include "render/post/ppp_holder.h"
#include "render/post/radial_blur.h"
#include "render/post/render_to_rt.h"
#include "render/post/turbulence.h"
#include "render/post/turbulent_effect.h"

namespace assets {

void DescribePost() {
  Classes::Add<PostProcessProfile, PostProcessResources, PostProcessVolume, PostProcessLayer, PPController, PPPHolder,
               PPTest, DOFController>();
  Classes::Add<BloomDualFilter, BloomOptimized, BlurOptimizedMod, BlurOptimizedFadeIn, CopyFrameBuffer, Contrast,
               Flashscale, Focus, GodRays, DepthRingPass, RadialBlur>();
  Classes::Add<PostRainDropFlow, PostRainDropLens, PostRainDropOverLens, Turbulence, TurbulentPost, DistortEffect,
               DistortionShockWave, TurbulentEffect>();
  Classes::Add<OffscreenBuffer, ScreenSpaceQuad, OutlinedObjectFX, CustomProjector, RenderToRT>();
  // A class in the lists above doesn't bring its methods along: CopyFrameBuffer has play and stop,
  // too, but they aren't added here. The methods are template arguments, so renaming one without
  // changing this list fails to compile.
  engine::Operations::Add<&RadialBlur::play, &RadialBlur::stop, &Turbulence::play, &Turbulence::stop,
                          &DistortionShockWave::playWave, &Flashscale::play>();
}

}  // namespace assets
