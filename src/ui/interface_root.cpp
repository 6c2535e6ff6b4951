/*
 * Sets up the panel manager, the interface root with its size listener, and a disabled blur on the
 * touch camera.
 */
#include "ui/interface_root.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/root.h"
#include "engine/ui/touch_camera.h"
#include "render/post/blur_optimized_mod.h"
#include "ui/game_ui_manager.h"
#include "ui/game_view_listener.h"

namespace Game::Common {

void MakeInterfaceRoot() {
  using engine::UI::TouchCamera;
  GameUIManager::CreateInstance();
  // An existing root ends the call here, so a repeated call adds no second listener or blur.
  if (engine::UI::Root::current()) return;
  engine::UI::Root& root = engine::UI::Root::Make();
  root.object().KeepAcrossLoads();
  root.object().Add<GameViewListener>();
  // How scenes are blurred behind panels; it blurs nothing itself.
  auto& blur = TouchCamera::main()->object().Add<BlurOptimizedMod>();
  blur.SetEnabled(false);
  blur.blurShader = engine::Shader::Find("Image/BlurOptimized");
}

}  // namespace Game::Common
