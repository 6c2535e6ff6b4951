#include "engine/graphics/particle_system.h"
#include "engine/ui/cached_geometries.h"
#include "engine/ui/draw_call.h"
#include "engine/ui/ex_lumo_math.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui_particle_adapter_resolution.h"
#include "engine/ui/ui_particle_widget.h"
#include "tests/support/widgets.h"

namespace engine::UI {
namespace {

using Type = UIBasicSprite::Type;
using Flip = UIBasicSprite::Flip;
using Direction = UIBasicSprite::FillDirection;

using Widgets = WidgetTest<>;

TEST_F(Widgets, SpritesFillTheirRectangleByType) {
  const struct {
    const char* name;
    Type type;
    int width, height;
    std::size_t quads;
    const char *first, *last;  // positions, then hundredths of the texture
  } cases[] = {
      {"plain", Type::Simple, 100, 40, 1, "-50,-20-50,20 50,80-80,100", ""},
      {"framed", Type::Simple, 100, 40, 1, "-50,-20-50,20 0,50-50,100", ""},
      {"plain", Type::Sliced, 100, 40, 1, "-50,-20-50,20 50,80-80,100", ""},
      {"framed", Type::Sliced, 100, 40, 9, "-50,-20--40,-15 0,50-10,55", "30,5-50,20 30,85-50,100"},
      {"plain", Type::Tiled, 100, 20, 4, "-50,-10--20,10 50,80-80,100", "40,-10-50,10 50,80-60,100"},
      {"plain", Type::MirroredSimple_LR, 100, 40, 2, "-50,-20-0,20 50,80-80,100", "0,-20-50,20 80,80-50,100"},
      {"plain", Type::MirroredSimple_UD, 100, 40, 2, "-50,0-50,20 50,80-80,100", "-50,-20-50,0 50,100-80,80"},
      {"plain", Type::MirroredCrossSimple, 100, 40, 4, "-50,0-0,20 50,80-80,100", "50,0-0,-20 50,80-80,100"},
      {"framed", Type::MirroredSliced_LR, 100, 40, 18, "-50,-20--40,-15 0,50-10,55", "40,5-50,20 10,85-0,100"},
      {"plain", Type::MirroredSliced_UD, 100, 40, 2, "-50,0-50,20 50,80-80,100", "-50,-20-50,0 50,100-80,80"},
      {"framed", Type::MirroredCrossSliced, 200, 200, 36, "-100,0--90,5 0,50-10,55", "90,-5-100,0 10,55-0,50"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::string(each.name) + " " + std::to_string(static_cast<int>(each.type)));
    Sprite& sprite = AddSprite(each.name, each.type, each.width, each.height);
    Frames(1);
    ASSERT_EQ(sprite.shape().points.size(), 4 * each.quads);
    EXPECT_EQ(Quad(sprite.shape(), 0), each.first);
    if (each.quads > 1) {
      EXPECT_EQ(Quad(sprite.shape(), each.quads - 1), each.last);
    }
    sprite.object().DestroyNow();
  }
  Sprite& hollow = AddSprite("framed", Type::Sliced, 100, 40);
  hollow.centerType = UIBasicSprite::AdvancedType::Invisible;
  hollow.SetFlip(Flip::Horizontally);
  Frames(1);
  EXPECT_EQ(hollow.shape().points.size(), 32u);
  EXPECT_EQ(Quad(hollow.shape(), 0), "-50,-20--30,-15 50,50-30,55");
  atlas.sprites.push_back({"dot", 90, 90, 4, 4, {}, {}});
  const Sprite& screen = AddSprite("dot", Type::Tiled, 1280, 720);
  Frames(1);
  EXPECT_EQ(screen.shape().points.size(), 4u * 320 * 180);
}

TEST_F(Widgets, FilledSpritesShowTheirShare) {
  const struct {
    Direction direction;
    float amount;
    bool invert;
    std::size_t quads;
    float area;  // of 100 x 100
  } cases[] = {{Direction::Horizontal, 0.25f, false, 1, 2500},  {Direction::Vertical, 0.7f, true, 1, 7000},
               {Direction::Radial90, 0.9995f, false, 1, 10000}, {Direction::Radial90, 0.0005f, false, 0, 0},
               {Direction::Radial90, 0.5f, false, 1, 5000},     {Direction::Radial180, 0.5f, false, 1, 5000},
               {Direction::Radial360, 0.3f, false, 2, 0},       {Direction::Radial360, 0.75f, true, 3, 7500},
               {Direction::Radial360, 1.5f, false, 1, 10000},   {Direction::Horizontal, NAN, false, 0, 0}};
  for (const auto& each : cases) {
    SCOPED_TRACE(std::to_string(static_cast<int>(each.direction)) + " " + std::to_string(each.amount));
    Sprite& sprite = AddSprite("plain", Type::Filled, 100, 100);
    sprite.SetFillDirection(each.direction);
    sprite.SetFillAmount(each.amount);
    sprite.SetInvert(each.invert);
    Frames(1);
    const std::vector<Vector3>& at = sprite.shape().points;
    ASSERT_EQ(at.size(), 4 * each.quads);
    float area = 0;
    for (std::size_t i = 0; i < at.size(); ++i) {
      const Vector3 next = at[i % 4 == 3 ? i - 3 : i + 1];
      area += (at[i].y * next.x - at[i].x * next.y) / 2;
    }
    if (each.area > 0) {
      EXPECT_NEAR(area, each.area, 1);
    }
    sprite.object().DestroyNow();
  }
}

TEST_F(Widgets, SlicedSpritesKeepRoomForTheirBorders) {
  const std::pair<float, int> cases[] = {{7, 8}, {2.5f, 2}, {3.5f, 4}};
  for (const auto& [border, least] : cases) {
    atlas.sprites[1].border = {border, 0, 0, 0};
    EXPECT_EQ(AddSprite("plain", Type::Sliced, 100, 40).minWidth(), least) << border;
  }
  Sprite& cross = AddSprite("plain", Type::MirroredCrossSimple, 10, 10);
  cross.CheckMarginFIxed();
  EXPECT_TRUE(cross.marginFixRight && cross.marginFixBottom && !cross.marginFixLeft && !cross.marginFixTop);
}

TEST_F(Widgets, ListsOfGeometryAreUsedAgain) {
  CachedGeometries::Clear();
  std::vector<Color> list;
  CachedGeometries::PullFromCachedGeometries(4, list);
  EXPECT_EQ(list.capacity(), 32u);
  std::vector<Color> large[2];
  for (auto& each : large) {
    each.reserve(64);
    each.resize(3);
    CachedGeometries::PushToCachedGeometries(each);
  }
  CachedGeometries::PushToCachedGeometries(list);
  CachedGeometries::PullFromCachedGeometries(36, list);
  EXPECT_EQ(std::pair(list.capacity(), list.size()), std::pair(std::size_t{64}, std::size_t{0}));
  CachedGeometries::PullFromCachedGeometries(65, large[0]);
  EXPECT_EQ(large[0].capacity(), 65u);
  EXPECT_EQ(CachedGeometries::count<Color>(), 2u);
}

TEST_F(Widgets, ContentsAreKeptWithinTheirView) {
  const struct {
    float min, max, area;
    float x;  // to the left
  } cases[] = {{50, 150, 300, -50}, {-50, 350, 300, 0}, {-150, 250, 300, 50}, {120, 520, 300, -120}};
  for (const auto& each : cases) {
    EXPECT_EQ(ExLumoMath::ConstrainRect({each.min, 0}, {each.max, 10}, {0, 0}, {each.area, 10}).x, each.x) << each.min;
  }
  EXPECT_EQ(ExLumoMath::ConstrainRect({0, 0}, {10, 40}, {0, 0}, {10, 100}).y, 60);  // the smaller goes to the top
}

TEST_F(Widgets, MeasuresCountClippingPanelsAsTheirRegion) {
  EXPECT_EQ(ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform()), Bounds());
  AddSprite("plain", Type::Simple, 100, 40);
  Panel& inner = Add<Panel>("inner", {200, 0, 0});
  inner.clipping = Panel::Clipping::Hard;
  inner.SetBaseClipRegion({0, 0, 60, 60});
  Add<Sprite>("large", {}, &inner.object()).SetWidth(5000);
  const Bounds bounds = ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform());
  EXPECT_NEAR(bounds.min().x, -50, 0.01f);
  EXPECT_NEAR(bounds.max().x, 230, 0.01f);
  inner.SetEnabled(false);
  root.SetActive(false);  // lists may be filled before they are shown
  EXPECT_NEAR(ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform()).max().x, 50, 0.01f);
}

