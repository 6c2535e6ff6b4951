/*
 * Sets up a minimal UI scene and plays a finger on it by writing Input::touches and stepping
 * frames. Touch is the basis: Hold, Click and Drag string its phases together, one frame each, so
 * that handlers see every phase. Points are given in the world and go through the root's camera to
 * the screen. Quad turns a piece of drawn geometry into text that a test can compare.
 */
#pragma once

#include <cmath>
#include <sstream>

#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "engine/ui/touch_handler.h"
#include "tests/support/world.h"

namespace engine::UI {

/// A panel on a screen of 1280 x 720, with an atlas of two pictures, and a finger.
template <class Base = support::World>
struct WidgetTest : Base {
  WidgetTest() {
    Screen::SetResolution(1280, 720, false);
    panel.object().layer = root.layer;
    atlas.texture = &texture;
    atlas.sprites = {{"framed", 0, 0, 50, 50, {10, 5, 20, 15}, {}}, {"plain", 50, 0, 30, 20, {}, {}}};
  }
  // The touches are static and would otherwise reach the next test.
  ~WidgetTest() override { Input::Clear(); }

  template <class T>
  T& Add(const char* name, Vector3 position = {}, SceneObject* parent = nullptr) {
    SceneObject& object = (parent ? *parent : panel.object()).AddChild(name);
    object.layer = root.layer;
    object.transform().localPosition = position;
    return object.Add<T>();
  }
  Sprite& AddSprite(const char* name, UIBasicSprite::Type type, int width, int height) {
    Sprite& sprite = Add<Sprite>(name);
    sprite.SetAtlas(&atlas);
    sprite.SetSpriteName(name);
    sprite.SetType(type);
    sprite.SetWidth(width);
    sprite.SetHeight(height);
    return sprite;
  }
  void Touch(Input::Touch::Phase phase, Vector3 world, float seconds = 0.05f) {
    const Vector3 point = eye.WorldToScreen(world);
    // Replaces the whole list, so there is one finger at a time, with the id 0.
    Input::touches = {{0, {point.x, point.y}, phase}};
    Base::Frames(1, seconds);
  }
  // The finger is still down on return; the caller has to end the touch.
  void Hold(const SceneObject& object, int frames) {
    Touch(Input::Touch::Phase::Began, object.transform().position());
    Input::touches[0].phase = Input::Touch::Phase::Stationary;
    Base::Frames(frames);
  }
  void Click(const SceneObject& object) {
    Touch(Input::Touch::Phase::Began, object.transform().position());
    Touch(Input::Touch::Phase::Ended, object.transform().position());
    Input::touches.clear();
  }
  void Drag(const SceneObject& object, Vector3 way, int steps = 4) {
    // The way is in the panel's units, and its scale makes world units of them.
    const Vector3 from = object.transform().position(), to = from + way * panel.transform().scale().x;
    Touch(Input::Touch::Phase::Began, from);
    for (int i = 1; i <= steps; ++i) {
      // With 4 steps the finger is at 25, 50, 75 and 100 % of the way, so it is lifted where it
      // already is.
      Touch(Input::Touch::Phase::Moved, Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)));
    }
    Touch(Input::Touch::Phase::Ended, to);
    Input::touches.clear();
  }

  // The order matters: eye and panel are initialized from root.
  SceneObject& root = Root::Make().object();
  Camera& eye = *root.GetBelow<Camera>(false);
  Panel& panel = root.AddChild("panel").Add<Panel>();
  Texture texture{100, 100};
  Atlas atlas;
};

/// The corners of a quad: where it is, and what it shows.
inline std::string Quad(const Shape& shape, std::size_t index) {
  std::ostringstream text;
  // A quad has four points, and the first and third are opposite corners: quad 1 takes points 4
  // and 6. Texture coordinates become percentages, 0.25 giving 25.
  const std::size_t a = 4 * index, c = a + 2;
  text << shape.points.at(a).x << "," << shape.points[a].y << "-" << shape.points[c].x << "," << shape.points[c].y
       << " " << std::round(shape.uvs[a].x * 100) << "," << std::round(shape.uvs[a].y * 100) << "-"
       << std::round(shape.uvs[c].x * 100) << "," << std::round(shape.uvs[c].y * 100);
  return text.str();
}

}  // namespace engine::UI
