/*
 * Makes timers, bars, colors, the guide and the flight of claimed rewards reachable from Lua.
 * ExposeGameWidgets is the entry point and calls one function for each group, then binds the
 * reward panel itself. Each binding names a C++ type, its base where it has one, and the members
 * that scripts may use. Members without a text keep their C++ spelling in scripts, so names such
 * as coutLab or EnterGudie cannot be corrected on one side alone.
 */
#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/text_mesh.h"
#include "script/host/binding.h"
#include "ui/widgets/claim_reward_animation_panel.h"
#include "ui/widgets/guide_manager.h"
#include "ui/widgets/guide_target.h"
#include "ui/widgets/guide_update.h"
#include "ui/widgets/ui_progress_bar_ex.h"
#include "ui/widgets/ui_tiled_sprite_adapter.h"
#include "ui/widgets/ui_timer.h"
#include "ui/widgets/ui_widget_ex.h"

namespace script {
namespace {

using namespace Game::Common;
using engine::Component;

void ExposeTimers(lua_State* lua) {
  using P = TimerParam;
  Enumeration<ETimerType>(lua, "ETimerType");
  Enumeration<ETimerShowType>(lua, "ETimerShowType");
  // The constructor lets scripts make a TimerParam of their own and fill in its fields.
  Class<P>(lua, "TimerParam")
      .Constructor<>()
      .Fields<&P::TimerType, &P::EndTime, &P::LifeTime, &P::FormatStr, &P::NestFormatStr, &P::Internal, &P::BEndEffect,
              &P::EndEffectTime, &P::BIsTimeScale, &P::ForceMMSS, &P::ForceHHMMSS, &P::ChangeToColor,
              &P::ShouldChangeColor, &P::ChangeColorTime, &P::CustomTimer>();
  using T = UITimer;
  // Default arguments are not part of the type of a member pointer, so WithDefaults states them
  // again: a script may leave out the last two arguments of StartTimer, and each becomes Empty.
  Class<T, Component>(lua, "UITimer")
      .Fields<&T::m_Label, &T::m_Tessera, &T::m_TextMesh, &T::m_Sprite, &T::m_ShowType>()
      .Properties<&T::IsEnd>()
      .Method<WithDefaults<&T::StartTimer, Empty{}, Empty{}>{}>("StartTimer")
      .Methods<&T::InitTimer, &T::StopTimer, &T::GetLeftTime>();
}

void ExposeBars(lua_State* lua) {
  using Bar = UIProgressBarEx;
  // count and fillDirection come with a setter, so that assigning them runs its code. The members
  // under Properties are given with a getter alone.
  Class<Bar, engine::UI::ProgressBar>(lua, "UIProgressBarEx")
      .Fields<&Bar::str_fgList, &Bar::coutLab, &Bar::mAssistantFG, &Bar::mAssistantBG>()
      .Property<&Bar::count, &Bar::SetCount>("count")
      .Property<&Bar::fillDirection, &Bar::SetFillDirection>("fillDirection")
      .Properties<&Bar::cur_value, &Bar::cachedTransform, &Bar::cachedCamera, &Bar::isHorizontal, &Bar::isInverted>()
      .Methods<&Bar::ForceUpdate, &Bar::UpdateFg, &Bar::SetFgProgress, &Bar::SetThumbPosition, &Bar::ScreenToValue,
               &Bar::LocalToValue, &Bar::OnPan>();
  Class<UITiledSpriteAdapter, Component>(lua, "UITiledSpriteAdapter")
      .Fields<&UITiledSpriteAdapter::size, &UITiledSpriteAdapter::sprite>()
      .Methods<&UITiledSpriteAdapter::AdaptWidth, &UITiledSpriteAdapter::AdaptHeight>();
}

void ExposeColors(lua_State* lua) {
  using E = UIWidgetEx;
  using engine::UI::Label;
  using engine::UI::Widget;
  // SetColor is overloaded, so its bare address is ambiguous; each constant picks one version by
  // its full signature.
  constexpr auto byParts = Overload<void(Widget&, int, int, int, int)>(&E::SetColor);
  constexpr auto opaque = Overload<void(Widget&, int, int, int)>(&E::SetColor);
  constexpr auto byText = Overload<void(Widget&, const std::string&)>(&E::SetColor);
  // These take a Label where those above take any Widget, so they cannot be offered on Widget
  // below.
  constexpr auto effectByParts = Overload<void(Label&, int, int, int, int)>(&E::SetEffectColor);
  constexpr auto opaqueEffect = Overload<void(Label&, int, int, int)>(&E::SetEffectColor);
  constexpr auto effectByText = Overload<void(Label&, const std::string&)>(&E::SetEffectColor);
  // The versions under one name are told apart by their arguments: after the widget, four numbers
  // fit byParts, three fit opaque, and a text fits byText.
  Class<E>(lua, "UIWidgetEx")
      .Method<byParts, opaque, byText>("SetColor")
      .Method<effectByParts, opaqueEffect, effectByText>("SetEffectColor");
  // The same functions are bound again on the widgets themselves. Their first parameter is the
  // widget, so a script can call them as methods of it.
  Class<Widget, engine::UI::Area>(lua, "Engine.UI.Widget").Method<byParts, opaque, byText>("SetColor");
  // Only the effect colors are added here, because Label names Widget as its base and SetColor is
  // bound there.
  Class<Label, Widget>(lua, "Engine.UI.Label").Method<effectByParts, opaqueEffect, effectByText>("SetEffectColor");
}

void ExposeGuide(lua_State* lua) {
  Class<NodePathData>(lua, "Game.Common.NodePathData").Fields();
  Class<GuideManager, Component>(lua, "Game.Logic.GuideManager")
      .Singleton()
      .Methods<&GuideManager::AddNode, &GuideManager::CheckNodeSaved, &GuideManager::GetNodePathData>()
      .Fields<&GuideManager::bInGuide>();
  using T = GuideTarget;
  Enumeration<T::EGuideTargetType>(lua, "Game.Logic.Guide.GuideTarget.EGuideTargetType");
  // OnEnable is bound like any other method, so scripts can call it directly as well as the
  // engine.
  Class<T, Component>(lua, "Game.Logic.Guide.GuideTarget")
      .Methods<&T::GetTargetID, &T::OnEnable, &T::ResetTweeners, &T::OnClose, &T::ChangeParent, &T::TempChangeParent,
               &T::AddChangePositionObjs, &T::RecoveryParent, &T::PreSetTargetUIPanel, &T::PreSetTargetID>()
      .Fields<&T::targetID, &T::mUIPanel, &T::targetType, &T::initialied>();
  // OnUpdate is the method and onUpdate the field; Lua tells them apart by case, so neither
  // spelling may drift.
  Class<GuideUpdate, Component>(lua, "Game.Common.GuideUpdate")
      .Singleton()
      .Methods<&GuideUpdate::EnterGudie, &GuideUpdate::QuitGudie, &GuideUpdate::OnUpdate>()
      .Fields<&GuideUpdate::onUpdate>();
}

}  // namespace

// The groups above have internal linkage, so a new one takes effect only once it is called from
// here.
void ExposeGameWidgets(lua_State* lua) {
  ExposeTimers(lua);
  ExposeBars(lua);
  ExposeColors(lua);
  ExposeGuide(lua);
  using C = ClaimRewardAnimationPanel;
  // All three are static and find their panel by the name in the first argument, so scripts need
  // no instance. The starting point is passed as three separate numbers.
  Class<C, Component>(lua, "ClaimRewardAnimationPanel")
      .Methods<&C::StaticPlayCurrency, &C::StaticPlayItems, &C::StaticPlayGameObject>();
}

}  // namespace script