TEST_F(Widgets, TheRootFitsTheDesignToAnyScreen) {
  const struct {
    int width, height;
    Root::Scaling scaling;
    float x, y;  // the screen in units
  } cases[] = {{1280, 720, Root::Scaling::Constrained, 1280, 720},
               {2560, 1080, Root::Scaling::Constrained, 1706.67f, 720},
               {1024, 768, Root::Scaling::Constrained, 1280, 960},
               {640, 480, Root::Scaling::Flexible, 640, 480},
               {3200, 3072, Root::Scaling::Flexible, 1600, 1536}};
  for (const auto& each : cases) {
    Screen::SetResolution(each.width, each.height, false);
    Root::current()->scaling = each.scaling;
    EXPECT_NEAR(Root::size().x, each.x, 0.1f) << each.width;
    EXPECT_NEAR(Root::size().y, each.y, 0.1f) << each.width;
  }
}

TEST_F(Widgets, ANestedPanelIsClippedByThoseAroundIt) {
  panel.clipping = Panel::Clipping::Soft;
  panel.SetBaseClipRegion({0, 0, 200, 200});
  Panel& inner = Add<Panel>("inner", {80, 0, 0});
  inner.depth = -1;
  Widget& near = Add<Widget>("near", {-50, 0, 0}, &inner.object());
  Widget& far = Add<Widget>("far", {100, 0, 0}, &inner.object());
  Frames(2);
  EXPECT_TRUE(near.visible());
  EXPECT_FALSE(far.visible());
  EXPECT_FALSE(inner.IsVisible(far.transform().position()));
}

