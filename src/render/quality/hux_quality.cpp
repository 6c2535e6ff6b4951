/*
 * Grades the device from its memory, its graphics version and, if readable, its Android version,
 * and tests by a real drawing whether a shader works. GetHardwareQuality gathers the facts and
 * Grade judges them without asking the device, so it can be tried with made-up values. The shader
 * test builds a tiny scene, renders it once, reads the picture back and removes the scene.
 */
#include "render/quality/hux_quality.h"

#include <optional>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/device/device.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene.h"

using Game::Common::GameDebugLog;

HuxQuality::QualityLevel HuxQuality::GetHardwareQuality() {
  using Facts = engine::Device;
  return Grade({Facts::operatingSystem(), engine::Gpu::info().version.starts_with("OpenGL ES 2"), Facts::systemMemory(),
                Facts::graphicsMemory()});
}

HuxQuality::QualityLevel HuxQuality::Grade(const Device& device) {
  int major = 0, middle = 0, minor = 0;
  // Stays false for other systems and for versions without three numbers; then memory alone
  // decides below.
  const bool known = GetAndroidVersion(device.operatingSystem, major, middle, minor);
  // One of these is enough for Low, however new the system is.
  if (device.openGlEs2 || device.systemMemory < 3000 || device.graphicsMemory < 513) return QualityLevel::Low;
  if (known && major < 6) return major < 5 ? QualityLevel::Low : QualityLevel::Medium;
  // Both limits must be met: 6000 MB with 2048 MB of graphics memory is High, but with 1024 MB it
  // is Medium, as that limit itself does not count.
  return device.systemMemory >= 5000 && device.graphicsMemory > 1024 ? QualityLevel::High : QualityLevel::Medium;
}

bool HuxQuality::GetAndroidVersion(std::string_view operatingSystem, int& major, int& middle, int& minor) {
  constexpr std::string_view kBegin = "Android OS ";
  if (!operatingSystem.starts_with(kBegin)) return false;
  operatingSystem.remove_prefix(kBegin.size());
  const std::size_t blank = operatingSystem.find(' ');
  // Three numbers with two dots take at least five characters, as in "8.1.0".
  if (blank == operatingSystem.npos || blank < 5) return false;
  std::string_view version = operatingSystem.substr(0, blank);
  int numbers[3] = {}, count = 0;
  while (!version.empty()) {
    const std::string_view part = version.substr(0, version.find('.'));
    // Takes off the part and its dot; the last part has no dot, so the minimum keeps the cut
    // within the text.
    version.remove_prefix(std::min(part.size() + 1, version.size()));
    // Doubled dots do not count as numbers: "8..1.0" reads like "8.1.0".
    if (part.empty()) continue;
    const auto number = core::TryParseNumber<int>(part);
    // Refuses a fourth number before it could be written past the array.
    if (!number || count == 3) return false;
    numbers[count++] = *number;
  }
  if (count != 3) return false;
  // The results are written only on success, so a failed call leaves the caller's values alone.
  major = numbers[0], middle = numbers[1], minor = numbers[2];
  GameDebugLog::Log("Andorid Version : " + std::to_string(major));
  return true;
}

bool HuxQuality::CheckCartoonShader() {
  static bool failed = false;
  // A shader that is not found does not set the flag, so a later call looks for it again.
  engine::Shader* const shader = failed ? nullptr : engine::Shader::Find("Cartoon/BlinnPhongPoint4");
  if (!shader) return false;

  engine::Texture picture(2, 2);
  engine::Material material(shader);
  material.Enable("_Hux_LIGHT_POINT4_LAMBERT");
  engine::Mesh square;
  square.Change().AddQuad({-1, -1, 2, 2});

  engine::SceneObject& place = engine::Scene::Create("CheckCartoonShader");
  place.transform().localPosition = {4000, 0, 0};
  auto& camera = place.Add<engine::Camera>();
  // Disabled so that it takes no part in the usual frames; the one drawing is asked for by hand
  // below.
  camera.SetEnabled(false);
  camera.clear = engine::Camera::Clear::Color;
  camera.background = {0, 0, 0, 1};
  camera.nearPlane = 0.1f;
  camera.farPlane = 0.5f;
  camera.target = &picture;
  engine::SceneObject& quad = place.AddChild("quad");
  // Must lie between the near plane at 0.1 and the far plane at 0.5, or the camera would cut it
  // away.
  quad.transform().localPosition = {0, 0, 0.35f};
  auto& renderer = quad.Add<engine::Renderer>();
  renderer.mesh = &square;
  renderer.SetSharedMaterial(&material);

  camera.Render();
  const auto seen = engine::Gpu::Read(picture);
  // Removed at once, because camera and renderer point to the picture, mesh and material, which
  // end with this function.
  place.DestroyNow();
  // A picture that cannot be read or is empty counts as a failure too.
  failed = !seen || seen->pixels().empty() || seen->pixels()[0] == 0;
  return !failed;
}
