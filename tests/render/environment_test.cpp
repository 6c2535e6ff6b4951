/*
 * Lets weather, day and night, wind, water and shadows run in a small land and checks what reaches
 * the shaders, the lights and the drawings. These systems share global state: shader keywords and
 * values, the render settings and one sun that rain, lightning and the time of day all change.
 * Many tests therefore check that a system gives back what it found, or what another system has
 * set meanwhile. Objects are usually set up while inactive and then switched on, since activation
 * is what starts them. Times are simulated, so lengths of showers and transitions follow from
 * frames times seconds.
 */
#include "common/settings/player_prefs_ex.h"
#include "engine/audio/audio.h"
#include "engine/clock.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/render_settings.h"
#include "engine/physics/body.h"
#include "engine/scene/layer.h"
#include "render/environment/color_curve.h"
#include "render/environment/grass_vertex_animation.h"
#include "render/environment/in_wind.h"
#include "render/environment/swap_mesh_rain.h"
#include "render/environment/time_of_day_system.h"
#include "render/environment/water.h"
#include "render/environment/weather_system.h"
#include "render/environment/wind_zone_manager.h"
#include "render/lighting/render_setting_loader.h"
#include "render/quality/game_quality.h"
#include "render/shadow/shadow_render.h"
#include "resources/assets/asset_manager.h"
#include "tests/support/stored_assets.h"
#include "tests/support/world.h"

namespace {

using engine::Camera;
using engine::Color;
using engine::Layer;
using engine::Material;
using engine::RenderSettings;
using engine::Scene;
using engine::SceneObject;
using engine::Shader;
using engine::Texture;
using engine::Vector3;
using engine::Vector4;

/// A land with a sun, somebody who walks there, and the player's camera.
class Environments : public support::World {
 protected:
  // Quality and render settings are global and would carry over from one test to the next. The
  // sun's colour is the one that rain and lightning have to restore.
  Environments() {
    GameQuality::Reset();
    GameQualityBase::mCurrentQualityInfo = {};
    RenderSettings::current() = {};
    camera.object().tag = "MainCamera";
    sun.kind = engine::Light::Kind::Directional;
    sun.color = {0.8f, 0.7f, 0.6f, 1};
    sun.shadowStrength = 1;
  }
  ~Environments() override {
    // The callback set by a test refers to its local variables, so it must be gone before anything
    // else is drawn.
    engine::Gpu::played = nullptr;
    GameQuality::Reset();
    RenderSettings::current() = {};
  }
  static bool On(const char* keyword) { return Shader::globals.enabled(keyword); }
  // Returns the first component alone. Values kept in another one are read directly from the
  // globals.
  static float Global(const char* name) { return Shader::globals.Get<Vector4>(name).x; }

