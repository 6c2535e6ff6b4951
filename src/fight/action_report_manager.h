#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "common/log/singleton.h"
#include "engine/scene/routine.h"
#include "fight/replay_pause.h"

namespace PBProto {
struct FightAction;
struct FightReport_S2C;
struct Frame;
struct Team;
}  // namespace PBProto

namespace Game::Logic::Fight {

class CinemaTrigger;
class EffectPreloader;
using Common::EFightGroup;

/// TICK stops the game after each frame of the report.
enum class EActionPlayMode : int { NORMAL = 1, TICK = 2 };
enum class EFightResult : int { TIE = 0, WIN = 1, LOSE = 2 };
/// Types of fights that the client itself tells apart; scripts know more.
enum EFightType : int { PeakArena = 22, TestBoss = 23 };

/// Shows fights that have been decided elsewhere. Their reports are lists of frames, each with the logic frame in which
/// it starts and with actions that follow after a delay; handlers play them, see skill_action_handler_factory.h. When
/// nothing is left the fight is over, and the result is shown.
///
/// Reports come from outside: nonsense in one costs that report. Main thread only.
class ActionReportManager final : public Common::Singleton<ActionReportManager>, public Common::ITickFrame {
 public:
  /// A lesson that reacts to one hero's skill.
  struct FightGuideData {
    bool isEnable = false;
    int heroId = 0, skillId = 0;

    static void Fields(auto& self, auto&& field) {
      field("isEnable", self.isEnable);
      field("heroId", self.heroId);
      field("skillId", self.skillId);
    }
  };

  ActionReportManager();
  ~ActionReportManager() override;

  std::int64_t roleId = 0;  // the player's, set by scripts

  // --- Reports -----------------------------------------------------------------------------------------------------

  /// Appends the report's frames. The first one of a place (`sceneId` above 0) says who has won. `fromServer`: it is
  /// the whole fight.
  void ReceiveActionReport(PBProto::FightReport_S2C report, bool fromServer);
  /// Plays one action at once, on maps without a server.
  void AddFightAction(int attackerId, int targetId, int fightActionType, const std::vector<int>& params);
  void AddFightState(int actorId, int energy);
  /// Plays an action at once.
  void HandleFightAction(const PBProto::FightAction& action);
  /// Takes both teams of a fight that begins. Weak devices load their effects ahead.
  void OnReceiveFightTeamInfo(const PBProto::Team& attacker, const PBProto::Team& defender);
  void UpdateFrame(float deltaTime) override;

  // --- The fight ---------------------------------------------------------------------------------------------------

  /// Ends the fight; the result follows after two seconds with `delayShowResult`, and never after an abort.
  void FightOver(bool delayShowResult, bool abort);
  /// Forgets the report and stops; with `clearFightReport` also which fight it was.
  void Clear(bool clearFightReport);
  /// Ends the fight of a map that the player leaves, and forgets one that waits elsewhere.
  void LeaveMap(int newSceneId);

  bool IsFightStart() const;
  bool isFighting() const { return isFighting_; }
  bool isReceiveActionReport() const { return isReceiveActionReport_; }
  EFightGroup fightGroup() const { return fightGroup_; }  // the player's side
  EFightResult fightResult() const { return fightResult_; }
  /// Returns a character of the winning side that lives; -1 when there is none.
  int GetAnySurvivedActorId() const;

  const std::string& fightReportId() const { return fightReportId_; }  // of the fight that is shown
  void SetFightReportId(std::string id) { fightReportId_ = std::move(id); }
  const std::string& receiveActionReportId() const { return receiveActionReportId_; }  // that was saved last
  void SetReceiveActionReportId(std::string id) { receiveActionReportId_ = std::move(id); }
  int fightType() const { return fightType_; }  // -1: none
  void SetFightType(int type) { fightType_ = type; }
  int fightSceneId() const { return fightSceneId_; }  // -1: none
  void SetFightSceneId(int id) { fightSceneId_ = id; }

  // --- Standing still ------------------------------------------------------------------------------------------------

  bool isPaused() const { return pauses_ != 0 || !heldCasters_.empty(); }
  void Pause(EReplayPause holder) { pauses_ |= static_cast<unsigned>(holder); }
  /// Ends the pause of one holder. The fight goes on when no other holds it.
  void Resume(EReplayPause holder) { pauses_ &= ~static_cast<unsigned>(holder); }
  void SetIsPaused(bool paused) { paused ? Pause(EReplayPause::Script) : Resume(EReplayPause::Script); }
  /// Ends the pauses of all holders.
  void ResumeAll();
  /// Pauses until this runner's delayed cast has been played, at most two seconds later.
  void PauseForCastOf(int attackerId);

