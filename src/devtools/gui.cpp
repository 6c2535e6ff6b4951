/*
 * Lets callers name their controls anew in each frame while lasting interface objects do the work.
 * Each call takes the next Control of its kind from Windows, moves it into place, and collects the
 * clicks, drags or text that have gathered in it since. Windows::OnUpdate hides what was not named
 * and starts counting again, so a control keeps its meaning only while the calls come in the same
 * order. Page sits on top and works out rectangles for flowing, scrolling contents.
 */
#include "devtools/gui.h"

#include <algorithm>
#include <array>
#include <limits>
#include <vector>

#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/texture.h"
#include "engine/physics/box_collider.h"
#include "engine/scene/scene.h"
#include "engine/ui/input_field.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/texture_widget.h"

namespace Game::Utility::Gui {
namespace {

using engine::Ptr;
using engine::Rect;
using engine::Vector2;
using namespace engine::UI;

constexpr float kFontSize = 14, kMargin = 4, kGap = 1, kWheel = 60;
constexpr float kLine = 22, kToggle = 40;  // high
constexpr engine::Color kGround{0.05f, 0.06f, 0.09f, 0.9f}, kFace{0.16f, 0.2f, 0.28f, 1}, kPaper{0.1f, 0.12f, 0.12f, 1};

/// One thing in a window. The next frame may use it for another one of its kind.
class Control final : public engine::Component, public TouchHandler {
 public:
  // The order must match kNames in Make. kKinds is no kind itself, but the size of the arrays in
  // Windows.
  enum Kind { Ground, Text, Face, Paper, kKinds };

  void OnClick() override { clicked = true; }
  // Adds up, since several moves may arrive before Handle collects them.
  void OnDrag(Vector2 way) override { dragged = dragged + way; }

  // Which of these three are set depends on the kind: Ground has only a back, Text only a label,
  // Face both, and Paper all three.
  Ptr<engine::UI::Label> label;
  Ptr<TextureWidget> back;
  Ptr<InputField> field;
  // The rectangle as the caller gave it, before the gap is taken off, so that Show can tell
  // whether it has changed.
  Rect at;
  std::string text;  // as last seen by the caller
  bool clicked = false, submitted = false;
  Vector2 dragged;  // pixels
};

/// All windows, foremost of all panels.
class Windows final : public engine::Component {
 public:
  /// Null before there is an interface.
  static Windows* Find() {
    Root* const root = Root::current();
    if (!instance_ && root) {
      engine::SceneObject& object = root->object().AddChild("Tools");
      object.layer = root->object().layer;
      object.Add<Panel>().depth = std::numeric_limits<int>::max();
      instance_ = &object.Add<Windows>();
    }
    return instance_.get();
  }

  /// The next one of its kind, there.
  Control& Show(Control::Kind kind, Rect at);

  /// What the frame before did not name goes.
  void OnUpdate() override {
    // Controls are hidden and kept for later use. If five buttons exist and three were named,
    // those at 3 and 4 are switched off.
    for (int kind = 0; kind < Control::kKinds; ++kind) {
      auto& all = controls_[static_cast<std::size_t>(kind)];
      for (std::size_t i = used_[static_cast<std::size_t>(kind)]; i < all.size(); ++i)
        all[i]->object().SetActive(false);
    }
    used_ = {};
    shown_ = 0;
  }

 private:
  Control& Make(Control::Kind kind);

  static inline Ptr<Windows> instance_;