TEST_F(Widgets, AreDrawnWhereTheyGoWhenTheirPanelCloses) {
  SceneObject& closing = root.AddChild("closing");
  closing.Add<Panel>();
  auto& picture = Add<Sprite>("picture", {}, &closing);
  picture.SetAtlas(&atlas);
  picture.SetSpriteName("plain");
  auto& frame = Add<Widget>("frame");
  frame.SetEnabled(false);
  panel.SetAlpha(0.5f);
  Frames(1);
  picture.transform().SetParent(&frame.transform());
  closing.SetActive(false);
  Frames(2);
  ASSERT_EQ(picture.panel(), &panel);
  EXPECT_EQ(picture.shape().colors[0].a, 128) << "as faded as its new panel";
}

TEST_F(Widgets, TheirPanelMayTakeWhatIsAroundItAlong) {
  SceneObject& around = panel.object().AddChild("around");
  SceneObject& closing = around.AddChild("closing");
  closing.Add<Panel>();
  closing.Add<support::OnHidden>().act = [&] { around.DestroyNow(); };
  Add<Widget>("widget", {}, &closing);
  Frames(1);
  closing.DestroyNow();
  EXPECT_EQ(panel.transform().childCount(), 0u);
}

TEST_F(Widgets, TweensRunAsTheirStyleSays) {
  Widget& widget = Add<Widget>("moved");
  int ends = 0;
  TweenPosition& tween = TweenPosition::Begin(widget.object(), 0.2f, {100, 0, 0});
  tween.onFinished.Add([&] { ++ends; });
  Frames(2);
  EXPECT_NEAR(widget.transform().localPosition.x, 50, 0.01f);
  Frames(3);
  EXPECT_EQ(std::tuple(widget.transform().localPosition.x, ends, tween.enabled()), std::tuple(100.0f, 1, false));
  tween.style = Tweener::Style::PingPong;
  tween.Play(false);
  Frames(5);
  EXPECT_NEAR(widget.transform().localPosition.x, 50, 0.01f);
  EXPECT_TRUE(tween.enabled() && tween.forward());
  TweenRotation& turn = TweenRotation::Begin(widget.object(), 0, {0, 0, 450});
  EXPECT_FALSE(turn.enabled());
  EXPECT_NEAR(widget.transform().localEulerAngles().z, 90, 0.01f);
}