  support::LogCapture log;
  // These members are created before the constructor's body runs, which already uses them.
  Camera& camera = Scene::Create("camera").Add<Camera>();
  engine::Light& sun = Scene::Create("sun").Add<engine::Light>();
  SceneObject& walker = Scene::Create("walker");
};

class Weathers : public Environments {
 protected:
  Weathers() {
    // Switched off while the fields are set, then on again, so that the weather begins with the
    // finished settings.
    land.SetActive(false);
    weather.rain.light.thunder = &sun.object().Add<Thunder>();
    // Showers in these tests are ordered by hand and do not follow the world's time, unless a test
    // turns it on.
    weather.enableWorldTime = false;
    weather.snow.enabled = false;
    // Red is 0.4 in rain and 0.8 without it, which makes red the handy measure of how far a shower
    // has changed the light.
    weather.rain.light.color = {0.4f, 0.4f, 0.5f, 1};
    weather.rain.light.shadowStrength = 0.5f;
    weather.userTarget = &walker.transform();
    land.SetActive(true);
    // A frame without time lets the components start but does not advance the weather.
    Frames(1, 0);
  }
  SceneObject& land = Scene::Create("land");
  WeatherSystem& weather = land.Add<WeatherSystem>();
  using Status = WeatherSystem::Status;
};

TEST_F(Weathers, RainComesStaysAndGoes) {
  weather.rainDay(60, 0, 0, false);
  // Four seconds are about half of the transition: the strength is near 0.5 and red is 0.6, midway
  // between 0.8 and 0.4. Thunder waits until the rain is complete.
  Frames(40, 0.1f);
  EXPECT_EQ(weather.rain.status(), Status::Begin);
  EXPECT_TRUE(On("USE_RAIN") && On("_WATER"));
  EXPECT_NEAR(Shader::globals.Get<Vector4>("_RainStrength").y, 0.5f, 0.02f);
  EXPECT_NEAR(sun.color.r, 0.6f, 0.01f) << "half way to the light of rain";
  EXPECT_FALSE(weather.rain.light.thunder->enabled());
  Frames(60, 0.1f);
  EXPECT_EQ(weather.rain.status(), Status::Doing);
  EXPECT_TRUE(weather.rain.light.thunder->enabled());
  EXPECT_EQ(Global("_WaterScaleControl"), 1);
  EXPECT_EQ(sun.shadowStrength, 0.5f);
  // With the 10 seconds before, this makes 62, past the shower's 60, so its end and the way back
  // to the old light are included.
  Frames(520, 0.1f);
  EXPECT_FALSE(On("USE_RAIN") || On("_WATER") || weather.rain.enabled || weather.rain.light.thunder->enabled());
  EXPECT_EQ(sun.color, (Color{0.8f, 0.7f, 0.6f, 1}));
  EXPECT_EQ(sun.shadowStrength, 1);
}

TEST_F(Weathers, WhoeverComesInTheMiddleOfAShowerGetsWet) {
  // Thirty seconds of the shower are already over, so it is at full strength at once, without a
  // transition.
  weather.rainDay(60, 0, 30, true);
  Frames(1);
  EXPECT_EQ(weather.rain.status(), Status::Doing);
  EXPECT_EQ(weather.rain.strengthData().y, 1);
  // The quality forbids weather for a while.
  weather.SetEnabled(false);
  // Switching the weather off takes back the keyword and the light at once, but the shower itself
  // is remembered and continues when it is switched on.
  EXPECT_FALSE(On("USE_RAIN"));
  EXPECT_EQ(sun.color.r, 0.8f);
  weather.SetEnabled(true);
  Frames(1);
  EXPECT_TRUE(On("USE_RAIN") && On("_WATER") && weather.rain.light.thunder->enabled());
  EXPECT_EQ(weather.rain.strengthData().y, 1);

  // Snow replaces rain immediately. The rain has to restore the sun as it goes, or its dim light
  // would remain under the snow.
  weather.snowDay(60, 20);
  Frames(1);
  EXPECT_TRUE(On("USE_SNOW") && !On("USE_RAIN") && !weather.rain.light.thunder->enabled());
  EXPECT_EQ(sun.color.r, 0.8f);
  weather.rainDay(10, 0, 0, false);
  // Half of the 10 seconds, so that coming and going both fit into the shower.
  EXPECT_EQ(weather.rain.transitBeginTime, 5) << "a short shower comes and goes faster";
  Frames(1);
  EXPECT_TRUE(On("USE_RAIN") && !On("USE_SNOW"));
  weather.SetEnabled(false);
  weather.SetEnabled(true);
  Frames(1);
  EXPECT_TRUE(On("USE_RAIN")) << "also one that was ordered once";
  // Stopping lets the rain fade instead of cutting it off, which is why six seconds pass before
  // the check.
  weather.stopRain();
  Frames(60, 0.1f);
  EXPECT_FALSE(On("USE_RAIN") || weather.rain.enabled);
}

TEST_F(Environments, DropsFallAroundWhoeverIsThereWhenTheyArrive) {
  support::StoredAssets assets;
  // The prefabs are given as Lua text under the paths the weather loads from: one with falling
  // drops and one with a sound that loops.
  assets.Install({{"Effect", "return Object 'effect' {}"},
                  {"Effect/Prefab/Camera/g_rain_00_scene", "return Object 'drops' { ParticleSystem {} }"},
                  {"Effect/Prefab/Camera/g_rain_00_camera",
                   "return Object 'curtain' { AudioSource { loop = true, playOnStart = true, "
                   "clip = AudioClip { seconds = 1, notes = { { 'String', 440, 0, 1, 1 } } } } }"}});
  auto& weather = Scene::Create("land").Add<WeatherSystem>();
  SceneObject& other = Scene::Create("other");
  // The second target replaces the first, which is then destroyed. The drops must not be tied to
  // whoever was there when the shower was ordered.
  for (SceneObject* const target : {&walker, &other}) weather.setTarget(&target->transform());
  walker.Destroy();
  Frames(1, 0);
  weather.rainDay(60, 0, 30, false);
  // Loading takes several frames, and the two managers are advanced by hand. The limit of 100 lets
  // a failed load end in the assertion below instead of a hang.
  for (int frame = 0; frame < 100 && !(weather.rain.particles && weather.rain.cone); ++frame) {
    Frames(1);
    Game::Common::AutoLoadManager::GetInstance().UpdateFrame(0);
    Game::Common::AssetManager::GetInstance().UpdateFrame(0);
  }
  ASSERT_TRUE(weather.rain.particles);
  EXPECT_EQ(&weather.rain.particles->transform().root(), &other.transform());

  Frames(2);
  auto& sound = *weather.rain.cone->Get<engine::AudioSource>();
  EXPECT_TRUE(sound.isPlaying()) << "it rained already";
  const float before = sound.volume;
  // The rain's volume is multiplied by the player's setting on each frame, so a change is heard
  // without a new shower.
  PlayerPrefsEx::SetSoundVolume(0.5f);
  Frames(1);
  EXPECT_FLOAT_EQ(sound.volume, before / 2) << "the settings are open while it rains";
  PlayerPrefsEx::SetSoundVolume(1);

  weather.rain.FadeOut();
  // Ten seconds bring the sound to about half and twelve more end it, so the fade takes roughly 20
  // seconds.
  Frames(10, 1);
  EXPECT_NEAR(sound.volume, before / 2, before / 8) << "it fades with the rain";
  EXPECT_TRUE(sound.isPlaying());
  Frames(12, 1);
  EXPECT_FALSE(sound.isPlaying());
  EXPECT_NEAR(sound.volume, 0, 0.03f) << "nothing is heard of it as it stops";

  weather.rainDay(60, 0, 0, false);
  // After 4.2 seconds the sound is near half its volume while the drops have not started to fall
  // yet.
  Frames(21, 0.2f);
  EXPECT_TRUE(sound.isPlaying() && !weather.rain.particles->isPlaying());
  EXPECT_NEAR(sound.volume, before / 2, before / 16) << "it comes with the first drops";
}

TEST_F(Weathers, NightFallsWhileItRains) {
  SceneObject& sky = Scene::Create("sky");
  sky.SetActive(false);
  auto& day = sky.Add<TimeOfDaySystem>();
  // Rain and the time of day now both want to set the same sun.
  day._realTimeLight = true;
  day._lightSun = &sun;
  day._daySunColor = {0.8f, 0.7f, 0.6f, 1};
  day._nightSunColor = {0.2f, 0.3f, 0.6f, 1};
  day._maxDayInstensity = 1;
  day._maxNightInstensity = 0.5f;
  sky.SetActive(true);
  weather.rainDay(60, 0, 30, false);
  // With a gap this long no lightning strikes during the test and changes the measured light.
  weather.rain.light.thunder->gapMin = weather.rain.light.thunder->gapMax = 1000;
  Frames(1);
  EXPECT_EQ(sun.color.r, 0.4f);
  // Night falls during the shower. The intensity follows the night at once, but the colour stays
  // that of the rain.
  Frames(150, 0.1f);
  EXPECT_FALSE(day.isDay());
  EXPECT_FLOAT_EQ(sun.intensity, 0.5f);
  // The shower had 30 seconds left, and 32 have passed in total by the end of these frames.
  Frames(170, 0.1f);
  EXPECT_FALSE(On("USE_RAIN"));
  // The day may have changed again meanwhile, so the night is awaited before its colour is
  // compared.
  FramesUntil([&] { return !day.isDay(); });
  EXPECT_NEAR(sun.color.r, 0.2f, 1e-6) << "the light after rain is that of the night";
}

TEST_F(Weathers, NightThatFallsWhileNobodySeesTheLandIsThereAfterRain) {
  const Color night{0.2f, 0.3f, 0.6f, 1};
  // The light is set while the weather is inactive, so the weather has to learn of it without a
  // frame of its own.
  land.SetActive(false);
  WeatherSystem::Shine(sun, night, 0.5f);
  EXPECT_EQ(sun.color, night);
  land.SetActive(true);
  weather.rainDay(60, 0, 30, false);
  Frames(1);
  EXPECT_EQ(sun.color.r, 0.4f);
  // Stop returns the light in one step. It must be the night's colour, not the one the sun had
  // when the land was created.
  weather.rain.Stop();
  EXPECT_EQ(sun.color, night);
}

TEST_F(Weathers, ShowerWaitsUntilTheLandIsSeen) {
  weather.enableWorldTime = true;
  weather.rainDay(1e6f, 0, 0, true);
  Frames(1);
  land.SetActive(false);
  // Setting a target on an inactive land must not start the rain. It resumes when the land is
  // active again, since the shower is far from over.
  weather.setTarget(&walker.transform());
  EXPECT_FALSE(On("USE_RAIN"));
  land.SetActive(true);
  Frames(1);
  EXPECT_TRUE(On("USE_RAIN"));
}

TEST_F(Weathers, LightningFlickersAndLeavesTheLightAsItWas) {
  Thunder& thunder = *weather.rain.light.thunder;
  // Equal limits fix the pause between flashes at 0.3 seconds, so one comes well within the 12
  // seconds the loop allows.
  thunder.gapMin = thunder.gapMax = 0.3f;
  thunder.SetEnabled(true);
  bool flashed = false;
  for (int i = 0; i < 600 && !flashed; ++i) {
    Frames(1, 0.02f);
    flashed |= sun.intensity > 1.2f;
  }
  EXPECT_TRUE(flashed);
  // Switched off in the middle of a flash, it still has to put back the colour and the intensity
  // of 1.
  thunder.SetEnabled(false);
  EXPECT_EQ(sun.color, (Color{0.8f, 0.7f, 0.6f, 1}));
  EXPECT_EQ(sun.intensity, 1);
}

TEST_F(Environments, DayBecomesNightAlsoBehindAStage) {
  Material noon(Shader::Find("Kestrim/Skybox/Skybox6Sides")), moon(noon);
  SceneObject& sky = Scene::Create("sky");
  sky.SetActive(false);
  auto& day = sky.Add<TimeOfDaySystem>();
  day._changeTime = 4;
  day._startTime = 9;  // one second before it changes, at most
  day._daySkyboxMat = &noon;
  day._NightSkyboxMat = &moon;
  day._changeFog = true;
  day._nightFogColor = {1, 0, 0, 1};
  sky.SetActive(true);
  EXPECT_EQ(RenderSettings::current().skybox.get(), &noon);
  // The change begins after one second at the latest, so of these 2.5 seconds at least 1.5 belong
  // to it: 1.5 / 4 = 0.375, above the 0.3 expected below.
  Frames(25, 0.1f);
  EXPECT_TRUE(On("_CHANGE_LIGHTMAPING"));
  const float dusk = Global("_DayTime");
  EXPECT_GT(dusk, 0.3f);
  // Red runs from 0 by day to 1 at night, so it equals the progress itself.
  EXPECT_FLOAT_EQ(RenderSettings::current().fogColor.r, dusk);
  // During the change a material of its own is shown, so that neither noon nor moon is altered.
  EXPECT_EQ(RenderSettings::current().skybox->name, "timeOfDay");

  auto& usual = Scene::Create("usual").Add<RenderSettingLoader>();
  RenderSettingLoader::dftData = &usual;
  // The defaults are saved at dusk. Returning to them unchanged after the stage would bring back a
  // half-finished evening.
  RenderSettingLoader::SaveDefault();
  SceneObject& stage = Scene::Create("stage");
  stage.Add<RenderSettingLoader>();
  Frames(40, 0.1f);
  EXPECT_FALSE(day.isDay() || On("_CHANGE_LIGHTMAPING"));
  EXPECT_EQ(RenderSettings::current().fogColor.r, 0.62f) << "the stage keeps its own air";
  // Leaving the stage has to yield the night that was reached meanwhile, though it was not shown
  // on the stage.
  stage.SetActive(false);
  EXPECT_EQ(RenderSettings::current().skybox.get(), &moon) << "and outside it is night";
  EXPECT_EQ(RenderSettings::current().fogColor.r, 1);
  sky.SetActive(false);
  EXPECT_EQ(Global("_DayTime"), 0) << "other scenes have their own day";
  // The pointer is static and the object belongs to this test, so it is cleared before the scene
  // goes.
  RenderSettingLoader::dftData = nullptr;
  RenderSettingLoader::Clear();
}

TEST_F(Environments, TheDayGoesOnWhileSomebodyIsElsewhere) {
  SceneObject& sky = Scene::Create("sky");
  auto& day = sky.Add<TimeOfDaySystem>();
  day.enableWorldTime = true;
  // Lets the time pass in a single frame while the object is inactive. The frame of zero seconds
  // afterwards only lets it take up the current time.
  const auto isDayAfter = [&](float seconds) {
    sky.SetActive(false);
    Frames(1, seconds);
    sky.SetActive(true);
    Frames(1, 0);
    return day.isDay();
  };
  const bool before = isDayAfter(0);
  // Day and night take 10 seconds each. After 10 it has changed, after another full 20 it is the
  // same as then, and the last 10 bring back the beginning.
  EXPECT_NE(isDayAfter(10), before);
  EXPECT_NE(isDayAfter(20), before);
  EXPECT_EQ(isDayAfter(10), before);
}

TEST_F(Environments, RenderersOfALightmapShareAMaterial) {
  Texture day[2] = {Texture(1, 1), Texture(1, 1)}, night(1, 1);
  Material stone(Shader::Find("Scene/Lit"));
  SceneObject& sky = Scene::Create("sky");
  sky.SetActive(false);
  auto& system = sky.Add<TimeOfDaySystem>();
  system._dayLightmapTex = {&day[0], &day[1]};
  system._nightLightmapTex = {&night, &night};
  engine::Renderer* walls[4];
  for (int i = 0; i < 4; ++i) {
    walls[i] = &sky.AddChild("wall").Add<engine::Renderer>();
    walls[i]->SetSharedMaterial(&stone);
    // The walls get the indices 0, 1, 2 and 0. The first and last can share one material, and
    // index 2 has no texture, so that wall keeps the original.
    walls[i]->lightmapIndex = i % 3;  // there is no third one
  }
  sky.SetActive(true);
  EXPECT_EQ(walls[0]->sharedMaterial(), walls[3]->sharedMaterial());
  EXPECT_NE(walls[0]->sharedMaterial(), walls[1]->sharedMaterial());
  EXPECT_EQ(walls[2]->sharedMaterial(), &stone);
  EXPECT_EQ(walls[1]->sharedMaterial()->Get<engine::Ptr<const Texture>>("_LightMapTexDay").get(), &day[1]);
}

TEST_F(Environments, AColorComesAndGoesByACurve) {
  auto& curve = Scene::Create("curve").Add<ColorCurve>();
  const Color before = RenderSettings::current().ambientLight;
  curve.colorTarget = {1, 0, 0, 1};
  // The curve ends at full colour, so the return to the old light comes from the end of the
  // duration and not from the curve.
  curve.curve = {{0, 0, 0, 1}, {1, 1, 1, 0}};
  curve.duration = 1;
  curve.StartCurve();
  Frames(9, 0.1f);
  EXPECT_GT(RenderSettings::current().ambientLight.r, 0.9f);
  Frames(3, 0.1f);
  EXPECT_EQ(RenderSettings::current().ambientLight, before);
}

TEST_F(Environments, WindBlowsAlongAndAround) {
  SceneObject& winds = Scene::Create("winds");
  winds.Add<WindZoneManager>();
  auto& along = winds.AddChild("along").Add<WindZone>();
  along._windMain = 2;
  // Without pulses the wind is a constant 2, which can be compared exactly.
  along._windPulseMagnitude = 0;
  const engine::Bounds grass{{0, 1, 10}, {1, 1, 1}};
  Frames(1);
  const auto wind = [&] { return WindZoneManager::GetInstance().ComputeWindsForce(grass); };
  EXPECT_EQ(wind(), (Vector4{0, 0, 2, 1}));
  along._mode = WindField::Mode::Spherical;
  along._radius = 18;
  // It blows from the zone at the origin to a point half a unit above the centre of the grass: y =
  // 1.5 and z = 10.
  const Vector4 around = wind();
  EXPECT_NEAR(around.z / around.y, 10 / 1.5f, 1e-4) << "towards a place in its upper half";
  EXPECT_NEAR(around.w, 0.75f, 1e-4);
  // The grass is 10 away, out of a radius of 9, so there is no wind at all.
  along._radius = 9;
  EXPECT_EQ(wind(), Vector4());

  Material meadow(Shader::Find("Scene/Lit"));
  meadow.Set("_Wight", 1.0f);
  SceneObject& patch = Scene::Create("patch");
  patch.transform().localPosition = walker.transform().localPosition = {0, 0, 10};
  auto& renderer = patch.Add<engine::Renderer>();
  renderer.SetSharedMaterial(&meadow);
  patch.Add<InWind>();
  Frames(1);
  // No camera renders here, so the event before drawing is raised by hand. It is what chooses the
  // material to draw with.
  renderer.willDraw(camera);
  // Without wind the shared material itself is drawn. A copy is used just where values differ, as
  // in the next step.
  EXPECT_EQ(renderer.drawnMaterial(0), &meadow) << "no wind reaches it";
  along._mode = WindField::Mode::Directional;
  renderer.willDraw(camera);
  EXPECT_EQ(renderer.drawnMaterial(0)->Get<Vector4>("_Wind").z, 2);
  // An empty list of materials must not be indexed when the next drawing comes.
  renderer.SetSharedMaterials({});  // as scripts may
  renderer.willDraw(camera);
  renderer.SetSharedMaterial(&meadow);

  auto& grassy = patch.Add<GrassVertexAnimation>();
  // A trigger reports who enters without holding them up. The walker stands in the same place, so
  // receiving a collider and a body is enough to touch the grass.
  patch.Add<engine::Collider>().trigger = true;
  Frames(1);
  walker.Add<engine::Collider>();
  walker.Add<engine::Body>();
  const auto bent = [&] { return renderer.drawnMaterial(0)->Get<Vector4>("_Wight").x; };
  Frames(10, 0.03f);
  EXPECT_GT(bent(), 3);
  // Another 3.3 seconds exceed the end time of 3, after which the grass goes back to the shared
  // material.
  Frames(110, 0.03f);
  EXPECT_EQ(renderer.drawnMaterial(0), &meadow);
  EXPECT_EQ(grassy.endtime, 3);

  // The copy brings a second manager and a second zone. If zones were registered twice, the wind
  // would be more than 2.
  Scene::Clone(winds);
  Frames(1);
  EXPECT_EQ(wind(), (Vector4{0, 0, 2, 1})) << "those of a copy blow once as well";
}

TEST_F(Environments, TwoMeshesOfRainTakeTurns) {
  SceneObject& cone = Scene::Create("cone");
  SceneObject& mesh = cone.AddChild("rain");
  auto& rain = cone.Add<SwapMeshRain>();
  rain._rainObj = &mesh;
  rain._target = &walker.transform();
  Frames(1);
  engine::Transform& copy = cone.transform().child(1);
  // The target jumps far away. The copy moves first and the original stays at 0 until its turn
  // comes in the next 21 frames, so they are not both moved at once.
  walker.transform().localPosition = {50, 0, 0};
  Frames(21);
  EXPECT_NEAR(copy.position().x, 50, 2);
  EXPECT_EQ(mesh.transform().position().x, 0);
  Frames(21);
  EXPECT_NEAR(mesh.transform().position().x, 50, 2);
  rain.showRain(false);
  EXPECT_FALSE(mesh.active() || copy.object().active());
}

TEST_F(Environments, WaterMirrorsTheLand) {
  Material blue(Shader::Find("Kestrim/Water/Water")), stone(Shader::Find("Scene/Lit"));
  engine::Mesh quad;
  quad.Change().AddQuad({-5, -5, 10, 10});
  // Places a square with the given material. The objects share one mesh, so two with the same
  // material may be drawn together.
  const auto show = [&](const char* name, Material& material, Vector3 place) -> SceneObject& {
    SceneObject& object = Scene::Create(name);
    object.transform().localPosition = place;
    auto& renderer = object.Add<engine::Renderer>();
    renderer.mesh = &quad;
    renderer.SetSharedMaterial(&material);
    return object;
  };
  SceneObject& wall = show("wall", stone, {0, 0, 9});
  SceneObject& pond = show("pond", blue, {0, -1, 5});
  auto& water = pond.Add<Water>();
  water.m_ReflectLayers = water.m_RefractLayers = ~0u;
  water.m_WaterMode = Water::WaterMode::RefleAndRefra;
  // Half a second at speed 3 makes 1.5 and -1.5. Whole turns are dropped and the sign is kept,
  // which leaves 0.5 and -0.5.
  water.m_MoveDirection = {3, -3, 0, 0};
  Frames(1, 0.5f);
  EXPECT_EQ(water.texOffsets().x, 0.5f) << "1.5 is as good as 0.5";
  EXPECT_EQ(water.texOffsets().y, -0.5f);
  EXPECT_EQ(pond.layer, static_cast<int>(Layer::Water));

  std::map<const Texture*, std::size_t> drawn;  // how many things into each
  // Counts places, not drawings, because one drawing can show several objects. The number of keys
  // is the number of targets drawn into.
  engine::Gpu::played = [&](const engine::Drawing& drawing) { drawn[&drawing.target] += drawing.places.size(); };
  // Switched on so that the check after drawing shows whether the water leaves the fog as it was.
  RenderSettings::current().fog = true;
  const auto draw = [&] {
    drawn.clear();
    Camera::RenderAll();
    return drawn.size();
  };
  // The three targets are the screen, the reflection and the refraction.
  EXPECT_EQ(draw(), 3u);
  EXPECT_EQ(drawn[water.reflection()], 1u) << "the wall, but no water";
  EXPECT_TRUE(RenderSettings::current().fog);
  // The mirrored views use cameras of their own, yet the material must end up with the matrix of
  // the camera that is rendering.
  EXPECT_EQ(blue.Get<engine::Matrix>("_viewProj"), camera.projection() * camera.worldToCamera());
  EXPECT_EQ(Shader::globals.Get<Vector4>("_CameraPosition").y, 0) << "the picture's own eye again";
  // A new size is noticed at the next drawing, which replaces the texture.
  water.m_TextureSize = 64;
  draw();
  EXPECT_EQ(water.reflection()->width(), 64);

  // The first drawing fills the reflection, and the second finds it ready and draws just the
  // screen.
  water.changeQuality(Water::Quality::Medium_Cubemap);
  draw();
  EXPECT_EQ(draw(), 1u) << "only once";
  water.SetEnabled(false);
  EXPECT_EQ(water.reflection(), nullptr);
  water.SetEnabled(true);
  EXPECT_EQ(draw(), 2u) << "anew, since it was given back";
  water.changeQuality(Water::Quality::Low);
  EXPECT_EQ(draw(), 1u);
  water.changeQuality(Water::Quality::Disable);
  EXPECT_TRUE(blue.enabled("Q_WATER_SIMPLE") && !water.enabled());

  show("hill", stone, {0, 0, 9});
  SceneObject& lake = show("lake", blue, {0, -1, 5});
  // The list restricts the reflection to the wall, although the hill has the same place, mesh and
  // material.
  lake.Add<RenderQueue_Water>()._layerObjLst = {&wall.transform()};
  auto& choosy = lake.Add<Water>();
  choosy.m_WaterMode = Water::WaterMode::RefleAndRefra;
  choosy.m_RefractLayers = ~0u;
  Texture picture(8, 8);
  auto& next = Scene::Create("next").Add<Camera>();
  // Rendered after the main camera and limited to layer 0, so it would miss the wall if the water
  // had left it in another layer.
  next.order = camera.order + 1;
  next.cullingMask = 1;
  next.target = &picture;
  Frames(1);
  draw();
  EXPECT_EQ(drawn[choosy.reflection()], 1u) << "the wall, not the hill";
  EXPECT_EQ(drawn[choosy.refraction()], 2u) << "both are seen through it";
  EXPECT_EQ(drawn[&picture], 2u) << "the wall is back in its layer";
}

TEST_F(Environments, FiguresCastShadowsAroundTheirTarget) {
  auto& shadows = camera.object().Add<ShadowRender>();
  shadows.setShadowQuality(ShadowRender::ShadowQuality::Medium, false);
  EXPECT_EQ(shadows._ShadowLayers, 0u);
  shadows.setShadowQuality(ShadowRender::ShadowQuality::Low, false);
  // At low quality only figures of the layers User and Pet cast these shadows, one bit for each.
  // At medium quality the mask is empty.
  EXPECT_EQ(shadows._ShadowLayers, 1u << static_cast<int>(Layer::User) | 1u << static_cast<int>(Layer::Pet));
  shadows.OpenShadow(&walker.transform(), true);
  // A second component of the same kind, to show that the keyword is shared and stays on until the
  // last of them is switched off.
  auto& others = Scene::Create("other").Add<ShadowRender>();
  EXPECT_TRUE(On("USE_SHADOW_EFFECT"));
  std::vector<engine::Rect> areas;
  engine::Gpu::played = [&](const engine::Drawing& drawing) {
    // The scene's own drawings are skipped. What remains are the areas used in the shadow texture.
    if (&drawing.target == shadows.RtShowmap()) areas.push_back(drawing.area);
  };
  for (int i = 0; i < 2; ++i) camera.Render();
  // The first rendering clears the whole texture and then draws, the second just draws, which
  // makes three.
  ASSERT_EQ(areas.size(), 3u) << "the border is cleared once";
  EXPECT_EQ(areas[0], engine::Rect());
  // A margin of 2 on each side of 1020 makes 1024. The margin stays empty so that shadows do not
  // smear beyond the edge.
  EXPECT_EQ(areas[2], (engine::Rect{2, 2, 1020, 1020}));
  EXPECT_EQ(Global("_shadowAlpha"), 0.5f);

  others.SetEnabled(false);
  EXPECT_TRUE(On("USE_SHADOW_EFFECT"));
  shadows.SetEnabled(false);
  EXPECT_FALSE(On("USE_SHADOW_EFFECT"));
  shadows.CloseShadow(true);
  // With medium quality as the global setting, opening the shadow must leave the component off and
  // create no texture.
  GameQualityBase::mCurrentQualityInfo.ShadowQuality = QualityLevelType::Medium;
  shadows.OpenShadow(&walker.transform(), true);
  EXPECT_TRUE(!shadows.enabled() && !shadows.RtShowmap());
}

}  // namespace
