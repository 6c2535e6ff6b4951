/*
 * Draws sprites of unusual outline and compares their corners, texture coordinates and colours
 * with numbers worked out by hand. Make builds a widget of the wanted type and size; Points
 * redraws it and writes its corners as text. Corners come in fours, so a triangle is a quad with
 * one corner repeated.
 */
#include "tests/support/widgets.h"
#include "ui/sprites/corner_cut.h"
#include "ui/sprites/polygon_clip.h"
#include "ui/sprites/ui_sprite_clip.h"
#include "ui/sprites/ui_sprite_mirror.h"
#include "ui/sprites/ui_sprite_radar.h"
#include "ui/sprites/ui_sprite_repeated.h"
#include "ui/sprites/ui_sprites.h"

namespace {

using namespace engine;
using namespace engine::UI;

/// Sets what only texts can set.
template <class T, class V>
void SetField(T& object, std::string_view name, V value) {
  // The type has to match exactly, or nothing is set and nothing is said: a float field needs
  // 10.0f, as 10 would be an int.
  T::Fields(object, [&]<class F>(std::string_view each, F& field) {
    if constexpr (std::is_same_v<F, V>) {
      if (each == name) field = value;
    }
  });
}

struct Sprites : WidgetTest<> {
  template <class T>
  T& Make(const char* picture, int width, int height) {
    T& sprite = Add<T>("sprite");
    if constexpr (requires { sprite.SetSpriteName(picture); }) sprite.SetSpriteName(picture);
    if constexpr (requires { sprite.SetAtlas(&atlas); }) sprite.SetAtlas(&atlas);
    sprite.SetWidth(width);
    sprite.SetHeight(height);
    return sprite;
  }
  /// The corners in whole units: "-50,20 50,20 ...".
  static std::string Points(Widget& widget) {
    // SetField writes past the setters, so the widget would not know that it has to be drawn
    // again.
    widget.MarkAsChanged();
    Frames(1);
    std::ostringstream text;
    for (const Vector3 point : widget.shape().points) {
      text << (text.tellp() > 0 ? " " : "") << std::lround(point.x) << "," << std::lround(point.y);
    }
    return text.str();
  }
};

// The cut of 10 by 5 replaces the top left corner by -50,15 and -40,20. The fan starts at the
// first of these: five corners make one full quad and one closed by the starting corner, and eight
// make three quads. Cuts are held between 0 and the side, so 500 becomes 100 and -1 becomes 0.
TEST_F(Sprites, CutCornersMakeTheOutlineOfAFan) {
  auto& sprite = Make<UISpriteCornerCut>("plain", 100, 40);
  EXPECT_EQ(Points(sprite), "-50,20 50,20 50,-20 -50,-20");
  sprite.setCuts(10, 5, 0, 8, 0, 0, 0, 0);  // the second one has no length along the top
  EXPECT_EQ(Points(sprite), "-50,15 -40,20 50,20 50,-20 -50,15 50,-20 -50,-20 -50,15");
  sprite.setCuts(500, -1);
  EXPECT_EQ(sprite.cutBottomRight(), 100);
  EXPECT_EQ(sprite.cutRightBottom(), 0);
  sprite.setCuts(10, 10);
  EXPECT_EQ(Points(sprite), "-50,10 -40,20 40,20 50,10 -50,10 50,10 50,-10 40,-20 -50,10 40,-20 -40,-20 -50,-10");
}

// A quad covers two wedges, so 3 wedges take 2 quads, the last one closed with the centre. Drawing
// 8 of 6 sides stops at 6, and fewer than three sides draw nothing.
TEST_F(Sprites, PolygonsAreDrawnInPairsOfWedges) {
  auto& sprite = Make<UISpritePolygonClip>("plain", 100, 100);
  const struct {
    int sides, drawn;
    std::size_t quads;
  } cases[] = {{6, 6, 3}, {6, 3, 2}, {6, 8, 3}, {2, 2, 0}, {5, 5, 3}};
  for (const auto& each : cases) {
    sprite.SetSideCount(each.sides);
    sprite.SetSidesToDraw(each.drawn);
    Frames(1);
    EXPECT_EQ(sprite.shape().points.size(), 4 * each.quads) << each.sides << " " << each.drawn;
  }
  sprite.SetSideCount(4);
  sprite.SetSidesToDraw(3);
  sprite.SetPhase(90);
  EXPECT_EQ(Points(sprite), "0,0 50,0 0,-50 -50,0 0,0 -50,0 0,50 0,0");
}

// Values are distances from the centre, whatever the widget's size. The first corner points up and
// the next follow counterclockwise, a third of a turn apart: 100 * sin(120°) is 87 across and 100
// * cos(120°) is -50. The outline adds two quads for each of the three edges, so 12 + 24 = 36
// points.
TEST_F(Sprites, ARadarHasACornerForEachValue) {
  auto& radar = Make<UISpriteRadar>("", 10, 10);
  std::vector<Vector3> told;
  radar.onDrawComplete = [&](const std::vector<Vector3>& corners) { told = corners; };
  radar.SetEdges({100, 100, 100});
  EXPECT_EQ(Points(radar), "");  // it has no colours
  SetField(radar, "mColors", std::vector<Color>{{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}});
  EXPECT_EQ(Points(radar), "0,100 -87,-50 0,0 0,100 -87,-50 87,-50 0,0 -87,-50 87,-50 0,100 0,0 87,-50");
  EXPECT_EQ(radar.shape().colors[0], (Color32{0, 255, 0, 255}));
  EXPECT_EQ(told.size(), 3u);
  SetField(radar, "mIsHadOutLine", true);
  SetField(radar, "mOutLine", 10.0f);
  Points(radar);
  EXPECT_EQ(radar.shape().points.size(), 36u);
  EXPECT_FALSE(radar.SetEdge(3, 10));
  EXPECT_TRUE(radar.SetEdge(0, 0));
  EXPECT_TRUE(Points(radar).starts_with("0,0 "));
}

// The border where the halves meet is left out: Left shows 50 - 20 = 30 of the picture, and its
// second half runs back from 30 to 0. Sliced, each half has two columns and three rows, so 2 * 6 =
// 12 quads; a quarter has two by two, so 4 * 4 = 16. The natural width is twice the 30.
TEST_F(Sprites, MirrorsShowTheWholeOfAPart) {
  using Position = UISpriteMirror::eSourcePosition;
  auto& sprite = Make<UISpriteMirror>("framed", 200, 100);  // borders 10, 5, 20, 15 of 50
  const struct {
    Position position;
    bool sliced;
    std::size_t quads;
    const char *first, *last;
  } cases[] = {
      {Position::Left, false, 2, "-100,-50-0,50 0,50-30,100", "0,-50-100,50 30,50-0,100"},
      {Position::Bottom, false, 2, "-100,-50-100,0 0,50-50,85", "-100,0-100,50 0,85-50,50"},
      {Position::TopLeft, false, 4, "-100,0-0,50 0,55-30,100", "0,-50-100,0 30,100-0,55"},
      {Position::Left, true, 12, "-100,-50--90,-45 0,50-10,55", "90,35-100,50 10,85-0,100"},
      {Position::BottomRight, true, 16, "0,-50-80,-45 10,50-30,55", "-80,45-0,50 30,55-10,50"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(static_cast<int>(each.position));
    sprite.SetSourcePosition(each.position);
    SetField(sprite, "mSliced", each.sliced);
    Points(sprite);
    ASSERT_EQ(sprite.shape().points.size(), 4 * each.quads);
    EXPECT_EQ(Quad(sprite.shape(), 0), each.first);
    EXPECT_EQ(Quad(sprite.shape(), each.quads - 1), each.last);
  }
  SetField(sprite, "mSliced", false);
  sprite.SetSourcePosition(Position::Left);
  sprite.MakePixelPerfect();
  EXPECT_EQ(sprite.width(), 60);
  EXPECT_EQ(sprite.height(), 50);
}

TEST_F(Sprites, OthersRepeatCutAndLineUpPictures) {
  auto& petals = Make<UISpriteRepeated>("framed", 70, 30);
  EXPECT_TRUE(Points(petals).starts_with("0,0 8,8 15,0 0,0 0,0 15,0 8,-8 0,0"));
  EXPECT_EQ(petals.shape().points.size(), 32u);

  auto& part = Make<UISpriteClip>("plain", 40, 20);
  part.SetPivot(Pivot::BottomLeft);
  part.SetTop(0.5f);
  part.SetTopColor({1, 0, 0, 1});
  EXPECT_EQ(Points(part), "-20,-10 -20,10 20,-10 -20,-10 -20,10 20,10 20,-10 -20,10");
  // SetTop moves the texture coordinate and not the corner, which stays at y 10.
  EXPECT_FLOAT_EQ(part.shape().uvs[1].y, 0.9f);
  EXPECT_EQ(part.shape().colors[1], (Color32{255, 0, 0, 255}));
  EXPECT_EQ(part.shape().colors[0], Color32());

  auto& row = Make<UISprites>("", 10, 10);
  // The missing name takes no room. 50 and 30 make a row of 80, centred from -40 to 40; upright,
  // the heights 50 and 20 reach from 35 to -35.
  row.SetSpriteNames({"framed", "missing", "plain"});
  EXPECT_EQ(Points(row), "-40,-25 -40,25 10,25 10,-25 10,-10 10,10 40,10 40,-10");
  EXPECT_EQ(row.width(), 80);
  row.SetType(UISprites::DirectType::Vertical);
  EXPECT_EQ(Points(row), "-25,-15 -25,35 25,35 25,-15 -15,-35 -15,-15 15,-15 15,-35");
}

TEST_F(Sprites, ATexturePolygonHasTheMaterialOfPanels) {
  auto& sprite = Make<UITexturePolygonClip>("", 10, 10);
  sprite.SetMainTexture(&texture);
  ASSERT_TRUE(sprite.shader());
  EXPECT_EQ(sprite.shader()->name, "Unlit/Transparent Colored");
  EXPECT_FALSE(sprite.premultipliedAlpha());
  sprite.SetAlpha(0.5f);
  Points(sprite);
  EXPECT_EQ(sprite.shape().colors[0], (Color32{255, 255, 255, 128}));
  // With this shader the colour is multiplied by the alpha as well, so white at 0.5 becomes 128 in
  // all four parts.
  sprite.SetShader(Shader::Find("Interface/Premultiplied"));
  Points(sprite);
  EXPECT_EQ(sprite.shape().colors[0], (Color32{128, 128, 128, 128}));
}

}  // namespace
