/*
 * Holds the graphics objects that outlive a scene and passes the player's character on to those
 * that need it. OnCreate publishes the instance and OnStart adds the flow timer, so
 * ApplicationInit does nothing before the first and registers no character before the second.
 * EnterScene and RideHorse need no instance: they work on the main camera and the facade, and skip
 * whichever is absent.
 */
#include "render/quality/application_graphic.h"

#include <algorithm>

#include "engine/device/screen.h"
#include "engine/graphics/gpu.h"
#include "render/lighting/flow_timer.h"
#include "render/lighting/hux_light_manager.h"
#include "render/lighting/render_setting_loader.h"
#include "render/lighting/system_info_print.h"
#include "render/quality/graphic_facade.h"
#include "render/quality/graphic_interface.h"
#include "render/quality/graphic_quality.h"
#include "render/quality/lod.h"
#include "render/shadow/shadow_render.h"

void ApplicationGraphic::OnCreate() {
  SystemInfoPrint::Print();
  instance_ = this;
  object().KeepAcrossLoads();
  RenderSettingLoader::dftData = object().Get<RenderSettingLoader>();
}

void ApplicationGraphic::OnStart() {
  flowTimer_ = &object().GetOrAdd<FlowTimer>();
  // A starting choice; GameQuality::setHuxLightQuality selects the light model again for each
  // quality level.
  HuxLightManager::UseBlinnPhone();
}

void ApplicationGraphic::OnDestroy() {
  // A second object that goes away must not clear the pointer to the one in use.
  if (instance_.get() == this) instance_ = nullptr;
}

void ApplicationGraphic::EnterScene(engine::Transform* user) {
  if (engine::Camera* const camera = GraphicQuality::mainCamera()) {
    camera->object().GetOrAdd<LODAndBRDFController>().OnEnterScene();
    if (auto* const shadows = camera->object().Get<ShadowRender>()) {
      shadows->setShadowQuality(ShadowRender::ShadowQuality::Low, true);
      shadows->OpenShadow(user, true);
    }
  }
  if (GraphicFacade* const facade = GraphicFacade::instance()) facade->enterScene(user);
}

void ApplicationGraphic::ApplicationInit(engine::Transform* user) {
  if (!instance_) return;
  instance_->mainUserTrans_ = user;
  FlowTimer* const flow = instance_->flowTimer_.get();
  // Just the first character is registered; later calls change mainUserTrans_ alone.
  if (user && flow && !flow->HaveFlowGameObject()) flow->AddFlowGameObject(user->object());
  GraphicInterface::CheckShader();
}

void ApplicationGraphic::RideHorse(engine::Transform* transform) {
  GraphicFacade* const facade = GraphicFacade::instance();
  if (facade && transform) facade->RideHorse(transform);
}

void ApplicationGraphic::CheckRes() {
  using engine::Screen;
  if (!engine::Gpu::info().version.starts_with("OpenGL ES 2")) return;
  int width = Screen::width, height = Screen::height;
  for (const Screen::Resolution& each : Screen::resolutions) {
    // Only a wider entry replaces the choice, so of several with the same width the first one
    // stays: from 1280*720, a list of 1920*1080 and 1920*1200 gives 1920*1080.
    if (each.width > width) width = each.width, height = each.height;
  }
  Screen::SetResolution(width, height, true);
}
