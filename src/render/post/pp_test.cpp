/*
 * Writes a log entry before and after the camera on the same object renders, with the object's
 * path and the frame number. The two handlers are attached while the component is enabled, and
 * neither touches the picture. Without a camera nothing is attached.
 */
#include "render/post/pp_test.h"

#include "common/log/game_debug_log.h"
#include "engine/scene/scene_object.h"

namespace {

void Log(const char* what, const engine::SceneObject& object) {
  std::string path = object.name;
  // Climbs to the root, putting each parent's name in front, so C under B under A gives A\B\C.
  for (const engine::Transform* at = object.transform().parent(); at; at = at->parent()) {
    path = at->object().name + "\\" + path;
  }
  Game::Common::GameDebugLog::LogError("PPTest." + std::string(what) + "  : " + path + " " +
                                       std::to_string(engine::Clock::frame()));
}

}  // namespace

void PPTest::OnEnable() {
  auto* const camera = object().Get<engine::Camera>();
  if (!camera) return;
  camera->beforeRender.Add(engine::Bind<&PPTest::OnPreRender>(this));
  camera->afterRender.Add(engine::Bind<&PPTest::OnPostRender>(this));
}
void PPTest::OnDisable() {
  auto* const camera = object().Get<engine::Camera>();
  if (!camera) return;
  // Binds the same method and object as OnEnable did, so that the handler to remove can be
  // matched.
  camera->beforeRender.Remove(engine::Bind<&PPTest::OnPreRender>(this));
  camera->afterRender.Remove(engine::Bind<&PPTest::OnPostRender>(this));
}

void PPTest::OnPreRender(engine::Camera&) {
  Log("OnPreRender", object());
}
void PPTest::OnPostRender(std::shared_ptr<engine::Texture>&) {
  Log("OnPostRender", object());
}
