/*
 * Recounts the vertices and triangles of the scene's meshes at a fixed interval and draws the
 * totals. OnUpdate decides when to count, GetAllObjects overwrites the static totals, and OnGui
 * only reads them.
 */
#include "common/calculate_verts_and_tris.h"

#include <string>

#include "engine/clock.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene.h"
#include "engine/ui/immediate.h"

namespace Game::Utility {
namespace {

/// "1,234,567 verts"
std::string Show(int count, const char* what) {
  std::string text = std::to_string(count);
  // Works from the right: "1234567" becomes "1234,567", then "1,234,567". Stopping at 3 avoids a
  // leading comma in "123,456".
  for (std::size_t at = text.size(); at > 3;) text.insert(at -= 3, ",");
  return text + " " + what;
}

}  // namespace

void CalculateVertsAndTris::OnStart() {
  f_LastInterval = engine::Clock::realTime();
}

void CalculateVertsAndTris::OnUpdate() {
  const float now = engine::Clock::realTime();
  if (now <= f_LastInterval + f_UpdateInterval) return;
  f_LastInterval = now;
  GetAllObjects();
}

void CalculateVertsAndTris::OnGui() {
  engine::UI::Immediate::Button("计算当前场景的定点数和三角数");
  engine::UI::Immediate::Label(Show(verts, "verts"));
  engine::UI::Immediate::Label(Show(tris, "tris"));
}

void CalculateVertsAndTris::GetAllObjects() {
  verts = tris = 0;
  for (const auto& root : engine::Scene::roots()) {
    for (const engine::Renderer* renderer : root->GetAllBelow<engine::Renderer>(false)) {
      if (!renderer->mesh) continue;
      const engine::Geometry& geometry = renderer->mesh->geometry();
      std::size_t indexes = 0;
      for (const auto& part : geometry.parts) indexes += part.size();
      // The number of objects from the renderer up to its root, both included. A mesh of 100
      // vertices two levels below the root adds 300.
      int times = 0;
      for (const engine::Transform* at = &renderer->transform(); at; at = at->parent()) ++times;
      verts += times * static_cast<int>(geometry.vertices.size());
      tris += times * static_cast<int>(indexes / 3);
    }
  }
}

}  // namespace Game::Utility
