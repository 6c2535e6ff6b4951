/*
 * Registers the lighting, quality and sound-mixing types with Classes, and a chosen set of their
 * methods with Operations. Both lists are template arguments, so they are settled at compile time:
 * an entry that no longer exists stops the build. A type or method that is added elsewhere does
 * not get in by itself.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "render/lighting/dynamic_light.h"
#include "render/lighting/flow_timer.h"
#include "render/lighting/hux_light_manager.h"
#include "render/lighting/hux_light_tween.h"
#include "render/lighting/hux_soft_shadow_param.h"
#include "render/lighting/light_control.h"
#include "render/lighting/light_control_for_ui.h"
#include "render/lighting/lightmap_info.h"
#include "render/lighting/projector_shadow.h"
#include "render/lighting/render_setting_loader.h"
#include "render/lighting/texture_loader.h"
#include "render/quality/application_graphic.h"
#include "render/quality/graphic_facade.h"
#include "render/quality/lod.h"
#include "render/sound/audio_mix.h"

namespace assets {

void DescribeRendering() {
  Classes::Add<HuxLight, HuxLightManager, HuxLightTween, HuxSoftShadowParam, DynamicLight, LightControl>();
  Classes::Add<LightControlForUI, LightmapInfo, FlowTimer, RenderSettingLoader, TextureLoader, ProjectorShadow>();
  Classes::Add<ApplicationGraphic, GraphicFacade, LODCtrl, LODSwitch, LODSystem, LODSwitcher, LODAndBRDFController,
               AutoHideByQuality>();
  Classes::Add<Game::Common::Sound::AudioMix>();
  using engine::Operations;
  // Each entry is the address of a member function. A name that gains an overload becomes
  // ambiguous here and then needs a cast to the wanted signature.
  Operations::Add<&LightControlForUI::OpenLight, &LightControlForUI::CloseLight, &LightControlForUI::ActiveLight,
                  &LightControlForUI::High, &LightControlForUI::Medium, &LightControlForUI::Low>();
  Operations::Add<&HuxLightTween::Begin, &HuxLightTween::End>();
  using Lod = LODAndBRDFController;
  // These belong to LODAndBRDFController; the alias only keeps the list short.
  Operations::Add<&Lod::SetBRDFLevel, &Lod::SetBRDFAuto, &Lod::SetBRDF1, &Lod::SetBRDF2, &Lod::SetBRDF3, &Lod::SetBRDF4,
                  &Lod::SetLOD600, &Lod::SetLOD300, &Lod::SetLOD150, &Lod::EnableCameraDepth, &Lod::DisableCameraDepth,
                  &Lod::EnableWeather, &Lod::DisableWeather>();
}

}  // namespace assets
