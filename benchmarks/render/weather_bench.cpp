/*
 * Renders the scene at three quality levels, each with the living parts and without, and times a
 * frame up to reading the picture back. Brook sets up scripts, quality, land and camera in this
 * order, then either builds wind and rain or switches water, wind and shadows off. It lets 30
 * frames and three pictures pass before anything is measured. Its destructor resets quality and
 * scripts for the next benchmark.
 */
#include <benchmark/benchmark.h>

#include "assets/packaged.h"
#include "benchmarks/silent_device.h"
#include "engine/device/quality.h"
#include "engine/device/screen.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/light.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"
#include "render/environment/in_wind.h"
#include "render/environment/water.h"
#include "render/environment/weather_system.h"
#include "render/environment/wind_zone_manager.h"
#include "render/quality/game_quality.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"

/// A picture of the heroes at the brook with all that a quality level lets the weather do there, rain, wind, mirrored
/// water and shadows, against the same picture without.
namespace {

using namespace engine;

class Brook {
 public:
  Brook(QualityLevelType level, bool lives) {
    script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
    script::LuaInstance::Instance().Init("");  // a sheet says what the level allows
    Screen::SetResolution(1280, 720, false);
    GameQuality::SetQuality(level);
    Scene::Clone(land_.Load<SceneObject>());
    // MakeWeather hangs the rain's cone on Camera::main(), so the camera is tagged before that.
    Scene::FindComponent<Camera>()->object().tag = "MainCamera";
    if (lives) {
      MakeWeather(level);
    } else {
      Disable<Water>();
      Disable<InWind>();
      Disable<ShadowMap>();
    }
    for (int i = 0; i < 30; ++i) Loop::Frame(0.05f);
    for (int i = 0; i < 3; ++i) Draw();
  }
  ~Brook() {
    // The objects go first, while archives and device are still open: members are destroyed only
    // after this body, the archives before the device.
    Scene::Clear();
    GameQuality::Reset();
    script::LuaInstance::Instance().Dispose();
    Quality::index = Quality::kCount - 1;
  }

  void Draw() const {
    Loop::Frame(0.02f);
    Camera::RenderAll();
    benchmark::DoNotOptimize(Gpu::Read(Camera::screen()));  // when the device has really done it
  }

 private:
  template <class T>
  static void Disable() {
    // Collected first and switched off afterwards, so that nothing changes in the tree while it is
    // walked.
    std::vector<T*> all;
    for (const auto& root : Scene::roots()) {
      for (T* each : root->template GetAllBelow<T>(true)) all.push_back(each);
    }
    for (T* each : all) each->SetEnabled(false);
  }

  void MakeWeather(QualityLevelType level) {
    SceneObject& winds = Scene::Create("winds");
    winds.Add<WindZoneManager>();
    winds.AddChild("wind").Add<WindZone>();
    // At the lowest level only the wind is made, without sky or rain.
    if (level == QualityLevelType::Low) return;
    SceneObject& sky = Scene::Create("sky");
    // The sky stays inactive until cone, material, particles and target are set, so that the
    // weather does not start with half its fields.
    sky.SetActive(false);
    auto& weather = sky.Add<WeatherSystem>();
    weather.snow.enabled = weather.enableWorldTime = false;
    SceneObject& cone = Scene::Clone(cone_.Load<SceneObject>(), &Camera::main()->object());
    weather.rain.cone = &cone;
    weather.rain.material = cone.Get<Renderer>()->material();
    weather.rain.particles = Scene::Clone(drops_.Load<SceneObject>()).GetBelow<ParticleSystem>(true);
    weather.userTarget = &weather.rain.particles->transform();
    sky.SetActive(true);
    weather.rainDay(1e6f, 0, 100, true);
  }

  const OpenDevice device_;
  const assets::PackagedArchive land_{"scene/brook"}, cone_{"effect/prefab/camera/g_rain_00_camera"},
      drops_{"effect/prefab/camera/g_rain_00_scene"};
};

void Draw(benchmark::State& state, QualityLevelType level, bool lives) {
  const Brook brook(level, lives);
  for (auto _ : state) brook.Draw();
}
// COMPARE(Low) registers living_road_Low/ours and living_road_Low/still; the pasted name LowStill
// keeps the two captures apart. With a fixed count of 4 the library needs no trial runs, each of
// which would build a Brook. Real time includes the wait for the device.
#define COMPARE(level)                                                  \
  BENCHMARK_CAPTURE(Draw, level, QualityLevelType::level, true)         \
      ->Name("living_road_" #level "/ours")                             \
      ->Iterations(4)                                                   \
      ->UseRealTime();                                                  \
  BENCHMARK_CAPTURE(Draw, level##Still, QualityLevelType::level, false) \
      ->Name("living_road_" #level "/still")                            \
      ->Iterations(4)                                                   \
      ->UseRealTime()
COMPARE(Low);
COMPARE(Medium);
COMPARE(High);
#undef COMPARE

}  // namespace
