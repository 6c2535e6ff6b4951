/*
 * Checks how a device is graded, how a quality level is chosen and kept, and what follows from it
 * for frame rate, shader keywords, shadows, cameras, weather, resolution, lights and fog. The
 * state under test is largely static, so a test writes a static or calls a setter, plays frames on
 * where a component has to react, and reads the outcome from Shader::globals or the engine's
 * statics. The fixture resets the shared state around each test. Statics it does not name, such as
 * Quality::most, RenderSettings and dftData, are put back by the tests that change them.
 */
#include "engine/device/quality.h"
#include "common/settings/player_prefs_ex.h"
#include "core/debug_build.h"
#include "engine/files/settings_store.h"
#include "engine/graphics/light.h"
#include "render/lighting/flow_timer.h"
#include "render/lighting/hux_light_manager.h"
#include "render/lighting/hux_light_tween.h"
#include "render/lighting/render_setting_loader.h"
#include "render/lighting/system_info_print.h"
#include "render/quality/game_quality.h"
#include "render/quality/graphic_facade.h"
#include "render/quality/graphic_quality.h"
#include "render/quality/hux_quality.h"
#include "render/quality/lod.h"
#include "tests/support/interpreter.h"

namespace {

using engine::Scene;
using engine::SceneObject;
using engine::SettingsStore;
using engine::Shader;
using engine::Vector4;
using enum QualityLevelType;

class Qualities : public support::Interpreter {
 protected:
  // GameQuality outlives a test, so it is reset on both sides: here against what ran earlier in
  // the process, in the destructor against what this test did.
  Qualities() { GameQuality::Reset(); }
  ~Qualities() override {
    GameQuality::Reset();
    SettingsStore::DeleteAll();
    // The quality index and the frame rate belong to the engine and would carry over, as when a
    // test that ends on Medium leaves 30 frames a second behind.
    engine::Quality::index = engine::Quality::kCount - 1;
    engine::Clock::targetFrameRate = 60;
  }
};

TEST_F(Qualities, TellStrongDevicesFromWeakOnes) {
  using Level = HuxQuality::QualityLevel;
  // Several rows differ in one value to pin one rule. On Android 9 the first number alone leads
  // from High at 6000 to Medium at 4000 and Low at 2900. On 8.1.0 with 5000 the second number
  // decides: 1024 is still Medium, 1025 is High. The flag turns 5.1.1 from Medium to Low, and
  // 4.4.4 is Low in spite of numbers that give High on Android 9.
  const std::tuple<HuxQuality::Device, Level> kDevices[] = {
      {{"Android OS 9 / API-28", false, 6000, 2048}, Level::High},
      {{"Android OS 9 / API-28", false, 4000, 2048}, Level::Medium},
      {{"Android OS 9 / API-28", false, 2900, 2048}, Level::Low},
      {{"Android OS 5.1.1 / API-22", false, 4000, 1024}, Level::Medium},
      {{"Android OS 5.1.1 / API-22", true, 4000, 1024}, Level::Low},
      {{"Android OS 4.4.4 / API-19", false, 6000, 2048}, Level::Low},
      {{"Android OS 8.1.0 / API-27", false, 5000, 1024}, Level::Medium},
      {{"Android OS 8.1.0 / API-27", false, 5000, 1025}, Level::High},
      {{"", false, 8000, 4096}, Level::High},
  };
  for (const auto& [device, level] : kDevices) EXPECT_EQ(HuxQuality::Grade(device), level) << device.operatingSystem;
  int a, b, c;
  // A version is three dotted numbers followed by a slash part. These have two numbers, no slash
  // part, a letter for a number, and four numbers. The variables a, b and c are never set here, so
  // they must not be read after a refusal.
  for (const char* none :
       {"Android OS 7.0 / x", "Android OS 8.1.0", "Android OS 8.1.x / y", "Android OS 8.1.0.2 / z"}) {
    EXPECT_FALSE(HuxQuality::GetAndroidVersion(none, a, b, c)) << none;
  }
}

TEST_F(Qualities, AreChosenOnce) {
  // GameQuality::Init reaches into the script for the grade: this table stands in for the real one
  // and answers Medium, which the next checks must find as the level and as 30 frames a second.
  Run(R"(HardwareQuality = {Init = function(self) GameQuality.SetHarewareQuality(1, 2, 3, QualityLevelType.Medium) end})");
  GameQuality::Init();
  EXPECT_EQ(GameQuality::mQualityLevel, Medium);
  EXPECT_EQ(engine::Clock::targetFrameRate, 30);
  // Saving the level that is already in force, with nothing stored, must not leave a key: it came
  // from the hardware and not from the player. Once the player has chosen 3, the same call with
  // Low does write, as 1.
  GameQuality::SaveQualitySetting(Medium, false);
  EXPECT_FALSE(SettingsStore::Has("Game.QualityLevel"));
  PlayerPrefsEx::SetQualityLevel(3);
  EXPECT_EQ(GameQuality::mQualityLevel, High);
  EXPECT_EQ(SettingsStore::GetInt("Game.QualityLevel"), 3);
  GameQuality::SaveQualitySetting(Low, false);
  EXPECT_EQ(SettingsStore::GetInt("Game.QualityLevel"), 1);
  GameQuality::SaveQualitySetting(High, false);
  // Neither 9 nor -5 is a level. Both calls must leave things as they were, the level at High and
  // the hardware at Medium.
  GameQuality::SetQuality(static_cast<QualityLevelType>(9));
  Run("GameQuality.SetHarewareQuality(1, 1, 1, -5)");
  EXPECT_TRUE(GameQuality::mQualityLevel == High && GameQuality::mHardWareLevel == Medium);

  // The lowest stored number is 1 for Low, so 0 names no level. Reset drops the level held in
  // memory, and Init then has to take it from the store.
  SettingsStore::SetInt("Game.QualityLevel", 0);
  GameQuality::Reset();
  GameQuality::Init();
  EXPECT_EQ(GameQuality::mQualityLevel, Low) << "the nearest one";
}

TEST_F(Qualities, SwitchWhatCostsTime) {
  SceneObject& details = Scene::Create("details");
  details.Add<LODCtrl>();
  SceneObject& luxury = Scene::Create("luxury");
  auto& hide = Scene::Create("hide").Add<AutoHideByQuality>();
  hide.minQulity = High;
  hide.objList = {&luxury};
  Frames(1);
  const auto keyword = [](const char* name) { return Shader::globals.enabled(name); };
  // No frame is played between SetQuality and the checks in this test, so components and keywords
  // must be switched within the call. The details go at Low, while the luxury, whose minimum is
  // High, is gone at Medium already.
  GameQuality::SetQuality(Medium);
  EXPECT_TRUE(details.active() && !luxury.active());
  EXPECT_TRUE(keyword("_Hux_LIGHT_POINT4_LAMBERT") && !keyword("LOW"));
  GameQuality::SetQuality(Low);
  EXPECT_FALSE(details.active());
  EXPECT_TRUE(keyword("_Hux_LIGHT_NONE") && keyword("LOW"));
  GameQuality::SetQuality(High);
  EXPECT_TRUE(details.active() && luxury.active());
  EXPECT_TRUE(keyword("_Hux_LIGHT_POINT4_BLINNPHONG") && !keyword("LOW"));
  GameQuality::SetEnableHiFPS(true);
  EXPECT_EQ(engine::Clock::targetFrameRate, -1);
  // High frame rates were never switched off, yet a lower level must bring back the limit of 30
  // and the wait for the screen.
  GameQuality::SetQuality(Medium);
  EXPECT_TRUE(engine::Clock::targetFrameRate == 30 && engine::Quality::verticalSyncs == 1);
}

TEST_F(Qualities, ShadowsComeAndGoWithThem) {
  Scene::Create("sun").Add<engine::ShadowMap>();
  // High comes twice with Medium between, so the keyword has to be taken away and set again, not
  // merely set once. A frame is played before each check.
  for (const auto& [level, hasShadows] : {std::pair(Low, false), {High, true}, {Medium, false}, {High, true}}) {
    GameQuality::SetQuality(level);
    Frames(1);
    EXPECT_EQ(Shader::globals.enabled("USE_SHADOW_EFFECT"), hasShadows);
  }
}

TEST_F(Qualities, HeroesKeepARoundShadowWhereTheMachineBearsNoOther) {
  // This replaces the table of quality rows by one for id 3, the number of High, which wishes for
  // shadow quality 3. With an engine limit of 3 the wish can be met and the round shadow stays
  // off; with 2 it cannot, and the round one takes its place.
  modules->texts["GameConfig/Data/ConfQualityInfo"] =
      "ConfQualityInfo = {keys = {3}, [3] = {id = 3, shadow_quality = 3}}";
  for (const int most : {3, 2}) {
    GameQuality::Reset();
    engine::Quality::most = most;
    GameQuality::SetQuality(High);
    EXPECT_EQ(GameQualityBase::mCurrentQualityInfo.EnablePlayerCircularShadow(), most == 2);
  }
  // The fixture does not restore this one, and a limit of 2 would change the shadows of later
  // tests.
  engine::Quality::most = engine::Quality::kCount - 1;
}

TEST_F(Qualities, UnknownDetailsChangeNothing) {
  auto& details = Scene::Create("camera").Add<LODAndBRDFController>();
  const auto apply = [&](int mode, int level) {
    details.lodMode = static_cast<LODAndBRDFController::LODMode>(mode);
    details.brdfLevel = static_cast<LODAndBRDFController::BRDFLevel>(level);
    Frames(1);
    EXPECT_EQ(Shader::globals.Get<Vector4>("_MaximumLod").x, 300);
    EXPECT_TRUE(Shader::globals.enabled("_USE_BRDF2"));
  };
  // The first pair is a known one and sets 300 and _USE_BRDF2. It has to come first, because the
  // unknown pairs after it are checked against what it left behind.
  for (const auto& [mode, level] : {std::pair(1, 2), {7, 9}, {100, 5}, {-2, -2}}) apply(mode, level);
}

TEST_F(Qualities, TheLogOfAPlayerKeepsQuietAboutTheDevice) {
  SystemInfoPrint::Print();
  // One check serves both kinds of build: the name must be in the log of a debug build and missing
  // from any other.
  EXPECT_EQ(log.Has("deviceName"), core::kDebugBuild);
}

// The least that can be bound to quality: it names Bloom as its effect, so ScreenBloom decides
// about it.
class Glow final : public engine::Component, public IQualityBound {
 public:
  QualityEffect qualityEffect() const override { return QualityEffect::Bloom; }
};

TEST_F(Qualities, GateWhatCamerasShow) {
  SceneObject& camera = Scene::Create("camera");
  camera.tag = "MainCamera";
  camera.Add<engine::Camera>();
  auto& glow = camera.Add<Glow>();
  EXPECT_TRUE(GraphicQuality::InitQuality(glow));
  GameQualityBase::mCurrentQualityInfo.ScreenBloom = false;
  // InitQuality both answers whether the effect is allowed and switches the component, so the two
  // are checked together.
  EXPECT_FALSE(GraphicQuality::InitQuality(glow) || glow.enabled());
  GameQualityBase::mCurrentQualityInfo.ScreenBloom = true;
  // The glow is not handed over here. ChangeGraphicQuality has to find it on the camera and switch
  // it on again by itself.
  GraphicQuality::ChangeGraphicQuality();
  EXPECT_TRUE(glow.enabled());
}

TEST_F(Qualities, AScenesWeatherKnowsItsMapAndStopsOnWeakDevices) {
  SceneObject& scene = Scene::Create("scene");
  auto& facade = scene.Add<GraphicFacade>();
  facade._weatherSystem = &scene.Add<WeatherSystem>();
  // The facade passes its width on to the map of its weather. The check looks at the clone, whose
  // weather is a component of its own, so the link between the two must have been carried over to
  // the copy.
  facade.worldMapWidth = 512;
  const auto& weather = *Scene::Clone(scene).Get<WeatherSystem>();  // as content makes it: whole at once
  EXPECT_EQ(weather.map.width, 512);
  for (const auto level : {Low, High}) {
    // SetWeather goes by the shadow quality of the current row; the quality level itself is not
    // touched in this loop.
    GameQualityBase::mCurrentQualityInfo.ShadowQuality = level;
    GraphicQuality::SetWeather();
    EXPECT_EQ(weather.enabled(), level == High);
  }
}

TEST_F(Qualities, ScreensGetNoLargerThanAllowed) {
  GameQuality::OriginScreenWidth = 2000, GameQuality::OriginScreenHeight = 1000;
  GameQuality::SetScreenInfo(6, 400);
  GameQuality::changeResolutionLevel();
  EXPECT_FALSE(GameQuality::IsNeedChangeResolution()) << "no limit is no picture without pixels";
  // The screen has 400 points to the inch and 300 are allowed, so both sides shrink by 300 / 400:
  // 2000 by 1000 becomes 1500 by 750, which keeps the shape.
  GameQualityBase::mCurrentQualityInfo.MaxPPI = 300;
  GameQuality::changeResolutionLevel();
  GameQuality::setResolution();
  EXPECT_EQ(engine::Screen::width, 1500);
  EXPECT_EQ(engine::Screen::height, 750);
}

TEST_F(Qualities, ShadersKnowFourLights) {
  auto& manager = Scene::Create("lights").Add<HuxLightManager>();
  std::vector<HuxLight*> lamps;
  for (int i = 0; i < 6; ++i) {
    lamps.push_back(&Scene::Create("lamp").Add<HuxLight>());
    lamps.back()->transform().localPosition.x = static_cast<float>(i);
  }
  const auto place = [](const char* name) { return Shader::globals.Get<Vector4>(name); };
  // Six lamps stand at x = 0 to 5, but there are four places, so the fourth holds the lamp at 3
  // and the last two are left out.
  Frames(1);
  EXPECT_EQ(place("_ZLightPos4"), (Vector4{3, 0, 0, 5}));
  EXPECT_EQ(place("_ZLightDir1"), (Vector4{1, 1, 1, 0}));
  // Now lamp 0 is off and lamp 1 at 15.5 lies too far from the centre, while lamp 2 at 14 is still
  // near enough. The four places therefore hold 14, 3, 4 and 5.
  lamps[0]->SetEnabled(false);
  manager.CullSphereCenter = &manager.transform();
  lamps[1]->transform().localPosition.x = 15.5f;
  lamps[2]->transform().localPosition.x = 14;
  Frames(1);
  EXPECT_EQ(place("_ZLightPos1").x, 14);
  EXPECT_EQ(place("_ZLightPos4").x, 5);
  auto& tween = lamps[5]->object().Add<HuxLightTween>();
  // The light is on while the curve is above zero. It climbs from -1 to 1 in 0.2 seconds, so it is
  // still negative after one frame and has passed zero after three more.
  tween.activeCurve = {{0, -1}, {0.2f, 1}};
  Frames(1);
  EXPECT_FALSE(lamps[5]->enabled());
  Frames(3);
  EXPECT_TRUE(lamps[5]->enabled());
  manager.SetEnabled(false);
  // No frame follows the switching off, so the manager must clear its places at that moment, or
  // shaders would keep the old lights.
  EXPECT_EQ(place("_ZLightPos1"), Vector4());
}

TEST_F(Qualities, AGleamComesNowAndThen) {
  auto& flow = Scene::Create("flow").Add<FlowTimer>();
  flow.StopTime = 0.2f;
  float most = 0;
  for (int i = 0; i < 50; ++i) {
    Frames(1);
    most = std::max(most, Shader::globals.Get<Vector4>("_FlowDistance").x);
  }
  // The distance climbs close to 1 without reaching it, then rests at 0 for StopTime. The last
  // check depends on frame 50 falling where it is 0, so another StopTime or frame length may need
  // another count.
  EXPECT_GT(most, 0.9f);
  EXPECT_LT(most, 1);
  EXPECT_EQ(Shader::globals.Get<Vector4>("_FlowDistance").x, 0);
}

TEST_F(Qualities, TheLastSettingsCountAndTheScenesOwnComeBack) {
  auto& fog = engine::RenderSettings::current().fogDensity;
  const engine::RenderSettings before = engine::RenderSettings::current();
  const auto make = [](float density, int weight) {
    SceneObject& object = Scene::Create("hall");
    // The object is asleep before the loader is added, so the loader first acts at
    // SetActive(true), when its fields are filled.
    object.SetActive(false);
    auto& loader = object.Add<RenderSettingLoader>();
    loader.settings.fogDensity = density;
    loader.overScene = weight > 0;
    loader.weight = weight;
    return &object;
  };
  fog = 0.5f;
  SceneObject* const own = make(0, 0);
  // The scene's own loader was made with a density of 0. That 0.5 comes back at the end shows that
  // SaveDefault stores the settings in force at its call.
  RenderSettingLoader::dftData = own->Get<RenderSettingLoader>();
  RenderSettingLoader::SaveDefault();
  // Among loaders that stand over the scene, weight decides and not order: the light one comes
  // last and 0.7 stays, until the heavy one goes and uncovers 0.8.
  SceneObject *const heavy = make(0.7f, 5), *const light = make(0.8f, 3);
  heavy->SetActive(true);
  light->SetActive(true);
  EXPECT_EQ(fog, 0.7f);
  heavy->SetActive(false);
  EXPECT_EQ(fog, 0.8f);
  light->SetActive(false);
  EXPECT_EQ(fog, 0.5f);

  SceneObject& lamp = Scene::Create("SceneLight");
  RenderSettingLoader::SaveDefault();
  SceneObject* const hall = make(0.9f, 0);
  hall->Get<RenderSettingLoader>()->closeSceneLight = true;
  // A loader without overScene takes the scene's place, so the hall with weight 0 hides even the
  // heavy one with weight 5. Among such loaders the latest counts, hence 0.6 during the visit and
  // 0.9 after it.
  heavy->SetActive(true);
  hall->SetActive(true);
  EXPECT_TRUE(fog == 0.9f && !lamp.active());
  SceneObject* const visit = make(0.6f, 0);
  visit->SetActive(true);
  EXPECT_EQ(fog, 0.6f);
  visit->SetActive(false);
  EXPECT_EQ(fog, 0.9f) << "the hall is still there";
  hall->SetActive(false);
  EXPECT_TRUE(fog == 0.7f && lamp.active()) << "the scene is seen again, below what stands over it";
  heavy->SetActive(false);
  // The static would otherwise point to a loader of a scene that is gone.
  RenderSettingLoader::dftData = nullptr;
  engine::RenderSettings::current() = before;
}

}  // namespace
