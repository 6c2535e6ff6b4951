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

void DescribeUi() {
  using namespace engine::UI;
  Classes::AddFile<&Typeface::FromFile>();
  Classes::Add<Atlas, Font>();
  Classes::Add<Root, Panel, Widget, Sprite, TextureWidget, Label>();
  Classes::Add<UIParticleWidget, UIParticleSystem, UIParticleAdapterResolution, UIParticleSystemClipper>();
  Classes::Add<EventListener, Button, ButtonMotion, Toggle, ProgressBar, Slider, ScrollBar, InputField, PopupList>();
  Classes::Add<ScrollView, DragScrollView, DragObject, Grid, Table, WrapContent, UICenterOnChild>();
  Classes::Add<UILongPressTrigger, UIAnimProgressBar, UISliderAutoChangeValue, UIButtonToggle, NodeObjectContainer>();
  Classes::Add<TweenPosition, TweenScale, TweenRotation, TweenAlpha, TweenColor, TweenWidth, TweenHeight, TweenFill,
               TweenTransform, PlayTween, SpringPosition, SpringPanel>();
}

}  // namespace assets