  EActionPlayMode playMode() const { return playMode_; }
  void SetPlayMode(EActionPlayMode mode);

  // --- Kinds of fights -----------------------------------------------------------------------------------------------

  bool CanSaveReport(int fightType) const { return !saveReportBlacklist_.contains(fightType); }
  void SetSaveReportWithFightType(int fightType, bool enable);
  /// Whether defenders see such fights from their own side.
  bool IsReverseViewportEnabled(int fightType) const { return reverseViewportFightTypes_.contains(fightType); }
  void SetReverseViewportFightType(int fightType, bool enable);
  bool reverseViewport() const { return reverseViewport_; }  // of the present fight
  void SetReverseViewport(bool reverse) { reverseViewport_ = reverse; }

  // --- Lessons -------------------------------------------------------------------------------------------------------

  void GuideTrigger(bool enable, int heroId, int skillId) { guideData_ = {enable, heroId, skillId}; }
  bool IsEnableGuide() const { return guideData_.isEnable; }
  const FightGuideData& fightGuideData() const { return guideData_; }
  void GuideClear() { isInGuide_ = false; }

 protected:
  void Init() override;
  void UnInit() override;

 private:
  /// Whether fights take place without the server here.
  static bool IsLocalMap();
  void TakeResult(const PBProto::FightReport_S2C& report);
  /// Whether there is something to play: always where fights need no server.
  bool IsPlaying() const;
  /// Whether the player has yet to leave the road for the fight: a weak device takes a frame for it.
  bool IsElsewhere() const;
  void StartNextFrame();
  /// Plays what is due of the started frames; with `all` the rest, too. Stops when the replay is paused.
  void HandleFrameActions(bool all);
  void HandleFrameActorState();
  void StopHeldCasters();
  /// Keeps what is left of their time, as icons show it: their ends wait in the report.
  static void HoldBuffs(float deltaTime);
  static void TellDamage(const PBProto::Frame& frame);
  /// Whether the fight is over: where the server decides, it ends with its reports.
  bool IsFightOver() const;
  void DropActions();

  // Its end (fight_ending.cpp).
  void ShowResult(bool delay, bool abort);
  engine::Routine FightResultShowRoutine(bool delay, bool abort);
  void ClearBattlefield();
  void ForgetFight();
  void ShowWinner(const std::string& reportId);
  void StopResultShow();
  void InitCinemaTrigger();

  void OnFightPrepare();
  void OnFightStarted();
  void OnFightStop();
  void OnFightAbort();
  void OnWaitForStory(bool waits);
  void OnHandleFightAction(const std::optional<PBProto::FightAction>& action);

  bool isFighting_ = false, isReceiveActionReport_ = false;
  std::deque<PBProto::Frame> frameQueue_;
  std::vector<PBProto::FightAction> frameActions_;  // of started frames, until they have been played
  bool isUpdating_ = false;                         // scripts may ask for an update during one
  int clears_ = 0;                                  // counts what was dropped
  // Milliseconds of a clock of its own, which stands still while anybody holds the replay.
  double time_ = 0, frameStart_ = 0;
  std::unique_ptr<PBProto::Frame> last_;              // started last; its fighters' states are still to be applied
  std::unique_ptr<PBProto::FightReport_S2C> report_;  // without its frames

  std::string fightReportId_, receiveActionReportId_;
  int fightType_ = -1, fightSceneId_ = -1, monsterGroupId_ = 0;
  EFightResult fightResult_ = EFightResult::LOSE;
  EFightGroup fightGroup_ = EFightGroup::ATTACKER;
  bool skipHeroShow_ = false, reverseViewport_ = false;

  EActionPlayMode playMode_ = EActionPlayMode::NORMAL;
  unsigned pauses_ = 0;                // EReplayPause
  std::map<int, double> heldCasters_;  // and when they must stop running, in game time

  FightGuideData guideData_;
  struct HeldResult {
    bool delay, abort;
  };
  bool isInGuide_ = false;                // results wait for the end of a story
  std::optional<HeldResult> heldResult_;  // that waits
  engine::RoutineHandle resultShow_ = 0;

  std::unique_ptr<CinemaTrigger> cinemaTrigger_;
  std::unique_ptr<EffectPreloader> preloader_;
  std::set<int> saveReportBlacklist_ = {PeakArena}, reverseViewportFightTypes_ = {PeakArena};
};

}  // namespace Game::Logic::Fight