  std::array<std::vector<Ptr<Control>>, Control::kKinds> controls_;
  std::array<std::size_t, Control::kKinds> used_{};
  int shown_ = 0;
  std::unique_ptr<engine::Texture> white_;
};

Control& Windows::Make(Control::Kind kind) {
  constexpr const char* kNames[] = {"Ground", "Text", "Button", "Box"};
  engine::SceneObject& object = this->object().AddChild(kNames[kind]);
  Control& control = object.Add<Control>();
  if (kind != Control::Text) {
    // One small white texture serves all backs; the colour comes from the widget.
    if (!white_) {
      white_ = std::make_unique<engine::Texture>(4, 4);
      std::ranges::fill(white_->ChangePixels(), std::uint8_t{255});
    }
    control.back = &object.Add<TextureWidget>();
    control.back->SetMainTexture(white_.get());
    control.back->SetPivot(Pivot::TopLeft);
    control.back->SetColor(kind == Control::Ground ? kGround : kind == Control::Face ? kFace : kPaper);
    // The collider is what receives touches. A Text has none, so it neither hears them nor keeps
    // them from others.
    object.Add<engine::BoxCollider>();
  }
  if (kind != Control::Ground) {
    using Letters = engine::UI::Label;
    control.label = &object.AddChild("Words").Add<Letters>();
    control.label->SetPivot(kind == Control::Face ? Pivot::Center : Pivot::TopLeft);
    control.label->SetSupportEncoding(false);
    control.label->SetOverflow(kind == Control::Face ? Letters::Overflow::ShrinkContent
                                                     : Letters::Overflow::ClampContent);
  }
  if (kind == Control::Paper) {
    control.field = &object.Add<InputField>();
    control.field->label = control.label;
    // The flag waits in the control until the next Edit fetches it.
    control.field->onSubmit.Add(engine::Event<>::Handler::While(&control, [&control] { control.submitted = true; }));
  }
  // Comes last so that it also reaches the "Words" child made above.
  object.SetLayerOfAll(this->object().layer);
  return control;
}

Control& Windows::Show(Control::Kind kind, Rect at) {
  auto& all = controls_[static_cast<std::size_t>(kind)];
  // The count rises by one per call, so the index is at most the number of controls there are, and
  // making a single new one is enough.
  const std::size_t index = used_[static_cast<std::size_t>(kind)]++;
  if (index == all.size()) all.push_back(&Make(kind));
  Control& control = *all[index];
  // Scrolling changes the rectangle too, so a click not yet collected is lost when its button
  // moves. Drags and submitted texts are kept.
  if (!(control.at == at)) {  // what was done to the one before is not meant for this one
    control.at = at;
    control.clicked = false;
  }
  if (kind == Control::Face || kind == Control::Paper) {
    at = {at.x + kGap, at.y + kGap, at.width - 2 * kGap, at.height - 2 * kGap};
  }
  const Vector2 screen = Root::size();
  // The height of 600 units is stretched over the root's: at 720 a unit is 1.2 pixels, and a width
  // of 100 becomes 120.
  const float unit = screen.y / kHeight;
  const auto pixels = [&](float units) { return std::max(2, static_cast<int>(std::lround(units * unit))); };
  // Callers count from the upper left corner downwards, the root from its centre upwards. On a
  // root of 1280 by 720, the corner {0, 0} lands at {-640, 360}.
  control.transform().localPosition = {at.x * unit - screen.x / 2, screen.y / 2 - at.y * unit, 0};
  if (control.back) {
    control.back->SetWidth(pixels(at.width));
    control.back->SetHeight(pixels(at.height));
    // Each control takes two depths, one for its back and the next for its words, so later calls
    // cover earlier ones. The third control in a frame gets 4 and 5.
    control.back->SetDepth(2 * shown_);
  }
  if (control.label) {
    // Asked again at each use, because there may have been no font yet when the control was made.
    if (!control.label->font() && !Font::all().empty()) control.label->SetFont(Font::all().front());
    const bool centred = kind == Control::Face;
    control.label->transform().localPosition = {(centred ? at.width / 2 : kMargin) * unit,
                                                -(centred ? at.height / 2 : kMargin / 2) * unit, 0};
    control.label->SetWidth(pixels(at.width - 2 * kMargin));
    control.label->SetHeight(pixels(at.height - kMargin / 2));
    control.label->SetFontSize(pixels(kFontSize));
    control.label->SetDepth(2 * shown_ + 1);
  }
  ++shown_;
  control.object().SetActive(true);
  return control;
}

Control* Show(Control::Kind kind, Rect at) {
  Windows* const windows = Windows::Find();
  return windows ? &windows->Show(kind, at) : nullptr;
}
Control* Show(Control::Kind kind, Rect at, const std::string& text, engine::Color color) {
  Control* const control = Show(kind, at);
  if (!control) return nullptr;
  if (control->label->text() != text) control->label->SetText(text);
  control->label->SetColor(color);
  return control;
}

// Shared by all texts: the first Edit that finds a control uses it up.
bool focuses = false;

float UnitsPerPixel() {
  // For input, which comes in pixels of the screen and not of the root. The minimum of 1 avoids
  // dividing by zero.
  return kHeight / static_cast<float>(std::max(engine::Screen::height, 1));
}

}  // namespace

float Width() {
  const Vector2 screen = Root::size();
  return screen.x / screen.y * kHeight;
}

void Box(Rect at, bool blocksTouches) {
  Control* const control = Show(Control::Ground, at);
  // Set at each call, because the same control may have served a box with the other choice before.
  if (control) control->object().Get<engine::BoxCollider>()->SetEnabled(blocksTouches);
}
void Label(Rect at, const std::string& text, engine::Color color) {
  Show(Control::Text, at, text, color);
}
bool Button(Rect at, const std::string& text, engine::Color color) {
  Control* const control = Show(Control::Face, at, text, color);
  // Fetching the click also clears it, so one click counts once.
  return control && std::exchange(control->clicked, false);
}

Vector2 Handle(Rect at, const std::string& text) {
  Control* const control = Show(Control::Face, at, text, kWhite);
  const Vector2 way = control ? std::exchange(control->dragged, {}) : Vector2();
  // Pixels count upwards and units downwards, so y changes its sign. On a screen 1200 high, 20
  // pixels right and 10 up give {10, -5}.
  return {way.x * UnitsPerPixel(), -way.y * UnitsPerPixel()};
}

bool Edit(Rect at, std::string& text, bool multiLine) {
  Control* const control = Show(Control::Paper, at);
  if (!control) return false;
  InputField& field = *control->field;
  field.multiLine = multiLine;
  if (std::exchange(focuses, false)) field.SetIsSelected(true);
  // A difference from the text last seen means that the caller has changed it, or that the control
  // now serves another text; the caller's then wins. Otherwise what was typed flows back. Reading
  // the field first would overwrite a text that the caller had just cleared.
  if (control->text != text) field.SetValue(text);
  text = control->text = field.value();
  return std::exchange(control->submitted, false);
}

void Focus() {
  focuses = true;
}

float Scrolled(Rect at) {
  using engine::Input;
  // The mouse is measured from the bottom of the screen: at 1200 high, a y of 1000 lies 600 - 500
  // = 100 units below the top.
  const float x = Input::mousePosition.x * UnitsPerPixel(), y = kHeight - Input::mousePosition.y * UnitsPerPixel();
  if (x < at.x || x > at.x + at.width || y < at.y || y > at.y + at.height) return 0;
  // Pulling the contents up scrolls down, as a finger does on paper; a wheel value of -1 scrolls
  // down by 60 units.
  const float dragged = Input::Held(Input::kLeftMouseButton) ? Input::mouseMoved.y * UnitsPerPixel() : 0;
  return dragged - Input::wheel * kWheel;
}

Page::~Page() {
  // Closes the last line, so that y_ is the height of all contents. Only now is the limit known:
  // 900 units in an area of 400 can scroll by up to 500, and contents that fit are held at 0. The
  // new position shows from the next page on.
  NextLine();
  scroll_ = std::clamp(scroll_ + Scrolled(area_), 0.0f, std::max(y_ - area_.height, 0.0f));
}
void Page::NextLine() {
  x_ = 0;
  // The line is as high as the tallest thing in it. On an empty line this adds nothing, so a
  // second call does no harm.
  y_ += std::exchange(height_, 0);
}
std::optional<Rect> Page::Place(float width, float height) {
  // Breaks the line only when something is in it already; a thing wider than the area simply
  // stands alone at the left.
  if (x_ > 0 && x_ + width > area_.width) NextLine();
  const Rect at{area_.x + x_, area_.y + y_ - scroll_, width, height};
  x_ += width;
  height_ = std::max(height_, height);
  // Nothing is cut off at the edges, so a thing that is only partly inside is left out. Its room
  // has been taken all the same, which keeps the layout and the scrolling range independent of the
  // position.
  const bool isSeen = at.y >= area_.y && at.y + height <= area_.y + area_.height;
  return isSeen ? std::optional(at) : std::nullopt;
}

void Page::Label(const std::string& text, engine::Color color) {
  if (x_ > 0) NextLine();
  if (const auto at = Place(area_.width, kLine)) Gui::Label(*at, text, color);
  NextLine();
}
bool Page::Button(const std::string& text, engine::Color color, float height) {
  float width = 2 * kFontSize;
  for (const char c : text) {  // Chinese letters are twice as wide, and have three bytes
    // Each of the three bytes adds a third of 14 units. "Gold" comes to 28 + 4 * 8.4 = 61.6 units,
    // while two Chinese letters come to 56 and are widened to the height, 60 by default.
    width += (c & 0x80) ? kFontSize / 3 : kFontSize * 0.6f;
  }
  const auto at = Place(std::max(width, height), height);
  return at && Gui::Button(*at, text, color);
}
bool Page::Toggle(const std::string& text, bool& on) {
  // Drawn with the state from before the click, so the new brightness shows in the next frame.
  const bool changes = Button(text, on ? kWhite : Dim(kWhite), kToggle);
  on ^= changes;
  return changes;
}
void Page::Edit(std::string& text, float height) {
  if (x_ > 0) NextLine();
  // While the box is scrolled out of view, Edit is not called and the text stays as it is.
  if (const auto at = Place(area_.width, height)) Gui::Edit(*at, text, true);
  NextLine();
}

}  // namespace Game::Utility::Gui
