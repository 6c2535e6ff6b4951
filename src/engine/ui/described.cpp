#include "assets/class.h"
#include "engine/ui/button.h"
#include "engine/ui/drag_object.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/input_field.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/panel.h"
#include "engine/ui/play_tween.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/root.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/spring.h"
#include "engine/ui/table.h"
#include "engine/ui/text_mesh.h"
#include "engine/ui/texture_widget.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui_anim_progress_bar.h"
#include "engine/ui/ui_center_on_child.h"
#include "engine/ui/ui_long_press_trigger.h"
#include "engine/ui/ui_particle_adapter_resolution.h"
#include "engine/ui/ui_particle_widget.h"
#include "engine/ui/wrap_content.h"

namespace assets {
namespace {

using namespace engine::UI;

/// A sprite that the atlas lacks would leave an empty place.
void CheckSprite(const Sprite* target, const std::string& sprite, std::string_view field, const Place& place) {
  if (!target || !target->atlas() || sprite.empty() || target->atlas()->Find(sprite)) return;
  std::vector<std::string_view> names;
  for (const SpriteData& each : target->atlas()->sprites) names.push_back(each.name);
  place.Try(field, [&] { Refuse(sprite, "a picture of its atlas", names); });
}
void ReadSprite(const core::Value& fields, Sprite& sprite, const Place& place) {
  ReadRecord(fields, sprite, place);
  CheckSprite(&sprite, sprite.spriteName(), "spriteName", place);
}
void ReadButton(const core::Value& fields, Button& button, const Place& place) {
  ReadRecord(fields, button, place);
  const auto* const target = (button.tweenTarget ? *button.tweenTarget : button.object()).Get<Sprite>();
  CheckSprite(target, button.hoverSprite, "hoverSprite", place);
  CheckSprite(target, button.pressedSprite, "pressedSprite", place);
  CheckSprite(target, button.disabledSprite, "disabledSprite", place);
}

}  // namespace

void DescribeUi() {
  Classes::AddFile<&Typeface::FromFile>();
  Classes::Add<Atlas, Font>();
  Classes::Add<Root, Panel, Widget, TextureWidget, Label, TextMesh>();
  Classes::AddWith<Sprite>(ReadSprite);
  Classes::AddWith<Button>(ReadButton);
  Classes::Add<UIParticleWidget, UIParticleSystem, UIParticleAdapterResolution, UIParticleSystemClipper>();
  Classes::Add<EventListener, ButtonMotion, Toggle, ProgressBar, Slider, ScrollBar, InputField, PopupList>();
  Classes::Add<ScrollView, DragScrollView, DragObject, Grid, Table, WrapContent, UICenterOnChild>();
  Classes::Add<UILongPressTrigger, UIAnimProgressBar, UISliderAutoChangeValue, UIButtonToggle, NodeObjectContainer>();
  Classes::Add<TweenPosition, TweenScale, TweenRotation, TweenAlpha, TweenColor, TweenWidth, TweenHeight, TweenFill,
               TweenTransform, PlayTween, SpringPosition, SpringPanel>();
}

}  // namespace assets
