/*
 * Binds the guild-war timeline, its bar, the replay cache helper and the scene to Lua, in one call
 * on the given state. Scripts reach the classes by the quoted dotted names, so those strings have
 * to match what the scripts use. A property bound to two members is read through the first and
 * written through the second.
 */
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/text_mesh.h"
#include "script/behaviour/lua_behaviour.h"
#include "script/host/binding.h"
#include "ui/ui_follow_target.h"
#include "ui/widgets/ui_timer.h"
#include "world/gvg/gvg_helper.h"
#include "world/gvg/gvg_scene.h"
#include "world/gvg/gvg_timeline.h"
#include "world/gvg/gvg_timeline_bar.h"

namespace script {

void ExposeGuildWar(lua_State* lua) {
  using namespace Game::Logic::Gvg;
  using T = GvgTimeline;
  // A script makes a timeline from two 64-bit integers. Timestamp, CurrentTime, Percent and
  // FrameHeartbeat come with a setter; BeginTimestamp, EndTimestamp and the names under Properties
  // are listed without one.
  Class<T>(lua, "Game.Logic.Gvg.GvgTimeline")
      .Constructor<std::int64_t, std::int64_t>()
      .Fields<&T::OnTimelineHeartbeat, &T::OnLiveHeartbeat, &T::OnFrameHeartbeat, &T::OnFrameHeartbeatTimeout,
              &T::Enabled, &T::Paused, &T::IsRequesting, &T::Speed, &T::PerHeartbeatSeconds, &T::OnLive,
              &T::LiveTimeDelay, &T::FrameHeartbeatTimeout>()
      .Properties<&T::LiveTimestamp, &T::TotalTime, &T::LiveTime, &T::LeftTime, &T::MaxPercent, &T::IsTimelineEnd>()
      .Property<&T::beginTimestamp>("BeginTimestamp")
      .Property<&T::endTimestamp>("EndTimestamp")
      .Property<&T::Timestamp, &T::SetTimestamp>("Timestamp")
      .Property<&T::CurrentTime, &T::SetCurrentTime>("CurrentTime")
      .Property<&T::Percent, &T::SetPercent>("Percent")
      .Property<&T::FrameHeartbeat, &T::SetFrameHeartbeat>("FrameHeartbeat")
      .Methods<&T::UpdateTimeline>();
  Class<GvgTimelineBar, engine::Component>(lua, "Game.Logic.Gvg.GvgTimelineBar")
      .Methods<&GvgTimelineBar::InitWithTimeline>();
  // CacheSeasonId is not bound here, so scripts change it through CheckReplayCache.
  Class<GvgHelper>(lua, "Game.Logic.Gvg.GvgHelper")
      .Methods<&GvgHelper::GetReplayCachePath, &GvgHelper::CheckReplayCache>();

  using S = GvgScene;
  // SetGroup and SetPoint carry an empty default for their last argument, the names; the scene
  // then falls back to the points' numbers. ClearCheckPoint and CheckPoint have empty bodies: a
  // script may call them, and nothing happens.
  Class<S, engine::Component>(lua, "Game.Logic.Gvg.GvgScene")
      .Method<WithDefaults<&S::SetGroup, Empty{}>{}>("SetGroup")
      .Method<WithDefaults<&S::SetPoint, Empty{}>{}>("SetPoint")
      .Methods<&S::SetBossGroup, &S::ClearAllOrders, &S::SetOrders, &S::SetBossOrders, &S::ClearAllBattleMarks,
               &S::SetBattleMark, &S::RotateGroup, &S::LookAtPoint, &S::FollowPoint, &S::GetPointPositionForUI,
               &S::TranslateWorldPositionForUI, &S::CreateActorInstances, &S::ClearActorInstances, &S::MoveCameraDelta,
               &S::SetCameraEnabled, &S::SetCameraFocusState, &S::SetFogEnabled, &S::GetBuildingType,
               &S::GetBuildingMaterial, &S::GetHudTemplate, &S::GetActorModelId, &S::GetBattleMarkTemplate>()
      .Method<[](S&) {}>("ClearCheckPoint")
      .Method<[](S&, int, int) {}>("CheckPoint")
      .Properties<&S::CameraPosition, &S::BuildingPath, &S::HudBatchRoot, &S::OrderTemplate, &S::OrderColliderOffset,
                  &S::OrderColliderSize, &S::HudPosOffset, &S::HudBossPosOffset>()
      .Property<&S::CameraSize, &S::SetCameraSize>("CameraSize")
      .Property<&S::Timeline, &S::SetTimeline>("Timeline");
}

}  // namespace script
