/*
 * Post-processing effects are hung on one camera before a tiny scene and judged from outside: by
 * how many drawings a frame takes, how wide their targets are, which pixels come out and whether a
 * component is still enabled. The fixture hooks `Gpu::played`, so that each drawing lands in
 * `targets`; `Draw` runs a frame, empties that list, renders all cameras and returns the new
 * count. A test compares such counts with one taken before its effect was at work. Screen size,
 * render settings, quality and the hook are static state, which the constructor sets and the
 * destructor puts back.
 */
#include <numeric>

#include "common/log/singleton.h"
#include "common/time/timer_manager.h"
#include "engine/device/screen.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/render_settings.h"
#include "render/post/assert_util.h"
#include "render/post/bloom_dual_filter.h"
#include "render/post/bloom_optimized.h"
#include "render/post/blur_optimized_fade_in.h"
#include "render/post/contrast.h"
#include "render/post/distort_effect.h"
#include "render/post/distortion_shock_wave.h"
#include "render/post/dof_controller.h"
#include "render/post/finder_util.h"
#include "render/post/flashscale.h"
#include "render/post/focus.h"
#include "render/post/god_rays.h"
#include "render/post/outlined_object_fx.h"
#include "render/post/post_rain_drop_flow.h"
#include "render/post/post_rain_drop_over_lens.h"
#include "render/post/ppp_holder.h"
#include "render/post/radial_blur.h"
#include "render/post/screen_effect_manager.h"
#include "render/post/turbulence.h"
#include "render/post/turbulent_effect.h"
#include "render/quality/game_quality.h"
#include "render/quality/graphic_quality.h"
#include "tests/support/world.h"
#include "world/camera/tp_camera.h"

namespace {

using engine::Camera;
using engine::Gpu;
using engine::Material;
using engine::Scene;
using engine::SceneObject;
using engine::Screen;
using engine::Shader;
using engine::Texture;

/// A bright wall behind a dark one, and the player's camera before both.
class ImageEffects : public support::World {
 protected:
  ImageEffects() {
    Screen::SetResolution(64, 36, false);
    engine::RenderSettings::current() = {};
    camera.object().tag = "MainCamera";
    camera.clear = Camera::Clear::Color;
    camera.farPlane = 100;
    near.Change().AddQuad({-1, -1, 1, 2});
    far.Change().AddQuad({-40, -40, 80, 80});
    // The near wall has to be shown first: later tests take `Renderer::all()[0]` and expect this
    // one, with its corner at (-1, -1, 3). Both distances, 3 and 60, lie within the far plane of
    // 100.
    Show(near, bright, 3);
    Show(far, dark, 60);
    dark.Set("_Color", engine::Color{0.1f, 0.2f, 0.4f, 1});
    // The hook captures this fixture and writes to its `targets`, so it must be gone before the
    // fixture is.
    Gpu::played = [this](const engine::Drawing& drawing) {
      targets.push_back({&drawing.target, drawing.target.width()});
    };
  }
  ~ImageEffects() override {
    Gpu::played = nullptr;
    Gpu::Close();
    BlurOptimizedMod::Clear();
    GameQuality::Reset();
  }
  void Show(engine::Mesh& mesh, Material& material, float distance) {
    auto& renderer = Scene::Create("wall").Add<engine::Renderer>();
    renderer.transform().localPosition.z = distance;
    renderer.mesh = &mesh;
    renderer.SetSharedMaterials({&material});
  }
  template <class T>
  T& On() {
    return camera.object().Add<T>();
  }
  /// One more frame of no length. How many drawings it took.
  std::size_t Draw(float seconds = 0) {
    Frames(1, seconds);
    // Emptied after the frame and before rendering, so that nothing recorded during `Frames` is
    // counted.
    targets.clear();
    Camera::RenderAll();
    return targets.size();
  }
  /// The picture as its device has it; nothing without one.
  static std::vector<std::uint8_t> Picture() {
    const auto read = Gpu::Read(Camera::screen());
    return read ? read->pixels() : std::vector<std::uint8_t>();
  }

