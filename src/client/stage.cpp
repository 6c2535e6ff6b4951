/*
 * Sets up the output of a run and saves its last frame. Without a picture path the constructor
 * tries to open a window and carries on if it can't; with one it opens the GPU alone, and Finish
 * later renders, reads back and writes the image.
 */
#include "client/stage.h"

#include "assets/packaged.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/window.h"
#include "engine/log.h"
#include "engine/scene/scene.h"

namespace Game::Common {

Stage::Stage(std::string picture) : picture_(std::move(picture)) {
  engine::Screen::SetResolution(1280, 720, false);
  if (picture_.empty()) {
    if (!engine::OpenWindow("Client")) engine::Log::Warning("there is no display; the game goes on without a window");
  } else {
    engine::Gpu::Open();
  }
  engine::Guard("preparing what the whole run needs", [this] {
    application_ = std::make_unique<assets::PackagedArchive>("scene/application");
    engine::Scene::Clone(application_->Load<engine::SceneObject>());
  });
}
Stage::~Stage() {
  // Members are destroyed after this body, so the window closes before application_ is released.
  engine::CloseWindow();
}

void Stage::Finish() const {
  if (picture_.empty()) return;
  engine::Camera::RenderAll();
  const auto picture = engine::Gpu::Read(engine::Camera::screen());
  // A failed read skips the write, so both failures end in the error and the quit below.
  const bool written =
      picture && engine::Guard("writing the picture", [&] { engine::ReplaceFile(picture_, picture->ToPng()); });
  if (written) return;
  engine::Log::Error("there is no picture in " + picture_);
  engine::Application::RequestQuit(1);
}

}  // namespace Game::Common
