/*
 * Opens the replay of fights, its enumerations and some related types to Lua scripts, under the
 * full names that the scripts use for them. Where a value is bound with a setter, an assignment in
 * a script runs the manager's own method instead of writing the field behind it.
 */
#include "entity/skill/bullet_hit_helper.h"
#include "fight/action_report_manager.h"
#include "fight/actor_damage_state.h"
#include "fight/freeze_frame_manager.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "script/host/binding.h"

using namespace Game::Logic::Fight;

namespace {

/// Scripts know one flag, whoever holds the replay.
void SetPaused(ActionReportManager& replay, bool paused) {
  // The two directions are not alike. Writing false goes through ResumeAll, which is given no
  // reason, unlike the Resume that a freeze frame calls, so a script can also end a pause that it
  // did not begin.
  paused ? replay.SetIsPaused(true) : replay.ResumeAll();
}

}  // namespace

namespace script {

void ExposeFights(lua_State* lua) {
  using A = ActionReportManager;
  Enumeration<EActionPlayMode>(lua, "Game.Logic.Fight.EActionPlayMode");
  Enumeration<EFightResult>(lua, "Game.Logic.Fight.EFightResult");
  Enumeration<EFightType>(lua, "Game.Logic.Fight.EFightType");
  Class<PBProto::FightReport_S2C>(lua, "PBProto.FightReport_S2C").Constructor<>();
  // The constructor lets scripts build a team themselves, as the argument of
  // OnReceiveFightTeamInfo.
  Class<PBProto::Team>(lua, "PBProto.Team").Constructor<>();
  Class<A::FightGuideData>(lua, "Game.Logic.Fight.FightGuideData").Fields();
  Class<A>(lua, "Game.Logic.Fight.ActionReportManager")
      .Singleton()
      .Methods<&A::Clear, &A::GuideClear, &A::ReceiveActionReport, &A::AddFightAction, &A::AddFightState,
               &A::UpdateFrame, &A::OnReceiveFightTeamInfo, &A::IsFightStart, &A::GetAnySurvivedActorId,
               &A::SetSaveReportWithFightType, &A::CanSaveReport, &A::SetReverseViewportFightType,
               &A::IsReverseViewportEnabled, &A::GuideTrigger, &A::IsEnableGuide>()
      .Fields<&A::roleId>()
      .Properties<&A::isFighting, &A::fightGuideData, &A::isReceiveActionReport, &A::fightGroup>()
      .Property<&A::playMode, &A::SetPlayMode>("playMode")
      .Property<&A::isPaused, &SetPaused>("isPaused")
      .Property<&A::fightReportId, &A::SetFightReportId>("fightReportId")
      .Property<&A::receiveActionReportId, &A::SetReceiveActionReportId>("receiveActionReportId")
      .Property<&A::fightType, &A::SetFightType>("fightType")
      .Property<&A::fightSceneId, &A::SetFightSceneId>("fightSceneId")
      .Property<&A::reverseViewport, &A::SetReverseViewport>("reverseViewport");
  using D = ActorDamageState;
  Class<D>(lua, "Game.Logic.Fight.ActorDamageState")
      .FixedFields<&D::ActorId, &D::TotalDamageDps, &D::TotalCureDps, &D::TotalDamageTakenDps, &D::TotalKillCount>();
  // FreezeFrameManager reads both switches at the start of a freeze and again at its end. They
  // should keep their value in between, or the end will not give back what the start took away.
  Class<FreezeFrameConfig>(lua, "Game.Logic.Fight.FreezeFrameConfig")
      .Fields<&FreezeFrameConfig::BlockPostProcess, &FreezeFrameConfig::BlockMSAA>();
  using B = Game::Logic::Skill::BulletHitHelper;
  Class<B>(lua, "Game.Logic.Skill.BulletHitHelper")
      .Methods<&B::EnqueueHitBullet, &B::DequeueHitBullet, &B::ClearHitBullets>();
}

}  // namespace script
