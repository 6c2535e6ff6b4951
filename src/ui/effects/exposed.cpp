#include "engine/graphics/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text_mesh.h"
#include "script/host/binding.h"
#include "ui/effects/path_animation.h"
#include "ui/effects/score_effect.h"
#include "ui/effects/ui_particle_controller.h"
#include "ui/widgets/claim_reward_animation_panel.h"
#include "ui/widgets/ui_progress_bar_ex.h"
#include "ui/widgets/ui_tiled_sprite_adapter.h"
#include "ui/widgets/ui_timer.h"
#include "ui/widgets/ui_widget_ex.h"

namespace script {
namespace {

using engine::Component;

void ExposeTimers(lua_State* lua) {
  using P = TimerParam;
  Enumeration<ETimerType>(lua, "ETimerType",
                          {{"ETT_YMDHMS_D", ETimerType::ETT_YMDHMS_D},
                           {"ETT_YMD_D", ETimerType::ETT_YMD_D},
                           {"ETT_HMS_D", ETimerType::ETT_HMS_D},
                           {"ETT_DHMS_ZH", ETimerType::ETT_DHMS_ZH},
                           {"ETT_D_ZH_HMS", ETimerType::ETT_D_ZH_HMS},
                           {"ETT_CUSTOM", ETimerType::ETT_CUSTOM},
                           {"ETT_YMDHMS", ETimerType::ETT_YMDHMS},
                           {"ETT_YMD", ETimerType::ETT_YMD},
                           {"ETT_HMS", ETimerType::ETT_HMS},
                           {"EIT_D_END", ETimerType::EIT_D_END}});
  Class<P>(lua, "TimerParam")
      .Constructor<>()
      .Fields<&P::TimerType, &P::EndTime, &P::LifeTime, &P::FormatStr, &P::NestFormatStr, &P::Internal, &P::BEndEffect,
              &P::EndEffectTime, &P::BIsTimeScale, &P::ForceMMSS, &P::ForceHHMMSS, &P::ChangeToColor,
              &P::ShouldChangeColor, &P::ChangeColorTime, &P::CustomTimer>();
  using T = UITimer;
  Class<T, Component>(lua, "UITimer")
      .Fields<&T::m_Label, &T::m_Tessera, &T::m_TextMesh, &T::m_Sprite, &T::m_ShowType>()
      .Properties<&T::IsEnd>()
      .Method<WithDefaults<&T::StartTimer, Empty{}, Empty{}>{}>("StartTimer")
      .Methods<&T::InitTimer, &T::StopTimer, &T::GetLeftTime>();
}

template <class Score, class Target>
void ExposeScore(lua_State* lua, const char* name) {
  using S = ScoreEffectOf<Target>;
  Class<Score, Component>(lua, name)
      .template Field<&S::duration>("duration")
      .template Field<&S::prefix>("prefix")
      .template Field<&S::easeType>("easeType")
      .template Field<&S::delayTime>("delayTime")
      .template Method<&S::SetTargetValue>("SetTargetValue")
      .template Method<&S::SetTargetValueImmediately>("SetTargetValueImmediately");
}

void ExposeColors(lua_State* lua) {
  using E = UIWidgetEx;
  using engine::UI::Label;
  using engine::UI::Widget;
  constexpr auto byParts = Overload<void(Widget&, int, int, int, int)>(&E::SetColor);
  constexpr auto opaque = Overload<void(Widget&, int, int, int)>(&E::SetColor);
  constexpr auto byText = Overload<void(Widget&, const std::string&)>(&E::SetColor);
  constexpr auto effectByParts = Overload<void(Label&, int, int, int, int)>(&E::SetEffectColor);
  constexpr auto opaqueEffect = Overload<void(Label&, int, int, int)>(&E::SetEffectColor);
  constexpr auto effectByText = Overload<void(Label&, const std::string&)>(&E::SetEffectColor);
  Class<E>(lua, "UIWidgetEx")
      .Method<byParts, opaque, byText>("SetColor")
      .Method<effectByParts, opaqueEffect, effectByText>("SetEffectColor");
  Class<Widget, engine::UI::Area>(lua, "Engine.UI.Widget").Method<byParts, opaque, byText>("SetColor");
  Class<Label, Widget>(lua, "Engine.UI.Label").Method<effectByParts, opaqueEffect, effectByText>("SetEffectColor");
}

}  // namespace

void ExposeWidgetEffects(lua_State* lua) {
  ExposeTimers(lua);
  ExposeScore<ScoreEffect, int>(lua, "ScoreEffect");
  ExposeScore<FloatScoreEffect, float>(lua, "FloatScoreEffect");
  ExposeColors(lua);
  Class<PathAnimation, Component>(lua, "PathAnimation")
      .Method<WithDefaults<&PathAnimation::DoPath, Empty{}>{}>("DoPath")
      .Method<WithDefaults<&PathAnimation::DoLocalPath, Empty{}>{}>("DoLocalPath")
      .Methods<&PathAnimation::Kill>();
  Class<UITiledSpriteAdapter, Component>(lua, "UITiledSpriteAdapter")
      .Methods<&UITiledSpriteAdapter::AdaptWidth, &UITiledSpriteAdapter::AdaptHeight>();
  using Bar = UIProgressBarEx;
  Class<Bar, engine::UI::ProgressBar>(lua, "UIProgressBarEx")
      .Fields<&Bar::str_fgList, &Bar::coutLab, &Bar::mAssistantFG, &Bar::mAssistantBG>()
      .Property<&Bar::count, &Bar::SetCount>("count")
      .Properties<&Bar::cur_value, &Bar::cachedTransform, &Bar::cachedCamera>()
      .Methods<&Bar::ForceUpdate, &Bar::ScreenToValue, &Bar::LocalToValue, &Bar::OnPan>();
  using P = UIParticleController;
  constexpr auto play = Overload<void(bool, P::Finished)>(&P::Play);
  constexpr auto playNamed = Overload<void(const std::string&, bool, P::Finished)>(&P::Play);
  Class<P, Component>(lua, "UIParticleController")
      .Property<&P::durationTime, &P::SetDurationTime>("durationTime")
      .Method<WithDefaults<play, false, Empty{}>{}, WithDefaults<playNamed, false, Empty{}>{}>("Play")
      .Methods<&P::FlyTo, &P::FlyToWorldSpace, &P::Stop, &P::Clear, &P::Dispose, &P::PreLoadEffect>();
  using C = ClaimRewardAnimationPanel;
  Class<C, Component>(lua, "ClaimRewardAnimationPanel")
      .Methods<&C::StaticPlayCurrency, &C::StaticPlayItems, &C::StaticPlayGameObject>();
}

}  // namespace script
