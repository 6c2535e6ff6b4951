#include "script/host/binding.h"
#include "ui/effects/path_animation.h"
#include "ui/effects/score_effect.h"
#include "ui/effects/ui_particle_controller.h"

namespace script {
namespace {

using engine::Component;

template <class Score, class Target>
void ExposeScore(lua_State* lua, const char* name) {
  using S = ScoreEffectOf<Target>;
  using Ease = typename S::EaseType;
  Enumeration<Ease>(lua, (std::string(name) + ".EaseType").c_str());
  Class<Score, Component>(lua, name)
      .template Field<&S::duration>("duration")
      .template Field<&S::prefix>("prefix")
      .template Field<&S::easeType>("easeType")
      .template Field<&S::delayTime>("delayTime")
      .template Method<&S::SetTargetValue>("SetTargetValue")
      .template Method<&S::SetTargetValueImmediately>("SetTargetValueImmediately");
}

}  // namespace

void ExposeWidgetEffects(lua_State* lua) {
  ExposeScore<ScoreEffect, int>(lua, "ScoreEffect");
  ExposeScore<FloatScoreEffect, float>(lua, "FloatScoreEffect");
  Class<PathAnimation, Component>(lua, "PathAnimation")
      .Method<WithDefaults<&PathAnimation::DoPath, Empty{}>{}>("DoPath")
      .Method<WithDefaults<&PathAnimation::DoLocalPath, Empty{}>{}>("DoLocalPath")
      .Methods<&PathAnimation::Kill>();
  using P = UIParticleController;
  constexpr auto play = Overload<void(bool, P::Finished)>(&P::Play);
  constexpr auto playNamed = Overload<void(const std::string&, bool, P::Finished)>(&P::Play);
  Class<P, Component>(lua, "UIParticleController")
      .Property<&P::durationTime, &P::SetDurationTime>("durationTime")
      .Method<WithDefaults<play, false, Empty{}>{}, WithDefaults<playNamed, false, Empty{}>{}>("Play")
      .Methods<&P::FlyTo, &P::FlyToWorldSpace, &P::Stop, &P::Clear, &P::Dispose, &P::PreLoadEffect>();
}

}  // namespace script