TEST_F(Widgets, ParticlesFindTheirPlaceBetweenWidgets) {
  Shader shader("effect", "uniform vec4 _Area;\nvoid main() { pixel = tint; }");
  Material material(&shader);
  panel.clipping = Panel::Clipping::Soft;
  panel.SetBaseClipRegion({0, 0, 360, 180});
  AddSprite("plain", Type::Simple, 10, 10);
  AddSprite("plain", Type::Simple, 10, 10).SetDepth(5);
  AddSprite("plain", Type::Simple, 10, 10).SetDepth(20);
  UIParticleWidget& effect = Add<UIParticleWidget>("effect");
  effect.SetDepth(15);
  ParticleSystem& system = Add<ParticleSystem>("sparks", {}, &effect.object());
  system.SetSharedMaterials({&material});
  effect.InitParticleSystem();
  Frames(3);
  ASSERT_EQ(panel.drawCalls().size(), 3u);
  EXPECT_EQ(panel.drawCalls()[1], effect.drawCall());
  EXPECT_EQ(system.material()->queue, effect.drawCall()->renderQueue());
  EXPECT_EQ(system.material()->Get<Vector4>("_Area"), (Vector4{-0.5f, -0.25f, 0.5f, 0.25f}));
  Panel& behind = Add<Panel>("behind", {}, &root);
  behind.depth = -1;
  AddSprite("plain", Type::Simple, 10, 10).transform().SetParent(&behind.transform());
  Frames(2);
  EXPECT_EQ(behind.drawCalls().size(), 1u);
  EXPECT_EQ(system.material()->queue, effect.drawCall()->renderQueue());  // all of them have moved on
  effect.Clear();
  effect.SetEnabled(false);
  panel.customDepth.ClearAll();
  panel.Rearrange();
  Frames(1);
  ASSERT_EQ(panel.drawCalls().size(), 1u);
  EXPECT_EQ(FindRenderQueue(panel, -1), panel.startingRenderQueue() - 1);
  EXPECT_EQ(FindRenderQueue(panel, 10), panel.startingRenderQueue() - 1);  // within the only one
  EXPECT_EQ(FindRenderQueue(panel, 25), panel.startingRenderQueue() + 1);
}

TEST_F(Widgets, OlderParticlesShrinkOnNarrowScreens) {
  Screen::SetResolution(1024, 768, false);
  UIParticleAdapterResolution& effect = Add<UIParticleAdapterResolution>("effect");
  effect.SetEnabled(false);
  ParticleSystem& system = effect.object().Add<ParticleSystem>();
  Material material(nullptr);
  system.SetSharedMaterials({&material});
  system.startSize = 2;
  system.startLifetime = 4;
  effect.OnCreate();
  effect.SetEnabled(true);
  Frames(2);
  EXPECT_EQ(std::tuple(system.startSize, system.startLifetime, system.startDelay), std::tuple(1.5f, 3.0f, -1.0f));
  EXPECT_EQ(system.material()->Get<Vector4>("_MyClip"), (Vector4{-9999, 9999, 9999, -9999}));
  EXPECT_EQ(ExLumoMath::NewCalculateRelativeWidgetBounds(&panel.transform(), &panel.transform()), Bounds());
}

TEST_F(Widgets, OlderParticlesAreClippedFromTheStartAndFlyOnOutsideOfPanels) {
  Frames(1);  // the first one changes all widgets
  Material material(nullptr);
  const auto make = [&](SceneObject& above) -> ParticleSystem& {
    const auto original = SceneObject::MakeTemplate("effect");
    UIParticleSystem::Fields(original->Add<UIParticleSystem>(), []<class F>(std::string_view name, F& value) {
      if constexpr (std::is_same_v<F, bool>) value |= name == "mIsClip";
    });
    ParticleSystem& system = original->AddChild("sparks").Add<ParticleSystem>();
    system.SetSharedMaterials({&material});
    system.rate = 100;
    return *Scene::Clone(*original, &above).GetBelow<ParticleSystem>(true);
  };
  panel.clipping = Panel::Clipping::Soft;
  panel.SetBaseClipRegion({0, 0, 640, 360});
  ParticleSystem& clipped = make(panel.object());
  Frames(2);
  EXPECT_EQ(clipped.material()->Get<Vector4>("_MyClip"), (Vector4{-0.5f, 0.5f, 0.5f, -0.5f}));
  panel.SetBaseClipRegion({0, 0, 320, 180});
  auto& widget = *clipped.object().GetInParents<UIParticleSystem>();
  widget.RemoveFromPanel();  // as whoever moves it to another one does
  widget.MarkAsChanged();
  Frames(2);
  EXPECT_EQ(clipped.material()->Get<Vector4>("_MyClip"), (Vector4{-0.25f, 0.25f, 0.25f, -0.25f}));
  const ParticleSystem& alone = make(Scene::Create("hill"));
  Panel::MarkAllAsChanged();  // as another size of the window does
  Frames(10);
  EXPECT_GT(alone.particles().size(), 20u);
}

}  // namespace
}  // namespace engine::UI