  support::LogCapture log;
  Camera& camera = Scene::Create("camera").Add<Camera>();
  engine::Mesh near, far;
  // Declared before the materials that take its address. `bright` leaves `_Color` alone and so is
  // drawn with the default of one in each channel; only `dark` sets a colour.
  Shader plain{"plain", "uniform vec4 _Color = vec4(1);\nvoid main() { pixel = _Color; }"};
  Material bright{&plain}, dark{&plain};
  std::vector<std::pair<const Texture*, int>> targets;  // and how wide they are
  Material focus{Shader::Find("Image/Focus")}, contrast{Shader::Find("Image/Contrast")};
};

// One effect after another goes through the same life on the same camera: it works, keeps to its
// textures, outlives a lost device and a resized window, is switched off and destroyed. Each one
// must leave the camera as it found it, since the next is measured against the same `plain` count.
TEST_F(ImageEffects, CostNothingOnceTheyAreOffAndSurviveEveryChange) {
  const bool draws = Gpu::Open();
  // Makers instead of finished effects: each is called in its own turn of the loop, so no two
  // effects are on the camera together.
  const std::function<ImageEffect&()> kEffects[] = {
      [&]() -> ImageEffect& {
        auto& bloom = On<BloomOptimized>();
        bloom.fastBloomShader = Shader::Find("Image/BloomOptimized");
        bloom.downIteration = 2;
        return bloom;
      },
      [&]() -> ImageEffect& {
        auto& bloom = On<BloomDualFilter>();
        bloom.fastBloomShader = Shader::Find("Image/BloomDualFilter");
        bloom.blurIterations = 3;
        return bloom;
      },
      [&]() -> ImageEffect& {
        auto& blur = On<BlurOptimizedMod>();
        blur.blurShader = Shader::Find("Image/BlurOptimized");
        return blur;
      },
      [&]() -> ImageEffect& {
        auto& lens = On<Focus>();
        lens._Material = &focus;
        return lens;
      },
      [&]() -> ImageEffect& {
        auto& pale = On<Contrast>();
        pale._material = &contrast;
        return pale;
      },
      [&]() -> ImageEffect& { return On<GodRays>(); },
      [&]() -> ImageEffect& { return On<PostRainDropFlow>(); },
  };
  // The cost of the bare scene. This local hides the fixture's shader of the same name.
  const std::size_t plain = Draw();
  for (const auto& make : kEffects) {
    ImageEffect& effect = make();
    SCOPED_TRACE(effect.type().name);
    const std::size_t drawings = Draw();
    EXPECT_GT(drawings, plain);
    const std::vector<std::uint8_t> before = Picture();
    // A drawing has one target, so a frame of, say, 8 drawings can touch at most 8 textures. Nine
    // frames together may not touch more than that; an effect that took new textures in each frame
    // would exceed the bound.
    std::set<const Texture*> used;
    for (int i = 0; i < 9; ++i) {
      Draw();
      for (const auto& [target, width] : targets) used.insert(target);
    }
    EXPECT_LE(used.size(), drawings) << "it borrows the same textures again";

    // Only with a real device is there anything to lose. The frame after reopening has to rebuild
    // what the effect kept on the old device, and the pixels must come out the same.
    if (draws) {
      Gpu::Close();
      Gpu::Open();
      Draw();
      EXPECT_EQ(Picture(), before) << "after the device was lost";
    }
    // 40 by 30 differs from 64 by 36 in shape as well as in size. A frame is drawn at the odd size
    // so that the effect adapts to it; then the old size returns, because only pictures of equal
    // size can be compared.
    Screen::SetResolution(40, 30, false);
    Draw();
    Screen::SetResolution(64, 36, false);
    Draw();
    EXPECT_EQ(Picture(), before) << "after the window had another size";
    effect.SetEnabled(false);
    EXPECT_EQ(Draw(), plain);
    // An equal count is not enough: a callback left in `afterRender`, or a depth request left on
    // the camera, would outlast the effect.
    EXPECT_TRUE(camera.afterRender.empty() && !camera.drawsDepth);
    camera.object().Destroy(effect);
  }
  EXPECT_FALSE(log.Has("draws nothing")) << "all shaders are good";
}

// The widths of the targets, in the order they are drawn to, show that the costly blur happens in
// reduced pictures.
TEST_F(ImageEffects, WorkInSmallPictures) {
  Screen::SetResolution(1280, 720, false);
  auto& bloom = On<BloomDualFilter>();
  bloom.fastBloomShader = Shader::Find("Image/BloomDualFilter");
  bloom.blurIterations = 3;
  const auto widths = [&] {
    // Joined into one string, so that a failure prints the whole chain and not just the first
    // width that differs.
    std::string all;
    Draw();
    for (const auto& [target, width] : targets) all += std::to_string(width) + " ";
    return all;
  };
  // 1280 / 4 = 320, then halved to 160 and 80: three reduced sizes for three iterations. The way
  // back goes through 160 and 320 to full width.
  EXPECT_EQ(widths(), "1280 320 160 80 160 320 1280 1280 ");
  // The first bloom must be off, or its widths would be mixed into the second chain.
  bloom.SetEnabled(false);
  auto& other = On<BloomOptimized>();
  other.fastBloomShader = Shader::Find("Image/BloomOptimized");
  other.resolution = BloomOptimized::Resolution::Low;
  other.downIteration = 2;
  // Again a quarter to begin with, 320, then two halvings for `downIteration` 2, giving 160 and
  // 80. Two more passes stay at 80 before the picture grows again.
  EXPECT_EQ(widths(), "1280 320 160 80 80 80 160 320 1280 1280 ");
}

TEST_F(ImageEffects, FollowTheQuality) {
  auto& bloom = On<BloomOptimized>();
  bloom.fastBloomShader = Shader::Find("Image/BloomOptimized");
  GameQuality::SetQuality(QualityLevelType::High);
  EXPECT_TRUE(bloom.enabled());
  // Edits the shared description of the current quality in place; nothing follows it until
  // `ChangeGraphicQuality` applies it. The fixture's destructor resets it for the next test.
  GameQualityBase::mCurrentQualityInfo.ScreenBloom = GameQualityBase::mCurrentQualityInfo.DepthOfField = false;
  GraphicQuality::ChangeGraphicQuality();
  EXPECT_FALSE(bloom.enabled());
  // Added while depth of field is off, so it must adopt the current quality on arrival and not
  // wait for the next change. Setting the level again restores the flags edited above.
  const auto& focus = On<Focus>();
  EXPECT_FALSE(focus.enabled());
  GameQuality::SetQuality(QualityLevelType::High);
  EXPECT_TRUE(focus.enabled());
}

// Four timed effects run side by side and each must switch itself off at its own end. Afterwards
// three of them are started again through the manager.
TEST_F(ImageEffects, EndByTheClock) {
  auto& blur = On<RadialBlur>();
  auto& wave = On<DistortionShockWave>();
  auto& push = On<Turbulence>();
  auto& flash = On<Flashscale>();
  flash.isCloseFinish = true;
  push.play(0);
  // A length of zero is raised to a hundredth of a second.
  EXPECT_FLOAT_EQ(push._totalTime, 0.01f);
  // Each effect with the second at which it should end.
  const std::pair<ImageEffect*, float> kEnds[] = {{&push, 0.01f}, {&flash, 0.2f}, {&blur, 0.8f}, {&wave, 3}};
  for (float time = 0; time < 3.3f; time += 0.05f) {
    Draw(0.05f);
    for (const auto& [effect, end] : kEnds) {
      // `time` is taken before the step, so after the draw 0.05 more has passed, and summed floats
      // drift. The span around the end is therefore left open: `flash`, ending at 0.2, must be on
      // at 0.1 and off at 0.45, and nothing is asked between 0.14 and 0.4. The loop runs to 3.3 so
      // that the wave, ending at 3, is still checked after its span.
      if (time > end - 0.06f && time < end + 0.2f) continue;
      EXPECT_EQ(effect->enabled(), time < end) << effect->type().name << " at " << time;
    }
  }
  ScreenEffectManager::Instance().playWaveEffect(nullptr);
  ScreenEffectManager::Instance().playWaveEffect(&camera);
  ScreenEffectManager::Instance().playRadialBlur();
  ScreenEffectManager::Instance().playTurbulence(1);
  // The references are to the components that ran out above, so the manager must have woken these;
  // adding fresh ones would not pass. `flash` was not asked for and stays off.
  EXPECT_TRUE(wave.enabled() && blur.enabled() && push.enabled() && !flash.enabled());
}

// A wave component on an ordinary object acts as a request: in the next frame the camera gets a
// wave of its own, with the speed copied and the object's place turned into viewport coordinates.
TEST_F(ImageEffects, AWaveBeginsWhereItsEffectStands) {
  SceneObject& landing = Scene::Create("landing");
  landing.Add<DistortionShockWave>()._speed = 0.8f;
  // The place must be read when the frame runs. Read on being enabled, it would still be the
  // origin.
  landing.transform().localPosition = {1, 0, 5};  // later than it was enabled
  Frames(1);
  const auto* const wave = camera.object().Get<DistortionShockWave>();
  ASSERT_TRUE(wave && wave->enabled());
  EXPECT_FLOAT_EQ(wave->_posX, camera.WorldToViewport({1, 0, 5}).x);
  EXPECT_EQ(wave->_speed, 0.8f);
  camera.object().SetActive(false);
  camera.object().SetActive(true);
  EXPECT_FALSE(wave->enabled()) << "the camera has come back to another picture";
  Game::Common::TPCamera::Make();
  engine::Camera& off = *Game::Common::TPCamera::FindCamera();
  off.object().SetActive(false);
  // Off and on again repeats the request, this time while the camera that would show it is
  // inactive.
  landing.SetActive(false);
  landing.SetActive(true);
  Frames(1);
  off.object().SetActive(true);
  const auto* const late = off.object().Get<DistortionShockWave>();
  // Either outcome will do: no wave was put on that camera, or one is there but idle.
  EXPECT_FALSE(late && late->enabled()) << "nobody saw what it belongs to";
}

// An object with `DistortEffect` hides its own renderer and lets a `TurbulentPost` on the main
// camera bend the picture instead, while its steps move, scale and weaken it over one second.
TEST_F(ImageEffects, ThingsPushThePictureAside) {
  SceneObject& object = Scene::Create("push");
  // Kept inactive until mesh and steps are in place, because activation is what starts the play.
  object.SetActive(false);
  object.Add<engine::Renderer>().mesh = &near;
  auto& push = object.Add<DistortEffect>();
  using enum DistortEffect::MoveType;
  push._bumpAmt = 40;
  push._data = {{Move, 0, 0.5f, {2, 0, 0}}, {Scale, 0, 1, {3, 3, 3}}, {DistortReduction, 0, 1, {}}};
  object.SetActive(true);
  auto* const post = camera.object().Get<TurbulentPost>();
  ASSERT_TRUE(post && post->enabled());
  EXPECT_FALSE(object.Get<engine::Renderer>()->enabled()) << "only its push is seen";
  // Both are initialised in order within the one declaration, so `first` really is the earlier
  // frame.
  const std::size_t first = Draw(0.1f), second = Draw(0.1f);
  EXPECT_LT(first, second) << "the picture stays as it is in the first frame";
  Frames(8, 0.1f);
  EXPECT_NEAR(object.transform().localPosition.x, 2, 1e-4);
  // Ten frames of 0.1 have run, but the values are those of nine tenths, as if the first frame
  // only started the clock: scale 1 + (3 - 1) * 0.9 = 2.8, and push 40 * (1 - 0.9) = 4. The move
  // lasts half a second and has already arrived at 2.
  EXPECT_NEAR(object.transform().localScale.x, 2.8f, 1e-4);
  EXPECT_NEAR(post->_bumpAmt, 4, 1e-4);
  // This carries the play past its full second, after which the camera's part must be switched off
  // along with it.
  Frames(3, 0.1f);
  EXPECT_FALSE(push.playing() || post->enabled());
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(object.transform().localPosition.x, 0) << "each time it begins anew";
  EXPECT_TRUE(post->enabled());
}

TEST_F(ImageEffects, ABlurFadesInAndEndsWithItsObject) {
  auto& blur = On<BlurOptimizedFadeIn>();
  blur.blurShader = Shader::Find("Shader/Custom/GaussianBlur");
  blur.SetEnabled(false);
  int steps = 0;
  blur.OnUpdate = [&](Texture&) { ++steps; };
  // The fade runs on the timer manager, not on the component's frames, so the test advances that
  // clock by hand.
  const auto wait = [](float seconds) { Game::Common::TimerManager::GetInstance().UpdateFrame(seconds); };
  // With no time to fade in, the one step happens inside `FadeIn` itself and no timer may remain
  // to repeat it.
  blur.fadeInTime = 0;
  blur.FadeIn(Camera::screen());
  EXPECT_EQ(steps, 1);
  wait(2);
  EXPECT_EQ(steps, 1) << "no timer goes on for ever";
  blur.fadeInTime = 0.5f;
  blur.FadeIn(Camera::screen());
  for (int i = 0; i < 4; ++i) wait(0.05f);
  const int before = steps;
  EXPECT_GT(before, 1);
  camera.object().DestroyNow();
  // 0.2 seconds of the fade had passed and these add 0.45, well beyond its 0.5. A timer still
  // running would call into the destroyed blur and raise the count.
  for (int i = 0; i < 9; ++i) wait(0.05f);
  EXPECT_EQ(steps, before);
}

// The controller is switched on, off and over to another profile, and the number of drawings tells
// whether post-processing is really at work. Most switches are followed by one unmeasured `Draw`
// to let them settle.
TEST_F(ImageEffects, AreFinishedAsTheMainControllerSays) {
  PostProcessProfile shine, mood;
  shine.bloom.enabled = true;
  auto& controller = On<PPController>();
  controller.isMain = true;
  controller.ppp = &shine;
  EXPECT_EQ(PPController::GetMain(), &controller);
  const std::size_t plain = Draw();
  PPController::EnableAll(true, false);
  // Asked twice in a row, it must build its parts once; the log counts the beginnings.
  PPController::EnableAll(true, false);
  EXPECT_EQ(log.Count("CreatePP begin"), 1);
  Draw();
  EXPECT_GT(Draw(), plain);
  {
    // While this object lives, its holder replaces the controller's profile with `mood`, in which
    // no effect is enabled. It is inactive until `ppp` is set.
    SceneObject& hall = Scene::Create("hall");
    hall.SetActive(false);
    hall.Add<PPPHolder>().ppp = &mood;
    hall.SetActive(true);
    Draw();
    EXPECT_EQ(Draw(), plain) << "a profile without effects costs nothing";
    hall.Destroy();
    Frames(1);
    // The volume must let go of the profile when its holder goes. It does not fall back to
    // `shine`, which is why that is set again below.
    EXPECT_EQ(controller.CachePPVolume()->profile, nullptr);
  }
  controller.SetPPProfile(&shine);
  controller.EnablePP(false, false);
  controller.EnablePP(true, false);  // within one frame
  Draw();
  EXPECT_GT(Draw(), plain);
  // The last call decides: off, on, off within one frame must end as off.
  for (const bool on : {false, true, false}) controller.EnablePP(on, false);  // somebody cannot make up their mind
  Frames(1);
  EXPECT_EQ(Draw(), plain);
  controller.EnablePP(true, false);
  Draw();
  EXPECT_GT(Draw(), plain);
  // Measured at once, without a settling frame: this switch has to work in the very next drawing.
  controller.EnablePP_PPLOnly(false);
  EXPECT_EQ(Draw(), plain);
  controller.SetEnabled(false);
  Frames(1);
  EXPECT_EQ(camera.object().Get<PostProcessLayer>(), nullptr);
}

TEST_F(ImageEffects, ALensIsMovedByAClip) {
  PostProcessProfile profile;
  profile.depthOfField = {.enabled = true, .focalLength = 80};
  camera.object().Add<PostProcessVolume>().profile = &profile;
  auto& lens = On<DOFController>();
  Frames(1);
  // In its first frame the lens takes its value from the profile; later changes to its field go
  // the other way. Were the order reversed, its own default would overwrite the 80.
  EXPECT_EQ(lens.focalLength, 80);
  lens.focalLength = 120;
  Frames(1);
  EXPECT_EQ(profile.depthOfField.focalLength, 120);
}

TEST_F(ImageEffects, DrawAsideWhatTheyNeed) {
  OffscreenBuffer& buffer = OffscreenBuffer::Create(16, 8, 24, Texture::Format::Rgba, OffscreenBuffer::DepthMode::None,
                                                    ~0u, Camera::Clear::Color, nullptr, engine::Color(), "");
  EXPECT_FALSE(buffer.Camera()->enabled()) << "it draws when asked";
  // `Render` is called directly here, so the list has to be emptied by hand; `Draw` is what does
  // it otherwise.
  targets.clear();
  buffer.Render(camera);
  ASSERT_EQ(targets.size(), 1u);
  EXPECT_EQ(targets[0].first, buffer.Buffer());
  buffer.SetEnabled(false);
  // Switching off gives the texture back, and switching on makes one of the same size again.
  EXPECT_EQ(buffer.Buffer(), nullptr);
  buffer.SetEnabled(true);
  EXPECT_EQ(buffer.Buffer()->width(), 16);
  buffer.Camera()->SetEnabled(true);  // in every frame
  buffer.SetEnabled(false);
  EXPECT_FALSE(buffer.Camera()->enabled()) << "without a texture it would draw on the screen";

  // Measured with the buffer switched off, so that it adds nothing to the count.
  const std::size_t plain = Draw();
  auto& quad = On<ScreenSpaceQuad>();
  Material line(Shader::Find("Image/Outline")), shape(Shader::Find("Image/Silhouette"));
  quad.material = &line;
  SceneObject& object = Scene::Create("outline");
  object.SetActive(false);
  auto& outline = object.Add<OutlinedObjectFX>();
  outline.replacementShader = shape.shader;
  outline.outputMaterial = &line;
  outline.quads = {&quad};
  // The near wall, whose silhouette is to be outlined.
  outline.meshFilter = engine::Renderer::all()[0];
  object.SetActive(true);
  EXPECT_EQ(Draw(), plain + 3) << "the shape, the line, and the picture in between";
  const engine::Rect area = quad.area();
  // The quad should cover just the outlined mesh, so its area begins where the lower left corner
  // of the near wall falls in the viewport.
  const engine::Vector3 corner = camera.WorldToViewport({-1, -1, 3});
  EXPECT_TRUE(std::abs(area.x - corner.x) < 1e-4 && std::abs(area.y - corner.y) < 1e-4);
  object.SetActive(false);
  EXPECT_EQ(Draw(), plain);
  Scene::Create("no camera").Add<ScreenSpaceQuad>();
  EXPECT_TRUE(log.Has("Component 'no camera' requires a Camera Component to be attached."));
}

// An object with `TurbulentEffect` needs the picture drawn before it, which reaches its shader
// through a global texture.
TEST_F(ImageEffects, GlassSeesWhatIsBehindIt) {
  engine::Renderer& glass = *engine::Renderer::all()[0];
  glass.object().Add<TurbulentEffect>();
  const std::size_t drawings = Draw();
  const auto behind = [] { return Shader::globals.Get<engine::Ptr<const Texture>>("_BeforeFrameRT"); };
  ASSERT_TRUE(behind());
  EXPECT_EQ(behind()->width(), 64);
  // Kept only to compare addresses; it is not followed after the next frame.
  const Texture* const first = behind().get();
  EXPECT_EQ(Draw(), drawings);
  EXPECT_EQ(behind().get(), first) << "it borrows the same texture again";
  glass.object().Get<TurbulentEffect>()->SetEnabled(false);
  Draw();
  EXPECT_LT(Draw(), drawings);
}

TEST_F(ImageEffects, EndWithoutAShaderForFigures) {
  auto& bloom = On<BloomOptimized>();
  bloom.fastBloomShader = Shader::Find("Image/BloomOptimized");
  bloom.bloomActorUser = true;
  bloom.actorLight = &Scene::Create("sun").Add<engine::Light>();
  // Bloom for figures is asked for, but no shader is given for it, so drawing makes the bloom
  // switch itself off. The second round shows that it gives up again after being enabled from
  // outside.
  for (int i = 0; i < 2; ++i) {
    bloom.SetEnabled(true);  // as the quality does
    Draw();
    EXPECT_FALSE(bloom.enabled());
  }
}

TEST_F(ImageEffects, SayWhatTheyLack) {
  Gpu::undrawable.insert(Texture::Format::RedHalf);
  auto& rays = On<GodRays>();
  Frames(1);
  EXPECT_FALSE(rays.enabled());
  EXPECT_TRUE(log.Has("The image effect GodRays has been disabled"));
  // The set is static and the fixture does not reset it, so a format left here would disable
  // effects in later tests.
  Gpu::undrawable.clear();
  auto& any = On<Contrast>();
  EXPECT_FALSE(AssertUtil::NotNull(any, any._material, "_material"));
  EXPECT_TRUE(
      log.Has("Component 'camera' requires that the field or property '_material' of type 'Material' not be null."));
  SceneObject& child = camera.object().AddChild("child");
  child.AddChild("grandchild").Add<Contrast>();
  child.Add<Contrast>();
  // The camera's own, the child's and the grandchild's: the search includes its root and goes
  // deeper than one level.
  EXPECT_EQ(FinderUtil::GetAllComponents<Contrast>(camera.object()).size(), 3u);
}

}  // namespace
